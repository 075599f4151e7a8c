namespace Vantrel.Core;

/// <summary>The values by which rankings can be filtered.</summary>
public sealed class RankingOptions : ResponseDataModel
{
    public List<IdValuePair> Divisions = [], PitchTypes = [], Regions = [];
}

public sealed class NearestTeamStatsData : ResponseDataModel
{
    public NearestTeamStats Results = new();
}

public sealed class TeamRankingStatsData : ResponseDataModel
{
    public NearestTeamStats TeamStats = new();
}

public sealed class DivisionStatsData : ResponseDataModel
{
    public List<DivisionStats> DivisionStats = [];
    public int UserLeagueId;
}

public sealed class PlayerRankingStatsData : ResponseDataModel
{
    public List<PlayerRankingStats> Players = [];
}

public sealed class TransferStatsData : ResponseDataModel
{
    public List<TransferStats> TransferStats = [];
}

public sealed class UserRankingStatsData : ResponseDataModel
{
    public List<UserRankingStats> UserStats = [];
}
