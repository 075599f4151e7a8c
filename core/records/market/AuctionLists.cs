namespace Vantrel.Core;

/// <summary>The players on sale, with the options for filtering them.</summary>
public sealed class AuctionListPage : ResponseDataModel
{
    public bool IsFakeAuction;
    public List<Transfer> Transfers = [];
    public bool HasMorePlayers;
    public List<RegionData> Regions = [];
    public bool TransferFilterApplied;
    public FavoriteTransferCriteria TransferFilterCriteria = new();
    public int RegionId;
    public List<string> PrimarySkillFilterLabels = [];
    public List<SkillCharacteristics> PlayerCharacteristicsOptions = [];
    public bool HidePlayerTraitsFilter;

    /// <summary>Whether the first of the transfers is the assistant's recommendation.</summary>
    public bool IsRecommendedTransferAvailable;

    /// <summary>Says how many of the players found would get into the manager's team. Empty if those players are listed first anyway.</summary>
    public string Helping = "";
}

/// <summary>The current state of an auction.</summary>
public sealed class ActiveTransferData : ResponseDataModel
{
    /// <summary>Whether the auction is over.</summary>
    public bool Transferred;
    public Transfer ActiveTransfer = new();
    public AutoBid ActiveAutoBid = new();
}

/// <summary>The manager's own players, for comparison with those on sale.</summary>
public sealed class AuctionMySquadList : ResponseDataModel
{
    public List<Player> PlayersData = [];
}

/// <summary>A search that a member has saved, with the players on sale that it finds.</summary>
public sealed class TransferGuruData : ResponseDataModel
{
    public FavoriteTransferCriteria FavoriteTransferCriteria = new();
    public List<Transfer> FavoriteTransfers = [];
    public List<string> PrimarySkillFilterLabels = [];
}
