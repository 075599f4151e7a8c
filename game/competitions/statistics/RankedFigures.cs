namespace Vantrel.Game;

/// <summary>Returns the values by which clubs and leagues are ranked, and formats them.</summary>
static class RankedFigures
{
    public static float ValueOf(RankedClub club, RankingCriterion criterion) =>
        criterion.Key switch
        {
            "top_stadium" => club.Team.Stadium.Capacity,
            "top_fan_club" => club.Team.FanClubSize,
            "top_batting_lineup" or "top_bowling_lineup" => club.PlayerCount == 0
                ? 0
                : (float)club.Total / club.PlayerCount,
            _ => club.Total,
        };

    public static string FormatValue(RankedClub club, RankingCriterion criterion) =>
        criterion.Key switch
        {
            "top_batting_lineup" or "top_bowling_lineup" => club.PlayerCount == 0
                ? "–"
                : FormatStars(ValueOf(club, criterion)),
            "top_keeper" or "top_fielding_side" => FormatStars(club.Total / (float)StarUnits.Fine),
            _ => Format.Number((long)ValueOf(club, criterion)),
        };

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

    public static string SecondaryText(RankedClub club, RankingCriterion criterion) =>
        criterion.Key is "top_tsi" or "top_salary" ? $"{Format.Money(club.Team.Stadium.Capacity)} seats" : "";

    public static float ValueOf(RankedLeague league, RankingCriterion criterion) =>
        criterion.Key is "top_keeper" or "top_fielding_side" ? league.ScaledStars : league.Total;

    public static string FormatValue(RankedLeague league, RankingCriterion criterion) =>
        criterion.Key is "top_keeper" or "top_fielding_side" ? FormatStars(league) : Format.Number(league.Total);

    public static string Describe(RankedLeague league, RankingCriterion criterion) =>
        criterion.Key switch
        {
            "top_batting_lineup" or "top_bowling_lineup" =>
                $"{league.PlayerCount} players, {FormatStars(league)} stars each",
            "top_keeper" => "Average stars per keeper",
            "top_fielding_side" => "Average stars per eleven",
            _ => $"{Format.Number(league.Total / Math.Max(1, league.ClubCount))} per club",
        };

    public static string DetailsOf(RankedLeague league, RankingCriterion criterion) =>
        criterion.Key is not ("top_tsi" or "top_salary")
            ? ""
            : $"{Format.Number(league.AverageFanClubSize)} fans · {Format.Number(league.AverageStadiumSize)} seats per club";

    static string FormatStars(RankedLeague league) => FormatStars(league.ScaledStars / (float)StarUnits.Coarse);

    /// <summary>Formats stars as on the players' pages.</summary>
    static string FormatStars(float stars) => $"{stars:0.#}";
}
