namespace Vantrel.Core;

/// <summary>
/// A ball that the manager hits by tapping. The match decides on which side it arrives, and the timing of the tap
/// decides how well it is hit. The runs also depend on the batsman, the bowler, and some luck.
/// </summary>
public static class ManagerBall
{
    const string SideKey = "side";
    const string LateKey = "late";
    const string LuckKey = "luck";

    const int NoSide = 0;

    /// <summary>
    /// How much each star of the batsman's lead over the bowler improves the quality of the hit. Luck improves it by up
    /// to 1.
    /// </summary>
    const float QualityPerStar = .05f;

    /// <param name="luck">From 0 to 1.</param>
    public static NamedValues CreateQuestion(BattingSide side, float luck) =>
        new() { IntValues = { [SideKey] = (int)side }, FloatValues = { [LuckKey] = luck } };

    public static BattingSide SideOf(MatchEvent ball) =>
        (BattingSide)ball.DefaultChoice.GetInt(SideKey, (int)BattingSide.Right);

    /// <param name="late">The seconds since the ball arrived; negative if the tap was early.</param>
    public static NamedValues CreateAnswer(BattingSide side, float late) =>
        new() { IntValues = { [SideKey] = (int)side }, FloatValues = { [LateKey] = late } };

    /// <summary>The answer if the manager lets the ball pass.</summary>
    public static NamedValues NoTap => NamedValues.CreateFromOneInt(SideKey, NoSide);

    /// <summary>Null if the ball was missed.</summary>
    public static Timing? TimingOf(MatchEvent ball, NamedValues tap)
    {
        var side = SideOf(ball);
        bool isRightSide = tap.GetInt(SideKey, NoSide) == (int)side;
        return isRightSide ? HitWindow.Of(side, tap.GetFloat(LateKey, HitWindow.End)) : null;
    }

    public static int RunsOf(MatchEvent ball, NamedValues tap)
    {
        if (TimingOf(ball, tap) is not { } timing)
            return 0;

        float timingQuality = timing switch
        {
            Timing.Perfect => .4f,
            Timing.Good => .1f,
            _ => -.3f,
        };
        float lead = ball.BatsmanStars - ball.BowlerStars;
        float luck = ball.DefaultChoice.GetFloat(LuckKey, 0);
        float quality = timingQuality + QualityPerStar * lead + luck;
        return quality switch
        {
            >= 1.3f => 6,
            >= .75f => 4,
            >= .55f => 2,
            >= .25f => 1,
            _ => 0,
        };
    }
}
