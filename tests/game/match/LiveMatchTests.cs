using Vantrel.Core;
using Vantrel.Look;
using Vantrel.Server;
using Icon = Material.Icons.MaterialIconKind;
using Regex = System.Text.RegularExpressions.Regex;

namespace Vantrel.Game.Tests;

/// <summary>Tests watching a league match, from the page before the match to the scorecards after it.</summary>
public sealed class LiveMatchTests : LeagueMatchTests
{
    MatchResultView? Result => Game.Page?.RootView as MatchResultView;

    /// <summary>Lets another manager write a message in the chat about the match.</summary>
    void ReceiveMessage(string text) =>
        ChangeWorld(() => World.Chats.Write(Chats.BoxOf(match), World.Managers[1], text));

    /// <summary>The coach uses cards to improve players.</summary>
    [Fact]
    public void Assistant_suggests_the_coach_to_a_manager_with_an_unused_card()
    {
        UnlockCoachWithCard();

        OpenMatchAndReadAboutStars();

        Driver.See("upgrading our players");
    }

    /// <summary>The coach uses cards to improve players. The assistant explains this only once.</summary>
    [Fact]
    public void Assistant_does_not_suggest_a_coach_whom_she_has_already_explained()
    {
        UnlockCoachWithCard();
        Game.SeenHints.Add(KitOpening.CoachLessonKey);

        OpenMatchAndReadAboutStars();
        Driver.Wait(3); // the suggestion would follow soon

        Assert.False(Driver.Shows("upgrading our players"));
    }

    /// <summary>Opens the page before the match, on which the assistant first explains the teams' stars.</summary>
    void OpenMatchAndReadAboutStars()
    {
        Go(new ToMatch(match.Id));
        Driver.See("The star rating represents");
        Driver.Press(Key.Space);
        Driver.DontSee("The star rating represents");
    }

    void UnlockCoachWithCard()
    {
        SetManagerLevel(5);
        ChangeWorld(() => World.CoachCards.Draw(Manager, level: 1));
    }

    [Fact]
    public void Match_start_is_not_announced_once_the_manager_has_left_its_page()
    {
        Go(new ToMatch(match.Id));
        Driver.See("Set line-up");
        // after two steps, the match isn't even the previous page any more
        Go(new ToSquad());
        Go(new ToNotifications());

        AdvanceMatchTo(part: 0);
        Driver.Wait(2);

        Assert.False(Driver.Shows("The match is starting!"));
    }

    [Fact]
    public void Manager_in_the_chat_is_told_that_the_match_begins_but_stays_there()
    {
        OpenChatBeforeMatch();

        AdvanceMatchTo(part: 0);
        Driver.See("The match is starting!");

        AdvanceMatchTo(part: .2);
        Driver.Wait(5);
        Assert.Null(LiveView);
    }

    [Fact]
    public void Chat_opened_before_a_match_closes_onto_the_live_match()
    {
        OpenChatBeforeMatch();
        AdvanceMatchTo(part: .2);

        Driver.Press(Key.Escape);
        AdvanceMatchTo(part: .3);

        WaitForLiveMatch();
    }

    void OpenChatBeforeMatch()
    {
        Go(new ToMatch(match.Id));
        Driver.See("Set line-up");
        WaitForListening(Rooms.OfMatch(match.Id));
        UpcomingMatch.ChatButton.Press();
    }

    UpcomingMatchView UpcomingMatch => (UpcomingMatchView)Game.Page!.RootView;

    [Fact]
    public void Page_of_the_next_match_counts_new_chat_messages()
    {
        ReceiveMessage("Good luck!");

        Go(new ToMatch(match.Id));
        Driver.See("Set line-up");

        Assert.Equal(1, UpcomingMatch.ChatButton.NewsCount);
    }

    [Fact]
    public void Chat_message_read_before_a_match_does_not_count_as_new_during_it()
    {
        ReceiveMessage("Good luck!");
        OpenChatBeforeMatch();
        Driver.See("Good luck!");

        ClosePopups();
        AdvanceMatchTo(part: .3);
        WaitForLiveMatch();

        Assert.Equal(0, LiveView!.ChatButton.NewsCount);
    }

