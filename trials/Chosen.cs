namespace Vantrel.Trials;

/// <summary>Chooses on all pages, and looks there for what he has chosen after whatever isn't a choice of his; now and then his matches are played.</summary>
sealed class Chosen : Trial
{
    const int StepsOnAPage = 16, PagesToAMatch = 6;

    /// <summary>Real seconds that go by at once while he looks at a page.</summary>
    const int Longest = 100;

    /// <summary>Main buttons that he presses until what he has put together is on its way.</summary>
    const int MostButtons = 5;

    public override string Question => "Is what has been chosen in many steps what is shown, kept and played?";

    public override void Play(Evening evening)
    {
        var seat = evening.Sit();
        var sides = new Sides(evening, seat);
        while (true)
            foreach (var page in evening.Pages.OrderBy(_ => evening.Dice.Next()).ToList())
            {
                if (evening.IsOver) return;
                seat.Go(page);
                for (int i = 0; i < StepsOnAPage && ChosenOn(seat).Count > 0; i++) Step(evening, seat);
                Save(evening, seat, page);
                if (evening.Dice.Next(PagesToAMatch) == 0) sides.Play();
            }
    }

    static void Step(Evening evening, Seat seat)
    {
        var (top, before) = (seat.Top, ChosenOn(seat));
        switch (evening.Dice.Next(8))
        {
            case 0:
                Happen(evening, seat);
                Compare("meanwhile");
                break;
            case 1 when seat.Popup == null:
                seat.Note("(elsewhere and back)");
                seat.Screen.Guarded(() => seat.Game.Go(new ToGameManual()));
                seat.Settle();
                // where he is asked, he stays
                seat.Escape();
                seat.Settle();
                Compare("elsewhere");
                break;
            case 2 when TakesBack(evening, seat, before): Compare("taken back"); break;
            default: seat.Hand.Do(seat.Hand.Choose(evening.Dice)); break;
        }

        void Compare(string how)
        {
            if (seat.Top.GetType() == top.GetType()) Tell(evening, seat, how, before, ChosenOn(seat));
        }
    }

    /// <summary>Something comes about that isn't his choice.</summary>
    static void Happen(Evening evening, Seat seat)
    {
        var (world, club, dice) = (evening.World, evening.Club, evening.Dice);
        var free = world.PlayersOf(club).FindAll(player => player.Loan == null && player.StudiesUntil == 0 && world.Market.Of(player) == null);
        switch (dice.Next(6))
        {
            case 0 when free.Count > LineupRules.Eleven + 1:
                seat.Note("(somebody leaves)");
                evening.Change(() => world.Squads.Leave(world.Clubs.Change(club), free[dice.Next(free.Count)]));
                break;
            case 1 when !world.SquadSizes.IsFull(club):
                seat.Note("(somebody joins)");
                evening.Change(() => world.Squads.AddYouth(world.Clubs.Change(club), dice.Next(2, 7), dice.Next(17, 24) * Player.DaysAYear));
                break;
            case 2:
                seat.Note("(somebody is tired)");
                evening.Change(() => world.Cricketers.Change(world.PlayersOf(club)[dice.Next(club.PlayerIds.Count)]).Fitness = 1000);
                break;
            case 3:
                seat.Note("(another day of people)");
                evening.Change(() => world.Calendars.Change(world.Calendar).LastPeopleDay = 0);
                break;
            default:
                seat.Note("(time)");
                evening.Pass(dice.Next(Longest), step: 1);
                break;
        }
        seat.Settle();
    }

    /// <summary>He chooses something else, and then what he had before.</summary>
    static bool TakesBack(Evening evening, Seat seat, Dictionary<string, string> before)
    {
        var top = seat.Top;
        var all = seat.Hand.Offered.FindAll(one => one.Control is Pressable { Enabled: true } && Face.ValueOf(one.Control) is "True" or "False");
        if (all.Count == 0) return false;
        var (pressed, deed) = all[evening.Dice.Next(all.Count)];
        string? was = Face.ValueOf(pressed);
        if (!seat.Hand.Do(deed) || seat.Top != top) return false;
        // in its place, another one may have been chosen before
        var other = all.Find(one => one.Control.Parent == pressed.Parent && before.GetValueOrDefault(KeyOf(one.Control)) == "True"
            && Face.ValueOf(one.Control) == "False").Deed;
        return (other != null || Face.ValueOf(pressed) != was) && seat.Hand.Do(other ?? deed) && Face.ValueOf(pressed) == was;
    }

    /// <summary>What he has put together is there when he starts the game anew.</summary>
    static void Save(Evening evening, Seat seat, Way page)
    {
        var (side, before) = (Sides.Read(seat), ChosenOn(seat));
        seat.Refused.Clear();
        int pressed = 0;
        while (pressed < MostButtons && seat.Hand.Offered.FindLast(IsMain) is { Deed: { } main } && seat.Hand.Do(main)) pressed++;
        // letters have gone
        if (pressed == 0 || seat.Refused.Count > 0 || before.Keys.Any(key => key.StartsWith(nameof(Field)))) return;
        var anew = evening.Sit(seat.Preferences);
        anew.Go(page);
        Tell(evening, seat, "saved", before, ChosenOn(anew));
        if (side.Count > 0 && Sides.Read(anew) is { Count: > 0 } kept)
            foreach (var (i, part) in side.Index()) Sides.Tell(evening, seat, $"saved line-up, part {i}", part, kept[i]);
        evening.Leave(anew);

        bool IsMain((Control Control, Deed) one) => one.Control is Button { Kind: ButtonKind.Primary, Enabled: true } && seat.Top.Holds(one.Control);
    }

    static void Tell(Evening evening, Seat seat, string how, Dictionary<string, string> before, Dictionary<string, string> now)
    {
        evening.Findings.Count(how);
        foreach (var (key, value) in before)
            if (now.GetValueOrDefault(key, value) is var shown && shown != value)
                evening.Findings.Tell("CHANGED", $"{how}, {key}", $"{value} became {shown}: {seat.Trail}");
    }

    /// <summary>All that can be chosen on what he looks at, and whether it is.</summary>
    static Dictionary<string, string> ChosenOn(Seat seat)
    {
        var all = new Dictionary<string, string>();
        foreach (var node in seat.Top.All().Where(node => node.Shown))
            if (Face.ValueOf(node) is { } value) all.TryAdd(KeyOf(node), value);
        return all;
    }

    static string KeyOf(Node node)
    {
        var around = node.Parent;
        while (around is { Parent: not null } and (Column or Row or Scroll or Grid)) around = around.Parent;
        string says = node is TextEdit or Dropdown or ChoiceField ? "" : Face.WordsOf(node);
        return Findings.Plain($"{node.GetType().Name} {node.Name} in {around?.GetType().Name} {says}");
    }
}
