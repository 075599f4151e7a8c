using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>Tests that a manager who leaves a match returns to the page they came from.</summary>
public sealed class MatchBackNavigationTests : LeagueMatchTests
{
    [Fact]
    public void Leaving_a_match_returns_to_the_match_list_that_led_there()
    {
        AdvanceMatchTo(.3);
        Go(new ToFinances());
        Go(new ToMatchTrackers());
        Leave();
        Driver.Press(Key.Escape);
        Driver.DontSee("All matches");
        Assert.IsType<FinancesController>(Game.Page);

        Go(new ToHome());
        Go(new ToMatchTrackers());
        Leave();
        Assert.IsType<ToHome>(Game.Page!.Route);

        void Leave()
        {
            Driver.See("All matches");
            Go(new ToMatch(match.Id, HasMatchStarted: true));
            Driver.WaitUntil(() => LiveView != null);
            Driver.DontSee("All matches");
            Driver.Wait(1);
            Driver.Press(Key.Escape);
            Driver.See("All matches");
        }
    }

    [Fact]
    public void Player_page_opened_from_a_match_leads_back_to_it()
    {
        AdvanceMatchTo(.25);
        Go(new ToLiveMatch(match.Id));
        Driver.WaitUntil(() => LiveView?.Cards.Striker.PlayerId > 0);
        Driver.Tap(LiveView!.Cards.Striker);
        Driver.Tap("About the player");
        Driver.WaitUntil(() => Game.Page is ModernPlayerController);
        // gives the previous page, which opens the match, time to receive its response
        Driver.Wait(1);
        Driver.Screen.RunGuarded(() => Game.Frame!.OnBack());
        Driver.WaitUntil(() => LiveView != null);
    }

    public static TheoryData<Route, string> CelebratingPages =>
        new()
        {
            { new ToFiveOverLadder(NewTierId: 1), "Promoted!" },
            { new ToLeague(IsQualifier: true, HasJustJoined: true), "We've joined a league" },
            { new ToTournament(ShowRewardsClaimedToast: true), "Rewards claimed!" },
        };

    [Theory, MemberData(nameof(CelebratingPages))]
    public void Page_does_not_repeat_its_celebration_after_a_match(Route route, string words)
    {
        AdvanceMatchTo(.25);
        Go(route);
        Driver.See(words);
        Go(new ToMatch(match.Id));
        Driver.WaitUntil(() => LiveView != null);
        Driver.DontSee(words);
        Driver.Press(Key.Escape);
        Driver.WaitUntil(() => Game.Page?.Route.GetType() == route.GetType());
        Driver.Wait(1.5);
        Assert.False(Driver.Shows(words));
    }

    [Fact]
    public void Going_back_skips_the_results_of_earlier_matches()
    {
        Go(new ToForum());
        Go(new ToMatchSummary(EarlierMatchId));
        AdvanceMatchTo(.25);
        Go(new ToLiveMatch(match.Id));
        Driver.WaitUntil(() => LiveView != null);
        AdvanceMatchTo(1.01);
        Driver.WaitUntil(() => Game.Page?.Route is ToMatchSummary { Id: var id } && id == match.Id);
        Driver.Screen.RunGuarded(() => Game.Frame!.OnBack());
        Driver.WaitUntil(() => Game.Page?.Route is ToForum);
    }

    [Fact]
    public void Leaving_a_match_returns_to_the_summary_that_led_there()
    {
        int earlier = EarlierMatchId;
        Go(new ToMatchSummary(earlier));
        AdvanceMatchTo(.25);
        Go(new ToMatch(match.Id));
        Driver.WaitUntil(() => LiveView != null);
        Driver.Press(Key.Escape);
        Driver.WaitUntil(() => Game.Page?.Route is ToMatchSummary { Id: var id } && id == earlier);
    }

    int EarlierMatchId
    {
        get
        {
            lock (World.Gate)
                return World.MatchesOf(Manager.ClubId).First(other => other.Id != match.Id).Id;
        }
    }

