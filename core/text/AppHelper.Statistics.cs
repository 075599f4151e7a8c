/*
 * Computes rates as floats from whole runs, balls and wickets and returns them as text. Each rate
 * method first checks its divisor and answers with a fixed text when there is nothing to divide
 * by. Plain and TwoDecimals do the final formatting, with a decimal point in every locale.
 */
using System.Globalization;

namespace Vantrel.Core;

/// <summary>The figures of cricket as score cards show them.</summary>
public static partial class AppHelper
{
    /// <summary>
    /// The digit after the point counts balls, not tenths: 20 balls give "3.2".
    /// </summary>
    public static string oversFromBalls(int balls) => $"{balls / 6}.{balls % 6}";

    /// <summary>To two decimals, halves up.</summary>
    public static float roundFloat(float number) => MathF.Truncate(number * 100 + 0.5f) / 100;

    public static string calculateStrikeRate(int runs, int balls) => balls < 1 ? "0" : Plain(runs * 100f / balls);

    public static string calculateBowlerStrikeRate(int balls, int wickets) =>
        balls < 1 || wickets < 1 ? "-" : Plain((float)balls / wickets);

    public static string calculateEconomy(int balls, int runs) => balls < 1 ? "0" : Plain((float)runs / balls * 6);

    public static string formatEconomyString(int balls, int runs) =>
        balls < 1 ? "0" : TwoDecimals(roundFloat((float)runs / balls * 6));

    public static string formatStrikeRate(int runs_scored, int balls_faced) =>
        balls_faced < 1 ? "0.00" : TwoDecimals(runs_scored * 100f / balls_faced);

    public static string calculateCurrentRunRate(int inning_runs, int inning_balls) =>
        inning_balls < 1 ? "0.00" : TwoDecimals((float)inning_runs / inning_balls * 6);

    /// <summary>"-" when runs are missing but no ball is left to score them.</summary>
    public static string calculateRequriredRunRate(
        int first_inning_runs, int total_balls, int second_inning_runs, int second_inning_balls)
    {
        // One run more than the first side is needed to win: 150 against 100 leaves 51.
        int runs = first_inning_runs - second_inning_runs + 1, balls = total_balls - second_inning_balls;
        // Runs are tested first, so a chase already won gives "0.00" even without balls left.
        return runs < 1 ? "0.00" : balls < 1 ? "-" : TwoDecimals((float)runs / balls * 6);
    }

    /// <summary>
    /// Drops trailing zeros: 50 stays "50", where TwoDecimals gives "50.00".
    /// </summary>
    static string Plain(float rate) => roundFloat(rate).ToString(CultureInfo.InvariantCulture);

    static string TwoDecimals(float rate) => rate.ToString("F2", CultureInfo.InvariantCulture);
}
