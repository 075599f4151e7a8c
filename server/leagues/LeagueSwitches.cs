namespace Vantrel.Server;

/// <summary>
/// Lets managers move their clubs between the leagues of the lowest division, once a season and only in its first
/// rounds. The club takes the place of a computer manager's club: the lowest one in the new league's table.
/// </summary>
sealed class LeagueSwitches(World world)
{
    /// <summary>The reason why a club can't move to a league, or empty if it can.</summary>
    public string WhyNotSwitch(Club club, ClubLeague league) =>
        league.Id == club.LeagueId ? "This is our league."
        : world.Leagues.Find(club.LeagueId) is not { Division: Pyramid.Divisions }
        || league.Division != Pyramid.Divisions
            ? $"Only Division {Format.Roman(Pyramid.Divisions)} clubs can change leagues."
        : league.RoundsPlayed >= LeaguePage.SwitchRounds
            ? $"You can only change leagues in the first {LeaguePage.SwitchRounds} rounds."
        : club.LastSwitchSeason == league.Season ? "We have already changed leagues this season."
        : FindReplaceableClub(league) == null && FindLastManager(league) == null
            ? $"Everybody in {league.Title} has already changed leagues this season."
        : "";

    /// <summary>Describes what moving to a league would mean for a club.</summary>
    public string Explain(Club club, ClubLeague league) =>
        FindReplaceableClub(league) is { } leaving
            ? Explain(club, leaving)
            : $"Every place in {league.Title} is taken. We would ask {FindLastManager(league)!.Name} to swap places with us.{DescribeLeftFriends(club)}";

    /// <summary>Explains to a manager what would change if their club swapped places with another.</summary>
    public string Explain(Club club, Club other)
    {
        var own = world.Leagues[club.LeagueId];
        var theirs = world.Leagues[other.LeagueId];
        return $"We would take the place of {other.Name} in {theirs.Title}, with their {Quantity.Of(theirs.StandingOf(other.Id).Points, "point")}, "
            + $"and they would get our {own.StandingOf(club.Id).Points}. We can do this once a season.{DescribeLeftFriends(club)}";
    }

    /// <summary>
    /// Returns a sentence about the friends whom the manager would leave behind in the current league, or an empty
    /// string if there are none. One of them may have moved to this league just to join the manager.
    /// </summary>
    string DescribeLeftFriends(Club club)
    {
        var friends = world
            .Friendships.Of(world.Managers[club.ManagerId])
            .FindAll(friend => !friend.IsComputer && world.Clubs[friend.ClubId].LeagueId == club.LeagueId);
        return friends.Count == 0
            ? ""
            : $" {Format.List(friends.ConvertAll(friend => friend.Name))} would stay behind.";
    }

    /// <returns>The message for the manager.</returns>
    public string Switch(Club club, ClubLeague league)
    {
        Refusal.ThrowIf(WhyNotSwitch(club, league));
        if (FindReplaceableClub(league) is not { } leaving)
        {
            var asked = FindLastManager(league)!;
            world.LeagueSwapRequests.Ask(world.Managers[club.ManagerId], asked);
            return $"We've asked {asked.Name}.";
        }
        world.Clubs.Edit(club).LastSwitchSeason = league.Season;
        world.LeaguePlaces.Swap(club, leaving);
        return $"Welcome to {league.Title}!";
    }

    /// <summary>
    /// The manager of the lowest club in the table that hasn't changed leagues this season, or null if there is none.
    /// </summary>
    Manager? FindLastManager(ClubLeague league) =>
        league
            .Table.Select(standing => world.Clubs[standing.ClubId])
            .LastOrDefault(club => club.LastSwitchSeason != league.Season)
            is { } last
            ? world.Managers[last.ManagerId]
            : null;

    Club? FindReplaceableClub(ClubLeague league) => world.LeaguePlaces.ReplaceableClubs(league).LastOrDefault();
}

sealed partial class World
{
    public LeagueSwitches LeagueSwitches => field ??= Component<LeagueSwitches>();
}
