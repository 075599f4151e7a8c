using Vantrel.Core;
using Vantrel.Server;
using Vantrel.Stage.Tests;

namespace Vantrel.Game.Tests;

/// <summary>Tests what the manager can do with the club's own players.</summary>
public sealed class OwnPlayerTests : ClubTests
{
    void TapAll(params string[] buttons)
    {
        foreach (string button in buttons)
            Driver.Tap(button);
    }

    /// <summary>In the academy, a player can learn to be an opener, for Glintcoins.</summary>
    [Fact]
    public void Manager_without_Glintcoins_gets_from_the_academy_to_the_shop()
    {
        OpenAcademyWithoutGlintcoins();
        Driver.Tap("Opener");
        Driver.Tap("Learn now");

        Driver.Tap("Buy Glintcoins");

        Driver.WaitUntil(() => Game.Page!.Route is ToShop);
        Driver.DontSee("Learn now"); // nothing covers the shop
    }

    /// <summary>Opens a trait of a player who has enough experience for a single one.</summary>
    void OpenFirstTrait()
    {
        JoinLeague();
        UnlockFeature(Feature.EliteAcademy);
        Go(new ToPlayer(World.Academy.NextStudentFor(Manager)!.Id, OpenAcademyPage: true));
        TapAll("Great", "Opener"); // the first closes the explanation of the academy
        Driver.See("1 level left");
    }

    [Fact]
    public void Trait_level_that_a_player_is_learning_is_no_longer_open()
    {
        OpenFirstTrait();

        TapAll("To the academy", "Yes");

        Driver.See("No levels open");
    }

    [Fact]
    public void Trait_bought_at_once_is_shown_as_learnt_even_if_the_response_is_lost()
    {
        OpenFirstTrait();
        Driver.Tap("Learn now");
        using var lossyServer = LoseResponsesTo(ApiHelper.LearnTraitNow(0, 0, 0));

        Driver.Tap("Yes");

        Driver.See("No levels open");
    }

    void OpenAcademyWithoutGlintcoins()
    {
        JoinLeague();
        UnlockFeature(Feature.EliteAcademy);
        ChangeWorld(() =>
        {
            World.Managers.Edit(Manager).Glintcoins = 0;
            Manager.Academy.FreeWeeks = 0;
        });
        Go(new ToPlayer(World.Academy.NextStudentFor(Manager)!.Id, OpenAcademyPage: true));
        Driver.Tap("Great"); // closes the explanation of the academy
    }

    [Fact]
    public void Shop_opens_only_on_request_if_a_new_home_is_too_expensive()
    {
        SetGlintcoins(0);
        Go(new ToPlayer(OwnClub.PlayerIds[0]));
        TapAll("Contract", "New home", "Nepal");

        Driver.Tap("Move", until: "Not enough Glintcoins");
        Driver.Settle();
        Assert.IsType<ToPlayer>(Game.Page!.Route);

        Driver.Tap("Buy Glintcoins");
        Driver.WaitUntil(() => Game.Page!.Route is ToShop);
    }

    [Fact]
    public void Player_cannot_move_to_the_country_where_he_lives()
    {
        Go(new ToPlayer(OwnClub.PlayerIds[0]));
        TapAll("Contract", "New home");
        Driver.See("Nepal"); // one of the other countries in the list

        // the country where he lives is selected at first
        Driver.Tap(Driver.Screen.FindDeep<PlayerRegionView>()!.MoveButton);

        Driver.See(Refusals.PlayerAlreadyThere);
    }

    [Fact]
    public void Player_statistics_are_up_to_date_when_the_manager_returns()
    {
        var batsman = World.PlayersOf(OwnClub).MaxBy(Ratings.Batting)!;
        Go(new ToPlayerFigures(batsman.Id));
        Driver.See("No batting figures to show.");

        Go(new ToSquad());
        // he has batted once, and wasn't dismissed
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
        var squadPage = Game.Page;
        Go(new ToPlayer(OwnClub.PlayerIds[^1]));

        TapAll("Contract", "Fire", "Yes");

        Driver.WaitUntil(() => Game.Page == squadPage);
    }

