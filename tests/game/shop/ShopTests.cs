/*
 * Plays through the shop and the pages around it, such as home, tasks, power-ups and bookmarks,
 * and checks what the screen says as well as what the world holds afterwards. Many tests use what
 * ClubTests provides: Change alters the world, Go opens a route, Turn moves time on, and Play
 * taps, waits and reads. The others build a Play of their own over a RealPage with canned answers,
 * so that the test decides what the page is told and can alter it while the page is open. Hold and
 * SeeAll are steps that several tests share.
 */
using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

public sealed class ShopTests : ClubTests
{
    [Fact]
    public void Power_up_purchase_asks_for_confirmation_or_leads_to_more_Glintcoins()
    {
        // Pays only the difference to 10, so that the balance ends at 10 whatever the manager had:
        // with 4 Glintcoins, 6 are added.
        Change(() => World.Bank.PayGlintcoins(World.Managers.Change(Manager), 10 - Manager.Glintcoins, "A present"));
        Play.See("Play now");
        int before = World.PowerUps.HeldBy(Manager);
        Go(new ToShop(AutoOpenGetMorePanel: true));
        Play.Tap("5 power-ups");
        Play.See("This will cost");
        // The first tap must only ask. The power-ups may arrive no earlier than "Yes", and are
        // counted from the number held before.
        Assert.Equal(before, World.PowerUps.HeldBy(Manager));
        Play.Tap("Yes");
        Play.See("Purchase Successful, Claim now!");
        Assert.Equal(before + 5, World.PowerUps.HeldBy(Manager));

        var shop = Game.FindDeep<ShopView>()!;
        shop.PowerUps.More.Press();
        Play.Tap("10 power-ups");
        // Section 1 is the one for Glintcoins. After the first purchase, the rest of the 10 no
        // longer pays for ten power-ups, so the shop leads there instead of asking.
        Play.Until(() => shop.Departments.Chosen == 1);
    }

    [Fact]
    public void Home_lists_the_free_daily_kit_until_it_is_opened()
    {
        const string Task = "Today's free kit";
        Change(() => World.Managers.Change(Manager).Reputation = Reputations.PointsOf(SpecialOffers.Level));
        Go(new ToHome());
        // Compares only the beginning of the title, so the title may go on after these words.
        Play.Until(() => Game.Home.Data!.DashboardCounters.Exists(task => task.Title.StartsWith(Task)));
        LeaveNews();
        Go(new ToTasks());
        Play.Tap("The to-do list has", wanted: Task);
        Play.Tap(Task, wanted: "Today's kit");
        Game.FindDeep<ShopView>()!.DailyKit.Open.Press();
        // Waits until the world has registered the opened kit. If the test went home earlier, the
        // page could still load the task.
        Play.Until(() => !World.DailyKits.IsWaiting(Manager));
        Go(new ToHome());
        Play.Until(() => !Game.Home.Data!.DashboardCounters.Exists(task => task.Title.StartsWith(Task)));
    }

    [Fact]
    public void Task_beside_the_shop_disappears_once_the_daily_kit_is_opened()
    {
        Change(() => World.Managers.Change(Manager).Reputation = Reputations.PointsOf(SpecialOffers.Level));
        // Widens the margin before the shop opens, because the test reads the task list of the
        // desk beside it.
        Play.Screen.Margin = 300;
        Go(new ToShop());
        Play.Until(IsAsked);
        LeaveNews();
        Play.See("Today's kit");
        Game.FindDeep<ShopView>()!.DailyKit.Open.Press();
        Play.Until(() => !World.DailyKits.IsWaiting(Manager));
        // Looks for "Great!" before each press of Enter, so that no further press can close the
        // message before the tap below needs it.
        for (; !Play.Says("Great!"); Play.Wait(1)) Play.Press(Key.Enter);
        Play.Tap("Great!");
        Play.Until(() => !IsAsked());

        // Only an active line counts, so a finished task that is still listed doesn't keep the
        // test waiting.
        bool IsAsked() => Game.FindDeep<DeskView>()!.Tasks.Lines.Any(line => line.Active && line.Task.Type == TaskKind.FreeKit);
    }

