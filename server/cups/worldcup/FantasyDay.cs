using System.Text.Json.Serialization;

namespace Vantrel.Server;

/// <summary>A world cup match day for which managers choose a fantasy eleven.</summary>
sealed class FantasyDay : Entity
{
    public int CupId,
        Round;

    /// <summary>When the match day begins, in world time. Elevens can be changed until then.</summary>
    public long StartsAt;
    public bool IsOver;
}

/// <summary>A manager's eleven for a match day.</summary>
sealed class FantasySquad : Entity
{
    public int DayId,
        ManagerId;
    public List<FantasyPick> Players = [];

    /// <summary>The player whose points count twice.</summary>
    public int CaptainId;

    /// <summary>The group in which the manager plays for Glintcoins, from 1, or 0 for none.</summary>
    public int Group;

    // the prizes that the eleven has won
    public int Glintcoins,
        Reputation;

    public int Points => PointsWith([]);

    /// <param name="livePoints">The points scored so far in matches that are in progress, by player ID.</param>
    public int PointsWith(Dictionary<int, int> livePoints) => Players.Sum(player => PointsOf(player, livePoints));

    public int PointsOf(FantasyPick player, Dictionary<int, int> livePoints)
    {
        int points = livePoints.GetValueOrDefault(player.PlayerId, player.Points);
        return player.PlayerId == CaptainId ? 2 * points : points;
    }
}

/// <summary>
/// A player in a manager's eleven. His name and role are stored as they were when he was chosen, because he may leave
/// the club or the game before the match.
/// </summary>
sealed class FantasyPick
{
    public int PlayerId;
    public string Name = "";

    [JsonPropertyName("Bats")]
    public bool IsBatsman;

    /// <summary>The player's points once his match is over. They aren't doubled for a captain.</summary>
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