    /// <summary>A club can put 25 players up for sale in a season.</summary>
    [Fact]
    public void Firing_a_player_suggests_no_sale_once_the_club_has_used_up_its_sales()
    {
        ChangeWorld(() =>
            World.Clubs.Edit(OwnClub).Sales = new()
            {
                Season = World.Calendar.Season,
                Count = ClubRules.MaxSalesPerSeason,
            }
        );
        Go(new ToPlayer(OwnClub.PlayerIds[^1]));

        TapAll("Contract", "Fire");

        Driver.See("Are you sure you want to fire");
        Assert.False(Driver.Shows("You could try to sell him"));
    }

    [Theory]
    [InlineData("99999999", "The maximum price is")]
    [InlineData("50", "The minimum price is")]
    public void Impossible_sale_price_is_refused_without_asking_for_confirmation(string price, string reason)
    {
        Go(new ToPlayer(OwnClub.PlayerIds[0]));
        Driver.Tap("Sell");
        var sale = Driver.Screen.FindDeep<SellView>()!;
        sale.Price.Text = price;

        Driver.Tap(sale.SellButton);

        Driver.See(reason);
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

        var page = Game.FindDeep<ModernPlayerView>()!;
        Driver.WaitUntil(() => !page.SellButton.Enabled);
        Assert.False(page.Contract.FireButton.Enabled);
        // a disabled button explains why it is disabled
        Driver.Tap(page.SellButton);
        Driver.See("Sign another one first!");
    }

    [Fact]
    public void Open_squad_page_adds_a_player_who_is_lent_to_the_club()
    {
        int squadSize = OwnClub.PlayerIds.Count;
        Go(new ToSquad());
        Driver.See($"{squadSize} players");

        var player = World.Cricketers.First(player => World.Loans.WhyNotLend(player, OwnClub) == "");
        ChangeWorld(() => World.Loans.Lend(player, OwnClub, World.Now + WorldClock.Day));

        WaitForPush(() => Driver.Shows($"{squadSize + 1} players"));
    }

    /// <summary>Opens a page that shows a player, and gives him another name.</summary>
    void AssertShowsNewName(Route page, Cricketer player, string newName)
    {
        Go(page);
        Driver.See(Player.GetLastName(player.Name));

        ChangeWorld(() => World.Cricketers.Edit(player).Name = $"Edward {newName}");

        WaitForPush(() => Driver.Shows(newName));
    }

    /// <summary>Opens one page after the other, and gives the player a new name on each.</summary>
    [Fact]
    public void Changes_to_a_player_appear_on_every_open_page_showing_him()
    {
        JoinLeague();
        UnlockFeature(Feature.EliteAcademy);
        var player = World.PlayersOf(OwnClub)[0];
        AddToSquadUpdate(player);
        ClosePopups();

        AssertShowsNewName(new ToPlayer(player.Id), player, "Albee");
        AssertShowsNewName(new ToTraining(player.Id), player, "Boothe");
        AssertShowsNewName(new ToSquadUpdate(), player, "Crumb");
        AssertShowsNewName(new ToLineup(), player, "Dench");
        AssertShowsNewName(new ToEliteAcademy(player.Id), player, "Eames");
    }

    /// <summary>Changes a player's experience, so that the page with the latest changes to the squad lists him.</summary>
    void AddToSquadUpdate(Cricketer player) =>
        ChangeWorld(() => World.SquadLog.ApplyAndLog(World.Cricketers.Edit(player), () => player.Experience = 0));

    /// <summary>
    /// Opens the time machine for one of the players. It makes him older, but raises one of his skills by a level, here
    /// his batting against seamers.
    /// </summary>
    Cricketer OpenTimeMachineForBattingSeam(int glintcoins)
    {
        JoinLeague();
        ChangeWorld(() =>
        {
            // the time machine is closed to clubs that aren't in the league pyramid yet
            World.Clubs.Edit(OwnClub).LeagueId = World.Pyramid.LeaguesOf(Pyramid.Divisions)[0].Id;
            World.Managers.Edit(Manager).Glintcoins = glintcoins;
        });
        var player = World.PlayersOf(OwnClub)[0];
        Go(new ToPlayer(player.Id));
        SelectBattingSeamInTimeMachine();
        return player;
    }

    void SelectBattingSeamInTimeMachine() => TapAll("Improve", "Time machine", "v Seam");

    /// <summary>Presses the time machine's button, and confirms it.</summary>
    void LevelUp()
    {
        Driver.Tap("Level up", until: "OK");
        Driver.Tap("OK");
    }

