namespace Vantrel.Core;

/// <summary>A league of newcomers with what comes next in it, as its page shows it.</summary>
public sealed class QualificationLeaguePage : ResponseDataModel
{
    public QualifierLeague League = new();

    /// <summary>-1: the manager hasn't bookmarked the league.</summary>
    public int BookmarkId = -1;

    /// <summary>0 or -1: a match is being played.</summary>
    public int TimeLeftForNextLeagueMatch;

    /// <summary>Until the best go up.</summary>
    public int TimeLeftToEndQualifierLeague;

    /// <summary>The present or the next match of the manager's club; its id is -1 when there is none.</summary>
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
