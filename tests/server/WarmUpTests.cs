namespace Vantrel.Server.Tests;

/// <summary>Tests the warm-up cup, in which new managers practise before their first league match.</summary>
public sealed class WarmUpTests : ManagerTests
{
    WarmUpPage GetPage() => Game.Send(ApiHelper.GetWarmUpPage());

    /// <summary>The cup opens after the manager's first match on the ladder.</summary>
    void PlayFirstMatch()
    {
        int id = Player.StartMatch();
        Player.ReportResult(id, Player.PlayMatch(id));
    }

    [Fact]
    public void Warm_up_cup_opens_after_the_first_match()
    {
        Assert.Null(GetPage().Opponent);

        PlayFirstMatch();

        Assert.NotNull(GetPage().Opponent);
        var task = Assert.Single(Game.GetDashboard().Tasks, task => task.PageName == PageNames.WarmUp);
        Assert.EndsWith("quarter-final", task.Title);
    }

    [Fact]
    public void Warm_up_cup_has_three_rounds_and_a_lost_one_is_replayed()
    {
        PlayFirstMatch();
        var wonRounds = new List<string>();
        for (int matches = 0; GetPage() is { Opponent: { } opponent, RoundsWon: var roundsWon }; matches++)
        {
            Assert.True(matches < 60, "The cup never ends");
            var page = Game.Send(ApiHelper.StartWarmUpMatch());
            // a repeated request returns the same match
            Assert.Equal(page.Match.Id, Game.Send(ApiHelper.StartWarmUpMatch()).Match.Id);

            var summary = Player.ReportResult(page.Match.Id, Player.PlayMatch(page));

            Assert.Equal(opponent.Name, summary.Match.AwayTeamName);
            Assert.Equal(PageNames.WarmUp, summary.Consequences.PageName);
            if (summary.IsMatchWinner)
            {
                wonRounds.Add($"{summary.Consequences.Round} {summary.MoneyWon}");
                Assert.Equal(roundsWon + 1, GetPage().RoundsWon);
            }
            else
            {
                Assert.Equal(roundsWon, GetPage().RoundsWon);
                Assert.Equal(opponent.Id, GetPage().Opponent!.Id);
            }
        }
        Assert.Equal(["QUATERFINAL 20000", "SEMIFINAL 30000", "FINAL 50000"], wonRounds);
        Assert.Equal("ERROR", Game.Send(ApiHelper.StartWarmUpMatch()).Status);
        Assert.DoesNotContain(Game.GetDashboard().Tasks, task => task.PageName == PageNames.WarmUp);
    }

    /// <summary>
    /// A side that the server helps to win loses no wickets, so a single wicket proves that there is no help.
    /// </summary>
    [Fact]
    public void Warm_up_cup_gives_no_help_after_the_first_match()
    {
        PlayFirstMatch();
        var quarterFinal = World.PlayedMatches[Game.Send(ApiHelper.StartWarmUpMatch()).Match.Id];

        Assert.Contains(Enumerable.Range(1, 9), seed =>
        {
            var page = quarterFinal.LoadBeginning();
            page.Seed = seed;
            return SimulatedMatch.Of(page).Match.InningsOf(home: true).Own.TotalWickets > 0;
        });
    }
}
