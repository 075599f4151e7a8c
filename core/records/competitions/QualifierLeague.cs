using System.Text.Json.Serialization;

namespace Vantrel.Core;

/// <summary>The contents of a newcomers' league page.</summary>
public sealed class QualifierLeaguePage : ApiResponse
{
    public QualifierLeague League = new();

    /// <summary>-1 if the manager hasn't bookmarked the league.</summary>
    public int BookmarkId = -1;

    /// <summary>0 while a match is being played, below 0 if none is planned.</summary>
    [JsonPropertyName("time_left_for_next_league_match")]
    public int SecondsUntilNextMatch;

    [JsonPropertyName("time_left_to_end_qualifier_league")]
    public int SecondsUntilPromotion;

    /// <summary>The ID is -1 if there is none.</summary>
    [JsonPropertyName("currently_playing_match")]
    public Match NextLeagueMatch = new();

    [JsonPropertyName("chat_box_messages_data")]
    public List<ChatEntry> ChatMessages = [];

    [JsonPropertyName("promotion_pending_text")]
    public string NoMatchText = "";

    [JsonPropertyName("promotion_pending_time_left")]
    public int NoMatchTimeLeft = -1;
}

public sealed class QualifierLeague
{
    public int Id;
    public long StartTime,
        EndTime;

    /// <summary>Best team first.</summary>
    [JsonPropertyName("league_statuses")]
    public List<LeagueStanding> Table = [];
    public int ChatBoxId = -1;
    public AllStarTeam AllStarTeam = new();

    /// <summary>
    /// 1 for the qualifiers, which lead to Division VIII. Any other level is Division VIII, which leads to Division
    /// VII.
    /// </summary>
    public int LeagueLevel;

    [JsonPropertyName("finance_reward")]
    public int PromotionMoney;

    public string GetDisplayName() => LeagueLevel == 1 ? "Qualifiers" : "Division VIII";
}
