using Vantrel.Core;
using Vantrel.Look;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>Tests the pages of players and of the squad.</summary>
public sealed class PlayerPageTests : ClubTests
{
    /// <summary>Opens the page of a player without the explanation that new managers get.</summary>
    void OpenPlayer(int id)
    {
        Game.SeenHints.Add(PlayerLessons.Player.Key);
        Go(new ToPlayer(id));
        Driver.See("Contract");
    }

    [Fact]
    public void Pressing_the_form_of_a_player_explains_it()
    {
        OpenPlayer(OwnClub.PlayerIds[0]);

        Driver.Tap("Form");

        Driver.See("What his form adds to his stars");
    }

    /// <summary>Only members see each skill in detail. Others see a lock instead.</summary>
    [Fact]
    public void Lock_on_a_skill_offers_the_membership()
    {
        OpenPlayer(OwnClub.PlayerIds[0]);

        Driver.Tap(Driver.Screen.FindDeep<SkillRadar>()!.FindDeep<PressableArea>()!);

        Driver.See("Just look at his sub-skills.");
        Driver.Tap("Later");
    }

    /// <summary>Shows the large card of a player who could learn a trait, as other pages do.</summary>
    BigPlayerCard OpenLargeCard()
    {
        var player = ReadWorld(() => World.CardFor(Manager, World.PlayersOf(OwnClub)[0]));
        player.CanLearnTrait = true;
        Driver.Screen.RunGuarded(() => Game.Show(new PlayerPopup(player)));
        Driver.See("Salary");
        return Driver.Screen.FindDeep<BigPlayerCard>()!;
    }

    /// <summary>
    /// The card may open in the middle of another task, so its locks only show explanations and open no page.
    /// </summary>
    [Fact]
    public void Lock_on_the_traits_of_a_large_card_explains_itself()
    {
        var card = OpenLargeCard();

        Driver.Tap(card.FindDeep<TraitStrip>()!.DescendantsAndSelf().OfType<Pressable>().Last());

        Driver.See("The player is eligible for the Elite Academy!");
    }

    [Fact]
    public void Lock_on_the_skills_of_a_large_card_explains_itself()
    {
        var card = OpenLargeCard();

        Driver.Tap(card.FindDeep<LevelBar>()!.FindDeep<PressableArea>()!);

        Driver.See("Just look at his sub-skills.");
    }

    [Fact]
    public void Switching_to_another_player_of_the_squad_keeps_the_open_tab()
    {
        var nextPlayer = World.PlayersOf(OwnClub)[1];
        OpenPlayer(OwnClub.PlayerIds[0]);
        Driver.Tap("Contract");

        Driver.Tap(Driver.Screen.FindDeep<PlayerHeader>()!.NameButton);
        Driver.Tap(nextPlayer.Name);

        Driver.WaitUntil(() => Game.Page!.Route is ToPlayer route && route.Id == nextPlayer.Id);
        Driver.See("Salary");
    }

    [Fact]
    public void Rename_dialog_accepts_typing_at_once()
    {
        OpenRenameDialog();

        Driver.Type("Sam");
        Driver.Press(Key.Enter); // moves on to the last name
        Driver.Type("Ray");

        Driver.Tap("Rename", until: "His name is now Sam Ray.");
    }

    /// <summary>
    /// Opens the dialog that renames a player. He has to be new to the club, and the manager pays for it.
    /// </summary>
    void OpenRenameDialog()
    {
        var newPlayer = World.PlayersOf(OwnClub)[0];
        ChangeWorld(() => World.Managers.Edit(Manager).Glintcoins = 50);
        OpenPlayer(newPlayer.Id);
        Driver.Tap("Contract");
        Driver.Tap("New name");
        Driver.See("A new name");
    }

    /// <summary>
    /// Gives the manager the Glintcoins for the time machine, and a bowler who is suitable for it, because he is young
    /// and has just reached a level.
    /// </summary>
    void PrepareTimeMachine() =>
        ChangeWorld(() =>
        {
            World.Pyramid.AddClub(OwnClub);
            World.Managers.Edit(Manager).Glintcoins = 500;
            var bowler = World
                .FiveOverSides.SideOf(OwnClub, LineupRules.Eleven)
                .Find(player => Squads.RoleOf(player) == Role.Bowler)!;
            World.Cricketers.Edit(bowler).BowlingMain = 6 * SkillPoints.PerLevel;
            bowler.BornAt = World.Now - 18L * Player.DaysAYear * WorldClock.Day;
        });

