namespace Vantrel.Trials;

/// <summary>
/// Performs several random actions in a row. Afterwards the page must show the same as in a game that has just been started, and a press on a name
/// must have led to that player or club.
/// </summary>
sealed class Deeds : Trial
{
    const int Fewest = 3, Most = 8;

    /// <summary>Texts with more words than this are sentences, not names.</summary>
    const int MostWords = 4;

    /// <summary>The seconds until everything has arrived that a page requests.</summary>
    const float Complete = 2;

    /// <summary>An action that has changed nothing in the world.</summary>
    /// <param name="On">The page, or null if the action has led away from it.</param>
    readonly record struct Look(Deed Deed, BaseController? On);

    public override string Question => "Is all true that a page says after what its manager has done there, and does a press on somebody lead to him?";

    public override void Play(Evening evening)
    {
        // news is only shown once, so it can't be compared
        evening.Pages.RemoveAll(page => page is ToUniversalPopups);
        while (!evening.IsOver)
        {
            var start = evening.Pages[evening.Dice.Next(evening.Pages.Count)];
            int wanted = evening.Dice.Next(Fewest, Most + 1);
            var row = new List<Deed>();
            var (untrue, looks) = After(evening, start, seat =>
            {
                if (row.Count == wanted) return null;
                row.Add(seat.Hand.Choose(evening.Dice));
                return row[^1];
            });
            evening.Findings.Count("rows");
            // repeats only the actions that changed nothing: differences that remain are due to choices on the page, or to chance
            if (untrue.Count > 0) untrue.ExceptWith(Again(looks.ConvertAll(look => look.Deed)));
            if (untrue.Count == 0) continue;
            // leaves out all actions that aren't needed to reproduce the fault
            for (int i = row.Count - 1; i >= 0; i--)
            {
                List<Deed> fewer = [.. row[..i], .. row[(i + 1)..]];
                if (Again(fewer) is var still && still.Overlaps(untrue)) (row, untrue) = (fewer, [.. still.Intersect(untrue)]);
            }
            evening.Findings.Tell("UNTRUE", string.Join(" | ", untrue.Take(8)), $"{start} > {string.Join(" > ", row)}");

            HashSet<string> Again(List<Deed> deeds)
            {
                int next = 0;
                return After(evening, start, _ => deeds.ElementAtOrDefault(next++)).Untrue;
            }
        }
    }

    /// <param name="next">Returns the next action, or null to stop.</param>
    /// <returns>The differences that were found, and the actions that have changed nothing.</returns>
    static (HashSet<string> Untrue, List<Look> Looks) After(Evening evening, Route start, Func<Seat, Deed?> next)
    {
        var (untrue, looks) = (new HashSet<string>(), new List<Look>());
        evening.Forget(() =>
        {
            var seat = evening.Sit();
            var remembered = new MemoryPreferences(seat.Preferences);
            seat.Go(start);
            var before = evening.Changes;
            while (seat.Game.Frame != null && next(seat) is { } deed)
            {
                var page = seat.Game.Page;
                bool isDone = Do(evening, seat, deed);
                var changes = evening.Changes;
                if (isDone && changes.SequenceEqual(before)) looks.Add(new(deed, seat.Game.Page == page ? page : null));
                before = changes;
            }
            untrue = Compare(evening, seat, remembered, start, looks);
            // other games may not have been able to open the same popup, so the page below it is compared too
            if (seat.Popup != null && evening.Changes.SequenceEqual(before))
            {
                seat.CloseAll();
                untrue.UnionWith(Compare(evening, seat, remembered, start, looks));
            }
            evening.Leave(seat);
        });
        return (untrue, looks);
    }

