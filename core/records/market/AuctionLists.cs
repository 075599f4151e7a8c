using System.Text.Json.Serialization;

namespace Vantrel.Core;

/// <summary>The players on sale, with the options for filtering them.</summary>
public sealed class AuctionListPage : ApiResponse
{
    [JsonPropertyName("is_fake_auction")]
    public bool IsFirstAuction;

    [JsonPropertyName("transfers")]
    public List<PlayerAuction> Auctions = [];
    public bool HasMorePlayers;
    public List<RegionData> Regions = [];

    [JsonPropertyName("transfer_filter_applied")]
    public bool IsFiltered;

    [JsonPropertyName("transfer_filter_criteria")]
    public TransferCriteria Criteria = new();
    public int RegionId;
    public List<string> PrimarySkillFilterLabels = [];

    [JsonPropertyName("player_characteristics_options")]
    public List<PlayerTrait> TraitOptions = [];
    public bool HidePlayerTraitsFilter;

    /// <summary>Whether the first auction is the assistant's recommendation.</summary>
    [JsonPropertyName("is_recommended_transfer_available")]
    public bool IsFirstRecommended;

    /// <summary>
    /// Says how many of the players found would get into the manager's team. Empty if those players are listed first
    /// anyway.
    /// </summary>
    [JsonPropertyName("helping")]
    public string HelpfulPlayersText = "";
}

/// <summary>The current state of an auction.</summary>
public sealed class AuctionUpdateData : ApiResponse
{
    [JsonPropertyName("transferred")]
    public bool IsOver;

    [JsonPropertyName("active_transfer")]
    public PlayerAuction Auction = new();

    [JsonPropertyName("active_auto_bid")]
    public AutoBid AutoBid = new();
}

/// <summary>The manager's own players, for comparison with those on sale.</summary>
public sealed class SquadToCompareData : ApiResponse
{
    [JsonPropertyName("players_data")]
    public List<Player> Players = [];
}

/// <summary>A search that a member has saved, with the players on sale that it finds.</summary>
public sealed class TransferGuruData : ApiResponse
{
    [JsonPropertyName("favorite_transfer_criteria")]
    public TransferCriteria Criteria = new();

    [JsonPropertyName("favorite_transfers")]
    public List<PlayerAuction> Auctions = [];
    public List<string> PrimarySkillFilterLabels = [];
}
