namespace Vantrel.Server;

/// <summary>The six players that a club sends into five-over matches.</summary>
sealed class Sixes(World world)
{
    public const int Size = 6;
    const int Bowlers = 3, Overs = 5;

    // nobody bowls twice running, or more than two overs
    static readonly int[] plan = [0, 1, 2, 0, 1];

    /// <summary>Those whom the manager has chosen, as far as they are still there, and the best of the others.</summary>
    public List<Player> Of(Club club)
    {
        var squad = world.SquadOf(club);
        var chosen = world.Managers[club.ManagerId].FiveOvers.PlayerIds
            .Select(id => squad.Find(player => player.id == id)).OfType<Player>().ToList();
        var best = squad.OrderByDescending(player => player.bowling_stars).Take(Bowlers)
            .Concat(squad.OrderByDescending(player => player.batting_stars));
        return [.. chosen.Concat(best).Distinct().Take(Size).OrderByDescending(player => player.batting_stars)];
    }

    /// <summary>What the six can do, as a mean of stars.</summary>
    public static (float Batting, float Bowling) Stars(IReadOnlyCollection<Player> six) => (
        AppHelper.roundFloat(six.Average(player => player.batting_stars)),
        AppHelper.roundFloat(six.OrderByDescending(player => player.bowling_stars).Take(Bowlers).Average(player => player.bowling_stars)));

    /// <summary>How a computer manager plays them.</summary>
    public static MatchOrder Order(IReadOnlyList<Player> six)
    {
        var bowlers = six.OrderByDescending(player => player.bowling_stars).Take(Bowlers).ToList();
        return new()
        {
            batting_positions = [.. six.Select((player, i) => BattingPosition.create(i + 1, player.id))],
            bowling_positions = [.. plan.Take(Overs).Select((place, i) => BowlingPosition.create(i + 1, bowlers[place].id, null))],
        };
    }
}
