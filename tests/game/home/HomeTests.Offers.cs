using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

public sealed partial class HomeTests
{
    const string CupOffer = "Take part";
    const string ShopOffers = "Today's offers";

    /// <summary>Unlocks a cup, and gives the manager enough Glintcoins to enter it.</summary>
    void UnlockCup() =>
        ChangeWorld(() =>
        {
            var manager = World.Managers.Edit(Manager);
            manager.Reputation = Reputations.PointsOf(level: 9);
            manager.Glintcoins = 50;
        });

    /// <summary>Adds ten wins. They complete some tasks, for which a banner praises the manager.</summary>
    void AddTenWins()
    {
        ChangeWorld(() =>
        {
            var manager = World.Managers.Edit(Manager);
            manager.FiveOvers.Wins = 10;
            manager.Reputation = Reputations.PointsOf(SpecialOffers.MinLevel);
        });
        Driver.See("Well done!");
    }

    /// <summary>Adds ten wins, after which the shop makes a special offer. Waits until no news covers the page.</summary>
    void EarnShopOffer()
    {
        AddTenWins();
        Driver.DontSee("Well done!");
    }

    void VisitOtherPage() => Go(new ToStadium());

    [Fact]
    public void Home_shows_a_new_shop_offer_only_once()
    {
        EarnShopOffer();
        Go(new ToHome());
        CloseWhenShown(ShopOffers);

        Go(new ToHome());
        Driver.Wait(5);
        Assert.False(Driver.Shows(ShopOffers));
    }

    /// <summary>Waits for a popup, and closes it.</summary>
    void CloseWhenShown(string popup)
    {
        Driver.See(popup);
        Driver.Settle();
        Driver.Press(Key.Escape);
        Driver.DontSee(popup);
    }

    [Fact]
    public void Completed_tasks_do_not_cover_the_next_match_which_may_be_about_to_begin()
    {
        AddTenWins();

        var banner = Game.PopupLayer.FindDeep<CompletedTasksBanner>()!;

        Assert.False(banner.ScreenArea.IntersectsWith(Home.NextMatch.ScreenArea));
    }

    [Fact]
    public void Completed_tasks_do_not_cover_the_countdown_on_the_next_page()
    {
        JoinLeague();
        AddTenWins();

        Go(new ToMatch(Game.Home.Data!.CurrentOrNextMatch.Id));
        Driver.Wait(0);

        Assert.Null(Game.PopupLayer.FindDeep<CompletedTasksBanner>());
    }

    /// <summary>Home offers a new cup once the manager has done nothing for a few seconds.</summary>
    [Fact]
    public void New_cup_is_offered_to_an_idle_manager()
    {
        OpenHomeWithNewCup();

        Driver.See(CupOffer);
    }

    /// <summary>Home offers a new cup when the manager has done nothing for three seconds.</summary>
    [Fact]
    public void New_cup_is_not_offered_while_the_manager_taps()
    {
        OpenHomeWithNewCup();

        for (int tap = 0; tap < 12; tap++)
        {
            Driver.Wait(.3);
            Assert.False(Driver.Shows(CupOffer));
            Driver.Tap(edgeOfPage);
        }
    }

    /// <summary>Home offers a new cup when the manager has done nothing for three seconds.</summary>
    [Fact]
    public void New_cup_is_not_offered_while_a_mouse_button_is_pressed()
    {
        OpenHomeWithNewCup();

        Driver.Screen.Pointer.Down(edgeOfPage);
        Driver.Wait(6);

        Assert.False(Driver.Shows(CupOffer));
    }

    /// <summary>Home offers a new cup when the manager has done nothing for three seconds.</summary>
    [Fact]
    public void New_cup_is_not_offered_while_the_mouse_moves()
    {
        OpenHomeWithNewCup();

        for (int distance = 0; distance < 60; distance++)
        {
            Driver.Screen.Pointer.Move(new(edgeOfPage.X, edgeOfPage.Y + distance));
            Driver.Wait(.1);
            Assert.False(Driver.Shows(CupOffer));
        }
    }

    /// <summary>A place where taps have no effect.</summary>
    static readonly SKPoint edgeOfPage = new(2, 640);

    void OpenHomeWithNewCup()
    {
        VisitOtherPage();
        UnlockCup();
        Driver.Tap("Home");
    }

    /// <summary>After a defeat, the manager is consoled first. The offers follow during the next visits.</summary>
    [Fact]
    public void Home_shows_one_offer_per_visit_and_none_after_a_defeat()
    {
        VisitOtherPage();
        UnlockCup();
        UnlockShopOffer();
        AddNewsOfDefeat("That one got away.");

        VisitHomeAndExpectOnly("That one got away.");
        VisitHomeAndExpectOnly(CupOffer);
        VisitHomeAndExpectOnly(ShopOffers);
    }

    /// <summary>Adds ten wins, after which the shop makes a special offer.</summary>
    void UnlockShopOffer() => ChangeWorld(() => World.Managers.Edit(Manager).FiveOvers.Wins = 10);

