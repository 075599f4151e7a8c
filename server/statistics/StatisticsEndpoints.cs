/*
 * Answers ranking requests by collecting a league's performances for one season, ranking them and
 * turning the leaders into rows. The constructor pairs each request with a ranking from
 * TopPlayers, and all of them share the handler that MapRanking builds.
 */
namespace Vantrel.Server;

/// <summary>The operations that list the best players of a league, in seven rankings.</summary>
sealed class StatisticsEndpoints : Endpoints
{
    public StatisticsEndpoints(World world)
        : base(world)
    {
        MapRanking(ApiHelper.GetMostRuns, TopPlayers.RankByRuns);
        MapRanking(ApiHelper.GetBestBattingAverages, TopPlayers.RankByBattingAverage);
        MapRanking(ApiHelper.GetHighestScores, TopPlayers.RankByHighestScore);
        // The flag doesn't affect the order. It only fills the rows' innings, runs, average and
        // strike rate from bowling, so it must agree with the ranking passed beside it.
        MapRanking(ApiHelper.GetMostWickets, TopPlayers.RankByWickets, bowling: true);
        MapRanking(ApiHelper.GetBestBowlingAverages, TopPlayers.RankByBowlingAverage, bowling: true);
        MapRanking(ApiHelper.GetBestBowlingFigures, TopPlayers.RankByBestSpell, bowling: true);
        MapRanking(ApiHelper.GetBestEconomyRates, TopPlayers.RankByEconomy, bowling: true);
    }

    void MapRanking(
        Func<int, int, ApiRequest<LeagueTopPerformersData>> request,
        Func<IEnumerable<Performance>, List<Performance>> rank,
        bool bowling = false
    ) =>
        Map(request)
            .To(
                (_, leagueId, seasonId) =>
                {
                    var best = rank(FindPerformances(leagueId, seasonId));
                    // ConvertAll keeps the order of the ranking, best first.
                    return new()
                    {
                        Players = best.ConvertAll(player => StatisticsCards.Create(player, bowling, World)),
                    };
                }
            );

    /// <summary>
    /// With seasonId 0 and a league in season 7, this collects season 7, including current players'
    /// running figures; for season 6, only stored entries count.
    /// </summary>
    IEnumerable<Performance> FindPerformances(int leagueId, int seasonId)
    {
        var league = World.Leagues.Find(leagueId) ?? throw new Refusal("There is no such league.");
        // a request for a league of newcomers names no season, because there is only one
        return World.Statistics.CollectFigures(league, seasonId <= 0 ? league.Season : seasonId);
    }
}
