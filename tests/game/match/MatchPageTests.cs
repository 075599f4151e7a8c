using Vantrel.Core;
using Vantrel.Look;

namespace Vantrel.Game.Tests;

public class MatchPageTests
{
    [Fact]
    public void Victory_kit_expires_while_the_match_summary_is_open()
    {
        var summary = Json.CreateFromJson<MatchSummaryData>(SampleSummary.League.EncodeToJson());
        summary.KitTimeLeft = 2;
        var driver = new ScreenDriver(new GamePage(new ToMatchSummary(504), (ApiHelper.GetMatchSummary(504), summary)));
        driver.See("Expires in");
        driver.See("Kit expired!");
        driver.DontSee("Open");
    }

    [Theory]
    [InlineData(true, "Kit claimed!")]
    [InlineData(false, "Kit expired!")]
    public void League_win_news_says_why_there_is_no_kit_to_open(bool isClaimed, string message)
    {
        var news = SampleLeague.Result;
        news.LeagueMatchResultData.CanOpenKit = false;
        news.LeagueMatchResultData.HasOpenedKit = isClaimed;
        var driver = new ScreenDriver(
            new GamePage(
                new ToNewsPopups(),
                (ApiHelper.GetPopups(), new NewsPopupData { PopupList = [news] }),
                (ApiHelper.MarkPopupSeen(0), new())
            )
            {
                Manager = SampleLeague.Manager,
            }
        );
        driver.See(message);
        driver.DontSee("Open");
    }

    [Fact]
    public void Back_key_leads_from_the_revenge_page_to_the_match_result()
    {
        var news = SampleLeague.Defeat;
        int matchId = news.LeagueMatchResultData.Match.Id;
        var driver = new ScreenDriver(
            new GamePage(
                new ToNewsPopups(),
                (ApiHelper.GetPopups(), new NewsPopupData { PopupList = [news] }),
                (ApiHelper.MarkPopupSeen(0), new()),
                (ApiHelper.GetRevengeOptions(matchId), SampleChallenges.Offer)
            )
            {
                Manager = SampleLeague.Manager,
            }
        );
        driver.Tap("Take revenge", wanted: "Pitch");
        driver.Press(Key.Escape);
        driver.WaitUntil(() => driver.Screen.FindDeep<RevengeView>() == null);
        driver.See("The match");
    }

    [Fact]
    public void Cheering_for_a_side_is_confirmed_and_counted()
    {
        var driver = new ScreenDriver(SampleLeagueMatch.SpectatorPage());
        driver.See("Cheers");
        driver.Tap(driver.Screen.FindDeep<CheerPanel>()!.HomeButton);
        driver.See("Are you sure you want to cheer for Millbrook Flames?");
        driver.Tap("Yes");
        driver.See("You cheered for Millbrook Flames");
        driver.See("18");
    }

    [Theory, InlineData(10, true), InlineData(600, false)]
    public void Nothing_may_cover_the_page_of_a_match_about_to_begin(int seconds, bool isAboutToBegin)
    {
        Match match = new()
        {
            Id = 504,
            Status = "FUTURE",
            TimeLeft = seconds,
        };
        var page = new GamePage(new ToMatch(504), (ApiHelper.GetMatch(504), new MatchViewPage { Match = match }));
        new ScreenDriver(page).See("If they win the toss");
        Assert.Equal(isAboutToBegin, page.Game.Attention == Attention.All);
    }

    /// <summary>
    /// If the page didn't name the winner, the manager would wait forever for a forfeited match to begin.
    /// </summary>
    [Theory, InlineData(1, "Bath Owls", "York Rams"), InlineData(2, "York Rams", "Bath Owls")]
    public void Page_of_a_forfeited_match_names_its_winner(int winner, string loserName, string winnerName)
    {
        Match match = new()
        {
            Id = 504,
            Status = "MATCH_FORFEITED",
            HomeTeamId = 1,
            HomeTeamName = "York Rams",
            AwayTeamId = 2,
            AwayTeamName = "Bath Owls",
        };
        match.WinnerTeamId = winner;
        new ScreenDriver(
            new GamePage(new ToMatch(504), (ApiHelper.GetMatch(504), new MatchViewPage { Match = match }))
        ).See($"{loserName} has forfeited the match. {winnerName} is declared the winner.");
    }

