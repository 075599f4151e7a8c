namespace Vantrel.Core;

/// <summary>The contents of a newcomers' league page.</summary>
public sealed class QualificationLeaguePage : ResponseDataModel
{
    public QualifierLeague League = new();

    /// <summary>-1 if the manager hasn't bookmarked the league.</summary>
    public int BookmarkId = -1;

    /// <summary>In seconds; 0 while a match is being played, below 0 if none is planned.</summary>
    public int TimeLeftForNextLeagueMatch;

    /// <summary>Seconds until the best clubs are promoted.</summary>
    public int TimeLeftToEndQualifierLeague;

    /// <summary>The current or next match of the manager's club. Its ID is -1 if there is none.</summary>
    public Match CurrentlyPlayingMatch = new();
    public List<LeagueMessage> ChatBoxMessagesData = [];
    public string PromotionPendingText = "";
    public int PromotionPendingTimeLeft = -1;
}

public sealed class QualifierLeague
{
    public int Id;
    public long StartTime, EndTime;

    /// <summary>The table, best team first.</summary>
    public List<LeagueStatus> LeagueStatuses = [];
    public int ChatBoxId = -1;
    public AllStarTeam AllStarTeam = new();

    /// <summary>Level 1 leads to Division VIII, all others to Division VII.</summary>
    public int LeagueLevel;
    public int FinanceReward;

    public string DisplayName() => LeagueLevel == 1 ? "Qualifiers" : "Division VIII";
}
