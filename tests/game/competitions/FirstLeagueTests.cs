using Vantrel.Core;

namespace Vantrel.Game.Tests;

public sealed class FirstLeagueTests : ClubTests
{
    /// <summary>What is celebrated comes before all advice.</summary>
    void CelebrateUntil(Func<bool> condition) => Play.Until(() =>
    {
        if (Game.IsCelebrating) Play.Press(Key.Enter);
        return condition();
    });

    [Fact]
    public void Who_joins_a_league_is_welcomed_there_and_sets_his_first_lineup()
    {
        Play.Tap("Join a league", wanted: "Join league");
        Play.Tap("Join league");
        Play.See("We play in a league now");
        Play.Until(() => Play.Screen.FindDeep<AdvicePopup>() != null);
        Play.Tap("Set line-up");
        Play.Until(() => Play.Screen.FindDeep<LineupView>() is { Part.HasContents: true });
    }

    [Fact]
    public void Before_he_joins_the_league_page_shows_the_others_and_the_way_to_them()
    {
        Go(new ToLeague());
        Play.See("Our league consists of 7 other teams");
        Play.Tap("Join a league", wanted: "Join league");

        // he isn't held there
        Play.Press(Key.Escape);
        Play.Until(() => Game.Page is LeagueController);
    }

    [Fact]
    public void Who_arrives_in_the_last_division_hears_what_is_new_and_where_to_choose_another_league()
    {
        Change(() => World.Pyramid.TakeIn(World.Clubs.Change(Own)));
        Go(new ToHome());
        Play.Wait(2);
        Go(new ToLeague());
        Play.See("The competition turns fierce now!");
        Play.Press(Key.Enter);
        Play.See("search for the league");
        Play.Press(Key.Enter);
        Play.Tap("Other leagues");
        Play.See("Which one do you want to see?");
        Play.Press(Key.Enter);
        Play.See("Write the name of a league");
        Play.Type("VII.44");
        Play.Press(Key.Enter);
        Play.See("There is no such league");
        Play.Press(Key.Backspace);
        Play.Press(Key.Enter);
        Play.See("League VII.4");
        Play.DontSee("There is no such league");
        Play.Press(Key.Escape);
        Play.Until(() => Game.Page!.Way is ToLeague { Id: 0 });

        Play.Tap("Other leagues");
        Play.Type("6");
        Play.Press(Key.Enter);
        Play.See("League VI.1");
    }

    [Fact]
    public void Who_has_lost_his_place_comes_back_into_a_league_with_one_press()
    {
        Change(() => World.Clubs.Change(Own).HasLostPlace = true);
        Go(new ToHome());
        Go(new ToLeague());
        Play.See("Another club plays in our place now");
        Play.Press(Key.Escape);
        Play.Until(() => Game.Page!.Way is ToHome);
        Go(new ToLeague());
        Play.See("Another club plays in our place now");
        Change(() => World.Managers.Change(Manager).Glintcoins++);
        Play.Wait(3);
        Assert.Single(Play.Screen.All().OfType<ReclaimLeaguePopup>());
        Play.Tap("Back into the league");
        Play.See("The competition turns fierce now!");
        Assert.Null(Play.Screen.FindDeep<ReclaimLeaguePopup>());
    }

    [Fact]
    public void A_new_manager_is_led_to_his_match_then_to_his_reward_and_then_to_a_league()
    {
        Game.Preferences.HasFoundLeague = false;
        Go(new ToHome(IsFromFtue: true));
        Play.Until(() => Game.Preferences.GetInt("ftue_reached_dashboard") == 1);
        Play.Tap("Play now");
        Play.Until(() => Game.Frame!.Content!.Template == "F5PoolNewPage");
        Change(() =>
        {
            World.Managers.Change(Manager).FiveOvers.Matches = 1;
            World.Deeds.Note(Manager, Vantrel.Server.Deeds.Run, 60);
        });
        Go(new ToHome(IsFromFtue: true));
        CelebrateUntil(() => Game.Preferences.GetInt("ftue_reached_quests") == 1);
        Play.Tap("To do");
        Play.See("Daily goals");
        foreach (var popup in Play.Screen.All().OfType<Popup>().ToList()) popup.Leave();
        Go(new ToHome(IsFromFtue: true));
        Play.See("Our ultimate goal is to win the League");
        Play.Tap("Join a league");
        Play.See("we are the Vantrel Premier League Champions");
        Play.See("Press to continue");
        // who presses once too often misses nothing
        Play.Press(Key.Enter);
        Play.Press(Key.Enter);
        Play.See("I could use some competition");
        Play.See("Press to continue");
        Play.Press(Key.Space);
        Play.Press(Key.Space);
        Play.See("We'll begin the journey to the top");
    }

    [Fact]
    public void Who_collects_his_first_reward_before_he_is_shown_it_is_led_to_a_league_next()
    {
        Game.Preferences.HasFoundLeague = false;
        Change(() =>
        {
            World.Managers.Change(Manager).FiveOvers.Matches = 1;
            World.Deeds.Note(Manager, Vantrel.Server.Deeds.Run, 60);
        });
        Go(new ToHome(IsFromFtue: true));
        // he would be led as soon as there is no more news
        CelebrateUntil(() => !Game.HasNews && Game.FindDeep<MyTasks>() is { Rows: [{ Collect.Active: true }, ..] });
        Game.FindDeep<MyTasks>()!.Rows[0].Collect.Press();
        Play.See("Our ultimate goal is to win the League");
        Assert.Equal(0, Game.Preferences.GetInt("ftue_reached_quests"));
    }

    [Fact]
    public void Whose_first_match_has_brought_nothing_to_collect_is_led_to_a_league_at_once()
    {
        Game.Preferences.HasFoundLeague = false;
        Change(() => World.Managers.Change(Manager).FiveOvers.Matches = 1);
        Go(new ToHome(IsFromFtue: true));
        CelebrateUntil(() => Play.Says("Our ultimate goal is to win the League"));

        // once more when he comes back without one
        Play.Tap("Join a league");
        Play.Until(() => Game.Page is LeagueJoinController);
        Go(new ToHome());
        Play.See("Our ultimate goal is to win the League");
        Play.Tap("Join a league");
        Play.See("we are the Vantrel Premier League Champions");
    }

    [Theory, InlineData(false), InlineData(true)]
    public void Who_was_led_on_his_first_steps_is_led_to_the_gym_when_somebody_is_tired(bool isClassic)
    {
        Game.Display.IsClassic = isClassic;
        Play.Screen.Guarded(() => Game.FrameAnew(new ToHome()));
        Game.Told.Add("ftue_reached_dashboard");
        Change(() =>
        {
            World.Managers.Change(Manager).Reputation = Vantrel.Server.Reputations.PointsOf(Vantrel.Server.Gym.Level);
            World.Cricketers.Change(World.Cricketers[Own.PlayerIds[0]]).Fitness = 3900;
        });
        Go(new ToHome());
        CelebrateUntil(() => Play.Says("Some of our players are tired"));
        Play.Tap("Gym");
        Play.Until(() => Game.Frame!.Content!.Template == "GymPage");
    }
}
