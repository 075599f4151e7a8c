using Vantrel.Core;
using Vantrel.Look;

namespace Vantrel.Game.Tests;

public sealed class ClassicHomeTests
{
    static GamePage Page(DashboardData home, VictoryKitData kit, params CannedAnswer[] others) =>
        new(
            new ToHome(),
            [
                (ApiHelper.RefreshDashboard(), new RefreshedDashboardData { DashboardJson = home.EncodeToJson() }),
                (ApiHelper.GetVictoryKit(), kit),
                .. others,
            ]
        )
        {
            IsClassic = true,
        };

    /// <summary>
    /// A home page that gets the current state of <paramref name="home"/> at each refresh, so that tests can change it.
    /// </summary>
    static GamePage PageThatChanges(DashboardData home) =>
        new(
            new ToHome(),
            new CannedAnswer(ApiHelper.RefreshDashboard().Path, _ => new RefreshedDashboardData
            {
                DashboardJson = home.EncodeToJson(),
            }),
            (ApiHelper.GetVictoryKit(), new VictoryKitData())
        )
        {
            IsClassic = true,
        };

    [Theory]
    [InlineData("classic-home-live", "Talk of the town")]
    [InlineData("classic-home-announced", "The server rests", "Talk of the town")]
    public void Classic_home_page_fits_the_screen_without_scrolling(string page, params string[] talk)
    {
        var driver = new ScreenDriver(new Gallery().Pages[page].Build());
        foreach (string words in talk)
            driver.See(words);
        AssertNotScrollable(driver);
    }

    static void AssertNotScrollable(ScreenDriver driver)
    {
        driver.Wait(1);
        var scroll = driver.Screen.FindDeep<ClassicHomeView>()!.FindDeep<ScrollView>()!;
        scroll.ScrollOffset = 100;
        Assert.Equal(0, scroll.ScrollOffset);
    }

    [Fact]
    public void Fullest_classic_home_page_can_be_scrolled_to_its_end()
    {
        var driver = new ScreenDriver(new Gallery().Pages["classic-home-most"].Build());
        driver.See("The server rests");
        driver.See("Talk of the town");
        driver.ScrollTo("Who opens the bowling");
    }

    [Theory]
    [InlineData(TaskKind.Account)]
    [InlineData(TaskKind.Password)]
    public void Home_page_offers_to_protect_a_club_without_login_details(string task)
    {
        var home = SampleClassic.Home;
        home.Tasks.Add(new() { Type = task });
        var page = SampleDashboard.Page(home);
        page.IsClassic = true;
        new ScreenDriver(page).See("Save club");
    }

    [Fact]
    public void Home_page_blocks_most_popups_shortly_before_a_match_ends()
    {
        var home = SampleClassic.DuringMatch;
        home.Slides[0].MatchData.TimeLeft = 25;
        var page = Page(home, new());
        new ScreenDriver(page).See("Live now");
        Assert.Equal(Attention.Some, page.Game.Page!.Attention);
    }

    [Fact]
    public void Scoreboard_follows_a_live_match_and_shows_the_home_side_first()
    {
        var home = SampleClassic.Home;
        home.Team.Id = 1;
        home.Slides =
        [
            new()
            {
                MatchData = new()
                {
                    Id = 7,
                    Status = MatchStatus.Live,
                    HomeTeamId = 9,
                    AwayTeamId = 1,
                },
            },
        ];
        var page = Page(home, new());
        var driver = new ScreenDriver(page);
        driver.See("Under way");
        page.Game.Server.Receive(Rooms.OfMatch(7), new() { HomeTeamScore = "55/1" });
        driver.See("They have 55/1");
        page.Game.Server.Receive(Rooms.OfMatch(7), new() { HomeTeamScore = "140/8", AwayTeamScore = "12/0" });
        driver.See("140/8 v 12/0");
    }

