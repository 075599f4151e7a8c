/*
 * Describes the operations of leagues and their qualifiers: fixtures, tables of statistics,
 * play-offs, moves between leagues, and the points and levels of managers. Methods return
 * addresses and send nothing. The key for a league changes with the operation, "id" for pages,
 * fixtures and play-offs but "league_id" for statistics, so a key can't be copied from one group
 * to another.
 */
namespace Vantrel.Core;

public static partial class ApiHelper
{
    public static Address getLeagueFixturesData(int id, int show_full_schedule) =>
        new("/league/fixtures", ("id", id), ("show_full_schedule", show_full_schedule));
    /// <summary>
    /// Takes the league as text, whereas the other methods take an int; the text goes out
    /// unchanged, so the caller answers for its form.
    /// </summary>
    public static Address leaguePageUrl(string league_id) => new("/league/show", ("id", league_id));
    public static Address swapLeague(int league_id) => new("/league/switchLeague", ("id", league_id));

    public static Address getQualifierLeagueLeagueFixturesData(int id, int show_full_schedule) =>
        new("/qualifierLeague/fixtures", ("id", id), ("show_full_schedule", show_full_schedule));
    public static Address qualificationLeaguePageUrl(int league_id) => new("/qualifierLeague/show", ("id", league_id));
    /// <summary>
    /// Without a league the "id" is left out altogether, which is not the same request as one with
    /// an id of 0.
    /// </summary>
    public static Address qualificationLeaguePageUrl() => new("/qualifierLeague/show");

    /// <summary>
    /// The seven statistics share the keys "league_id" and "season_id" in this order, and only the
    /// path picks the table.
    /// </summary>
    public static Address leagueBestBattingAvg(int league_id, int season_id) =>
        new("/leagueStats/bestBattingAvg", ("league_id", league_id), ("season_id", season_id));
    public static Address leagueBestBowlingAvg(int league_id, int season_id) =>
        new("/leagueStats/bestBowlingAvg", ("league_id", league_id), ("season_id", season_id));
    public static Address leagueBestBowlingFig(int league_id, int season_id) =>
        new("/leagueStats/bestBowlingFig", ("league_id", league_id), ("season_id", season_id));
    public static Address leagueBestEconomy(int league_id, int season_id) =>
        new("/leagueStats/bestEconomy", ("league_id", league_id), ("season_id", season_id));
    public static Address leagueHighestScore(int league_id, int season_id) =>
        new("/leagueStats/highestScore", ("league_id", league_id), ("season_id", season_id));
    public static Address leagueMostRuns(int league_id, int season_id) => new("/leagueStats/mostRuns", ("league_id", league_id), ("season_id", season_id));
    public static Address leagueMostWickets(int league_id, int season_id) =>
        new("/leagueStats/mostWickets", ("league_id", league_id), ("season_id", season_id));

    public static Address leaguePlayOffsDataUrl(int league_id) => new("/leaguePlayoff/view", ("id", league_id));

    /// <summary>
    /// Answers a switch by the number of its log entry, not by that of a league; swapLeague above
    /// takes the league.
    /// </summary>
    public static Address acceptLeagueSwitchUrl(int league_switch_log_id) => new("/leagueStatus/accept", ("league_switch_log_id", league_switch_log_id));
    public static Address cancelLeagueSwitchUrl(int league_switch_log_id) => new("/leagueStatus/cancel", ("league_switch_log_id", league_switch_log_id));
    public static Address rejectLeagueSwitchUrl(int league_switch_log_id) => new("/leagueStatus/reject", ("league_switch_log_id", league_switch_log_id));

    public static Address MRPLeaderBoardUrl() => new("/pointSystem/vantrelLeaderboard");
    /// <summary>
    /// Uses the path of MRPPageUrl for later batches of the log: offset says where to go on, and
    /// skip_other_info is passed as the number given.
    /// </summary>
    public static Address MoreMRPActivityLogsUrl(int offset, int skip_other_info) =>
        new("/pointSystem/index", ("offset", offset), ("skip_other_info", skip_other_info));
    public static Address MRPPageUrl() => new("/pointSystem/index");
    public static Address managerLevels() => new("/pointSystem/managerLevels");
}
