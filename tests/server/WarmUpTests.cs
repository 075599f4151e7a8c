namespace Vantrel.Server.Tests;

public sealed class WarmUpTests : ManagerTests
{
    [Fact]
    public void Warm_up_cup_has_three_rounds_and_a_lost_one_is_replayed()
    {
        Assert.Null(Cup().Opponent);
        int first = Player.StartMatch();
        Player.ReportResult(first, Player.PlayMatch(first));
        Assert.Contains(Game.GetDashboard().Tasks, task =>
            task.PageName == PageNames.WarmUp && task.Title.EndsWith("quarter-final")
        );

        var stages = new List<string>();
        for (int matches = 0; Cup() is { Opponent: { } opponent, RoundsWon: var won }; matches++)
        {
            Assert.True(matches < 60, "The cup never ends");
            var page = Game.Send(ApiHelper.StartWarmUpMatch());
            Assert.Equal(page.Match.Id, Game.Send(ApiHelper.StartWarmUpMatch()).Match.Id);
            var summary = Player.ReportResult(page.Match.Id, Player.PlayMatch(page));
            Assert.Equal(
                (opponent.Name, PageNames.WarmUp),
                (summary.Match.AwayTeamName, summary.Consequences.PageName)
            );
            Assert.Equal(summary.IsMatchWinner ? won + 1 : won, Cup().RoundsWon);
            if (summary.IsMatchWinner)
                stages.Add($"{summary.Consequences.Round} {summary.MoneyWon}");
            else
                Assert.Equal(opponent.Id, Cup().Opponent!.Id);
        }
        Assert.Equal(["QUATERFINAL 20000", "SEMIFINAL 30000", "FINAL 50000"], stages);
        Assert.Equal("ERROR", Game.Send(ApiHelper.StartWarmUpMatch()).Status);
        Assert.DoesNotContain(Game.GetDashboard().Tasks, task => task.PageName == PageNames.WarmUp);

        WarmUpPage Cup() => Game.Send(ApiHelper.GetWarmUpPage());
    }

    /// <summary>
    /// A side that the server helps to win loses no wickets, so a single wicket proves that there is no help.
    /// </summary>
    [Fact]
    public void Warm_up_cup_gives_no_help_after_the_first_match()
    {
        int first = Player.StartMatch();
        Player.ReportResult(first, Player.PlayMatch(first));
        var quarter = World.PlayedMatches[Game.Send(ApiHelper.StartWarmUpMatch()).Match.Id];
        Assert.Contains(Enumerable.Range(1, 9), seed =>
        {
            var page = quarter.LoadBeginning();
            page.Seed = seed;
            return SimulatedMatch.Of(page).Match.InningsOf(home: true).Own.TotalWickets > 0;
        });
    }
}
