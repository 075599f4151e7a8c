/*
 * Shapes of the server's answers about rankings, filled from JSON and without logic of their own.
 * The members are fields, which System.Text.Json skips unless its options include them.
 * JsonPropertyName gives the key where it differs from the member's name.
 */
using System.Text.Json.Serialization;

namespace Vantrel.Core;

/// <summary>The values by which rankings can be filtered.</summary>
public sealed class RankingOptions : ApiResponse
{
    public List<NamedId> Divisions = [];
    public List<NamedId> PitchTypes = [];
    public List<NamedId> Regions = [];
}

public sealed class NearestClubsData : ApiResponse
{
    [JsonPropertyName("results")]
    public ClubRanking Ranking = new();
}

/// <summary>
/// Carries the same ClubRanking as NearestClubsData, but under the key team_stats instead of
/// results.
/// </summary>
public sealed class ClubRankingData : ApiResponse
{
    [JsonPropertyName("team_stats")]
    public ClubRanking Ranking = new();
}

public sealed class LeagueRankingData : ApiResponse
{
    [JsonPropertyName("division_stats")]
    public List<RankedLeague> Leagues = [];
    public int UserLeagueId;
}

public sealed class PlayerRankingData : ApiResponse
{
    public List<RankedPlayer> Players = [];
}

public sealed class TransferStatsData : ApiResponse
{
    public List<TransferStats> TransferStats = [];
}

public sealed class ManagerRankingData : ApiResponse
{
    [JsonPropertyName("user_stats")]
    public List<RankedManager> Managers = [];
}
