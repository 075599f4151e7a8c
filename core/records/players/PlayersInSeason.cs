namespace Vantrel.Core;

/// <summary>The figures of a squad's players in the current season.</summary>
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

/// <summary>The batting and bowling ranks of a squad's players in their league.</summary>
public sealed class PlayerRankData : ResponseDataModel
{
    public List<RankData> PlayerRanks = [];
}
