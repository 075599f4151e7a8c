namespace Vantrel.Core;

/// <summary>What the players of a squad have done this season.</summary>
public sealed class PlayerStatsData : ResponseDataModel
{
    public List<PlayerStatsDetailsData> PlayerStats = [];
    public int SeasonId;
}

public sealed class PlayerStatsDetailsData : ResponseDataModel
{
    public int Id;
    public int Wickets;
    public string Econ = "";
    public int Runs;
    public float Avg;
}

/// <summary>The places of a squad's players among the best of their league.</summary>
public sealed class PlayerRankData : ResponseDataModel
{
    public List<RankData> PlayerRanks = [];
}
