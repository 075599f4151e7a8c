namespace Vantrel.Core;

/// <summary>
/// Estimates the chances in a 20-over match from the stars of both sides. The benchmark "league-balance" shows how accurate the estimate is.
/// </summary>
public static class WinChance
{
    /// <summary>The effect of a lead of one star per player: it multiplies the odds of winning by e to the power of this value.</summary>
    const double StarWeight = .56;

    /// <summary>The first side's chance of winning, from 0 to 1. Both sides are measured by <see cref="SideStrength.InMatch"/>.</summary>
    public static double Of((float Batting, float Bowling) side, (float Batting, float Bowling) other)
    {
        double ahead = (Lead(side.Batting, other.Batting, LineupRules.Eleven) + Lead(side.Bowling, other.Bowling, SideStrength.TotalBowlerWeight)) / 2;
        return 1 / (1 + Math.Exp(-StarWeight * ahead));
    }

    /// <param name="players">Each side's stars are divided by this number of players, or by the sum of their weights, to compare two average players.</param>
    static double Lead(float stars, float others, float players) =>
        TwentyOverMatchEngine.Worth(stars / players) - TwentyOverMatchEngine.Worth(others / players);
}
