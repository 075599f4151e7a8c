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

    readonly RankingFilter filter;

    public ClubRankingEndpoints(World world)
        : base(world)
    {
        filter = new(world);
        Map(ApiHelper.GetStatisticsDropdownOptions).To((Manager _) => filter.Options());
        Map(ApiHelper.GetNearestStats)
            .To(
                (manager, measure) =>
                    new NearestClubsData { Ranking = Rank(manager, measure, NearTo(manager.ClubId), equalsShare: true) }
            );
        Map(ApiHelper.GetTeamRankingStats)
            .To(
                (manager, measure, division, level, pitch, region) =>
                    new ClubRankingData
                    {
                        Ranking = Rank(
                            manager,
                            measure,
                            filter.Clubs(division, region, pitch, level),
                            equalsShare: false
                        ),
                    }
            );
        Map(ApiHelper.GetLeagueRankingStats).To(RankLeagues);
    }

    IEnumerable<Club> NearTo(int clubId)
    {
        var clubs = filter.Clubs().OrderBy(club => Math.Abs(club.Id - clubId)).ToList();
        return clubs.Take(Math.Min(MaxNeighbours, clubs.Count / 3));
    }

    ClubRanking Rank(Manager manager, string key, IEnumerable<Club> clubs, bool equalsShare)
    {
        RequireMembership(manager);
        var measure = ClubMeasure.Find(key);
        var ranking = measure
            .TotalsOf([.. clubs], World)
            .OrderByDescending(one => one.Value)
            .ThenByDescending(one => one.Key.Fans)
            .ThenBy(one => one.Key.Id)
            .ToList();
        var ownClub = ClubOf(manager);
        int own = ranking.FindIndex(one => one.Key == ownClub);
        int ownTotal = own >= 0 ? ranking[own].Value : measure.Total(ownClub, World);
        return new()
        {
            Leaders = [.. ranking.Take(RankingFilter.MaxShown).Select(one => Write(one.Key, one.Value))],
            OwnClub = Write(ownClub, ownTotal),
            UserRank = own < 0 ? -1 : 1 + (equalsShare ? ranking.FindIndex(one => one.Value == ownTotal) : own),
        };

        RankedClub Write(Club club, int total) =>
            new()
            {
                Team = TeamCards.CreateWithLeague(club, World),
                Total = total,
                PlayerCount = measure.Count(club),
            };
    }

    LeagueRankingData RankLeagues(Manager manager, int division, string key)
    {
        RequireMembership(manager);
        var measure = ClubMeasure.Find(key);
        var leagues = filter
            .Leagues(division)
            .Select(league =>
                (League: league, Clubs: league.Table.ConvertAll(standing => World.Clubs[standing.ClubId]))
            )
            .ToList();
        var totals = measure.TotalsOf([.. leagues.SelectMany(one => one.Clubs)], World);
        return new()
        {
            UserLeagueId = ClubOf(manager).LeagueId,
            Leagues =
            [
                .. leagues
                    .Select(one => Write(one.League, one.Clubs, measure, totals))
                    .OrderByDescending(one => measure.IsAverage ? one.ScaledStars : one.Total),
            ],
        };
    }

    static RankedLeague Write(ClubLeague league, List<Club> clubs, ClubMeasure measure, Dictionary<Club, int> totals)
    {
        int total = clubs.Sum(club => totals[club]);
        int players = clubs.Sum(measure.Count);
        return new()
        {
            League = LeagueCards.CreateWithoutTable(league)!,
            Total = total,
            PlayerCount = players,
            ClubCount = clubs.Count,
            ScaledStars = measure.PowerOf(total, players),
            AverageFanClubSize = (int)clubs.Average(club => club.Fans),
            AverageStadiumSize = (int)clubs.Average(club => club.Seats),
        };
    }
}
