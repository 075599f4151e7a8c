using System.Text.Json.Serialization;

namespace Vantrel.Core;

/// <summary>The manager's position on the five-over ladder, with the opponents that are offered.</summary>
public sealed class LadderPage : ApiResponse
{
    public Team UserTeam = new();
    public string Rules = "";

    // the rewards for the next win; below 1 if the manager has already earned the maximum
    [JsonPropertyName("finance")]
    public int Money;

    [JsonPropertyName("mrp")]
    public int Reputation;

    [JsonPropertyName("opponent_teams_data")]
    public List<Team> Opponents = [];

    /// <summary>The number of wins that are rewarded per day or, for new managers, in their quest.</summary>
    [JsonPropertyName("maximum_no_of_reward_winning_matches")]
    public int MaxRewardedWins;

    [JsonPropertyName("no_of_reward_winning_matches_left")]
    public int RewardedWinsLeft;

    [JsonPropertyName("season_finance_limit")]
    public int SeasonMoneyLimit;

    [JsonPropertyName("season_mrp_limit")]
    public int SeasonReputationLimit;

    [JsonPropertyName("mrp_won_in_current_season")]
    public int ReputationWonThisSeason;

    [JsonPropertyName("finance_won_in_current_season")]
    public int MoneyWonThisSeason;

    [JsonPropertyName("f5_ladder_global_rank")]
    public int GlobalRank;

    [JsonPropertyName("cash_reward_per_match")]
    public int QuestMoneyPerWin;

    [JsonPropertyName("quest_complete_cash_reward")]
    public int QuestCompletionMoney;

    [JsonPropertyName("matches_played_count")]
    public int QuestWinCount;
    public bool HasQuest;

    [JsonPropertyName("has_roulette_match")]
    public bool IsWheelNext;

    [JsonPropertyName("has_interrupt_match")]
    public bool IsChaseNext;

    /// <summary>Whether wins are rewarded with coach cards instead of money.</summary>
    [JsonPropertyName("pcc_reward_type")]
    public bool HasCoachCardRewards;

    [JsonPropertyName("show_warning_for_pcc")]
    public bool IsCoachCardLimitReached;

    /// <summary>
    /// Whether to ask the manager for contact details, because the server's operator doesn't have them yet.
    /// </summary>
    public bool ShowContactDetailPopup;

    /// <summary>One card for each win in the quest.</summary>
    [JsonPropertyName("pcc_cards")]
    public List<CoachCardDetails> QuestCoachCards = [];

    [JsonPropertyName("f5_quest_data")]
    public MatchGoalProgress MatchGoal = new();
}

/// <summary>The manager's progress towards the daily goal in five-over matches.</summary>
public sealed class MatchGoalProgress : ApiResponse
{
    [JsonPropertyName("f5_quest_description")]
    public string Description = "";

    [JsonPropertyName("f5_quest_name")]
    public string Name = "";

    [JsonPropertyName("f5_current_progress")]
    public int CurrentProgress;

    [JsonPropertyName("f5_required_progress")]
    public int RequiredProgress;

    [JsonPropertyName("f5_next_quest_timer")]
    public int SecondsUntilNextGoal = -1;

    [JsonPropertyName("f5_show_collect_button")]
    public bool CanCollect;
}

/// <summary>
/// The opponents on offer. The game stores them, so that the manager finds the same ones after leaving the page.
/// </summary>
public sealed class SavedLadderOpponents : ApiResponse
{
    [JsonPropertyName("team1_id")]
    public int Team1Id = -1;

    [JsonPropertyName("team2_id")]
    public int Team2Id = -1;

    [JsonPropertyName("team3_id")]
    public int Team3Id = -1;

    [JsonPropertyName("expire_timestamp")]
    public long ExpiresAt;
}

/// <summary>The squad. The players chosen for five-over matches are marked as selected.</summary>
public sealed class FiveOverLineupPage : ApiResponse
{
    [JsonPropertyName("players_data")]
    public List<Player> Players = [];

    /// <inheritdoc cref="LineupPage.StudentName"/>
    [JsonPropertyName("student")]
    public string StudentName = "";
    public bool IsElevenPlayerMatch;

    /// <summary>The ID of a player who would improve the team but hasn't been chosen; 0 if there is none.</summary>
    [JsonPropertyName("missed")]
    public int MissingPlayerId;
    public string Advice = "";
}

/// <summary>The ladder's tiers, with the rewards for a win.</summary>
public sealed class LadderTiersData : ApiResponse
{
    [JsonPropertyName("group_1_rp_min")]
    public int Group1MinPoints;

    [JsonPropertyName("group_2_rp_min")]
    public int Group2MinPoints;

    [JsonPropertyName("group_3_rp_min")]
    public int Group3MinPoints;

    [JsonPropertyName("group_4_rp_min")]
    public int Group4MinPoints;

    [JsonPropertyName("group_5_rp_min")]
    public int Group5MinPoints;

    [JsonPropertyName("group_6_rp_min")]
    public int Group6MinPoints;

    /// <summary>The manager's own group, from "ladder_group_1" to "ladder_group_6".</summary>
    public string UserTierGroup = "";

    [JsonPropertyName("rewards_data")]
    public List<LadderTierRewards> Tiers = [];
}

public sealed class LadderTierRewards
{
    public string Name = "";

    [JsonPropertyName("group_position")]
    public string TierGroup = "";

    /// <summary>The range of ranking points for this tier. The maximum is 0 if there is no upper limit.</summary>
    public int MinimumRankingPoints,
        MaximumRankingPoints;

    [JsonPropertyName("finance")]
    public int Money;

    [JsonPropertyName("mrp")]
    public int Reputation;
}

/// <summary>The teams in the manager's tier, best first.</summary>
public sealed class LadderLeaderboardData : ApiResponse
{
    [JsonPropertyName("leader_board_teams")]
    public List<Team> LeaderboardTeams = [];

    /// <summary>
    /// The rank of the first team in the list. In a large tier, the server only sends the teams ranked near the
    /// manager's.
    /// </summary>
    [JsonPropertyName("first_place")]
    public int FirstListedRank = 1;

    /// <summary>The number of places by which the manager's team climbed in its last match.</summary>
    [JsonPropertyName("change_in_rank")]
    public int PlacesClimbed;
}

public sealed class LadderMatchesData : ApiResponse
{
    public List<Match> PreviousMatches = [];
}
