using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

public sealed class OwnPlayerTests : ClubTests
{
    [Fact]
    public void Buying_Glintcoins_for_a_trait_opens_the_shop_without_popups_above()
    {
        JoinLeague();
        ChangeWorld(() =>
        {
            World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(9);
            Manager.Glintcoins = 0;
            Manager.Academy.FreeWeeks = 0;
        });
        Go(new ToPlayer(World.Academy.NextStudentFor(Manager)!.Id, OpenAcademyPage: true));
        foreach (string button in new[] { "Great", "Opener", "Learn now", "Buy Glintcoins" })
            Driver.Tap(button);
        Driver.WaitUntil(() => Game.Page!.Route is ToShop);
        Driver.DontSee("Learn now");
    }

    [Fact]
    public void Shop_opens_only_on_request_if_a_new_home_is_too_expensive()
    {
        ChangeWorld(() => World.Managers.Edit(Manager).Glintcoins = 0);
        Go(new ToPlayer(OwnClub.PlayerIds[0]));
        foreach (string button in new[] { "Contract", "New home" })
            Driver.Tap(button);
        Driver.See("Nepal");
        Driver.Tap(Driver.Screen.FindDeep<PlayerRegionView>()!.MoveButton);
        Driver.See(Refusals.PlayerAlreadyThere);
        Driver.Tap("Nepal");
        Driver.Tap("Move", "Not enough Glintcoins");
        Driver.Wait(1);
        Assert.IsType<ToPlayer>(Game.Page!.Route);
        Driver.Tap("Buy Glintcoins");
        Driver.WaitUntil(() => Game.Page!.Route is ToShop);
    }

    [Fact]
    public void Player_statistics_are_up_to_date_when_the_manager_returns()
    {
        var batsman = World.Cricketers[OwnClub.PlayerIds.MaxBy(id => Ratings.Batting(World.Cricketers[id]))];
        Go(new ToPlayerFigures(batsman.Id));
        Driver.See("He hasn't batted in the league.");
        Go(new ToSquad());
        ChangeWorld(() =>
            World.Cricketers.Edit(batsman).Season = new()
            {
                Matches = 1,
                Innings = 1,
                Runs = 87,
                BallsFaced = 61,
            }
        );
        Driver.Press(Key.Escape);
        Driver.See("1 innings · 1 not out · 61 balls");
    }

    [Fact]
    public void Firing_a_player_returns_to_the_same_squad_page()
    {
        Go(new ToSquad());
        var squad = Game.Page;
        Go(new ToPlayer(OwnClub.PlayerIds[^1]));
        foreach (string button in new[] { "Contract", "Fire", "Yes" })
            Driver.Tap(button);
        Driver.WaitUntil(() => Game.Page == squad);
    }

    [Theory]
    [InlineData("99999999", "The maximum price is"), InlineData("50", "The minimum price is")]
    public void Impossible_sale_price_is_refused_without_asking_for_confirmation(string price, string why)
    {
        Go(new ToPlayer(OwnClub.PlayerIds[0]));
        Driver.Tap("Sell");
        var sale = Driver.Screen.FindDeep<SellView>()!;
        sale.Price.Text = price;
        Driver.Tap(sale.SellButton);
        Driver.See(why);
        Driver.DontSee("Are you sure");
    }

    [Fact]
    public void Players_needed_in_a_small_squad_cannot_be_sold_or_fired()
    {
        ChangeWorld(() =>
        {
            while (World.SquadSizes.CanSparePlayer(OwnClub))
                World.Squads.Release(OwnClub, World.Cricketers[OwnClub.PlayerIds[^1]]);
        });
        Go(new ToPlayer(OwnClub.PlayerIds[0]));
        var view = Game.FindDeep<ModernPlayerView>()!;
        Driver.WaitUntil(() => !view.SellButton.Enabled);
        Assert.False(view.Contract.FireButton.Enabled);
        Driver.Tap(view.SellButton);
        Driver.See("Sign another one first!");
    }

