namespace Vantrel.Core;

/// <summary>
/// Estimates the chances in a 20-over match from the stars of both sides. The benchmark "league-balance" shows how
/// accurate the estimate is.
/// </summary>
public static class WinChance
{
    /// <summary>
    /// The effect of a lead of one star per player: it multiplies the odds of winning by e to the power of this value.
    /// </summary>
    const double StarWeight = .56;

    /// <summary>
    /// The first side's chance of winning, from 0 to 1. Both sides are measured by <see cref="SideStrength.InMatch"/>.
    /// </summary>
    public static double Of((float Batting, float Bowling) side, (float Batting, float Bowling) other)
    {
        double battingLead = GetLead(side.Batting, other.Batting, LineupRules.Eleven);
        double bowlingLead = GetLead(side.Bowling, other.Bowling, SideStrength.TotalBowlerWeight);
        double lead = (battingLead + bowlingLead) / 2;
        return 1 / (1 + Math.Exp(-StarWeight * lead));
    }

    /// <param name="players">The number of players, or the sum of their weights. Dividing a side's stars by it gives
    /// the stars of an average player.</param>
    static double GetLead(float stars, float otherStars, float players) =>
        TwentyOverMatchEngine.Worth(stars / players) - TwentyOverMatchEngine.Worth(otherStars / players);
}
