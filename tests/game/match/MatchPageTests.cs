using System.Runtime.CompilerServices;
using Vantrel.Core;
using Vantrel.Look;

namespace Vantrel.Game.Tests;

/// <summary>Tests the pages about a match that the server plays: before it, while it is live, and afterwards.</summary>
public class MatchPageTests
{
    /// <summary>The ID of <see cref="SampleLeagueMatch"/>.</summary>
    const int MatchId = 504;

    // the IDs of the clubs that play it, and of another one
    const int HomeTeam = 5;
    const int AwayTeam = 4;
    const int OtherTeam = 9;

    /// <summary>Opens the popup with a piece of news about a league match.</summary>
    static ScreenDriver OpenNews(NewsPopup news, params CannedAnswer[] otherAnswers)
    {
        CannedAnswer[] answers =
        [
            (ApiHelper.GetPopups(), new NewsPopupData { PopupList = [news] }),
            (ApiHelper.MarkPopupSeen(0), new()),
            .. otherAnswers,
        ];
        return new(new GamePage(new ToNewsPopups(), answers) { Manager = SampleLeague.Manager });
    }

    static MatchSummaryData CopySummary(MatchSummaryData summary) =>
        Json.CreateFromJson<MatchSummaryData>(summary.EncodeToJson());

    /// <summary>After a win in the league, the manager can open a kit with rewards for a limited time.</summary>
    [Fact]
    public void Victory_kit_expires_while_the_match_summary_is_open()
    {
        var summary = CopySummary(SampleSummary.League);
        summary.KitTimeLeft = 2;
        var page = new GamePage(new ToMatchSummary(MatchId), (ApiHelper.GetMatchSummary(MatchId), summary));
        var driver = new ScreenDriver(page);
        driver.See("Expires in");

        driver.See("Kit expired!");

        driver.DontSee("Open");
    }

    /// <summary>
    /// After a win in the league, the manager can open a kit with rewards, once and for a limited time.
    /// </summary>
    [Theory]
    [InlineData(true, "Kit claimed!")]
    [InlineData(false, "Kit expired!")]
    public void League_win_news_says_why_there_is_no_kit_to_open(bool hasOpenedKit, string reason)
    {
        var news = SampleLeague.Result;
        news.LeagueMatchResultData.CanOpenKit = false;
        news.LeagueMatchResultData.HasOpenedKit = hasOpenedKit;

        var driver = OpenNews(news);

        driver.See(reason);
        driver.DontSee("Open");
    }

    /// <summary>After a defeat, the manager can ask the winner for another match.</summary>
    [Fact]
    public void Back_key_leads_from_the_revenge_page_to_the_match_result()
    {
        var driver = OpenNewsOfDefeat();
        // on the revenge page, the manager also chooses the pitch
        driver.Tap("Take revenge", until: "Pitch");

        driver.Press(Key.Escape);

        driver.WaitUntil(() => driver.Screen.FindDeep<RevengeView>() == null);
        driver.See("The match");
    }

    static ScreenDriver OpenNewsOfDefeat()
    {
        var news = SampleLeague.Defeat;
        int matchId = news.LeagueMatchResultData.Match.Id;
        return OpenNews(news, (ApiHelper.GetRevengeOptions(matchId), SampleChallenges.Offer));
    }

    [Fact]
    public void Cheering_for_a_side_is_confirmed_and_counted()
    {
        var driver = new ScreenDriver(SampleLeagueMatch.OpenSpectatorPage());
        driver.See("Cheers");
        driver.See("17"); // the number of managers who cheer for the home side

        driver.Tap(driver.Screen.FindDeep<CheerPanel>()!.HomeButton);
        driver.See("Are you sure you want to cheer for Millbrook Flames?");
        driver.Tap("Yes");

        driver.See("You cheered for Millbrook Flames");
        driver.See("18");
    }

    /// <summary>News usually appears above the open page. Shortly before a match, it would be in the way.</summary>
    [Theory]
    [InlineData(600, true)]
    [InlineData(10, false)]
    public void News_may_not_cover_the_page_of_a_match_about_to_begin(int secondsUntilMatch, bool mayAppear)
    {
        var page = OpenPageBeforeMatch(secondsUntilMatch);

        Assert.Equal(mayAppear, page.Game.Attention != Attention.All);
    }

