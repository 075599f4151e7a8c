using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

public sealed class ShopPageTests : ClubTests
{
    [Fact]
    public void Power_up_purchase_asks_for_confirmation_or_leads_to_more_Glintcoins()
    {
        ChangeWorld(() => World.Bank.PayGlintcoins(World.Managers.Edit(Manager), 10 - Manager.Glintcoins, "A present"));
        Driver.See("Play now");
        int before = World.PowerUps.HeldBy(Manager);
        Go(new ToShop(OpensPowerUpPacks: true));
        Driver.Tap("5 power-ups");
        Driver.See("This will cost");
        Assert.Equal(before, World.PowerUps.HeldBy(Manager));
        Driver.Tap("Yes");
        Driver.See("Purchase successful. Claim now!");
        Assert.Equal(before + 5, World.PowerUps.HeldBy(Manager));

        var shop = Game.FindDeep<ShopView>()!;
        shop.PowerUps.More.Press();
        Driver.Tap("10 power-ups");
        Driver.WaitUntil(() => shop.Tabs.SelectedIndex == 1);
    }

    [Fact]
    public void Home_lists_the_free_daily_kit_until_it_is_opened()
    {
        const string Task = "Today's free kit";
        ChangeWorld(() => World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(SpecialOffers.MinLevel));
        Go(new ToHome());
        Driver.WaitUntil(() => Game.Home.Data!.Tasks.Exists(task => task.Title.StartsWith(Task)));
        ClosePopups();
        Go(new ToTasks());
        Driver.Tap("Your to-do list shows", wanted: Task);
        Driver.Tap(Task, wanted: "Today's kit");
        Game.FindDeep<ShopView>()!.DailyKit.OpenButton.Press();
        Driver.WaitUntil(() => !World.DailyKits.IsWaiting(Manager));
        Go(new ToHome());
        Driver.WaitUntil(() => !Game.Home.Data!.Tasks.Exists(task => task.Title.StartsWith(Task)));
    }

    [Fact]
    public void Task_beside_the_shop_disappears_once_the_daily_kit_is_opened()
    {
        ChangeWorld(() => World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(SpecialOffers.MinLevel));
        Driver.Screen.SideMargin = 300;
        Go(new ToShop());
        Driver.WaitUntil(IsAsked);
        ClosePopups();
        Driver.See("Today's kit");
        Game.FindDeep<ShopView>()!.DailyKit.OpenButton.Press();
        Driver.WaitUntil(() => !World.DailyKits.IsWaiting(Manager));
        for (; !Driver.Shows("Great!"); Driver.Wait(1))
            Driver.Press(Key.Enter);
        Driver.Tap("Great!");
        Driver.WaitUntil(() => !IsAsked());

        bool IsAsked() =>
            Game.FindDeep<OverviewPanel>()!.Tasks.Lines.Any(line => line.Active && line.Task.Type == TaskKind.FreeKit);
    }

    [Fact]
    public void Shop_opens_automatically_once_a_day_except_on_the_first_day()
    {
        const int Long = 20;
        JoinLeague();
        ChangeWorld(() => World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(SpecialOffers.MinLevel));
        Assert.False(OpensAtStart());
        AdvanceWorld(TimeSpan.FromDays(1));
        Assert.False(OpensAtStart(after: new ToStadium()));
        Assert.True(OpensAtStart());
        ChangeWorld(() => World.Managers.Edit(Manager).FiveOvers.Wins = 10);
        Go(new ToHome());
        Driver.See("Well done!");
        Driver.Wait(5);
        Assert.False(Driver.Shows("Today's offers"), "One call to the shop is enough");
        Assert.False(OpensAtStart());

        bool OpensAtStart(Route? after = null)
        {
            OpenGame();
            Driver.WaitUntil(() => Game.Home.Data != null && Game.Frame != null);
            ClosePopups();
            if (after != null)
            {
                Go(after);
                Driver.Wait(1);
                Go(new ToHome());
            }
            for (int i = 0; i < Long && Game.FindDeep<ShopView>() == null; i++)
            {
                Driver.Wait(1);
                // lets time pass in the world too, because the shop waits for a few seconds if a match has just begun
                AdvanceWorld(TimeSpan.FromSeconds(1));
                if (Game.IsOccupied)
                    ClosePopups();
            }
            return Game.FindDeep<ShopView>() != null;
        }
    }

    [Fact]
    public void Shop_opens_after_a_won_auction_if_a_free_kit_is_waiting()
    {
        JoinLeague();
        ChangeWorld(() => World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(SpecialOffers.MinLevel));
        // the shop doesn't open automatically on a club's first day, so this club was founded earlier
        Game.Preferences.ClubFoundedAt = 1;
        ChangeWorld(() => World.Popups.Add(Manager, PopupKind.AuctionWon, OwnClub.PlayerIds[0]));
        Go(new ToHome());
        Driver.Tap("Welcome him");
        Driver.WaitUntil(() => Game.FindDeep<ShopView>() != null);
        // a tap that was meant for the home page mustn't press anything in the shop
        var departments = Game.FindDeep<ShopView>()!.Tabs;
        Driver.Wait(.2);
        Driver.Tap(departments);
        Assert.Equal(0, departments.SelectedIndex);
        Driver.Wait(.5);
        Driver.Tap(departments);
        Assert.Equal(1, departments.SelectedIndex);
    }

