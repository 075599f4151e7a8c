using System.Text.Json.Serialization;

namespace Vantrel.Core;

/// <summary>A manager level and what it unlocks.</summary>
public sealed class ManagerLevel
{
    public int Number;
    public string Name = "";

    [JsonPropertyName("points")]
    public int RequiredReputation;

    public List<ManagerLevelFeature> Features = [];
}

public sealed class ManagerLevelFeature
{
    public string Title = "";
    public string Description = "";
}

public sealed class ManagerNextLevelData
{
    public List<ManagerLevelFeature> Features = [];
}

/// <summary>Points gained or lost by a manager or an alliance.</summary>
public sealed class PointsLogEntry
{
    public int Id;
    public int Points;
    public string Description = "";

    [JsonPropertyName("activity_time_string")]
    public string DateText = "";

    public string GetPointsString() => (Points > 0 ? "+" : "") + Format.Number(Points);

    public string GetPointsColor() => Points < 0 ? "#D0531AFF" : "#119200FF";
}

public sealed class PointsLogEntries
{
    [JsonPropertyName("logs")]
    public List<PointsLogEntry> Entries = [];
}

/// <summary>A friend's request for points towards their next level.</summary>
public sealed class PointsDonationRequest : ApiResponse
{
    public int Id;
    public User User = new();
    public int DonationPoints;
    public string NextLevelName = "";

    /// <summary>Why the signed-in manager can't give the points, or empty if they can.</summary>
    [JsonPropertyName("cannot_give_reason")]
    public string WhyNotGive = "";
}
