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
        Play.See("Contract");
    }

    [Fact]
    public void Skill_levels_explain_themselves_and_their_lock_offers_the_membership()
    {
        JoinLeague();
        Open(Own.PlayerIds[0]);
        Play.Tap("Form");
        Play.See("What his form adds to his stars");
        Play.Press(Key.Escape);
        Play.Tap(Play.Screen.FindDeep<SkillWeb>()!.All().OfType<Touchable>().First());
        Play.See("Just see his sub-skills.");
        Play.Tap("Later");

        // the player's large card has the same locks
        Player card;
        lock (World.Gate) card = World.CardFor(Manager, World.Cricketers[Own.PlayerIds[0]]);
        card.IsEligibleToUnlockCharacteristic = true;
        Play.Screen.Guarded(() => Game.Show(new PlayerPopup(card)));
        Play.See("Salary");
        // the card may be open in the middle of something else, so its lock only explains itself and leads nowhere
        Play.Tap(Play.Screen.FindDeep<BigPlayerCard>()!.FindDeep<TraitStrip>()!.All().OfType<Pressable>().Last());
        Play.See("eligible for the Elite Academy!");
        Play.Press(Key.Escape);
        Play.Tap(Play.Screen.FindDeep<BigPlayerCard>()!.FindDeep<LevelBar>()!.All().OfType<Touchable>().First());
        Play.See("Just see his sub-skills.");
    }

    [Fact]
    public void Switching_to_another_player_of_the_squad_keeps_the_open_tab()
    {
        var next = World.Cricketers[Own.PlayerIds[1]];
        Open(Own.PlayerIds[0]);
        Play.Tap("Contract");
        Play.Tap(Play.Screen.FindDeep<PlayerHero>()!.Squad);
        Play.Tap(next.Name);
        Play.Until(() => Game.Page!.Route is ToPlayer route && route.Id == next.Id);
        Play.See("Weekly salary");
    }

    [Fact]
    public void Rename_dialog_accepts_typing_at_once()
    {
        int newcomer = World.Clubs[Manager.ClubId].PlayerIds[0];
        Change(() =>
        {
            World.Managers.Change(Manager).Glintcoins = 50;
            World.Cricketers.Change(World.Cricketers[newcomer]).JoinedAt = 1;
        });
        Open(newcomer);
        foreach (string button in new[] { "Contract", "New name" }) Play.Tap(button);
        Play.See("A new name");
        Play.Type("Sam");
        Play.Press(Key.Enter);
        Play.Type("Ray");
        Play.Tap("Rename", "His name is Sam Ray now.");
    }

    [Theory]
    [InlineData(true), InlineData(false)]
    public void Pointing_hand_leads_through_the_time_machine(bool isFirstTime)
    {
        int bowler = 0;
        Change(() =>
        {
            World.Pyramid.TakeIn(Own);
            World.Managers.Change(Manager).Glintcoins = 500;
            // a young player who has just reached a level
            var young = World.Sixes.Of(Own, LineupRules.Eleven).Find(player => Squads.RoleOf(player) == Role.Bowler)!;
            (World.Cricketers.Change(young).BowlingMain, young.BornAt) = (6 * SkillPoints.OfALevel, World.Now - 18L * Core.Player.DaysAYear * WorldClock.Day);
            bowler = (isFirstTime ? World.TimeMachine.FirstTraveller(Manager) : World.TimeMachine.Candidate(Manager))!.Id;
        });
        if (isFirstTime)
        {
            Go(new ToPlayer(bowler, ShowTimeMachineTutorial: true));
            Play.See("Time to Level up in Bowling Main!");
        }
        else
        {
            const string Task = "The time machine would make";
            Go(new ToHome());
            Play.Until(() => Game.Home.Data is { } home && home.DashboardCounters.Exists(task => task.Title.StartsWith(Task)));
            Go(new ToTasks());
            Play.Tap(Task);
        }
        foreach (string next in (string[])["Improve", "Time machine", "Level up"])
        {
            Play.Until(() => Play.Screen.FindDeep<HandPointer>(hand => hand.Points)?.Target is { } shown
                && (shown is Button button ? button.Text : shown.Name) == next);
            Play.Tap(next);
        }
        Play.Tap("OK");
        Play.See("Back from the time machine");
        // the Escape key doesn't skip the result for which the manager has paid
        Play.Press(Key.Escape);
        Play.Tap("Great!");
        if (isFirstTime) Play.See("has levelled up!");
    }

    [Fact]
    public void Traits_of_a_lent_player_are_closed_until_he_returns()
    {
        var player = World.Cricketers[Own.PlayerIds[0]];
        Change(() => World.Loans.Lend(player, World.Clubs.First(club => club.Id != Manager.ClubId && club.PlayerIds.Count > 0), World.Clock.After(60)));
        Open(player.Id);
        Play.Tap("Traits");
        Play.See("He is on loan.");
        Play.DontSee("Only Owner of this Player can access this");
        Turn(TimeSpan.FromMinutes(2));
        Await(() => !Play.Says("He is on loan."));
    }

    [Fact]
    public void Squad_updates_name_players_who_are_past_their_best()
    {
        Change(() =>
        {
            var player = World.Cricketers.Change(World.Cricketers[Own.PlayerIds[0]]);
            (player.BornAt, player.BattingSeam) = (World.Now - 34L * Core.Player.DaysAYear * WorldClock.Day, 5 * SkillPoints.OfALevel);
            World.Careers.PassSeason();
        });
        Go(new ToSquadUpdate());
        Play.See("Past his best");
    }

    [Fact]
    public void Page_of_a_missing_player_says_so_and_leads_back()
    {
        var gone = new Cricketer();
        Change(() => World.Cricketers.Add(gone));
        Change(() => World.Cricketers.Remove(gone));
        Go(new ToSquadUpdate());
        Go(new ToPlayer(gone.Id));
        Play.See("He has left the game.");
        Play.Tap("Back", () => Game.Page?.Route is ToSquadUpdate);
        Go(new ToPlayer(gone.Id + 1));
        Play.See("There is no such player.");
    }

    [Fact]
    public void Squad_stays_sorted_while_the_manager_visits_a_player()
    {
        JoinLeague();
        var squad = World.SquadOf(Own);
        string youngest = squad.MinBy(player => player.Age)!.Name;
        Assert.NotEqual(youngest, squad.MaxBy(player => player.SkillIndex)!.Name);
        Go(new ToPlayers());
        Play.ScrollTo(squad.MinBy(player => player.SkillIndex)!.Name);
        Play.Tap("Sort");
        Play.Tap("Youngest");
        Play.See(youngest);
        Assert.Equal(youngest, First());
        Open(squad[0].Id);
        Play.Screen.Guarded(() => Game.Frame!.GoBack());
        Play.See("Set line-up");
        Play.Wait(1);
        Assert.Equal(youngest, First());
    }

    [Fact]
    public void Squad_keeps_its_sort_order_for_the_next_visit()
    {
        JoinLeague();
        string oldest = World.SquadOf(Own).MaxBy(player => player.Age)!.Name;
        Assert.NotEqual(oldest, World.SquadOf(Own).MaxBy(player => player.SkillIndex)!.Name);
        Go(new ToPlayers());
        Play.Tap("Sort");
        Play.Tap("Oldest");
        Play.Until(() => First() == oldest);
        Go(new ToHome());
        Go(new ToPlayers());
        Play.See("Oldest");
        Assert.Equal(oldest, First());
    }

    [Fact]
    public void Squad_sorted_by_worth_shows_each_players_price()
    {
        JoinLeague();
        Go(new ToPlayers());
        string dearest = Format.Money(World.SquadOf(Own).Max(player => player.RecommendedPrice));
        Assert.False(Play.Says(dearest));
        Play.Tap("Sort");
        Play.Tap("Worth");
        Play.See(dearest);
    }

    [Fact]
    public void Members_see_recent_sale_prices_of_similar_players()
    {
        Change(() => World.Managers.Change(Manager).MemberUntil = long.MaxValue);
        Go(new ToHome());
        Play.Until(() => Game.Manager.IsMember);
        var other = World.Cricketers[World.Clubs.First(club => club.Id != Manager.ClubId && club.PlayerIds.Count > 0).PlayerIds[0]];
        Open(other.Id);
        // the skills of another club's player are secret, so the page shows his career instead
        Play.See("His career");
        Play.Tap("Contract");
        Play.Tap("Prices");
        Play.See("Sold lately");
        Play.See(Player.GetLastName(other.Name));
    }

    /// <summary>The name of the first player in the squad's list.</summary>
    string First() => Play.Screen.All().OfType<SquadCard>().First().All().OfType<Label>().First().Text;
}
