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
    public void A_level_explains_itself_and_its_lock_leads_to_the_membership()
    {
        JoinLeague();
        Open(World.Clubs[Manager.ClubId].PlayerIds[0]);
        Play.Tap("Form");
        Play.See("What his form adds to his stars");
        Play.Press(Key.Escape);
        Play.Tap(Play.Screen.FindDeep<SkillWeb>()!.All().OfType<Touchable>().First());
        Play.See("Just see his sub-skills.");
    }

    [Fact]
    public void Whoever_follows_the_hand_comes_back_from_the_time_machine()
    {
        Go(new ToPlayer(OpenTimeMachine(), ShowTimeMachineTutorial: true));
        Play.See("Time to Level up in Bowling Main!");
        Follow("Improve", "Time machine", "Level up");
        Play.Tap("OK");
        Play.See("Back from the time machine");
        // he sees what he has paid for
        Play.Press(Key.Escape);
        Play.Tap("Great!");
        Play.See("has levelled up!");
    }

    [Fact]
    public void Whoever_has_many_glintcoins_is_shown_what_they_are_good_for()
    {
        OpenTimeMachine();
        DashboardUrgentTask task;
        lock (World.Gate) task = new HomeTasks(World).Of(Manager, new() { Id = -1 }).Single(task => task.Type == "TIME_MACHINE");
        Play.Screen.Guarded(() => Game.TakeUp(task));
        Follow("Improve", "Time machine");
    }

    /// <returns>Somebody whom it would make better.</returns>
    int OpenTimeMachine()
    {
        int bowler = 0;
        Change(() =>
        {
            World.Clubs.Change(World.Clubs[Manager.ClubId]).LeagueId = World.Pyramid.Of(Pyramid.Divisions)[0].Id;
            World.Managers.Change(Manager).Glintcoins = 500;
            bowler = World.TimeMachine.FirstTraveller(Manager)!.Id;
        });
        return bowler;
    }

    /// <summary>Presses what the hand points at, one thing after the other.</summary>
    void Follow(params string[] shown)
    {
        foreach (string next in shown)
        {
            Play.Until(() => Play.Screen.FindDeep<HandPointer>(hand => hand.Points)?.Target is { } target
                && (target is Button button ? button.Text : target.Name) == next);
            Play.Tap(next);
        }
    }

    [Fact]
    public void The_page_of_somebody_who_is_gone_leads_back()
    {
        Go(new ToSquadUpdate());
        Go(new ToPlayer(9_999_999));
        Play.See("He has left the game.");
        Play.Tap("Back", () => Game.Page?.Way is ToSquadUpdate);
    }

    [Fact]
    public void The_squad_stays_sorted_while_one_looks_at_a_player()
    {
        JoinLeague();
        var squad = World.SquadOf(World.Clubs[Manager.ClubId]);
        string youngest = squad.MinBy(player => player.Age)!.Name;
        Assert.NotEqual(youngest, squad.MaxBy(player => player.SkillIndex)!.Name);
        Go(new ToPlayers());
        Play.Tap("Sort");
        Play.Tap("Youngest");
        Play.Until(() => First() == youngest);
        Open(squad[0].Id);
        Play.Screen.Guarded(() => Game.Frame!.GoBack());
        Play.See("Set line-up");
        Play.Wait(1);
        Assert.Equal(youngest, First());

        string First() => Play.Screen.All().OfType<SquadCard>().First().All().OfType<Label>().First().Text;
    }

    [Fact]
    public void Members_read_what_players_like_that_of_another_club_were_sold_for()
    {
        Change(() => World.Managers.Change(Manager).MemberUntil = long.MaxValue);
        Go(new ToHome());
        Play.Until(() => Game.Manager.IsMember);
        var other = World.Cricketers[World.Clubs.First(club => club.Id != Manager.ClubId && club.PlayerIds.Count > 0).PlayerIds[0]];
        Open(other.Id);
        Play.Tap("Contract");
        Play.Tap("Prices");
        Play.See("Sold lately");
        Play.See(Player.GetLastName(other.Name));
    }
}
