namespace Vantrel.Core;

/// <summary>Where a player could move to.</summary>
public sealed class PlayerRegionChangeData : ResponseDataModel
{
    public List<Country> Countries = [];

    /// <summary>In Glintcoins; -1: he may not move.</summary>
    public int CreditsRequired;
}
