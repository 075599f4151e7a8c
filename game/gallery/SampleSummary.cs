/*
 * Provides finished matches for the summary screen: won, already without rewards, in the league,
 * lost and tied. Between writes the result and Innings one team's score sheet, and each property
 * adds the rewards or hints of its case. The properties are built once, from top to bottom, and
 * every reader gets the same objects. Unpaid and League reuse parts of Won, so Won has to stay
 * above them, or they would read null while the class is being set up.
 */
namespace Vantrel.Game;

/// <summary>The ends of invented matches.</summary>
static class SampleSummary
{
    /// <summary>
    /// Between gives these ids to the home and the away side, and SummaryScreen passes OwnTeam to
    /// its view, so the manager's club is the home side in all these matches.
    /// </summary>
    public const int OwnTeam = 1, Opponents = 2;

    /// <summary>
    /// The figures agree with each other: 64 beats 63, and with six players a side five wickets can
    /// fall, so losing one means a win by 4 wickets.
    /// </summary>
    public static MatchSummeryData Won { get; } = new()
    {
        match = Between("Harbour Hawks", "Millbrook Flames", "Harbour Hawks wins by 4 wickets", winner: OwnTeam, best: "Arjun Mehra", rating: 18),
        match_summary =
        [
            Innings(Opponents, "Millbrook Flames", 63, 5, "5.0", [("Felix Okoro", 24, 11, false), ("Tobias Quill", 17, 9, true), ("Noor Haddad", 12, 5, false), ("Emil Strand", 8, 3, false)], [("Tobias Quill", 1, 9), ("Noor Haddad", 0, 14)]),
            Innings(OwnTeam, "Harbour Hawks", 64, 1, "4.4", [("Arjun Mehra", 39, 15, true), ("Callum Reeve", 18, 10, false), ("Ilse Brandt", 7, 3, true)], [("Ilse Brandt", 3, 12), ("Arjun Mehra", 1, 16), ("Callum Reeve", 1, 21)]),
        ],
        f5_match_rewards_finance = 18_500, f5_match_objective_rewards_finance = 50_000, f5_match_rewards_mrp = 24, credits_won = 5, is_f5_pool_match = true,
        players_experience_log_data = [new() { player_name = "Arjun Mehra", skill_increase = 5 }, new() { player_name = "Callum Reeve", skill_increase = 5 }],
    };

    /// <summary>
    /// Leaves the reward amounts at 0, which SummaryScreen takes as already collected. The match
    /// and the score sheets are Won's own objects, so a change to them shows in both.
    /// </summary>
    public static MatchSummeryData Unpaid { get; } = new() { match = Won.match, match_summary = Won.match_summary, is_f5_pool_match = true, show_collect_quest_button = true };

    /// <summary>
    /// Needs a match of its own because a league match moves no ladder points: the rating is left
    /// out and stays 0.
    /// </summary>
    public static MatchSummeryData League { get; } = new()
    {
        match = Between("Harbour Hawks", "Millbrook Flames", "Harbour Hawks wins by 4 wickets", winner: OwnTeam, best: "Arjun Mehra"),
        match_summary = Won.match_summary, is_this_match_eligible_for_chest_reward = true, is_match_winner = true, can_redeem_chest = true,
        time_left_to_redeem_chest = 754,
    };

    /// <summary>
    /// 48 against 47 makes the 1 run of the result. The hints quote the sheets, Arjun's 21 runs and
    /// the five wickets in 4.5 overs, so change them together. The second hint has no button text
    /// or path.
    /// </summary>
    public static MatchSummeryData Lost { get; } = new()
    {
        is_f5_pool_match = true,
        match = Between("Harbour Hawks", "Ironbridge Forge", "Ironbridge Forge wins by 1 run", winner: Opponents, best: "Hanna Lindqvist", rating: -14),
        match_summary =
        [
            Innings(Opponents, "Ironbridge Forge", 48, 4, "5.0", [("Samuel Mensah", 20, 12, false), ("Hanna Lindqvist", 6, 5, true)], [("Hanna Lindqvist", 3, 8), ("Dev Kapoor", 1, 13)]),
            Innings(OwnTeam, "Harbour Hawks", 47, 5, "4.5", [("Arjun Mehra", 21, 13, false), ("Callum Reeve", 11, 8, false)], [("Ilse Brandt", 2, 10), ("Arjun Mehra", 0, 21)]),
        ],
        match_analysis_data =
        [
            new() { text_message = "Arjun Mehra gave away 21 runs in 2 overs. Somebody else may do better with the ball.", button_text = "Line-up", prefab_path = "SelectPlayingXIPopup" },
            new() { text_message = "You were all out with balls to spare. Play more calmly when wickets fall." },
        ],
    };

    /// <summary>
    /// Equal totals go with Match.NoTeam as the winner. Very long names stand beside "Ng" and "Jo
    /// Li", so both extremes of width occur in one summary.
    /// </summary>
    public static MatchSummeryData Tied { get; } = new()
    {
        is_f5_pool_match = true,
        match = Between("Llanfairpwllgwyngyll Cricket Club", "Northern Territory Saltwater Crocodiles", "match tied", winner: Match.NoTeam, best: "Priya Raghunathan-Venkataraman", rating: 2),
        match_summary =
        [
            Innings(OwnTeam, "Llanfairpwllgwyngyll Cricket Club", 88, 3, "5.0", [("Priya Raghunathan-Venkataraman", 51, 18, true), ("Ng", 20, 9, false)], [("Bartholomew Featherstonehaugh", 2, 31), ("Ng", 1, 18)]),
            Innings(Opponents, "Northern Territory Saltwater Crocodiles", 88, 5, "5.0", [("Maximiliano Fernández-Villaverde", 44, 17, false), ("Jo Li", 21, 8, false)], [("Jo Li", 2, 30), ("Aleksandr Konstantinopolsky", 0, 27)]),
        ],
    };

    /// <summary>
    /// Logos and jerseys are fixed for each side, whatever names are passed.
    /// </summary>
    static Match Between(string home, string away, string result, int winner, string best, int rating = 0) => new()
    {
        home_team_id = OwnTeam, home_team_name = home, home_team_club_logo_url = "logo_0", home_team_jersey_type = "4",
        away_team_id = Opponents, away_team_name = away, away_team_club_logo_url = "logo_2", away_team_jersey_type = "12",
        winner_team_id = winner, result_message = result, mom_name = best, ladder_ranking_points_change = rating,
    };

    /// <summary>
    /// Both lists belong to the team named here: its batsmen, and its own bowlers, who bowled in
    /// the other innings. In Won, the Hawks' bowlers take 3, 1 and 1, the five wickets that the
    /// Flames lost.
    /// </summary>
    static MatchSummary Innings(
        int team, string name, int runs, int wickets, string overs, (string Name, int Runs, int Balls, bool NotOut)[] batsmen, (string Name, int Wickets, int Runs)[] bowlers) => new()
    {
        team_id = team, team_name = name, total = runs, wickets = wickets, overs = overs,
        batsmen = [.. batsmen.Select(player => new MatchTeamSummaryPlayer { player_name = player.Name, runs_scored = player.Runs, balls_faced = player.Balls, is_not_out = player.NotOut })],
        bowlers = [.. bowlers.Select(player => new MatchTeamSummaryPlayer { player_name = player.Name, wickets = player.Wickets, runs_conceded = player.Runs })],
    };
}