    [Fact]
    public void Open_squad_page_adds_a_player_who_is_lent_to_the_club()
    {
        Go(new ToSquad());
        Driver.See($"{OwnClub.PlayerIds.Count} players");
        ChangeWorld(() =>
        {
            var club = OwnClub;
            World.Loans.Lend(
                World.Cricketers.First(player => World.Loans.WhyNotLend(player, club) == ""),
                club,
                World.Now + WorldClock.Day
            );
        });
        WaitForPush(() => Driver.Shows($"{OwnClub.PlayerIds.Count} players"));
    }

    [Fact]
    public void Changes_to_a_player_appear_on_every_open_page_showing_him()
    {
        JoinLeague();
        var player = World.Cricketers[OwnClub.PlayerIds[0]];
        ChangeWorld(() =>
        {
            World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(16);
            World.SquadLog.ApplyAndLog(World.Cricketers.Edit(player), () => player.Experience = 0);
        });
        ClosePopups();
        (Route, string)[] pages =
        [
            (new ToPlayer(player.Id), "Albee"),
            (new ToTraining(player.Id), "Boothe"),
            (new ToSquadUpdate(), "Crumb"),
            (new ToLineup(), "Dench"),
            (new ToEliteAcademy(player.Id), "Eames"),
        ];
        foreach (var (route, name) in pages)
        {
            Go(route);
            Driver.See(player.Name.Split(' ')[^1]);
            ChangeWorld(() => World.Cricketers.Edit(player).Name = $"Edward {name}");
            WaitForPush(() => Driver.Shows(name));
        }
    }

    [Fact]
    public void A_player_grows_older_and_better_in_the_time_machine()
    {
        JoinLeague();
        var club = OwnClub;
        var player = World.Cricketers[club.PlayerIds[0]];
        int age = PlayerCards.AgeInDays(player, World.Now);
        int level = SkillPoints.LevelOf(player.BattingSeam);
        ChangeWorld(() =>
        {
            // the time machine is closed to clubs that aren't in the league pyramid yet
            World.Clubs.Edit(club).LeagueId = World.Pyramid.LeaguesOf(Pyramid.Divisions)[0].Id;
            World.Managers.Edit(Manager).Glintcoins = 1;
        });
        Go(new ToPlayer(player.Id));
        Driver.Tap("Improve");
        Driver.Tap("Time machine");
        Driver.Tap("v Seam");
        // the manager can't pay the price, and is told so without first being asked to confirm the purchase
        Driver.Tap("Level up", wanted: "Not now");
        Driver.See("more Glintcoins to get to");
        Driver.Tap("Not now");
        Driver.DontSee("Not now");
        // after a visit to the shop, the time machine is as the manager left it
        Driver.Tap("Level up", wanted: "Not now");
        Driver.Tap("Shop");
        Driver.See("Free Glintcoins");
        ChangeWorld(() => World.Managers.Edit(Manager).Glintcoins = 500);
        WaitForPush(() => Game.Manager.Glintcoins == 500);
        Driver.Press(Key.Escape);
        // the player has reached this level in the meantime, so nothing is paid, and the time machine closes. When it
        // is opened again, it offers the next level
        ChangeWorld(() => World.Cricketers.Edit(player).BattingSeam += SkillPoints.PerLevel);
        Driver.Tap("Level up", wanted: "OK");
        Driver.Tap("OK");
        Driver.Tap("Improve");
        Driver.Tap("Time machine");
        Driver.Tap("v Seam");
        Driver.Tap("Level up", wanted: "OK");
        Driver.Tap("OK");
        Driver.WaitUntil(() => SkillPoints.LevelOf(player.BattingSeam) == level + 2);
        Assert.True(PlayerCards.AgeInDays(player, World.Now) > age + 20);
        Driver.See("Back from the time machine");
        Driver.Tap("Great!");
        Driver.See("Improve");
    }
}
