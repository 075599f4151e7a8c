/*
 * Opens a match from different pages and checks where the manager arrives on leaving it, by
 * Escape, by GoBack or through the match's end. The page must come back in the state in which it
 * was left, with its tab and scroll position, but without repeating a celebration. GoTo puts the
 * time within the match, usually at .25, so that it opens live, or at 1.01 for after its end. Most
 * tests therefore wait for Live before they leave.
 */
using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>Tests that a manager who leaves a match returns to the page from which they came.</summary>
public sealed class WaysToMatchTests : LeagueMatchTests
{
    [Fact]
    public void Leaving_a_match_returns_to_the_match_list_that_led_there()
    {
        GoTo(.3);
        Go(new ToFinances());
        Go(new ToMatchTrackers());
        Leave();
        // This Escape closes the list. The match visited from it must not turn up again on the way
        // to the finances.
        Play.Press(Key.Escape);
        Play.DontSee("All matches");
        Assert.IsType<FinancesController>(Game.Page);

        Go(new ToHome());
        Go(new ToMatchTrackers());
        Leave();
        // No further Escape is needed here: the list is on the screen while the game's page is
        // still the home page.
        Assert.IsType<ToHome>(Game.Page!.Route);

        // Goes from the match list into the match and back. The title must vanish in between, or
        // seeing it afterwards would prove nothing.
        void Leave()
        {
            Play.See("All matches");
            Go(new ToMatch(match.Id, HasMatchStarted: true));
            Play.Until(() => Live != null);
            Play.DontSee("All matches");
            Play.Wait(1);
            Play.Press(Key.Escape);
            Play.See("All matches");
        }
    }

    [Fact]
    public void Player_page_opened_from_a_match_leads_back_to_it()
    {
        GoTo(.25);
        Go(new ToLiveMatch(match.Id));
        Play.Until(() => Live?.Cards.Striker.PlayerId > 0);
        Play.Tap(Live!.Cards.Striker);
        Play.Tap("About the player");
        Play.Until(() => Game.Page is PlayerController);
        // by then, the page to which GoBack leads, and which leads on to the match, has received its response
        Play.Wait(1);
        Play.Screen.Guarded(() => Game.Frame!.GoBack());
        Play.Until(() => Live != null);
    }

    /// <summary>
    /// Each route carries the flag that makes its page celebrate, together with the words by which
    /// the celebration is recognised.
    /// </summary>
    public static TheoryData<Route, string> Celebrating => new()
    {
        { new ToF5Ladder(ChallengerTeamNewTierId: 1), "Promoted!" },
        { new ToLeague(IsQualifier: true, VisitingLeaguepageForFirstTime: true), "We play in a league now" },
        { new ToRewardedTournaments(ShowRewardsClaimedToast: true), "Rewards claimed!" },
    };

    [Theory, MemberData(nameof(Celebrating))]
    public void Page_doesnt_repeat_its_celebration_after_a_match(Route route, string words)
    {
        GoTo(.25);
        Go(route);
        Play.See(words);
        Go(new ToMatch(match.Id));
        Play.Until(() => Live != null);
        Play.DontSee(words);
        Play.Press(Key.Escape);
        // The flag belongs to the route, so returning to it could start the celebration again.
        // Only the route's type is compared, which leaves its values free to differ.
        Play.Until(() => Game.Page?.Route.GetType() == route.GetType());
        Play.Wait(1.5);
        Assert.False(Play.Says(words));
    }

    [Fact]
    public void Going_back_skips_the_results_of_earlier_matches()
    {
        Go(new ToForum());
        // The earlier summary lies between the forum and the live match. After the match has
        // ended, one step back must pass over it to the forum.
        Go(new ToMatchSummary(Earlier));
        GoTo(.25);
        Go(new ToLiveMatch(match.Id));
        Play.Until(() => Live != null);
        GoTo(1.01);
        Play.Until(() => Game.Page?.Route is ToMatchSummary { Id: var id } && id == match.Id);
        Play.Screen.Guarded(() => Game.Frame!.GoBack());
        Play.Until(() => Game.Page?.Route is ToForum);
    }

    [Fact]
    public void Leaving_a_match_returns_to_the_summary_that_led_there()
    {
        int earlier = Earlier;
        Go(new ToMatchSummary(earlier));
        GoTo(.25);
        Go(new ToMatch(match.Id));
        Play.Until(() => Live != null);
        Play.Press(Key.Escape);
        // Unlike after a finished match, leaving one that still runs does lead back to the earlier
        // summary.
        Play.Until(() => Game.Page?.Route is ToMatchSummary { Id: var id } && id == earlier);
    }

