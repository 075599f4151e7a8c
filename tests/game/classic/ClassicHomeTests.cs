using System.Runtime.CompilerServices;
using Vantrel.Core;
using Vantrel.Look;

namespace Vantrel.Game.Tests;

/// <summary>Tests the classic home page, and other parts of the classic pages, with canned responses.</summary>
public sealed class ClassicHomeTests
{
    /// <summary>
    /// Creates the home page. It gets the current state of <paramref name="home"/> at each refresh, so that tests can
    /// change it.
    /// </summary>
    static GamePage CreatePage(DashboardData home, params CannedAnswer[] otherAnswers) =>
        CreatePage(home, new VictoryKitData(), otherAnswers);

    static GamePage CreatePage(DashboardData home, VictoryKitData kit, params CannedAnswer[] otherAnswers) =>
        new(
            new ToHome(),
            [
                new(ApiHelper.RefreshDashboard().Path, _ => new RefreshedDashboardData
                {
                    DashboardJson = home.EncodeToJson(),
                }),
                (ApiHelper.GetVictoryKit(), kit),
                (ApiHelper.LogPurchaseEventOnServer("", "", ""), new()),
                .. otherAnswers,
            ]
        )
        {
            IsClassic = true,
        };

    /// <summary>Opens the home page again, which requests its data.</summary>
    static void Refresh(ScreenDriver driver, GamePage page) =>
        driver.Screen.RunGuarded(() => page.Game.Go(new ToHome()));

    static ClassicHomeView FindHome(ScreenDriver driver) => driver.Screen.FindDeep<ClassicHomeView>()!;

    static void AssertNotScrollable(ScreenDriver driver)
    {
        driver.Settle();
        var scroll = FindHome(driver).FindDeep<ScrollView>()!;
        scroll.ScrollOffset = 100;
        Assert.Equal(0, scroll.ScrollOffset);
    }

    /// <summary>The gallery has sample pages, here with and without an announcement above the forum's news.</summary>
    [Theory]
    [InlineData("classic-home-live", "Talk of the town")]
    [InlineData("classic-home-announced", "The server rests", "Talk of the town")]
    public void Classic_home_page_fits_the_screen_without_scrolling(string samplePage, params string[] headings)
    {
        var driver = new ScreenDriver(new Gallery().Pages[samplePage].Build());

        foreach (string heading in headings)
            driver.See(heading);

        AssertNotScrollable(driver);
    }

    /// <summary>This page shows everything that it can show at once, so it is longer than the screen.</summary>
    [Fact]
    public void Fullest_classic_home_page_can_be_scrolled_to_its_end()
    {
        const string Announcement = "The server rests";
        const string LastForumPost = "My under-19s have won it!";
        var driver = new ScreenDriver(new Gallery().Pages["classic-home-most"].Build());
        driver.See(Announcement);
        Assert.False(driver.Shows(LastForumPost));

        driver.ScrollTo(LastForumPost);

        Assert.False(driver.Shows(Announcement));
    }

    [Fact]
    public void Classic_header_omits_the_part_of_a_note_that_does_not_fit()
    {
        var header = new ClassicHeader { Title = "Line-up", Subtitle = "League match · Home ground" };
        var driver = new ScreenDriver(new Column { Children = [header] });
        driver.See("League match · Home ground");

        header.Subtitle = "League match · The Mymensingh Kabalis Memorial Cricket Ground by the River";

        driver.See("League match");
        driver.DontSee("·");
    }

    [Theory]
    [InlineData(TaskKind.Account)]
    [InlineData(TaskKind.Password)]
    public void Classic_home_page_reminds_the_manager_to_protect_the_club(string task)
    {
        var home = SampleClassic.Home;
        home.Tasks.Add(new() { Type = task });
        var page = SampleDashboard.OpenPage(home);
        page.IsClassic = true;

        var driver = new ScreenDriver(page);

        driver.See("Save club");
    }

    /// <summary>
    /// While a page asks for some attention, only important news may cover it. The home page does so in the last 30
    /// seconds of a league match.
    /// </summary>
    [Theory]
    [InlineData(25, Attention.Some)]
    [InlineData(300, Attention.None)]
    public void Home_page_asks_for_some_attention_shortly_before_a_match_ends(int secondsLeft, Attention attention)
    {
        var home = SampleClassic.DuringMatch;
        home.Slides[0].MatchData.TimeLeft = secondsLeft;
        var page = CreatePage(home);

        new ScreenDriver(page).See("Live now");

        Assert.Equal(attention, page.Game.Page!.Attention);
    }

