namespace Vantrel.Game;

/// <summary>
/// Animates players on the ground while the first innings is summed up over by over, before the manager's team chases.
/// </summary>
sealed class FirstInningsAnimation
{
    const float RunSeconds = .3f;

    /// <summary>The crowd cheers for this many runs in an over.</summary>
    const int ExcitingRuns = 10;

    static readonly SKPoint strikerEnd = new(.055f, -.2f);
    static readonly SKPoint bowlerEnd = new(-.14f, .23f);

    readonly Ground ground;
    readonly FieldersOnGround fielding;
    GroundPerson striker,
        nonStriker;

    public FirstInningsAnimation(Ground ground, Match match)
    {
        this.ground = ground;
        ground.Clear();
        // show the first innings, in which the side that is batting now was in the field
        fielding = new(
            ground,
            MatchShirts.GetShirt(match, Discipline.Batting),
            match.GetCurrentInnings().WicketKeeperId
        );
        var shirt = MatchShirts.GetShirt(match, Discipline.Bowling);
        striker = ground.Add(GroundRole.Batsman, shirt.CreateAppearance(0), strikerEnd);
        nonStriker = ground.Add(GroundRole.Batsman, shirt.CreateAppearance(1), bowlerEnd);
        striker.FaceTowards(BowlingAction.Crease);
        nonStriker.FaceTowards(FieldersOnGround.Wicket);
        ground.Add(GroundRole.Umpire, PlayerAppearance.Umpire, new(-.05f, .42f)).FaceTowards(FieldersOnGround.Wicket);
    }

    /// <summary>
    /// Shows the result of an over: the batsmen run, the fielders celebrate a wicket, and the crowd cheers for wickets
    /// or many runs.
    /// </summary>
    public void Show(int runs, int wickets)
    {
        foreach (var person in fielding.Everybody)
            person.RaiseArms(wickets > 0 ? 1 : 0);
        if (runs > 0)
            ChangeEnds();
        if (wickets > 0 || runs >= ExcitingRuns)
            ground.Crowd.Cheer(FieldersOnGround.Wicket, share: .5f);
    }

    void ChangeEnds()
    {
        (striker, nonStriker) = (nonStriker, striker);
        RunTo(striker, strikerEnd, bowlerEnd);
        RunTo(nonStriker, bowlerEnd, strikerEnd);
    }

    static void RunTo(GroundPerson batsman, SKPoint end, SKPoint otherEnd) =>
        batsman.RunTo(end, RunSeconds).Then(() => batsman.FaceTowards(otherEnd));
}
