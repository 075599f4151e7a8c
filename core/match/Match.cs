/*
 * Holds the state of a match in public fields, and its methods here answer questions about it
 * without changing it. Those about who bats, bowls or is yet to bat go through getCurrentInnings,
 * and depend on the flags that are kept on that innings' score cards. Those about the latest play
 * read events and rely on its order. Players are looked up in two dictionaries by ID, which have
 * to be filled first.
 */
using System.Text.Json.Serialization;

namespace Vantrel.Core;

/// <summary>
/// One match: what pages show of it, and its live state while it is played. Where the client plays it itself, the home
/// team is the manager's.
/// </summary>
public sealed partial class Match
{
    public int id;
    public string status = "";
    public int start_time;
    public int time_left;
    public bool show_long_over_match;
    public bool show_only_off_side_ball = true;
    public string type = "";
    public string pitch_type = "";
    public string pitch_description = "";
    public PitchDetailsData pitch_details = new();
    public int winner_team_id;
    public string result_message = "";
    public int home_team_id;
    public string home_team_name = "";
    public string home_team_performance = "";
    public string home_team_overs = "";
    public float home_team_batting_strength;
    public float home_team_bowling_strength;
    public List<Player> home_team_players = [];
    public MatchOrder home_team_match_order = new();
    public int away_team_id;
    public string away_team_name = "";
    public string away_team_performance = "";
    public string away_team_overs = "";
    public float away_team_batting_strength;
    public float away_team_bowling_strength;
    public List<Player> away_team_players = [];
    public MatchOrder away_team_match_order = new();
    public int tickets_sold;
    public string stadium_name = "";
    public int tickets_income;
    public int match_win_amount;
    public bool can_set_order;
    public string lineup_label = "";
    public bool has_set_lineup;
    public int mom_id;
    public string mom_name = "";
    public bool is_onboarding_level_type = true;
    public int next_batsman_id = -1;
    /// <summary>
    /// Both innings exist from the start, so it is the started flag, not null, that tells whether
    /// one has begun.
    /// </summary>
    public MatchInning first_innings = new();
    public MatchInning second_innings = new();
    public List<MatchCommentary> commentaries = [];
    public int loaded_till_timestamp;

    /// <summary>Oldest first.</summary>
    public List<MatchEvent> events = [];
    public List<long> processed_event_ids = [];
    public string home_team_user_name = "";
    public string away_team_user_name = "";
    public string home_team_club_logo_url = "";
    public string away_team_club_logo_url = "";
    public string home_team_user_profile_picture_url = "";
    public string away_team_user_profile_picture_url = "";
    public string home_team_jersey_type = "";
    public string away_team_jersey_type = "";
    public List<string> recent_events = [];
    public string report_title = "";
    public bool can_be_unfollowed;
    public bool match_data_deleted;
    public bool is_f5_captain_mode_match;
    public int chat_box_id;
    public bool user_following_chatbox;
    public string tournament_match_type = "";
    public string match_type_initials = "";
    public string home_captain_name = "";
    public string away_captain_name = "";
    public bool sold_out;
    public bool goto_unity_f5_simulation;
    public bool should_redirect_to_local_simulation;
    public bool has_pending_f5_captain_mode_reward_collection;
    public bool is_f5_captain_mode_live;
    public bool is_opponent_team_bot;
    public bool resume_capatain_mode_simulation;
    public int home_team_region_id;
    public int away_team_region_id;
    public bool is_home_team_regional;
    public bool is_away_team_regional;
    public int views_count;
    public int chat_count;
    public bool has_match_started;
    public int aggression_order_group_1;
    public int aggression_order_group_2;
    public int aggression_order_group_3;
    public int aggression_order_group_4;
    public int aggression_order_group_5;
    public int ladder_ranking_points_change;
    public bool is_f5_ladder_system_match;
    public bool is_f5_with_fake_multiplayer;
    /// <summary>
    /// The two defaults belong together: in a team of six, the last batsman has no partner once
    /// five are out.
    /// </summary>
    public int max_number_of_players = 6;
    public int max_number_of_wickets = 5;
    public bool is_single_innings_match;
    public bool is_offline_match;
    public F5FirstInningsData world_tour_first_innings_data = new();
    public bool show_elixir_in_f5;
    public bool showing_elixir_tutorial;
    public bool use_scripted_runs_for_first_f5;
    /// <summary>
    /// Filled with twelve zeros, so that indexes 0 to 11 can be set without adding elements first.
    /// </summary>
    public List<int> batting_runs_scored_in_first_f5 = [.. new int[12]];
    public List<int> opponent_runs_scored_in_first_f5 = [.. new int[6]];
    public bool make_user_win;
    public int first_innings_expected_score = -1;
    public bool make_user_win_in_world_tour_match;
    public bool is_new_worldcup_match;
    public bool is_vpl_match;
    public bool is_challenger_cup;

