namespace Vantrel.Server;

/// <summary>
/// Moves clubs between leagues. A club that takes another's place also takes over its points and its future matches.
/// </summary>
sealed class LeaguePlaces(World world)
{
    /// <summary>
    /// The computer managers' clubs whose places can be given to others. Clubs in the playoffs keep their places.
    /// </summary>
    public List<Club> ReplaceableClubs(ClubLeague league)
    {
        bool havePlayoffsBegun = league.RoundsPlayed >= league.Rounds;
        return
        [
            .. league
                .Table.Skip(havePlayoffsBegun ? Playoffs.ClubCount : 0)
                .Select(standing => world.Clubs[standing.ClubId])
                .Where(club => !world.IsHumanClub(club.Id)),
        ];
    }

    /// <summary>Gives a club the place of another. The replaced club is in no league afterwards.</summary>
    public void Replace(Club leaving, Club entering)
    {
        GivePlace(world.Leagues[leaving.LeagueId], leaving, entering);
        world.Clubs.Edit(leaving).LeagueId = 0;
    }

    /// <summary>
    /// Swaps two clubs of different leagues during a season. Notifies the other managers in both leagues, as they may
    /// have prepared to play the club that has left.
    /// </summary>
    public void Swap(Club one, Club other)
    {
        // what the managers have prepared for their next matches counts for the next ones in their new leagues
        var preparedMatches = new[] { one, other }
            .Where(club => world.IsHumanClub(club.Id))
            .Select(club => world.Managers[club.ManagerId])
            .Select(manager => (manager, world.Preparations.NextMatchOf(manager)))
            .ToList();
        SwapSilently(one, other);
        foreach (var (manager, match) in preparedMatches)
            world.Preparations.OnLeagueChanged(manager, match);
        NotifyRivals(formerClub: one, newClub: other);
        NotifyRivals(formerClub: other, newClub: one);
    }

    /// <summary>
    /// Swaps two clubs of different leagues without notifying anybody. Used between seasons, when all leagues change
    /// anyway.
    /// </summary>
    public void SwapSilently(Club one, Club other)
    {
        var leagueOfOne = world.Leagues[one.LeagueId];
        var leagueOfOther = world.Leagues[other.LeagueId];
        GivePlace(leagueOfOne, leaving: one, entering: other);
        GivePlace(leagueOfOther, leaving: other, entering: one);
    }

    void NotifyRivals(Club formerClub, Club newClub)
    {
        foreach (var standing in world.Leagues[newClub.LeagueId].Table)
            if (standing.ClubId != newClub.Id && world.IsHumanClub(standing.ClubId))
                world.Notices.Add(
                    world.ManagerOf(standing.ClubId),
                    $"{newClub.Name} have replaced {formerClub.Name} in our league.",
                    PageNames.League
                );
    }

    /// <summary>Gives a club another's row in the table, and the other's future matches.</summary>
    void GivePlace(ClubLeague league, Club leaving, Club entering)
    {
        var standing = world.Leagues.Edit(league).StandingOf(leaving.Id);
        standing.ClubId = entering.Id;
        standing.FormerClubId = leaving.Id;
        var futureMatches = world
            .MatchesOf(leaving.Id)
            .FindAll(match => match.LeagueId == league.Id && match.Status == MatchStatus.Future);
        foreach (var match in futureMatches)
        {
            world.Matches.Edit(match);
            if (match.HomeId == leaving.Id)
                match.HomeId = entering.Id;
            else
                match.AwayId = entering.Id;
        }
        world.Clubs.Edit(entering).LeagueId = league.Id;
        MakeCrestsUnique(league, entering);
    }

    /// <summary>
    /// Makes sure that no two clubs of a league have the same crest, by giving new ones to clubs of computer managers.
    /// If <paramref name="latest"/> shares a crest with another of these clubs, <paramref name="latest"/> gets the new
    /// one.
    /// </summary>
    public void MakeCrestsUnique(ClubLeague league, Club? latest = null)
    {
        var clubs = league
            .Table.Select(standing => world.Clubs[standing.ClubId])
            .OrderByDescending(club => world.IsHumanClub(club.Id))
            .ThenBy(club => club == latest)
            .ToList();
        var takenCrests = new HashSet<string>();
        foreach (var club in clubs)
        {
            bool isUnique = takenCrests.Add(club.Logo);
            if (!isUnique && !world.IsHumanClub(club.Id))
                world.Clubs.Edit(club).Logo = world.ComputerClubs.PickCrest(league);
        }
    }
}

sealed partial class World
{
    public LeaguePlaces LeaguePlaces => field ??= Component<LeaguePlaces>();
}