    [Theory]
    [InlineData("", 0), InlineData(ToShop.Glintcoins, 1), InlineData(ToShop.Membership, 2)]
    public void Shop_opens_at_the_requested_section(string section, int counter)
    {
        Driver.Screen.RunGuarded(() =>
            Game.Go("OneStopShopPopup", new() { StringValues = [new() { Key = "scroll_to_section", Value = section }] })
        );
        Driver.WaitUntil(() => Game.FindDeep<ShopView>() is { } shop && shop.Tabs.SelectedIndex == counter);
    }

    [Fact]
    public void Youth_player_is_bought_after_confirmation_and_is_as_good_as_promised()
    {
        ChangeWorld(() => World.Bank.PayGlintcoins(World.Managers.Edit(Manager), 50, "A present"));
        Go(new ToShop());
        int players = OwnClub.PlayerIds.Count;
        var promised = World.Shop.CreatePage(Manager).YouthOffer;
        Driver.Tap("Youth player", wanted: "Confirm your purchase");
        Assert.Equal(players, OwnClub.PlayerIds.Count);
        Driver.Tap("Yes", wanted: "New talent!");
        var bought = World.Cricketers[OwnClub.PlayerIds[^1]];
        Assert.True(
            Ratings.Best(bought) >= promised.MinStars
                && promised.MinWorth > 0
                && Ratings.Worth(bought, World.Now) >= promised.MinWorth
        );
    }

    [Fact]
    public void Youth_player_cannot_be_bought_while_the_squad_is_full()
    {
        ChangeWorld(() =>
        {
            World.Bank.PayGlintcoins(World.Managers.Edit(Manager), 50, "A present");
            while (!World.SquadSizes.IsFull(OwnClub))
                World.Squads.AddYouth(World.Clubs.Edit(OwnClub), stars: 1, days: 1300);
        });
        Go(new ToShop());
        Driver.Tap("Youth player", wanted: "Your squad is full");
        Assert.False(Driver.Shows("Confirm your purchase"));
    }

    [Fact]
    public void Coach_kit_shows_its_price_once_the_free_one_is_opened()
    {
        Driver.See("Play now");
        Go(new ToShop());
        Driver.Tap("Pioneer kit", wanted: "a better card");
        var shop = Game.FindDeep<ShopView>()!;
        var seen = shop.CoachKits[0];
        ChangeWorld(() => World.Bank.PayGlintcoins(Manager, 10, "A present"));
        Driver.WaitUntil(() => shop.CoachKits[0] != seen);
        Driver.Tap("Free");
        RevealAll();
        Driver.Tap("Great!");
        Driver.WaitUntil(() => shop.CoachKits[0].Price.Text == "2");
    }

    [Fact]
    public void Opened_kits_lead_to_the_coach_or_scout_who_uses_their_contents()
    {
        ChangeWorld(() =>
        {
            World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(5);
            World.Bank.PayGlintcoins(Manager, 10, "A present");
        });
        Driver.See("Play now");
        Go(new ToPersonalCoach());
        Go(new ToShop("personal_coach"));
        Driver.Tap("Pioneer kit");
        Driver.Tap("Free");
        RevealAll();
        Driver.Tap("Great!");
        Driver.WaitUntil(() => Game.Page is { Route: ToPersonalCoach });

        Go(new ToShop());
        Driver.Tap("Today's kit");
        RevealAll();
        Driver.Tap("To your scout");
        Driver.WaitUntil(() => Game.Page is { Route: ToScout });
    }

    [Fact]
    public void Shop_opens_one_power_up_itself_but_several_on_their_own_page()
    {
        SetPowerUps(2);
        Go(new ToShop());
        Driver.See("to open");
        Game.FindDeep<ShopView>()!.PowerUps.OpenButton.Press();
        RevealAll();
        Assert.Equal(1, World.PowerUps.HeldBy(Manager));
        Driver.Tap("Great!");

        SetPowerUps(ToPowerUps.MinForMany);
        Go(new ToShop());
        Driver.WaitUntil(() => Game.Manager.PowerUpsLeft == ToPowerUps.MinForMany);
        Game.FindDeep<ShopView>()!.PowerUps.OpenButton.Press();
        Driver.See("Open 5");
    }

    void SetPowerUps(int number) =>
        ChangeWorld(() =>
        {
            World.Managers.Edit(Manager).PowerUps.Ends.Clear();
            for (int i = 0; i < number; i++)
                World.PowerUps.Give(Manager);
        });

