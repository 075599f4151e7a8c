using System.Globalization;

namespace Vantrel.Core;

/// <summary>The figures of cricket as scorecards show them.</summary>
public static partial class Format
{
    public static string Overs(int balls) => $"{balls / 6}.{balls % 6}";

    /// <summary>What a bowler has done: "2-16" are two wickets for 16 runs.</summary>
    public static string Bowling(int wickets, int runs) => $"{wickets}-{runs}";

    public static string Economy(int balls, int runs) => balls < 1 ? "0" : TwoDecimals(Rounding.Hundredths((float)runs / balls * 6));

    public static string StrikeRate(int runs, int balls) => balls < 1 ? "0.00" : TwoDecimals(runs * 100f / balls);

    /// <summary>An average or a rate as it stands in tables, below others; "-" when there is none.</summary>
    public static string Ratio(int all, int times) => times < 1 ? "-" : TwoDecimals(Rounding.Hundredths((float)all / times));

    public static string RunRate(int runs, int balls) => balls < 1 ? "0.00" : TwoDecimals((float)runs / balls * 6);

    /// <summary>"-" when runs are missing but no ball is left to score them.</summary>
    public static string RequiredRunRate(int firstInningsRuns, int totalBalls, int secondInningsRuns, int secondInningsBalls)
    {
        int runs = firstInningsRuns - secondInningsRuns + 1, balls = totalBalls - secondInningsBalls;
        return runs < 1 ? "0.00" : balls < 1 ? "-" : TwoDecimals((float)runs / balls * 6);
    }

    /// <summary>By how much a side scores faster than its opponents.</summary>
    public static string NetRunRate(double rate) => Math.Round(rate, 2).ToString("+0.00;−0.00;0.00", CultureInfo.InvariantCulture);

    static string TwoDecimals(float rate) => rate.ToString("F2", CultureInfo.InvariantCulture);
}
