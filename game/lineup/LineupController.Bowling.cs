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
            bool may = innings == 1 || page.CanCurrentUserSetBatSecondLineup;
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
        step.Reset.Pressed = () => Game.Dialogs.ShowConfirmationDialog(
            "Reset overs", "Are you sure you want to un-assign all overs?", "Yes", "Cancel",
            () =>
            {
                Game.Events.LogNewUser("LINEUP_BOWLING_RESET_POSITIVE");
                ground.Plan.Clear();
                ground.Tell();
                TakeOvers();
            },
            () => Game.Events.LogNewUser("LINEUP_BOWLING_RESET_NEGATIVE"));
        step.Copy.Pressed = () => Game.Dialogs.ShowConfirmationDialog(
            "Copy Second Bowling Order?", "Your first bowling order will be copied from second bowling order. Are you sure?", "Yes", "No", CopyBowling, null);
    }

    void TakeOvers()
    {
        var plan = View.Bowling.Ground.Plan;
        BowlingOrder.BowlingPositions =
            [.. Enumerable.Range(1, LineupRules.Overs).Where(over => plan[over] != null).Select(over => BowlingPosition.Create(over, plan[over]!.Id, null))];
        Tell();
    }

    void CopyBowling()
    {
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
        foreach (var over in BowlingOrder.BowlingPositions) plan[over.OverNumber] = PlayerOf(over.PlayerId);
        step.Ground.Show(Side.OfType<Player>().Where(player => player.Id != First.WicketKeeperId).OrderByDescending(player => player.BowlingStars));
    }
}