    /// <summary>
    /// In the big cups, the server simulates the whole match at its start, and reports it as ended right away.
    /// </summary>
    [Fact]
    public void Manager_waiting_for_a_match_sees_it_before_the_result()
    {
        var answers = new SampleBroadcast(ball: 20, seed: 5) { AtOnce = true }.Answers;
        int requestCount = 0;
        var respond = answers[0].Respond;
        answers[0] = answers[0] with
        {
            Respond = request =>
                requestCount++ switch
                {
                    0 => At("FUTURE"),
                    1 => At(MatchStatus.Ended),
                    _ => respond(request),
                },
        };
        var page = new GamePage(new ToMatch(504), answers);
        var driver = new ScreenDriver(page);
        driver.See("If they win the toss");
        page.Game.Server.Receive(Rooms.OfMatch(504), new());
        driver.WaitUntil(() => driver.Screen.FindDeep<LiveMatchView>() != null);

        static MatchViewPage At(string status) =>
            new()
            {
                Match = new()
                {
                    Id = 504,
                    Status = status,
                    TimeLeft = 1,
                },
            };
    }

    [Fact]
    public void Match_is_not_requested_at_every_ball_while_a_dialog_is_open()
    {
        int requestCount = 0;
        var page = new GamePage(new ToMatch(504), new CannedAnswer(ApiHelper.GetMatch(504).Path, _ => new MatchViewPage
            {
                Match = new()
                {
                    Id = 504,
                    Status = requestCount++ == 0 ? "FUTURE" : MatchStatus.Live,
                    HasMatchStarted = requestCount > 1,
                    TimeLeft = 1,
                },
            }));
        var driver = new ScreenDriver(page);
        driver.See("If they win the toss");
        page.Game.Dialogs.ShowMessage("Busy", "He reads this.");
        for (int ball = 0; ball < 10; ball++)
        {
            page.Game.Server.Receive(Rooms.OfMatch(504), new());
            driver.Wait(1);
        }
        Assert.InRange(requestCount, 2, 4);
    }

    [Theory]
    [InlineData(true), InlineData(false)]
    public void Watched_match_continues_after_failed_requests(bool isReplay)
    {
        const int First = 1;
        const int Last = 2;
        var answers = new SampleBroadcast(ball: 20, seed: 5) { AtOnce = true }.Answers;
        int requestCount = 0;
        var respond = answers[^1].Respond;
        answers[^1] = answers[^1] with
        {
            Respond = request =>
                requestCount++ is >= First and <= Last ? new() { Status = ResponseStatus.Error } : respond(request),
        };
        var driver = new ScreenDriver(new GamePage(isReplay ? new ToReplay(504) : new ToLiveMatch(504), answers));
        driver.WaitUntil(() => driver.Screen.FindDeep<LiveMatchView>() is { Match.SecondInnings.TotalBalls: > 20 });
    }

    [Theory]
    [InlineData(5, "You lose"), InlineData(4, "You win!"), InlineData(9, "It's over!")]
    public void Watched_match_ends_with_the_outcome_for_the_managers_club(int club, string outcome)
    {
        var page = new GamePage(new ToLiveMatch(504), new SampleBroadcast(ball: 112, seed: 5) { AtOnce = true }.Answers)
        {
            Manager = new() { TeamId = club },
        };
        new ScreenDriver(page).See(outcome);
    }