    /// <summary>While the match needs attention, no other news interrupts the manager.</summary>
    [Fact]
    public void Match_on_the_home_page_needs_attention_when_it_is_about_to_end()
    {
        AdvanceMatchTo(part: .5);
        Go(new ToHome());
        var panel = Driver.Screen.FindDeep<ModernHomeView>()!.NextMatch;
        Driver.WaitUntil(() => panel.Watch.Active && !panel.NeedsAttention);

        AdvanceMatchTo(part: .95);

        Assert.True(panel.NeedsAttention);
    }

    /// <summary>An over consists of six balls. Its summary ends with the runs, such as "7 off this over".</summary>
    [Fact]
    public void Commentary_of_a_live_match_sums_up_each_over()
    {
        WatchMatchFrom(part: .3);

        WatchSixMoreBalls();

        var overSummary = LiveView!.Feed.FindDeep<Paragraph>(line =>
            line.Text.StartsWith("Over ") && line.Text.EndsWith("off this over")
        );
        Assert.NotNull(overSummary);
    }

    void WatchSixMoreBalls()
    {
        Driver.Wait(2); // until the page has caught up with the match
        int ballsBefore = LiveMatch.FirstInnings.TotalBalls;
        AdvanceMatchTo(part: .35);
        Driver.WaitUntil(() => LiveMatch.FirstInnings.TotalBalls >= ballsBefore + Match.BallsPerOver);
    }

    /// <summary>The list would jump while the manager scrolls.</summary>
    [Fact]
    public void Open_scorecard_does_not_change_until_the_mouse_button_is_released()
    {
        WatchMatchFrom(part: .3);
        HoldMouseButtonOnScorecard();

        ReceiveWholeMatch();
        Driver.Wait(5);
        string finalScore = $"{LiveMatch.FirstInnings.TotalRuns}/{LiveMatch.FirstInnings.TotalWickets}";
        Assert.False(IsInScorecards(finalScore));

        Driver.Screen.Pointer.Cancel(); // releases the button
        Driver.Wait(0);
        Assert.True(IsInScorecards(finalScore));
    }

    /// <summary>Opens the scorecards of the live match, and presses the mouse button there.</summary>
    void HoldMouseButtonOnScorecard()
    {
        Driver.Wait(2);
        Driver.Tap(LiveView!.ScoreCards);
        Driver.See("1st innings");
        var scorecard = Driver.Screen.FindDeep<Scorecard>()!.ScreenArea;
        Driver.Screen.Pointer.Down(new(scorecard.MidX, scorecard.Top + 100));
    }

    bool IsInScorecards(string text) =>
        Driver.Screen.FindDeep<MatchBook>()!.FindDeep<Label>(label => label.Text == text) != null;

    /// <summary>Lets the match end, and waits until the page has received all its events.</summary>
    void ReceiveWholeMatch()
    {
        AdvanceToEndOfMatch();
        int eventCount = ReadWorld(() => World.PlayedMatches[match.Id].Replay(out _).Count());
        Driver.WaitUntil(() => LiveMatch.Events.Count == eventCount);
    }

    [Fact]
    public void Summary_of_a_watched_match_leads_to_its_scorecards_and_commentary()
    {
        WatchMatchFrom(part: .3);
        OpenScorecardsAfterMatch();

        Driver.Tap("Commentary", () => Result!.FindDeep<OverByOver>(commentary => commentary.IsVisible) != null);
    }

    [Fact]
    public void Unread_chat_message_still_counts_as_new_after_the_match()
    {
        WatchMatchFrom(part: .3);
        ReceiveMessage("Who else is here?");
        Driver.WaitUntil(() => LiveView!.ChatButton.NewsCount == 1);

        OpenScorecardsAfterMatch();

        Assert.Equal(1, Result!.ChatButton.NewsCount);
    }

    /// <summary>Watches the match to its end, and opens the scorecards from its summary.</summary>
    void OpenScorecardsAfterMatch()
    {
        AdvanceToEndOfMatch();
        Driver.WaitUntil(() => Game.Page is MatchSummaryController);
        Driver.ScrollTo("Next league match");
        Driver.ScrollTo("Scorecards");
        Driver.Tap("Scorecards", () => Result is { Part.HasContents: true });
    }

    [Fact]
    public void Match_can_be_bookmarked_again_after_its_bookmark_was_removed()
    {
        BecomeMember();
        OpenPlayedMatch();
        AddBookmark();
        WaitForBookmark();

        RemoveBookmarkOnItsPage();
        AddBookmark();

        WaitForBookmark();
    }

