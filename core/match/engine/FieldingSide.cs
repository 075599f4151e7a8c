namespace Vantrel.Core;

/// <summary>
/// The fielding side of an innings. Its fielders and its wicket-keeper can change the outcome of a ball.
/// </summary>
sealed class FieldingSide
{
    /// <summary>The chance that the batsmen run although the ball has only hit a pad.</summary>
    const float LegByeChance = .03f;

    readonly Dice dice;
    readonly MatchInnings innings;
    readonly List<Player> fielders;
    readonly Player? keeper;

    /// <summary>All fielders except the wicket-keeper. The bowler is one of them.</summary>
    readonly List<Player> otherFielders;

    // the chances of each event, which depend on the skills of the fielders and the wicket-keeper
    readonly float saveChance,
        misfieldChance,
        dropChance,
        keeperDropChance,
        byeChance;

    public FieldingSide(MatchInnings innings, List<Player> fielders, int wicketKeeperId, Dice dice)
    {
        this.innings = innings;
        this.fielders = fielders;
        this.dice = dice;
        keeper = fielders.Find(player => player.Id == wicketKeeperId);
        otherFielders = fielders.FindAll(player => player != keeper);
        // the scorecard shows how good the side is
        innings.FieldingAbility = (int)fielders.Average(player => player.PlayerSkills.GetFieldingPercentage());
        innings.KeeperAbility = keeper?.PlayerSkills.GetWicketKeepingPercentage() ?? 0;

        float fieldingSkill = innings.FieldingAbility / 100f;
        float keepingSkill = innings.KeeperAbility / 100f;
        saveChance = 0.1f * fieldingSkill;
        misfieldChance = 0.06f * (1 - fieldingSkill);
        dropChance = 0.2f * (1 - fieldingSkill);
        keeperDropChance = 0.5f * (1 - keepingSkill);
        byeChance = 0.03f * (1 - keepingSkill);
    }

    /// <summary>
    /// Lets the fielders change the outcome of a ball, records in the event what they did, and returns the new outcome.
    /// </summary>
    /// <param name="attacks">Whether the batsman leaves the crease to attack spinners. If so, he can be
    /// stumped.</param>
    public int ApplyFielding(MatchEvent ball, int outcome, bool attacks)
    {
        switch (outcome)
        {
            case BallOutcome.Wicket:
                ChooseDismissal(ball, attacks);
                if (!DropsCatch(ball))
                    return outcome;
                ball.ModeOfDismissal = "";
                ball.CatcherId = 0;
                ball.DroppedCatch = 1;
                return dice.Next(0, 2);
            case 0 when dice.Chance(byeChance):
                ball.Byes = 1;
                return 1;
            case 0 when dice.Chance(LegByeChance):
                ball.Byes = 1;
                ball.IsLegBye = true;
                return 1;
            case 0 or 1 when dice.Chance(misfieldChance):
                ball.MisfieldRuns = 1;
                return outcome + 1;
            case 2 when dice.Chance(saveChance):
                ball.RunsSaved = 1;
                return 1;
            case 4 when dice.Chance(saveChance):
                ball.RunsSaved = dice.Next(1, 3);
                return 4 - ball.RunsSaved;
            default:
                return outcome;
        }
    }

    void ChooseDismissal(MatchEvent ball, bool attacks)
    {
        // out of 30 wickets
        int draw = dice.Next(0, 30);
        if (draw < 2)
        {
            // the striker is out before he has completed a run, so the next batsman faces the next ball, as after any
            // other wicket
            ball.RunOutBatsmanId = ball.BatsmanId;
            ball.RunOutFielderId = dice.Pick(otherFielders).Id;
            return;
        }
        ball.ModeOfDismissal = draw switch
        {
            < 4 => Dismissal.LegBefore,
            < 9 => Dismissal.Bowled,
            < 14 when keeper != null => attacks && innings.CurrentBowler!.IsSpinner()
                ? Dismissal.Stumped
                : Dismissal.CaughtBehind,
            _ => Dismissal.Caught,
        };
        if (ball.ModeOfDismissal is Dismissal.CaughtBehind or Dismissal.Stumped)
            ball.CatcherId = keeper!.Id;
        if (ball.ModeOfDismissal == Dismissal.Caught)
            ball.CatcherId = dice.Pick(otherFielders).Id;
    }

    bool DropsCatch(MatchEvent ball)
    {
        if (ball.CatcherId == 0)
            return false;
        bool isKeeper = ball.CatcherId == keeper?.Id;
        return dice.Chance(isKeeper ? keeperDropChance : dropChance);
    }

    /// <summary>Adds the names of the bowler and the fielder to a wicket.</summary>
    public void NamePlayers(MatchEvent wicket)
    {
        wicket.BowlerName = innings.CurrentBowler!.PlayerName;
        if (wicket.IsRunOut())
            wicket.ModeOfDismissal = $"run out ({NameOf(wicket.RunOutFielderId)})";
        if (wicket.CatcherId != 0)
            wicket.CatcherName = NameOf(wicket.CatcherId);
    }

    string NameOf(int fielderId) => fielders.Find(player => player.Id == fielderId)!.GetDisplayName();
}
