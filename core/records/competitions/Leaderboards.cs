using System.Text.Json.Serialization;

namespace Vantrel.Core;

/// <summary>The best clubs, and the rank of the manager's own club (0 if it is unranked).</summary>
public sealed class ClubLeaderboardData : ApiResponse
{
    [JsonPropertyName("best_users_data")]
    public List<User> Leaders = [];

    [JsonPropertyName("current_user_global_rank")]
    public int UserRank;
}

public sealed class NetWorthLeaderboardData : ApiResponse
{
    [JsonPropertyName("networth_leaderboard")]
    public List<User> Leaders = [];

    [JsonPropertyName("current_user_networth_rank")]
    public int UserRank;
}

public sealed class AllianceLeaderboardData : ApiResponse
{
    [JsonPropertyName("alliance_leaderboard")]
    public List<Alliance> Leaders = [];
    public int UserAllianceRank;
}
