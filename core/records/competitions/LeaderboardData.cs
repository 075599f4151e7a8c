using System.Text.Json.Serialization;

namespace Vantrel.Core;

/// <summary>A ranking: the leaders, and the managers ranked near the signed-in manager.</summary>
public sealed class LeaderboardData : ApiResponse
{
    [JsonPropertyName("leaderboard")]
    public List<LeaderboardEntry> Leaders = [];

    [JsonPropertyName("members_close")]
    public List<LeaderboardEntry> Neighbours = [];

    [JsonPropertyName("current_user_rank")]
    public int UserRank;

    /// <summary>The manager's rank before the last match, or -1 if the match hasn't improved it.</summary>
    [JsonPropertyName("old_user_rank")]
    public int PreviousUserRank = -1;

    [JsonPropertyName("old_member_close")]
    public List<LeaderboardEntry> PreviousNeighbours = [];
    public string LeaderboardTitle = "";
}

/// <summary>A manager's row in a ranking. Each ranking sets only the statistics that it shows.</summary>
public sealed class LeaderboardEntry
{
    public User User = new();

    [JsonPropertyName("networth")]
    public long NetWorth;

    [JsonPropertyName("change")]
    public int NetWorthChange;
    public int Points;

    [JsonPropertyName("rating")]
    public int Wins;
}
