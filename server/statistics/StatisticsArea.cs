namespace Vantrel.Server;

/// <summary>The operations that list the best players of a league, in seven rankings.</summary>
sealed class StatisticsArea : Area
{
    public StatisticsArea(World world) : base(world)
    {
        Rank(ApiHelper.LeagueMostRuns, Best.OfRuns);
        Rank(ApiHelper.LeagueBestBattingAvg, Best.OfBattingAverages);
        Rank(ApiHelper.LeagueHighestScore, Best.OfHighestScores);
        Rank(ApiHelper.LeagueMostWickets, Best.OfWickets, bowling: true);
        Rank(ApiHelper.LeagueBestBowlingAvg, Best.OfBowlingAverages, bowling: true);
        Rank(ApiHelper.LeagueBestBowlingFig, Best.OfSpells, bowling: true);
        Rank(ApiHelper.LeagueBestEconomy, Best.OfEconomies, bowling: true);
    }

    void Rank(Func<int, int, Address<LeagueTopPerformersData>> address, Func<IEnumerable<Performance>, List<Performance>> best, bool bowling = false) =>
        On(address).Answer((manager, leagueId, seasonId) =>
        {
            var league = World.Leagues.Find(leagueId) ?? throw new Refusal("There is no such league.");
            // a request for a league of newcomers names no season, because there is only one
            var performances = World.Statistics.Of(league, seasonId <= 0 ? league.Season : seasonId);
            return new LeagueTopPerformersData { Players = best(performances).ConvertAll(one => StatisticsCards.Create(one, bowling, World)) };
        });
}
