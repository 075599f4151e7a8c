using Vantrel.Core;

namespace Vantrel.Game.Tests;

public sealed class FirstLeagueTests : ClubTests
{
    /// <summary>Closes celebrations, which come before any advice, until the condition is met.</summary>
    void ClosePopupsUntil(Func<bool> condition) =>
        Driver.WaitUntil(() =>
        {
            if (Game.IsCelebrating)
                Driver.Press(Key.Enter);
            return condition();
        });

    [Fact]
    public void Joining_a_league_welcomes_the_manager_and_leads_to_the_first_lineup()
    {
        Driver.Tap("Join a league", wanted: "Join league");
        Driver.Tap("Join league");
        Driver.See("We've joined a league");
        Driver.WaitUntil(() => Driver.Screen.FindDeep<AdvicePopup>() != null);
        Driver.Tap("Set line-up");
        Driver.WaitUntil(() => Driver.Screen.FindDeep<LineupView>() is { Part.HasContents: true });
    }

    [Fact]
    public void League_page_shows_a_club_without_a_league_how_to_join_one()
    {
        Go(new ToLeague());
        Driver.See("Our league consists of 7 other teams");
        Driver.Tap("Join a league", wanted: "Join league");

        // Escape leaves the page without joining a league
        Driver.Press(Key.Escape);
        Driver.WaitUntil(() => Game.Page is LeagueController);
    }

    [Fact]
    public void First_visit_to_a_division_explains_how_to_find_other_leagues()
    {
        ChangeWorld(() => World.Pyramid.AddClub(World.Clubs.Edit(OwnClub)));
        Go(new ToHome());
        Driver.Wait(2);
        Go(new ToLeague());
        Driver.See("The competition is getting fierce!");
        Driver.Press(Key.Enter);
        Driver.See("move to another league");
        Driver.Press(Key.Enter);
        Driver.Tap("Other leagues");
        Driver.See("Which one do you want to see?");
        Driver.Press(Key.Enter);
        Driver.See("Type a league's name");
        Driver.Type("VII.44");
        Driver.Press(Key.Enter);
        Driver.See("There is no such league");
        Driver.Press(Key.Backspace);
        Driver.Press(Key.Enter);
        Driver.See("League VII.4");
        Driver.DontSee("There is no such league");
        Driver.Press(Key.Escape);
        Driver.WaitUntil(() => Game.Page!.Route is ToLeague { Id: 0 });

        Driver.Tap("Other leagues");
        Driver.Type("6");
        Driver.Press(Key.Enter);
        Driver.See("League VI.1");
    }

    [Fact]
    public void Club_that_lost_its_league_place_can_return_with_one_press()
    {
        ChangeWorld(() => World.Clubs.Edit(OwnClub).HasLostPlace = true);
        Go(new ToHome());
        Go(new ToLeague());
        Driver.See("Our old place");
        Driver.Press(Key.Escape);
        Driver.WaitUntil(() => Game.Page!.Route is ToHome);
        Go(new ToLeague());
        Driver.See("Our old place");
        ChangeWorld(() => World.Managers.Edit(Manager).Glintcoins++);
        Driver.Wait(3);
        Assert.Single(Driver.Screen.DescendantsAndSelf().OfType<ReclaimLeaguePopup>());
        Driver.Tap("Rejoin the league");
        Driver.See("The competition is getting fierce!");
        Assert.Null(Driver.Screen.FindDeep<ReclaimLeaguePopup>());
    }

    [Fact]
    public void New_manager_is_guided_to_a_match_a_reward_and_a_league()
    {
        Game.Preferences.HasJoinedLeague = false;
        Go(new ToHome(IsFromTutorial: true));
        Driver.WaitUntil(() => Game.Preferences.GetInt("ftue_reached_dashboard") == 1);
        Driver.Tap("Play now");
        Driver.WaitUntil(() => Game.Frame!.Content!.PageName == "F5PoolNewPage");
        ChangeWorld(() =>
        {
            World.Managers.Edit(Manager).FiveOvers.Matches = 1;
            World.Actions.Record(Manager, Vantrel.Server.Actions.Run, 60);
        });
        Go(new ToHome(IsFromTutorial: true));
        ClosePopupsUntil(() => Game.Preferences.GetInt("ftue_reached_quests") == 1);
        Driver.Tap("To do");
        Driver.See("Daily goals");
        foreach (var popup in Driver.Screen.DescendantsAndSelf().OfType<Popup>().ToList())
            popup.ClosePopup();
        Go(new ToHome(IsFromTutorial: true));
        Driver.See("Our ultimate goal is to win the league");
        Driver.Tap("Join a league");
        Driver.See("the Vantrel Premier League champions");
        Driver.See("Press to continue");
        // an extra key press doesn't skip the next message
        Driver.Press(Key.Enter);
        Driver.Press(Key.Enter);
        Driver.See("I could use some competition");
        Driver.See("Press to continue");
        Driver.Press(Key.Space);
        Driver.Press(Key.Space);
        Driver.See("We'll begin the journey to the top");
    }

    [Fact]
    public void Guide_goes_on_to_the_league_if_the_reward_is_already_collected()
    {
        Game.Preferences.HasJoinedLeague = false;
        ChangeWorld(() =>
        {
            World.Managers.Edit(Manager).FiveOvers.Matches = 1;
            World.Actions.Record(Manager, Vantrel.Server.Actions.Run, 60);
        });
        Go(new ToHome(IsFromTutorial: true));
        // the guide waits until there is no more news, so the reward can be collected before the guide begins
        ClosePopupsUntil(() =>
            !Game.HasNews && Game.FindDeep<MyTasksPanel>() is { Rows: [{ CollectButton.Active: true }, ..] }
        );
        Game.FindDeep<MyTasksPanel>()!.Rows[0].CollectButton.Press();
        Driver.See("Our ultimate goal is to win the league");
        Assert.Equal(0, Game.Preferences.GetInt("ftue_reached_quests"));
    }

    [Fact]
    public void Guide_leads_straight_to_a_league_if_no_reward_was_earned()
    {
        Game.Preferences.HasJoinedLeague = false;
        ChangeWorld(() => World.Managers.Edit(Manager).FiveOvers.Matches = 1);
        Go(new ToHome(IsFromTutorial: true));
        ClosePopupsUntil(() => Driver.Shows("Our ultimate goal is to win the league"));

        // the guide gives the same advice again when the manager comes back without a league
        Driver.Tap("Join a league");
        Driver.WaitUntil(() => Game.Page is LeagueJoinController);
        Go(new ToHome());
        Driver.See("Our ultimate goal is to win the league");
        Driver.Tap("Join a league");
        Driver.See("the Vantrel Premier League champions");
    }

    [Theory, InlineData(false), InlineData(true)]
    public void Guide_points_to_the_gym_when_a_player_is_tired(bool isClassic)
    {
        Game.Display.IsClassic = isClassic;
        Driver.Screen.RunGuarded(() => Game.RecreateFrame(new ToHome()));
        Game.SeenHints.Add("ftue_reached_dashboard");
        ChangeWorld(() =>
        {
            World.Managers.Edit(Manager).Reputation = Vantrel.Server.Reputations.PointsOf(Vantrel.Server.Gym.MinLevel);
            World.Cricketers.Edit(World.Cricketers[OwnClub.PlayerIds[0]]).Fitness = 3900;
        });
        Go(new ToHome());
        ClosePopupsUntil(() => Driver.Shows("Some of our players are tired"));
        Driver.Tap("Gym");
        Driver.WaitUntil(() => Game.Frame!.Content!.PageName == "GymPage");
    }
}