    /// <summary>
    /// Starts the game four times: on the first day (closed), on the next day with a detour to the
    /// stadium (closed), again without one (open), and once more on the same day (closed).
    /// </summary>
    [Fact]
    public void Shop_opens_automatically_once_a_day_except_on_the_first_day()
    {
        // Limits the rounds of waiting in OpensAtStart. A start that leaves the shop closed goes
        // through all 20, since only the shop's appearance ends the loop early.
        const int Long = 20;
        JoinLeague();
        Change(() => World.Managers.Change(Manager).Reputation = Reputations.PointsOf(SpecialOffers.Level));
        Assert.False(OpensAtStart());
        Turn(TimeSpan.FromDays(1));
        // Leaving the home page early keeps the shop closed, but doesn't use up the day's opening:
        // the next start still expects it.
        Assert.False(OpensAtStart(after: new ToStadium()));
        Assert.True(OpensAtStart());
        Change(() => World.Managers.Change(Manager).FiveOvers.Wins = 10);
        Go(new ToHome());
        Play.See("Well done!");
        // Gives the shop time to appear. Checked at once, its absence would prove nothing.
        Play.Wait(5);
        Assert.False(Play.Says("Today's offers"), "One call to the shop is enough");
        Assert.False(OpensAtStart());

        bool OpensAtStart(Route? after = null)
        {
            OpenGame();
            Play.Until(() => Game.Home.Data != null && Game.Frame != null);
            LeaveNews();
            if (after != null)
            {
                Go(after);
                Play.Wait(1);
                Go(new ToHome());
            }
            for (int i = 0; i < Long && Game.FindDeep<ShopView>() == null; i++)
            {
                Play.Wait(1);
                // a match that has just begun delays the shop for some seconds
                Turn(TimeSpan.FromSeconds(1));
                // News can also come up during the wait, and is closed here so that it doesn't
                // occupy the game for the remaining rounds.
                if (Game.IsOccupied) LeaveNews();
            }
            return Game.FindDeep<ShopView>() != null;
        }
    }

    [Fact]
    public void Shop_opens_after_a_won_auction_if_a_free_kit_waits()
    {
        JoinLeague();
        Change(() => World.Managers.Change(Manager).Reputation = Reputations.PointsOf(SpecialOffers.Level));
        // on the club's first day, the shop wouldn't open automatically
        Game.Preferences.ClubFoundedAt = 1;
        // No auction takes place. The news alone brings up the welcome, for a player who is
        // already in the squad.
        Change(() => World.Popups.Add(Manager, NewsKind.AuctionWon, Own.PlayerIds[0]));
        Go(new ToHome());
        Play.Tap("Welcome him");
        Play.Until(() => Game.FindDeep<ShopView>() != null);
        // a tap that was meant for the home page mustn't press anything in the shop
        var departments = Game.FindDeep<ShopView>()!.Departments;
        // Both taps hit the same spot. The first, after 0.2 seconds, must be ignored; the second,
        // at least 0.5 seconds later, must choose section 1, which proves that the spot does
        // react.
        Play.Wait(.2);
        Play.Tap(departments);
        Assert.Equal(0, departments.Chosen);
        Play.Wait(.5);
        Play.Tap(departments);
        Assert.Equal(1, departments.Chosen);
    }

    [Theory]
    [InlineData("", 0), InlineData(ToShop.Glintcoins, 1), InlineData(ToShop.Membership, 2)]
    public void Shop_opens_at_the_requested_section(string section, int counter)
    {
        // Opens the shop by the name of a popup and a key with a value, not by a ToShop route, so
        // the test also covers how these are turned into a section.
        Play.Screen.Guarded(() => Game.Go("OneStopShopPopup", new() { StringVals = [new() { Key = "scroll_to_section", Value = section }] }));
        Play.Until(() => Game.FindDeep<ShopView>() is { } shop && shop.Departments.Chosen == counter);
    }

    [Fact]
    public void Youth_player_is_bought_after_confirmation_and_is_as_good_as_promised()
    {
        Change(() => World.Bank.PayGlintcoins(World.Managers.Change(Manager), 50, "A present"));
        Go(new ToShop());
        int players = Own.PlayerIds.Count;
        // Keeps the offer as it is before the purchase, to compare the player with it afterwards.
        var promised = World.Shop.Show(Manager).PlayerData;
        Play.Tap("Youth player", wanted: "Confirm your purchase");
        Assert.Equal(players, Own.PlayerIds.Count);
        Play.Tap("Yes", wanted: "New talent!");
        var bought = World.Cricketers[Own.PlayerIds[^1]];
        // The new player is the last in the club's list. Requiring a promised value above 0 keeps
        // the comparison of worth from succeeding with an empty promise.
        Assert.True(Ratings.Best(bought) >= promised.Stars && promised.Rsp > 0 && Ratings.Worth(bought, World.Now) >= promised.Rsp);
    }

