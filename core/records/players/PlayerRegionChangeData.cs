namespace Vantrel.Core;

/// <summary>The regions to which a player can move, and the price.</summary>
public sealed class PlayerRegionChangeData : ResponseDataModel
{
    public List<Country> Countries = [];

    /// <summary>In Glintcoins; -1 if the player can't move.</summary>
    public int CreditsRequired;
}
