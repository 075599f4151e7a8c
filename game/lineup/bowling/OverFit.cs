namespace Vantrel.Game;

/// <summary>Which overs suit a bowler: the new ball helps pace and hurts spin, and some players have overs of their own.</summary>
static class OverFit
{
    /// <summary>Whether an over suits him (1) or not (-1). A trait for the new ball gives a spinner at least what the ball takes from him.</summary>
    public static int BoostIn(this Player bowler, int over) => bowler.GetBowlingStyleShortForm() switch
    {
        "" => 0,
        _ when bowler.GetEliteBoostData(over, -1).HasBoost => 1,
        "Spin" when over <= MatchInning.NewBallOvers => -1,
        "Seam" when over <= MatchInning.NewBallOvers => 1,
        _ => 0,
    };

    /// <summary>What makes him better or worse in an over.</summary>
    public static IEnumerable<string> EffectsIn(this Player bowler, int over)
    {
        string style = bowler.GetBowlingStyleShortForm();
        if (style != "" && over <= MatchInning.NewBallOvers)
            yield return $"{style} {(bowler.Spins() ? "loses" : "gains")} in the first {MatchInning.NewBallOvers} overs";
        if (bowler.GetEliteBoostData(over, -1) is { HasBoost: true } trait) yield return $"{trait.Reason}: {trait.BoostPercentage}%";
    }

    /// <param name="boost">As <see cref="BoostIn"/> says; 0: nothing is drawn.</param>
    public static void DrawBoost(this SKCanvas canvas, float x, float y, int boost)
    {
        if (boost == 0) return;
        canvas.Disc(x, y, 11, Palette.Night.Faint(.55f));
        canvas.Icon(boost > 0 ? Icon.ArrowUpBold : Icon.ArrowDownBold, x, y, 18, boost > 0 ? Palette.Lime : Palette.Red.Lighter(.2f));
    }
}
