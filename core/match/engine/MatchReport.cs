using System.Text;

namespace Vantrel.Core;

/// <summary>
/// A finished match, side by side. All that is told of a result comes from here: what the client reports to the server,
/// and the summary that both show.
/// </summary>
public sealed class MatchReport(Match match)
{
    /// <summary>By this, batsmen and bowlers are compared.</summary>
    public const int RunsThatAWicketIsWorth = 20;

    const int LinesOfASummary = 2;

    MatchInning HomeInnings => match.first_innings.is_home_team ? match.first_innings : match.second_innings;
    MatchInning AwayInnings => match.first_innings.is_home_team ? match.second_innings : match.first_innings;

    /// <param name="points_to_complete">Runs that make a partnership count for a quest.</param>
    public CaptainModeResult Result(string quest_type = "", int points_to_complete = 0) => new()
    {
        home_team_total = HomeInnings.total_runs,
        away_team_total = AwayInnings.total_runs,
        home_team_wickets = HomeInnings.total_wickets,
        away_team_wickets = AwayInnings.total_wickets,
        first_innings_balls_bowled = match.first_innings.total_balls,
        second_innings_balls_bowled = match.second_innings.total_balls,
        winner_id = match.winner_team_id,
        first_batting_team = match.first_innings.batting_team_id,
        quest_type = quest_type,
        quest_points_earned = quest_type switch
        {
            "consistency" => HomeInnings.partnership.Count(pair => pair.total_runs >= points_to_complete),
            "the_disruptor" => HomeInnings.lr_combo_balls_played,
            _ => 0,
        },
    };

    /// <summary>One side's line of the summary, with its best batsmen and bowlers.</summary>
    /// <param name="lines">How many of them.</param>
    public MatchSummary Summary(bool of_home_team, int lines = LinesOfASummary)
    {
        var (own, other) = of_home_team ? (HomeInnings, AwayInnings) : (AwayInnings, HomeInnings);
        return new()
        {
            team_id = own.batting_team_id,
            team_name = own.batting_team_name,
            total = own.total_runs,
            wickets = own.total_wickets,
            overs = AppHelper.oversFromBalls(own.total_balls),
            batsmen = [.. own.batting_score_card
                .Where(batsman => !batsman.yet_to_bat)
                .OrderByDescending(batsman => batsman.runs_scored)
                .Take(lines).Select(Line)],
            bowlers = [.. other.bowling_score_card
                .Where(bowler => bowler.balls_bowled > 0)
                .OrderByDescending(bowler => bowler.wickets).ThenBy(bowler => bowler.runs_conceded)
                .Take(lines).Select(Line)],
        };
    }

    /// <summary>The player who did most for the winners, or for either side of a tie.</summary>
    public (int id, string name) ManOfTheMatch()
    {
        (MatchInning bats, MatchInning bowls)[] sides =
            [(match.first_innings, match.second_innings), (match.second_innings, match.first_innings)];
        var best = (
            from side in sides
            where match.winner_team_id == Match.NoTeam || match.winner_team_id == side.bats.batting_team_id
            from player in side.bats.batting_score_card
            select (player, wickets: side.bowls.Bowler(player.player_id)?.wickets ?? 0)
        ).MaxBy(efforts => efforts.player.runs_scored + RunsThatAWicketIsWorth * efforts.wickets).player;
        return (best.player_id, best.player_name);
    }

    static MatchTeamSummaryPlayer Line(MatchBattingRecord batsman) => new()
    {
        player_id = batsman.player_id,
        player_name = batsman.player_name,
        runs_scored = batsman.runs_scored,
        balls_faced = batsman.balls_faced,
        bat_power = (int)batsman.bat_power,
        is_not_out = batsman.currently_batting,
    };

    static MatchTeamSummaryPlayer Line(MatchBowlingRecord bowler) => new()
    {
        player_id = bowler.player_id,
        player_name = bowler.player_name,
        wickets = bowler.wickets,
        runs_conceded = bowler.runs_conceded,
        ball_power = (int)bowler.ball_power,
    };

    /// <summary>The figures of everybody who has batted, as the report carries them.</summary>
    public string EncryptedBattingPositions(ApiHelper.Encryption cipher) => Encipher(cipher,
        from innings in new[] { match.first_innings, match.second_innings }
        from batsman in innings.batting_score_card
        where !batsman.yet_to_bat
        let name = $"batting_positions[{Side(innings.is_home_team)}][{batsman.batting_position}]"
        select (Parameter)(name, batsman.encodeToJSON()));

    /// <summary>The figures of everybody who has bowled, each under the last of his overs, counted from 0.</summary>
    public string EncryptedBowlingPositions(ApiHelper.Encryption cipher) => Encipher(cipher,
        from innings in new[] { match.first_innings, match.second_innings }
        from bowler in innings.bowling_score_card
        where bowler.balls_bowled > 0
        let name = $"bowling_positions[{Side(!innings.is_home_team)}][{bowler.bowling_position - 1}]"
        select (Parameter)(name, bowler.encodeToJSON()));

    static string Side(bool is_home_team) => is_home_team ? "home_team" : "away_team";

    static string Encipher(ApiHelper.Encryption cipher, IEnumerable<Parameter> positions) =>
        cipher.encryptString(Convert.ToBase64String(Encoding.ASCII.GetBytes(ApiHelper.getParamString(positions))));
}
