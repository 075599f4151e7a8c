/*
 * Describes the operations of the fantasy league: its match days, groups and leaderboard, and the
 * squad that a manager picks. Apart from getMatchDays, the methods need a match_day_id, so the
 * list of days has to be known before the others can be used.
 */
namespace Vantrel.Core;

public static partial class ApiHelper
{
    public static Address addUserToGroup(int match_day_id) => new("/fantasyLeague/addToGroup", ("match_day_id", match_day_id));
    public static Address getFantasyLeagueLeaderBoardData(int match_day_id) => new("/fantasyLeague/leaderBoard", ("match_day_id", match_day_id));
    public static Address getMatchDays() => new("/fantasyLeague/matchDays");
    public static Address getFantasyLeagueMatchesListDataForMatchDay(int match_day_id) =>
        new("/fantasyLeague/matchesListOnParticularMatchDay", ("match_day_id", match_day_id));

    /// <summary>
    /// Numbered spreads the chosen players into parameters after the match day; the captain is
    /// named separately by selectFantasyLeagueCaptain.
    /// </summary>
    public static Address createFantasyLeagueUserTeam(int match_day_id, List<int> selected_players_list) =>
        new("/fantasyLeagueSquad/addPlayers",
        [
            ("match_day_id", match_day_id), .. Numbered("fantasy_league_player_ids", selected_players_list),
        ]);
    public static Address selectFantasyLeagueCaptain(int match_day_id, int fantasy_league_player_id) =>
        new("/fantasyLeagueSquad/selectCaptain", ("match_day_id", match_day_id), ("fantasy_league_player_id", fantasy_league_player_id));
    public static Address getCurrentUserFantasyLeagueSquadPlayers(int match_day_id) =>
        new("/fantasyLeagueSquad/squadPlayersList", ("match_day_id", match_day_id));
    /// <summary>
    /// Here the team comes before the match day, unlike in the methods above, and both are int.
    /// </summary>
    public static Address getFantasyLeagueTeamPlayers(int team_id, int match_day_id) =>
        new("/fantasyLeagueSquad/teamPlayers", ("team_id", team_id), ("match_day_id", match_day_id));
}
