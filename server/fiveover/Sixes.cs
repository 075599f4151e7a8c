namespace Vantrel.Server;

/// <summary>The six players that a club sends into five-over matches.</summary>
sealed class Sixes(World world)
{
    public const int Size = 6;
    const int Bowlers = 3;

    // nobody bowls twice running, or more than two of the five overs
    static readonly int[] overs = [0, 1, 2, 0, 1];

    /// <summary>Those whom the manager has chosen, as far as they are still there, and the best of the others. Batsmen come first.</summary>
    public List<Cricketer> Of(Club club)
    {
        var squad = club.PlayerIds.ConvertAll(id => world.Cricketers[id]);
        var chosen = world.Managers[club.ManagerId].FiveOvers.PlayerIds.Select(id => squad.Find(player => player.id == id)).OfType<Cricketer>();
        var best = squad.OrderByDescending(Ratings.Bowling).Take(Bowlers).Concat(squad.OrderByDescending(Ratings.Batting));
        return [.. chosen.Concat(best).Distinct().Take(Size).OrderByDescending(Ratings.Batting)];
    }

    /// <summary>Their stars added up.</summary>
    public Strength StarsOf(Club club)
    {
        var six = Of(club);
        return new(AppHelper.roundFloat(six.Sum(Ratings.Batting)), AppHelper.roundFloat(six.Sum(Ratings.Bowling)));
    }

    /// <summary>How a computer manager plays them.</summary>
    public static MatchOrder Order(IReadOnlyList<Player> six)
    {
        var bowlers = six.OrderByDescending(player => player.bowling_stars).Take(Bowlers).ToList();
        return new()
        {
            batting_positions = [.. six.Select((player, i) => BattingPosition.create(i + 1, player.id))],
            bowling_positions = [.. overs.Select((place, i) => BowlingPosition.create(i + 1, bowlers[place].id, null))],
            wicket_keeper_id = six.MaxBy(player => player.wicket_keeping_stars)!.id,
            captain_id = six[0].id,
        };
    }
}