    /// <summary>
    /// The time machine raises one of a player's skills by a level, but makes him several weeks older.
    /// </summary>
    [Fact]
    public void Player_grows_older_and_better_in_the_time_machine()
    {
        const int DaysInSeveralWeeks = 20;
        var player = OpenTimeMachineForBattingSeam(glintcoins: 500);
        int age = PlayerCards.AgeInDays(player, World.Now);
        int level = BattingLevelOf(player);

        LevelUp();
        Driver.See("Back from the time machine");

        Assert.Equal(level + 1, BattingLevelOf(player));
        Assert.True(PlayerCards.AgeInDays(player, World.Now) > age + DaysInSeveralWeeks);
    }

    static int BattingLevelOf(Cricketer player) => SkillPoints.LevelOf(player.BattingSeam);

    /// <summary>The manager has paid for the result, and should see it.</summary>
    [Fact]
    public void Result_of_the_time_machine_is_closed_by_its_button_but_not_by_the_escape_key()
    {
        OpenTimeMachineForBattingSeam(glintcoins: 500);
        LevelUp();
        Driver.See("Back from the time machine");

        Driver.Press(Key.Escape);
        Driver.Settle();
        Assert.True(Driver.Shows("Back from the time machine"));

        Driver.Tap("Great!");
        Driver.See("Improve"); // a button on the player's page
    }

    /// <summary>The time machine costs Glintcoins. It makes a player older, but raises one of his skills by a level.</summary>
    [Fact]
    public void Time_machine_tells_the_manager_that_there_are_not_enough_Glintcoins()
    {
        OpenTimeMachineForBattingSeam(glintcoins: 1);

        Driver.Tap("Level up", until: "Not now");

        Driver.See("more Glintcoins to get to"); // the next level
        Assert.False(Driver.Shows("OK")); // the button that confirms the journey

        Driver.Tap("Not now");
        Driver.DontSee("Not now");
    }

    /// <summary>The time machine makes a player older, but raises one of his skills by a level.</summary>
    [Fact]
    public void Time_machine_can_be_used_after_buying_the_missing_Glintcoins_in_the_shop()
    {
        var player = OpenTimeMachineForBattingSeam(glintcoins: 1);
        int level = BattingLevelOf(player);
        Driver.Tap("Level up", until: "Not now");
        Driver.Tap("Shop");
        BuyGlintcoins();

        Driver.Press(Key.Escape); // back to the time machine
        LevelUp();

        Driver.WaitUntil(() => BattingLevelOf(player) == level + 1);
    }

    /// <summary>Waits for the shop, and gives the manager the Glintcoins that the time machine needs.</summary>
    void BuyGlintcoins()
    {
        Driver.See("Free Glintcoins");
        SetGlintcoins(500);
        WaitForPush(() => Game.Manager.Glintcoins == 500);
    }

    /// <summary>The player has reached the offered level by other means since the manager opened the time machine.</summary>
    [Fact]
    public void Time_machine_charges_nothing_for_a_level_that_the_player_has_reached_meanwhile()
    {
        var player = OpenTimeMachineForBattingSeam(glintcoins: 500);
        RaiseBattingByOneLevel(player);
        int reachedLevel = BattingLevelOf(player);

        LevelUp();
        WaitUntilTimeMachineHasClosed();

        Assert.Equal(500, Manager.Glintcoins);
        Assert.Equal(reachedLevel, BattingLevelOf(player));
    }

    void RaiseBattingByOneLevel(Cricketer player) =>
        ChangeWorld(() => World.Cricketers.Edit(player).BattingSeam += SkillPoints.PerLevel);

    void WaitUntilTimeMachineHasClosed() => Driver.WaitUntil(() => Game.FindDeep<TimeMachineView>() == null);

    /// <summary>
    /// The player has reached the offered level by other means since the manager opened the time machine. Accepting the
    /// old offer therefore only closes it.
    /// </summary>
    [Fact]
    public void Time_machine_offers_the_next_level_when_it_is_opened_again()
    {
        var player = OpenTimeMachineForBattingSeam(glintcoins: 500);
        RaiseBattingByOneLevel(player);
        int reachedLevel = BattingLevelOf(player);
        LevelUp();
        WaitUntilTimeMachineHasClosed();

        SelectBattingSeamInTimeMachine();
        LevelUp();

        Driver.WaitUntil(() => BattingLevelOf(player) == reachedLevel + 1);
    }
}
