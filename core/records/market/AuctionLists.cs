namespace Vantrel.Core;

/// <summary>The players on sale, with what they can be looked for by.</summary>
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

    /// <summary>The first one is the assistant's tip.</summary>
    public bool IsRecommendedTransferAvailable;

    /// <summary>How many of all who were found would play for the manager, in words. Empty: they stand on top.</summary>
    public string Helping = "";
}

/// <summary>How an auction stands now.</summary>
public sealed class ActiveTransferData : ResponseDataModel
{
    /// <summary>It is over.</summary>
    public bool Transferred;
    public Transfer ActiveTransfer = new();
    public AutoBid ActiveAutoBid = new();
}

/// <summary>The manager's own players, beside the market.</summary>
public sealed class AuctionMySquadList : ResponseDataModel
{
    public List<Player> PlayersData = [];
}

/// <summary>One of the searches that a member keeps, and who is on sale for it.</summary>
public sealed class TransferGuruData : ResponseDataModel
{
    public FavoriteTransferCriteria FavoriteTransferCriteria = new();
    public List<Transfer> FavoriteTransfers = [];
    public List<string> PrimarySkillFilterLabels = [];
}
