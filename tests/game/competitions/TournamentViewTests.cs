using Vantrel.Core;

namespace Vantrel.Game.Tests;

/// <summary>Tests the pages about tournaments with canned responses.</summary>
public class TournamentViewTests
{
    /// <summary>The response when the page reports to the server, for statistics, what the manager does.</summary>
    static CannedAnswer LoggedEvent => (ApiHelper.LogPurchaseEventOnServer("", "", ""), new());

    /// <summary>Opens the page that lists all tournaments.</summary>
    static GamePage CreateListPage(TournamentListPage list, SpecialTournamentLeaderboardsData? champions = null) =>
        new(
            new ToTournaments(),
            (ApiHelper.GetTournaments(), list),
            (ApiHelper.GetSpecialTournamentLeaderboardData(""), champions ?? new()),
            LoggedEvent
        );

    /// <summary>Opens the page of a single tournament.</summary>
    static GamePage CreateCupPage(ToTournament route, params CannedAnswer[] answers) =>
        new(route, [.. answers, LoggedEvent]);

    /// <summary>Creates the list of tournaments for a manager who is in one, while a friend is in another.</summary>
    static TournamentListPage CreateListWithFriend(int secondsToFriendsDraw)
    {
        var ownCup = new TournamentCard { TournamentTitle = "Rookie Cup", IsUserAlreadyRegistered = true };
        var friendsCup = new TournamentCard
        {
            TournamentTitle = "Rising Cup",
            CustomMessage = "Bob is in it",
            CanRegister = true,
            IsOpenToUser = true,
            TimeLeft = secondsToFriendsDraw,
        };
        return new() { TournamentCards = [friendsCup, ownCup] };
    }

    /// <summary>A press on a friend's tournament opens a popup, in which the manager can join it until the draw.</summary>
    [Fact]
    public void Offer_to_join_a_friends_tournament_closes_at_the_draw()
    {
        const int SecondsToDraw = 9;
        var page = CreateListPage(CreateListWithFriend(SecondsToDraw));
        var driver = new ScreenDriver(page);
        driver.Tap("Rising Cup: Bob is in it");
        driver.WaitUntil(() => IsOfferOpen(page));

        driver.Wait(SecondsToDraw);

        driver.WaitUntil(() => !IsOfferOpen(page));
    }

    static bool IsOfferOpen(GamePage page) => page.Game.FindDeep<TournamentDetailsView>() is { IsVisible: true };

    [Fact]
    public void Champions_list_keeps_its_scroll_position_when_the_page_updates()
    {
        var page = CreateListPage(new(), CreateChampions(count: 12));
        var driver = new ScreenDriver(page);
        driver.Tap("Champions");
        driver.See("Club 5");
        Assert.False(driver.Shows("Club 12"));
        ScrollToEndOfRanking(page);
        driver.See("Club 12");

        page.AnnounceChange();
        driver.Settle();

        driver.See("Club 12");
    }

    [Fact]
    public void Even_the_longest_number_of_a_past_challenger_cup_is_readable()
    {
        var champions = new ChallengerCupHallOfFameData
        {
            Cups = [new() { ChallengerCupNumber = 389 }, new() { ChallengerCupNumber = 388 }],
        };
        var page = CreateCupPage(
            new ToTournament(),
            (ApiHelper.GetTournament(0), new TournamentOverviewData()),
            (ApiHelper.GetTournamentWinners(), champions)
        );
        var driver = new ScreenDriver(page);

        driver.Tap("Champions");

        driver.See("CCCLXXXVIII");
    }

    /// <summary>Ranks clubs that have won tournaments, from "Club 1" on.</summary>
    static SpecialTournamentLeaderboardsData CreateChampions(int count)
    {
        var champions = Enumerable
            .Range(1, count)
            .Select(place => new SpecialTournamentLeader
            {
                Position = place,
                Team = new() { Name = $"Club {place}" },
            });
        return new() { Leaderboard1 = [.. champions] };
    }

    static void ScrollToEndOfRanking(GamePage page) =>
        page.Game.FindDeep<RankingPanel>()!.FindDeep<ScrollView>()!.ScrollFraction = 1;

    /// <summary>Creates the page of a tournament with a single match, which is being played.</summary>
    static GamePage CreateCupPageDuringMatch(int matchId)
    {
        var match = new Match
        {
            Id = matchId,
            Status = MatchStatus.Live,
            HomeTeamId = 1,
            HomeTeamName = "York",
            AwayTeamId = 2,
            AwayTeamName = "Bath",
        };
        return CreateCupPage(
            new ToTournament(),
            (ApiHelper.GetTournament(0), new TournamentOverviewData()),
            (ApiHelper.GetTournamentMatches(0), new TournamentMatchesData { KnockoutMatches = [match] })
        );
    }

    [Fact]
    public void Tournament_matches_page_updates_the_score_of_a_live_match()
    {
        const int MatchId = 7;
        var page = CreateCupPageDuringMatch(MatchId);
        var driver = new ScreenDriver(page);
        driver.Tap("Matches");
        driver.See("York");

        page.Game.Server.Receive(Rooms.OfMatch(MatchId), new() { HomeTeamScore = "55/1" });

        driver.See("55/1");
    }

    /// <summary>Creates the page of a tournament with its quarter-finals, if it has come that far.</summary>
    static GamePage CreateQuarterFinalsPage(Func<bool> hasQuarterFinals)
    {
        var cup = new CannedAnswer(ApiHelper.GetTournament(0).Path, _ => new TournamentOverviewData
        {
            ShowFinalsTab = hasQuarterFinals(),
        });
        var quarterFinals = (ApiHelper.GetTournamentFinals(0), SampleCups.CreateQuarterFinals());
        return CreateCupPage(new ToTournament(ShowLastEight: true), cup, quarterFinals);
    }

    [Fact]
    public void Quarter_finals_view_closes_when_the_next_cup_begins()
    {
        bool hasQuarterFinals = true;
        var page = CreateQuarterFinalsPage(() => hasQuarterFinals);
        var driver = new ScreenDriver(page);
        driver.See("Winner");

        hasQuarterFinals = false; // the next cup has just begun
        page.AnnounceChange();

        driver.See("Rules"); // shown instead of the quarter-finals
    }
}