    [Fact]
    public void Youth_player_cannot_be_bought_while_the_squad_is_full()
    {
        // The manager gets enough money first, so that only the full squad can prevent the
        // purchase. The loop relies on Own showing the players who are added through
        // World.Clubs.Change.
        Change(() =>
        {
            World.Bank.PayGlintcoins(World.Managers.Change(Manager), 50, "A present");
            while (!World.SquadSizes.IsFull(Own)) World.Squads.AddYouth(World.Clubs.Change(Own), stars: 1, days: 1300);
        });
        Go(new ToShop());
        Play.Tap("Youth player", wanted: "Your squad is full");
        Assert.False(Play.Says("Confirm your purchase"));
    }

    [Fact]
    public void Coach_kit_shows_its_price_once_the_free_one_is_opened()
    {
        Play.See("Play now");
        Go(new ToShop());
        Play.Tap("Pioneer kit", wanted: "a better card");
        var shop = Game.FindDeep<ShopView>()!;
        // Remembers the kit's view object. The payment below makes the shop replace it while the
        // kit's details are open, and "Free" must still work after that.
        var seen = shop.CoachKits[0];
        Change(() => World.Bank.PayGlintcoins(Manager, 10, "A present"));
        Play.Until(() => shop.CoachKits[0] != seen);
        Play.Tap("Free");
        SeeAll();
        Play.Tap("Great!");
        Play.Until(() => shop.CoachKits[0].Price.Text == "2");
    }

    [Fact]
    public void Opened_kits_lead_to_the_coach_or_scout_who_uses_their_contents()
    {
        Change(() =>
        {
            World.Managers.Change(Manager).Reputation = Reputations.PointsOf(5);
            World.Bank.PayGlintcoins(Manager, 10, "A present");
        });
        Play.See("Play now");
        Go(new ToPersonalCoach());
        // Comes from the coach's page and names it, so "Great!" must lead back there. The daily
        // kit below is opened from a plain ToShop and leads to the scout by a button of its own.
        Go(new ToShop("personal_coach"));
        Play.Tap("Pioneer kit");
        Play.Tap("Free");
        SeeAll();
        Play.Tap("Great!");
        Play.Until(() => Game.Page is { Route: ToPersonalCoach });

        Go(new ToShop());
        Play.Tap("Today's kit");
        SeeAll();
        Play.Tap("To your scout");
        Play.Until(() => Game.Page is { Route: ToScout });
    }

    /// <summary>
    /// With 2 power-ups, the button opens one on the spot and leaves 1. With ToPowerUps.Many, it
    /// leads to the page that offers to open five together.
    /// </summary>
    [Fact]
    public void Shop_opens_a_single_power_up_but_leads_elsewhere_to_open_many()
    {
        Hold(2);
        Go(new ToShop());
        Play.See("to open");
        Game.FindDeep<ShopView>()!.PowerUps.Open.Press();
        SeeAll();
        Assert.Equal(1, World.PowerUps.HeldBy(Manager));
        Play.Tap("Great!");

        Hold(ToPowerUps.Many);
        Go(new ToShop());
        // The world knows the new number at once, the game only after an update. Pressed too
        // early, the button would still go by the old number.
        Play.Until(() => Game.Manager.PowerupsLeft == ToPowerUps.Many);
        Game.FindDeep<ShopView>()!.PowerUps.Open.Press();
        Play.See("Open 5");
    }

    /// <summary>
    /// Clears what the manager holds before giving anything, so the result is exactly the number
    /// asked for, and Hold(0) leaves none.
    /// </summary>
    void Hold(int number) => Change(() =>
    {
        World.Managers.Change(Manager).PowerUps.Ends.Clear();
        for (int i = 0; i < number; i++) World.PowerUps.Give(Manager);
    });

    [Fact]
    public void Power_ups_open_one_at_a_time_and_not_after_they_expire()
    {
        // Marks these introductions as shown, so that they don't get in the way of the taps.
        foreach (string told in new[] { "gacha_page_first_visit_vessi_shown", "first_scout_points_vessi_shown", "first_rewards_vessi_shown" })
            Game.Preferences.SetInt(told, 1);
        Hold(3);
        Go(new ToPowerUps());
        Play.Tap("Open one", () => World.PowerUps.HeldBy(Manager) == 2);
        Play.Wait(.4);
        var open = Game.FindDeep<PowerUpsView>()!.OpenOneButton;
        // Presses again while the first power-up is still being opened. The number must stay at 2
        // until the button is unlocked; a second opening would make it 1.
        open.Press();
        Play.See("You have found");
        Play.Until(() => !open.Locked);
        Assert.Equal(2, World.PowerUps.HeldBy(Manager));

        // Takes the power-ups away while the page is open. The button must then offer more instead
        // of opening one.
        Hold(0);
        open.Press();
        Play.See("Get more");
    }

