using System.Text.Json.Serialization;

namespace Vantrel.Core;

/// <summary>The contents of the pool page, where the manager looks for an opponent for a five-over match.</summary>
public sealed class FiveOverPoolPage : ApiResponse
{
    public string UserType = "";
    public bool IsAllowed,
        IsCurrentlyInThePool,
        IsEligibleToUnlock;

    [JsonPropertyName("feature_expired")]
    public bool IsExpired;
    public bool HasPendingRewardsToBeCollected,
        IsFeatureStopped;

    [JsonPropertyName("is_unity_tutorial_b")]
    public bool IsTutorialB;

    [JsonPropertyName("has_won_previous_f5_match")]
    public bool HasWonPreviousMatch;
    public bool IsFirstDayAfterSignup,
        CanWatchRewardedVideo;
    public Match Match = new();

    [JsonPropertyName("f5_pool_quest_data")]
    public PoolGoalProgress MatchGoal = new();

    /// <summary>-1 if there is none.</summary>
    [JsonPropertyName("reward_level")]
    public int NextMegaRewardIndex = -1;
    public int OwnTeamBattingStars,
        OwnTeamBowlingStars;

    [JsonPropertyName("current_user_rank")]
    public int UserRank;

    [JsonPropertyName("reward_text")]
    public string MegaRewardText = "";

    [JsonPropertyName("reward_image_url")]
    public string MegaRewardImageUrl = "";
    public string UnlockedReason = "";

    [JsonPropertyName("time_left_to_reset")]
    public int SecondsUntilReset;

    /// <summary>0 if the players have rested, -1 while a match is being played.</summary>
    [JsonPropertyName("time_left_for_next_match")]
    public int SecondsUntilNextMatch;
    public string OwnCountryName = "";
    public string ProfilePictureUrl = "";

    [JsonPropertyName("feature_availability_time_left")]
    public int SecondsUntilOpen;
    public int MegaRewardLevel;

    [JsonPropertyName("mrp_to_be_received")]
    public int PrizeReputation;

    [JsonPropertyName("finance_to_be_received")]
    public int PrizeMoney;
    public bool ShowWorldTourButton,
        GoToNewMatchPage;
}

/// <summary>The manager's progress towards the daily goal in five-over matches, as shown on the pool's page.</summary>
public sealed class PoolGoalProgress : ApiResponse
{
    [JsonPropertyName("show_quest_for_user")]
    public bool ShowGoal = true;

    [JsonPropertyName("has_a_live_quest")]
    public bool HasGoal;
    public bool ShowBar,
        ShowCounter;

    [JsonPropertyName("mini_description")]
    public string Name = "";
    public string Description = "";
    public string QuestComingSoon = "";

    [JsonPropertyName("upcoming_mini_description")]
    public string? NextGoalName;

    /// <summary>-1 if there is no goal.</summary>
    [JsonPropertyName("total_quest_value")]
    public int RequiredProgress = -1;

    [JsonPropertyName("time_left")]
    public int SecondsUntilNextGoal;

    [JsonPropertyName("current_quest_counter_value")]
    public int CurrentProgress;

    [JsonPropertyName("quest_glintcoins")]
    public int GlintcoinsReward;

    [JsonPropertyName("quest_rewards")]
    public long MoneyReward;

    [JsonPropertyName("fill_percent")]
    public float FillFraction;
}

/// <summary>
/// The state of the search for an opponent. The response's status is one of the constants in this class.
/// </summary>
public sealed class PoolSearchState : ApiResponse
{
    public const string Pending = "REQUEST_PENDING";
    public const string Created = "REQUEST_MATCH_CREATED";
    public const string Cancelled = "REQUEST_CANCELLED";

    [JsonPropertyName("f5_pool_request_id")]
    public int RequestId;
    public int MatchId;

    /// <summary>Whether the match begins at once, without a search.</summary>
    [JsonPropertyName("go_to_captain_mode_f5_simulation")]
    public bool StartsImmediately;
}
