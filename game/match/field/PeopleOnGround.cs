namespace Vantrel.Game;

/// <summary>Everybody on the ground during an innings: the fielding side, the batsmen and the umpire.</summary>
sealed class PeopleOnGround
{
    /// <summary>The umpire stands a little behind the bowler's stumps.</summary>
    const float UmpireY = .42f;

    public readonly Ground Ground;
    public readonly FieldersOnGround Fielding;
    public readonly Batsmen Batsmen;
    public readonly GroundPerson Umpire;

    /// <summary>Whether the team that most of the crowd supports is batting.</summary>
    public readonly bool IsFavouriteBatting;

    /// <param name="favouriteTeamId">The ID of the team that most of the crowd supports.</param>
    public PeopleOnGround(Ground ground, Match match, int favouriteTeamId)
    {
        var innings = match.GetCurrentInnings();
        Ground = ground;
        IsFavouriteBatting = innings.BattingTeamId == favouriteTeamId;
        // the keeper is a player of the side that bats in the other innings
        var otherInnings = innings == match.FirstInnings ? match.SecondInnings : match.FirstInnings;
        Fielding = new(ground, MatchShirts.GetShirt(match, Discipline.Bowling), otherInnings.WicketKeeperId);
        Batsmen = new(ground, MatchShirts.GetShirt(match, Discipline.Batting));
        Umpire = ground.Add(GroundRole.Umpire, PlayerAppearance.Umpire, new(0, UmpireY));
        // the run-up of a fast bowler, until the first bowler is known
        SetRunUp(BowlingAction.GetByStyle(""));
    }

    /// <summary>
    /// Sends the bowler to the start of a new run-up, and moves the non-striker and the umpire out of his way.
    /// </summary>
    public void SetRunUp(BowlingAction bowling)
    {
        Fielding.Bowler.Home = bowling.Mark;
        Fielding.ReturnToPosition(Fielding.Bowler, .8f);
        Batsmen.SetRunUp(bowling);
        Umpire
            .RunTo(new(MathF.Sign(bowling.Mark.X) * -.05f, UmpireY), seconds: .4f)
            .Then(() => Umpire.FaceTowards(FieldersOnGround.Wicket));
    }

    /// <summary>Makes the crowd cheer: loudly if the favourites do well, faintly if the other side does.</summary>
    public void Cheer(SKPoint near, bool isGoodForFavourites, float excitement) =>
        Ground.Crowd.Cheer(near, share: isGoodForFavourites ? excitement : .15f * excitement);

    /// <summary>
    /// Makes the umpire signal: both arms raised for a six, a finger for a wicket, a waving arm for a four.
    /// </summary>
    public void Signal(MatchEvent ball)
    {
        bool isOut = ball.EventType == EventKind.Out;
        bool isFour = ball.Runs == 4 && !isOut;
        Umpire.RaisesOneArm = isOut || isFour;
        if (isFour)
            Umpire.Animate("Arms", seconds: 1.1f, WaveArm, Ease.Linear);
        else
            Umpire.RaiseArms(1).Then(() => Umpire.RaiseArms(0, delay: .8f));

        void WaveArm(float progress) => Umpire.ArmsRaised = progress < 1 ? .45f + .25f * MathF.Sin(progress * 20) : 0;
    }
}
