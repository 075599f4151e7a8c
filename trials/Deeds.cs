namespace Vantrel.Trials;

/// <summary>
/// Does a few things in a row. Then the page has to say what it says in a game that has only been started since, and whoever has pressed a name has to
/// be with whom it names.
/// </summary>
sealed class Deeds : Trial
{
    const int Fewest = 3, Most = 8;

    /// <summary>Seconds until all has come that a page asks for.</summary>
    const float Complete = 2;

    public override string Question => "Is all true that a page says after what its manager has done there, and does a press on somebody lead to him?";

    public override void Play(Evening evening)
    {
        while (!evening.IsOver)
        {
            var start = evening.Pages[evening.Dice.Next(evening.Pages.Count)];
            var (wanted, closes) = (evening.Dice.Next(Fewest, Most + 1), evening.Dice.Next(2) == 0);
            var row = new List<Deed>();
            var (untrue, quiet) = After(seat =>
            {
                var deed = row.Count < wanted ? seat.Hand.Choose(evening.Dice) : null;
                if (deed != null) row.Add(deed);
                return deed;
            });
            evening.Findings.Count("rows");
            // what differs although nothing was changed has been chosen there, or is up to chance
            if (untrue.Count > 0) untrue.ExceptWith(Again(quiet.ConvertAll(one => one.Deed)));
            if (untrue.Count == 0) continue;
            for (int i = row.Count - 1; i >= 0; i--)
            {
                List<Deed> fewer = [.. row[..i], .. row[(i + 1)..]];
                if (Again(fewer) is var still && still.Overlaps(untrue)) (row, untrue) = (fewer, [.. still.Intersect(untrue)]);
            }
            Again(row); Local.Save(evening); //LOCAL
            evening.Findings.Tell("UNTRUE", string.Join(" | ", untrue.Take(8)), $"{start} > {string.Join(" > ", row)}");

            HashSet<string> Again(List<Deed> deeds)
            {
                int next = 0;
                return After(_ => deeds.ElementAtOrDefault(next++)).Untrue;
            }

            (HashSet<string> Untrue, List<(Deed Deed, Way? Page)> Quiet) After(Func<Seat, Deed?> next)
            {
                var (untrue, quiet) = (new HashSet<string>(), new List<(Deed Deed, Way? Page)>());
                evening.Forget(() =>
                {
                    var seat = evening.Sit();
                    seat.Go(start);
                    var before = evening.Changes;
                    while (seat.Game.Frame != null && next(seat) is { } deed)
                    {
                        var page = seat.Game.Page;
                        Follow(evening, seat, deed);
                        var changes = evening.Changes;
                        if (changes.SequenceEqual(before)) quiet.Add((deed, seat.Game.Page == page ? page?.Way : null));
                        before = changes;
                    }
                    untrue = Compare(evening, seat, start, quiet, closes);
                    evening.Leave(seat);
                });
                return (untrue, quiet);
            }
        }
    }

    /// <summary>Opens the page in another game, by itself and by all that has changed nothing.</summary>
    /// <returns>What only this one says, and what all others do.</returns>
    static HashSet<string> Compare(Evening evening, Seat seat, Way start, List<(Deed Deed, Way? Page)> quiet, bool closes)
    {
        if (closes) seat.CloseAll();
        // what he hasn't saved is only known here
        if (seat.Game.Frame is not { Content.Here: var here } || seat.Game.MayQuit() is not { IsCompletedSuccessfully: true, Result: true }) return [];
        var (place, says) = (PlaceOf(seat), Read(seat));
        var others = new List<HashSet<string>>();
        foreach (var (from, deeds) in new[] { (start, quiet), (here, quiet.FindAll(one => one.Page == here)), (here, []) })
        {
            var other = evening.Sit(seat.Preferences);
            other.Go(from);
            bool isThere = deeds.TrueForAll(one => other.Hand.Do(one.Deed));
            if (closes) other.CloseAll();
            if (isThere && PlaceOf(other) == place) others.Add(Read(other));
            Local.Keep(seat, other); //LOCAL
            evening.Leave(other);
        }
        if (others.Count == 0) return [];
        evening.Findings.Count("comparisons");
        return
        [
            .. says.Where(line => !others.Exists(other => other.Contains(line))).Select(line => $"- {line}"),
            .. others[0].Where(line => !says.Contains(line) && others.TrueForAll(other => other.Contains(line))).Select(line => $"+ {line}"),
        ];

        // under another tab is another page
        static string PlaceOf(Seat seat) => string.Join(" ",
            [seat.Game.Page?.Way.GetType(), seat.Popup?.GetType(), .. seat.Top.All().OfType<Tabs>().Where(tabs => tabs.Shown).Select(Face.ValueOf)]);
    }

    static HashSet<string> Read(Seat seat)
    {
        seat.Live(Complete);
        return Face.Read(seat);
    }

    /// <summary>Does it. What has a name on it may open what names nobody, but not what is about others.</summary>
    static void Follow(Evening evening, Seat seat, Deed deed)
    {
        var before = seat.Top;
        string[] pressed = seat.Hand.Find(deed) is { } control ? NamesIn(evening, control) : [];
        if (!seat.Hand.Do(deed)) return;
        evening.Findings.Count("deeds");
        if (pressed is not [var name] || seat.Top == before || NamesIn(evening, seat.Top) is not { Length: 1 or 2 } led) return;
        evening.Findings.Count("ways to somebody");
        if (!led.Contains(name)) evening.Findings.Tell("SOMEBODY ELSE", $"{name}: {string.Join(", ", led)}", seat.Trail);
    }

    static string[] NamesIn(Evening evening, Node part)
    {
        string words = Face.WordsOf(part).Replace(" | ", " ");
        var people = evening.World.PlayersOf(evening.Club).Select(player => player.Name.Split(' ')[^1]);
        return [.. people.Concat(evening.World.Clubs.Select(club => club.Name)).Distinct().Where(words.Contains)];
    }
}
