namespace Vantrel.Game;

/// <summary>Who bowls which over.</summary>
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
        ground.Changed += TakeOvers;
        ground.Refused = why =>
        {
            Game.Events.LogNewUser("LINEUP_BOWL_UNSUCCESSFUL");
            Game.Dialogs.ShowBubbleToast(why);
        };
        step.Reset.Pressed = () => Run(ResetOvers);
        step.Copy.Pressed = () => Run(CopyBowling);
    }

    async Task ResetOvers()
    {
        bool resets = await Game.Dialogs.Confirms("Reset overs", "Are you sure you want to un-assign all overs?", no: "Cancel", loses: true);
        Game.Events.LogNewUser($"LINEUP_BOWLING_RESET_{(resets ? "POSITIVE" : "NEGATIVE")}");
        if (!resets) return;
        var ground = View.Bowling.Ground;
        ground.Plan.Clear();
        ground.Tell();
        TakeOvers();
    }

    void TakeOvers()
    {
        var plan = View.Bowling.Ground.Plan;
        BowlingOrder.BowlingPositions =
            [.. Enumerable.Range(1, LineupRules.Overs).Where(over => plan[over] != null).Select(over => BowlingPosition.Create(over, plan[over]!.Id, null))];
        Tell();
    }

    async Task CopyBowling()
    {
        const string Question = "Your first bowling order will be copied from second bowling order. Are you sure?";
        if (!await Game.Dialogs.Confirms("Copy Second Bowling Order?", Question)) return;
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
        var (step, plan) = (View.Bowling, View.Bowling.Ground.Plan);
        (step.Innings.Chosen, step.Copy.Active) = (bowlsFirst ? 0 : 1, bowlsFirst);
        plan.Clear();
        foreach (var over in BowlingOrder.BowlingPositions) plan[over.OverNumber] = Lineup.PlayerOf(over.PlayerId);
        step.Ground.Show(Lineup.Side.OfType<Player>().Where(player => player.Id != First.WicketKeeperId).OrderByDescending(player => player.BowlingStars));
    }
}
