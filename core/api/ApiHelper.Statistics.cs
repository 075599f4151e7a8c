/*
 * Builds the addresses for the ranking tables, and for the marketing department and press release
 * pages. A ranking request combines filters such as division, pitch or region with a stats_type
 * string that selects the figures. All filters of a method are sent every time, even when they are
 * zero, because nothing here leaves a pair out.
 */
namespace Vantrel.Core;

public static partial class ApiHelper
{
    public static Address getLeagueRankingStats(int division_id, string stats_type) =>
        new("/statistics/divisionStats", ("division_id", division_id), ("stats_type", stats_type));
    public static Address getStatisticsDropdownOptions() => new("/statistics/dropdownOptions");
    public static Address getNearestStats(string stats_type) => new("/statistics/nearestTeamStats", ("stats_type", stats_type));
    /// <summary>
    /// Neither age bound is checked against the other: min_age 18 and max_age 25 are sent as two
    /// separate pairs, and a reversed range would go out just the same.
    /// </summary>
    public static Address getPlayerRankingStats(int division_id, int pitch_id, int min_age, int max_age, string stats_type) =>
        new("/statistics/playerStats",
            ("division_id", division_id), ("pitch_id", pitch_id), ("min_age", min_age), ("max_age", max_age), ("stats_type", stats_type));
    /// <summary>
    /// Here stats_type comes first, though it's last in the other ranking methods with filters. The
    /// path also has a capital T in TeamStats, which must be kept if the server compares case.
    /// </summary>
    public static Address getTeamRankingStats(string stats_type, int division_id, int manager_level_id, int pitch_id, int region_id) =>
        new("/statistics/TeamStats",
            ("stats_type", stats_type), ("division_id", division_id), ("manager_level_id", manager_level_id), ("pitch_id", pitch_id),
            ("region_id", region_id));
    public static Address getTransferStats(int division_id, string stats_type) =>
        new("/statistics/transferStats", ("division_id", division_id), ("stats_type", stats_type));
    public static Address getUserStats(int division_id, int region_id, string stats_type) =>
        new("/statistics/userStats", ("division_id", division_id), ("region_id", region_id), ("stats_type", stats_type));

    public static Address marketingDepartmentActivity() => new("/marketingDepartment/index");
    public static Address saveClubLogo() => new("/marketingDepartment/saveClubLogo");
    public static Address saveJerseyType() => new("/marketingDepartment/saveJerseyType");

    public static Address newPressRelease() => new("/pressRelease/create");
}
