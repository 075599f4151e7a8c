/*
 * Follows a league match that the server broadcasts, from its announcement through live play to
 * its scorecards, replay and bookmarks. GoTo moves the time to a fraction of the match: 0 is its
 * beginning, and 1.01 lies past its end. World holds the server's state, read under World.Gate or
 * inside Change, while Live and Shown are what the manager sees. The page follows the server with
 * a delay, so the tests wait before they compare the two. Where something must stay absent, they
 * let some time pass first.
 */
using Vantrel.Core;
using Vantrel.Look;
using Vantrel.Server;
using Icon = Material.Icons.MaterialIconKind;

namespace Vantrel.Game.Tests;

/// <summary>Tests watching a league match, from the page before it to the scorecards afterwards.</summary>
public sealed class WatchingTests : LeagueMatchTests
{
    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public void Assistant_suggests_the_coach_only_to_managers_who_dont_know_it(bool knowsTheCoach)
    {
        // Both cases get the same reputation and coach card, so that only the entry in Game.Told
        // decides whether the suggestion comes.
        Change(() =>
        {
            World.Managers.Change(Manager).Reputation = Reputations.PointsOf(5);
            World.CoachCards.Draw(Manager, level: 1);
        });
        if (knowsTheCoach) Game.Told.Add(KitOpening.CoachTold);
        Go(new ToMatch(match.Id));
        Play.See("Star rating represents");
        Play.Press(Key.Space);
        Play.DontSee("Star rating represents");
        // The assistant speaks only after the star rating's explanation is closed. Three seconds
        // give the suggestion time to come, or to prove that it stays away.
        Play.Wait(3);
        Assert.Equal(!knowsTheCoach, Play.Says("upgrading our players"));
    }

    [Fact]
    public void Match_start_isnt_announced_once_the_manager_has_left_its_page()
    {
        Go(new ToMatch(match.Id));
        Play.See("Set line-up");
        Go(new ToPlayers());
        Go(new ToNotifications());
        // The match begins while the notifications are open, two pages after the match page, so an
        // announcement now could only come from a page that was left.
        GoTo(0);
        Play.Wait(2);
        Assert.False(Play.Says("The match begins!"));
    }

    /// <summary>While the result is awaited, no other news should appear on the home page.</summary>
    [Fact]
    public void Home_page_awaits_the_result_near_the_end_of_a_match()
    {
        GoTo(.5);
        Go(new ToHome());
        var info = Play.Screen.FindDeep<DashboardView>()!.MatchInfo;
        Play.Until(() => info.Watch.Active && !info.IsAwaited);
        // At half time in the match it can still be watched and isn't awaited yet. The state is
        // checked after the last step, at .95.
        foreach (double part in new[] { .6, .7, .8, .95 }) GoTo(part);
        Assert.True(info.IsAwaited);
    }

