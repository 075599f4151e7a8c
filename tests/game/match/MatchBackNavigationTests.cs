using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>Tests that a manager who leaves a match returns to the page they came from.</summary>
public sealed class MatchBackNavigationTests : LeagueMatchTests
{
    LeagueView? League => Driver.Screen.FindDeep<LeagueView>();
    TournamentView? Tournament => Game.Page?.RootView as TournamentView;
    MatchResultView? Result => Game.Page?.RootView as MatchResultView;
    InboxView? Inbox => Driver.Screen.FindDeep<InboxView>();

    /// <summary>The page of the match shows it live, because the match is in progress.</summary>
    void VisitLiveMatch()
    {
        Go(new ToMatch(match.Id));
        WaitForLiveMatch();
    }

    void GoBack() => Driver.Screen.RunGuarded(() => Game.Frame!.OnBack());

    /// <summary>Another match of the club, of which there is a summary.</summary>
    int FindEarlierMatchId() =>
        ReadWorld(() => World.MatchesOf(Manager.ClubId).First(other => other.Id != match.Id).Id);

    /// <summary>The manager goes from the finances to the match list, and from there to a match and back.</summary>
    [Fact]
    public void Match_list_still_leads_back_to_the_page_before_it_after_a_match()
    {
        AdvanceMatchTo(part: .3);
        Go(new ToFinances());
        Go(new ToMatchTrackers());
        WatchAndLeaveMatch();
        Driver.See("All matches");

        Driver.Press(Key.Escape);

        Driver.DontSee("All matches");
        Assert.IsType<FinancesController>(Game.Page);
    }

    [Fact]
    public void Leaving_a_match_returns_to_the_match_list_above_the_home_page()
    {
        AdvanceMatchTo(part: .3);
        Go(new ToHome());
        Go(new ToMatchTrackers());

        WatchAndLeaveMatch();

        Driver.See("All matches");
        Assert.IsType<ToHome>(Game.Page!.Route);
    }

    /// <summary>Opens the live match from the match list, and leaves it again.</summary>
    void WatchAndLeaveMatch()
    {
        Driver.See("All matches");
        Go(new ToMatch(match.Id, HasMatchStarted: true));
        WaitForLiveMatch();
        Driver.DontSee("All matches");
        Driver.Settle();
        Driver.Press(Key.Escape);
    }

    [Fact]
    public void Player_page_opened_from_a_match_leads_back_to_it()
    {
        AdvanceMatchTo(part: .25);
        Go(new ToLiveMatch(match.Id));
        Driver.WaitUntil(() => FirstPlayerCard != null);

        Driver.Tap(FirstPlayerCard!);
        Driver.Tap("About the player");
        Driver.WaitUntil(() => Game.Page is ModernPlayerController);
        Driver.Wait(1); // the manager reads about him
        GoBack();

        WaitForLiveMatch();
    }

    public static TheoryData<Route, string> CelebratingPages =>
        new()
        {
            { new ToFiveOverLadder(NewTierId: 1), "Promoted!" },
            { new ToLeague(IsQualifier: true, HasJustJoined: true), "We've joined a league" },
            { new ToTournament(ShowRewardsClaimedToast: true), "Rewards claimed!" },
        };

    /// <summary>For example, the page of the ladder begins with a celebration if the club has just been promoted.</summary>
    [Theory, MemberData(nameof(CelebratingPages))]
    public void Page_does_not_repeat_its_celebration_after_a_match(Route route, string celebration)
    {
        AdvanceMatchTo(part: .25); // the match has begun
        Go(route);
        Driver.See(celebration);
        VisitLiveMatch();
        Driver.DontSee(celebration);

        Driver.Press(Key.Escape);
        Driver.WaitUntil(() => Game.Page?.Route.GetType() == route.GetType());
        Driver.Wait(1.5); // the celebration would begin now

        Assert.False(Driver.Shows(celebration));
    }

    /// <summary>The manager has opened the summary of one match from the forum, and then watches another match.</summary>
    [Fact]
    public void Going_back_skips_the_results_of_earlier_matches()
    {
        Go(new ToForum());
        Go(new ToMatchSummary(FindEarlierMatchId()));
        WatchMatchUntilItsSummaryOpens();

        GoBack();

        Driver.WaitUntil(() => Game.Page?.Route is ToForum);
    }

    void WatchMatchUntilItsSummaryOpens()
    {
        WatchMatchFrom(part: .25);
        AdvanceToEndOfMatch();
        Driver.WaitUntil(() => Game.Page?.Route is ToMatchSummary summary && summary.Id == match.Id);
    }

