namespace Vantrel.Trials;

sealed class Chosen : Trial
{
    public override string Question => "Is what has been chosen in many steps what is shown, kept and played?";

    public override void Play(Evening evening) => new Chooser(evening).Play();
}

/// <summary>
/// Chooses on all pages, and looks there for what he has chosen after whatever isn't a choice of his. Now and then his matches are played.
/// </summary>
sealed class Chooser(Evening evening)
{
    const int StepsOnAPage = 16, StepsWithoutChoice = 8, PagesToAMatch = 6;

    /// <summary>Real seconds that go by at once while he looks at a page.</summary>
    const int Longest = 100;

    /// <summary>Buttons that he presses until what he has put together is on its way.</summary>
    const int MostButtons = 5;

    static readonly string[] saving = ["Next", "Save", "Schedule", "Register", "Update", "Send tips"];

    readonly Seat seat = evening.Sit();
    Way page = new ToHome();

    Random Dice => evening.Dice;

    public void Play()
    {
        var sides = new Sides(evening, seat);
        var wanted = evening.Pages.Select(way => way.GetType()).ToHashSet();
        while (true)
            // his next matches are others by now
            foreach (var next in Places.Of(evening.World, evening.Manager).Where(way => wanted.Contains(way.GetType())).OrderBy(_ => Dice.Next()))
            {
                if (evening.IsOver) return;
                seat.Go(page = next);
                for (int i = 0; i < StepsOnAPage && (i < StepsWithoutChoice || ChosenOn(seat).Count > 0); i++)
                {
                    // whoever has been led elsewhere comes back
                    if (!IsOpen) seat.Go(page);
                    Step();
                }
                Save();
                if (Dice.Next(PagesToAMatch) == 0) sides.Play();
            }
    }

    bool IsOpen =>
        seat.Screen.All().OfType<View>().Any(view => view.Controller is BaseController { Way: var way } && way.GetType() == page.GetType());

    void Step()
    {
        var (top, before) = (seat.Top, ChosenOn(seat));
        switch (Dice.Next(8))
        {
            case 0:
                Happen();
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
            case 2 when TakesBack(before): Compare("taken back"); break;
            default:
                var deed = seat.Hand.Choose(Dice);
                if (Saves(deed)) Save();
                else seat.Hand.Do(deed);
                break;
        }

        void Compare(string how)
        {
            if (seat.Top.GetType() == top.GetType()) Tell(how, before, ChosenOn(seat));
        }
    }

    /// <summary>Something comes about that isn't his choice.</summary>
    void Happen()
    {
        var (world, club) = (evening.World, evening.Club);
        var free = world.PlayersOf(club).FindAll(player => player.Loan == null && player.StudiesUntil == 0 && world.Market.Of(player) == null);
        switch (Dice.Next(6))
        {
            case 0 when free.Count > LineupRules.Eleven + 1:
                seat.Note("(somebody leaves)");
                evening.Change(() => world.Squads.Leave(world.Clubs.Change(club), free[Dice.Next(free.Count)]));
                break;
            case 1 when !world.SquadSizes.IsFull(club):
                seat.Note("(somebody joins)");
                evening.Change(() => world.Squads.AddYouth(world.Clubs.Change(club), Dice.Next(2, 7), Dice.Next(17, 24) * Player.DaysAYear));
                break;
            case 2:
                seat.Note("(somebody is tired)");
                evening.Change(() => world.Cricketers.Change(world.PlayersOf(club)[Dice.Next(club.PlayerIds.Count)]).Fitness = 1000);
                break;
            case 3:
                seat.Note("(another day of people)");
                evening.Change(() => world.Calendars.Change(world.Calendar).LastPeopleDay = 0);
                break;
            default:
                seat.Note("(time)");
                evening.Pass(Dice.Next(Longest), step: 1);
                break;
        }
        seat.Settle();
    }

    /// <summary>He chooses something else, and then what he had before.</summary>
    bool TakesBack(Dictionary<string, string> before)
    {
        var top = seat.Top;
        var all = seat.Hand.Offered.FindAll(one => one.Control is Pressable { Enabled: true } && Face.ValueOf(one.Control) is "True" or "False");
        if (all.Count == 0) return false;
        var (pressed, deed) = all[Dice.Next(all.Count)];
        string? was = Face.ValueOf(pressed);
        if (!seat.Hand.Do(deed) || seat.Top != top) return false;
        // in its place, another one may have been chosen before
        var other = all.Find(one => one.Control.Parent == pressed.Parent && before.GetValueOrDefault(KeyOf(one.Control)) == "True"
            && Face.ValueOf(one.Control) == "False").Deed;
        return (other != null || Face.ValueOf(pressed) != was) && seat.Hand.Do(other ?? deed) && Face.ValueOf(pressed) == was;
    }

    static bool Saves(Deed deed) => Array.Exists(saving, deed.Says.StartsWith);

    /// <summary>What he saves is there when he starts the game anew.</summary>
    void Save()
    {
        var (side, before, tabs) = (Sides.Read(seat), ChosenOn(seat), TabsOn(seat).ConvertAll(tabs => tabs.Chosen));
        seat.Refused.Clear();
        seat.Asked.Clear();
        for (int i = 0; i < MostButtons && seat.Hand.Offered.FindLast(one => one.Control.Enabled && Saves(one.Deed)).Deed is { } next; i++) seat.Hand.Do(next);
        // where something is missing, nothing is sent
        if (seat.Asked.Count == 0 || seat.Refused.Count > 0) return;
        var anew = evening.Sit(seat.Preferences);
        anew.Go(page);
        foreach (var (there, open) in TabsOn(anew).Zip(tabs))
            if (open < there.Children.Count) anew.Screen.Guarded(() => there.Choose(open));
        anew.Settle();
        Tell("saved", before, ChosenOn(anew));
        // the page for all matches shows the usual side
        if (!Array.Exists(Orders.Kinds[1..], kind => seat.Trail.Contains(kind.Label))) Sides.Compare(evening, seat, "saved", side, Sides.Read(anew));
        evening.Leave(anew);
        seat.Go(page);

        static List<Tabs> TabsOn(Seat seat) => [.. seat.Top.All().OfType<Tabs>()];
    }

    void Tell(string how, Dictionary<string, string> before, Dictionary<string, string> now)
    {
        evening.Findings.Count(how);
        // in the place of somebody who has gone, others are chosen
        if (before.Any(one => one.Value == "True" && !now.ContainsKey(one.Key))) return;
        foreach (var (key, value) in before)
            if (now.GetValueOrDefault(key, value) is var shown && shown != value)
                evening.Findings.Tell("CHANGED", $"{how}, {key}", $"{value} became {shown}: {seat.Trail}");
    }

    /// <summary>All that can be chosen on what he looks at, and whether it is.</summary>
    static Dictionary<string, string> ChosenOn(Seat seat)
    {
        var all = new Dictionary<string, string>();
        // which plan he looks at isn't kept
        var plan = (seat.Top as ClassicLineupView)?.Plan;
        foreach (var node in seat.Top.All().Where(node => node.Shown && (plan == null || node.Parent != plan)))
            if (Face.ValueOf(node) is { } value) all.TryAdd(KeyOf(node), value);
        return all;
    }

    static string KeyOf(Node node)
    {
        var around = node.Parent;
        while (around is { Parent: not null } and (Column or Row or Scroll or Grid)) around = around.Parent;
        string says = node is TextEdit or Dropdown or ChoiceField ? "" : Face.WordsOf(node is TickBox ? around! : node);
        return Findings.Plain($"{node.GetType().Name} {node.Name} in {around?.GetType().Name} {says}");
    }
}
