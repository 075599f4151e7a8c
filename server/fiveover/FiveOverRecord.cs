namespace Vantrel.Server;

/// <summary>What a manager has done in five-over matches, and whom he sends into them.</summary>
sealed class FiveOverRecord
{
    /// <summary>Empty until he has chosen his six.</summary>
    public List<int> PlayerIds = [];

    public int Matches, Wins;

    /// <summary>The season for which the rewards below count.</summary>
    public int Season;
    public int MoneyOfSeason, ReputationOfSeason;
}