    static GamePage OpenPageBeforeMatch(int secondsUntilMatch)
    {
        Match match = new()
        {
            Id = MatchId,
            Status = MatchStatus.Future,
            TimeLeft = secondsUntilMatch,
        };
        var page = new GamePage(
            new ToMatch(MatchId),
            (ApiHelper.GetMatch(MatchId), new MatchViewPage { Match = match })
        );

        new ScreenDriver(page).See("If they win the toss"); // part of this page
        return page;
    }

    /// <summary>
    /// If the page didn't name the winner, the manager would wait forever for a forfeited match to begin.
    /// </summary>
    [Theory]
    [InlineData(1, "Bath Owls has forfeited the match. York Rams is declared the winner.")]
    [InlineData(2, "York Rams has forfeited the match. Bath Owls is declared the winner.")]
    public void Page_of_a_forfeited_match_names_its_winner(int winnerId, string message)
    {
        Match match = new()
        {
            Id = MatchId,
            Status = MatchStatus.Forfeited,
            HomeTeamId = 1,
            HomeTeamName = "York Rams",
            AwayTeamId = 2,
            AwayTeamName = "Bath Owls",
            WinnerTeamId = winnerId,
        };

        var driver = new ScreenDriver(
            new GamePage(new ToMatch(MatchId), (ApiHelper.GetMatch(MatchId), new MatchViewPage { Match = match }))
        );

        driver.See(message);
    }

    /// <summary>The status of the match on the server, which tells it to the page of the upcoming match.</summary>
    string matchStatus = MatchStatus.Future;

    /// <summary>How often the page of the upcoming match has requested it.</summary>
    int matchRequestCount;

    /// <summary>Opens the page on which the manager waits for a match to begin.</summary>
    (GamePage Page, ScreenDriver Driver) OpenUpcomingMatch()
    {
        var page = CreateUpcomingMatchPage();
        var driver = new ScreenDriver(page);
        driver.See("If they win the toss");
        return (page, driver);
    }

    GamePage CreateUpcomingMatchPage() =>
        new(new ToMatch(MatchId), new CannedAnswer(ApiHelper.GetMatch(MatchId).Path, _ =>
            {
                matchRequestCount++;
                return new MatchViewPage
                {
                    Match = new()
                    {
                        Id = MatchId,
                        Status = matchStatus,
                        HasMatchStarted = matchStatus == MatchStatus.Live,
                        TimeLeft = 1,
                    },
                };
            }));

    /// <summary>Tells the page, as the server does, that something has happened in the match.</summary>
    static void AnnounceMatchEvent(GamePage page) => page.Game.Server.Receive(Rooms.OfMatch(MatchId), new());

    /// <summary>
    /// In the big cups, the server simulates the whole match at its start, and reports it as ended right away.
    /// </summary>
    [Fact]
    public void Manager_waiting_for_a_match_sees_it_before_the_result()
    {
        var (page, driver) = OpenUpcomingMatch();

        matchStatus = MatchStatus.Ended;
        AnnounceMatchEvent(page);

        driver.WaitUntil(() => page.Game.Page?.Route is ToReplay);
    }

    /// <summary>
    /// The server announces every ball, but the page of an upcoming match only needs to know that the match has begun.
    /// </summary>
    [Fact]
    public void Match_is_not_requested_at_every_ball_while_a_dialog_is_open()
    {
        var (page, driver) = OpenUpcomingMatch();
        // the dialog keeps the manager on this page when the match begins
        page.Game.Dialogs.ShowMessage("Busy", "He reads this.");
        matchStatus = MatchStatus.Live;
        PlayBall();
        int requestsAfterFirstBall = matchRequestCount;

        for (int ball = 2; ball <= 10; ball++)
            PlayBall();

        Assert.Equal(requestsAfterFirstBall, matchRequestCount);

        void PlayBall()
        {
            AnnounceMatchEvent(page);
            driver.Settle();
        }
    }

    public static TheoryData<Route> PagesOfWatchedMatch => [new ToLiveMatch(MatchId), new ToReplay(MatchId)];

