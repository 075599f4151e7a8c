namespace Vantrel.Trials;

sealed class Chosen : Trial
{
    public override string Question => "Is what has been chosen in many steps what is shown, kept and played?";

    public override void Play(Evening evening) => new Chooser(evening).Play();
}

/// <summary>
/// Makes choices on all pages, and checks that they are still there after everything that shouldn't change them. Now and then the manager's matches
/// are played.
/// </summary>
sealed class Chooser(Evening evening)
{
    const int StepsOnAPage = 16, StepsWithoutChoice = 8, PagesToAMatch = 6;

    /// <summary>The most real seconds that pass at once while a page is open.</summary>
    const int Longest = 100;

    /// <summary>The most buttons that have to be pressed to save the choices on a page.</summary>
    const int MostButtons = 5;

    static readonly string[] saving = ["Next", "Save", "Schedule", "Register", "Update", "Send tips"];

    readonly Seat seat = evening.Sit();
    Route page = new ToHome();

    Random Dice => evening.Dice;

    public void Play()
    {
        var sides = new Sides(evening, seat);
        var wanted = evening.Pages.Select(route => route.GetType()).ToHashSet();
        while (true)
            // the places are listed again, because the manager's next matches are others by now
            foreach (var next in Places.Of(evening.World, evening.Manager).Where(route => wanted.Contains(route.GetType())).OrderBy(_ => Dice.Next()))
            {
                if (evening.IsOver) return;
                seat.Go(page = next);
                for (int i = 0; i < StepsOnAPage && (i < StepsWithoutChoice || ChosenOn(seat).Count > 0); i++)
                {
                    // the last step may have led elsewhere
                    if (!IsOpen) seat.Go(page);
                    Step();
                }
                Save();
                if (Dice.Next(PagesToAMatch) == 0) sides.Play();
            }
    }

    bool IsOpen =>
        seat.Screen.All().OfType<View>().Any(view => view.Controller is BaseController { Route: var route } && route.GetType() == page.GetType());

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
                // goes back, or stays on the page if it asks about unsaved changes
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

    /// <summary>Lets something happen that isn't the manager's choice.</summary>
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

    /// <summary>Chooses something else, and then the previous option again. Returns false if that wasn't possible.</summary>
    bool TakesBack(Dictionary<string, string> before)
    {
        var top = seat.Top;
        var all = seat.Hand.Offered.FindAll(one => one.Control is Pressable { Enabled: true } && Face.ValueOf(one.Control) is "True" or "False");
        if (all.Count == 0) return false;
        var (pressed, deed) = all[Dice.Next(all.Count)];
        string? was = Face.ValueOf(pressed);
        if (!seat.Hand.Do(deed) || seat.Top != top) return false;
        // the press may have replaced another option of the same group, which then has to be chosen again
        var other = all.Find(one => one.Control.Parent == pressed.Parent && before.GetValueOrDefault(KeyOf(one.Control)) == "True"
            && Face.ValueOf(one.Control) == "False").Deed;
        return (other != null || Face.ValueOf(pressed) != was) && seat.Hand.Do(other ?? deed) && Face.ValueOf(pressed) == was;
    }

    static bool Saves(Deed deed) => Array.Exists(saving, deed.Says.StartsWith);

    /// <summary>Saves the choices on the page, and checks that they are there in a game that has just been started.</summary>
    void Save()
    {
        var (side, before, tabs) = (Sides.Read(seat), ChosenOn(seat), TabsOn(seat).ConvertAll(tabs => tabs.Chosen));
        seat.Refused.Clear();
        seat.Asked.Clear();
        for (int i = 0; i < MostButtons && seat.Hand.Offered.FindLast(one => one.Control.Enabled && Saves(one.Deed)).Deed is { } next; i++) seat.Hand.Do(next);
        // nothing is sent if something is missing on the page
        if (seat.Asked.Count == 0 || seat.Refused.Count > 0) return;
        var anew = evening.Sit(seat.Preferences);
        anew.Go(page);
        foreach (var (there, open) in TabsOn(anew).Zip(tabs))
            if (open < there.Children.Count) anew.Screen.Guarded(() => there.Choose(open));
        anew.Settle();
        Tell("saved", before, ChosenOn(anew));
        // a new page shows the usual side first, so it can't be compared with another one that was chosen
        if (!Array.Exists(Orders.Kinds[1..], kind => seat.Trail.Contains(kind.Label))) Sides.Compare(evening, seat, "saved", side, Sides.Read(anew));
        evening.Leave(anew);
        seat.Go(page);

        static List<Tabs> TabsOn(Seat seat) => [.. seat.Top.All().OfType<Tabs>()];
    }

    void Tell(string how, Dictionary<string, string> before, Dictionary<string, string> now)
    {
        evening.Findings.Count(how);
        // if a chosen player has left, others may be chosen instead
        if (before.Any(one => one.Value == "True" && !now.ContainsKey(one.Key))) return;
        foreach (var (key, value) in before)
            if (now.GetValueOrDefault(key, value) is var shown && shown != value)
                evening.Findings.Tell("CHANGED", $"{how}, {key}", $"{value} became {shown}: {seat.Trail}");
    }

    /// <summary>Returns everything that can be chosen on the page or popup in front, and its state.</summary>
    static Dictionary<string, string> ChosenOn(Seat seat)
    {
        var all = new Dictionary<string, string>();
        // which plan is shown isn't saved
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
