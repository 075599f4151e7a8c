using Vantrel.Core;
using Vantrel.Look;
using Vantrel.Server;
using Icon = Material.Icons.MaterialIconKind;

namespace Vantrel.Game.Tests;

/// <summary>Tests watching a league match, from the page before the match to the scorecards after it.</summary>
public sealed class LiveMatchTests : LeagueMatchTests
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Assistant_suggests_the_coach_only_to_managers_who_do_not_know_it(bool knowsTheCoach)
    {
        ChangeWorld(() =>
        {
            World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(5);
            World.CoachCards.Draw(Manager, level: 1);
        });
        if (knowsTheCoach)
            Game.SeenHints.Add(KitOpening.CoachLessonKey);
        Go(new ToMatch(match.Id));
        Driver.See("The star rating represents");
        Driver.Press(Key.Space);
        Driver.DontSee("The star rating represents");
        Driver.Wait(3);
        Assert.Equal(!knowsTheCoach, Driver.Shows("upgrading our players"));
    }

    [Fact]
    public void Match_start_is_not_announced_once_the_manager_has_left_its_page()
    {
        Go(new ToMatch(match.Id));
        Driver.See("Set line-up");
        Go(new ToSquad());
        Go(new ToNotifications());
        AdvanceMatchTo(0);
        Driver.Wait(2);
        Assert.False(Driver.Shows("The match is starting!"));
    }

    /// <summary>While the result is awaited, no other news should appear on the home page.</summary>
    [Fact]
    public void Home_page_awaits_the_result_near_the_end_of_a_match()
    {
        AdvanceMatchTo(.5);
        Go(new ToHome());
        var info = Driver.Screen.FindDeep<ModernHomeView>()!.NextMatch;
        Driver.WaitUntil(() => info.Watch.Active && !info.NeedsAttention);
        foreach (double part in new[] { .6, .7, .8, .95 })
            AdvanceMatchTo(part);
        Assert.True(info.NeedsAttention);
    }

    [Fact]
    public void League_match_can_be_watched_live_and_read_about_afterwards()
    {
        ChangeWorld(() => World.Managers.Edit(Manager).MemberUntil = long.MaxValue);
        WriteMessage("Good luck!");
        Go(new ToMatch(match.Id));
        Driver.See("Set line-up");
        var before = (UpcomingMatchView)Game.Page!.RootView;
        Assert.Equal(1, before.ChatButton.NewsCount);
        // a manager who is in the chat when the match begins is notified, but stays in the chat
        before.ChatButton.Press();
        AdvanceMatchTo(0);
        Driver.See("The match is starting!");
        AdvanceMatchTo(.2);
        Driver.Wait(5);
        Assert.Null(LiveView);
        Driver.Press(Key.Escape);
        AdvanceMatchTo(.3);
        Driver.WaitUntil(() => LiveView != null);
        Driver.Wait(2);
        int balls = Balls();
        Assert.InRange(balls, 20, 110);
        AdvanceMatchTo(.35);
        Driver.WaitUntil(() => Balls() > balls);
        Assert.NotNull(
            LiveView!.Feed.FindDeep<Paragraph>(line =>
                line.Text.StartsWith("Over ") && line.Text.EndsWith("off this over")
            )
        );
        Assert.Equal(0, LiveView!.ChatButton.NewsCount);
        WriteMessage("Who else is here?");
        Driver.WaitUntil(() => LiveView!.ChatButton.NewsCount == 1);
        Driver.Tap(LiveView!.ScoreCards);
        Driver.See("1st innings");
        Assert.NotNull(Driver.Screen.FindDeep<MatchBook>()!.FindDeep<Label>(label => label.Text == LiveMatch.Title));

        // while the pointer is pressed on the page, the scorecard doesn't change. Afterwards, it shows the whole match
        var card = Driver.Screen.FindDeep<Scorecard>()!.ScreenArea;
        Driver.Screen.Pointer.Down(new(card.MidX, card.Top + 100));
        AdvanceMatchTo(1.01);
        int all;
        lock (World.Gate)
            all = World.PlayedMatches[match.Id].Replay(out _).Count();
        Driver.WaitUntil(() => LiveMatch.Events.Count == all);
        Driver.Wait(5);
        string runs = $"{LiveMatch.FirstInnings.TotalRuns}/{LiveMatch.FirstInnings.TotalWickets}";
        Assert.False(IsRead());
        Driver.Screen.Pointer.Cancel();
        Driver.Wait(0);
        Assert.True(IsRead());
        bool IsRead() => Driver.Screen.FindDeep<MatchBook>()?.FindDeep<Label>(label => label.Text == runs) != null;
        Driver.Press(Key.Escape);
        Driver.WaitUntil(() => Game.Page is MatchSummaryController);
        Driver.ScrollTo("Next league match");
        Driver.ScrollTo("Scorecards");
        Driver.Tap("Scorecards", () =>
            Game.Page is MatchResultController { RootView: MatchResultView { Part.HasContents: true } }
        );
        // the message still counts as new, because the manager hasn't opened the chat
        Assert.Equal(1, ((MatchResultView)Game.Page!.RootView).ChatButton.NewsCount);
        Driver.Tap("Commentary", () =>
            Driver.Screen.DescendantsAndSelf().OfType<OverByOver>().Any(book => book.IsVisible)
        );

        Mark();
        Go(new ToBookmarks());
        ChangeWorld(() => World.Bookmarks.Remove(Manager, World.SavedBookmarksOf[Manager.Id][0].Id));
        Game.Frame!.OnBack();
        Mark();

        // for a match that doesn't exist, the page shows only this message
        Go(new ToMatch(99_999_999));
        Driver.Wait(.4);
        Assert.False(Driver.Shows("Chance of winning"));
        Driver.See("This match is no longer available.");

        void WriteMessage(string words) =>
            ChangeWorld(() => World.Chats.Write(Chats.BoxOf(match), World.Managers[1], words));

        // bookmarks the match, which must also work after an earlier bookmark has been removed
        void Mark()
        {
            var button = ((MatchResultView)Game.Page!.RootView).BookmarkButton;
            Driver.WaitUntil(() => button.Icon == Icon.BookmarkOutline);
            button.Press();
            Driver.WaitUntil(() => button.Icon == Icon.Bookmark);
        }

        int Balls()
        {
            lock (World.Gate)
                return World.Broadcasts.GetCurrent(match).Match.FirstInnings.TotalBalls;
        }
    }

    [Fact]
    public void Other_results_of_the_day_wait_while_a_match_is_watched()
    {
        AdvanceMatchTo(.3);
        Go(new ToLiveMatch(match.Id));
        Driver.WaitUntil(() => LiveView != null);
        ChangeWorld(() =>
        {
            World.Notices.Add(
                Manager,
                "Fantasy league: 1st of 90",
                PageNames.FantasyDay,
                1,
                World.Now + WorldClock.Day
            );
            World.Notices.Add(
                Manager,
                "Both our teams won",
                PageNames.IndependenceCup,
                urgentUntil: World.Now + WorldClock.Day
            );
            World.Notices.Add(Manager, "York Rams have bid more.", urgentUntil: World.Now + WorldClock.Day);
        });
        Driver.See("York Rams");
        Driver.DontSee("York Rams");
        Driver.Wait(2);
        Assert.False(Driver.Shows("1st of 90") || Driver.Shows("Both our teams"));
        Go(new ToFinances());
        Driver.See("Both our teams");
        Driver.See("1st of 90");
    }

    /// <summary>The scorecards on the page must contain exactly as many balls as the page has shown.</summary>
    [Fact]
    public void Every_ball_counts_once_across_the_innings_break_and_server_restarts()
    {
        AdvanceMatchTo(.42);
        Go(new ToLiveMatch(match.Id));
        Driver.WaitUntil(() => LiveView != null && LiveMatch.FirstInnings.TotalBalls > 20);
        // advances in small steps until the second innings has begun, because the length of the first one varies
        bool hasRestarted = false;
        for (double part = .42; LiveMatch.SecondInnings.TotalBalls < 20; part += .03)
        {
            Assert.True(part < 1, "The match is over before so many balls are seen");
            AdvanceMatchTo(part);
            // the server reports the balls asynchronously, so they are shown a little later
            int played = Played();
            WaitForPush(() =>
            {
                Driver.Wait(.5);
                return LiveMatch.FirstInnings.TotalBalls + LiveMatch.SecondInnings.TotalBalls >= played;
            });
            if (hasRestarted || LiveMatch.SecondInnings.TotalBalls == 0)
                continue;
            hasRestarted = true;
            StopServer();
            Driver.Wait(5);
            StartServer();
        }
        foreach (var (number, innings) in new[] { (1, LiveMatch.FirstInnings), (2, LiveMatch.SecondInnings) })
        {
            var last = LiveMatch.Events.Last(step => step.IsBall() && step.InningsNumber == number);
            Assert.Equal((last.Over * 6 + last.Ball, last.Total), (innings.TotalBalls, innings.TotalRuns));
        }

        int Played()
        {
            lock (World.Gate)
                return World.Broadcasts.GetCurrent(match).Match is var state
                    ? state.FirstInnings.TotalBalls + state.SecondInnings.TotalBalls
                    : 0;
        }
    }

    [Fact]
    public void Closing_an_older_celebration_keeps_the_match_music_playing()
    {
        Go(new ToMatch(match.Id));
        ChangeWorld(() =>
            World.Reputations.Earn(Manager, Vantrel.Server.Reputations.PointsOf(3) - Manager.Reputation, "Test")
        );
        Driver.See("Level up!");
        AdvanceMatchTo(.1);
        Driver.WaitUntil(() => LiveView != null);
        Driver.Tap("Great!");
        Driver.DontSee("Level up!");
        Driver.Wait(1);
        Assert.Equal(Sounds.MatchMusic, Game.Audio.Sound.Music.CurrentSound);
        // all pages except the match play the same music
        Go(new ToLogin());
        Assert.Equal(Sounds.PagesMusic, Game.Audio.Sound.Music.CurrentSound);
    }

    [Fact]
    public void Finished_match_can_be_replayed_without_revealing_its_result()
    {
        AdvanceMatchTo(1.01);
        Driver.Wait(2);
        Go(new ToPlayedMatch(match.Id));
        Driver.Tap("Watch", () => LiveView != null);
        Driver.WaitUntil(() => LiveView != null && LiveMatch.FirstInnings.TotalBalls is > 1 and < 10);
        Assert.Equal((0, ""), (LiveMatch.WinnerTeamId, LiveMatch.ResultMessage));
        Driver.Tap(LiveView!.SpeedButton);
        Driver.Tap(LiveView!.SpeedButton);
        Driver.WaitUntil(() => Driver.Screen.Time.Scale == 3);
        while (LiveView != null)
        {
            Driver.Tap(LiveView.SkipButton);
            Driver.Wait(.5);
        }
        Driver.See("Commentary");
    }

    [Fact]
    public void Match_list_is_not_ahead_of_the_match_being_watched()
    {
        AdvanceMatchTo(.25);
        Go(new ToLiveMatch(match.Id));
        Driver.WaitUntil(() => LiveView?.Cards.Striker.PlayerId > 0);
        AdvanceMatchTo(.4);
        Go(new ToMatchTrackers());
        Driver.WaitUntil(() => Driver.Screen.FindDeep<MatchTrackerView>() is { Part.HasContents: true });
        string shownScore = $"{LiveMatch.FirstInnings.TotalRuns}/{LiveMatch.FirstInnings.TotalWickets}";
        string liveScore;
        lock (World.Gate)
            liveScore = $"{World.Broadcasts.GetCurrent(match).Match.FirstInnings.TotalRuns}/";
        Assert.False(shownScore.StartsWith(liveScore));
        Assert.Contains(Driver.Screen.FindDeep<MatchTrackerView>()!.DescendantsAndSelf().OfType<Label>(), label =>
            label.Text.StartsWith(shownScore)
        );
    }

    [Fact]
    public void Open_hint_does_not_delay_the_match_result()
    {
        AdvanceMatchTo(.25);
        Go(new ToLiveMatch(match.Id));
        Driver.WaitUntil(() => LiveView != null);
        Game.Show(new PopOver(LiveView!.Board, new Hint("Who plays")) { IsInformation = true });
        Driver.See("Who plays");
        AdvanceMatchTo(1.01);
        Driver.WaitUntil(() => Game.Page is MatchSummaryController);
    }

    [Fact]
    public void Urgent_news_appears_below_the_score_of_a_watched_match()
    {
        AdvanceMatchTo(.25);
        Go(new ToLiveMatch(match.Id));
        Driver.WaitUntil(() => LiveView != null);
        ChangeWorld(() =>
            World.Notices.Add(Manager, "York Rams have bid more.", urgentUntil: World.Now + WorldClock.Day)
        );
        WaitForPush(() => Driver.Shows("York Rams have bid more."));
        var banner = Driver.Screen.FindDeep<UrgentBanner>()!;
        Assert.True(banner.ScreenArea.Top >= LiveView!.Overs.ScreenArea.Bottom, "The score is hidden");

        Go(new ToLeague());
        Driver.Wait(1);
        Assert.InRange(banner.ScreenArea.Top, 1, 100);
    }

    [Fact]
    public void Match_played_by_older_rules_still_shows_its_result()
    {
        AdvanceMatchTo(1.01);
        Driver.WaitUntil(() => match.Status == MatchStatus.Ended);
        lock (World.Gate)
            World.PlayedMatches.Edit(World.PlayedMatches[match.Id]).Version--;
        Go(new ToPlayedMatch(match.Id));
        Driver.WaitUntil(() =>
        {
            ClosePopups();
            return Driver.Shows("Only the result of this match was recorded.");
        });
        Driver.See($"{match.Home.Runs}/{match.Home.Wickets}");
        string ground;
        lock (World.Gate)
            ground = Stadiums.NameOf(World.Clubs[match.HomeId]);
        Driver.See(ground);
    }
}
