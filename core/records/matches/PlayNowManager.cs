using System.Text.Json.Serialization;

namespace Vantrel.Core;

/// <summary>A manager who is available for a match right now.</summary>
public sealed class PlayNowManager : ResponsePart
{
    public User User = new();

    [JsonPropertyName("has_credits")]
    public bool HasGlintcoins;

    /// <summary>The manager's message to possible opponents.</summary>
    public string PoolMessage = "";
    public int BattingStars,
        BowlingStars;
}

/// <summary>
/// The managers who are available for a match right now, and whether the signed-in manager is one of them.
/// </summary>
public sealed class PlayNowPage : ApiResponse
{
    /// <summary>The full range of the star filter. With these values, the filter excludes nobody.</summary>
    public const int MinStars = 15;
    public const int MaxStars = 100;

    [JsonPropertyName("pool_managers")]
    public List<PlayNowManager> Managers = [];
    public bool IsActiveInPool;

    /// <summary>The signed-in manager's own message to possible opponents.</summary>
    public string PoolMessage = "";
}

public sealed class PlayNowSearchResponse : ApiResponse
{
    public List<PlayNowManager> Results = [];
}