    void AddNewsOfDefeat(string text) => ChangeWorld(() => World.Popups.Add(Manager, PopupKind.FirstLoss, text: text));

    /// <summary>Visits the home page, and checks that nothing else appears after the given popup.</summary>
    void VisitHomeAndExpectOnly(string popup)
    {
        Go(new ToHome());
        CloseWhenShown(popup);

        Driver.Wait(4);
        Assert.False(Game.IsOccupied);
        VisitOtherPage();
    }

    /// <summary>Leaves the home page so that it will offer the cup on the next visit.</summary>
    void PrepareCupOffer()
    {
        UnlockCup();
        ChangeWorld(() => World.PopupsOf[Manager.Id].ForEach(World.PopupQueue.Remove));
        Go(new ToHome());
        Driver.See(CupOffer);
        Driver.Press(Key.Escape);
        VisitOtherPage();
        // the game forgets that it has already offered the cup
        Game.Preferences.LastAnnouncedCup = "";
    }

    [Fact]
    public void News_announces_a_new_cup()
    {
        AddNewsOfCup();

        Driver.See("The Challenger Cup");
    }

    /// <summary>Otherwise, the manager would read about the same cup twice.</summary>
    [Fact]
    public void News_does_not_announce_a_cup_that_home_is_about_to_offer()
    {
        PrepareCupOffer();

        AddNewsOfCup();
        WaitUntilNewsIsRemoved();

        Assert.False(Driver.Shows("The Challenger Cup"));
    }

    void AddNewsOfCup() => ChangeWorld(() => World.Popups.Add(Manager, PopupKind.ChallengerCup));

    /// <summary>The game removes all news from the server's queue, even what it doesn't show.</summary>
    void WaitUntilNewsIsRemoved()
    {
        Driver.WaitUntil(() => ReadWorld(() => World.PopupsOf[Manager.Id].Count == 0));
        Driver.Settle();
    }

    [Fact]
    public void Offers_wait_until_urgent_news_has_disappeared()
    {
        EarnShopOffer();
        Go(new ToHome());
        var news = Game.PopupLayer.Add(new UrgentBanner(new() { Message = "Somebody has bid more for him." }));

        Driver.See(ShopOffers);

        Assert.True(news.IsDestroyed);
    }

    [Fact]
    public void Home_removes_an_offer_when_it_expires()
    {
        EarnOfferThatExpiresIn(seconds: 5);

        AdvanceTime(7);
        Driver.Wait(5); // until the game has received the remaining offers

        Assert.Empty(Game.Home.Data!.EligibleOffers);
    }

    /// <summary>Reaches a level that leads to a special offer, and shortens the time for which the offer is open.</summary>
    void EarnOfferThatExpiresIn(int seconds)
    {
        SetManagerLevel(level: 4);
        ReturnHome();
        Driver.WaitUntil(() => Game.Home.Data!.EligibleOffers.Count == 1);

        ChangeWorld(() =>
        {
            var offer = World.SpecialOfferTable.Single();
            World.SpecialOfferTable.Edit(offer).EndsAt = World.Clock.Unix + seconds;
        });
        ReturnHome();
        Driver.WaitUntil(() => Game.Home.Data!.EligibleOffers is [{ } offer] && offer.TimeLeft <= seconds);
    }

    void ReturnHome()
    {
        VisitOtherPage();
        Go(new ToHome());
    }

    /// <summary>Members, called Corvalants, can refresh their players' form every week. Others may try it once.</summary>
    [Fact]
    public void Free_form_refresh_leads_to_the_page_about_the_membership()
    {
        UseFreeFormRefresh();

        Driver.See("As a Corvalant, you could do that every week");
        Assert.Equal("CorvalantFeaturePage", PageName);
        Assert.False(World.FormRefreshes.CanUse(Manager));
    }

    /// <summary>Members can refresh their players' form every week. Others can try it once.</summary>
    [Fact]
    public void Form_refresh_only_advertises_the_membership_after_the_free_trial()
    {
        const string Advertisement = "Your best player is in poor form? Not to worry";
        UseFreeFormRefresh();
        int[] formBefore = GetFormOfPlayers();

        Go(new ToSquad());
        Game.FindDeep<SquadView>()!.FormRefresh.Press();
        Driver.See(Advertisement);
        Driver.Tap("Later");
        Driver.DontSee(Advertisement);

        Assert.Equal(formBefore, GetFormOfPlayers());
    }

    int[] GetFormOfPlayers() => ReadWorld(() => World.PlayersOf(OwnClub).Select(player => player.Form).ToArray());

    void UseFreeFormRefresh()
    {
        ChangeWorld(() => World.FormRefreshes.OfferTrial(Manager));
        Driver.Tap("Let's Go");
        Driver.See("Press \"Form refresh\"");
        Game.FindDeep<SquadView>()!.FormRefresh.Press();
        Driver.Tap("Refresh form");
        Driver.WaitUntil(() => !World.FormRefreshes.CanUse(Manager));
    }
}