    /// <summary>Performs an action. A control that names a player or a club may open a page that names nobody, but not one about somebody else.</summary>
    /// <returns>Whether the action was possible.</returns>
    static bool Do(Evening evening, Seat seat, Deed deed)
    {
        var before = seat.Top;
        // a button without words belongs to the part around it
        var pressed = seat.Hand.Find(deed) is { } control
            ? NamesIn(evening, control.Ancestors().Prepend(control).First(part => Face.WordsOf(part).Any(char.IsLetter))) : [];
        if (!seat.Hand.Do(deed)) return false;
        evening.Findings.Count("deeds");
        if (pressed is not [var name] || seat.Top == before || NamesIn(evening, seat.Top) is not { Length: 1 or 2 } led) return true;
        evening.Findings.Count("ways to somebody");
        if (!Face.WordsOf(seat.Popup ?? seat.Game).Contains(name, StringComparison.OrdinalIgnoreCase))
            evening.Findings.Tell("SOMEBODY ELSE", $"{name}: {string.Join(", ", led)}", seat.Trail);
        return true;
    }

    /// <summary>
    /// Returns the names of the manager's players and of clubs in a part of the screen. Sentences are left out, because they may be about others.
    /// </summary>
    static string[] NamesIn(Evening evening, Node part)
    {
        string words = string.Join(' ', Face.TextsOf(part).Where(text => text.Count(char.IsWhiteSpace) < MostWords));
        var names = evening.World.PlayersOf(evening.Club).Select(player => player.Name.Split(' ')[^1]).Concat(evening.World.Clubs.Select(club => club.Name));
        return [.. names.Distinct().Where(name => words.Contains(name, StringComparison.OrdinalIgnoreCase))];
    }

    /// <summary>Opens the same page in other games, with and without the actions that led there, and compares what they show.</summary>
    /// <param name="remembered">The preferences that the game had stored at the start. Actions are repeated with these, because they may change them
    /// again.</param>
    /// <returns>What only this game shows, and what only all the others show.</returns>
    static HashSet<string> Compare(Evening evening, Seat seat, MemoryPreferences remembered, Route start, List<Look> looks)
    {
        // unsaved choices and questions exist only in this game, and opponents are drawn for each game
        if (seat.Popup is Question || seat.Top is F5LadderView || seat.Game.Frame is not { Content.Here: var here }
            || seat.Game.MayQuit() is not { IsCompletedSuccessfully: true, Result: true }) return [];
        var (says, place, where) = (Read(seat), PlaceOf(seat), seat.Top.GetType().Name);
        var others = new List<HashSet<string>>();
        // actions are repeated last, because another control may be in the same place by now, and change something
        foreach (var (from, ways) in new[] { (here, []), (start, looks), (here, looks.FindAll(look => look.On == seat.Game.Page)) })
        {
            var other = evening.Sit(ways.Count == 0 ? seat.Preferences : remembered);
            other.Go(from);
            // the Escape key is left out if nothing is open: it may have closed a popup that a change had opened
            bool isThere = ways.TrueForAll(look => look.Deed == Deed.Escape && look.On != null && other.Popup == null || other.Hand.Do(look.Deed));
            if (seat.Popup == null) other.CloseAll();
            if (isThere && Read(other) is var read && PlaceOf(other) == place) others.Add(read);
            evening.Leave(other);
        }
        if (others.Count == 0) return [];
        evening.Findings.Count("comparisons");
        return
        [
            .. says.Where(line => !others.Exists(other => other.Contains(line))).Select(line => $"{where} - {line}"),
            .. others[0].Where(line => !says.Contains(line) && others.TrueForAll(other => other.Contains(line))).Select(line => $"{where} + {line}"),
        ];

        // another tab counts as another page, and so does another player in the gym
        static string PlaceOf(Seat seat) => string.Join(" ",
            [
                seat.Game.Page?.Route.GetType(), seat.Popup?.GetType(), (seat.Top as GymView)?.Player.Id,
                .. seat.Top.All().OfType<Tabs>().Where(tabs => tabs.Shown).Select(Face.ValueOf),
            ]);
    }

    static HashSet<string> Read(Seat seat)
    {
        seat.Live(Complete);
        return Face.Read(seat);
    }
}
