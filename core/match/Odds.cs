namespace Vantrel.Core;

/// <summary>What the stars of two sides promise in a match of 20 overs. The benchmark "league-balance" tells whether they keep it.</summary>
public static class Odds
{
    /// <summary>What a star is worth that each player of a side is ahead, at bat and with the ball.</summary>
    const double OfAStar = .56;

    /// <summary>A side's chance of winning, from 0 to 1. Its stars are those of <see cref="SideStrength.InMatch"/>.</summary>
    public static double Of((float Batting, float Bowling) side, (float Batting, float Bowling) other)
    {
        double ahead = (Lead(side.Batting, other.Batting, LineupRules.Eleven) + Lead(side.Bowling, other.Bowling, SideStrength.Bowlers)) / 2;
        return 1 / (1 + Math.Exp(-OfAStar * ahead));
    }

    /// <param name="players">Among so many the stars are divided.</param>
    static double Lead(float stars, float others, float players) =>
        TwentyOverMatchEngine.Worth(stars / players) - TwentyOverMatchEngine.Worth(others / players);
}