    /// <summary>Lets the match end, and opens its scorecards.</summary>
    void OpenPlayedMatch()
    {
        AdvanceToEndOfMatch();
        Go(new ToPlayedMatch(match.Id));
        Driver.WaitUntil(() => Result is { Part.HasContents: true });
        ClosePopups();
    }

    /// <summary>Visits the list of bookmarks while the match's bookmark is removed.</summary>
    void RemoveBookmarkOnItsPage()
    {
        Go(new ToBookmarks());
        ChangeWorld(() => World.Bookmarks.Remove(Manager, World.SavedBookmarksOf[Manager.Id][0].Id));
        Game.Frame!.OnBack();
    }

    /// <summary>Presses the bookmark button, which is an outline until the match has a bookmark.</summary>
    void AddBookmark()
    {
        Driver.WaitUntil(() => Result!.BookmarkButton.Icon == Icon.BookmarkOutline);
        Result!.BookmarkButton.Press();
    }

    void WaitForBookmark() => Driver.WaitUntil(() => Result!.BookmarkButton.Icon == Icon.Bookmark);

    [Fact]
    public void Page_of_a_match_that_does_not_exist_shows_only_a_message()
    {
        Go(new ToMatch(99_999_999));
        Driver.See("This match is no longer available.");

        Assert.False(Driver.Shows("Chance of winning"));
    }

    const string FantasyResult = "1st of 90";
    const string CupResult = "Both our teams";

    /// <summary>The club also plays in a cup, and the manager in a fantasy league. Their results appear as news.</summary>
    [Fact]
    public void Other_results_of_the_day_wait_until_the_manager_leaves_the_match()
    {
        WatchMatchFrom(part: .3);
        AddResultsOfTheDay();
        WatchUntilLaterNewsHasPassed();
        Assert.False(Driver.Shows(FantasyResult));
        Assert.False(Driver.Shows(CupResult));

        Go(new ToFinances());

        Driver.See(CupResult);
        Driver.See(FantasyResult);
    }

    /// <summary>Adds urgent news, which mustn't wait behind the results, and waits until it has disappeared again.</summary>
    void WatchUntilLaterNewsHasPassed()
    {
        AddUrgentNews("York Rams have bid more.");
        Driver.See("York Rams");
        Driver.DontSee("York Rams");
        Driver.Wait(2); // the next news would appear now
    }

    void AddResultsOfTheDay() =>
        ChangeWorld(() =>
        {
            long tomorrow = World.Now + WorldClock.Day;
            World.Notices.Add(Manager, $"Fantasy league: {FantasyResult}", PageNames.FantasyDay, 1, tomorrow);
            World.Notices.Add(Manager, $"{CupResult} won", PageNames.IndependenceCup, urgentUntil: tomorrow);
        });

    /// <summary>
    /// The page knows a match only from the server's events. After the server was away, it must neither miss a ball nor
    /// count one twice.
    /// </summary>
    [Fact]
    public void Every_ball_counts_once_if_the_server_restarts()
    {
        WatchMatchFrom(part: .3);
        WaitForPlayedBalls();

        RestartServer();
        AdvanceMatchTo(part: .35);
        WaitForPlayedBalls();

        AssertBallsCountedOnce(LiveMatch.FirstInnings, inningsNumber: 1);
    }

    /// <summary>The page must neither miss a ball nor count one twice, not even in the innings that has ended.</summary>
    [Fact]
    public void Every_ball_counts_once_if_the_server_restarts_after_the_innings_break()
    {
        WatchMatchFrom(part: .3);
        AdvanceMatchTo(part: .6); // the second innings has begun
        WaitForPlayedBalls();

        RestartServer();
        AdvanceMatchTo(part: .65);
        WaitForPlayedBalls();

        AssertBallsCountedOnce(LiveMatch.FirstInnings, inningsNumber: 1);
        AssertBallsCountedOnce(LiveMatch.SecondInnings, inningsNumber: 2);
    }

    /// <summary>Stops the server for some seconds.</summary>
    void RestartServer()
    {
        StopServer();
        Driver.Wait(5);
        StartServer();
    }

