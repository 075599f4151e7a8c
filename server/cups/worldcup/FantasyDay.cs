namespace Vantrel.Server;

/// <summary>A match day of the world cup, for which managers put their elevens together.</summary>
sealed class FantasyDay : Entity
{
    public int CupId, Round;

    /// <summary>The world time until which elevens can be changed.</summary>
    public long StartsAt;
    public bool IsOver;
}

/// <summary>A manager's eleven for a match day.</summary>
sealed class FantasySquad : Entity
{
    public int DayId, ManagerId;
    public List<FantasyPick> Players = [];

    /// <summary>The player whose points count twice.</summary>
    public int CaptainId;

    /// <summary>The group in which the manager plays for Glintcoins, from 1, or 0 for none.</summary>
    public int Group;

    // the prizes that the eleven has won
    public int Glintcoins, Reputation;

    public int Points => PointsWith([]);

    /// <param name="now">The points that players have scored so far in matches that are being played, by player ID.</param>
    public int PointsWith(Dictionary<int, int> now) => Players.Sum(player => PointsOf(player, now));

    public int PointsOf(FantasyPick player, Dictionary<int, int> now) =>
        now.GetValueOrDefault(player.PlayerId, player.Points) * (player.PlayerId == CaptainId ? 2 : 1);
}

/// <summary>
/// A player in a manager's eleven, with name and role as they were when chosen: the player may have left the club or the game before the match.
/// </summary>
sealed class FantasyPick
{
    public int PlayerId;
    public string Name = "";
    public bool Bats;

    /// <summary>The player's own points once the match is over, not doubled for a captain.</summary>
    public int Points;
}

sealed partial class World
{
    public Table<FantasyDay> FantasyDays => field ??= Table<FantasyDay>();
    public Table<FantasySquad> FantasySquads => field ??= Table<FantasySquad>();

    /// <summary>The match days of a world cup, earliest first.</summary>
    public Index<int, FantasyDay> FantasyDaysOf => field ??= FantasyDays.IndexBy(day => day.CupId);
    public Index<int, FantasySquad> FantasySquadsOf => field ??= FantasySquads.IndexBy(squad => squad.DayId);
}
