namespace Vantrel.Trials;

/// <summary>
/// Performs several random actions in a row. Afterwards the page must show the same as in a newly started game, and
/// pressing a name must have opened the page of that player or club.
/// </summary>
sealed class Actions : Trial
{
    const int MinActions = 3;
    const int MaxActions = 8;

    /// <summary>Text with more words than this counts as a sentence, not as a name.</summary>
    const int MaxWordsOfName = 4;

    /// <summary>How many seconds it takes until everything that a page requests has arrived.</summary>
    const float LoadingSeconds = 2;

    /// <summary>An action that has changed nothing in the world.</summary>
    /// <param name="On">The page on which it was performed, or null if it led to another page.</param>
    readonly record struct HarmlessAction(UserAction Action, BaseController? On);

    public override string Question =>
        "Does a page still tell the truth after a few actions on it, and does pressing a name open the right page?";

    public override void Run(TrialSession session)
    {
        // news is only shown once, so it can't be compared
        session.Pages.RemoveAll(page => page is ToNewsPopups);
        while (!session.IsOver)
        {
            var start = session.Pages[session.Dice.Next(session.Pages.Count)];
            int wanted = session.Dice.Next(MinActions, MaxActions + 1);
            var actions = new List<UserAction>();
            var (untrue, looks) = RunActions(session, start, seat =>
            {
                if (actions.Count == wanted)
                    return null;
                actions.Add(seat.Input.Choose(session.Dice));
                return actions[^1];
            });
            session.Findings.Count("rows");
            // repeats only the actions that changed nothing in the world. Differences that still appear aren't faults,
            // because they are due to choices on the page, or to chance
            if (untrue.Count > 0)
                untrue.ExceptWith(Again(looks.ConvertAll(look => look.Action)));
            if (untrue.Count == 0)
                continue;
            // leaves out all actions that aren't needed to reproduce the fault
            for (int i = actions.Count - 1; i >= 0; i--)
            {
                List<UserAction> fewer = [.. actions[..i], .. actions[(i + 1)..]];
                if (Again(fewer) is var still && still.Overlaps(untrue))
                {
                    actions = fewer;
                    untrue = [.. still.Intersect(untrue)];
                }
            }
            session.Findings.Report(
                "UNTRUE",
                string.Join(" | ", untrue.Take(8)),
                $"{start} > {string.Join(" > ", actions)}"
            );

            HashSet<string> Again(List<UserAction> repeated)
            {
                int next = 0;
                return RunActions(session, start, _ => repeated.ElementAtOrDefault(next++)).Untrue;
            }
        }
    }

    /// <param name="next">Returns the next action, or null to stop.</param>
    /// <returns>The differences that were found, and the actions that changed nothing.</returns>
    static (HashSet<string> Untrue, List<HarmlessAction> Looks) RunActions(
        TrialSession session,
        Route start,
        Func<Seat, UserAction?> next
    )
    {
        var untrue = new HashSet<string>();
        var looks = new List<HarmlessAction>();
        session.RunAndUndo(() =>
        {
            var seat = session.StartGame();
            var remembered = new MemoryPreferences(seat.Preferences);
            seat.Go(start);
            var before = session.Changes;
            while (seat.Game.Frame != null && next(seat) is { } action)
            {
                var page = seat.Game.Page;
                bool isDone = Perform(session, seat, action);
                var changes = session.Changes;
                if (isDone && changes.SequenceEqual(before))
                    looks.Add(new(action, seat.Game.Page == page ? page : null));
                before = changes;
            }
            untrue = Compare(session, seat, remembered, start, looks);
            // the popup hasn't been compared if the other games couldn't open it, so the page below it is compared too
            if (seat.Popup != null && session.Changes.SequenceEqual(before))
            {
                seat.CloseAll();
                untrue.UnionWith(Compare(session, seat, remembered, start, looks));
            }
            session.CloseGame(seat);
        });
        return (untrue, looks);
    }

