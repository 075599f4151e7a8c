namespace Vantrel.Core;

/// <summary>A ball that the manager bats himself: the match says to which side it comes, and his tap decides what it brings.</summary>
public static class OwnBall
{
    const string Side = "side", Late = "late";

    internal static Bundle ComingTo(BattingSide side) => Bundle.CreateFromOneInt(Side, (int)side);

    public static BattingSide SideOf(MatchEvent ball) => (BattingSide)ball.DefaultChoiceData.GetInt(Side, (int)BattingSide.Right);

    /// <param name="late">Seconds since the ball was there to be hit; negative when he was early.</param>
    public static Bundle Tap(BattingSide side, float late) => new() { IntVals = { [Side] = (int)side }, FloatVals = { [Late] = late } };

    /// <summary>He has let the ball pass.</summary>
    public static Bundle NoTap => Bundle.CreateFromOneInt(Side, 0);

    public static int RunsOf(MatchEvent ball, Bundle tap) =>
        tap.GetInt(Side, 0) == (int)SideOf(ball) ? HitWindow.RunsAt(SideOf(ball), tap.GetFloat(Late, HitWindow.Passed)) ?? 0 : 0;
}
