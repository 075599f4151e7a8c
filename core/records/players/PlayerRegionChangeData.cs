using System.Text.Json.Serialization;

namespace Vantrel.Core;

/// <summary>The regions to which a player can move, and the price.</summary>
public sealed class PlayerRegionChangeData : ApiResponse
{
    public List<Country> Countries = [];

    /// <summary>The price of moving the player to another region, or -1 if he can't move.</summary>
    [JsonPropertyName("credits_required")]
    public int GlintcoinsRequired;
}
