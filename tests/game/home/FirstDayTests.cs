using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>Tests the rewards of a new manager's first day, from the first win to the day's kit.</summary>
public sealed class FirstDayTests : MatchEndTests
{
    /// <summary>The time since the start of the club's match while it isn't playing.</summary>
    const int NoMatch = -1;

    DailyGoalsView? DailyGoals => Game.FindDeep<DailyGoalsView>();
    HandPointer? Hand => Game.PopupLayer.FindDeep<HandPointer>();

    /// <summary>Waits until the home page is ready.</summary>
    public FirstDayTests() => Driver.See("Play now");

    /// <summary>Opens the daily goals, and waits until they accept taps.</summary>
    void OpenDailyGoals(string visibleText = "points to go")
    {
        Go(new ToDailyGoals());
        Driver.See(visibleText);
        Driver.Wait(.6);
    }

    /// <summary>Reaches a new manager's first goal in five-over matches.</summary>
    void ScoreSixtyRuns() => ChangeWorld(() => World.Actions.Record(Manager, Actions.Run, 60));

    [Fact]
    public void New_manager_can_fill_and_open_a_kit_on_the_first_day()
    {
        // the tutorial's hints on the home page and the daily goals have already been given
        Game.Preferences.SetInt("ftue_reached_dashboard", 1);
        Game.Preferences.SetInt("ftue_reached_quests", 1);
        OpenSummary(MatchOutcome.Won);
        Driver.Tap("Collect all");
        Driver.See("Play more");

        // the first steps are celebrated once no other celebration is open
        Driver.WaitUntil(() =>
        {
            if (Game.IsCelebrating)
                Driver.Press(Key.Enter);
            else if (Game.FindDeep<MatchSummaryView>() is { } summary)
                Driver.Tap(summary.HomeButton);
            // the game opens the daily goals, because the match has completed one of them
            else if (DailyGoals != null)
                Driver.Press(Key.Escape);
            return Manager.Steps.Paid.Count > 0 && !World.PopupQueue.Any() && !Game.IsCelebrating;
        });

        // the match has earned the first points
        OpenDailyGoals($"{Goals.FullKit} points to go");
        Driver.Tap(DailyGoals!.Match.CollectButton);
        Driver.WaitUntil(() => Manager.Goals.Points == Goals.PointsOfMatchGoal);

        // the club has no league match yet, so the next goal asks for the six who play short matches
        Driver.Tap(DailyGoals!.SetLineup);
        Driver.See("Select 6 players");
        Driver.Wait(.5);
        Driver.Tap("Save");
        Driver.WaitUntil(() => World.Actions.Today(Manager).CountOf(Actions.SetLineup) > 0);
        OpenDailyGoals("Well played!");
        Driver.Tap("+20");
        Driver.See("Full to the brim!");

        // reveals the contents of the kit one after another
        Driver.Tap("Open");
        Driver.Tap("Collect");
        Driver.WaitUntil(() =>
        {
            Driver.Press(Key.Space);
            return Driver.Shows("All yours!");
        });
        Assert.InRange(World.CoachCards.CardsOf(Manager).Count, 3, 4);
        Driver.Tap("Great!");
        Driver.Tap("Let's Go!");
        Driver.See("Personal coach");
    }

    [Fact]
    public void New_manager_can_open_one_free_power_up_a_day()
    {
        Go(new ToPowerUps());
        Driver.Tap("Open one");
        Driver.See("You found");

        Assert.Equal(0, Game.Manager.PowerUpsLeft);
        Assert.Equal(OwnClub.Money, Game.Manager.Money);
        Assert.Equal(Manager.Glintcoins, Game.Manager.Glintcoins);
    }

    [Fact]
    public void Manager_already_in_a_league_is_guided_to_the_goal_just_reached()
    {
        ScoreSixtyRuns();
        Game.Preferences.TutorialProgress = 1;
        Game.Preferences.HasJoinedLeague = true;

        Driver.Screen.RunGuarded(() => Game.LeaveMatch(new ToHome(ShowQuest: true)));

        Driver.See("Daily goals");
    }

