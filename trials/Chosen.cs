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
        var wantedTypes = session.Pages.Select(route => route.GetType()).ToHashSet();
        while (true)
        {
            // the pages are listed again in each round, because there are new matches by then
            var pages = PageRoutes
                .Of(session.World, session.Manager)
                .Where(route => wantedTypes.Contains(route.GetType()))
                .OrderBy(_ => Dice.Next());
            foreach (var nextPage in pages)
            {
                if (session.IsOver)
                    return;
                page = nextPage;
                CheckPage();
                if (Dice.Next(PagesPerMatch) == 0)
                    lineupChecker.PlayMatches();
            }
        }
    }

    void CheckPage()
    {
        seat.Go(page);
        for (int i = 0; i < StepsPerPage; i++)
        {
            if (i >= StepsWithoutChoice && ReadChoices(seat).Count == 0)
                break;
            // the last step may have led to another page
            if (!IsPageOpen)
                seat.Go(page);
            TakeRandomStep();
        }
        SaveAndCheck();
    }

    bool IsPageOpen =>
        seat
            .Screen.DescendantsAndSelf()
            .OfType<View>()
            .Any(view => view.Controller is BaseController { Route: var route } && route.GetType() == page.GetType());

    void TakeRandomStep()
    {
        var partBefore = seat.ActivePart;
        var choicesBefore = ReadChoices(seat);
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
            case 2 when TryRevertChoice(choicesBefore):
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
            if (seat.ActivePart.GetType() == partBefore.GetType())
                ReportChanges(how, choicesBefore, ReadChoices(seat));
        }
    }

    /// <summary>
    /// Causes a random event over which the manager has no control, such as a player leaving the club.
    /// </summary>
    void CauseEvent()
    {
        var world = session.World;
        var club = session.Club;
        var availablePlayers = world
            .PlayersOf(club)
            .FindAll(player =>
                player.Loan == null && player.StudiesUntil == 0 && world.Market.AuctionOf(player) == null
            );
        switch (Dice.Next(6))
        {
            case 0 when availablePlayers.Count > LineupRules.Eleven + 1:
                seat.AddStep("(somebody leaves)");
                session.ChangeWorld(() =>
                    world.Squads.DeletePlayer(
                        world.Clubs.Edit(club),
                        availablePlayers[Dice.Next(availablePlayers.Count)]
                    )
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
                session.ChangeWorld(() => world.Calendars.Edit(world.Calendar).LastActiveDay--);
                break;
            default:
                seat.AddStep("(time)");
                session.AdvanceTime(Dice.Next(MaxSeconds), step: 1);
                break;
        }
        seat.WaitForReaction();
    }

    /// <summary>Changes a random choice and then changes it back. Returns false if that wasn't possible.</summary>
    bool TryRevertChoice(Dictionary<string, string> choicesBefore)
    {
        var partBefore = seat.ActivePart;
        var options = seat.Input.AvailableActions.FindAll(option =>
            option.Control is Pressable { Enabled: true } && ScreenReader.ValueOf(option.Control) is "True" or "False"
        );
        if (options.Count == 0)
            return false;
        var (control, action) = options[Dice.Next(options.Count)];
        string? valueBefore = ScreenReader.ValueOf(control);
        if (!seat.Input.Perform(action) || seat.ActivePart != partBefore)
            return false;
        bool isStillShown = control.Screen != null;
        if (!isStillShown)
            return false;

        // if the press has turned off another option in the same group, pressing that option reverts the choice
        UserAction? actionOfOther = options
            .Find(option =>
                option.Control.Parent == control.Parent
                && choicesBefore.GetValueOrDefault(KeyOf(option.Control)) == "True"
                && ScreenReader.ValueOf(option.Control) == "False"
            )
            .Action;
        bool hasChanged = actionOfOther != null || ScreenReader.ValueOf(control) != valueBefore;
        if (!hasChanged || !seat.Input.Perform(actionOfOther ?? action))
            return false;
        return ScreenReader.ValueOf(control) == valueBefore;
    }

    static bool IsSaveButton(UserAction action) => Array.Exists(saveButtons, action.Text.StartsWith);

    /// <summary>Saves the choices on the page, and checks that a newly started game shows them.</summary>
    void SaveAndCheck()
    {
        var lineup = LineupChecker.ReadLineup(seat);
        var choices = ReadChoices(seat);
        var selectedTabs = TabsOn(seat).ConvertAll(tabs => tabs.SelectedIndex);
        seat.Refusals.Clear();
        seat.RequestedPaths.Clear();
        PressSaveButtons();
        // the page sends nothing if its choices are incomplete, and the server may refuse them
        if (seat.RequestedPaths.Count == 0 || seat.Refusals.Count > 0)
            return;

        var newGame = session.StartGame(seat.Preferences);
        newGame.Go(page);
        foreach (var (tabs, selectedTab) in TabsOn(newGame).Zip(selectedTabs))
            if (selectedTab < tabs.Children.Count)
                newGame.Screen.RunGuarded(() => tabs.Select(selectedTab));
        newGame.WaitForReaction();
        ReportChanges("saved", choices, ReadChoices(newGame));
        // a new page always shows the standard line-up first, so the line-ups can't be compared if another one is
        // selected
        bool isOtherLineupSelected = Array.Exists(Lineups.Kinds[1..], kind => seat.Steps.Contains(kind.Label));
        if (!isOtherLineupSelected)
            LineupChecker.Compare(session, seat, "saved", lineup, LineupChecker.ReadLineup(newGame));
        session.CloseGame(newGame);
        seat.Go(page);

        static List<Tabs> TabsOn(Seat seat) => [.. seat.ActivePart.DescendantsAndSelf().OfType<Tabs>()];
    }

    /// <summary>Presses one save button after another, until there are no more.</summary>
    void PressSaveButtons()
    {
        for (int i = 0; i < MaxButtons; i++)
        {
            UserAction? saveAction = seat
                .Input.AvailableActions.FindLast(option => option.Control.Enabled && IsSaveButton(option.Action))
                .Action;
            if (saveAction == null)
                return;
            seat.Input.Perform(saveAction);
        }
    }

    void ReportChanges(string how, Dictionary<string, string> before, Dictionary<string, string> now)
    {
        session.Findings.Count(how);
        // if a chosen player has left the club, the game may have chosen others in his place
        if (before.Any(choice => choice.Value == "True" && !now.ContainsKey(choice.Key)))
            return;
        foreach (var (key, oldValue) in before)
        {
            string newValue = now.GetValueOrDefault(key, oldValue);
            if (newValue != oldValue)
                session.Findings.Report("CHANGED", $"{how}, {key}", $"{oldValue} became {newValue}: {seat.Steps}");
        }
    }

    /// <summary>
    /// Returns the current value of every control that offers a choice on the page or popup in front.
    /// </summary>
    static Dictionary<string, string> ReadChoices(Seat seat)
    {
        var choices = new Dictionary<string, string>();
        var planSwitch = (seat.ActivePart as ClassicLineupView)?.Plan;
        foreach (var node in seat.ActivePart.DescendantsAndSelf())
        {
            // leaves out the switch between the two plans, because it only selects which of them is shown
            bool isPlanSwitch = planSwitch != null && node.Parent == planSwitch;
            if (!node.IsVisible || isPlanSwitch)
                continue;
            string? value = ScreenReader.ValueOf(node);
            if (value != null)
                choices.TryAdd(KeyOf(node), value);
        }
        return choices;
    }

    /// <summary>Describes a control by its type, its name, its text and the component that contains it.</summary>
    static string KeyOf(Node node)
    {
        var container = node.Parent;
        while (container is { Parent: not null } and (Column or Row or ScrollView or Grid))
            container = container.Parent;
        string text = node switch
        {
            // their text is the value that the manager has chosen
            TextEdit or Dropdown or FieldButton => "",
            // the label is next to the box
            CheckBox => ScreenReader.JoinedTextsOf(container!),
            _ => ScreenReader.JoinedTextsOf(node),
        };
        return Findings.MaskNumbers($"{node.GetType().Name} {node.Name} in {container?.GetType().Name} {text}");
    }
}