    /// <summary>Waits until the assistant's hand points to a button, and presses it.</summary>
    void PressWhenHandPointsTo(string button)
    {
        Driver.WaitUntil(() => GetTargetName() == button, $"the hand points to \"{button}\"");
        Driver.Tap(button);

        string? GetTargetName()
        {
            var target = Driver.Screen.FindDeep<HandPointer>(hand => hand.IsPointing)?.Target;
            return target is Button targetButton ? targetButton.Text : target?.Name;
        }
    }

    /// <summary>The time machine makes a player older, but raises one of his skills by a level.</summary>
    [Fact]
    public void Pointing_hand_leads_new_managers_through_the_time_machine()
    {
        OpenLessonAboutTimeMachine();

        PressWhenHandPointsTo("Improve");
        PressWhenHandPointsTo("Time machine");
        PressWhenHandPointsTo("Level up");
        Driver.Tap("OK");

        Driver.See("Back from the time machine");
        Driver.Tap("Great!");
        Driver.See("has levelled up!");
    }

    void OpenLessonAboutTimeMachine()
    {
        PrepareTimeMachine();
        int bowlerId = World.TimeMachine.FindAffordableBowler(Manager)!.Id;
        Go(new ToPlayer(bowlerId, ShowTimeMachineTutorial: true));
        Driver.See("Time to level up his bowling!");
    }

    /// <summary>The time machine raises one of a player's skills by a level.</summary>
    [Fact]
    public void Task_for_the_time_machine_leads_to_it_with_a_pointing_hand()
    {
        PrepareTimeMachine();
        OpenTasks();

        Driver.Tap(TimeMachineTask);

        PressWhenHandPointsTo("Improve");
        PressWhenHandPointsTo("Time machine");
        PressWhenHandPointsTo("Level up");
        Driver.Tap("OK");
        Driver.See("Back from the time machine");
    }

    const string TimeMachineTask = "The time machine could improve";

    /// <summary>Opens the list of tasks, once the home page knows them.</summary>
    void OpenTasks()
    {
        Go(new ToHome());
        Driver.WaitUntil(() => Game.Home.Data?.Tasks.Exists(task => task.Title.StartsWith(TimeMachineTask)) == true);
        Go(new ToTasks());
    }

    /// <summary>A lent player still belongs to the club, so the page must not call him another club's player.</summary>
    [Fact]
    public void Traits_of_a_lent_player_are_closed_until_he_returns()
    {
        var player = World.PlayersOf(OwnClub)[0];
        LendForOneMinute(player);
        OpenPlayer(player.Id);
        Driver.Tap("Traits");
        Driver.See("He's on loan.");
        Driver.DontSee("Only the owner of this player can access this");

        AdvanceWorld(TimeSpan.FromMinutes(2));

        WaitForPush(() => !Driver.Shows("He's on loan."));
    }

    void LendForOneMinute(Cricketer player)
    {
        var borrower = World.Clubs.First(club => club != OwnClub && club.PlayerIds.Count > 0);
        ChangeWorld(() => World.Loans.Lend(player, borrower, World.Clock.TimeAfter(60)));
    }

    /// <summary>Older players lose some of their skills at the end of a season.</summary>
    [Fact]
    public void Squad_updates_name_players_who_are_past_their_best()
    {
        const long Age = 34;
        ChangeWorld(() =>
        {
            var player = World.Cricketers.Edit(World.PlayersOf(OwnClub)[0]);
            player.BornAt = World.Now - Age * Player.DaysAYear * WorldClock.Day;
            player.BattingSeam = 5 * SkillPoints.PerLevel; // enough to lose some of it
            World.PlayerDevelopment.PassSeason();
        });

        Go(new ToSquadUpdate());

        Driver.See("Past his best");
    }