    [Fact]
    public void Power_ups_open_one_at_a_time_and_not_after_they_expire()
    {
        foreach (
            string hint in new[]
            {
                "gacha_page_first_visit_vessi_shown",
                "first_scout_points_vessi_shown",
                "first_rewards_vessi_shown",
            }
        )
            Game.Preferences.SetInt(hint, 1);
        SetPowerUps(3);
        Go(new ToPowerUps());
        Driver.Tap("Open one", () => World.PowerUps.HeldBy(Manager) == 2);
        Driver.Wait(.4);
        var open = Game.FindDeep<PowerUpsView>()!.OpenOneButton;
        open.Press();
        Driver.See("You found");
        Driver.WaitUntil(() => !open.Locked);
        Assert.Equal(2, World.PowerUps.HeldBy(Manager));

        SetPowerUps(0);
        open.Press();
        Driver.See("Get more");
    }

    [Fact]
    public void Power_up_packs_are_not_offered_to_experienced_managers()
    {
        var driver = new ScreenDriver(
            new GamePage(new ToPowerUps(), (ApiHelper.GetPowerUpOverview(), new()))
            {
                SeenHints = ["first_visit_to_gacha_page"],
            }
        );
        driver.See("More tomorrow");
        driver.DontSee("Get more");
    }

    [Fact]
    public void Open_shop_offers_the_next_daily_kit_when_it_is_due()
    {
        var data = SampleShop.AfterDailyKit;
        data.SecondsUntilPowerUp = 5;
        var driver = new ScreenDriver(
            new GamePage(
                new ToShop(),
                (ApiHelper.GetShopOffers(), data),
                (ApiHelper.GetGlintcoinsPage(), SampleShop.Account),
                (ApiHelper.LogPurchaseEventOnServer("", "", ""), new())
            )
        );
        driver.See("Sold out");
        driver.DontSee("Today's kit");
        data.CanCollectDailyKit = true;
        data.SecondsUntilPowerUp = 86_400;
        driver.Wait(7);
        driver.See("Today's kit");
    }

    [Fact]
    public void Bookmarked_match_is_shown_as_live_until_it_ends()
    {
        int requests = 0;
        var page = new GamePage(
            new ToBookmarks(),
            new CannedAnswer(ApiHelper.GetBookmarks("").Path, _ => new BookmarksData
            {
                ItemTypes = ["Match"],
                ItemTypeNames = ["Matches"],
                Bookmarks =
                [
                    new()
                    {
                        ItemType = "Match",
                        ItemId = 7,
                        Name = "York v Bath",
                        HasMatchStarted = requests++ == 0,
                        Details = "York won",
                    },
                ],
            })
        )
        {
            Manager = SampleShop.Member(days: 40),
        };
        var driver = new ScreenDriver(page);
        driver.See("Live now");
        page.Game.Server.Receive(Rooms.OfMatch(7), new() { HasEnded = true });
        driver.See("York won");
    }

    [Fact]
    public void A_bookmarked_club_leads_to_its_page()
    {
        var page = new GamePage(
            new ToBookmarks(),
            (
                ApiHelper.GetBookmarks(""),
                new BookmarksData
                {
                    Bookmarks =
                    [
                        new()
                        {
                            ItemType = "Team",
                            TeamId = 7,
                            Name = "Ann",
                            Details = "York Yaks",
                        },
                    ],
                }
            ),
            (ApiHelper.GetTeamPage(7), new TeamPage())
        )
        {
            Manager = SampleShop.Member(days: 40),
        };
        new ScreenDriver(page).Tap("York Yaks", () => page.Game.Page?.Route is ToTeam { Id: 7 });
    }

    [Fact]
    public void Power_up_packs_count_down_to_the_next_free_power_up()
    {
        var data = SampleShop.AfterDailyKit;
        data.SecondsUntilPowerUp = 7200;
        var driver = new ScreenDriver(
            new GamePage(
                new ToShop(),
                (ApiHelper.GetShopOffers(), data),
                (ApiHelper.GetGlintcoinsPage(), SampleShop.Account),
                (ApiHelper.LogPurchaseEventOnServer("", "", ""), new())
            )
            {
                Manager = SampleShop.Newcomer,
            }
        );
        driver.See("Sold out");
        driver.Wait(90);
        driver.Screen.FindDeep<ShopView>()!.PowerUps.More.Press();
        driver.See("1:58:");
    }

    [Fact]
    public void Shop_cannot_be_left_while_a_kit_is_being_opened()
    {
        bool? isOccupied = null;
        GamePage page = null!;
        page = new(
            new ToShop(),
            (ApiHelper.GetShopOffers(), SampleShop.Opened),
            (ApiHelper.GetGlintcoinsPage(), SampleShop.Account),
            (ApiHelper.LogPurchaseEventOnServer("", "", ""), new()),
            new CannedAnswer(ApiHelper.CollectDailyKit().Path, _ =>
            {
                isOccupied = page.Game.IsOccupied;
                return new DailyKitRewards();
            })
        );
        new ScreenDriver(page).Tap("Today's kit", () => isOccupied != null);
        Assert.True(isOccupied);
    }

    void RevealAll() =>
        Driver.WaitUntil(() =>
        {
            Driver.Press(Key.Space);
            return Driver.Shows("All yours!");
        });
}
