namespace Vantrel.Server;

/// <summary>A match day of the world cup, for which managers put their elevens together.</summary>
sealed class FantasyDay : Entity
{
    public int CupId, Round;

    /// <summary>On the world's clock. Until then elevens can be changed.</summary>
    public long StartsAt;
    public bool IsOver;
}

/// <summary>A manager's eleven of a match day.</summary>
sealed class FantasySquad : Entity
{
    public int DayId, ManagerId;
    public List<FantasyPick> Players = [];

    /// <summary>His points count twice.</summary>
    public int CaptainId;

    /// <summary>In which its manager plays for Glintcoins, from 1 on; 0: in none.</summary>
    public int Group;

    // what it has won
    public int Glintcoins, Reputation;

    public int Points => PointsWith([]);

    /// <param name="now">What players have scored until now in matches that are on.</param>
    public int PointsWith(Dictionary<int, int> now) => Players.Sum(player => PointsOf(player, now));

    public int PointsOf(FantasyPick player, Dictionary<int, int> now) =>
        now.GetValueOrDefault(player.PlayerId, player.Points) * (player.PlayerId == CaptainId ? 2 : 1);
}

/// <summary>One of a manager's eleven, as he was when he was chosen: by the time of his match he may have left his club, or the game.</summary>
sealed class FantasyPick
{
    public int PlayerId;
    public string Name = "";
    public bool Bats;

    /// <summary>What he has scored himself, once his match is over.</summary>
    public int Points;
}

sealed partial class World
{
    public Table<FantasyDay> FantasyDays => field ??= Table<FantasyDay>();
    public Table<FantasySquad> FantasySquads => field ??= Table<FantasySquad>();

    /// <summary>Those of a world cup, the first one first.</summary>
    public Index<int, FantasyDay> FantasyDaysOf => field ??= FantasyDays.By(day => day.CupId);
    public Index<int, FantasySquad> FantasySquadsOf => field ??= FantasySquads.By(squad => squad.DayId);
}
