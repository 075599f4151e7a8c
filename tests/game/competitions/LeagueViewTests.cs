/*
 * Tests the league page and its playoff tree without a server's world. GamePage takes its answers
 * from canned data matched by request path, and ScreenDriver reads what it shows. For live scores,
 * a test first waits until the page shows the teams, then hands a message for the match's room to
 * the page's server connection. CreatePlayoffsPage prepares the page for those tests, while the
 * highlighting test fills a PlayoffTree directly.
 */
using Vantrel.Core;

namespace Vantrel.Game.Tests;

/// <summary>Tests the league page with canned responses.</summary>
public class LeagueViewTests
{
    [Fact]
    public void League_page_that_the_server_refuses_is_requested_only_once()
    {
        // One constant serves as the answer and as the text looked for, so seeing it proves that
        // the refusal arrived.
        const string Refusal = "This isn't a newcomers' league.";
        int requestCount = 0;
        var refusing = new CannedAnswer(ApiHelper.GetQualifierLeaguePage(7).Path, _ =>
        {
            requestCount++;
            return new QualifierLeaguePage { Status = ResponseStatus.LeagueNotReady, Message = Refusal };
        });
        var driver = new ScreenDriver(new GamePage(new ToLeague(7, IsQualifier: true), refusing));

        driver.See(Refusal);
        // leaves the page time for another request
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
        // The final names both sides but no winner, so the highlight has to come from the
        // qualifier's WinnerTeamId. Going by who reached the final would highlight both.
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

        // Zero is neither side's Id, so neither counts as the manager's own team.
        tree.Show(playoffs, ownTeamId: 0);

        // the loser's crest is paler
        Picture[] crests = [.. tree.QualifierOne.DescendantsAndSelf().OfType<Picture>()];
        // Relies on the tree listing the home side's crest first; the home side is the winner
        // here.
        var (winnersCrest, losersCrest) = (crests[0], crests[1]);
        Assert.True(winnersCrest.Alpha > losersCrest.Alpha);
    }

    /// <summary>The server tells the page the new score of each match that is being played.</summary>
    [Fact]
    public void Open_playoffs_page_shows_the_new_score_of_a_live_match()
    {
        const int MatchId = 8;
        var playoffs = new LeaguePlayoffsData
        {
            PlayoffEliminator = new()
            {
                MatchId = MatchId,
                HomeTeamName = "Hull",
                AwayTeamName = "Cork",
                Status = MatchStatus.Live,
            },
        };
        var page = CreatePlayoffsPage(SampleLeague.Page, playoffs);
        var driver = new ScreenDriver(page);
        // The teams must be on screen before the message is sent, so that the score reaches a page
        // that is already open.
        driver.See("Hull");

        // The canned playoffs hold no score, so "93/4" can come only from this message.
        page.Game.Server.Receive(Rooms.OfMatch(MatchId), new() { AwayTeamScore = "93/4" });

        driver.See("93/4");
    }

    /// <summary>The server sends the club's own match twice: as the next one, and among the playoffs.</summary>
    [Fact]
    public void Open_playoffs_page_shows_the_new_score_of_the_clubs_own_match()
    {
        const int MatchId = 7;
        var league = SampleLeague.Page;
        // Shares its Id with the first qualifier below. Only this copy is marked as live, and only
        // the other one has team names.
        league.NextLeagueMatch = new()
        {
            Id = MatchId,
            Status = MatchStatus.Live,
            HomeTeamId = 1,
            AwayTeamId = 2,
        };
        var playoffs = new LeaguePlayoffsData
        {
            PlayoffQualifierOne = new()
            {
                MatchId = MatchId,
                HomeTeamName = "York",
                AwayTeamName = "Bath",
            },
        };
        var page = CreatePlayoffsPage(league, playoffs);
        var driver = new ScreenDriver(page);
        driver.See("York");

        // One message for the shared Id must reach the copy in the playoffs, not just the next
        // match.
        page.Game.Server.Receive(Rooms.OfMatch(MatchId), new() { HomeTeamScore = "55/1" });

        driver.See("55/1");
    }

    /// <summary>
    /// Answers the four requests for the league, its playoffs and the two lists of top performers,
    /// which stay empty because no test here reads them. Presses then opens the playoffs, so
    /// callers find the page already there.
    /// </summary>
    static GamePage CreatePlayoffsPage(LeaguePage league, LeaguePlayoffsData playoffs) =>
        new(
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
}
