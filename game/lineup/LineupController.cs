namespace Vantrel.Game;

/// <summary>Lets the manager set a line-up in three steps: the eleven, the batting order, and the overs.</summary>
public sealed partial class LineupController() : LineupControllerBase<LineupView>(new())
{
    const int Eleven = 0;
    const int Batting = 1;
    const int Bowling = 2;

    protected override void Wire()
    {
        View.Shirt = Game.Shirt;
        View.BackButton.Pressed = StepBack;
        View.Dismissed = () =>
        {
            if (!ClearSelection())
                StepBack();
        };
        View.NavigatedAway = () => Run(Quit);
        View.Steps.Changed += OpenStep;
        View.NextButton.Pressed = ContinueToNextStep;
        View.MissingButton.Pressed = ShowMissing;
        View.LoadButton.Pressed = () => Run(OpenSavedLineups);
        View.TipsButton.Pressed = () =>
            Run(() =>
                View.Steps.SelectedIndex switch
                {
                    Eleven => ShowTips(LineupTips.Eleven, "LINEUP_XI"),
                    Batting => ShowTips(LineupTips.Batting, "LINEUP_BATTING"),
                    _ => ShowTips(LineupTips.Bowling, "LINEUP_BOWLING"),
                }
            );
        View.Match.Opponent.Pressed = ShowOpponent;
        View.Match.Pitch.InfoPressed += LogPitch;
        WireEleven();
        WireBatting();
        WireBowling();
    }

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
        int free = Lineup.FreePlaces;
        if (step == Eleven || free == 0)
        {
            // the batting order may have changed, and the photo shows the players in that order
            if (step == Eleven && !ClearSelection())
                ShowEleven();
            if (step == Batting)
                ShowBatting();
            if (step == Bowling)
                ShowBowling();
            UpdateProblems();
            Explain(step);
            return;
        }
        Game.Dialogs.ShowToast($"Please add {Quantity.Of(free, "more player")} to continue.");
        View.Steps.Select(Eleven);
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
            AskToSave();
        else
            View.Steps.Select(View.Steps.SelectedIndex + 1);
        RootView.Screen!.Pointer.OnContentChanged();
    }

    /// <summary>Goes back to the previous step. From the first step, leaves the line-up.</summary>
    void StepBack()
    {
        int step = View.Steps.SelectedIndex;
        if (step == Batting)
            Game.Events.LogForNewManager("SET_LINEUP_BATTING_CLOSE_CLICKED");
        if (step == Bowling && Lineup.Problem != null)
            Game.Events.LogForNewManager("LINEUP_BATTING_CLOSE_CLICKED");
        if (step == Eleven)
        {
            Run(Leave);
            return;
        }
        View.Steps.Select(step - 1);
        RootView.Screen!.Pointer.OnContentChanged();

        async Task Leave()
        {
            if (!await Quit())
                return;
            // reloads the page even if nothing has been saved, because looking at a complete line-up already counts as
            // match preparation
            Game.Frame?.RefreshPage();
            if (Args.Prepares && MatchId == Args.Id)
                Game.Page!.Run(() => Game.Page.LoadPreparation(PreparationTask.Lineup));
        }
    }

    /// <summary>Logs whether the manager could continue from the open step.</summary>
    void LogStep(string result) =>
        Game.Events.LogForNewManager(
            View.Steps.SelectedIndex switch
            {
                Eleven => "SET_LINEUP_PLAYING_ELVEN_NEXT_",
                Batting => "LINEUP_BATTING_SAVE_",
                _ => "LINEUP_BOWLING_SAVE_",
            } + result
        );

    /// <summary>Marks the incomplete steps, and says what is missing from the current one.</summary>
    void UpdateProblems()
    {
        int free = Lineup.FreePlaces;
        int overs = FreeOvers(BowlingOrder);
        int others = Lineup.Orders.Sum(FreeOvers) - overs;
        View.Steps.SetMissingCount(Eleven, free);
        View.Steps.SetMissingCount(Bowling, overs + others);
        var advice = new LineupAdvice(Lineup);
        View.Batting.Advice.Text = advice.Batting(BattingOrder);
        View.Bowling.Advice.Text = advice.Bowling(BowlingOrder);
        View.Batting.CopyButton.SetEnabled(!Lineup.HasSameBatting, LineupDraft.SameBattingMessage);
        View.Bowling.CopyButton.SetEnabled(!Lineup.HasSameBowling, LineupDraft.SameBowlingMessage);
        View.Bowling.ResetButton.SetEnabled(overs < LineupRules.Overs, BowlingPlan.AlreadyClearMessage);
        View.ShowMissing(
            View.Steps.SelectedIndex switch
            {
                Eleven when free > 0 => free == 1 ? "1 place is free" : $"{free} places are free",
                Eleven when !Lineup.HasCaptain => LineupRules.NeedsCaptain,
                Eleven when !Lineup.HasKeeper => LineupRules.NeedsKeeper,
                Bowling when overs > 0 => Free(overs),
                Bowling when others > 0 => $"{Free(others)} if you bowl {(bowlsFirst ? "second" : "first")}",
                _ => "",
            }
        );

        static int FreeOvers(MatchOrder order) => LineupRules.Overs - order.PlannedOvers.Count;

        static string Free(int overs) => overs == 1 ? "1 over is free" : $"{overs} overs are free";
    }

    void ShowMissing()
    {
        LogStep("FAILED");
        if (View.Steps.SelectedIndex == Bowling)
            Game.Events.LogForNewManager("LINEUP_SAVE_FAILED");
        if (Lineup.Problem is not { } problem)
            return;
        bool elevenPlay = Lineup.FreePlaces == 0;
        bool hasLeaders = Lineup is { HasCaptain: true, HasKeeper: true };
        var check = Show(
            new LineupCheckView(
                problem,
                [
                    ("Eleven players", elevenPlay),
                    ("Captain and keeper", hasLeaders),
                    ("A bowler for every over", Lineup.Orders.All(HasAllOvers)),
                ],
                !elevenPlay ? "Choose a player"
                    : !hasLeaders ? "Choose who leads"
                    : "Choose bowlers",
                lacksOvers: elevenPlay && hasLeaders
            )
        );
        check.FixButton.Pressed = () =>
        {
            check.ClosePopup();
            View.Steps.Select(elevenPlay && hasLeaders ? Bowling : Eleven);
            if (!elevenPlay || !hasLeaders)
                return;
            ShowBowling(first: HasAllOvers(BatFirstOrder));
            UpdateProblems();
        };
        check.Share.Pressed = () =>
        {
            check.ClosePopup();
            Lineup.AssignFreeOvers();
            ShowBowling();
            UpdateProblems();
        };

        static bool HasAllOvers(MatchOrder order) => order.PlannedOvers.Count == LineupRules.Overs;
    }

    void ShowOpponent()
    {
        Game.Events.LogForNewManager(
            $"LINEUP_{View.Steps.SelectedIndex switch { Eleven => "XI", Batting => "BATTING", _ => "BOWLING" }}_OPPONENT_CLICKED"
        );
        Game.OpenPopup(
            new ToOpponentSide(
                Data.OpponentTeamName,
                Data.OpponentLogoUrl,
                Data.OpponentBattingOrder,
                Data.OpponentBowlingOrder,
                Strength(Lineup.Side),
                Data.OpponentPowerplayText,
                int.TryParse(Data.OpponentShirtType, out int shirt) ? shirt : 0,
                ShowsBowling: View.Steps.SelectedIndex == Batting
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
