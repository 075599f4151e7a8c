using System.Text.Json.Serialization;

namespace Vantrel.Core;

/// <summary>The current season's statistics for each player in a squad.</summary>
public sealed class SeasonFiguresData : ApiResponse
{
    [JsonPropertyName("player_stats")]
    public List<PlayerSeasonFigures> Players = [];
    public int SeasonId;
}

public sealed class PlayerSeasonFigures : ApiResponse
{
    [JsonPropertyName("id")]
    public int PlayerId;
    public int Wickets;

    [JsonPropertyName("econ")]
    public string Economy = "";
    public int Runs;

    [JsonPropertyName("avg")]
    public float Average;
}

/// <summary>The batting and bowling ranks of a squad's players in their league.</summary>
public sealed class LeagueRanksData : ApiResponse
{
    public List<PlayerLeagueRanks> PlayerRanks = [];
}
