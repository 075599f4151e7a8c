namespace Vantrel.Core;

/// <summary>What has happened in a match since the server was asked last.</summary>
public sealed class MatchEventsData : ResponseDataModel
{
    public List<MatchEvent> Events = [];

    /// <summary>So far they have been told, and from there one asks on: the server in the game counts events, others go by the time.</summary>
    public int LoadedTillTimestamp;
    public bool HasMatchEnded;
}

/// <summary>What has happened in a match since it was told of last.</summary>
public sealed class MatchNews : RoomNews
{
    /// <summary>So many events had been told before.</summary>
    public int From;
    public List<MatchEvent> Events = [];
    public bool HasEnded;

    /// <summary>How it stands, as the cards of matches say it.</summary>
    public string HomeTeamPerformance = "", HomeTeamOvers = "", AwayTeamPerformance = "", AwayTeamOvers = "";

    /// <summary>The last balls of all, told before or not: a card may have come between two news.</summary>
    public List<string> RecentEvents = [];
}
