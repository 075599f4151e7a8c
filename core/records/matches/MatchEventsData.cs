using System.Text.Json.Serialization;

namespace Vantrel.Core;

/// <summary>The events of a match since the last request.</summary>
public sealed class MatchEventsData : ApiResponse
{
    public List<MatchEvent> Events = [];

    /// <summary>The position from which the next request continues. The built-in server counts events; other servers use the time.</summary>
    [JsonPropertyName("loaded_till_timestamp")] public int LoadedEventCount;
    public bool HasMatchEnded;
}

/// <summary>New events of a match, sent by the server without a request.</summary>
public sealed class MatchNews : RoomNews
{
    /// <summary>The number of the match's events that were sent before <see cref="Events"/>.</summary>
    [JsonPropertyName("from")] public int FirstEventIndex;
    public List<MatchEvent> Events = [];
    public bool HasEnded;

    /// <summary>The current scores, in the same format as on match cards.</summary>
    [JsonPropertyName("home_team_performance")] public string HomeTeamScore = "";
    public string HomeTeamOvers = "";
    [JsonPropertyName("away_team_performance")] public string AwayTeamScore = "";
    public string AwayTeamOvers = "";

    /// <summary>The latest balls, including those from earlier messages, because a match card may have been loaded after them.</summary>
    public List<string> RecentEvents = [];
}
