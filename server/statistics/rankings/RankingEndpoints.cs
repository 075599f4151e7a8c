namespace Vantrel.Server;

/// <summary>
/// The operations that rank clubs by their league places and by their worth, in the whole world or in the manager's
/// country.
/// </summary>
sealed class RankingEndpoints : Endpoints
{
    const int MaxShown = 50;

    /// <summary>
    /// The ranking by worth shows the <see cref="RichestShown"/> top clubs, and <see cref="NeighboursShown"/> clubs on
    /// each side of the manager's own.
    /// </summary>
    const int RichestShown = 10;
    const int NeighboursShown = 2;

    public RankingEndpoints(World world)
        : base(world)
    {
        Map(ApiHelper.GetClubLeaderboard).To(RankByLeague);
        Map(ApiHelper.GetNetWorthLeaderboard).To(RankByWorth);
        Map(ApiHelper.GetRichestClubs).To(RankRichest);
    }

    /// <summary>Ranks clubs by division, highest first, and then by their place in the league.</summary>
    ClubLeaderboardData RankByLeague(Manager manager, int teamId)
    {
        var clubs = ClubsNear(teamId).ToHashSet();
        var ranking =
            from league in World.Leagues
            where !league.IsSettled
            from standing in league.Table.Index()
            orderby league.Division, standing.Index, standing.Item.Points descending, standing.Item.RunRate descending
            let club = World.Clubs[standing.Item.ClubId]
            where clubs.Contains(club)
            select club;
        var (users, ownRank) = ShowTop([.. ranking], manager);
        foreach (var user in users)
            user.DivisionText = PlaceOf(World.Clubs[user.TeamId]);
        return new() { Leaders = users, UserRank = ownRank };
    }

    NetWorthLeaderboardData RankByWorth(Manager manager, int teamId)
    {
        var ranking = ClubsNear(teamId).OrderByDescending(club => NetWorth.Of(club, World).Total).ToList();
        var (users, ownRank) = ShowTop(ranking, manager);
        foreach (var user in users)
            user.TeamNetWorth = NetWorth.Of(World.Clubs[user.TeamId], World).Total;
        return new() { Leaders = users, UserRank = ownRank };
    }

    /// <summary>The clubs in the same country as a team, or all clubs if <paramref name="teamId"/> is 0.</summary>
    IEnumerable<Club> ClubsNear(int teamId) =>
        World.Clubs.Find(teamId) is { } team
            ? World.Clubs.Where(club => club.CountryId == team.CountryId)
            : World.Clubs;

    (List<User> Users, int OwnRank) ShowTop(List<Club> ranking, Manager manager)
    {
        var users = ranking.Take(MaxShown).Select(club => TeamCards.Create(club, World).User);
        int ownRank = ranking.FindIndex(club => club.ManagerId == manager.Id) + 1;
        return ([.. users], ownRank);
    }

    /// <summary>The club's division and place, such as "II · 3rd".</summary>
    string PlaceOf(Club club)
    {
        var league = World.Leagues[club.LeagueId];
        string division = league.IsEntryLevel ? "Q" : Format.Roman(league.Division);
        return $"{division} · {Ordinal.Of(league.PlaceOf(club.Id))}";
    }

    LeaderboardData RankRichest(Manager manager)
    {
        var ranking = World
            .Clubs.Select(club => (Club: club, Worth: NetWorth.Of(club, World)))
            .OrderByDescending(entry => entry.Worth.Total)
            .ToList();
        int ownRank = ranking.FindIndex(entry => entry.Club.Id == manager.ClubId) + 1;
        // if the manager's club is among the richest, its neighbours are on the leaderboard already
        var neighbours = ownRank <= RichestShown ? [] : ranking.Around(ownRank, NeighboursShown);
        return new()
        {
            Leaders = [.. ranking.Take(RichestShown).Select(CreateRow)],
            Neighbours = [.. neighbours.Select(CreateRow)],
            UserRank = ownRank,
        };

        LeaderboardEntry CreateRow((Club Club, NetWorth Worth) entry) =>
            new()
            {
                User = TeamCards.Create(entry.Club, World).User,
                NetWorth = entry.Worth.Total,
                NetWorthChange = entry.Worth.DailyChangeOf(entry.Club),
            };
    }
}