    [Fact]
    public void League_match_can_be_watched_live_and_read_about_afterwards()
    {
        Change(() => World.Managers.Change(Manager).MemberUntil = long.MaxValue);
        // Written before the page opens, so that the chat button starts with one unread message.
        Say("Good luck!");
        Go(new ToMatch(match.Id));
        Play.See("Set line-up");
        var before = (MatchBeforeView)Game.Page!.Page;
        Assert.Equal(1, before.ChatButton.News);
        // a manager who is writing in the chat when the match begins is told so, and stays there
        before.ChatButton.Press();
        GoTo(0);
        Play.See("The match begins!");
        GoTo(.2);
        Play.Wait(5);
        // The match has been running for a while, but the live view must not replace the page
        // while the chat is open. Escape closes the chat, and only then may Live appear.
        Assert.Null(Live);
        Play.Press(Key.Escape);
        GoTo(.3);
        Play.Until(() => Live != null);
        Play.Wait(2);
        // This is the server's count. Going on to .35 must raise it, which shows that the
        // broadcast continues while the page is open.
        int balls = Balls();
        Assert.InRange(balls, 20, 110);
        GoTo(.35);
        Play.Until(() => Balls() > balls);
        Assert.NotNull(Live!.Feed.FindDeep<Paragraph>(line => line.Text.StartsWith("Over ") && line.Text.EndsWith("off this over")));
        // The first message was read when the chat was opened before the match. If it still
        // counted, the next message would make two instead of one.
        Assert.Equal(0, Live!.ChatButton.News);
        Say("Who else is here?");
        Play.Until(() => Live!.ChatButton.News == 1);
        Play.Tap(Live!.ScoreCards);
        Play.See("1st innings");
        Assert.NotNull(Play.Screen.FindDeep<MatchBook>()!.FindDeep<Label>(label => label.Text == Shown.Title));

        // the scorecard stays as it is while the manager holds the page, and shows the whole match afterwards
        var card = Play.Screen.FindDeep<Scorecard>()!.OnScreen;
        // The pointer stays down on the scorecard until Cancel, through the end of the match and
        // the checks in between.
        Play.Screen.Pointer.Down(new(card.MidX, card.Top + 100));
        GoTo(1.01);
        int all;
        // Replaying the stored match gives the number of its events. Once Shown has as many, the
        // page has all the data, and a scorecard that still lacks the final score can only be held
        // back by the pointer.
        lock (World.Gate) all = World.PlayedMatches[match.Id].Play(out _).Count();
        Play.Until(() => Shown.Events.Count == all);
        Play.Wait(5);
        string runs = $"{Shown.FirstInnings.TotalRuns}/{Shown.FirstInnings.TotalWickets}";
        Assert.False(IsRead());
        Play.Screen.Pointer.Cancel();
        Play.Wait(0);
        Assert.True(IsRead());
        // Looks for the final score of the first innings, such as 150/6, as the whole text of a
        // label in the match book.
        bool IsRead() => Play.Screen.FindDeep<MatchBook>()?.FindDeep<Label>(label => label.Text == runs) != null;
        Play.Press(Key.Escape);
        Play.Until(() => Game.Page is MatchSummaryController);
        Play.ScrollTo("Next league match");
        Play.ScrollTo("Scorecards");
        Play.Tap("Scorecards", () => Game.Page is MatchAfterController { Page: MatchAfterView { Part.HasContents: true } });
        // the manager has noticed the new message, but hasn't read it
        Assert.Equal(1, ((MatchAfterView)Game.Page!.Page).ChatButton.News);
        Play.Tap("Commentary", () => Play.Screen.All().OfType<OverByOver>().Any(book => book.Shown));

        Mark();
        Go(new ToBookmarks());
        // The bookmark is removed while another page is open. Back on the match page, Mark waits
        // for the outlined icon first, so it fails if the page still shows the old state.
        Change(() => World.Bookmarks.Remove(Manager, World.KeptBookmarksOf[Manager.Id][0].Id));
        Game.Frame!.GoBack();
        Mark();

        // for a match that doesn't exist, the page shows only this message
        Go(new ToMatch(99_999_999));
        Play.Wait(.4);
        Assert.False(Play.Says("Chance of winning"));
        Play.See("This match isn't kept any more.");

        void Say(string words) => Change(() => World.Chats.Write(Chats.BoxOf(match), World.Managers[1], words));

        // a match that was removed from the bookmarks can be bookmarked again
        void Mark()
        {
            var button = ((MatchAfterView)Game.Page!.Page).BookmarkButton;
            Play.Until(() => button.Icon == Icon.BookmarkOutline);
            button.Press();
            Play.Until(() => button.Icon == Icon.Bookmark);
        }

        // Counts the balls of the first innings that the server has broadcast, which may be more
        // than the page has shown.
        int Balls()
        {
            lock (World.Gate) return World.Broadcasts.Of(match).Match.FirstInnings.TotalBalls;
        }
    }

