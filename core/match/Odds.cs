namespace Vantrel.Core;

/// <summary>What the stars of two clubs promise in a match of 20 overs. The benchmark "league-balance" tells whether they keep it.</summary>
public static class Odds
{
    /// <summary>What a star is worth that each player of a side is ahead, at bat and with the ball.</summary>
    const double OfAStar = .65;

    /// <summary>A side's chance of winning, from 0 to 1. Its stars are those of its eleven added up: see <see cref="SideStrength"/>.</summary>
    public static double Of((float Batting, float Bowling) side, (float Batting, float Bowling) other)
    {
        double ahead = (Lead(side.Batting, other.Batting) + Lead(side.Bowling, other.Bowling)) / 2;
        return 1 / (1 + Math.Exp(-OfAStar * ahead));
    }

    static double Lead(float stars, float others) =>
        TwentyOverMatchEngine.Worth(stars / LineupRules.Eleven) - TwentyOverMatchEngine.Worth(others / LineupRules.Eleven);
}
