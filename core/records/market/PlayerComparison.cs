using System.Text.Json.Serialization;

namespace Vantrel.Core;

/// <summary>Players on sale whom the manager wants to compare.</summary>
public sealed class PlayerComparison : ResponsePart
{
    [JsonPropertyName("players_data")]
    public List<PlayerToCompare> Players = [];
}

public sealed class PlayerToCompare
{
    public Player Player = new();

    /// <summary>In seconds since 1970.</summary>
    [JsonPropertyName("player_added_time")]
    public long AddedAt;
}
