namespace Vantrel.Core;

/// <summary>The best clubs, and the rank of the manager's own club, or 0 if it has none.</summary>
public sealed class CentralisedLeaderboardBestTeamData : ResponseDataModel
{
    public List<User> BestUsersData = [];
    public int CurrentUserGlobalRank;
}

public sealed class CentralisedLeaderboardNetworthData : ResponseDataModel
{
    public List<User> NetworthLeaderboard = [];
    public int CurrentUserNetworthRank;
}

public sealed class CentralisedLeaderboardAllianceData : ResponseDataModel
{
    public List<Alliance> AllianceLeaderboard = [];
    public int UserAllianceRank;
}
