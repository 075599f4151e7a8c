namespace Vantrel.Game;

/// <summary>All who are on the ground during an innings.</summary>
sealed class Cast
{
    public readonly Ground Ground;
    public readonly FieldingSide Fielding;
    public readonly Batsmen Batsmen;
    public readonly GroundPerson Umpire;

    /// <summary>The manager's team bats; most of the crowd has come for it.</summary>
    public readonly bool HomeBats;

    public Cast(Ground ground, Match match)
    {
        (Ground, HomeBats) = (ground, match.getCurrentInnings().is_home_team);
        Fielding = new(ground, Shirts.Of(match, Craft.Bowling));
        Batsmen = new(ground, Shirts.Of(match, Craft.Batting).Figure());
        Umpire = ground.Add(GroundRole.Umpire, PlayerLook.Umpire, default);
        MakeWay(Bowling.Of(""));
    }

    /// <summary>Somebody else bowls: he goes to his mark, and those who stand near it leave him his run-up.</summary>
    public void MakeWay(Bowling bowling)
    {
        Fielding.Bowler.Home = bowling.Mark;
        Fielding.GoHome(Fielding.Bowler, .8f);
        Batsmen.MakeWay(bowling);
        Umpire.Spot = new(MathF.Sign(bowling.Mark.X) * -.05f, .42f);
        Umpire.Face(FieldingSide.Wicket);
    }

    /// <summary>Those in the stands answer, each side's people to what is good for them.</summary>
    public void Answer(SKPoint near, bool isGoodForHome, float excitement) =>
        Ground.Crowd.Cheer(near, isGoodForHome ? excitement : .15f * excitement);

    /// <summary>The umpire raises both arms for a six, a finger for a wicket, and waves for a four.</summary>
    public void Signal(MatchEvent ball)
    {
        Umpire.Finger = ball.event_type == "out" || ball.runs == 4;
        if (ball.runs == 4 && ball.event_type != "out")
            Umpire.Animate("Arms", 1.1f, t => Umpire.Arms = t < 1 ? .45f + .25f * MathF.Sin(t * 20) : 0, Ease.Linear);
        else Umpire.RaiseArms(1).Then(() => Umpire.RaiseArms(0, delay: .8f));
    }
}
