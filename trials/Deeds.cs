namespace Vantrel.Trials;

/// <summary>
/// Does a few things in a row. Then the page has to say what it says in a game that has only been started since, and whoever has pressed a name has to
/// be with whom it names.
/// </summary>
sealed class Deeds : Trial
{
    const int Fewest = 3, Most = 8;

    /// <summary>Those of a name with what belongs to it.</summary>
    const int MostWords = 4;

    /// <summary>Seconds until all has come that a page asks for.</summary>
    const float Complete = 2;

    /// <summary>Something done that has changed nothing.</summary>
    /// <param name="On">The page, unless it has led away from there.</param>
    readonly record struct Look(Deed Deed, BaseController? On);

    public override string Question => "Is all true that a page says after what its manager has done there, and does a press on somebody lead to him?";

    public override void Play(Evening evening)
    {
        // each news is told once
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
            // what differs although nothing was changed has been chosen there, or is up to chance
            if (untrue.Count > 0) untrue.ExceptWith(Again(looks.ConvertAll(look => look.Deed)));
            if (untrue.Count == 0) continue;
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

    /// <param name="next">What he does next; null: no more.</param>
    /// <returns>What isn't true then, and all by which he has changed nothing.</returns>
    static (HashSet<string> Untrue, List<Look> Looks) After(Evening evening, Way start, Func<Seat, Deed?> next)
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
            // in another game, something else may have stood in the place of what he had pressed
            if (seat.Popup != null && evening.Changes.SequenceEqual(before))
            {
                seat.CloseAll();
                untrue.UnionWith(Compare(evening, seat, remembered, start, looks));
            }
            evening.Leave(seat);
        });
        return (untrue, looks);
    }

    /// <summary>Does it. What names somebody may open what is about nobody, but not what is about others.</summary>
    /// <returns>Whether it could be done.</returns>
    static bool Do(Evening evening, Seat seat, Deed deed)
    {
        var before = seat.Top;
        // a button without words belongs to what stands around it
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

    /// <summary>Players of his, and clubs. Whole sentences may be about others.</summary>
    static string[] NamesIn(Evening evening, Node part)
    {
        string words = string.Join(' ', Face.TextsOf(part).Where(text => text.Count(char.IsWhiteSpace) < MostWords));
        var names = evening.World.PlayersOf(evening.Club).Select(player => player.Name.Split(' ')[^1]).Concat(evening.World.Clubs.Select(club => club.Name));
        return [.. names.Distinct().Where(name => words.Contains(name, StringComparison.OrdinalIgnoreCase))];
    }

    /// <summary>Comes to the same page in other games, by the same ways and without them.</summary>
    /// <param name="remembered">What his game had stored at the start: what has been switched on the way is switched once more.</param>
    /// <returns>What only this one says, and what all others do.</returns>
    static HashSet<string> Compare(Evening evening, Seat seat, MemoryPreferences remembered, Way start, List<Look> looks)
    {
        // what he hasn't saved is only known here, a question is asked once, and opponents are drawn for each game
        if (seat.Popup is Question || seat.Top is F5LadderView || seat.Game.Frame is not { Content.Here: var here }
            || seat.Game.MayQuit() is not { IsCompletedSuccessfully: true, Result: true }) return [];
        var (says, place, where) = (Read(seat), PlaceOf(seat), seat.Top.GetType().Name);
        var others = new List<HashSet<string>>();
        // what stands by now where he has looked may be something to do: the ways come last
        foreach (var (from, ways) in new[] { (here, []), (start, looks), (here, looks.FindAll(look => look.On == seat.Game.Page)) })
        {
            var other = evening.Sit(ways.Count == 0 ? seat.Preferences : remembered);
            other.Go(from);
            // what the Escape key has closed may have been opened by a change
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

        // under another tab is another page, and so is the gym with another player at the bar
        static string PlaceOf(Seat seat) => string.Join(" ",
            [
                seat.Game.Page?.Way.GetType(), seat.Popup?.GetType(), (seat.Top as GymView)?.Player.Id,
                .. seat.Top.All().OfType<Tabs>().Where(tabs => tabs.Shown).Select(Face.ValueOf),
            ]);
    }

    static HashSet<string> Read(Seat seat)
    {
        seat.Live(Complete);
        return Face.Read(seat);
    }
}
