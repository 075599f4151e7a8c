/*
 * Turns the raw totals of a club or league into a comparable number and the texts beside it,
 * choosing by the criterion's key. GetValue keeps the number unformatted so that shares can be
 * computed from it, while FormatValue scales it for reading. No state is kept, and a key without
 * an arm of its own gets the general case instead of an error.
 */
namespace Vantrel.Game;

/// <summary>Returns the values by which clubs and leagues are ranked, and formats them.</summary>
static class RankedFigures
{
    /// <summary>
    /// Line-ups compare by average, so a club doesn't gain just by having more players. Keeper and
    /// fielding totals stay in their stored scale, which cancels out when a value is divided by the
    /// best one.
    /// </summary>
    public static float GetValue(RankedClub club, RankingCriterion criterion) =>
        criterion.Key switch
        {
            "top_stadium" => club.Team.Stadium.Capacity,
            "top_fan_club" => club.Team.FanClubSize,
            "top_batting_lineup" or "top_bowling_lineup" => GetAverageStars(club),
            _ => club.Total,
        };

    /// <summary>
    /// The cast comes before the division to keep the fraction: 45 stars for 10 players give 4.5. A
    /// club without players counts as 0.
    /// </summary>
    static float GetAverageStars(RankedClub club) => club.PlayerCount == 0 ? 0 : (float)club.Total / club.PlayerCount;

    /// <summary>
    /// The first arm must precede the second, since it takes the same keys: a club without players
    /// shows a dash, not the 0 that its average would give.
    /// </summary>
    public static string FormatValue(RankedClub club, RankingCriterion criterion) =>
        criterion.Key switch
        {
            "top_batting_lineup" or "top_bowling_lineup" when club.PlayerCount == 0 => "–",
            "top_batting_lineup" or "top_bowling_lineup" => FormatStars(GetAverageStars(club)),
            "top_keeper" or "top_fielding_side" => FormatStars(club.Total / (float)StarUnits.Fine),
            _ => Format.Number((long)GetValue(club, criterion)),
        };

    /// <summary>
    /// Complements the main figure instead of repeating it: line-ups add the sum behind their
    /// average, and the largest fan clubs reach the last arm, which shows seats.
    /// </summary>
    public static string Describe(RankedClub club, RankingCriterion criterion) =>
        criterion.Key switch
        {
            "top_tsi" or "top_salary" =>
                $"{Quantity.Of(club.PlayerCount, "player")} · {Format.Money(club.Team.FanClubSize)} fans",
            "top_batting_lineup" or "top_bowling_lineup" => $"{club.Total} stars in total",
            "top_keeper" => "Keeper's stars",
            "top_fielding_side" => "The eleven's stars",
            "top_stadium" => $"{Format.Money(club.Team.FanClubSize)} fans",
            _ => $"{Format.Number(club.Team.Stadium.Capacity)} seats",
        };

    /// <summary>Returns a further figure of a club, or an empty string if there is none for this criterion.</summary>
    public static string GetSecondaryText(RankedClub club, RankingCriterion criterion) =>
        criterion.Key is "top_tsi" or "top_salary" ? $"{Format.Money(club.Team.Stadium.Capacity)} seats" : "";

    public static float GetValue(RankedLeague league, RankingCriterion criterion) =>
        criterion.Key is "top_keeper" or "top_fielding_side" ? league.ScaledStars : league.Total;

    /// <summary>
    /// Batting and bowling show the total here; their average per player appears in Describe.
    /// </summary>
    public static string FormatValue(RankedLeague league, RankingCriterion criterion) =>
        criterion.Key is "top_keeper" or "top_fielding_side" ? FormatStars(league) : Format.Number(league.Total);

    /// <summary>
    /// The divisor is at least 1, so a league without clubs doesn't cause a division by zero.
    /// </summary>
    public static string Describe(RankedLeague league, RankingCriterion criterion) =>
        criterion.Key switch
        {
            "top_batting_lineup" or "top_bowling_lineup" =>
                $"{league.PlayerCount} players, {FormatStars(league)} stars each",
            "top_keeper" => "Average stars per keeper",
            "top_fielding_side" => "Average stars per eleven",
            _ => $"{Format.Number(league.Total / Math.Max(1, league.ClubCount))} per club",
        };

    /// <summary>Describes the average club of a league. Empty if the criterion has nothing to do with it.</summary>
    public static string DescribeAverageClub(RankedLeague league, RankingCriterion criterion)
    {
        if (criterion.Key is not ("top_tsi" or "top_salary"))
            return "";
        string fans = Format.Number(league.AverageFanClubSize);
        string seats = Format.Number(league.AverageStadiumSize);
        return $"{fans} fans · {seats} seats per club";
    }

    /// <summary>
    /// The one-decimal format drops a trailing zero, so 4.0 reads 4.
    /// </summary>
    static string FormatStars(RankedLeague league) => FormatStars(league.ScaledStars / (float)StarUnits.Coarse);

    /// <summary>Formats stars as on the players' pages.</summary>
    static string FormatStars(float stars) => $"{stars:0.#}";
}
