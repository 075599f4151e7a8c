namespace Vantrel.Game;

/// <summary>Returns the figures by which clubs and leagues are ranked, and formats them.</summary>
static class RankedFigures
{
    public static float ValueOf(StatsLeaderboard club, Measure measure) => measure.Key switch
    {
        "top_stadium" => club.Team.Stadium.Capacity,
        "top_fan_club" => club.Team.FanClubSize,
        "top_batting_lineup" or "top_bowling_lineup" => club.Count == 0 ? 0 : (float)club.Total / club.Count,
        _ => club.Total,
    };

    public static string Tell(StatsLeaderboard club, Measure measure) => measure.Key switch
    {
        "top_batting_lineup" or "top_bowling_lineup" => club.Count == 0 ? "–" : Stars(ValueOf(club, measure)),
        "top_keeper" or "top_fielding_side" => Stars(club.Total / (float)StarParts.Fine),
        _ => Format.Number((long)ValueOf(club, measure)),
    };

    public static string About(StatsLeaderboard club, Measure measure) => measure.Key switch
    {
        "top_tsi" or "top_salary" => $"{Quantity.Of(club.Count, "player")} · {Format.Money(club.Team.FanClubSize)} fans",
        "top_batting_lineup" or "top_bowling_lineup" => $"{club.Total} stars together",
        "top_keeper" => "Stars of the keeper",
        "top_fielding_side" => "Stars of the eleven",
        "top_stadium" => $"{Format.Money(club.Team.FanClubSize)} fans",
        _ => $"{Format.Number(club.Team.Stadium.Capacity)} seats",
    };

    public static string Aside(StatsLeaderboard club, Measure measure) =>
        measure.Key is "top_tsi" or "top_salary" ? $"{Format.Money(club.Team.Stadium.Capacity)} seats" : "";

    public static float ValueOf(DivisionStats league, Measure measure) => measure.Key is "top_keeper" or "top_fielding_side" ? league.Power : league.Total;

    public static string Tell(DivisionStats league, Measure measure) =>
        measure.Key is "top_keeper" or "top_fielding_side" ? Stars(league) : Format.Number(league.Total);

    public static string About(DivisionStats league, Measure measure) => measure.Key switch
    {
        "top_batting_lineup" or "top_bowling_lineup" => $"{league.Count} players, {Stars(league)} stars each",
        "top_keeper" => "Stars of an average keeper",
        "top_fielding_side" => "Stars of an average eleven",
        _ => $"{Format.Number(league.Total / Math.Max(1, league.Clubs))} a club",
    };

    public static string More(DivisionStats league, Measure measure) => measure.Key is not ("top_tsi" or "top_salary") ? ""
        : $"{Format.Number(league.AvgFanClub)} fans · {Format.Number(league.AvgStadiumSize)} seats a club";

    static string Stars(DivisionStats league) => Stars(league.Power / (float)StarParts.Coarse);

    /// <summary>Formats stars like the players' own pages.</summary>
    static string Stars(float stars) => $"{stars:0.#}";
}
