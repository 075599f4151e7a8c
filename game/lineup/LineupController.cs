namespace Vantrel.Game;

/// <summary>Lets the manager set a line-up in three steps: the eleven, the batting order, and the overs.</summary>
public sealed partial class LineupController() : LineupControllerBase<LineupView>(new())
{
    // the steps
    const int Eleven = 0;
    const int Batting = 1;
    const int Bowling = 2;

    // the innings tabs of the steps for batting and bowling
    const int FirstInnings = 0;
    const int SecondInnings = 1;

    protected override void Wire()
    {
        View.Shirt = Game.Shirt;
        View.BackButton.Pressed = StepBack;
        View.Dismissed = () =>
        {
            if (HasSelection)
                ClearSelection();
            else
                StepBack();
        };
        View.NavigatedAway = () => Run(Quit);
        View.Steps.Changed += OpenStep;
        View.NextButton.Pressed = ContinueToNextStep;
        View.MissingButton.Pressed = ShowMissing;
        View.LoadButton.Pressed = () => Run(OpenSavedLineups);
        View.TipsButton.Pressed = () => Run(ShowStepTips);
        View.Match.Opponent.Pressed = ShowOpponent;
        View.Match.Pitch.InfoPressed += LogPitch;
        WireEleven();
        WireBatting();
        WireBowling();
    }

    Task ShowStepTips() =>
        View.Steps.SelectedIndex switch
        {
            Eleven => ShowTips(LineupTips.Eleven, "LINEUP_XI"),
            Batting => ShowTips(LineupTips.Batting, "LINEUP_BATTING"),
            _ => ShowTips(LineupTips.Bowling, "LINEUP_BOWLING"),
        };

    protected override void Prepare()
    {
        View.Match.Show(Data, Purpose);
        View.Match.TimeLeft.TimerCompleteCallback = () => Run(OnTimeUp);
        View.CanLoad = CanLoad;
        View.Bowling.Planner.Crest = Game.Manager.ClubLogoUrl;
        TeachLineup();
    }

    async Task OnTimeUp()
    {
        await OnMatchStarted();
        View.Match.Show(Data, Purpose);
        ShowEleven();
        UpdateSavePhoto();
        UpdateKeepSwitch();
    }

    protected override void OnSaved() => Close();

    protected override void NavigateBack() => Game.Frame?.RefreshAll();

    protected override void Show()
    {
        View.Eleven.BenchSize = Data.Players.Count - LineupRules.Eleven;
        ElevenStep.RefreshButton.HasLock = !Game.Manager.IsMember && !Data.CanTryFormRefresh;
        ElevenStep.RefreshButton.Enabled = !Data.HasRefreshedForm;
        ShowEleven();
        ShowBatting();
        ShowBowling();
        UpdateSavePhoto();
        UpdateProblems();
        // if a player has left the club while the manager was setting the batting order, OpenStep returns to the first
        // step
        if (View.Steps.SelectedIndex == Batting && Lineup.FreePlaces > 0)
            OpenStep(Batting);
    }

    /// <summary>Shows a step. If fewer than eleven players are selected, returns to the first step instead.</summary>
    void OpenStep(int step)
    {
        int freePlaces = Lineup.FreePlaces;
        if (step != Eleven && freePlaces > 0)
        {
            Game.Dialogs.ShowToast($"Please add {Quantity.Of(freePlaces, "more player")} to continue.");
            View.Steps.Select(Eleven);
            return;
        }
        // this also updates the photo: it shows the players in batting order, which may have changed
        if (step == Eleven)
            ClearSelection();
        if (step == Batting)
            ShowBatting();
        if (step == Bowling)
            ShowBowling();
        UpdateProblems();
        Explain(step);
    }

    void ContinueToNextStep()
    {
        if (View.Steps.SelectedIndex == Bowling && Lineup.Problem != null)
        {
            ShowMissing();
            return;
        }
        LogStep("SUCCESS");
        if (View.Steps.SelectedIndex == Bowling)
            Run(AskToSave);
        else
            View.Steps.Select(View.Steps.SelectedIndex + 1);
        RootView.Screen!.Pointer.OnContentChanged();
    }

    /// <summary>Goes back to the previous step. From the first step, leaves the line-up.</summary>
    void StepBack()
    {
        int step = View.Steps.SelectedIndex;
        if (step == Eleven)
        {
            Run(Leave);
            return;
        }
        if (step == Batting)
            Game.Events.LogForNewManager("SET_LINEUP_BATTING_CLOSE_CLICKED");
        if (step == Bowling && Lineup.Problem != null)
            Game.Events.LogForNewManager("LINEUP_BATTING_CLOSE_CLICKED");
        View.Steps.Select(step - 1);
        RootView.Screen!.Pointer.OnContentChanged();
    }

    async Task Leave()
    {
        if (!await Quit())
            return;
        // reloads the page even if nothing has been saved, because looking at a complete line-up already counts as
        // match preparation
        Game.Frame?.RefreshPage();
        if (Args.Prepares && MatchId == Args.Id)
            Game.Page!.Run(() => Game.Page.ShowCurrentPreparation(PreparationTask.Lineup));
    }

    /// <summary>Logs whether the manager could continue from the open step.</summary>
    void LogStep(string result)
    {
        string eventPrefix = View.Steps.SelectedIndex switch
        {
            Eleven => "SET_LINEUP_PLAYING_ELVEN_NEXT",
            Batting => "LINEUP_BATTING_SAVE",
            _ => "LINEUP_BOWLING_SAVE",
        };
        Game.Events.LogForNewManager($"{eventPrefix}_{result}");
    }