    /// <summary>
    /// Checks that no ball of an innings is missing, or was counted twice. The page adds up the totals ball by ball,
    /// while the last ball says its number, and the score after it.
    /// </summary>
    void AssertBallsCountedOnce(MatchInnings innings, int inningsNumber)
    {
        var lastBall = LiveMatch.Events.Last(step => step.IsBall() && step.InningsNumber == inningsNumber);
        Assert.Equal(lastBall.Over * Match.BallsPerOver + lastBall.Ball, innings.TotalBalls);
        Assert.Equal(lastBall.Total, innings.TotalRuns);
    }

    /// <summary>Waits until the page has shown every ball that has been bowled on the server.</summary>
    void WaitForPlayedBalls()
    {
        int playedBalls = ReadWorld(() => CountBalls(World.Broadcasts.GetCurrent(match).Match));
        WaitForPush(() =>
        {
            Driver.Settle();
            return CountBalls(LiveMatch) >= playedBalls;
        });
    }

    static int CountBalls(Match match) => match.FirstInnings.TotalBalls + match.SecondInnings.TotalBalls;

    /// <summary>Closing a celebration usually starts the music of the pages again, but a match has its own.</summary>
    [Fact]
    public void Match_music_goes_on_when_a_celebration_from_before_the_match_is_closed()
    {
        Go(new ToMatch(match.Id));
        ReachLevel(3);
        Driver.See("Level up!");
        AdvanceMatchTo(part: .1);
        WaitForLiveMatch();

        Driver.Tap("Great!");
        Driver.DontSee("Level up!");
        Driver.Settle();

        Assert.Equal(Sounds.MatchMusic, Game.Audio.Sound.Music.CurrentSound);
    }

    void ReachLevel(int level) =>
        ChangeWorld(() =>
        {
            int missingPoints = Reputations.PointsOf(level) - Manager.Reputation;
            World.Reputations.Earn(Manager, missingPoints, reason: "Test");
        });

    [Fact]
    public void Match_music_ends_when_the_manager_leaves_the_match()
    {
        WatchMatchFrom(part: .1);
        Driver.WaitUntil(() => Game.Audio.Sound.Music.CurrentSound == Sounds.MatchMusic);

        Go(new ToLogin());

        Assert.Equal(Sounds.PagesMusic, Game.Audio.Sound.Music.CurrentSound);
    }

    [Fact]
    public void Replay_of_a_finished_match_does_not_reveal_its_result()
    {
        OpenReplay();

        Assert.Equal(0, LiveMatch.WinnerTeamId);
        Assert.Equal("", LiveMatch.ResultMessage);
    }

    [Fact]
    public void Replay_can_be_shown_at_triple_speed()
    {
        OpenReplay();

        // the speed goes from normal to double, and then to triple
        Driver.Tap(LiveView!.SpeedButton);
        Driver.Tap(LiveView.SpeedButton);

        Driver.WaitUntil(() => Driver.Screen.Time.Scale == 3);
    }

    [Fact]
    public void Skipping_all_parts_of_a_replay_leads_back_to_the_match()
    {
        OpenReplay();

        while (LiveView != null)
        {
            Driver.Tap(LiveView.SkipButton);
            Driver.Settle();
        }

        Driver.See("Commentary");
    }

    /// <summary>Lets the match end, and watches the first balls of its replay.</summary>
    void OpenReplay()
    {
        AdvanceToEndOfMatch();
        Driver.Wait(2);
        Go(new ToPlayedMatch(match.Id));
        Driver.Tap("Watch", () => LiveView != null);
        Driver.WaitUntil(() => LiveView != null && LiveMatch.FirstInnings.TotalBalls is > 1 and < 10);
    }

    /// <summary>The manager sees each ball a little later than it is played, and the list mustn't reveal the next ones.</summary>
    [Fact]
    public void Match_list_shows_the_score_that_the_manager_has_seen_in_the_match()
    {
        WatchMatchUntilServerIsAhead();
        var seenInnings = LiveMatch.FirstInnings;

        Go(new ToMatchTrackers());

        Driver.WaitUntil(() => ShowsInMatchList($"{seenInnings.TotalRuns}/{seenInnings.TotalWickets}"));
    }

    /// <summary>Lets the match go on without drawing what happens there, until the server has a higher score.</summary>
    void WatchMatchUntilServerIsAhead()
    {
        AdvanceMatchTo(part: .25);
        Go(new ToLiveMatch(match.Id));
        Driver.WaitUntil(() => FirstPlayerCard != null);
        AdvanceMatchTo(part: .4);
        int runsOnServer = ReadWorld(() => World.Broadcasts.GetCurrent(match).Match.FirstInnings.TotalRuns);
        Assert.NotEqual(runsOnServer, LiveMatch.FirstInnings.TotalRuns);
    }

