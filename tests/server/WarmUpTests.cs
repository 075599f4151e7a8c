namespace Vantrel.Server.Tests;

public sealed class WarmUpTests : ManagerTests
{
    [Fact]
    public void Warm_up_cup_has_three_rounds_and_a_lost_one_is_replayed()
    {
        Assert.Null(Cup().Opponent);
        int first = Player.Start();
        Player.Report(first, Player.Play(first));
        Assert.Contains(Game.Dashboard().DashboardCounters, task => task.PrefabPath == PageNames.WarmUp && task.Title.EndsWith("quarter-final"));

        var stages = new List<string>();
        for (int matches = 0; Cup() is { Opponent: { } opponent, Won: var won }; matches++)
        {
            Assert.True(matches < 60, "The cup never ends");
            var begun = Game.Ask(ApiHelper.GetLocalSimulationData());
            Assert.Equal(begun.Match.Id, Game.Ask(ApiHelper.GetLocalSimulationData()).Match.Id);
            var summary = Player.Report(begun.Match.Id, Player.Play(begun));
            Assert.Equal((opponent.Name, PageNames.WarmUp), (summary.Match.AwayTeamName, summary.TournamentMatchData.Page));
            Assert.Equal(summary.IsMatchWinner ? won + 1 : won, Cup().Won);
            if (summary.IsMatchWinner) stages.Add($"{summary.TournamentMatchData.TournamentMatchType} {summary.F5MatchRewardsFinance}");
            else Assert.Equal(opponent.Id, Cup().Opponent!.Id);
        }
        Assert.Equal(["QUATERFINAL 20000", "SEMIFINAL 30000", "FINAL 50000"], stages);
        Assert.Equal("ERROR", Game.Ask(ApiHelper.GetLocalSimulationData()).Status);
        Assert.DoesNotContain(Game.Dashboard().DashboardCounters, task => task.PrefabPath == PageNames.WarmUp);

        WarmUpPage Cup() => Game.Ask(ApiHelper.GetTournamentData());
    }

    /// <summary>A side that the server helps to win loses no wickets, so a single wicket proves that there is no help.</summary>
    [Fact]
    public void Warm_up_cup_gives_no_help_after_the_first_match()
    {
        int first = Player.Start();
        Player.Report(first, Player.Play(first));
        var quarter = World.PlayedMatches[Game.Ask(ApiHelper.GetLocalSimulationData()).Match.Id];
        Assert.Contains(Enumerable.Range(1, 9), seed =>
        {
            var page = quarter.Open();
            page.Seed = seed;
            return PlayedOut.Of(page).Match.InningsOf(home: true).Own.TotalWickets > 0;
        });
    }
}
