namespace Vantrel.Server;

/// <summary>The best players of a league, in seven kinds of figures.</summary>
sealed class StatisticsArea : Area
{
    public StatisticsArea(World world) : base(world)
    {
        On(ApiHelper.LeagueMostRuns, Best.OfRuns);
        On(ApiHelper.LeagueBestBattingAvg, Best.OfBattingAverages);
        On(ApiHelper.LeagueHighestScore, Best.OfHighestScores);
        On(ApiHelper.LeagueMostWickets, Best.OfWickets, bowling: true);
        On(ApiHelper.LeagueBestBowlingAvg, Best.OfBowlingAverages, bowling: true);
        On(ApiHelper.LeagueBestBowlingFig, Best.OfSpells, bowling: true);
        On(ApiHelper.LeagueBestEconomy, Best.OfEconomies, bowling: true);
    }

    void On(Func<int, int, Address> address, Func<IEnumerable<Performance>, List<Performance>> best, bool bowling = false) =>
        On<int, int>(address, (manager, leagueId, seasonId) =>
        {
            var league = World.Leagues.Find(leagueId) ?? throw new Refusal("There is no such league.");
            // newcomers ask for no season: theirs is the only one
            var performances = World.Statistics.Of(league, seasonId <= 0 ? league.Season : seasonId);
            return new LeagueTopPerformersData { Players = best(performances).ConvertAll(one => StatisticsCards.Create(one, bowling, World)) };
        });
}
