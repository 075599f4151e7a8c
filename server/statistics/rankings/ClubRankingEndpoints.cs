namespace Vantrel.Server;

/// <summary>
/// The operations that rank clubs and leagues for members. Rankings are calculated on request, and not stored.
/// </summary>
sealed class ClubRankingEndpoints : Endpoints
{
    /// <summary>
    /// The maximum number of clubs that are ranked as a club's neighbours. These are the clubs with the nearest IDs,
    /// which were founded at about the same time. At most a third of all clubs are neighbours.
    /// </summary>
    const int MaxNeighbours = 1000;

    /// <summary>The rank of a club that isn't in a ranking.</summary>
    const int NotRanked = -1;

    readonly RankingFilter filter;

    public ClubRankingEndpoints(World world)
        : base(world)
    {
        filter = new(world);
        Map(ApiHelper.GetStatisticsDropdownOptions).To((Manager _) => filter.Options());
        Map(ApiHelper.GetNearestStats).To(RankNeighbours);
        Map(ApiHelper.GetTeamRankingStats).To(RankClubs);
        Map(ApiHelper.GetLeagueRankingStats).To(RankLeagues);
    }

    NearestClubsData RankNeighbours(Manager manager, string key) =>
        new() { Ranking = Rank(manager, key, NeighboursOf(manager.ClubId), equalsShareRank: true) };

    IEnumerable<Club> NeighboursOf(int clubId)
    {
        var clubs = filter.Clubs().OrderBy(club => Math.Abs(club.Id - clubId)).ToList();
        // in a small world, the maximum would include nearly all clubs
        int count = Math.Min(MaxNeighbours, clubs.Count / 3);
        return clubs.Take(count);
    }

    ClubRankingData RankClubs(Manager manager, string key, int division, int level, int pitch, int region) =>
        new() { Ranking = Rank(manager, key, filter.Clubs(division, region, pitch, level), equalsShareRank: false) };

    /// <param name="key">The key of the <see cref="ClubMeasure"/>.</param>
    /// <param name="equalsShareRank">Whether clubs with the same total have the same rank.</param>
    ClubRanking Rank(Manager manager, string key, IEnumerable<Club> clubs, bool equalsShareRank)
    {
        RequireMembership(manager);
        var measure = ClubMeasure.Find(key);
        var ranking = measure
            .TotalsOf([.. clubs], World)
            .Select(entry => (Club: entry.Key, Total: entry.Value))
            .OrderByDescending(entry => entry.Total)
            .ThenByDescending(entry => entry.Club.Fans)
            .ThenBy(entry => entry.Club.Id)
            .ToList();
        var ownClub = ClubOf(manager);
        int ownIndex = ranking.FindIndex(entry => entry.Club == ownClub);
        bool isRanked = ownIndex >= 0;
        int ownTotal = isRanked ? ranking[ownIndex].Total : measure.TotalOf(ownClub, World);
        return new()
        {
            Leaders = [.. ranking.Take(RankingFilter.MaxShown).Select(entry => CreateRow(entry.Club, entry.Total))],
            OwnClub = CreateRow(ownClub, ownTotal),
            UserRank = isRanked ? RankAt(ownIndex) : NotRanked,
        };

        int RankAt(int index)
        {
            int firstWithSameTotal = ranking.FindIndex(entry => entry.Total == ranking[index].Total);
            return 1 + (equalsShareRank ? firstWithSameTotal : index);
        }

        RankedClub CreateRow(Club club, int total) =>
            new()
            {
                Team = TeamCards.CreateWithLeague(club, World),
                Total = total,
                PlayerCount = measure.PlayerCountOf(club),
            };
    }

    LeagueRankingData RankLeagues(Manager manager, int division, string key)
    {
        RequireMembership(manager);
        var measure = ClubMeasure.Find(key);
        var leagues = filter.Leagues(division).ToList();
        var totals = measure.TotalsOf([.. leagues.SelectMany(ClubsIn)], World);
        // ScaledStars is the average per player, while Total would favour leagues with more players
        return new()
        {
            UserLeagueId = ClubOf(manager).LeagueId,
            Leagues =
            [
                .. leagues
                    .Select(league => CreateRow(league, measure, totals))
                    .OrderByDescending(row => measure.IsAverage ? row.ScaledStars : row.Total),
            ],
        };
    }

    List<Club> ClubsIn(ClubLeague league) => league.Table.ConvertAll(standing => World.Clubs[standing.ClubId]);

    /// <param name="totals">The totals of all clubs.</param>
    RankedLeague CreateRow(ClubLeague league, ClubMeasure measure, Dictionary<Club, int> totals)
    {
        var clubs = ClubsIn(league);
        int total = clubs.Sum(club => totals[club]);
        int playerCount = clubs.Sum(measure.PlayerCountOf);
        return new()
        {
            League = LeagueCards.CreateWithoutTable(league)!,
            Total = total,
            PlayerCount = playerCount,
            ClubCount = clubs.Count,
            ScaledStars = measure.PowerOf(total, playerCount),
            AverageFanClubSize = (int)clubs.Average(club => club.Fans),
            AverageStadiumSize = (int)clubs.Average(club => club.Seats),
        };
    }
}
