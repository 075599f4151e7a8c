namespace Vantrel.Core;

/// <summary>All matches of the world cup that are planned or played, the latest first.</summary>
public sealed class WorldCupMatchesData : ResponseDataModel
{
    public List<Match> MatchesList = [];

    /// <summary>Empty until the groups are over.</summary>
    public RewardedTournamentStructure Knockouts = new();

    /// <summary>Who has won it, or who holds it.</summary>
    public Team Holder = new();

    /// <summary>What comes next: "The semi-finals begin in".</summary>
    public string Stage = "";
    public int TimeLeft;
}

public sealed class WorldCupGroupsData : ResponseDataModel
{
    public List<WorldCupGroup> GroupsData = [];
}
