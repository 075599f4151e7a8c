namespace Vantrel.Game;

/// <summary>The third step: who bowls which over.</summary>
public sealed partial class LineupController
{
    bool bowlsFirst;

    MatchOrder BowlingOrder => bowlsFirst ? Second : First;

    void WireBowling()
    {
        var (step, ground) = (View.Bowling, View.Bowling.Ground);
        step.Innings.Changed += innings =>
        {
            Game.Events.LogNewUser(innings == 0 ? "SET_LINEUP_BOWLING_FIRST_TAB" : "SET_LINEUP_BOWLING_SECOND_TAB");
            bool may = innings == 1 || Data.CanCurrentUserSetBatSecondLineup;
            if (!may) Game.Dialogs.ShowBubbleToast("You cannot set 1st Bowling Order");
            ShowBowling(first: innings == 0 && may);
            Tell();
        };
        ground.Changed += () =>
        {
            // the toast may still say why an earlier over couldn't be assigned
            Game.Dialogs.HideToast();
            int before = BowlingOrder.BowlingPositions.Count;
            TakeOvers();
            LogOver((BowlingOrder.BowlingPositions.Count - before) switch { > 0 => "ASSIGNED", 0 => "REASSIGNED", _ => "REMOVED" });
        };
        ground.Asked = player =>
        {
            Game.Events.LogNewUser("SET_LINEUP_BOWLING_PLAYER_CLICKED");
            Show(new PlayerPopup(player));
        };
        ground.Refused = why =>
        {
            LogOver("UNSUCCESSFUL");
            Game.Dialogs.ShowBubbleToast(why);
        };
        step.Reset.Pressed = () => Run(ResetOvers);
        step.Copy.Pressed = () => Run(CopyBowling);
    }

    /// <param name="result">The outcome of pressing an over, as part of the event's name.</param>
    void LogOver(string result)
    {
        Game.Events.LogNewUser("LINEUP_BOWLING_OVER_CLICKED");
        Game.Events.LogNewUser($"LINEUP_BOWL_{result}");
    }

    async Task ResetOvers()
    {
        if (!await ConfirmsReset()) return;
        var ground = View.Bowling.Ground;
        ground.Plan.Clear();
        ground.Tell();
        TakeOvers();
    }

    void TakeOvers()
    {
        Lineup.Bowl(BowlingOrder, View.Bowling.Ground.Plan);
        Tell();
    }

    async Task CopyBowling()
    {
        const string Question = "Your first bowling order will be copied from second bowling order. Are you sure?";
        if (!await Game.Dialogs.Confirms("Copy Second Bowling Order?", Question, loses: Second.BowlingPositions.Count > 0)) return;
        Second.BowlingPositions = First.Copy().BowlingPositions;
        ShowBowling();
        Tell();
    }

    void ShowBowling(bool first)
    {
        bowlsFirst = first;
        ShowBowling();
    }

    void ShowBowling()
    {
        var step = View.Bowling;
        (step.Innings.Chosen, step.Copy.Active) = (bowlsFirst ? 0 : 1, bowlsFirst);
        step.Ground.Plan.Take(BowlingOrder, Lineup.PlayerOf);
        step.Ground.Show(Lineup.Bowlers);
    }
}
