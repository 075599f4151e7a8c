namespace Vantrel.Server.Tests;

/// <summary>Tests the warm-up cup, in which new managers practise before their first league match.</summary>
public sealed class WarmUpTests : ManagerTests
{
    WarmUpPage GetPage() => Game.Send(ApiHelper.GetWarmUpPage());

    /// <summary>Plays a match on the ladder, which opens the warm-up cup.</summary>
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
        const int MaxMatches = 60;
        PlayFirstMatch();

        var wonRounds = new List<string>();
        for (int matches = 0; GetPage().Opponent != null; matches++)
        {
            Assert.True(matches < MaxMatches, "The cup never ends");
            var before = GetPage();

            var page = Game.Send(ApiHelper.StartWarmUpMatch());
            var summary = Player.ReportResult(page.Match.Id, Player.PlayMatch(page));

            Assert.Equal(before.Opponent!.Name, summary.Match.AwayTeamName);
            var after = GetPage();
            if (summary.IsMatchWinner)
            {
                wonRounds.Add($"{summary.Consequences.Round}, {summary.MoneyWon}");
                Assert.Equal(before.RoundsWon + 1, after.RoundsWon);
            }
            else
            {
                Assert.Equal(before.RoundsWon, after.RoundsWon);
                Assert.Equal(before.Opponent.Id, after.Opponent!.Id);
            }
        }

        Assert.Equal(["QUATERFINAL, 20000", "SEMIFINAL, 30000", "FINAL, 50000"], wonRounds);
        Assert.Equal("ERROR", Game.Send(ApiHelper.StartWarmUpMatch()).Status);
        Assert.DoesNotContain(Game.GetDashboard().Tasks, task => task.PageName == PageNames.WarmUp);
    }

    /// <summary>The game repeats a request if the response was lost.</summary>
    [Fact]
    public void Repeated_request_for_a_warm_up_match_returns_the_same_match()
    {
        PlayFirstMatch();

        int matchId = Game.Send(ApiHelper.StartWarmUpMatch()).Match.Id;

        Assert.Equal(matchId, Game.Send(ApiHelper.StartWarmUpMatch()).Match.Id);
    }

    /// <summary>
    /// The server helps managers to win their first match ever: their side loses no wickets. So a single wicket proves
    /// that there is no help.
    /// </summary>
    [Fact]
    public void Warm_up_cup_gives_no_help_after_the_first_match()
    {
        PlayFirstMatch();
        int matchId = Game.Send(ApiHelper.StartWarmUpMatch()).Match.Id;
        var quarterFinal = World.PlayedMatches[matchId];

        // the same match with several seeds, since a side may be lucky in one of them
        var wickets = Enumerable.Range(1, 9).Select(CountWickets);

        Assert.Contains(wickets, count => count > 0);

        int CountWickets(int seed)
        {
            var page = quarterFinal.LoadBeginning();
            page.Seed = seed;
            return SimulatedMatch.Of(page).Match.InningsOf(home: true).Own.TotalWickets;
        }
    }
}
