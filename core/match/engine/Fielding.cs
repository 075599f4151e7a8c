/*
 * Takes the outcome drawn for a ball and lets the fielders alter it. The constructor rates the
 * side once, stores the ratings on the innings and derives four fixed chances from them. Field
 * makes at most one change to a ball's outcome, records the cause on the event and returns the new
 * outcome; for a wicket it first has Dismiss choose the mode and the catcher.
 */
namespace Vantrel.Core;

/// <summary>The fielding side of an innings: what its hands and its keeper's turn a ball into.</summary>
sealed class Fielding
{
    readonly Dice dice;
    readonly MatchInning innings;
    readonly List<Player> fielders;
    readonly Player? keeper;

    // shares of the balls on which it happens, by how good the side is
    readonly float saves, misfields, drops, byes;

    public Fielding(MatchInning innings, List<Player> fielders, int wicket_keeper_id, Dice dice)
    {
        this.innings = innings;
        this.fielders = fielders;
        this.dice = dice;
        keeper = fielders.Find(player => player.id == wicket_keeper_id);
        // The list must hold at least one player, since Average throws on an empty one. Without a
        // keeper the ability below is 0, which gives byes their highest chance, 3%.
        innings.fielding_ability = (int)fielders.Average(player => player.player_skills.getFieldingPercentage());
        innings.keeper_ability = keeper?.player_skills.getWicketKeepingPercentage() ?? 0;

        // A fielding ability of 80 gives 8% for saves, 1.2% for misfields and 4% for drops.
        float hands = innings.fielding_ability / 100f, gloves = innings.keeper_ability / 100f;
        (saves, misfields, drops, byes) = (0.1f * hands, 0.06f * (1 - hands), 0.2f * (1 - hands), 0.03f * (1 - gloves));
    }

    /// <summary>What is left of a ball's outcome. The event tells what the fielders had to do with it.</summary>
    public int Field(MatchEvent ball, int outcome)
    {
        switch (outcome)
        {
            case BallOutcome.Wicket:
                Dismiss(ball);
                // Dismiss has to run before this test, which lets a wicket without a catcher's
                // name stand.
                if (ball.catcher_name == "" || !dice.Chance(drops)) return outcome;
                (ball.mode_of_dismissal, ball.catcher_name, ball.bowler_name, ball.dropped_catch) = ("", "", "", 1);
                return dice.Between(0, 2);
            case 0 when dice.Chance(byes):
                ball.byes = 1;
                return 1;
            // A dot ball gets here only if it brought no bye, so one ball never yields both.
            case 0 or 1 when dice.Chance(misfields):
                ball.misfield_runs = 1;
                return outcome + 1;
            case 2 or 4 when dice.Chance(saves):
                ball.runs_saved = outcome / 2;
                return outcome - ball.runs_saved;
            default:
                return outcome;
        }
    }

    void Dismiss(MatchEvent ball)
    {
        var bowler = innings.CurrentBowler()!;
        ball.bowler_name = bowler.player_name;
        ball.mode_of_dismissal = dice.Between(0, 6) switch
        {
            0 => "LBW",
            1 => "BOWLED",
            2 when keeper != null => "CAUGHT_BEHIND",
            _ => "CAUGHT",
        };
        if (ball.mode_of_dismissal == "CAUGHT_BEHIND") ball.catcher_name = keeper!.getDisplayName();
        if (ball.mode_of_dismissal != "CAUGHT") return;

        // The bowler is left out, so nobody is caught off his own bowling by this draw.
        var others = fielders.FindAll(player => player != keeper && player.id != bowler.player_id);
        if (others.Count > 0) ball.catcher_name = dice.Pick(others).getDisplayName();
    }
}