    [Fact]
    public void Guide_points_to_the_next_match_after_the_first_kit()
    {
        Game.Preferences.SetInt("quest_step", 3);
        Go(new ToDailyGoals(IsFromTutorial: true));
        Driver.See("points to go");
        Driver.WaitUntil(() => Hand is { IsPointing: true });

        Driver.Tap(DailyGoals!.Match.GoButton);

        var playButton = Game.FindDeep<FiveOverPanel>()!.PlayButton;
        Driver.WaitUntil(() => Hand is { IsPointing: true } hand && hand.Target == playButton);
    }

    [Fact]
    public void Home_removes_a_goal_once_its_reward_is_collected()
    {
        ScoreSixtyRuns();
        Go(new ToHome());
        Driver.See("60/60");

        OpenDailyGoals();
        Driver.Tap(DailyGoals!.Match.CollectButton);
        Driver.See("Well played!");
        Driver.Press(Key.Escape);
        Driver.WaitUntil(() => DailyGoals == null);

        Driver.DontSee("60/60");
    }

    [Fact]
    public void Locked_daily_goal_shows_its_level_and_pays_nothing()
    {
        // the players of a new club are so fit that the goal would already be reached
        Assert.True(World.Goals.IsSquadFit(Manager));

        OpenDailyGoals();
        Driver.Tap(DailyGoals!.Gym);
        Driver.See("Gym unlocks at Manager Level 3!");

        var refusal = Assert.Throws<Refusal>(() => World.Goals.Collect(Manager, Goals.Gym.Type));
        Assert.Equal("Unlocked at level 3!", refusal.Message);
    }

    [Fact]
    public void Home_shows_the_lineup_of_six_as_a_completed_step()
    {
        // this step is open from level 2
        ChangeWorld(() => World.Reputations.Earn(Manager, Reputations.PointsOf(level: 2), "Test"));
        Driver.Tap("Great!");

        Driver.Screen.RunGuarded(() => Game.OpenPopup(new ToFiveOverLineup()));
        Driver.See("Select 6 players");
        Driver.Wait(.5);
        Driver.Tap("Save");

        Driver.See("Choose your six for five-over matches");
        Assert.NotEmpty(Manager.Steps.Paid);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void Kit_whose_opening_was_interrupted_is_shown_once_at_the_next_start(bool hasFoundLeague)
    {
        Driver.Screen.RunGuarded(() => Game.Run(() => Game.OpenKit(new KitRewards { Money = 12_000 })));
        Driver.Wait(1);

        Restart();
        Assert.NotNull(Game.FindDeep<KitOpeningView>());
        Driver.Press(Key.Escape);
        Driver.Tap("Great!");

        Restart();
        Assert.Null(Game.FindDeep<KitOpeningView>());

        void Restart()
        {
            RestartGame();
            Game.Preferences.HasJoinedLeague = hasFoundLeague;
            Driver.WaitUntil(() => Game.Frame != null);
            Driver.Wait(2);
        }
    }

    [Theory, InlineData(NoMatch, true), InlineData(30, false)]
    public void Coach_cards_are_explained_unless_the_club_is_playing_a_match(
        int secondsSinceMatchStart,
        bool areExplained
    )
    {
        var coachCard = new KitCoachCard
        {
            SkillKey = "fielding",
            Level = 1,
            LevelName = "Newbie",
            CoachPoints = 20,
        };
        Driver.Screen.RunGuarded(() => Game.Run(() => Game.OpenKit(new KitRewards { CoachCards = [coachCard] })));
        Driver.Wait(1);
        Driver.Press(Key.Escape);

        Game.Home.Patch(home => home.SecondsSinceMatchStart = secondsSinceMatchStart);
        Driver.Tap("Great!");
        Driver.Wait(1);

        Assert.Equal(areExplained, Driver.Shows("Let's use them to boost our players' skills."));
    }
}