    [Fact]
    public void Leaving_a_match_returns_to_the_summary_that_led_there()
    {
        int earlierId = FindEarlierMatchId();
        Go(new ToMatchSummary(earlierId));
        AdvanceMatchTo(part: .25);
        VisitLiveMatch();

        Driver.Press(Key.Escape);

        Driver.WaitUntil(() => Game.Page?.Route is ToMatchSummary summary && summary.Id == earlierId);
    }

    /// <summary>The manager goes from a list in the league to a club, from there to its match, and back again.</summary>
    [Fact]
    public void League_list_has_not_moved_when_the_manager_comes_back_from_a_match()
    {
        const int MatchesTab = 4;
        AdvanceMatchTo(part: .25); // the match has begun
        float scrollOffset = ScrollToEndOfLeagueTab(MatchesTab);
        Go(new ToTeam(match.AwayId));
        VisitLiveMatch();

        GoBackTo<ToTeam>();
        GoBackTo<ToLeague>();
        Driver.Settle();

        Assert.Equal(MatchesTab, League!.Tabs.SelectedIndex);
        Assert.Equal(scrollOffset, OpenLeagueList?.ScrollOffset);
    }

    /// <summary>Opens a tab of the league, scrolls to the end of its list, and returns the scroll offset.</summary>
    float ScrollToEndOfLeagueTab(int tab)
    {
        Go(new ToLeague());
        Driver.WaitUntil(() => League is { Part.HasContents: true });
        League!.Tabs.Select(tab);
        Driver.WaitUntil(() => OpenLeagueList is { IsAtEnd: false });
        OpenLeagueList!.ScrollFraction = 1;
        return OpenLeagueList.ScrollOffset;
    }

    /// <summary>The list that scrolls in the open tab of the league.</summary>
    ScrollView? OpenLeagueList =>
        League?.FindDeep<ScrollView>(scroll => scroll is { IsVisible: true, IsHorizontal: false });

    void GoBackTo<T>()
        where T : Route
    {
        Driver.Press(Key.Escape);
        Driver.WaitUntil(() => Game.Page?.Route is T);
    }

    [Fact]
    public void Leaving_a_match_restores_the_chosen_tab_not_the_initial_one()
    {
        const int MatchesTab = 1;
        Go(new ToTournament(ShowChampions: true));
        Driver.WaitUntil(() => Tournament is { Part.HasContents: true });
        Assert.NotEqual(MatchesTab, Tournament!.Tabs.SelectedIndex);
        Tournament.Tabs.Select(MatchesTab);

        AdvanceMatchTo(part: .25);
        VisitLiveMatch();
        Driver.Press(Key.Escape);

        Driver.WaitUntil(() => Tournament is { Tabs.SelectedIndex: MatchesTab });
    }

    [Fact]
    public void Going_back_skips_repeated_visits_to_a_match_and_its_summary()
    {
        Go(new ToLeague());
        WatchMatchUntilItsSummaryOpens();
        ReturnToMatchFromSummary();
        ReturnToSummaryFromMatch();

        Driver.Press(Key.Escape);

        Driver.WaitUntil(() => Game.Page?.Route is ToLeague);
    }

    /// <summary>Opens the page of the match with its scorecards.</summary>
    void ReturnToMatchFromSummary()
    {
        Driver.ScrollTo("Scorecards");
        Driver.Tap("Scorecards", () => Result is { Part.HasContents: true });
    }

    void ReturnToSummaryFromMatch() =>
        Driver.Tap(Result!.SummaryButton.Text, () => Game.Page is MatchSummaryController);

    [Fact]
    public void Leaving_a_replay_returns_to_the_same_tab_of_the_match()
    {
        OpenTabOfPlayedMatch(MatchResultView.Commentary);
        WatchReplay();

        Driver.Press(Key.Escape);

        Driver.WaitUntil(() => Result?.Tabs.SelectedIndex == MatchResultView.Commentary);
    }

    void WatchReplay()
    {
        Driver.Tap(Result!.WatchButton.Text, () => LiveView != null);
        Driver.Settle();
    }

    void OpenTabOfPlayedMatch(int tab)
    {
        AdvanceToEndOfMatch();
        Go(new ToPlayedMatch(match.Id));
        Driver.WaitUntil(() => Result is { Part.HasContents: true });
        Result!.Tabs.Select(tab);
    }

    [Fact]
    public void Leaving_a_match_returns_to_the_same_inbox_tab()
    {
        AdvanceMatchTo(part: .25);
        Go(new ToNotifications());
        Driver.Tap("Requests", until: "No requests");

        VisitLiveMatch();
        Driver.Press(Key.Escape);
        Driver.WaitUntil(() => LiveView == null && Inbox != null);
        Driver.Settle();

        Assert.Equal(InboxView.RequestsTab, Inbox!.Tabs.SelectedIndex);
    }
}