    /// <summary>
    /// A side that was bowled out early has scored fast, while its opponent can use all the overs. Comparing both at
    /// the same ball would be misleading.
    /// </summary>
    [Theory]
    [InlineData(120, true), InlineData(51, false)]
    public void Chase_is_compared_only_with_a_side_that_batted_all_overs(int balls, bool isCompared)
    {
        var board = new Scoreboard();
        board.Show(
            new()
            {
                TotalOvers = 20,
                MaxWickets = 10,
                FirstInnings = new()
                {
                    HasStarted = true,
                    TotalRuns = 60,
                    TotalBalls = balls,
                },
                SecondInnings = new()
                {
                    HasStarted = true,
                    TotalRuns = 40,
                    TotalBalls = 47,
                },
            }
        );
        Assert.Equal(isCompared, board.FindDeep<Label>(label => label.Text == "40 ahead")!.Active);
    }

    /// <summary>
    /// The preparation tasks are at the bottom of the page. While they are out of sight, a hand would seem to point at
    /// something else.
    /// </summary>
    [Fact]
    public void Hand_points_at_the_next_preparation_task_once_it_is_visible()
    {
        var summary = Json.CreateFromJson<MatchSummaryData>(SampleSummary.Lost.EncodeToJson());
        foreach (var task in summary.Preparation.Tasks)
            task.Value = task.Name == "PLAY TWO 5-OVER MATCHES" ? 1 : 0;
        var driver = new ScreenDriver(new GamePage(new ToMatchSummary(504), (ApiHelper.GetMatchSummary(504), summary)));
        driver.See("Defeat");
        driver.Wait(3);
        Assert.Null(Target());
        driver.ScrollTo("TRAIN PLAYERS");
        driver.WaitUntil(() => Target() == "TRAIN PLAYERS");
        // the longest name of a task is shown in full
        driver.See("MATCHES");

        string? Target() => driver.Screen.FindDeep<HandPointer>(hand => hand.IsPointing)?.Target.Name;
    }

    [Fact]
    public void Scorecards_highlight_only_the_current_batsmen_and_bowler()
    {
        var match = SampleLeagueMatch.Create();
        Assert.Contains(SampleLeagueMatch.Play(match, seed: 5), _ => match.SecondInnings.TotalBalls == 20);
        Assert.Equal((0, 3), (Marked(match.FirstInnings), Marked(match.SecondInnings)));

        int Marked(MatchInnings innings) =>
            new Scorecard(match, innings)
                .DescendantsAndSelf()
                .OfType<ListRow>()
                .Count(row => row.MarkColor == Palette.Lime);
    }

    [Fact]
    public void Scorecard_lists_batsmen_in_batting_order()
    {
        string[] names = ["Ann Ray", "Bob Lee", "Cy Fox"];
        MatchBattingRecord[] records =
        [
            .. names.Select(
                (name, i) =>
                    new MatchBattingRecord
                    {
                        PlayerId = i + 1,
                        PlayerName = name,
                        BattingPosition = i + 1,
                        IsWaiting = false,
                    }
            ),
        ];
        var innings = new MatchInnings { HasStarted = true, BattingScoreCard = [records[2], records[0], records[1]] };
        var read = new Scorecard(new(), innings)
            .DescendantsAndSelf()
            .OfType<Label>()
            .Select(label => label.Text)
            .Where(names.Contains);
        Assert.Equal(names, read);
    }

    /// <summary>The page must also contain the commentary at the toss, between the overs and at the end.</summary>
    [Fact]
    public void Commentary_page_contains_everything_said_during_the_match()
    {
        var match = SampleLeagueMatch.CreateFinished(5);
        string[] said = [.. match.Events.Select(step => Commentary.GetComment(match, step)).Where(text => text != "")];
        var book = new OverByOver(match);
        foreach (var over in book.Children.OfType<PressableArea>())
            over.Pressed!();
        string[] read = [.. book.DescendantsAndSelf().OfType<Paragraph>().Select(line => line.Text)];
        Assert.Equal(said.Order(), read.Order());
    }
}