    /// <summary>Opens the home page of club 1 while it plays a match at the ground of club 9.</summary>
    static GamePage CreateHomeDuringAwayMatch(int matchId)
    {
        var home = SampleClassic.Home;
        home.Team.Id = 1;
        var match = new Match
        {
            Id = matchId,
            Status = MatchStatus.Live,
            HomeTeamId = 9,
            AwayTeamId = 1,
        };
        home.Slides = [new() { MatchData = match }];
        return CreatePage(home);
    }

    /// <summary>One side bats first. A score of 55/1 means that it has 55 runs, and one batsman is out.</summary>
    [Fact]
    public void Scoreboard_says_whose_score_it_is_while_only_one_side_has_batted()
    {
        var page = CreateHomeDuringAwayMatch(matchId: 7);
        var driver = new ScreenDriver(page);
        driver.See("Under way");

        page.Game.Server.Receive(Rooms.OfMatch(7), new() { HomeTeamScore = "55/1" });

        driver.See("They have 55/1");
    }

    /// <summary>The club plays at the other side's ground, so its own score comes second.</summary>
    [Fact]
    public void Scoreboard_shows_the_home_sides_score_first()
    {
        var page = CreateHomeDuringAwayMatch(matchId: 7);
        var driver = new ScreenDriver(page);
        driver.See("Under way");

        page.Game.Server.Receive(Rooms.OfMatch(7), new() { HomeTeamScore = "140/8", AwayTeamScore = "12/0" });

        driver.See("140/8 v 12/0");
    }

    [Fact]
    public void Shop_button_marks_a_free_kit_until_the_shop_is_visited()
    {
        var home = SampleClassic.Home;
        home.Tasks.Add(new() { Type = TaskKind.FreeKit, FeatureLabel = "Shop" });
        var page = CreatePage(home, (ApiHelper.GetShopOffers(), new ShopPage()));
        var driver = new ScreenDriver(page);
        driver.See("Shop");
        var shopButton = FindHome(driver).Shop;
        driver.WaitUntil(() => shopButton.HasNews);

        driver.Tap(shopButton);
        driver.WaitUntil(() => page.Game.Page?.Route is ToShop);
        driver.Press(Key.Escape);
        driver.WaitUntil(() => page.Game.Page?.Route is ToHome);
        driver.Settle();

        Assert.False(shopButton.HasNews);
    }

    /// <summary>A victory kit holds the prizes for a won match. Until it is opened, home has a button for it.</summary>
    static GamePage CreateHomeWithVictoryKit(int wonMatchId) =>
        CreatePage(
            SampleClassic.DuringMatch,
            new VictoryKitData { CanCollectKit = true, MatchId = wonMatchId },
            (ApiHelper.GetMatchSummary(wonMatchId), SampleSummary.League)
        );

    /// <summary>A victory kit holds the prizes for a won match.</summary>
    [Fact]
    public void Victory_kit_of_an_earlier_match_can_be_opened_from_home()
    {
        const int WonMatchId = 5;
        var page = CreateHomeWithVictoryKit(WonMatchId);
        var driver = new ScreenDriver(page);

        driver.Tap("Kit");

        driver.WaitUntil(() => page.Game.Page?.Route is ToMatchSummary { Id: WonMatchId });
    }

    /// <summary>A victory kit contains the prizes for a won match, and home has a button to open it.</summary>
    [Fact]
    public void Home_page_with_a_victory_kit_and_the_last_result_fits_the_screen()
    {
        var driver = new ScreenDriver(CreateHomeWithVictoryKit(wonMatchId: 5));

        driver.See(SampleClassic.DuringMatch.PreviousMatchResult.PreviousMatchResultMessage);
        driver.See("Kit");

        AssertNotScrollable(driver);
    }

    [Fact]
    public void Expired_offers_disappear_and_the_last_one_closes_the_popup()
    {
        var firstOffer = new TimedOffer { ProductId = "offers.booster_pack", TimeLeft = 5 };
        var lastOffer = new TimedOffer { ProductId = VictoryPack, TimeLeft = 30 };
        var driver = new ScreenDriver(new OffersPopup([firstOffer, lastOffer]));

        driver.See("Booster pack");
        driver.DontSee("Booster pack"); // after 5 seconds
        driver.See("Victory pack");
        driver.DontSee("Today's offers"); // after 30 seconds
    }