    /// <summary>
    /// Performs an action, and reports a control that names a player or a club but opens a page about another.
    /// </summary>
    /// <returns>Whether the action was possible.</returns>
    static bool Perform(TrialSession session, Seat seat, UserAction action)
    {
        var before = seat.ActivePart;
        // if a button has no text, uses the names in the closest container that has text
        var pressed = seat.Input.Find(action) is { } control
            ? NamesIn(
                session,
                control.Ancestors().Prepend(control).First(part => ScreenReader.JoinedTextsOf(part).Any(char.IsLetter))
            )
            : [];
        if (!seat.Input.Perform(action))
            return false;
        session.Findings.Count("actions");
        if (
            pressed is not [var name]
            || seat.ActivePart == before
            || NamesIn(session, seat.ActivePart) is not { Length: 1 or 2 } led
        )
            return true;
        session.Findings.Count("names pressed");
        if (!ScreenReader.JoinedTextsOf(seat.Popup ?? seat.Game).Contains(name, StringComparison.OrdinalIgnoreCase))
            session.Findings.Report("WRONG PAGE", $"{name}: {string.Join(", ", led)}", seat.Steps);
        return true;
    }

    /// <summary>
    /// Returns the names of the manager's players and of clubs in a part of the screen. Sentences are left out, because
    /// they may be about others.
    /// </summary>
    static string[] NamesIn(TrialSession session, Node part)
    {
        string words = string.Join(
            ' ',
            ScreenReader.TextsOf(part).Where(text => text.Count(char.IsWhiteSpace) < MaxWordsOfName)
        );
        var names = session
            .World.PlayersOf(session.Club)
            .Select(player => player.Name.Split(' ')[^1])
            .Concat(session.World.Clubs.Select(club => club.Name));
        return [.. names.Distinct().Where(name => words.Contains(name, StringComparison.OrdinalIgnoreCase))];
    }

    /// <summary>
    /// Opens the seat's page in other games, with and without the actions that led to it, and compares what the games
    /// show.
    /// </summary>
    /// <param name="remembered">The preferences before the actions. The games that repeat the actions start with these,
    /// because the actions may have changed the current ones.</param>
    /// <returns>The lines that only the seat's game shows, and the lines that only that game lacks.</returns>
    static HashSet<string> Compare(
        TrialSession session,
        Seat seat,
        MemoryPreferences remembered,
        Route start,
        List<HarmlessAction> looks
    )
    {
        // some things can't be compared: unsaved choices and questions exist only in the seat's game, and the ladder's
        // opponents are drawn anew for each game
        if (
            seat.Popup is QuestionPopup
            || seat.ActivePart is FiveOverLadderView
            || seat.Game.Frame is not { Content.ReturnRoute: var here }
            || seat.Game.ConfirmQuitting() is not { IsCompletedSuccessfully: true, Result: true }
        )
            return [];
        var says = Read(seat);
        string place = PlaceOf(seat);
        string where = seat.ActivePart.GetType().Name;
        var others = new List<HashSet<string>>();
        // the games in which actions are repeated come last, because they may change the world: another control may
        // have taken the place of the one that was used
        foreach (
            var (from, actions) in new[]
            {
                (here, []),
                (start, looks),
                (here, looks.FindAll(look => look.On == seat.Game.Page)),
            }
        )
        {
            var other = session.StartGame(actions.Count == 0 ? seat.Preferences : remembered);
            other.Go(from);
            // skips Escape if there is no popup to close, because the popup may have been opened by an action that
            // isn't repeated
            bool isThere = actions.TrueForAll(look =>
                look.Action == UserAction.Escape && look.On != null && other.Popup == null
                || other.Input.Perform(look.Action)
            );
            if (seat.Popup == null)
                other.CloseAll();
            if (isThere && Read(other) is var read && PlaceOf(other) == place)
                others.Add(read);
            session.CloseGame(other);
        }
        if (others.Count == 0)
            return [];
        session.Findings.Count("comparisons");
        return
        [
            .. says.Where(line => !others.Exists(other => other.Contains(line))).Select(line => $"{where} - {line}"),
            .. others[0]
                .Where(line => !says.Contains(line) && others.TrueForAll(other => other.Contains(line)))
                .Select(line => $"{where} + {line}"),
        ];

        // each tab counts as a page of its own, and so does each player in the gym
        static string PlaceOf(Seat seat) =>
            string.Join(
                " ",
                [
                    seat.Game.Page?.Route.GetType(),
                    seat.Popup?.GetType(),
                    (seat.ActivePart as GymView)?.Player.Id,
                    .. seat
                        .ActivePart.DescendantsAndSelf()
                        .OfType<Tabs>()
                        .Where(tabs => tabs.IsVisible)
                        .Select(ScreenReader.ValueOf),
                ]
            );
    }

    static HashSet<string> Read(Seat seat)
    {
        seat.Advance(LoadingSeconds);
        return ScreenReader.ReadGame(seat);
    }
}
