namespace Vantrel.Trials;

/// <summary>
/// Checks that choices are shown, saved and played as the manager has made them. See <see cref="ChoiceChecker"/>.
/// </summary>
sealed class Chosen : Trial
{
    public override string Question => "Are the manager's choices shown, saved and played as they were made?";

    public override void Run(TrialSession session) => new ChoiceChecker(session).Play();
}

/// <summary>
/// Makes choices on all pages, and checks that they survive everything that shouldn't change them. Now and then the
/// manager's matches are played, to compare the line-ups.
/// </summary>
sealed class ChoiceChecker(TrialSession session)
{
    const int StepsPerPage = 16;
    const int StepsWithoutChoice = 8;
    const int PagesPerMatch = 6;

    /// <summary>The maximum number of seconds that pass in a single step.</summary>
    const int MaxSeconds = 100;

    /// <summary>The maximum number of buttons that must be pressed to save the choices on a page.</summary>
    const int MaxButtons = 5;

    static readonly string[] saveButtons = ["Next", "Save", "Schedule", "Register", "Update", "Send tips"];

    readonly Seat seat = session.StartGame();
    Route page = new ToHome();

    Random Dice => session.Dice;

    public void Play()
    {
        var lineupChecker = new LineupChecker(session, seat);
        var wanted = session.Pages.Select(route => route.GetType()).ToHashSet();
        while (true)
            // the pages are listed again in each round, because there are new matches by then
            foreach (
                var next in PageRoutes
                    .Of(session.World, session.Manager)
                    .Where(route => wanted.Contains(route.GetType()))
                    .OrderBy(_ => Dice.Next())
            )
            {
                if (session.IsOver)
                    return;
                seat.Go(page = next);
                for (int i = 0; i < StepsPerPage && (i < StepsWithoutChoice || ReadChoices(seat).Count > 0); i++)
                {
                    // the last step may have led to another page
                    if (!IsOpen)
                        seat.Go(page);
                    Step();
                }
                SaveAndCheck();
                if (Dice.Next(PagesPerMatch) == 0)
                    lineupChecker.PlayMatches();
            }
    }

    bool IsOpen =>
        seat
            .Screen.DescendantsAndSelf()
            .OfType<View>()
            .Any(view => view.Controller is BaseController { Route: var route } && route.GetType() == page.GetType());

    void Step()
    {
        var top = seat.ActivePart;
        var before = ReadChoices(seat);
        switch (Dice.Next(8))
        {
            case 0:
                CauseEvent();
                Compare("meanwhile");
                break;
            case 1 when seat.Popup == null:
                seat.AddStep("(elsewhere and back)");
                seat.Screen.RunGuarded(() => seat.Game.Go(new ToGameManual()));
                seat.WaitForReaction();
                // goes back, unless the page asks about unsaved changes
                seat.PressEscape();
                seat.WaitForReaction();
                Compare("elsewhere");
                break;
            case 2 when TryRevertChoice(before):
                Compare("taken back");
                break;
            default:
                var action = seat.Input.Choose(Dice);
                if (IsSaveButton(action))
                    SaveAndCheck();
                else
                    seat.Input.Perform(action);
                break;
        }

        void Compare(string how)
        {
            if (seat.ActivePart.GetType() == top.GetType())
                ReportChanges(how, before, ReadChoices(seat));
        }
    }

    /// <summary>
    /// Causes a random event over which the manager has no control, such as a player leaving the club.
    /// </summary>
    void CauseEvent()
    {
        var world = session.World;
        var club = session.Club;
        var free = world
            .PlayersOf(club)
            .FindAll(player => player.Loan == null && player.StudiesUntil == 0 && world.Market.Of(player) == null);
        switch (Dice.Next(6))
        {
            case 0 when free.Count > LineupRules.Eleven + 1:
                seat.AddStep("(somebody leaves)");
                session.ChangeWorld(() =>
                    world.Squads.DeletePlayer(world.Clubs.Edit(club), free[Dice.Next(free.Count)])
                );
                break;
            case 1 when !world.SquadSizes.IsFull(club):
                seat.AddStep("(somebody joins)");
                session.ChangeWorld(() =>
                    world.Squads.AddYouth(world.Clubs.Edit(club), Dice.Next(2, 7), Dice.Next(17, 24) * Player.DaysAYear)
                );
                break;
            case 2:
                seat.AddStep("(somebody is tired)");
                session.ChangeWorld(() =>
                    world.Cricketers.Edit(world.PlayersOf(club)[Dice.Next(club.PlayerIds.Count)]).Fitness = 1000
                );
                break;
            case 3:
                seat.AddStep("(another day of play)");
                session.ChangeWorld(() => world.Calendars.Edit(world.Calendar).LastActiveDay = 0);
                break;
            default:
                seat.AddStep("(time)");
                session.AdvanceTime(Dice.Next(MaxSeconds), step: 1);
                break;
        }
        seat.WaitForReaction();
    }

