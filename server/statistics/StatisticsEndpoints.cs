namespace Vantrel.Server;

/// <summary>The operations that list the best players of a league, in seven rankings.</summary>
sealed class StatisticsEndpoints : Endpoints
{
    public StatisticsEndpoints(World world)
        : base(world)
    {
        Rank(ApiHelper.GetMostRuns, TopPlayers.ByRuns);
        Rank(ApiHelper.GetBestBattingAverages, TopPlayers.ByBattingAverage);
        Rank(ApiHelper.GetHighestScores, TopPlayers.ByHighestScore);
        Rank(ApiHelper.GetMostWickets, TopPlayers.ByWickets, bowling: true);
        Rank(ApiHelper.GetBestBowlingAverages, TopPlayers.ByBowlingAverage, bowling: true);
        Rank(ApiHelper.GetBestBowlingFigures, TopPlayers.ByBestSpell, bowling: true);
        Rank(ApiHelper.GetBestEconomyRates, TopPlayers.ByEconomy, bowling: true);
    }

    void Rank(
        Func<int, int, ApiRequest<LeagueTopPerformersData>> request,
        Func<IEnumerable<Performance>, List<Performance>> best,
        bool bowling = false
    ) =>
        Map(request)
            .To(
                (manager, leagueId, seasonId) =>
                {
                    var league = World.Leagues.Find(leagueId) ?? throw new Refusal("There is no such league.");
                    // a request for a league of newcomers names no season, because there is only one
                    var performances = World.Statistics.Of(league, seasonId <= 0 ? league.Season : seasonId);
                    return new LeagueTopPerformersData
                    {
                        Players = best(performances).ConvertAll(one => StatisticsCards.Create(one, bowling, World)),
                    };
                }
            );
}
