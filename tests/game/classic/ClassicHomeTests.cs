using Vantrel.Core;
using Vantrel.Look;

namespace Vantrel.Game.Tests;

public sealed class ClassicHomeTests
{
    static RealPage Page(DashboardData home, VictoryKitData kit, params CannedAnswer[] others) => new(new ToHome(),
        [
            (ApiHelper.RefreshDashboard(), new RefreshedDashboardData { DashboardDataJsonFormat = home.EncodeToJson() }),
            (ApiHelper.GetDashboardChestData(), kit), .. others,
        ]) { IsClassic = true };

    /// <summary>
    /// A home page whose server answers with the present state of <paramref name="home"/>, so that later changes show when it asks again.
    /// </summary>
    static RealPage PageThatChanges(DashboardData home) => new(
        new ToHome(),
        new CannedAnswer(ApiHelper.RefreshDashboard().Path, _ => new RefreshedDashboardData { DashboardDataJsonFormat = home.EncodeToJson() }),
        (ApiHelper.GetDashboardChestData(), new VictoryKitData())) { IsClassic = true };

    [Theory]
    [InlineData("classic-home-live", "Talk of the day")]
    [InlineData("classic-home-announced", "The server rests", "Talk of the day")]
    public void Classic_home_page_fits_the_screen_without_scrolling(string page, params string[] talk)
    {
        var play = new Play(new Gallery().Pages[page].Build());
        foreach (string words in talk) play.See(words);
        IsWhole(play);
    }

    static void IsWhole(Play play)
    {
        play.Wait(1);
        var scroll = play.Screen.FindDeep<ClassicHomeView>()!.FindDeep<Scroll>()!;
        scroll.At = 100;
        Assert.Equal(0, scroll.At);
    }

    [Fact]
    public void Fullest_classic_home_page_can_be_scrolled_to_its_end()
    {
        var play = new Play(new Gallery().Pages["classic-home-most"].Build());
        play.See("The server rests");
        play.See("Talk of the day");
        play.ScrollTo("Who opens the bowling");
    }

    [Theory]
    [InlineData(TaskKind.Account)]
    [InlineData(TaskKind.Password)]
    public void Home_page_offers_to_protect_a_club_without_login_details(string task)
    {
        var home = SampleClassic.Home;
        home.DashboardCounters.Add(new() { Type = task });
        var page = SampleDashboard.Page(home);
        page.IsClassic = true;
        new Play(page).See("Keep safe");
    }

    [Fact]
    public void Home_page_blocks_most_popups_shortly_before_a_match_ends()
    {
        var home = SampleClassic.Live;
        home.BannerListData[0].MatchData.TimeLeft = 25;
        var page = Page(home, new());
        new Play(page).See("Live now");
        Assert.Equal(Attention.Some, page.Game.Page!.Attention);
    }

    [Fact]
    public void Scoreboard_follows_a_live_match_and_shows_the_home_side_first()
    {
        var home = SampleClassic.Home;
        home.Team.Id = 1;
        home.BannerListData = [new() { MatchData = new() { Id = 7, Status = MatchStatus.Live, HomeTeamId = 9, AwayTeamId = 1 } }];
        var page = Page(home, new());
        var play = new Play(page);
        play.See("It begins");
        page.Game.Server.Hear(Rooms.OfMatch(7), new() { HomeTeamPerformance = "55/1" });
        play.See("They have 55/1");
        page.Game.Server.Hear(Rooms.OfMatch(7), new() { HomeTeamPerformance = "140/8", AwayTeamPerformance = "12/0" });
        play.See("140/8 v 12/0");
    }

    [Fact]
    public void Shop_button_marks_a_free_kit_until_the_shop_is_visited()
    {
        var home = SampleClassic.Home;
        home.DashboardCounters.Add(new() { Type = TaskKind.FreeKit, RedDotElementLabel = "Shop" });
        var page = Page(
            home, new(), (ApiHelper.OneStopPageOfferUrl(), new OneStopShopOfferData()), (ApiHelper.LogPurchaseEventOnServer("", "", ""), new()));
        var play = new Play(page);
        play.See("Shop");
        var shop = play.Screen.FindDeep<ClassicHomeView>()!.Shop;
        play.Until(() => shop.HasNews);
        play.Tap(shop);
        play.Until(() => page.Game.Page?.Route is ToShop);
        play.Press(Key.Escape);
        play.Until(() => page.Game.Page?.Route is ToHome);
        play.Wait(1);
        Assert.False(shop.HasNews);
    }

    [Fact]
    public void Victory_kit_of_an_earlier_match_can_be_opened_from_home()
    {
        var kit = new VictoryKitData { CanRedeemChest = true, MatchId = 5 };
        var page = Page(SampleClassic.Live, kit, (ApiHelper.MatchSummaryData(kit.MatchId), SampleSummary.Won));
        var play = new Play(page);
        play.See(SampleClassic.Home.PreviousMatchResult.PreviousMatchResultMessage);
        play.See("Kit");
        IsWhole(play);
        play.Tap("Kit");
        play.Until(() => page.Game.Page?.Route is ToMatchSummary { Id: 5 });
    }

    [Fact]
    public void Expired_offers_disappear_and_the_last_one_closes_the_popup()
    {
        var play = new Play(new OffersPopup([Offer("booster_pack", 5), Offer("1", 30)]));
        play.See("Booster pack");
        play.DontSee("Booster pack");
        play.See("Victory pack");
        play.DontSee("Today's offers");

        static ApplicableOffer Offer(string name, int left) => new() { ProductId = $"offers.{name}", TimeLeftToBuyOffer = left };
    }

