namespace Vantrel.Server;

/// <summary>Moves clubs between leagues. With the place of another club, a club gets its points and its future matches.</summary>
sealed class LeaguePlaces(World world)
{
    /// <summary>The clubs of computer managers whose places can be given to others. Those in the playoffs keep theirs.</summary>
    public List<Club> ReplaceableClubs(ClubLeague league) =>
    [
        .. league.Table.Skip(league.RoundsPlayed < league.Rounds ? 0 : Playoffs.ClubCount).Select(standing => world.Clubs[standing.ClubId])
            .Where(club => !world.IsHumanClub(club.Id)),
    ];

    /// <summary>Puts a club in the place of another, which is in no league afterwards.</summary>
    public void Replace(Club leaves, Club enters)
    {
        GivePlace(world.Leagues[leaves.LeagueId], leaves, enters);
        world.Clubs.Edit(leaves).LeagueId = 0;
    }

    /// <summary>
    /// Swaps two clubs of different leagues during a season. The other managers there are notified, as they may have prepared to play the club that has
    /// left.
    /// </summary>
    public void Swap(Club a, Club b)
    {
        var preparing = new[] { a, b }.Where(club => world.IsHumanClub(club.Id)).Select(club => world.Managers[club.ManagerId])
            .Select(manager => (manager, world.Preparations.NextMatchOf(manager))).ToList();
        SwapSilently(a, b);
        foreach (var (manager, match) in preparing) world.Preparations.OnLeagueChanged(manager, match);
        NotifyRivals(a, b);
        NotifyRivals(b, a);
    }

    /// <summary>Swaps two clubs of different leagues without notifying anybody. Between seasons that is enough, as everybody's league is new.</summary>
    public void SwapSilently(Club a, Club b)
    {
        var (leagueOfA, leagueOfB) = (world.Leagues[a.LeagueId], world.Leagues[b.LeagueId]);
        GivePlace(leagueOfA, a, b);
        GivePlace(leagueOfB, b, a);
    }

    /// <summary>Notifies the people in a league of a swap, as they may have prepared to play the club that has left.</summary>
    void NotifyRivals(Club left, Club came)
    {
        foreach (int id in world.Leagues[came.LeagueId].Table.Select(standing => standing.ClubId).Where(id => id != came.Id && world.IsHumanClub(id)))
            world.Notices.Add(world.ManagerOf(id), $"{came.Name} play in our league now, in the place of {left.Name}.", PageNames.League);
    }

    void GivePlace(ClubLeague league, Club leaves, Club enters)
    {
        var standing = world.Leagues.Edit(league).StandingOf(leaves.Id);
        (standing.ClubId, standing.FormerId) = (enters.Id, leaves.Id);
        foreach (var match in world.MatchesOf(leaves.Id).Where(match => match.LeagueId == league.Id && match.Status == MatchStatus.Future))
            if (world.Matches.Edit(match).HomeId == leaves.Id) match.HomeId = enters.Id;
            else match.AwayId = enters.Id;
        world.Clubs.Edit(enters).LeagueId = league.Id;
        MakeCrestsUnique(league, enters);
    }

    /// <summary>
    /// Makes sure that no two clubs of a league have the same crest. Only clubs of computer managers change theirs, <paramref name="latest"/> before
    /// others.
    /// </summary>
    public void MakeCrestsUnique(ClubLeague league, Club? latest = null)
    {
        var clubs = league.Table.Select(standing => world.Clubs[standing.ClubId]).OrderByDescending(club => world.IsHumanClub(club.Id))
            .ThenBy(club => club == latest).ToList();
        var taken = new HashSet<string>();
        foreach (var club in clubs)
            if (!taken.Add(club.Logo) && !world.IsHumanClub(club.Id)) world.Clubs.Edit(club).Logo = world.ComputerClubs.PickCrest(league);
    }
}

sealed partial class World
{
    public LeaguePlaces LeaguePlaces => field ??= Component<LeaguePlaces>();
}