    /// <summary>The page of a match that is live or replayed requests the latest events again and again.</summary>
    [Theory, MemberData(nameof(PagesOfWatchedMatch))]
    public void Watched_match_continues_after_failed_requests(Route page)
    {
        const int BallsAtStart = 20;
        var (matchAnswer, eventsAnswer) = CreateBroadcast(BallsAtStart);
        var driver = new ScreenDriver(new GamePage(page, matchAnswer, FailTwice(eventsAnswer)));

        driver.WaitUntil(() => failedRequestCount == 2);

        driver.WaitUntil(() => driver.Screen.FindDeep<LiveMatchView>()?.Match.SecondInnings.TotalBalls > BallsAtStart);
    }

    int eventsRequestCount;
    int failedRequestCount;

    /// <summary>Answers the first request for events, lets the second and the third fail, and answers all others.</summary>
    CannedAnswer FailTwice(CannedAnswer answer) =>
        answer with
        {
            Respond = request =>
            {
                eventsRequestCount++;
                if (eventsRequestCount is not (2 or 3))
                    return answer.Respond(request);
                failedRequestCount++;
                return new() { Status = ResponseStatus.Error };
            },
        };

    /// <summary>Returns the answers to the requests for a match and for its events.</summary>
    /// <param name="ball">The ball of the second innings, from 0 to 120, at which the manager begins to watch.</param>
    static (CannedAnswer Match, CannedAnswer Events) CreateBroadcast(int ball)
    {
        var answers = new SampleBroadcast(ball, BroadcastSeed) { AtOnce = true }.Answers;
        return (answers[0], answers[1]);
    }

    const int BroadcastSeed = 5;

    static readonly Match endOfBroadcast = SampleLeagueMatch.CreateFinished(BroadcastSeed);

    public static TheoryData<int, string> OutcomesForClubs =>
        new()
        {
            { endOfBroadcast.WinnerTeamId, "You win!" },
            { endOfBroadcast.WinnerTeamId == HomeTeam ? AwayTeam : HomeTeam, "You lose" },
            { OtherTeam, "It's over!" },
        };

    [Theory, MemberData(nameof(OutcomesForClubs))]
    public void Watched_match_ends_with_the_outcome_for_the_managers_club(int clubId, string outcome)
    {
        int ballNearTheEnd = endOfBroadcast.SecondInnings.TotalBalls - 8;
        var (matchAnswer, eventsAnswer) = CreateBroadcast(ballNearTheEnd);

        var driver = new ScreenDriver(
            new GamePage(new ToLiveMatch(MatchId), matchAnswer, eventsAnswer) { Manager = new() { TeamId = clubId } }
        );

        driver.See(outcome);
    }

    /// <summary>
    /// The page compares how many runs both sides had after the same number of balls. That would be misleading if the
    /// first side was bowled out early, because it has scored fast, while its opponent can use all the overs.
    /// </summary>
    [Theory]
    [InlineData(120, true), InlineData(51, false)]
    public void Chase_is_compared_only_with_a_side_that_batted_all_overs(int ballsInFirstInnings, bool isCompared)
    {
        var board = new Scoreboard();

        board.Show(CreateChaseFifteenRunsAhead(ballsInFirstInnings));

        var comparison = board.FindDeep<Label>(label => label.Text == "15 ahead")!;
        Assert.Equal(isCompared, comparison.Active);
    }

    /// <summary>Creates a match in which the first side had 25 runs after 47 balls, and the second has 40.</summary>
    static Match CreateChaseFifteenRunsAhead(int ballsInFirstInnings)
    {
        // seven overs and five balls
        var ball47 = new MatchEvent
        {
            EventType = EventKind.Runs,
            InningsNumber = 1,
            Over = 7,
            Ball = 5,
            Total = 25,
        };
        return new()
        {
            TotalOvers = 20,
            MaxWickets = 10,
            Events = [ball47],
            FirstInnings = new()
            {
                HasStarted = true,
                TotalRuns = 60,
                TotalBalls = ballsInFirstInnings,
            },
            SecondInnings = new()
            {
                HasStarted = true,
                TotalRuns = 40,
                TotalBalls = 47,
            },
        };
    }

