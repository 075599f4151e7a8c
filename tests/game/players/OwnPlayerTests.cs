using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

public sealed class OwnPlayerTests : ClubTests
{
    [Fact]
    public void Buying_Glintcoins_for_a_trait_opens_the_shop_without_popups_above()
    {
        JoinLeague();
        Change(() =>
        {
            World.Managers.Change(Manager).Reputation = Reputations.PointsOf(9);
            (Manager.Glintcoins, Manager.Academy.FreeWeeks) = (0, 0);
        });
        Go(new ToPlayer(World.Academy.NextOf(Manager)!.Id, OpenAcademyPage: true));
        foreach (string button in new[] { "Great", "Opener", "Learn now", "Buy Glintcoins" }) Play.Tap(button);
        Play.Until(() => Game.Page!.Route is ToShop);
        Play.DontSee("Learn now");
    }

    [Fact]
    public void Shop_opens_only_on_request_if_a_new_home_is_too_expensive()
    {
        Change(() => World.Managers.Change(Manager).Glintcoins = 0);
        Go(new ToPlayer(Own.PlayerIds[0]));
        foreach (string button in new[] { "Contract", "New home" }) Play.Tap(button);
        Play.See("Nepal");
        Play.Tap(Play.Screen.FindDeep<RegionView>()!.MoveButton);
        Play.See(Refusals.IsAtHomeThere);
        Play.Tap("Nepal");
        Play.Tap("Move", "Not Enough Glintcoins");
        Play.Wait(1);
        Assert.IsType<ToPlayer>(Game.Page!.Route);
        Play.Tap("Buy Glintcoins");
        Play.Until(() => Game.Page!.Route is ToShop);
    }

    [Fact]
    public void Player_statistics_are_up_to_date_when_the_manager_returns()
    {
        var batsman = World.Cricketers[Own.PlayerIds.MaxBy(id => Ratings.Batting(World.Cricketers[id]))];
        Go(new ToPlayerFigures(batsman.Id));
        Play.See("He hasn't batted in the league.");
        Go(new ToPlayers());
        Change(() => World.Cricketers.Change(batsman).Season = new() { Matches = 1, Innings = 1, Runs = 87, BallsFaced = 61 });
        Play.Press(Key.Escape);
        Play.See("1 innings · 1 not out · 61 balls");
    }

    [Fact]
    public void Firing_a_player_returns_to_the_same_squad_page()
    {
        Go(new ToPlayers());
        var squad = Game.Page;
        Go(new ToPlayer(Own.PlayerIds[^1]));
        foreach (string button in new[] { "Contract", "Fire", "Yes" }) Play.Tap(button);
        Play.Until(() => Game.Page == squad);
    }

    [Theory]
    [InlineData("99999999", "Ask for at most"), InlineData("50", "The lowest price is")]
    public void Impossible_sale_price_is_refused_without_asking_for_confirmation(string price, string why)
    {
        Go(new ToPlayer(Own.PlayerIds[0]));
        Play.Tap("Sell");
        var sale = Play.Screen.FindDeep<SellView>()!;
        sale.Price.Text = price;
        Play.Tap(sale.SellButton);
        Play.See(why);
        Play.DontSee("Are you sure");
    }

    [Fact]
    public void Players_needed_in_a_small_squad_cant_be_sold_or_fired()
    {
        Change(() =>
        {
            while (World.SquadSizes.CanLose(Own)) World.Squads.Release(Own, World.Cricketers[Own.PlayerIds[^1]]);
        });
        Go(new ToPlayer(Own.PlayerIds[0]));
        var view = Game.FindDeep<PlayerView>()!;
        Play.Until(() => !view.SellButton.Enabled);
        Assert.False(view.Contract.Release.Enabled);
        Play.Tap(view.SellButton);
        Play.See("Sign another one first!");
    }

    [Fact]
    public void Open_squad_page_adds_a_player_who_is_lent_to_the_club()
    {
        Go(new ToPlayers());
        Play.See($"{Own.PlayerIds.Count} players");
        Change(() =>
        {
            var own = Own;
            World.Loans.Lend(World.Cricketers.First(player => World.Loans.WhyNot(player, own) == ""), own, World.Now + WorldClock.Day);
        });
        Await(() => Play.Says($"{Own.PlayerIds.Count} players"));
    }

    [Fact]
    public void Changes_to_a_player_appear_on_every_open_page_showing_him()
    {
        JoinLeague();
        var player = World.Cricketers[Own.PlayerIds[0]];
        Change(() =>
        {
            World.Managers.Change(Manager).Reputation = Reputations.PointsOf(16);
            World.SquadLog.Watch(World.Cricketers.Change(player), () => player.Experience = 0);
        });
        LeaveNews();
        (Route, string)[] pages =
        [
            (new ToPlayer(player.Id), "Albee"), (new ToTraining(player.Id), "Boothe"), (new ToSquadUpdate(), "Crumb"), (new ToSetOrder(), "Dench"),
            (new ToEliteAcademy(player.Id), "Eames"),
        ];
        foreach (var (route, name) in pages)
        {
            Go(route);
            Play.See(player.Name.Split(' ')[^1]);
            Change(() => World.Cricketers.Change(player).Name = $"Edward {name}");
            Await(() => Play.Says(name));
        }
    }

    [Fact]
    public void A_player_grows_older_and_better_in_the_time_machine()
    {
        JoinLeague();
        var own = Own;
        var player = World.Cricketers[own.PlayerIds[0]];
        var (age, level) = (PlayerCards.Age(player, World.Now), SkillPoints.LevelOf(player.BattingSeam));
        Change(() =>
        {
            // the time machine is closed to clubs that aren't in the league pyramid yet
            World.Clubs.Change(own).LeagueId = World.Pyramid.Of(Pyramid.Divisions)[0].Id;
            World.Managers.Change(Manager).Glintcoins = 1;
        });
        Go(new ToPlayer(player.Id));
        Play.Tap("Improve");
        Play.Tap("Time machine");
        Play.Tap("v Seam");
        // the manager isn't asked to confirm a price that they can't pay
        Play.Tap("Level up", wanted: "Not now");
        Play.See("more Glintcoins to get to");
        Play.Tap("Not now");
        Play.DontSee("Not now");
        // after a visit to the shop, the time machine is as the manager left it
        Play.Tap("Level up", wanted: "Not now");
        Play.Tap("Shop");
        Play.See("Free Glintcoins");
        Change(() => World.Managers.Change(Manager).Glintcoins = 500);
        Await(() => Game.Manager.Credits == 500);
        Play.Press(Key.Escape);
        // the player has reached the level in the meantime, so it isn't paid for: the time machine closes, and then offers the next level
        Change(() => World.Cricketers.Change(player).BattingSeam += SkillPoints.OfALevel);
        Play.Tap("Level up", wanted: "OK");
        Play.Tap("OK");
        Play.Tap("Improve");
        Play.Tap("Time machine");
        Play.Tap("v Seam");
        Play.Tap("Level up", wanted: "OK");
        Play.Tap("OK");
        Play.Until(() => SkillPoints.LevelOf(player.BattingSeam) == level + 2);
        Assert.True(PlayerCards.Age(player, World.Now) > age + 20);
        Play.See("Back from the time machine");
        Play.Tap("Great!");
        Play.See("Improve");
    }
}
