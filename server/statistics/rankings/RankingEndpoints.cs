namespace Vantrel.Server;

/// <summary>
/// The operations that rank clubs by their league places and by their worth, in the whole world or in the manager's
/// country.
/// </summary>
sealed class RankingEndpoints : Endpoints
{
    const int MaxShown = 50;

    /// <summary>
    /// The ranking by worth shows the <see cref="Richest"/> top clubs, and <see cref="Close"/> clubs on each side of
    /// the manager's own.
    /// </summary>
    const int Richest = 10;
    const int Close = 2;

    public RankingEndpoints(World world)
        : base(world)
    {
        Map(ApiHelper.GetClubLeaderboard)
            .To(
                (manager, teamId) =>
                {
                    var (users, rank) = Rank(manager, ByLeague(teamId));
                    foreach (var user in users)
                        user.DivisionText = PlaceOf(World.Clubs[user.TeamId]);
                    return new ClubLeaderboardData { Leaders = users, UserRank = rank };
                }
            );
        Map(ApiHelper.GetNetWorthLeaderboard)
            .To(
                (manager, teamId) =>
                {
                    var (users, rank) = Rank(
                        manager,
                        Near(teamId).OrderByDescending(club => NetWorth.Of(club, World).Total)
                    );
                    foreach (var user in users)
                        user.TeamNetWorth = NetWorth.Of(World.Clubs[user.TeamId], World).Total;
                    return new NetWorthLeaderboardData { Leaders = users, UserRank = rank };
                }
            );
        Map(ApiHelper.GetRichestClubs).To(RankRichest);
    }

    LeaderboardData RankRichest(Manager manager)
    {
        var ranking = World
            .Clubs.Select(club => (Club: club, Worth: NetWorth.Of(club, World)))
            .OrderByDescending(entry => entry.Worth.Total)
            .ToList();
        int own = ranking.FindIndex(entry => entry.Club.Id == manager.ClubId);
        return new()
        {
            Leaders = [.. ranking.Take(Richest).Select(Row)],
            // if the manager's club is among the richest, its neighbours are on the leaderboard already
            Neighbours = own < Richest ? [] : [.. ranking.Around(own + 1, Close).Select(Row)],
            UserRank = own + 1,
        };

        LeaderboardEntry Row((Club Club, NetWorth Worth) entry) =>
            new()
            {
                User = TeamCards.Create(entry.Club, World).User,
                NetWorth = entry.Worth.Total,
                NetWorthChange = entry.Worth.DailyChangeOf(entry.Club, World),
            };
    }

    /// <summary>The clubs in the same country as a team, or all clubs if <paramref name="teamId"/> is 0.</summary>
    IEnumerable<Club> Near(int teamId) =>
        World.Clubs.Find(teamId) is { } team
            ? World.Clubs.Where(club => club.CountryId == team.CountryId)
            : World.Clubs;

    /// <summary>The clubs ordered by division, highest first, and then by their place in the league.</summary>
    IEnumerable<Club> ByLeague(int teamId)
    {
        var near = Near(teamId).ToHashSet();
        return from league in World.Leagues
            where !league.IsSettled
            from standing in league.Table.Index()
            orderby league.Division, standing.Index, standing.Item.Points descending, standing.Item.RunRate descending
            let club = World.Clubs[standing.Item.ClubId]
            where near.Contains(club)
            select club;
    }

    /// <summary>The club's division and place, such as "II · 3rd".</summary>
    string PlaceOf(Club club)
    {
        var league = World.Leagues[club.LeagueId];
        int place = 1 + league.Table.FindIndex(standing => standing.ClubId == club.Id);
        return $"{(league.Level == 1 ? "Q" : Format.Roman(league.Division))} · {Ordinal.Of(place)}";
    }

    (List<User> Best, int OwnRank) Rank(Manager manager, IEnumerable<Club> ranking)
    {
        var clubs = ranking.ToList();
        return (
            [.. clubs.Take(MaxShown).Select(club => TeamCards.Create(club, World).User)],
            clubs.FindIndex(club => club.ManagerId == manager.Id) + 1
        );
    }
}