    bool ShowsInMatchList(string score) =>
        Driver.Screen.FindDeep<MatchTrackerView>()?.FindDeep<Label>(label => label.Text.StartsWith(score)) != null;

    [Fact]
    public void Open_hint_does_not_delay_the_match_result()
    {
        WatchMatchFrom(part: .25);
        Game.Show(new PopOver(LiveView!.Board, new Hint("Who plays")) { IsInformation = true });
        Driver.See("Who plays");

        AdvanceToEndOfMatch();

        Driver.WaitUntil(() => Game.Page is MatchSummaryController);
    }

    [Fact]
    public void Urgent_news_appears_below_the_score_of_a_watched_match()
    {
        WatchMatchFrom(part: .25);

        var banner = ShowUrgentNews();

        Assert.True(banner.ScreenArea.Top >= LiveView!.Overs.ScreenArea.Bottom, "The score is hidden");
    }

    [Fact]
    public void Urgent_news_moves_to_the_top_when_the_manager_leaves_the_match()
    {
        const int HeightOfHeader = 100;
        WatchMatchFrom(part: .25);
        var banner = ShowUrgentNews();
        Assert.True(banner.ScreenArea.Top > HeightOfHeader, "The score is hidden");

        Go(new ToLeague());
        Driver.Settle();

        Assert.InRange(banner.ScreenArea.Top, 1, HeightOfHeader);
    }

    UrgentBanner ShowUrgentNews()
    {
        AddUrgentNews("York Rams have bid more.");
        WaitForPush(() => Driver.Shows("York Rams have bid more."));
        return Driver.Screen.FindDeep<UrgentBanner>()!;
    }

    /// <summary>The oldest matches were stored without their course, so only the score is left after an update.</summary>
    [Fact]
    public void Match_that_can_no_longer_be_replayed_still_shows_its_result()
    {
        AdvanceToEndOfMatch();
        Driver.WaitUntil(() => match.Status == MatchStatus.Ended);
        ChangeWorld(() =>
        {
            var record = World.PlayedMatches.Edit(World.PlayedMatches[match.Id]);
            record.Version--;
            record.Course = "";
        });

        Go(new ToPlayedMatch(match.Id));
        Driver.Settle();
        ClosePopups();

        Driver.See("Only the result of this match was recorded.");
        Driver.See($"{match.Home.Runs}/{match.Home.Wickets}");
        string stadium = ReadWorld(() => Stadiums.NameOf(World.Clubs[match.HomeId]));
        Driver.See(stadium);
    }

    /// <summary>
    /// The server writes the commentary without seeing the ground, where the field depends on the bowler and the
    /// powerplay.
    /// </summary>
    [Fact]
    public void Commentary_on_runs_and_stops_names_only_fielders_whom_the_ground_shows()
    {
        WatchMatchFrom(.9);
        Driver.WaitUntil(() => LiveMatch.Events.Count > 0);

        int mentions = 0;
        bool isPowerplay = false;
        foreach (var step in LiveMatch.Events)
        {
            if (step.EventType is EventKind.PowerplayStart or EventKind.PowerplayEnd or EventKind.InningsStart)
                isPowerplay = step.EventType == EventKind.PowerplayStart;
            if (step.EventType != EventKind.Runs || step.IsWicketOrBoundary())
                continue;
            bool spins = BowlingStyles.IsSpin(LiveMatch.GetPlayer(step.BowlerId)!.BowlingStyle);
            var field = FieldSetting.GetPlaces(spins, Aggression.Defensive, leftHanded: false, isPowerplay);
            var standing = field.Select(place => place.Name.ToLowerInvariant()).ToHashSet();
            var named = positionNames.Matches(step.Commentary.ToLowerInvariant()).Select(match => match.Value).ToList();
            Assert.Subset(standing, named.ToHashSet());
            mentions += named.Count;
        }
        Assert.True(mentions > 30);
    }

    /// <summary>Finds the names of fielding positions, the longest first: "deep cover" isn't "cover".</summary>
    static readonly Regex positionNames = new(
        string.Join('|', FieldPosition.All.Select(place => place.Name).OrderByDescending(name => name.Length))
            .ToLowerInvariant()
    );
}
