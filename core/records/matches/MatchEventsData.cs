namespace Vantrel.Core;

/// <summary>The events of a match since the last request.</summary>
public sealed class MatchEventsData : ResponseDataModel
{
    public List<MatchEvent> Events = [];

    /// <summary>
    /// The position up to which events have been sent, from which the next request continues. The server in the game counts events, others use
    /// the time.
    /// </summary>
    public int LoadedTillTimestamp;
    public bool HasMatchEnded;
}

/// <summary>New events of a match, which the server sends without a request.</summary>
public sealed class MatchNews : RoomNews
{
    /// <summary>The number of events that were sent before these.</summary>
    public int From;
    public List<MatchEvent> Events = [];
    public bool HasEnded;

    /// <summary>The current scores, in the same format as on match cards.</summary>
    public string HomeTeamPerformance = "", HomeTeamOvers = "", AwayTeamPerformance = "", AwayTeamOvers = "";

    /// <summary>The latest balls, including those that were sent before: a match card may have been loaded between two messages.</summary>
    public List<string> RecentEvents = [];
}
