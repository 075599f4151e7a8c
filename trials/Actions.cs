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
            CheckRandomActions(session);
    }

    static void CheckRandomActions(TrialSession session)
    {
        var start = session.Pages[session.Dice.Next(session.Pages.Count)];
        int actionCount = session.Dice.Next(MinActions, MaxActions + 1);
        var actions = new List<UserAction>();
        var (differences, harmlessActions) = RunActions(session, start, ChooseAction);
        session.Findings.Count("rows");
        if (differences.Count == 0)
            return;

        // repeats only the actions that changed nothing in the world. Differences that still appear aren't faults,
        // because they are due to choices on the page, or to chance
        differences.ExceptWith(RepeatActions(harmlessActions.ConvertAll(harmless => harmless.Action)));
        if (differences.Count == 0)
            return;

        // leaves out all actions that aren't needed to reproduce the fault
        for (int i = actions.Count - 1; i >= 0; i--)
        {
            List<UserAction> fewerActions = [.. actions[..i], .. actions[(i + 1)..]];
            var remainingDifferences = RepeatActions(fewerActions);
            if (remainingDifferences.Overlaps(differences))
            {
                actions = fewerActions;
                differences.IntersectWith(remainingDifferences);
            }
        }
        session.Findings.Report(
            "UNTRUE",
            string.Join(" | ", differences.Take(8)),
            $"{start} > {string.Join(" > ", actions)}"
        );

        UserAction? ChooseAction(Seat seat)
        {
            if (actions.Count == actionCount)
                return null;
            var action = seat.Input.Choose(session.Dice);
            actions.Add(action);
            return action;
        }

        HashSet<string> RepeatActions(List<UserAction> repeatedActions)
        {
            var remainingActions = new Queue<UserAction>(repeatedActions);
            return RunActions(session, start, _ => remainingActions.TryDequeue(out var next) ? next : null).Differences;
        }
    }

    /// <param name="getNextAction">Returns null to stop.</param>
    /// <returns>The differences that were found, and the actions that changed nothing.</returns>
    static (HashSet<string> Differences, List<HarmlessAction> HarmlessActions) RunActions(
        TrialSession session,
        Route start,
        Func<Seat, UserAction?> getNextAction
    )
    {
        var differences = new HashSet<string>();
        var harmlessActions = new List<HarmlessAction>();
        session.RunAndUndo(() =>
        {
            var seat = session.StartGame();
            var preferencesBefore = new MemoryPreferences(seat.Preferences);
            seat.Go(start);
            var changesBefore = session.Changes;
            while (seat.Game.Frame != null && getNextAction(seat) is { } action)
            {
                var page = seat.Game.Page;
                bool isDone = Perform(session, seat, action);
                var changes = session.Changes;
                if (isDone && changes.SequenceEqual(changesBefore))
                    harmlessActions.Add(new(action, seat.Game.Page == page ? page : null));
                changesBefore = changes;
            }
            differences = Compare(session, seat, preferencesBefore, start, harmlessActions);
            // the popup hasn't been compared if the other games couldn't open it, so the page below it is compared too
            if (seat.Popup != null && session.Changes.SequenceEqual(changesBefore))
            {
                seat.CloseAll();
                differences.UnionWith(Compare(session, seat, preferencesBefore, start, harmlessActions));
            }
            session.CloseGame(seat);
        });
        return (differences, harmlessActions);
    }

    /// <summary>
    /// Performs an action, and reports a control that names a player or a club but opens a page about another.
    /// </summary>
    /// <returns>Whether the action was possible.</returns>
    static bool Perform(TrialSession session, Seat seat, UserAction action)
    {
        var partBefore = seat.ActivePart;
        var control = seat.Input.Find(action);
        string[] pressedNames = control == null ? [] : NamesOn(session, control);
        if (!seat.Input.Perform(action))
            return false;
        session.Findings.Count("actions");
        if (pressedNames.Length != 1 || seat.ActivePart == partBefore)
            return true;
        // a page with more names isn't about a single player or club
        string[] shownNames = NamesIn(session, seat.ActivePart);
        if (shownNames.Length is not (1 or 2))
            return true;
        session.Findings.Count("names pressed");
        string shownText = ScreenReader.JoinedTextsOf(seat.Popup ?? seat.Game);
        if (!shownText.Contains(pressedNames[0], StringComparison.OrdinalIgnoreCase))
            session.Findings.Report("WRONG PAGE", $"{pressedNames[0]}: {string.Join(", ", shownNames)}", seat.Steps);
        return true;
    }

    /// <summary>
    /// Returns the names on a control or, if it has no text, those in the closest container that has text.
    /// </summary>
    static string[] NamesOn(TrialSession session, Control control)
    {
        var partWithText = control
            .Ancestors()
            .Prepend(control)
            .First(part => ScreenReader.JoinedTextsOf(part).Any(char.IsLetter));
        return NamesIn(session, partWithText);
    }

    /// <summary>
    /// Returns the names of the manager's players and of clubs in a part of the screen. Sentences are left out, because
    /// they may be about others.
    /// </summary>
    static string[] NamesIn(TrialSession session, Node part)
    {
        var shortTexts = ScreenReader.TextsOf(part).Where(text => text.Count(char.IsWhiteSpace) < MaxWordsOfName);
        string shownText = string.Join(' ', shortTexts);
        var playerNames = session.World.PlayersOf(session.Club).Select(player => player.Name.Split(' ')[^1]);
        var clubNames = session.World.Clubs.Select(club => club.Name);
        return
        [
            .. playerNames
                .Concat(clubNames)
                .Distinct()
                .Where(name => shownText.Contains(name, StringComparison.OrdinalIgnoreCase)),
        ];
    }

    /// <summary>
    /// Opens the seat's page in other games, with and without the actions that led to it, and compares what the games
    /// show.
    /// </summary>
    /// <param name="preferencesBefore">The preferences before the actions. The games that repeat the actions start with
    /// these, because the actions may have changed the current ones.</param>
    /// <returns>The lines that only the seat's game shows, and the lines that only that game lacks.</returns>
    static HashSet<string> Compare(
        TrialSession session,
        Seat seat,
        MemoryPreferences preferencesBefore,
        Route start,
        List<HarmlessAction> harmlessActions
    )
    {
        if (!CanCompare(seat))
            return [];
        var currentRoute = seat.Game.Frame!.Content!.ReturnRoute;
        var lines = Read(seat);
        string place = DescribePlace(seat);
        string partName = seat.ActivePart.GetType().Name;
        var actionsOnPage = harmlessActions.FindAll(harmless => harmless.On == seat.Game.Page);
        var linesOfOthers = new List<HashSet<string>>();
        ReadInOtherGame(currentRoute, []);
        // the games in which actions are repeated come last, because they may change the world: another control may
        // have taken the place of the one that was used
        ReadInOtherGame(start, harmlessActions);
        ReadInOtherGame(currentRoute, actionsOnPage);
        if (linesOfOthers.Count == 0)
            return [];
        session.Findings.Count("comparisons");
        var onlyHere = lines.Where(line => !linesOfOthers.Exists(other => other.Contains(line)));
        var onlyElsewhere = linesOfOthers[0]
            .Where(line => !lines.Contains(line) && linesOfOthers.TrueForAll(other => other.Contains(line)));
        return
        [
            .. onlyHere.Select(line => $"{partName} - {line}"),
            .. onlyElsewhere.Select(line => $"{partName} + {line}"),
        ];

        void ReadInOtherGame(Route route, List<HarmlessAction> actions)
        {
            var other = session.StartGame(actions.Count == 0 ? seat.Preferences : preferencesBefore);
            other.Go(route);
            bool areAllRepeated = actions.TrueForAll(harmless => TryRepeat(other, harmless));
            if (seat.Popup == null)
                other.CloseAll();
            if (areAllRepeated)
            {
                var otherLines = Read(other);
                if (DescribePlace(other) == place)
                    linesOfOthers.Add(otherLines);
            }
            session.CloseGame(other);
        }
    }

    /// <summary>
    /// Some things can't be compared: unsaved choices and questions exist only in the seat's game, and the ladder's
    /// opponents are drawn anew for each game.
    /// </summary>
    static bool CanCompare(Seat seat)
    {
        if (seat.Popup is QuestionPopup || seat.ActivePart is FiveOverLadderView || seat.Game.Frame?.Content == null)
            return false;
        // the game asks a question first if there are unsaved choices
        var canQuit = seat.Game.ConfirmQuitting();
        return canQuit is { IsCompletedSuccessfully: true, Result: true };
    }

    static bool TryRepeat(Seat seat, HarmlessAction harmless)
    {
        // skips Escape if there is no popup to close, because the popup may have been opened by an action that isn't
        // repeated
        bool hasClosedPopup = harmless.Action == UserAction.Escape && harmless.On != null;
        if (hasClosedPopup && seat.Popup == null)
            return true;
        return seat.Input.Perform(harmless.Action);
    }

    /// <summary>Each tab counts as a page of its own, and so does each player in the gym.</summary>
    static string DescribePlace(Seat seat)
    {
        var visibleTabs = seat.ActivePart.DescendantsAndSelf().OfType<Tabs>().Where(tabs => tabs.IsVisible);
        return string.Join(
            " ",
            [
                seat.Game.Page?.Route.GetType(),
                seat.Popup?.GetType(),
                (seat.ActivePart as GymView)?.Player.Id,
                .. visibleTabs.Select(ScreenReader.ValueOf),
            ]
        );
    }

    static HashSet<string> Read(Seat seat)
    {
        seat.Advance(LoadingSeconds);
        return ScreenReader.ReadGame(seat);
    }
}
