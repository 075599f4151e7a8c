using Vantrel.Core;
using Vantrel.Look;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

public sealed class PlayerPageTests : ClubTests
{
    void Open(int player)
    {
        Game.Preferences.SetInt("after_tutorial_stars_intro_popups_shown", 1);
        Go(new ToPlayer(player));
        Driver.See("Contract");
    }

    [Fact]
    public void Skill_levels_explain_themselves_and_their_lock_offers_the_membership()
    {
        JoinLeague();
        Open(OwnClub.PlayerIds[0]);
        Driver.Tap("Form");
        Driver.See("What his form adds to his stars");
        Driver.Press(Key.Escape);
        Driver.Tap(Driver.Screen.FindDeep<SkillRadar>()!.DescendantsAndSelf().OfType<PressableArea>().First());
        Driver.See("Just look at his sub-skills.");
        Driver.Tap("Later");

        // pressing a lock on the player's large card also shows an explanation
        Player card;
        lock (World.Gate)
            card = World.CardFor(Manager, World.Cricketers[OwnClub.PlayerIds[0]]);
        card.CanLearnTrait = true;
        Driver.Screen.RunGuarded(() => Game.Show(new PlayerPopup(card)));
        Driver.See("Salary");
        // the card may open in the middle of another task, so its lock only shows an explanation and opens no page
        Driver.Tap(
            Driver
                .Screen.FindDeep<BigPlayerCard>()!
                .FindDeep<TraitStrip>()!
                .DescendantsAndSelf()
                .OfType<Pressable>()
                .Last()
        );
        Driver.See("He's ready for the academy!");
        Driver.Press(Key.Escape);
        Driver.Tap(
            Driver
                .Screen.FindDeep<BigPlayerCard>()!
                .FindDeep<LevelBar>()!
                .DescendantsAndSelf()
                .OfType<PressableArea>()
                .First()
        );
        Driver.See("Just look at his sub-skills.");
    }

    [Fact]
    public void Switching_to_another_player_of_the_squad_keeps_the_open_tab()
    {
        var next = World.Cricketers[OwnClub.PlayerIds[1]];
        Open(OwnClub.PlayerIds[0]);
        Driver.Tap("Contract");
        Driver.Tap(Driver.Screen.FindDeep<PlayerHeader>()!.NameButton);
        Driver.Tap(next.Name);
        Driver.WaitUntil(() => Game.Page!.Route is ToPlayer route && route.Id == next.Id);
        Driver.See("Salary");
    }

    [Fact]
    public void Rename_dialog_accepts_typing_at_once()
    {
        int newcomer = World.Clubs[Manager.ClubId].PlayerIds[0];
        ChangeWorld(() =>
        {
            World.Managers.Edit(Manager).Glintcoins = 50;
            World.Cricketers.Edit(World.Cricketers[newcomer]).JoinedAt = 1;
        });
        Open(newcomer);
        foreach (string button in new[] { "Contract", "New name" })
            Driver.Tap(button);
        Driver.See("A new name");
        Driver.Type("Sam");
        Driver.Press(Key.Enter);
        Driver.Type("Ray");
        Driver.Tap("Rename", "His name is now Sam Ray.");
    }

