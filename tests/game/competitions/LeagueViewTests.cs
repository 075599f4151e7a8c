using Vantrel.Core;

namespace Vantrel.Game.Tests;

/// <summary>Tests the league page with canned responses.</summary>
public class LeagueViewTests
{
    [Fact]
    public void League_page_that_the_server_refuses_is_requested_only_once()
    {
        const string Refusal = "This isn't a newcomers' league.";
        int requestCount = 0;
        var refusing = new CannedAnswer(ApiHelper.GetQualifierLeaguePage(7).Path, _ =>
        {
            requestCount++;
            return new QualifierLeaguePage { Status = ResponseStatus.LeagueNotReady, Message = Refusal };
        });
        var driver = new ScreenDriver(new GamePage(new ToLeague(7, IsQualifier: true), refusing));

        driver.See(Refusal);
        driver.Wait(1);

        Assert.Equal(1, requestCount);
    }

    /// <summary>
    /// The loser of the first qualifier gets another chance in the second one, and so both sides can reach the final.
    /// </summary>
    [Fact]
    public void Qualifier_winner_is_highlighted_even_if_both_sides_reach_the_final()
    {
        const int WinnerId = 1;
        const int LoserId = 2;
        var playoffs = new LeaguePlayoffsData
        {
            PlayoffQualifierOne = new()
            {
                HomeTeamId = WinnerId,
                HomeTeamName = "Larks",
                AwayTeamId = LoserId,
                AwayTeamName = "Hawks",
                WinnerTeamId = WinnerId,
            },
            PlayoffFinal = new() { HomeTeamId = WinnerId, AwayTeamId = LoserId },
        };
        var tree = new PlayoffTree();

        tree.Show(playoffs, ownTeamId: 0);

        Picture[] crests = [.. tree.QualifierOne.DescendantsAndSelf().OfType<Picture>()];
        var (winnersCrest, losersCrest) = (crests[0], crests[1]);
        Assert.True(winnersCrest.Alpha > losersCrest.Alpha);
    }

    [Fact]
    public void Playoff_scores_are_updated_while_the_page_is_open()
    {
        const int OwnMatchId = 7;
        const int OthersMatchId = 8;
        var league = SampleLeague.Page;
        league.NextLeagueMatch = new()
        {
            Id = OwnMatchId,
            Status = MatchStatus.Live,
            HomeTeamId = 1,
            AwayTeamId = 2,
        };
        var playoffs = new LeaguePlayoffsData
        {
            PlayoffQualifierOne = new()
            {
                MatchId = OwnMatchId,
                HomeTeamName = "York",
                AwayTeamName = "Bath",
            },
            PlayoffEliminator = new()
            {
                MatchId = OthersMatchId,
                HomeTeamName = "Hull",
                AwayTeamName = "Cork",
                Status = MatchStatus.Live,
            },
        };
        var page = new GamePage(
            new ToLeague(),
            (ApiHelper.GetLeaguePage(""), league),
            (ApiHelper.GetLeaguePlayoffs(0), playoffs),
            (ApiHelper.GetMostRuns(0, 0), new LeagueTopPerformersData()),
            (ApiHelper.GetMostWickets(0, 0), new LeagueTopPerformersData())
        )
        {
            Manager = SampleLeague.Manager,
            Presses = ["Playoffs"],
        };
        var driver = new ScreenDriver(page);
        driver.See("York");

        page.Game.Server.Receive(Rooms.OfMatch(OwnMatchId), new() { HomeTeamScore = "55/1" });
        driver.See("55/1");

        page.Game.Server.Receive(Rooms.OfMatch(OthersMatchId), new() { AwayTeamScore = "93/4" });
        driver.See("93/4");
    }
}
