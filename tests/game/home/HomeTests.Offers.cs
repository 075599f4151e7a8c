using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

public sealed partial class HomeTests
{
    [Fact]
    public void Home_shows_a_new_shop_offer_only_once()
    {
        Change(() => (World.Managers.Change(Manager).FiveOvers.Wins, Manager.Reputation) = (10, Reputations.PointsOf(3)));
        Play.See("Well done!");
        // the banner mustn't cover the next match, which may begin at this moment
        Assert.False(Game.PopupCanvas.FindDeep<DoneBanner>()!.OnScreen.IntersectsWith(Game.FindDeep<DashboardView>()!.MatchInfo.OnScreen));
        Play.DontSee("Well done!");
        Go(new ToHome());
        Play.See("Today's offers");
        Play.Wait(.5);
        Play.Press(Key.Escape);
        Play.DontSee("Today's offers");
        Go(new ToHome());
        Play.Wait(5);
        Assert.False(Play.Says("Today's offers"));
    }

    [Fact]
    public void New_cup_is_offered_only_when_the_manager_is_idle()
    {
        var edge = new SKPoint(2, 640);
        Go(new ToStadium());
        Change(() => (World.Managers.Change(Manager).Reputation, Manager.Glintcoins) = (Reputations.PointsOf(9), 50));
        Play.Tap("Home");
        for (int i = 0; i < 12; i++)
        {
            Play.Wait(.3);
            Assert.False(Play.Says("Take part"));
            Play.Tap(edge);
        }
        // the offer doesn't appear while the pointer is pressed or moving either
        Play.Screen.Pointer.Down(edge);
        Play.Wait(6);
        Assert.False(Play.Says("Take part"));
        Play.Screen.Pointer.Up(edge);
        for (int i = 0; i < 60; i++)
        {
            Play.Screen.Pointer.Move(new(edge.X, edge.Y + i));
            Play.Wait(.1);
            Assert.False(Play.Says("Take part"));
        }
        Play.See("Take part");
    }

    [Fact]
    public void Home_shows_one_offer_per_visit_and_none_after_a_defeat()
    {
        const string Defeat = "That one got away.", Cup = "Take part", Shop = "Today's offers";
        Go(new ToStadium());
        Change(() =>
        {
            (World.Managers.Change(Manager).Reputation, Manager.Glintcoins, Manager.FiveOvers.Wins) = (Reputations.PointsOf(9), 50, 10);
            World.Popups.Add(Manager, NewsKind.FirstLoss, text: Defeat);
        });
        foreach (string offer in new[] { Defeat, Cup, Shop })
        {
            Go(new ToHome());
            Play.See(offer);
            Play.Wait(.5);
            Play.Press(Key.Escape);
            Play.DontSee(offer);
            Play.Wait(4);
            Assert.False(Game.IsOccupied);
            Go(new ToStadium());
        }
    }

    [Fact]
    public void News_doesnt_announce_a_cup_that_home_is_about_to_offer()
    {
        Change(() =>
        {
            (World.Managers.Change(Manager).Reputation, Manager.Glintcoins) = (Reputations.PointsOf(9), 50);
            World.PopupsOf[Manager.Id].ForEach(World.PopupQueue.Remove);
        });
        Go(new ToHome());
        Play.See("Take part");
        Play.Press(Key.Escape);
        Go(new ToStadium());
        Game.Preferences.CupShown = "";
        Change(() => World.Popups.Add(Manager, NewsKind.ChallengerCup));
        Play.Until(() =>
        {
            lock (World.Gate) return World.PopupsOf[Manager.Id].Count == 0 || Play.Says("The Challenger Cup");
        });
        Assert.False(Play.Says("The Challenger Cup"));
    }

    [Fact]
    public void Offers_wait_until_urgent_news_has_disappeared()
    {
        Change(() => (World.Managers.Change(Manager).FiveOvers.Wins, Manager.Reputation) = (10, Reputations.PointsOf(3)));
        Play.See("Well done!");
        Play.DontSee("Well done!");
        Go(new ToHome());
        var banner = Game.PopupCanvas.Add(new UrgentBanner(new() { Message = "Somebody has bid more for him." }));
        Play.Until(() => banner.Destroyed || Play.Says("Today's offers"));
        Assert.True(banner.Destroyed);
    }

    [Fact]
    public void Home_removes_an_offer_when_it_expires()
    {
        const int Left = 5;
        Change(() => World.Managers.Change(Manager).Reputation = Reputations.PointsOf(4));
        Go(new ToStadium());
        Go(new ToHome());
        Play.Until(() => Game.Home.Data!.EligibleOffers.Count == 1);
        Change(() => World.SpecialOfferTable.Change(World.SpecialOfferTable.Single()).EndsAt = World.Clock.Unix + Left);
        Go(new ToStadium());
        Go(new ToHome());
        Play.Until(() => Game.Home.Data!.EligibleOffers is [{ TimeLeftToBuyOffer: <= Left }]);
        Pass(Left + 2);
        Play.Wait(5);
        Assert.Empty(Game.Home.Data!.EligibleOffers);
    }

    [Fact]
    public void Manager_without_membership_can_refresh_the_squads_form_once()
    {
        Change(() => World.FormRefreshes.OfferTrial(Manager));
        Play.Tap("Let's Go");
        Play.See("Press the 'Form Refresh' button");
        Game.FindDeep<SquadView>()!.FormRefresh.Press();
        Play.Tap("Refresh Form");
        Play.See("As a Corvalant you could do that every week");
        Assert.Equal("CorvalantFeaturePage", Page);
        Assert.False(World.FormRefreshes.CanUse(Manager));
        Go(new ToPlayers());
        Game.FindDeep<SquadView>()!.FormRefresh.Press();
        Play.See("Not to worry, just refresh the form.");
        Play.Tap("Later");
        Play.DontSee("just refresh the form");
    }
}