    /// <summary>The manager's players in this match, in batting order.</summary>
    public List<int> playing_xi_ids = [];
    /// <summary>
    /// Neither dictionary is written to or read from JSON. After a match is loaded that way they
    /// are empty, and getPlayer finds nobody until they are filled.
    /// </summary>
    [JsonIgnore] public Dictionary<int, Player> user_player_id_model_dictionary = [];
    [JsonIgnore] public Dictionary<int, Player> opponent_player_id_model_dictionary = [];
    public bool is_undergoing_world_tour;

    /// <summary>Whether nobody in the manager's team bats, or bowls, better.</summary>
    public bool isBestOfUser(int player_id, bool bats) =>
        (bats ? user_player_id_model_dictionary.Values.MaxBy(player => player.batting_stars) : user_player_id_model_dictionary.Values.MaxBy(player => player.bowling_stars))
        ?.id == player_id;

    public bool isMatchEnded() => status == MatchStatus.Ended;

    /// <summary>One of those who play, whatever his side.</summary>
    public Player? getPlayer(int player_id) =>
        user_player_id_model_dictionary.GetValueOrDefault(player_id) ?? opponent_player_id_model_dictionary.GetValueOrDefault(player_id);

    /// <summary>
    /// The first innings stays current before the match and through the break, until
    /// handlePreInningsEvent marks the second as started.
    /// </summary>
    public MatchInning getCurrentInnings() => second_innings.started ? second_innings : first_innings;

    /// <summary>
    /// Null when nobody at the crease is marked as on strike, so callers have to check, as
    /// useElixer does.
    /// </summary>
    public MatchBattingRecord? getOnstrikeBatsmanBattingRecord() => getCurrentInnings().AtCrease(on_strike: true);

    public MatchBattingRecord? getOffstrikeBatsmanBattingRecord() => getCurrentInnings().AtCrease(on_strike: false);

    public MatchBowlingRecord? getCurrentlyBowlingPlayersMatchBowlingRecords() => getCurrentInnings().CurrentBowler();

    public List<MatchBattingRecord> getCurrentlyBattingPlayersMatchBattingRecords()
    {
        // FindAll makes a new list, so sorting it by position leaves the score card's own order
        // alone.
        var batting = getCurrentInnings().batting_score_card.FindAll(record => record.currently_batting);
        batting.Sort((a, b) => a.batting_position.CompareTo(b.batting_position));
        return batting;
    }

    /// <summary>
    /// Keeps the order of the score card, without sorting by batting position.
    /// </summary>
    public List<MatchBattingRecord> getNextAvailableBatsmanRecords() =>
        getCurrentInnings().batting_score_card.FindAll(record => record.yet_to_bat);

    /// <summary>
    /// Searches from the end, which gives the latest ball because events are stored oldest first.
    /// Later events that aren't balls are skipped, and the result is null before the first ball.
    /// </summary>
    public MatchEvent? getLastBallEvent() => events.FindLast(e => e.IsBall());

    /// <summary>
    /// Looks at the very last event of whatever type, unlike getLastBallEvent: once "new_batsman"
    /// follows the "out", this is false again. It is also false while there are no events.
    /// </summary>
    public bool checkLastEventWasWicket() => events is [.., { event_type: "out" }];
}
