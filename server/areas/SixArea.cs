/*
 * Shows and stores a manager's choice for five-over matches. Squad marks the current choice among
 * all players of the club, and Save replaces it as a whole once the new one has passed its checks.
 */
namespace Vantrel.Server;

/// <summary>The six players whom a manager sends into five-over matches.</summary>
sealed class SixArea : Area
{
    public SixArea(World world) : base(world)
    {
        On(ApiHelper.f5SetOrder, Squad);
        On(ApiHelper.saveF5Order, Save);
    }

    /// <summary>Those who play come first, and then the best.</summary>
    F5SetOrderData Squad(Manager manager)
    {
        var club = world.Clubs[manager.ClubId];
        var six = world.Sixes.Of(club).ConvertAll(player => player.id);
        var squad = world.SquadOf(club);
        // The flag is set on every player, also to false, because the sorting below relies on it.
        foreach (var player in squad) player.is_selected = six.Contains(player.id);
        return new() { players_data = [.. squad.OrderByDescending(player => player.is_selected).ThenByDescending(player => player.stars)] };
    }

    _ResponseDataModel Save(Manager manager)
    {
        // Duplicates are dropped before counting, so naming one player twice leaves too few and is
        // refused.
        var chosen = call.Form.Group("players_data").Values.Select(Fields.NumberIn).Distinct().ToList();
        if (chosen.Count != Sixes.Size) throw new Refusal($"Please select {Sixes.Size} players!");
        if (chosen.Exists(id => !world.Clubs[manager.ClubId].PlayerIds.Contains(id))) throw new Refusal("One of them doesn't play for you any more.");
        world.Managers.Change(manager).FiveOvers.PlayerIds = chosen;
        return new();
    }
}