    [Fact]
    public void Other_results_of_the_day_wait_while_a_match_is_watched()
    {
        GoTo(.3);
        Go(new ToLiveMatch(match.Id));
        Play.Until(() => Live != null);
        // All three notices arrive together during the match. The one about the bid names no page
        // and appears at once, while the two results have to wait.
        Change(() =>
        {
            World.Notices.Tell(Manager, "Fantasy league: 1st of 90", PageNames.FantasyDay, 1, World.Now + WorldClock.Day);
            World.Notices.Tell(Manager, "Both our teams won", PageNames.IndependenceCup, urgentUntil: World.Now + WorldClock.Day);
            World.Notices.Tell(Manager, "York Rams have bid more.", urgentUntil: World.Now + WorldClock.Day);
        });
        Play.See("York Rams");
        Play.DontSee("York Rams");
        Play.Wait(2);
        // The bid's notice has gone and two more seconds have passed, so the results aren't just
        // queueing behind it.
        Assert.False(Play.Says("1st of 90") || Play.Says("Both our teams"));
        // Leaving the match for any page that isn't a match releases the results that were held
        // back.
        Go(new ToFinances());
        Play.See("Both our teams");
        Play.See("1st of 90");
    }

    /// <summary>The page's scorecards must agree with the balls that it has shown.</summary>
    [Fact]
    public void Every_ball_counts_once_across_the_innings_break_and_server_restarts()
    {
        GoTo(.42);
        Go(new ToLiveMatch(match.Id));
        Play.Until(() => Live != null && Shown.FirstInnings.TotalBalls > 20);
        // the length of the innings isn't known in advance
        bool isNew = false;
        // Time moves on in steps of .03 (.42, .45, .48 and so on) until the page has shown 20
        // balls of the second innings.
        for (double part = .42; Shown.SecondInnings.TotalBalls < 20; part += .03)
        {
            Assert.True(part < 1, "The match is over before so many balls are seen");
            GoTo(part);
            // the server reports the balls asynchronously, and only then are they shown
            int played = Played();
            // The target was fixed before the wait, so a ball that gets lost keeps the sum below
            // it and the wait fails. A ball counted twice would pass here, and is caught by the
            // comparison after the loop.
            Await(() =>
            {
                Play.Wait(.5);
                return Shown.FirstInnings.TotalBalls + Shown.SecondInnings.TotalBalls >= played;
            });
            // The server restarts once, in the first round in which the page has shown a ball of
            // the second innings. Earlier and later rounds skip the restart.
            if (isNew || Shown.SecondInnings.TotalBalls == 0) continue;
            isNew = true;
            StopServer();
            Play.Wait(5);
            StartServer();
        }
        foreach (var (number, innings) in new[] { (1, Shown.FirstInnings), (2, Shown.SecondInnings) })
        {
            var last = Shown.Events.Last(step => step.IsBall() && step.Inning == number);
            // The last ball's event is checked against the totals. After over 3, ball 2, the
            // innings must have 3 * 6 + 2 = 20 balls; a ball counted twice would make it 21.
            Assert.Equal((last.Over * 6 + last.Ball, last.Total), (innings.TotalBalls, innings.TotalRuns));
        }

        int Played()
        {
            lock (World.Gate) return World.Broadcasts.Of(match).Match is var told ? told.FirstInnings.TotalBalls + told.SecondInnings.TotalBalls : 0;
        }
    }

    [Fact]
    public void Closing_an_older_celebration_keeps_the_match_music_playing()
    {
        Go(new ToMatch(match.Id));
        // Earns just the points still missing to PointsOf(3), whatever the manager has already.
        Change(() => World.Reputations.Earn(Manager, Vantrel.Server.Reputations.PointsOf(3) - Manager.Reputation, "Test"));
        Play.See("Level up!");
        // The match has to open while the celebration is still there, because closing that older
        // window is what might change the music.
        GoTo(.1);
        Play.Until(() => Live != null);
        Play.Tap("Great!");
        Play.DontSee("Level up!");
        Play.Wait(1);
        Assert.Equal(Sounds.MatchMusic, Game.Audio.Sound.Music.Playing);
        // outside the match, the pages' music plays, whichever page comes next
        Go(new ToLogin());
        Assert.Equal(Sounds.PagesMusic, Game.Audio.Sound.Music.Playing);
    }