    [Fact]
    public void Power_up_packs_are_not_offered_to_experienced_managers()
    {
        var play = new Play(new RealPage(new ToPowerUps(), (ApiHelper.PowerUpOverviewUrl(), new())) { Seen = ["first_visit_to_gacha_page"] });
        // Waits for the loaded page first, as "Get more" would also be missing from an empty one.
        play.See("More tomorrow");
        play.DontSee("Get more");
    }

    [Fact]
    public void Open_shop_offers_the_next_daily_kit_when_it_is_due()
    {
        var data = SampleShop.Later;
        data.NextPowerupIn = 5;
        var play = new Play(new RealPage(
            new ToShop(), (ApiHelper.OneStopPageOfferUrl(), data), (ApiHelper.CreditsPageUrl(), SampleShop.Account),
            (ApiHelper.LogPurchaseEventOnServer("", "", ""), new())));
        play.See("Sold out");
        play.DontSee("Today's kit");
        (data.CanCollectDailyReward, data.NextPowerupIn) = (true, 86_400);
        // The canned answer hands out the same data object, so the change above reaches the page
        // with its next request. Seven seconds outlast the countdown of five, after which the page
        // must ask again by itself.
        play.Wait(7);
        play.See("Today's kit");
    }

    [Fact]
    public void Bookmarked_match_is_shown_as_live_until_it_ends()
    {
        // Counts the requests: the first answer says that the match has started, later ones that
        // it isn't running.
        int asked = 0;
        var page = new RealPage(new ToBookmarks(), new CannedAnswer(ApiHelper.GetBookmarks("").Path, _ => new BookmarksData
        {
            BookmarkCategories = ["Match"], BookmarkStrings = ["Matches"],
            Bookmarks = [new() { BookmarkActionType = "Match", ActionId = 7, Name = "York v Bath", HasMatchStarted = asked++ == 0, TeamName = "York won" }],
        })) { Manager = SampleShop.Member(days: 40) };
        var play = new Play(page);
        play.See("Live now");
        // The message about match 7 makes the page ask again, which brings the second answer and
        // with it the result.
        page.Game.Server.Hear(Rooms.OfMatch(7), new() { HasEnded = true });
        play.See("York won");
    }

    [Fact]
    public void A_bookmarked_club_leads_to_its_page()
    {
        var page = new RealPage(new ToBookmarks(), (ApiHelper.GetBookmarks(""), new BookmarksData
        {
            Bookmarks = [new() { BookmarkActionType = "Team", TeamId = 7, Name = "Ann", TeamName = "York Yaks" }],
        }), (ApiHelper.TeamPageUrl(7), new TeamPage())) { Manager = SampleShop.Member(days: 40) };
        new Play(page).Tap("York Yaks", () => page.Game.Page?.Route is ToTeam { Id: 7 });
    }

    [Fact]
    public void Power_up_packs_count_down_to_the_next_free_power_up()
    {
        var data = SampleShop.Later;
        // Two hours less the 90 seconds of waiting are 7110 seconds, or 1:58:30. The test leaves
        // out the seconds, so it tolerates about half a minute either way.
        data.NextPowerupIn = 7200;
        var play = new Play(new RealPage(
            new ToShop(), (ApiHelper.OneStopPageOfferUrl(), data), (ApiHelper.CreditsPageUrl(), SampleShop.Account),
            (ApiHelper.LogPurchaseEventOnServer("", "", ""), new())) { Manager = SampleShop.Newcomer });
        play.See("Sold out");
        play.Wait(90);
        play.Screen.FindDeep<ShopView>()!.PowerUps.More.Press();
        play.See("1:58:");
    }

    [Fact]
    public void Shop_cannot_be_left_while_a_kit_is_being_opened()
    {
        bool? isKept = null;
        // Declared before it is built because the canned answer below refers to it. That answer
        // runs only when the kit is collected, when the variable has been set.
        RealPage page = null!;
        page = new(new ToShop(), (ApiHelper.OneStopPageOfferUrl(), SampleShop.Full), (ApiHelper.CreditsPageUrl(), SampleShop.Account),
            (ApiHelper.LogPurchaseEventOnServer("", "", ""), new()), new CannedAnswer(ApiHelper.CollectDailyKit().Path, _ =>
            {
                // Notes the state in the middle of the request, the moment at which the game must
                // count as occupied.
                isKept = page.Game.IsOccupied;
                return new NewDailyRewardsData();
            }));
        new Play(page).Tap("Today's kit", () => isKept != null);
        Assert.True(isKept);
    }

    /// <summary>
    /// Presses Space before every look at the screen, so it works for any number of cards and needs
    /// no count.
    /// </summary>
    void SeeAll() => Play.Until(() =>
    {
        Play.Press(Key.Space);
        return Play.Says("All yours!");
    });
}
