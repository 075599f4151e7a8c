using System.Text.Json.Serialization;

namespace Vantrel.Core;

/// <summary>The events of a match since the last request.</summary>
public sealed class MatchEventsData : ApiResponse
{
    public List<MatchEvent> Events = [];

    /// <summary>
    /// Sent with the next request, to get only later events. Servers other than the built-in one send a time instead of
    /// a count.
    /// </summary>
    [JsonPropertyName("loaded_till_timestamp")]
    public int LoadedEventCount;
    public bool HasMatchEnded;
}

/// <summary>New events of a match, sent by the server without a request.</summary>
public sealed class MatchNews : RoomNews
{
    /// <summary>The number of the match's events that were sent before <see cref="Events"/>.</summary>
    [JsonPropertyName("from")]
    public int FirstEventIndex;
    public List<MatchEvent> Events = [];
    public bool HasEnded;

    // the current scores, in the same format as on match cards
    [JsonPropertyName("home_team_performance")]
    public string HomeTeamScore = "";
    public string HomeTeamOvers = "";

    [JsonPropertyName("away_team_performance")]
    public string AwayTeamScore = "";
    public string AwayTeamOvers = "";

    /// <summary>
    /// The latest balls. Repeats some from earlier messages, for pages that have only just been opened.
    /// </summary>
    public List<string> RecentEvents = [];
}