    [Fact]
    public void Finished_match_can_be_replayed_without_revealing_its_result()
    {
        GoTo(1.01);
        Play.Wait(2);
        Go(new ToPlayedMatch(match.Id));
        Play.Tap("Watch", () => Live != null);
        // Between 2 and 9 balls shown means that the replay starts from the beginning, although
        // the server has the whole match.
        Play.Until(() => Live != null && Shown.FirstInnings.TotalBalls is > 1 and < 10);
        Assert.Equal((0, ""), (Shown.WinnerTeamId, Shown.ResultMessage));
        Play.Tap(Live!.SpeedButton);
        Play.Tap(Live!.SpeedButton);
        Play.Until(() => Play.Screen.Time.Scale == 3);
        // One skip needn't reach the end, so the button is tapped until the live view closes.
        while (Live != null)
        {
            Play.Tap(Live.SkipButton);
            Play.Wait(.5);
        }
        Play.See("Commentary");
    }

    [Fact]
    public void Match_list_isnt_ahead_of_the_match_being_watched()
    {
        GoTo(.25);
        Go(new ToLiveMatch(match.Id));
        Play.Until(() => Live?.Cards.Striker.PlayerId > 0);
        // The server moves on to .4 and the live page is left at once, before it has shown the
        // newer balls.
        GoTo(.4);
        Go(new ToMatchTrackers());
        Play.Until(() => Play.Screen.FindDeep<MatchTrackerView>() is { Part.HasContents: true });
        string seen = $"{Shown.FirstInnings.TotalRuns}/{Shown.FirstInnings.TotalWickets}", known;
        lock (World.Gate) known = $"{World.Broadcasts.Of(match).Match.FirstInnings.TotalRuns}/";
        // Makes sure that the server really is ahead, say with 57 runs against 45/2 on the page.
        // If both were equal, the list's score would prove nothing.
        Assert.False(seen.StartsWith(known));
        Assert.Contains(Play.Screen.FindDeep<MatchTrackerView>()!.All().OfType<Label>(), label => label.Text.StartsWith(seen));
    }

    [Fact]
    public void Open_hint_doesnt_delay_the_match_result()
    {
        GoTo(.25);
        Go(new ToLiveMatch(match.Id));
        Play.Until(() => Live != null);
        // The hint is never closed by the test, so the summary has to appear in spite of it.
        Game.Show(new PopOver(Live!.Board, new Hint("Who plays")) { OnlyTells = true });
        Play.See("Who plays");
        GoTo(1.01);
        Play.Until(() => Game.Page is MatchSummaryController);
    }

    [Fact]
    public void Urgent_news_appears_below_the_score_of_a_watched_match()
    {
        GoTo(.25);
        Go(new ToLiveMatch(match.Id));
        Play.Until(() => Live != null);
        Change(() => World.Notices.Tell(Manager, "York Rams have bid more.", urgentUntil: World.Now + WorldClock.Day));
        Await(() => Play.Says("York Rams have bid more."));
        var banner = Play.Screen.FindDeep<UrgentBanner>()!;
        // Vertical positions grow downwards, so the banner's top must not lie above the lower edge
        // of the overs.
        Assert.True(banner.OnScreen.Top >= Live!.Overs.OnScreen.Bottom, "The score is hidden");

        Go(new ToLeague());
        Play.Wait(1);
        // On a page without a score the same banner moves up to the top of the screen.
        Assert.InRange(banner.OnScreen.Top, 1, 100);
    }

    [Fact]
    public void Match_played_by_older_rules_still_shows_its_result()
    {
        GoTo(1.01);
        Play.Until(() => match.Status == MatchStatus.Ended);
        // Lowering the stored version makes the match count as played by older rules. It must have
        // ended first, since only then is it among the played matches.
        lock (World.Gate) World.PlayedMatches.Change(World.PlayedMatches[match.Id]).Version--;
        Go(new ToPlayedMatch(match.Id));
        Play.Until(() =>
        {
            // News can appear at any moment and cover the page, so it is dismissed again at each
            // check.
            LeaveNews();
            return Play.Says("Only the result of this match is known.");
        });
        Play.See($"{match.Home.Runs}/{match.Home.Wickets}");
        string ground;
        lock (World.Gate) ground = Stadiums.NameOf(World.Clubs[match.HomeId]);
        Play.See(ground);
    }
}