    [Theory]
    [InlineData(true), InlineData(false)]
    public void Pointing_hand_leads_through_the_time_machine(bool isFirstTime)
    {
        int bowler = 0;
        ChangeWorld(() =>
        {
            World.Pyramid.AddClub(OwnClub);
            World.Managers.Edit(Manager).Glintcoins = 500;
            // this player is suitable for the time machine, because he is young and has just reached a level
            var young = World
                .FiveOverSides.SideOf(OwnClub, LineupRules.Eleven)
                .Find(player => Squads.RoleOf(player) == Role.Bowler)!;
            World.Cricketers.Edit(young).BowlingMain = 6 * SkillPoints.PerLevel;
            young.BornAt = World.Now - 18L * Core.Player.DaysAYear * WorldClock.Day;
            bowler = (
                isFirstTime
                    ? World.TimeMachine.FindAffordableBowler(Manager)
                    : World.TimeMachine.SuggestedPlayer(Manager)
            )!.Id;
        });
        if (isFirstTime)
        {
            Go(new ToPlayer(bowler, ShowTimeMachineTutorial: true));
            Driver.See("Time to level up his bowling!");
        }
        else
        {
            const string Task = "The time machine could improve";
            Go(new ToHome());
            Driver.WaitUntil(() =>
                Game.Home.Data is { } home && home.Tasks.Exists(task => task.Title.StartsWith(Task))
            );
            Go(new ToTasks());
            Driver.Tap(Task);
        }
        foreach (string next in (string[])["Improve", "Time machine", "Level up"])
        {
            Driver.WaitUntil(() =>
                Driver.Screen.FindDeep<HandPointer>(hand => hand.IsPointing)?.Target is { } target
                && (target is Button button ? button.Text : target.Name) == next
            );
            Driver.Tap(next);
        }
        Driver.Tap("OK");
        Driver.See("Back from the time machine");
        // the Escape key doesn't close the result, because the manager has paid for it and should see it
        Driver.Press(Key.Escape);
        Driver.Tap("Great!");
        if (isFirstTime)
            Driver.See("has levelled up!");
    }

    [Fact]
    public void Time_machine_names_the_selected_skill_even_if_the_page_refreshes_meanwhile()
    {
        var profile = new PlayerProfileData
        {
            Player = new() { Id = 7, TeamId = SampleGame.Manager.TeamId },
            CanUseTimeMachine = true,
            TimeMachineSkillKeys = [SkillKey.Fielding, SkillKey.Keeping],
            TimeMachineSkillNames = ["Fielding", "Wicket-Keeping"],
        };
        var page = SampleProfile.Page(
            new ToPlayer(7),
            [
                (ApiHelper.GetPlayerProfile(0, false), profile),
                (
                    ApiHelper.GetTimeMachineLevels(0, ""),
                    new TimeMachineLevelsData { Levels = [new() { LevelName = "Good" }] }
                ),
                (ApiHelper.LogPurchaseEventOnServer("", "", ""), new()),
                .. SampleProfile.Career,
                .. SampleAcademy.Answers(new()),
            ]
        );
        var driver = new ScreenDriver(page);
        driver.Tap("Improve");
        driver.Tap("Time machine");
        driver.See("Level up");
        // the best skill comes first, so training can change the order
        profile.TimeMachineSkillKeys = [SkillKey.Keeping, SkillKey.Fielding];
        profile.TimeMachineSkillNames = ["Wicket-Keeping", "Fielding"];
        driver.Screen.RunGuarded(() => page.Game.Server.Receive(Rooms.OfManager(page.Manager.UserId), new()));
        driver.Wait(2);
        driver.Tap("Level up");
        driver.See("Increase his Fielding to Good?");
    }

    [Fact]
    public void Traits_of_a_lent_player_are_closed_until_he_returns()
    {
        var player = World.Cricketers[OwnClub.PlayerIds[0]];
        ChangeWorld(() =>
            World.Loans.Lend(
                player,
                World.Clubs.First(club => club.Id != Manager.ClubId && club.PlayerIds.Count > 0),
                World.Clock.TimeAfter(60)
            )
        );
        Open(player.Id);
        Driver.Tap("Traits");
        Driver.See("He's on loan.");
        Driver.DontSee("Only the owner of this player can access this");
        AdvanceWorld(TimeSpan.FromMinutes(2));
        WaitForPush(() => !Driver.Shows("He's on loan."));
    }