    /// <summary>
    /// The id of another match of the manager's club. First throws if the club has no other match.
    /// </summary>
    int Earlier
    {
        get
        {
            lock (World.Gate) return World.MatchesOf(Manager.ClubId).First(other => other.Id != match.Id).Id;
        }
    }

    [Fact]
    public void Leaving_a_match_leads_back_to_the_same_tab_and_scroll_position()
    {
        const int Matches = 4;
        Go(new ToLeague());
        Play.Until(() => League is { Part.HasContents: true });
        League!.Views.Choose(Matches);
        // The list must be longer than its window, or there would be no scroll position to
        // restore.
        Play.Until(() => InList is { IsAtEnd: false });
        InList!.Position = 1;
        // The place is read back after scrolling, and this value is what must return. The team
        // page opened next makes it two steps back to the league.
        float place = InList.At;
        Go(new ToTeam(match.AwayId));
        GoTo(.25);
        Go(new ToMatch(match.Id));
        Play.Until(() => Live != null);
        Play.Press(Key.Escape);
        Play.Until(() => Game.Page?.Route is ToTeam);
        Play.Press(Key.Escape);
        Play.Until(() => Game.Page?.Route is ToLeague);
        Play.Wait(1);
        // If the list isn't shown, InList?.At is null and the comparison fails.
        Assert.Equal((Matches, place), (League!.Views.Chosen, InList?.At));
    }

    LeagueView? League => Play.Screen.FindDeep<LeagueView>();

    /// <summary>The list that scrolls in the open tab.</summary>
    Scroll? InList => League?.FindDeep<Scroll>(scroll => scroll is { Shown: true, Across: false });

    [Fact]
    public void Leaving_a_match_restores_the_chosen_tab_not_the_initial_one()
    {
        const int Matches = 1;
        Go(new ToRewardedTournaments(ShowChampions: true));
        Play.Until(() => Tournament is { Part.HasContents: true });
        // The route asks for the champions, and then another tab is chosen by hand. On return the
        // choice must win over the route.
        Tournament!.Views.Choose(Matches);
        GoTo(.25);
        Go(new ToMatch(match.Id));
        Play.Until(() => Live != null);
        Play.Press(Key.Escape);
        Play.Until(() => Tournament is { Views.Chosen: Matches });
    }

    TournamentView? Tournament => Game.Page?.Page as TournamentView;

    [Fact]
    public void Going_back_skips_repeated_visits_to_a_match_and_its_summary()
    {
        GoTo(.25);
        Go(new ToLeague());
        Go(new ToLiveMatch(match.Id));
        Play.Until(() => Live != null);
        GoTo(1.01);
        Play.Until(() => Game.Page is MatchSummaryController);
        Play.ScrollTo("Scorecards");
        Play.Tap("Scorecards", () => Game.Page is MatchAfterController { Page: MatchAfterView { Part.HasContents: true } });
        // The summary is now visited for the second time, with the scorecards in between. A single
        // Escape must not end at the earlier visit.
        Play.Tap(((MatchAfterView)Game.Page!.Page).SummaryButton.Text, () => Game.Page is MatchSummaryController);
        Play.Press(Key.Escape);
        Play.Until(() => Game.Page is not MatchSummaryController);
    }

    [Fact]
    public void Leaving_a_replay_returns_to_the_same_tab_of_the_match()
    {
        GoTo(1.01);
        Go(new ToPlayedMatch(match.Id));
        Play.Until(() => Result is { Part.HasContents: true });
        // Chosen before the replay starts, so that returning to the page's initial tab would be
        // noticed.
        Result!.Parts.Choose(MatchAfterView.Commentary);
        Play.Tap(Result.WatchButton.Text, () => Live != null);
        Play.Wait(1);
        Play.Press(Key.Escape);
        Play.Until(() => Result is { Parts.Chosen: MatchAfterView.Commentary });
    }

    MatchAfterView? Result => Game.Page?.Page as MatchAfterView;

    [Fact]
    public void Leaving_a_match_returns_to_the_same_inbox_tab()
    {
        GoTo(.25);
        Go(new ToNotifications());
        Play.Tap("Requests", "No requests");
        Go(new ToMatch(match.Id));
        Play.Until(() => Live != null);
        Play.Press(Key.Escape);
        // The inbox may be found before its tab is restored, which is why a short wait follows
        // before the check.
        Play.Until(() => Live == null && Inbox != null);
        Play.Wait(.5);
        Assert.Equal(InboxView.OfRequests, Inbox!.Boxes.Chosen);
    }

    InboxView? Inbox => Play.Screen.FindDeep<InboxView>();
}