    /// <summary>The ID of the product that the game calls "Victory pack".</summary>
    const string VictoryPack = "offers.1";

    /// <summary>Opens the home page with offers in a popup, and closes the popup.</summary>
    static ScreenDriver OpenHomeAndCloseOffers(GamePage page, [CallerMemberName] string test = "")
    {
        var driver = new ScreenDriver(page, test);
        driver.See("Today's offers");
        driver.Settle();
        driver.Press(Key.Escape);
        driver.DontSee("Today's offers");
        return driver;
    }

    static DashboardData CreateHomeWithOfferPopup()
    {
        var home = SampleClassic.DuringMatch;
        home.NetworkTypesWithOfferPopup = ["All"];
        return home;
    }

    /// <summary>A new offer is only marked as news if the manager has already closed the popup with the offers.</summary>
    [Fact]
    public void Closed_offers_do_not_pop_up_again_for_a_new_offer()
    {
        var home = CreateHomeWithOfferPopup();
        var page = CreatePage(home);
        var driver = OpenHomeAndCloseOffers(page);

        home.EligibleOffers.Add(new() { ProductId = VictoryPack, TimeLeft = 600 });
        Refresh(driver, page);
        driver.WaitUntil(() => FindHome(driver).Offer.HasNews);

        driver.Wait(3); // longer than a popup takes to open
        Assert.False(driver.Shows("Today's offers"));
    }

    [Fact]
    public void Closed_offers_can_be_opened_again()
    {
        var home = CreateHomeWithOfferPopup();
        home.EligibleOffers.Add(new() { ProductId = VictoryPack, TimeLeft = 600 });
        var driver = OpenHomeAndCloseOffers(CreatePage(home));

        driver.Tap("Offer");

        driver.See("Victory pack");
    }

    [Fact]
    public void Keyboard_focus_stays_on_the_lineup_button_when_the_home_page_is_refreshed()
    {
        var page = CreatePage(SampleClassic.Home);
        var driver = new ScreenDriver(page);
        driver.See("To do");
        var lineupButton = FindHome(driver).FindDeep<ClassicMatchPanel>()!.LineupButton;
        driver.Screen.Focus.MoveTo(lineupButton);

        Refresh(driver, page);
        driver.Settle();

        Assert.Same(lineupButton, driver.Screen.Focus.Node);
    }

    [Fact]
    public void Keyboard_focus_stays_on_a_task_when_the_home_page_is_refreshed()
    {
        var page = CreatePage(SampleClassic.Home);
        var driver = new ScreenDriver(page);
        driver.See("To do");
        var firstTask = FindHome(driver).FindDeep<ClassicRow>()!;
        driver.Screen.Focus.MoveTo(firstTask);

        Refresh(driver, page);
        driver.Settle();

        Assert.Same(firstTask, driver.Screen.Focus.Node);
    }

    /// <summary>Creates a home page with the matches 1, 2 and 3, which the manager can swipe through.</summary>
    static DashboardData CreateHomeWithThreeMatches()
    {
        var home = SampleClassic.Home;
        home.Slides = [.. Enumerable.Range(1, 3).Select(id => new DashboardSlide { MatchData = new() { Id = id } })];
        return home;
    }

    static Pager WaitForMatches(ScreenDriver driver)
    {
        driver.See("To do");
        return FindHome(driver).Matches;
    }

    static Match GetMatch(Pager matches, int index) => ((ClassicMatchPanel)matches.Children[index]).Match;

    [Fact]
    public void Tapping_a_page_dot_shows_its_match()
    {
        var driver = new ScreenDriver(CreatePage(CreateHomeWithThreeMatches()));
        var matches = WaitForMatches(driver);

        TapDot(driver, index: 2);
        Assert.Equal(2, matches.SelectedIndex);

        TapDot(driver, index: 0);
        Assert.Equal(0, matches.SelectedIndex);

        TapDot(driver, index: 1);
        Assert.Equal(1, matches.SelectedIndex);
    }

    /// <summary>Taps one of the dots below the matches.</summary>
    static void TapDot(ScreenDriver driver, int index)
    {
        const float DotDistance = 30;
        var dots = driver.Screen.FindDeep<PageDots>()!;
        float distanceFromMiddle = (index - (dots.Count - 1) / 2f) * DotDistance;
        driver.Tap(new SKPoint(dots.ScreenArea.MidX + distanceFromMiddle, dots.ScreenArea.MidY));
    }