    [Fact]
    public void Shop_button_marks_a_free_kit_until_the_shop_is_visited()
    {
        var home = SampleClassic.Home;
        home.Tasks.Add(new() { Type = TaskKind.FreeKit, FeatureLabel = "Shop" });
        var page = Page(
            home,
            new(),
            (ApiHelper.GetShopOffers(), new ShopPage()),
            (ApiHelper.LogPurchaseEventOnServer("", "", ""), new())
        );
        var driver = new ScreenDriver(page);
        driver.See("Shop");
        var shop = driver.Screen.FindDeep<ClassicHomeView>()!.Shop;
        driver.WaitUntil(() => shop.HasNews);
        driver.Tap(shop);
        driver.WaitUntil(() => page.Game.Page?.Route is ToShop);
        driver.Press(Key.Escape);
        driver.WaitUntil(() => page.Game.Page?.Route is ToHome);
        driver.Wait(1);
        Assert.False(shop.HasNews);
    }

    [Fact]
    public void Victory_kit_of_an_earlier_match_can_be_opened_from_home()
    {
        var kit = new VictoryKitData { CanCollectKit = true, MatchId = 5 };
        var page = Page(SampleClassic.DuringMatch, kit, (ApiHelper.GetMatchSummary(kit.MatchId), SampleSummary.Won));
        var driver = new ScreenDriver(page);
        driver.See(SampleClassic.Home.PreviousMatchResult.PreviousMatchResultMessage);
        driver.See("Kit");
        AssertNotScrollable(driver);
        driver.Tap("Kit");
        driver.WaitUntil(() => page.Game.Page?.Route is ToMatchSummary { Id: 5 });
    }

    [Fact]
    public void Expired_offers_disappear_and_the_last_one_closes_the_popup()
    {
        var driver = new ScreenDriver(new OffersPopup([Offer("booster_pack", 5), Offer("1", 30)]));
        driver.See("Booster pack");
        driver.DontSee("Booster pack");
        driver.See("Victory pack");
        driver.DontSee("Today's offers");

        static TimedOffer Offer(string name, int left) => new() { ProductId = $"offers.{name}", TimeLeft = left };
    }

    [Fact]
    public void Closed_offers_can_be_reopened_and_new_ones_do_not_pop_up()
    {
        var home = SampleClassic.DuringMatch;
        home.NetworkTypesWithOfferPopup = ["All"];
        var page = new GamePage(
            new ToHome(),
            new CannedAnswer(ApiHelper.RefreshDashboard().Path, _ => new RefreshedDashboardData
            {
                DashboardJson = home.EncodeToJson(),
            }),
            (ApiHelper.GetVictoryKit(), new VictoryKitData()),
            (ApiHelper.LogPurchaseEventOnServer("", "", ""), new())
        )
        {
            IsClassic = true,
        };
        var driver = new ScreenDriver(page);
        driver.See("Today's offers");
        driver.Wait(.5);
        driver.Press(Key.Escape);
        driver.DontSee("Today's offers");
        home.EligibleOffers.Add(new() { ProductId = "offers.1", TimeLeft = 600 });
        driver.Screen.RunGuarded(() => page.Game.Go(new ToHome()));
        driver.WaitUntil(() => driver.Screen.FindDeep<ClassicHomeView>()!.Offer.HasNews);
        driver.Wait(3);
        driver.DontSee("Today's offers");
        driver.Tap("Offer");
        driver.See("Victory pack");
    }

    [Fact]
    public void Keyboard_focus_stays_when_the_home_page_is_refreshed()
    {
        var page = Page(SampleClassic.Home, new(), (ApiHelper.LogPurchaseEventOnServer("", "", ""), new()));
        var driver = new ScreenDriver(page);
        driver.See("To do");
        var view = driver.Screen.FindDeep<ClassicHomeView>()!;
        foreach (
            var part in new Node[] { view.FindDeep<ClassicMatchPanel>()!.LineupButton, view.FindDeep<ClassicRow>()! }
        )
        {
            driver.Screen.Focus.MoveTo(part);
            driver.Screen.RunGuarded(() => page.Game.Go(new ToHome()));
            driver.Wait(1);
            Assert.Same(part, driver.Screen.Focus.Node);
        }
    }

