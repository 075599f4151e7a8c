using System.Globalization;

namespace Vantrel.Core;

/// <summary>Formats cricket statistics the way scorecards do.</summary>
public static partial class Format
{
    public static string Overs(int balls) => $"{Number(balls / Match.BallsPerOver)}.{balls % Match.BallsPerOver}";

    /// <summary>A bowler's figures: "2-16" is two wickets for 16 runs.</summary>
    public static string Bowling(int wickets, int runs) => $"{wickets}-{runs}";

    public static string Economy(int balls, int runs) =>
        balls < 1 ? "0" : TwoDecimals(Rounding.ToHundredths((float)runs / balls * Match.BallsPerOver));

    public static string StrikeRate(int runs, int balls) => balls < 1 ? "0.00" : TwoDecimals(runs * 100f / balls);

    /// <summary>An average or a rate with two decimals, for tables; "-" if <paramref name="times"/> is 0.</summary>
    public static string Ratio(int total, int times) =>
        times < 1 ? "-" : TwoDecimals(Rounding.ToHundredths((float)total / times));

    public static string RunRate(int runs, int balls) =>
        balls < 1 ? "0.00" : TwoDecimals((float)runs / balls * Match.BallsPerOver);

    /// <summary>The runs per over that the second side needs to win; "-" if it has no balls left.</summary>
    public static string RequiredRunRate(
        int firstInningsRuns,
        int totalBalls,
        int secondInningsRuns,
        int secondInningsBalls
    )
    {
        int runsNeeded = firstInningsRuns - secondInningsRuns + 1;
        int ballsLeft = totalBalls - secondInningsBalls;
        if (runsNeeded < 1)
            return "0.00";
        return ballsLeft < 1 ? "-" : RunRate(runsNeeded, ballsLeft);
    }

    /// <summary>The runs per over that a side scores, minus those that it concedes, with a sign: "+0.25".</summary>
    public static string NetRunRate(double rate) =>
        Math.Round(rate, 2).ToString("+0.00;−0.00;0.00", CultureInfo.InvariantCulture);

    static string TwoDecimals(float rate) => rate.ToString("F2", CultureInfo.InvariantCulture);
}