    /// <summary>Marks the incomplete steps, and says what is missing from the current one.</summary>
    void UpdateProblems()
    {
        View.Steps.SetMissingCount(Eleven, Lineup.FreePlaces);
        View.Steps.SetMissingCount(Bowling, Lineup.Orders.Sum(CountFreeOvers));
        string missing = View.Steps.SelectedIndex switch
        {
            Eleven => DescribeMissingPlayers(),
            Bowling => DescribeFreeOvers(),
            _ => "",
        };
        View.ShowMissing(missing);

        var advice = new LineupAdvice(Lineup);
        View.Batting.Advice.Text = advice.Batting(BattingOrder);
        View.Bowling.Advice.Text = advice.Bowling(BowlingOrder);
        View.Batting.CopyButton.SetEnabled(!Lineup.HasSameBatting, LineupDraft.SameBattingMessage);
        View.Bowling.CopyButton.SetEnabled(!Lineup.HasSameBowling, LineupDraft.SameBowlingMessage);
        View.Bowling.ResetButton.SetEnabled(BowlingOrder.PlannedOvers.Count > 0, BowlingPlan.AlreadyClearMessage);
    }

    static int CountFreeOvers(MatchOrder order) => LineupRules.Overs - order.PlannedOvers.Count;

    string DescribeMissingPlayers()
    {
        int freePlaces = Lineup.FreePlaces;
        if (freePlaces > 0)
            return freePlaces == 1 ? "1 place is free" : $"{freePlaces} places are free";
        if (!Lineup.HasCaptain)
            return LineupRules.NeedsCaptain;
        return Lineup.HasKeeper ? "" : LineupRules.NeedsKeeper;
    }

    /// <summary>Describes the free overs of the open plan or, if it is complete, those of the other one.</summary>
    string DescribeFreeOvers()
    {
        int shownCount = CountFreeOvers(BowlingOrder);
        if (shownCount > 0)
            return Describe(shownCount);
        int otherCount = Lineup.Orders.Sum(CountFreeOvers);
        if (otherCount > 0)
            return $"{Describe(otherCount)} if you bowl {(bowlsFirst ? "second" : "first")}";
        return "";

        static string Describe(int count) => count == 1 ? "1 over is free" : $"{count} overs are free";
    }

    /// <summary>Shows everything that the line-up lacks, and offers to fix it.</summary>
    void ShowMissing()
    {
        LogStep("FAILED");
        if (View.Steps.SelectedIndex == Bowling)
            Game.Events.LogForNewManager("LINEUP_SAVE_FAILED");
        if (Lineup.Problem is not { } problem)
            return;

        bool hasEleven = Lineup.FreePlaces == 0;
        bool hasLeaders = Lineup is { HasCaptain: true, HasKeeper: true };
        bool hasBowlers = Lineup.Orders.All(order => CountFreeOvers(order) == 0);
        (string Text, bool IsDone)[] points =
        [
            ("Eleven players", hasEleven),
            ("Captain and keeper", hasLeaders),
            ("A bowler for every over", hasBowlers),
        ];
        bool lacksOnlyOvers = hasEleven && hasLeaders;
        var popup = Show(new LineupCheckView(problem, points, GetFixText(hasEleven, hasLeaders), lacksOnlyOvers));
        popup.FixButton.Pressed = () =>
        {
            popup.ClosePopup();
            if (lacksOnlyOvers)
                OpenIncompletePlan();
            else
                View.Steps.Select(Eleven);
        };
        popup.AssignButton.Pressed = () =>
        {
            popup.ClosePopup();
            AssignFreeOvers();
        };
    }

    /// <summary>Returns the text of the button that leads to the first thing that is missing.</summary>
    static string GetFixText(bool hasEleven, bool hasLeaders)
    {
        if (!hasEleven)
            return "Choose a player";
        return hasLeaders ? "Choose bowlers" : "Choose who leads";
    }

    void AssignFreeOvers()
    {
        Lineup.AssignFreeOvers();
        ShowBowling();
        UpdateProblems();
    }

    void OpenIncompletePlan()
    {
        View.Steps.Select(Bowling);
        ShowBowling(first: CountFreeOvers(BatFirstOrder) == 0);
        UpdateProblems();
    }

    void ShowOpponent()
    {
        int step = View.Steps.SelectedIndex;
        string eventName = step switch
        {
            Eleven => "LINEUP_XI_OPPONENT_CLICKED",
            Batting => "LINEUP_BATTING_OPPONENT_CLICKED",
            _ => "LINEUP_BOWLING_OPPONENT_CLICKED",
        };
        Game.Events.LogForNewManager(eventName);
        int shirt = int.TryParse(Data.OpponentShirtType, out int shirtType) ? shirtType : 0;
        Game.OpenPopup(
            new ToOpponentSide(
                Data.OpponentTeamName,
                Data.OpponentLogoUrl,
                Data.OpponentBattingOrder,
                Data.OpponentBowlingOrder,
                CalculateStrength(Lineup.Side),
                Data.OpponentPowerplayText,
                shirt,
                // while planning how to bat, the manager wants to know who bowls
                ShowsBowling: step == Batting
            )
        );
    }

    async Task<bool> Quit()
    {
        Game.Events.LogForNewManager("LINEUP_CANCEL_CLICKED");
        if (!await ConfirmQuitting())
            return false;
        Close();
        return true;
    }
}
