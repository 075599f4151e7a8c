namespace Vantrel.Core;

/// <summary>Players on sale whom the manager wants to compare.</summary>
public sealed class AuctionPlayerCompareList : DataModel
{
    public List<AuctionPlayerCompareData> PlayersData = [];
}

public sealed class AuctionPlayerCompareData
{
    public Player Player = new();

    /// <summary>In seconds since 1970.</summary>
    public long PlayerAddedTime;
}