    [Fact]
    public void Page_of_a_player_who_has_left_the_game_says_so_and_leads_back()
    {
        var formerPlayer = new Cricketer();
        ChangeWorld(() => World.Cricketers.Add(formerPlayer));
        ChangeWorld(() => World.Cricketers.Remove(formerPlayer));
        Go(new ToSquadUpdate());

        Go(new ToPlayer(formerPlayer.Id));

        Driver.See("He has left the game.");
        Driver.Tap("Back", () => Game.Page?.Route is ToSquadUpdate);
    }

    [Fact]
    public void Page_of_a_player_who_never_existed_says_so()
    {
        int idOfNobody = World.Cricketers.Max(player => player.Id) + 1000;

        Go(new ToPlayer(idOfNobody));

        Driver.See("There is no such player.");
    }

    /// <summary>Opens the squad page, which lists the best player first, and sorts the players by age.</summary>
    /// <param name="order">"Youngest" or "Oldest".</param>
    void OpenSquadSortedBy(string order, string firstPlayer)
    {
        Go(new ToSquad());
        Driver.See("Set line-up");
        Assert.NotEqual(firstPlayer, FindFirstListedPlayer());
        SortSquad(order);
        Driver.WaitUntil(() => FindFirstListedPlayer() == firstPlayer);
    }

    [Fact]
    public void Squad_stays_sorted_while_the_manager_visits_a_player()
    {
        JoinLeague();
        string youngest = World.SquadOf(OwnClub).MinBy(player => player.Age)!.Name;
        OpenSquadSortedBy("Youngest", youngest);

        OpenPlayer(OwnClub.PlayerIds[0]);
        GoBackToSquad();

        Assert.Equal(youngest, FindFirstListedPlayer());
    }

    void GoBackToSquad()
    {
        Driver.Screen.RunGuarded(() => Game.Frame!.OnBack());
        Driver.See("Set line-up");
        Driver.Settle();
    }

    [Fact]
    public void Squad_keeps_its_sort_order_for_the_next_visit()
    {
        JoinLeague();
        string oldest = World.SquadOf(OwnClub).MaxBy(player => player.Age)!.Name;
        OpenSquadSortedBy("Oldest", oldest);

        Go(new ToHome());
        Go(new ToSquad());

        Driver.See("Oldest");
        Assert.Equal(oldest, FindFirstListedPlayer());
    }

    [Fact]
    public void Squad_sorted_by_worth_shows_each_players_price()
    {
        JoinLeague();
        string highestPrice = Format.Money(World.SquadOf(OwnClub).Max(player => player.RecommendedPrice));
        Go(new ToSquad());
        Driver.See("Set line-up");
        Assert.False(Driver.Shows(highestPrice));

        SortSquad("Worth");

        Driver.See(highestPrice);
    }

    void SortSquad(string order)
    {
        Driver.Tap("Sort");
        Driver.Tap(order);
    }

    string FindFirstListedPlayer() => Driver.Screen.FindDeep<SquadCard>()!.FindDeep<Label>()!.Text;

    [Fact]
    public void Page_shows_what_a_player_of_another_club_is_worth()
    {
        OpenPlayerOfOtherClub();

        Driver.Tap("Contract");

        Driver.See("Worth");
    }

    [Fact]
    public void Members_can_open_the_recent_sales_of_similar_players()
    {
        OpenHomeAsMember();
        var player = OpenPlayerOfOtherClub();

        Driver.Tap("Contract");
        Driver.Tap("Prices");

        Driver.See("Sold recently");
        Driver.See(Player.GetLastName(player.Name)); // the player with whom the others are compared
    }

    void OpenHomeAsMember()
    {
        BecomeMember();
        Go(new ToHome());
        Driver.WaitUntil(() => Game.Manager.IsMember);
    }

    /// <summary>Opens the page of another club's player. His skills are secret, so it shows his career instead.</summary>
    Cricketer OpenPlayerOfOtherClub()
    {
        var otherClub = World.Clubs.First(club => club != OwnClub && club.PlayerIds.Count > 0);
        var player = World.PlayersOf(otherClub)[0];
        OpenPlayer(player.Id);
        Driver.See("His career");
        return player;
    }
}
