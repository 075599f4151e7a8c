namespace Vantrel.Server;

/// <summary>
/// Lets managers move their clubs between the leagues of the lowest division, once a season and only in its first
/// rounds. The club takes the place of a computer manager's club: the lowest one in the new league's table.
/// </summary>
sealed class LeagueSwitches(World world)
{
    /// <summary>
    /// How strong the clubs of a league must be on average, compared with a club that wants to move there. In weaker
    /// leagues, it would win nearly every match.
    /// </summary>
    const float MinRelativeStrength = .85f;

    /// <summary>The reason why a club can't move to a league, or empty if it can.</summary>
    /// <param name="asker">The manager who has asked the club to swap places, if anybody has. To do another person a
    /// favour, a club can also move to a weak league.</param>
    public string WhyNotSwitch(Club club, ClubLeague league, Manager? asker = null)
    {
        if (league.Id == club.LeagueId)
            return "This is our league.";
        int? ownDivision = world.Leagues.Find(club.LeagueId)?.Division;
        if (ownDivision != Pyramid.Divisions || league.Division != Pyramid.Divisions)
            return $"Only Division {Format.Roman(Pyramid.Divisions)} clubs can change leagues.";
        if (league.RoundsPlayed >= LeaguePage.SwitchRounds)
            return $"You can only change leagues in the first {LeaguePage.SwitchRounds} rounds.";
        if (club.LastSwitchSeason == league.Season)
            return "We have already changed leagues this season.";
        bool movesForOthers = asker is { IsComputer: false } || HumanFriendsIn(league, club).Count > 0;
        if (world.IsHumanClub(club.Id) && !movesForOthers && IsTooWeakFor(club, league))
            return $"{league.Title} is too weak for us.";
        if (FindReplaceableClub(league) == null && FindLastManager(league) == null)
            return $"Everybody in {league.Title} has already changed leagues this season.";
        return "";
    }

    bool IsTooWeakFor(Club club, ClubLeague league) =>
        world.Pyramid.AverageStrengthOf(league) < MinRelativeStrength * Strength.OfBest(club, world).Total;

    /// <summary>The human friends of a club's manager whose clubs play in a league.</summary>
    List<Manager> HumanFriendsIn(ClubLeague league, Club club) =>
        world
            .Friendships.FriendsOf(world.Managers[club.ManagerId])
            .FindAll(friend => !friend.IsComputer && world.Clubs[friend.ClubId].LeagueId == league.Id);

    /// <summary>Describes what moving to a league would mean for a club.</summary>
    public string Explain(Club club, ClubLeague league)
    {
        if (FindReplaceableClub(league) is { } replaced)
            return Explain(club, replaced);
        return $"Every place in {league.Title} is taken. We would ask {FindLastManager(league)!.Name} to swap places with us.{DescribeLeftFriends(club)}";
    }

    /// <summary>Explains to a manager what would change if their club swapped places with another.</summary>
    public string Explain(Club club, Club other)
    {
        var ownLeague = world.Leagues[club.LeagueId];
        var otherLeague = world.Leagues[other.LeagueId];
        int ownPoints = ownLeague.StandingOf(club.Id).Points;
        int otherPoints = otherLeague.StandingOf(other.Id).Points;
        return $"We would take the place of {other.Name} in {otherLeague.Title}, with their {Quantity.Of(otherPoints, "point")}, "
            + $"and they would get our {ownPoints}. We can do this once a season.{DescribeLeftFriends(club)}";
    }

    /// <summary>
    /// Returns a sentence about the friends whom the manager would leave behind in the current league, or an empty
    /// string if there are none. One of them may have moved to this league just to join the manager.
    /// </summary>
    string DescribeLeftFriends(Club club)
    {
        var friends = HumanFriendsIn(world.Leagues[club.LeagueId], club);
        return friends.Count == 0
            ? ""
            : $" {Format.List(friends.ConvertAll(friend => friend.Name))} would stay behind.";
    }

    /// <summary>
    /// Moves a club to a league. If no computer manager's club can be replaced there, asks another manager to swap.
    /// </summary>
    /// <returns>The message for the manager.</returns>
    public string Switch(Club club, ClubLeague league)
    {
        Refusal.ThrowIf(WhyNotSwitch(club, league));
        if (FindReplaceableClub(league) is not { } replaced)
        {
            var asked = FindLastManager(league)!;
            world.LeagueSwapRequests.Ask(world.Managers[club.ManagerId], asked);
            return $"We've asked {asked.Name}.";
        }
        world.Clubs.Edit(club).LastSwitchSeason = league.Season;
        world.LeaguePlaces.Swap(club, replaced);
        return $"Welcome to {league.Title}!";
    }

    /// <summary>
    /// The manager of the lowest club in the table that hasn't changed leagues this season, or null if there is none.
    /// </summary>
    Manager? FindLastManager(ClubLeague league)
    {
        var clubs = league.Table.Select(standing => world.Clubs[standing.ClubId]);
        var last = clubs.LastOrDefault(club => club.LastSwitchSeason != league.Season);
        return last == null ? null : world.Managers[last.ManagerId];
    }

    Club? FindReplaceableClub(ClubLeague league) => world.LeaguePlaces.ReplaceableClubs(league).LastOrDefault();
}

sealed partial class World
{
    public LeagueSwitches LeagueSwitches => field ??= Component<LeagueSwitches>();
}