    static (ScreenDriver Play, GamePage Page, DashboardData Home, Pager Matches) OpenWithThreeMatches()
    {
        var home = SampleClassic.Home;
        home.Slides = [.. Enumerable.Range(1, 3).Select(id => new DashboardSlide { MatchData = new() { Id = id } })];
        var page = PageThatChanges(home);
        var driver = new ScreenDriver(page);
        driver.See("To do");
        var matches = driver.Screen.FindDeep<ClassicHomeView>()!.Matches;
        return (driver, page, home, matches);
    }

    [Fact]
    public void Tapping_a_page_dot_shows_its_match()
    {
        var (driver, _, _, matches) = OpenWithThreeMatches();
        var row = driver.Screen.FindDeep<PageDots>()!.ScreenArea;
        const float Apart = 30;
        foreach (int page in new[] { 2, 0, 1 })
        {
            driver.Tap(new SKPoint(row.MidX + (page - 1) * Apart, row.MidY));
            Assert.Equal(page, matches.SelectedIndex);
        }
    }

    [Fact]
    public void Home_page_stays_on_the_chosen_match_while_it_exists()
    {
        var (driver, page, home, matches) = OpenWithThreeMatches();
        matches.GoTo(1);
        foreach (int seen in new[] { 2, 3 })
        {
            home.Slides.RemoveAt(0);
            driver.Screen.RunGuarded(() => page.Game.Go(new ToHome()));
            driver.WaitUntil(() => matches.Children.Count == home.Slides.Count);
            Assert.Equal(seen, ((ClassicMatchPanel)matches.Children[matches.SelectedIndex]).Match.Id);
        }
    }

    [Fact]
    public void A_match_going_live_is_shown_once_instead_of_the_chosen_one()
    {
        var (driver, page, home, matches) = OpenWithThreeMatches();
        matches.GoTo(2);
        var first = home.Slides[0].MatchData;
        first.Status = MatchStatus.Live;
        driver.Screen.RunGuarded(() => page.Game.Go(new ToHome()));
        driver.WaitUntil(() => matches.SelectedIndex == 0);

        matches.GoTo(2);
        first.HomeTeamScore = "12/0";
        driver.Screen.RunGuarded(() => page.Game.Go(new ToHome()));
        driver.WaitUntil(() => ((ClassicMatchPanel)matches.Children[0]).Match.HomeTeamScore == "12/0");
        Assert.Equal(2, matches.SelectedIndex);
    }

    [Fact]
    public void Home_page_shows_the_next_seasons_start_along_with_other_news()
    {
        var driver = new ScreenDriver(Page(SampleClassic.BetweenSeasons, new()));
        driver.See("We made the playoffs. The next season begins in");
        Assert.Equal(2, driver.Screen.FindDeep<ClassicHomeView>()!.Matches.Children.Count);
    }

    [Fact]
    public void Reward_is_collected_only_once_when_pressed_repeatedly()
    {
        var home = SampleClassic.Home;
        home.Tasks =
        [
            new()
            {
                Type = "GYM",
                Title = "Use the gym",
                ProgressText = "3/3",
                Progress = 1,
                Money = 20_000,
            },
        ];
        int requests = 0;
        var page = Page(home, new(), new CannedAnswer(ApiHelper.CollectGoalPoints("").Path, _ =>
            {
                requests++;
                return new ApiResponse();
            }));
        var driver = new ScreenDriver(page);
        driver.Tap("Use the gym");
        driver.WaitUntil(() => requests == 1);
        driver.Wait(.2);
        driver.Tap(driver.Screen.FindDeep<ClassicRow>()!);
        driver.Wait(.2);
        Assert.Equal(1, requests);
    }
}
