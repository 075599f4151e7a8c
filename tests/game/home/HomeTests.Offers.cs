using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

public sealed partial class HomeTests
{
    [Fact]
    public void Home_shows_a_new_shop_offer_only_once()
    {
        ChangeWorld(() =>
        {
            World.Managers.Edit(Manager).FiveOvers.Wins = 10;
            Manager.Reputation = Reputations.PointsOf(3);
        });
        Driver.See("Well done!");
        // the banner mustn't cover the next match, which may be about to begin
        Assert.False(
            Game.PopupLayer.FindDeep<CompletedTasksBanner>()!
                .ScreenArea.IntersectsWith(Game.FindDeep<ModernHomeView>()!.NextMatch.ScreenArea)
        );
        Driver.DontSee("Well done!");
        Go(new ToHome());
        Driver.See("Today's offers");
        Driver.Wait(.5);
        Driver.Press(Key.Escape);
        Driver.DontSee("Today's offers");
        Go(new ToHome());
        Driver.Wait(5);
        Assert.False(Driver.Shows("Today's offers"));
    }

    [Fact]
    public void New_cup_is_offered_only_when_the_manager_is_idle()
    {
        var edge = new SKPoint(2, 640);
        Go(new ToStadium());
        ChangeWorld(() =>
        {
            World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(9);
            Manager.Glintcoins = 50;
        });
        Driver.Tap("Home");
        for (int i = 0; i < 12; i++)
        {
            Driver.Wait(.3);
            Assert.False(Driver.Shows("Take part"));
            Driver.Tap(edge);
        }
        // nor does the offer appear while the pointer is held down or moving
        Driver.Screen.Pointer.Down(edge);
        Driver.Wait(6);
        Assert.False(Driver.Shows("Take part"));
        Driver.Screen.Pointer.Up(edge);
        for (int i = 0; i < 60; i++)
        {
            Driver.Screen.Pointer.Move(new(edge.X, edge.Y + i));
            Driver.Wait(.1);
            Assert.False(Driver.Shows("Take part"));
        }
        Driver.See("Take part");
    }

    [Fact]
    public void Home_shows_one_offer_per_visit_and_none_after_a_defeat()
    {
        const string Defeat = "That one got away.";
        const string Cup = "Take part";
        const string Shop = "Today's offers";
        Go(new ToStadium());
        ChangeWorld(() =>
        {
            World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(9);
            Manager.Glintcoins = 50;
            Manager.FiveOvers.Wins = 10;
            World.Popups.Add(Manager, PopupKind.FirstLoss, text: Defeat);
        });
        foreach (string offer in new[] { Defeat, Cup, Shop })
        {
            Go(new ToHome());
            Driver.See(offer);
            Driver.Wait(.5);
            Driver.Press(Key.Escape);
            Driver.DontSee(offer);
            Driver.Wait(4);
            Assert.False(Game.IsOccupied);
            Go(new ToStadium());
        }
    }

    [Fact]
    public void News_does_not_announce_a_cup_that_home_is_about_to_offer()
    {
        ChangeWorld(() =>
        {
            World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(9);
            Manager.Glintcoins = 50;
            World.PopupsOf[Manager.Id].ForEach(World.PopupQueue.Remove);
        });
        Go(new ToHome());
        Driver.See("Take part");
        Driver.Press(Key.Escape);
        Go(new ToStadium());
        Game.Preferences.LastAnnouncedCup = "";
        ChangeWorld(() => World.Popups.Add(Manager, PopupKind.ChallengerCup));
        Driver.WaitUntil(() =>
        {
            lock (World.Gate)
                return World.PopupsOf[Manager.Id].Count == 0 || Driver.Shows("The Challenger Cup");
        });
        Assert.False(Driver.Shows("The Challenger Cup"));
    }

    [Fact]
    public void Offers_wait_until_urgent_news_has_disappeared()
    {
        ChangeWorld(() =>
        {
            World.Managers.Edit(Manager).FiveOvers.Wins = 10;
            Manager.Reputation = Reputations.PointsOf(3);
        });
        Driver.See("Well done!");
        Driver.DontSee("Well done!");
        Go(new ToHome());
        var banner = Game.PopupLayer.Add(new UrgentBanner(new() { Message = "Somebody has bid more for him." }));
        Driver.WaitUntil(() => banner.IsDestroyed || Driver.Shows("Today's offers"));
        Assert.True(banner.IsDestroyed);
    }

    [Fact]
    public void Home_removes_an_offer_when_it_expires()
    {
        const int Left = 5;
        ChangeWorld(() => World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(4));
        Go(new ToStadium());
        Go(new ToHome());
        Driver.WaitUntil(() => Game.Home.Data!.EligibleOffers.Count == 1);
        ChangeWorld(() =>
            World.SpecialOfferTable.Edit(World.SpecialOfferTable.Single()).EndsAt = World.Clock.Unix + Left
        );
        Go(new ToStadium());
        Go(new ToHome());
        Driver.WaitUntil(() => Game.Home.Data!.EligibleOffers is [{ TimeLeft: <= Left }]);
        AdvanceTime(Left + 2);
        Driver.Wait(5);
        Assert.Empty(Game.Home.Data!.EligibleOffers);
    }

    [Fact]
    public void Manager_without_membership_can_refresh_the_squads_form_once()
    {
        ChangeWorld(() => World.FormRefreshes.OfferTrial(Manager));
        Driver.Tap("Let's Go");
        Driver.See("Press \"Form refresh\"");
        Game.FindDeep<SquadView>()!.FormRefresh.Press();
        Driver.Tap("Refresh form");
        Driver.See("As a Corvalant, you could do that every week");
        Assert.Equal("CorvalantFeaturePage", Page);
        Assert.False(World.FormRefreshes.CanUse(Manager));
        Go(new ToSquad());
        Game.FindDeep<SquadView>()!.FormRefresh.Press();
        Driver.See("Your best player is in poor form?");
        Driver.Tap("Later");
        Driver.DontSee("in poor form");
    }
}