    [Fact]
    public void Squad_updates_name_players_who_are_past_their_best()
    {
        ChangeWorld(() =>
        {
            var player = World.Cricketers.Edit(World.Cricketers[OwnClub.PlayerIds[0]]);
            player.BornAt = World.Now - 34L * Core.Player.DaysAYear * WorldClock.Day;
            player.BattingSeam = 5 * SkillPoints.PerLevel;
            World.PlayerDevelopment.PassSeason();
        });
        Go(new ToSquadUpdate());
        Driver.See("Past his best");
    }

    [Fact]
    public void Page_of_a_missing_player_says_so_and_leads_back()
    {
        var missingPlayer = new Cricketer();
        ChangeWorld(() => World.Cricketers.Add(missingPlayer));
        ChangeWorld(() => World.Cricketers.Remove(missingPlayer));
        Go(new ToSquadUpdate());
        Go(new ToPlayer(missingPlayer.Id));
        Driver.See("He has left the game.");
        Driver.Tap("Back", () => Game.Page?.Route is ToSquadUpdate);
        Go(new ToPlayer(missingPlayer.Id + 1));
        Driver.See("There is no such player.");
    }

    [Fact]
    public void Squad_stays_sorted_while_the_manager_visits_a_player()
    {
        JoinLeague();
        var squad = World.SquadOf(OwnClub);
        string youngest = squad.MinBy(player => player.Age)!.Name;
        Assert.NotEqual(youngest, squad.MaxBy(player => player.SkillIndex)!.Name);
        Go(new ToSquad());
        Driver.ScrollTo(squad.MinBy(player => player.SkillIndex)!.Name);
        Driver.Tap("Sort");
        Driver.Tap("Youngest");
        Driver.See(youngest);
        Assert.Equal(youngest, FirstListedName());
        Open(squad[0].Id);
        Driver.Screen.RunGuarded(() => Game.Frame!.OnBack());
        Driver.See("Set line-up");
        Driver.Wait(1);
        Assert.Equal(youngest, FirstListedName());
    }

    [Fact]
    public void Squad_keeps_its_sort_order_for_the_next_visit()
    {
        JoinLeague();
        string oldest = World.SquadOf(OwnClub).MaxBy(player => player.Age)!.Name;
        Assert.NotEqual(oldest, World.SquadOf(OwnClub).MaxBy(player => player.SkillIndex)!.Name);
        Go(new ToSquad());
        Driver.Tap("Sort");
        Driver.Tap("Oldest");
        Driver.WaitUntil(() => FirstListedName() == oldest);
        Go(new ToHome());
        Go(new ToSquad());
        Driver.See("Oldest");
        Assert.Equal(oldest, FirstListedName());
    }

    [Fact]
    public void Squad_sorted_by_worth_shows_each_players_price()
    {
        JoinLeague();
        Go(new ToSquad());
        string dearest = Format.Money(World.SquadOf(OwnClub).Max(player => player.RecommendedPrice));
        Assert.False(Driver.Shows(dearest));
        Driver.Tap("Sort");
        Driver.Tap("Worth");
        Driver.See(dearest);
    }

    [Fact]
    public void Members_see_recent_sale_prices_of_similar_players()
    {
        ChangeWorld(() => World.Managers.Edit(Manager).MemberUntil = long.MaxValue);
        Go(new ToHome());
        Driver.WaitUntil(() => Game.Manager.IsMember);
        var other = World.Cricketers[
            World.Clubs.First(club => club.Id != Manager.ClubId && club.PlayerIds.Count > 0).PlayerIds[0]
        ];
        Open(other.Id);
        // the skills of another club's player are secret, so the page shows his career instead
        Driver.See("His career");
        Driver.Tap("Contract");
        Driver.Tap("Prices");
        Driver.See("Sold recently");
        Driver.See(Player.GetLastName(other.Name));
    }

    string FirstListedName() =>
        Driver
            .Screen.DescendantsAndSelf()
            .OfType<SquadCard>()
            .First()
            .DescendantsAndSelf()
            .OfType<Label>()
            .First()
            .Text;
}