    /// <summary>Changes a random choice and then changes it back. Returns false if that wasn't possible.</summary>
    bool TryRevertChoice(Dictionary<string, string> before)
    {
        var top = seat.ActivePart;
        var all = seat.Input.AvailableActions.FindAll(one =>
            one.Control is Pressable { Enabled: true } && ScreenReader.ValueOf(one.Control) is "True" or "False"
        );
        if (all.Count == 0)
            return false;
        var (pressed, action) = all[Dice.Next(all.Count)];
        string? was = ScreenReader.ValueOf(pressed);
        if (!seat.Input.Perform(action) || seat.ActivePart != top)
            return false;
        // if the press has turned off another option in the same group, pressing that option reverts the choice
        var other = all.Find(one =>
            one.Control.Parent == pressed.Parent
            && before.GetValueOrDefault(KeyOf(one.Control)) == "True"
            && ScreenReader.ValueOf(one.Control) == "False"
        ).Action;
        return (other != null || ScreenReader.ValueOf(pressed) != was)
            && seat.Input.Perform(other ?? action)
            && ScreenReader.ValueOf(pressed) == was;
    }

    static bool IsSaveButton(UserAction action) => Array.Exists(saveButtons, action.Text.StartsWith);

    /// <summary>Saves the choices on the page, and checks that a newly started game shows them.</summary>
    void SaveAndCheck()
    {
        var lineup = LineupChecker.ReadLineup(seat);
        var before = ReadChoices(seat);
        var tabs = TabsOn(seat).ConvertAll(tabs => tabs.SelectedIndex);
        seat.Refusals.Clear();
        seat.RequestedPaths.Clear();
        for (
            int i = 0;
            i < MaxButtons
                && seat.Input.AvailableActions.FindLast(one => one.Control.Enabled && IsSaveButton(one.Action)).Action
                    is { } next;
            i++
        )
            seat.Input.Perform(next);
        // the page sends nothing if its choices are incomplete, and the server may refuse them
        if (seat.RequestedPaths.Count == 0 || seat.Refusals.Count > 0)
            return;
        var newGame = session.StartGame(seat.Preferences);
        newGame.Go(page);
        foreach (var (newTabs, selected) in TabsOn(newGame).Zip(tabs))
            if (selected < newTabs.Children.Count)
                newGame.Screen.RunGuarded(() => newTabs.Select(selected));
        newGame.WaitForReaction();
        ReportChanges("saved", before, ReadChoices(newGame));
        // a new page always shows the standard line-up first, so the line-ups can't be compared if another one is
        // selected
        if (!Array.Exists(Lineups.Kinds[1..], kind => seat.Steps.Contains(kind.Label)))
            LineupChecker.Compare(session, seat, "saved", lineup, LineupChecker.ReadLineup(newGame));
        session.CloseGame(newGame);
        seat.Go(page);

        static List<Tabs> TabsOn(Seat seat) => [.. seat.ActivePart.DescendantsAndSelf().OfType<Tabs>()];
    }

    void ReportChanges(string how, Dictionary<string, string> before, Dictionary<string, string> now)
    {
        session.Findings.Count(how);
        // if a chosen player has left the club, the game may have chosen others in his place
        if (before.Any(one => one.Value == "True" && !now.ContainsKey(one.Key)))
            return;
        foreach (var (key, value) in before)
            if (now.GetValueOrDefault(key, value) is var shown && shown != value)
                session.Findings.Report("CHANGED", $"{how}, {key}", $"{value} became {shown}: {seat.Steps}");
    }

    /// <summary>
    /// Returns the current value of every control that offers a choice on the page or popup in front.
    /// </summary>
    static Dictionary<string, string> ReadChoices(Seat seat)
    {
        var all = new Dictionary<string, string>();
        // leaves out the switch between the two plans, because it only selects which of them is shown
        var plan = (seat.ActivePart as ClassicLineupView)?.Plan;
        foreach (
            var node in seat
                .ActivePart.DescendantsAndSelf()
                .Where(node => node.IsVisible && (plan == null || node.Parent != plan))
        )
            if (ScreenReader.ValueOf(node) is { } value)
                all.TryAdd(KeyOf(node), value);
        return all;
    }

    static string KeyOf(Node node)
    {
        var around = node.Parent;
        while (around is { Parent: not null } and (Column or Row or ScrollView or Grid))
            around = around.Parent;
        string says = node is TextEdit or Dropdown or FieldButton
            ? ""
            : ScreenReader.JoinedTextsOf(node is CheckBox ? around! : node);
        return Findings.MaskNumbers($"{node.GetType().Name} {node.Name} in {around?.GetType().Name} {says}");
    }
}
