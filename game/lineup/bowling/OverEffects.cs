namespace Vantrel.Game;

/// <summary>
/// Determines which overs suit a bowler: the new ball helps seam and hurts spin, and some traits help in certain overs.
/// </summary>
static class OverEffects
{
    /// <summary>Stands for no position in the batting order, because only the traits for bowling matter.</summary>
    const int NoPosition = -1;

    /// <summary>
    /// Returns 1 if an over suits the bowler, -1 if it doesn't, or 0 if it makes no difference. Traits are checked
    /// first, because a spinner's trait for the new ball outweighs or cancels out his disadvantage with it.
    /// </summary>
    public static int BoostIn(this Player bowler, int over)
    {
        string style = bowler.GetBowlingStyleShortForm();
        if (style == "")
            return 0;
        if (bowler.GetTraitBoost(over, NoPosition).HasBoost)
            return 1;
        if (over > MatchInnings.NewBallOvers)
            return 0;
        return style switch
        {
            "Spin" => -1,
            "Seam" => 1,
            _ => 0,
        };
    }

    /// <summary>Describes what makes the bowler better or worse in an over.</summary>
    public static IEnumerable<string> EffectsIn(this Player bowler, int over)
    {
        string style = bowler.GetBowlingStyleShortForm();
        if (style != "" && over <= MatchInnings.NewBallOvers)
        {
            string effect = bowler.IsSpinner() ? "weaker" : "stronger";
            yield return $"{style} is {effect} in the first {MatchInnings.NewBallOvers} overs";
        }
        if (bowler.GetTraitBoost(over, NoPosition) is { HasBoost: true } trait)
            yield return $"{trait.Reason}: {trait.BoostPercentage}%";
    }

    /// <param name="boost">The result of <see cref="BoostIn"/>. Nothing is drawn for 0.</param>
    public static void DrawBoost(this SKCanvas canvas, float x, float y, int boost)
    {
        if (boost == 0)
            return;
        canvas.DrawDisc(x, y, 11, Palette.Night.WithOpacity(.55f));
        if (boost > 0)
            canvas.DrawIcon(Icon.ArrowUpBold, x, y, 18, Palette.Lime);
        else
            canvas.DrawIcon(Icon.ArrowDownBold, x, y, 18, Palette.Red.Lighten(.2f));
    }
}
