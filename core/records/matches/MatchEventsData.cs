namespace Vantrel.Core;

/// <summary>What has happened in a match since the server was asked last.</summary>
public sealed class MatchEventsData : ResponseDataModel
{
    public List<MatchEvent> Events = [];

    /// <summary>From where to ask on.</summary>
    public int LoadedTillTimestamp;
    public bool HasMatchEnded;
}