    [Fact]
    public void Home_page_stays_on_the_chosen_match_while_it_exists()
    {
        var home = CreateHomeWithThreeMatches();
        var page = CreatePage(home);
        var driver = new ScreenDriver(page);
        var matches = WaitForMatches(driver);
        matches.GoTo(1);
        Assert.Equal(2, GetMatch(matches, matches.SelectedIndex).Id);

        RemoveFirstMatch();
        Assert.Equal(2, GetMatch(matches, matches.SelectedIndex).Id);

        RemoveFirstMatch();
        Assert.Equal(3, GetMatch(matches, matches.SelectedIndex).Id);

        void RemoveFirstMatch()
        {
            home.Slides.RemoveAt(0);
            Refresh(driver, page);
            driver.WaitUntil(() => matches.Children.Count == home.Slides.Count);
        }
    }

    /// <summary>The home page shows one match at a time. Here, the manager has turned to the last of three.</summary>
    [Fact]
    public void Home_page_turns_to_a_match_that_begins()
    {
        var home = CreateHomeWithThreeMatches();
        var (page, driver, matches) = OpenLastMatch(home);

        home.Slides[0].MatchData.Status = MatchStatus.Live;
        Refresh(driver, page);

        driver.WaitUntil(() => matches.SelectedIndex == 0);
    }

    /// <summary>Opens the home page, and turns to the last of its three matches.</summary>
    static (GamePage Page, ScreenDriver Driver, Pager Matches) OpenLastMatch(
        DashboardData home,
        [CallerMemberName] string test = ""
    )
    {
        var page = CreatePage(home);
        var driver = new ScreenDriver(page, test);
        var matches = WaitForMatches(driver);
        matches.GoTo(2);
        return (page, driver, matches);
    }

    /// <summary>The home page shows one match at a time. Here, the manager has turned to the last of three.</summary>
    [Fact]
    public void Home_page_does_not_turn_to_a_live_match_when_its_score_changes()
    {
        var home = CreateHomeWithThreeMatches();
        var liveMatch = home.Slides[0].MatchData;
        liveMatch.Status = MatchStatus.Live;
        var (page, driver, matches) = OpenLastMatch(home);

        liveMatch.HomeTeamScore = "12/0";
        Refresh(driver, page);
        driver.WaitUntil(() => GetMatch(matches, 0).HomeTeamScore == "12/0");

        Assert.Equal(2, matches.SelectedIndex);
    }

    [Fact]
    public void Home_page_shows_the_next_seasons_start_before_other_news()
    {
        var home = SampleClassic.BetweenSeasons;
        home.Slides = [CreateNews("Kits are half price")];
        var driver = new ScreenDriver(CreatePage(home));

        driver.See("The next season begins in");

        FindHome(driver).Matches.GoTo(1);
        driver.See("Kits are half price");
    }

    static DashboardSlide CreateNews(string text)
    {
        const int NoMatch = -1;
        return new()
        {
            Banner = new() { Text = text },
            MatchData = new() { Id = NoMatch },
        };
    }

    /// <summary>Creates the home page with a finished task, whose reward the manager can collect.</summary>
    static GamePage CreateHomeWithReward(string task, Action onCollect)
    {
        var home = SampleClassic.Home;
        home.Tasks =
        [
            new()
            {
                Type = "GYM",
                Title = task,
                ProgressText = "3/3",
                Progress = 1,
                Money = 20_000,
            },
        ];
        var collecting = new CannedAnswer(ApiHelper.CollectGoalPoints("").Path, _ =>
        {
            onCollect();
            return new ApiResponse();
        });
        return CreatePage(home, collecting);
    }

    [Fact]
    public void Reward_is_collected_only_once_when_pressed_repeatedly()
    {
        int requestCount = 0;
        var driver = new ScreenDriver(CreateHomeWithReward("Use the gym", onCollect: () => requestCount++));
        driver.See("Use the gym");
        var taskRow = driver.Screen.FindDeep<ClassicRow>()!;

        driver.Tap(taskRow);
        driver.WaitUntil(() => requestCount == 1);
        driver.Wait(.2); // until the row shows that the reward has been collected
        driver.Tap(taskRow);
        driver.Wait(.2); // another request would have been sent by now

        Assert.Equal(1, requestCount);
    }
}
