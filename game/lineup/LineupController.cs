namespace Vantrel.Game;

/// <summary>Lets the manager set a line-up in three steps: the eleven, the batting order, and the overs.</summary>
public sealed partial class LineupController() : OrderController<LineupView>(new())
{
    const int Eleven = 0, Batting = 1, Bowling = 2;

    protected override void Wire()
    {
        View.Shirt = Game.Shirt;
        View.BackButton.Pressed = StepBack;
        View.Dismissed = () =>
        {
            if (!Unchoose()) StepBack();
        };
        View.LedAway = () => Run(Quit);
        View.Steps.Changed += Open;
        View.Next.Pressed = GoOn;
        View.Missing.Pressed = ShowMissing;
        View.Load.Pressed = () => Run(ShowKept);
        View.Tips.Pressed = () => Run(() => View.Steps.Chosen switch
        {
            Eleven => ShowTips(LineupTips.Eleven, "LINEUP_XI"),
            Batting => ShowTips(LineupTips.Batting, "LINEUP_BATTING"),
            _ => ShowTips(LineupTips.Bowling, "LINEUP_BOWLING"),
        });
        View.Match.Opponent.Pressed = ShowOpponent;
        View.Match.Pitch.Asked += LogPitch;
        WireEleven();
        WireBatting();
        WireBowling();
    }

    protected override void Prepare()
    {
        View.Match.Show(Data, Use);
        View.Match.TimeLeft.TimerCompleteCallback = () => Run(LoseMatch);
        View.CanLoad = CanLoad;
        View.Bowling.Ground.Crest = Game.Manager.ClubLogoUrl;
        TeachLineup();
    }

    async Task LoseMatch()
    {
        await MatchBegins();
        View.Match.Show(Data, Use);
        ShowEleven();
        ShowSaving();
        ProposeKeeping();
    }

    protected override void LetGo() => Close();

    protected override void Return() => Game.Frame?.ShowAgain();

    protected override void Show()
    {
        View.Eleven.Waiting = Data.Players.Count - LineupRules.Eleven;
        ElevenStep.Refresh.HasLock = !Game.Manager.IsMember && !Data.CanTryFormRefresh;
        ElevenStep.Refresh.Enabled = !Data.HasRefreshedForm;
        ShowEleven();
        ShowBatting();
        ShowBowling();
        ShowSaving();
        Tell();
        // a player may have left the club while the manager was setting the batting order
        if (View.Steps.Chosen == Batting && Lineup.FreePlaces > 0) Open(Batting);
    }

    /// <summary>Shows a step. The second and the third one need eleven players, and otherwise lead back to the first.</summary>
    void Open(int step)
    {
        int free = Lineup.FreePlaces;
        if (step == Eleven || free == 0)
        {
            // the photo shows the players in batting order
            if (step == Eleven && !Unchoose()) ShowEleven();
            if (step == Batting) ShowBatting();
            if (step == Bowling) ShowBowling();
            Tell();
            Explain(step);
            return;
        }
        Game.Dialogs.ShowToast($"Please add {Quantity.Of(free, "more player")} to continue.");
        View.Steps.Choose(Eleven);
    }

    void GoOn()
    {
        if (View.Steps.Chosen == Bowling && Lineup.Problem != null)
        {
            ShowMissing();
            return;
        }
        LogStep("SUCCESS");
        if (View.Steps.Chosen == Bowling) AskToSave();
        else View.Steps.Choose(View.Steps.Chosen + 1);
        Page.Screen!.Pointer.LeadFurther();
    }

    /// <summary>Goes back to the previous step, or from the first one out of the line-up.</summary>
    void StepBack()
    {
        int step = View.Steps.Chosen;
        if (step == Batting) Game.Events.LogNewUser("SET_LINEUP_BATTING_CLOSE_CLICKED");
        if (step == Bowling && Lineup.Problem != null) Game.Events.LogNewUser("LINEUP_BATTING_CLOSE_CLICKED");
        if (step == Eleven)
        {
            Run(Leave);
            return;
        }
        View.Steps.Choose(step - 1);
        Page.Screen!.Pointer.LeadFurther();

        async Task Leave()
        {
            if (!await Quit()) return;
            // a complete line-up needn't be saved: looking at it already counts as preparation
            Game.Frame?.LookAgain();
            if (Args.Prepares && MatchId == Args.Id) Game.Page!.Run(() => Game.Page.TellPreparation(Chore.Lineup));
        }
    }