    [Fact]
    public void Closed_offers_can_be_reopened_and_new_ones_do_not_pop_up()
    {
        var home = SampleClassic.Live;
        home.AutoTriggerOfferPopupForNetworks = ["All"];
        var page = new RealPage(
            new ToHome(),
            new CannedAnswer(ApiHelper.RefreshDashboard().Path, _ => new RefreshedDashboardData { DashboardDataJsonFormat = home.EncodeToJson() }),
            (ApiHelper.GetDashboardChestData(), new VictoryKitData()), (ApiHelper.LogPurchaseEventOnServer("", "", ""), new())) { IsClassic = true };
        var play = new Play(page);
        play.See("Today's offers");
        play.Wait(.5);
        play.Press(Key.Escape);
        play.DontSee("Today's offers");
        home.EligibleOffers.Add(new() { ProductId = "offers.1", TimeLeftToBuyOffer = 600 });
        play.Screen.Guarded(() => page.Game.Go(new ToHome()));
        play.Until(() => play.Screen.FindDeep<ClassicHomeView>()!.Offer.HasNews);
        play.Wait(3);
        play.DontSee("Today's offers");
        play.Tap("Offer");
        play.See("Victory pack");
    }

    [Fact]
    public void Keyboard_focus_stays_when_the_home_page_is_refreshed()
    {
        var page = Page(SampleClassic.Home, new(), (ApiHelper.LogPurchaseEventOnServer("", "", ""), new()));
        var play = new Play(page);
        play.See("To do");
        var view = play.Screen.FindDeep<ClassicHomeView>()!;
        foreach (var part in new Node[] { view.FindDeep<MatchBoard>()!.Lineup, view.FindDeep<BoardLine>()! })
        {
            play.Screen.Focus.GoTo(part);
            play.Screen.Guarded(() => page.Game.Go(new ToHome()));
            play.Wait(1);
            Assert.Same(part, play.Screen.Focus.Node);
        }
    }

    static (Play Play, RealPage Page, DashboardData Home, Pager Matches) OpenWithThreeMatches()
    {
        var home = SampleClassic.Home;
        home.BannerListData = [.. Enumerable.Range(1, 3).Select(id => new DashboardSliderData { MatchData = new() { Id = id } })];
        var page = PageThatChanges(home);
        var play = new Play(page);
        play.See("To do");
        var matches = play.Screen.FindDeep<ClassicHomeView>()!.Matches;
        return (play, page, home, matches);
    }

    [Fact]
    public void Tapping_a_page_dot_shows_its_match()
    {
        var (play, _, _, matches) = OpenWithThreeMatches();
        var row = play.Screen.FindDeep<PageDots>()!.OnScreen;
        const float Apart = 30;
        foreach (int page in new[] { 2, 0, 1 })
        {
            play.Tap(new SKPoint(row.MidX + (page - 1) * Apart, row.MidY));
            Assert.Equal(page, matches.Chosen);
        }
    }

    [Fact]
    public void Home_page_stays_on_the_chosen_match_while_it_exists()
    {
        var (play, page, home, matches) = OpenWithThreeMatches();
        matches.GoTo(1);
        foreach (int seen in new[] { 2, 3 })
        {
            home.BannerListData.RemoveAt(0);
            play.Screen.Guarded(() => page.Game.Go(new ToHome()));
            play.Until(() => matches.Children.Count == home.BannerListData.Count);
            Assert.Equal(seen, ((MatchBoard)matches.Children[matches.Chosen]).Match.Id);
        }
    }

    [Fact]
    public void A_match_going_live_is_shown_once_instead_of_the_chosen_one()
    {
        var (play, page, home, matches) = OpenWithThreeMatches();
        matches.GoTo(2);
        var first = home.BannerListData[0].MatchData;
        first.Status = MatchStatus.Live;
        play.Screen.Guarded(() => page.Game.Go(new ToHome()));
        play.Until(() => matches.Chosen == 0);

        matches.GoTo(2);
        first.HomeTeamPerformance = "12/0";
        play.Screen.Guarded(() => page.Game.Go(new ToHome()));
        play.Until(() => ((MatchBoard)matches.Children[0]).Match.HomeTeamPerformance == "12/0");
        Assert.Equal(2, matches.Chosen);
    }

    [Fact]
    public void Home_page_shows_the_next_seasons_start_beside_other_news()
    {
        var play = new Play(Page(SampleClassic.Resting, new()));
        play.See("We made the playoffs. The next season begins in");
        Assert.Equal(2, play.Screen.FindDeep<ClassicHomeView>()!.Matches.Children.Count);
    }

    [Fact]
    public void Reward_is_collected_only_once_when_pressed_repeatedly()
    {
        var home = SampleClassic.Home;
        home.DashboardCounters = [new() { Type = "GYM", Title = "Use the gym", Description = "3/3", FillPercentage = 1, Cash = 20_000 }];
        int asked = 0;
        var page = Page(home, new(), new CannedAnswer(ApiHelper.DailyQuestClaimPoints("").Path, _ =>
        {
            asked++;
            return new ResponseDataModel();
        }));
        var play = new Play(page);
        play.Tap("Use the gym");
        play.Until(() => asked == 1);
        play.Wait(.2);
        play.Tap(play.Screen.FindDeep<BoardLine>()!);
        play.Wait(.2);
        Assert.Equal(1, asked);
    }
}
