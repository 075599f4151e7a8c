using System.Text.Json.Serialization;

namespace Vantrel.Core;

/// <summary>
/// The contents of a player's page: his career, and what the club can do with him. Some responses fill in only some of
/// the fields.
/// </summary>
public sealed class PlayerProfileData : ApiResponse
{
    public Team Team = new();
    public Player Player = new();

    /// <summary>The auction in which the player is on sale; its ID is 0 if there is none.</summary>
    [JsonPropertyName("active_transfer")]
    public PlayerAuction Auction = new();

    /// <summary>The manager's squad if the player belongs to it; otherwise empty.</summary>
    [JsonPropertyName("players")]
    public List<Player> Squad = [];

    [JsonPropertyName("player_statistics_options")]
    public List<PlayerFiguresOption> FiguresOptions = [];

    [JsonPropertyName("statistics")]
    public PlayerFigures Figures = new();
    public List<PlayerTransfer> Transfers = [];

    [JsonPropertyName("logs")]
    public List<PlayerLevelLog> LevelLogs = [];

    [JsonPropertyName("pending_auto_bid_for_user")]
    public AutoBid PendingAutoBid = new();

    [JsonPropertyName("active_auto_bid")]
    public AutoBid AutoBid = new();

    /// <summary>Whether the manager may try automatic bidding for this player without being a member.</summary>
    [JsonPropertyName("can_use_trial_corvy_feature_auto_bid")]
    public bool CanTryAutoBid;
    public bool CanBeRenamed;

    [JsonPropertyName("agent_fee_msg_72")]
    public string AgentFeeFor72Hours = "";

    [JsonPropertyName("agent_fee_msg_48")]
    public string AgentFeeFor48Hours = "";

    [JsonPropertyName("agent_fee_msg_24")]
    public string AgentFeeFor24Hours = "";

    /// <summary>The ID of the manager's bookmark for the player, or -1 if there is none.</summary>
    public int BookmarkId;

    [JsonPropertyName("default_duration_hrs")]
    public string DefaultAuctionHours = "";

    [JsonPropertyName("duration_hrs_options")]
    public List<IntKeyValuePair> AuctionHoursOptions = [];

    [JsonPropertyName("count_of_players_sold")]
    public int SoldPlayerCount;

    [JsonPropertyName("show_players_sold_count")]
    public bool ShowSoldPlayerCount;

    // empty if the club can sell or fire the player
    [JsonPropertyName("cannot_sell_msg")]
    public string WhyNotSell = "";

    [JsonPropertyName("cannot_fire_msg")]
    public string WhyNotFire = "";

    /// <summary>The price that clubs currently pay for the player, or 0 if it isn't below his full value.</summary>
    public long LowerPrice;
    public string WhyLowerPrice = "";

    /// <summary>Which of the manager's friends can't bid for the player, and why; empty if all of them can.</summary>
    public string WhoCantBuy = "";

    [JsonPropertyName("rename_credits_cost")]
    public int GlintcoinsToRename;

    /// <summary>A note to show the manager before the player is renamed.</summary>
    [JsonPropertyName("rename_credits_customary_message")]
    public string RenameNote = "";

    /// <summary>
    /// The number of seconds left to rename a new player, for the countdown on his page. 0 if he has been renamed
    /// already, even if he can be renamed again.
    /// </summary>
    public int TimeLeftForPlayerRename;

    [JsonPropertyName("show_report_cheating_button")]
    public bool CanReportCheating;

    [JsonPropertyName("show_region_change_button")]
    public bool CanChangeRegion;
    public bool CanUseTimeMachine;

    // each skill has the same index in both lists
    [JsonPropertyName("sorted_skill_to_be_displayed")]
    public List<string> TimeMachineSkillKeys = [];

    [JsonPropertyName("sorted_skill_to_be_displayed_for_drop_down")]
    public List<string> TimeMachineSkillNames = [];
}