    /// <summary>Logs whether the manager could continue from the open step.</summary>
    void LogStep(string result) => Game.Events.LogNewUser(
        View.Steps.Chosen switch { Eleven => "SET_LINEUP_PLAYING_ELVEN_NEXT_", Batting => "LINEUP_BATTING_SAVE_", _ => "LINEUP_BOWLING_SAVE_" } + result);

    /// <summary>Marks the steps where something is missing, and says what the open one lacks.</summary>
    void Tell()
    {
        int free = Lineup.FreePlaces, overs = FreeOvers(BowlingOrder), others = Lineup.Orders.Sum(FreeOvers) - overs;
        View.Steps.Tell(Eleven, free);
        View.Steps.Tell(Bowling, overs + others);
        var advice = new LineupAdvice(Lineup);
        View.Batting.Advice.Text = advice.Batting(BattingOrder);
        View.Bowling.Advice.Text = advice.Bowling(BowlingOrder);
        View.Batting.Copy.Offer(!Lineup.BatsAlike, LineupDraft.BatAlike);
        View.Bowling.Copy.Offer(!Lineup.BowlsAlike, LineupDraft.BowlAlike);
        View.Bowling.Reset.Offer(overs < LineupRules.Overs, OversPlan.IsClear);
        View.Tell(View.Steps.Chosen switch
        {
            Eleven when free > 0 => free == 1 ? "1 place is free" : $"{free} places are free",
            Eleven when !Lineup.HasCaptain => LineupRules.NeedsCaptain,
            Eleven when !Lineup.HasKeeper => LineupRules.NeedsKeeper,
            Bowling when overs > 0 => Free(overs),
            Bowling when others > 0 => $"{Free(others)} when we bowl {(bowlsFirst ? "second" : "first")}",
            _ => "",
        });

        static int FreeOvers(MatchOrder order) => LineupRules.Overs - order.BowlingPositions.Count;

        static string Free(int overs) => overs == 1 ? "1 over is free" : $"{overs} overs are free";
    }

    void ShowMissing()
    {
        LogStep("FAILED");
        if (View.Steps.Chosen == Bowling) Game.Events.LogNewUser("LINEUP_SAVE_FAILED");
        if (Lineup.Problem is not { } problem) return;
        bool elevenPlay = Lineup.FreePlaces == 0, led = Lineup is { HasCaptain: true, HasKeeper: true };
        var check = Show(new LineupCheckView(
            problem,
            [("Eleven players", elevenPlay), ("Captain and keeper", led), ("A bowler for every over", Lineup.Orders.All(HasAllOvers))],
            !elevenPlay ? "Choose a player" : !led ? "Choose who leads" : "Choose bowlers",
            lacksOvers: elevenPlay && led));
        check.Mend.Pressed = () =>
        {
            check.Leave();
            View.Steps.Choose(elevenPlay && led ? Bowling : Eleven);
            if (!elevenPlay || !led) return;
            ShowBowling(first: HasAllOvers(First));
            Tell();
        };
        check.Share.Pressed = () =>
        {
            check.Leave();
            Lineup.ShareOvers();
            ShowBowling();
            Tell();
        };

        static bool HasAllOvers(MatchOrder order) => order.BowlingPositions.Count == LineupRules.Overs;
    }

    void ShowOpponent()
    {
        Game.Events.LogNewUser($"LINEUP_{View.Steps.Chosen switch { Eleven => "XI", Batting => "BATTING", _ => "BOWLING" }}_OPPONENT_CLICKED");
        Game.Open(new ToOpponentSide(
            Data.OpponentTeamName, Data.OpponentLogoUrl, Data.OpponentBattingOrderData, Data.OpponentBowlingOrderData, Strength(Lineup.Side),
            Data.OpponentMatchPowerplayString,
            int.TryParse(Data.OpponentJerseyType, out int shirt) ? shirt : 0, ShowsBowling: View.Steps.Chosen == Batting));
    }

    async Task<bool> Quit()
    {
        Game.Events.LogNewUser("LINEUP_CANCEL_CLICKED");
        if (!await MayQuit()) return false;
        Close();
        return true;
    }
}