    /// <summary>
    /// The reason must be visible without scrolling, and no button should lead back to the match that the manager has
    /// just watched.
    /// </summary>
    [Fact]
    public void Summary_of_a_watched_defeat_shows_its_reason_at_once()
    {
        var driver = new ScreenDriver(new GamePage(new ToMatchSummary(MatchId, Data: SampleSummary.LeagueLost)));

        driver.See("5 wickets were still in hand.");
        driver.DontSee("View match");
    }

    /// <summary>Two players in this match have the same name.</summary>
    [Fact]
    public void Player_of_the_match_is_found_by_ID_not_by_name()
    {
        const string Name = "Ed Fox";
        const int NamesakeId = 1;
        const int BestPlayerId = 2;
        var summary = new MatchSummaryData
        {
            Match = new() { PlayerOfTheMatchId = BestPlayerId, PlayerOfTheMatchName = Name },
            TeamSummaries =
            [
                new() { TeamId = 1, Batsmen = [new() { PlayerId = NamesakeId, PlayerName = Name }] },
                new() { TeamId = 2, Batsmen = [new() { PlayerId = BestPlayerId, PlayerName = Name }] },
            ],
        };

        Assert.Equal(BestPlayerId, BestPlayerPanel.TryCreate(summary)!.PlayerId);
    }

    /// <summary>A wicket is worth as much as 16 runs.</summary>
    [Theory]
    [InlineData(1, 3, "3-27")]
    [InlineData(15, 3, "15 off 10 · 3-27")]
    [InlineData(60, 0, "60 off 10")]
    [InlineData(60, 1, "60 off 10 · 1-27")]
    public void Result_shows_only_notable_figures_of_the_player_of_the_match(int runs, int wickets, string figures)
    {
        const int BestPlayerId = 7;
        var match = new Match
        {
            TotalOvers = 20,
            PlayerOfTheMatchId = BestPlayerId,
            PlayerOfTheMatchName = "Ed Fox",
        };
        match.FirstInnings.BattingScoreCard =
        [
            new()
            {
                PlayerId = BestPlayerId,
                IsWaiting = false,
                RunsScored = runs,
                BallsFaced = 10,
            },
        ];
        match.SecondInnings.BowlingScoreCard =
        [
            new()
            {
                PlayerId = BestPlayerId,
                BallsBowled = 24,
                Wickets = wickets,
                RunsConceded = 27,
            },
        ];
        var result = new ResultScene();

        result.Show(match);

        Assert.Contains(figures, result.DescendantsAndSelf().OfType<Label>().Select(label => label.Text));
    }

    /// <summary>The summary of any match has a panel with tasks that prepare the club for its league match.</summary>
    [Fact]
    public void Preparation_panel_turns_to_the_next_match_when_the_league_match_ends()
    {
        const int LeagueMatchId = 7;
        var summary = new MatchSummaryData
        {
            Preparation = new() { MatchId = LeagueMatchId, Progress = .5f },
        };
        var page = new GamePage(new ToMatchSummary(MatchId), (ApiHelper.GetMatchSummary(MatchId), summary));
        var driver = new ScreenDriver(page);
        driver.See("Your league match");

        // the server now counts down to the match after it
        summary.Preparation.SecondsUntilMatch = 600;
        page.Game.Server.Receive(Rooms.OfMatch(LeagueMatchId), new() { HasEnded = true });

        driver.See("Next league match");
    }

    /// <summary>
    /// The preparation tasks are at the bottom of the page. While they are out of sight, a hand would seem to point at
    /// something else.
    /// </summary>
    [Fact]
    public void Hand_points_at_the_next_preparation_task_once_it_is_visible()
    {
        var driver = OpenSummaryWithTasks(completedTask: "PLAY TWO 5-OVER MATCHES");
        driver.Wait(3);
        Assert.Null(FindPointer(driver));

        driver.ScrollTo("TRAIN PLAYERS"); // the next task

        driver.WaitUntil(() => FindPointer(driver)?.Target.Name == "TRAIN PLAYERS");
    }

