using Vantrel.Core;

namespace Vantrel.Game.Tests;

public sealed class FirstLeagueTests : ClubTests
{
    /// <summary>Closes celebrations, which come before any advice, until the condition is met.</summary>
    void CelebrateUntil(Func<bool> condition) => Play.Until(() =>
    {
        if (Game.IsCelebrating) Play.Press(Key.Enter);
        return condition();
    });

    [Fact]
    public void Joining_a_league_welcomes_the_manager_and_leads_to_the_first_lineup()
    {
        Play.Tap("Join a league", wanted: "Join league");
        Play.Tap("Join league");
        Play.See("We play in a league now");
        Play.Until(() => Play.Screen.FindDeep<AdvicePopup>() != null);
        Play.Tap("Set line-up");
        Play.Until(() => Play.Screen.FindDeep<LineupView>() is { Part.HasContents: true });
    }

    [Fact]
    public void League_page_shows_a_club_without_a_league_how_to_join_one()
    {
        Go(new ToLeague());
        Play.See("Our league consists of 7 other teams");
        Play.Tap("Join a league", wanted: "Join league");

        // the page for joining can be left without joining
        Play.Press(Key.Escape);
        Play.Until(() => Game.Page is LeagueController);
    }

    [Fact]
    public void First_visit_to_a_division_explains_how_to_find_other_leagues()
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
        Play.Until(() => Game.Page!.Route is ToLeague { Id: 0 });

        Play.Tap("Other leagues");
        Play.Type("6");
        Play.Press(Key.Enter);
        Play.See("League VI.1");
    }

    [Fact]
    public void Club_that_lost_its_league_place_can_return_with_one_press()
    {
        Change(() => World.Clubs.Change(Own).HasLostPlace = true);
        Go(new ToHome());
        Go(new ToLeague());
        Play.See("Another club plays in our place now");
        Play.Press(Key.Escape);
        Play.Until(() => Game.Page!.Route is ToHome);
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
    public void New_manager_is_guided_to_a_match_a_reward_and_a_league()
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
        // an extra key press doesn't skip the next text
        Play.Press(Key.Enter);
        Play.Press(Key.Enter);
        Play.See("I could use some competition");
        Play.See("Press to continue");
        Play.Press(Key.Space);
        Play.Press(Key.Space);
        Play.See("We'll begin the journey to the top");
    }

    [Fact]
    public void Guide_goes_on_to_the_league_if_the_reward_is_already_collected()
    {
        Game.Preferences.HasFoundLeague = false;
        Change(() =>
        {
            World.Managers.Change(Manager).FiveOvers.Matches = 1;
            World.Deeds.Note(Manager, Vantrel.Server.Deeds.Run, 60);
        });
        Go(new ToHome(IsFromFtue: true));
        // the reward is collected before the guide begins, which waits until there is no more news
        CelebrateUntil(() => !Game.HasNews && Game.FindDeep<MyTasks>() is { Rows: [{ Collect.Active: true }, ..] });
        Game.FindDeep<MyTasks>()!.Rows[0].Collect.Press();
        Play.See("Our ultimate goal is to win the League");
        Assert.Equal(0, Game.Preferences.GetInt("ftue_reached_quests"));
    }

    [Fact]
    public void Guide_leads_straight_to_a_league_if_no_reward_was_earned()
    {
        Game.Preferences.HasFoundLeague = false;
        Change(() => World.Managers.Change(Manager).FiveOvers.Matches = 1);
        Go(new ToHome(IsFromFtue: true));
        CelebrateUntil(() => Play.Says("Our ultimate goal is to win the League"));

        // the guide repeats this when the manager comes back without a league
        Play.Tap("Join a league");
        Play.Until(() => Game.Page is LeagueJoinController);
        Go(new ToHome());
        Play.See("Our ultimate goal is to win the League");
        Play.Tap("Join a league");
        Play.See("we are the Vantrel Premier League Champions");
    }

    [Theory, InlineData(false), InlineData(true)]
    public void Guide_points_to_the_gym_when_a_player_is_tired(bool isClassic)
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