    [Fact]
    public void Leaving_a_match_leads_back_to_the_same_tab_and_scroll_position()
    {
        const int Matches = 4;
        Go(new ToLeague());
        Driver.WaitUntil(() => League is { Part.HasContents: true });
        League!.Tabs.Select(Matches);
        Driver.WaitUntil(() => OpenList is { IsAtEnd: false });
        OpenList!.ScrollFraction = 1;
        float place = OpenList.ScrollOffset;
        Go(new ToTeam(match.AwayId));
        AdvanceMatchTo(.25);
        Go(new ToMatch(match.Id));
        Driver.WaitUntil(() => LiveView != null);
        Driver.Press(Key.Escape);
        Driver.WaitUntil(() => Game.Page?.Route is ToTeam);
        Driver.Press(Key.Escape);
        Driver.WaitUntil(() => Game.Page?.Route is ToLeague);
        Driver.Wait(1);
        Assert.Equal((Matches, place), (League!.Tabs.SelectedIndex, OpenList?.ScrollOffset));
    }

    LeagueView? League => Driver.Screen.FindDeep<LeagueView>();

    /// <summary>The list that scrolls in the open tab.</summary>
    ScrollView? OpenList => League?.FindDeep<ScrollView>(scroll => scroll is { IsVisible: true, IsHorizontal: false });

    [Fact]
    public void Leaving_a_match_restores_the_chosen_tab_not_the_initial_one()
    {
        const int Matches = 1;
        Go(new ToTournament(ShowChampions: true));
        Driver.WaitUntil(() => Tournament is { Part.HasContents: true });
        Tournament!.Tabs.Select(Matches);
        AdvanceMatchTo(.25);
        Go(new ToMatch(match.Id));
        Driver.WaitUntil(() => LiveView != null);
        Driver.Press(Key.Escape);
        Driver.WaitUntil(() => Tournament is { Tabs.SelectedIndex: Matches });
    }

    TournamentView? Tournament => Game.Page?.RootView as TournamentView;

    [Fact]
    public void Going_back_skips_repeated_visits_to_a_match_and_its_summary()
    {
        AdvanceMatchTo(.25);
        Go(new ToLeague());
        Go(new ToLiveMatch(match.Id));
        Driver.WaitUntil(() => LiveView != null);
        AdvanceMatchTo(1.01);
        Driver.WaitUntil(() => Game.Page is MatchSummaryController);
        Driver.ScrollTo("Scorecards");
        Driver.Tap("Scorecards", () =>
            Game.Page is MatchResultController { RootView: MatchResultView { Part.HasContents: true } }
        );
        Driver.Tap(((MatchResultView)Game.Page!.RootView).SummaryButton.Text, () =>
            Game.Page is MatchSummaryController
        );
        Driver.Press(Key.Escape);
        Driver.WaitUntil(() => Game.Page is not MatchSummaryController);
    }

    [Fact]
    public void Leaving_a_replay_returns_to_the_same_tab_of_the_match()
    {
        AdvanceMatchTo(1.01);
        Go(new ToPlayedMatch(match.Id));
        Driver.WaitUntil(() => Result is { Part.HasContents: true });
        Result!.Tabs.Select(MatchResultView.Commentary);
        Driver.Tap(Result.WatchButton.Text, () => LiveView != null);
        Driver.Wait(1);
        Driver.Press(Key.Escape);
        Driver.WaitUntil(() => Result is { Tabs.SelectedIndex: MatchResultView.Commentary });
    }

    MatchResultView? Result => Game.Page?.RootView as MatchResultView;

    [Fact]
    public void Leaving_a_match_returns_to_the_same_inbox_tab()
    {
        AdvanceMatchTo(.25);
        Go(new ToNotifications());
        Driver.Tap("Requests", "No requests");
        Go(new ToMatch(match.Id));
        Driver.WaitUntil(() => LiveView != null);
        Driver.Press(Key.Escape);
        Driver.WaitUntil(() => LiveView == null && Inbox != null);
        Driver.Wait(.5);
        Assert.Equal(InboxView.RequestsTab, Inbox!.Tabs.SelectedIndex);
    }

    InboxView? Inbox => Driver.Screen.FindDeep<InboxView>();
}