    /// <summary>Opens the summary of a match. All preparation tasks but one are still open.</summary>
    static ScreenDriver OpenSummaryWithTasks(string completedTask, [CallerMemberName] string test = "")
    {
        var summary = CopySummary(SampleSummary.Lost);
        foreach (var task in summary.Preparation.Tasks)
            task.Value = task.Name == completedTask ? 1 : 0;
        var page = new GamePage(new ToMatchSummary(MatchId), (ApiHelper.GetMatchSummary(MatchId), summary));
        var driver = new ScreenDriver(page, test);
        driver.See("Defeat");
        return driver;
    }

    static HandPointer? FindPointer(ScreenDriver driver) =>
        driver.Screen.FindDeep<HandPointer>(hand => hand.IsPointing);

    /// <summary>If "PLAY TWO 5-OVER MATCHES" were too long, its last word would be missing.</summary>
    [Fact]
    public void Longest_name_of_a_preparation_task_is_shown_in_full()
    {
        var driver = new ScreenDriver(new GamePage(new ToMatchSummary(MatchId, Data: SampleSummary.Lost)));

        driver.ScrollTo("MATCHES"); // fails if the word can't be read
    }

    [Fact]
    public void Scorecards_highlight_only_the_current_batsmen_and_bowler()
    {
        const int BatsmenAndBowler = 3;
        var match = PlayToSecondInnings();

        Assert.Equal(0, CountHighlightedRows(match, match.FirstInnings));
        Assert.Equal(BatsmenAndBowler, CountHighlightedRows(match, match.SecondInnings));
    }

    /// <summary>Plays a league match until twenty balls of the second innings have been bowled.</summary>
    static Match PlayToSecondInnings()
    {
        var match = SampleLeagueMatch.Create();
        foreach (var _ in SampleLeagueMatch.Play(match, seed: 5))
            if (match.SecondInnings.TotalBalls == 20)
                return match;
        throw new InvalidOperationException("The second innings was too short");
    }

    static int CountHighlightedRows(Match match, MatchInnings innings) =>
        new Scorecard(match, innings)
            .DescendantsAndSelf()
            .OfType<ListRow>()
            .Count(row => row.MarkColor == Palette.Lime);

    [Fact]
    public void Scorecard_lists_batsmen_in_batting_order()
    {
        var innings = new MatchInnings
        {
            HasStarted = true,
            BattingScoreCard = [CreateBatsman("Cy Fox", 3), CreateBatsman("Ann Ray", 1), CreateBatsman("Bob Lee", 2)],
        };

        var scorecard = new Scorecard(new(), innings);

        string[] names = ["Ann Ray", "Bob Lee", "Cy Fox"];
        var shownNames = scorecard
            .DescendantsAndSelf()
            .OfType<Label>()
            .Select(label => label.Text)
            .Where(names.Contains);
        Assert.Equal(names, shownNames);

        static MatchBattingRecord CreateBatsman(string name, int battingPosition) =>
            new()
            {
                PlayerId = battingPosition,
                PlayerName = name,
                BattingPosition = battingPosition,
                IsWaiting = false,
            };
    }

    /// <summary>Extras are runs that no batsman has scored: byes, leg byes and wides.</summary>
    [Fact]
    public void Scorecard_lists_the_extras_of_each_kind()
    {
        var innings = new MatchInnings
        {
            HasStarted = true,
            Byes = 3, // with the leg byes
            LegByes = 2,
            Wides = 4,
        };

        var notes = new Scorecard(new(), innings).DescendantsAndSelf().OfType<Paragraph>().Select(note => note.Text);

        Assert.Contains("Extras: 7 (b 1, lb 2, w 4)", notes);
    }

    /// <summary>The page must also contain the commentary at the toss, between the overs and at the end.</summary>
    [Fact]
    public void Commentary_page_contains_everything_said_during_the_match()
    {
        var match = SampleLeagueMatch.CreateFinished(seed: 5);
        var comments = match
            .Events.Select(step => Commentary.GetComment(match, step))
            .Where(text => text != "")
            .ToList();

        var page = new OverByOver(match);
        foreach (var over in page.Children.OfType<PressableArea>())
            over.Pressed!();

        var shownComments = page.DescendantsAndSelf().OfType<Paragraph>().Select(line => line.Text);
        Assert.NotEmpty(comments);
        Assert.Equal(comments.Order(), shownComments.Order());
    }
}
