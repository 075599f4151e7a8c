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

    /// <summary>Saves the proposed six on the page for the five-over line-up.</summary>
    void SaveLineupOfSix()
    {
        Driver.See("Select 6 players");
        // the popup ignores taps while it opens
        Driver.Wait(.5);
        Driver.Tap("Save");
    }

    void OpenKit(KitRewards contents)
    {
        Driver.Screen.RunGuarded(() => Game.Run(() => Game.OpenKit(contents)));
        Driver.Settle();
    }

    void OpenKitWithCoachCard()
    {
        var coachCard = new KitCoachCard
        {
            SkillKey = "fielding",
            Level = 1,
            LevelName = "Newbie",
            CoachPoints = 20,
        };
        OpenKit(new() { CoachCards = [coachCard] });
    }

    /// <summary>Turns the cards of a kit one after another, until all its contents are shown.</summary>
    void RevealKit() =>
        Driver.WaitUntil(() =>
        {
            Driver.Press(Key.Space);
            return Driver.Shows("All yours!");
        });

    /// <summary>A new manager has a list of first steps. Two of them are to play a match, and to win one.</summary>
    [Fact]
    public void First_win_pays_the_rewards_of_two_first_steps()
    {
        const int PlayMatch = 1;
        const int WinMatch = 2;

        PlayUntil(MatchOutcome.Won);

        Assert.Equal([PlayMatch, WinMatch], Manager.Steps.Paid.Order());
    }

    /// <summary>The first goal is to score 60 runs in five-over matches. A single win brings more than that.</summary>
    [Fact]
    public void First_win_earns_points_for_the_days_kit()
    {
        PlayUntil(MatchOutcome.Won);
        OpenDailyGoals($"{Goals.FullKit} points to go");

        Driver.Tap(DailyGoals!.Match.CollectButton);

        Driver.See($"{Goals.FullKit - Goals.PointsOfMatchGoal} points to go");
        Assert.Equal(Goals.PointsOfMatchGoal, Manager.Goals.Points);
    }

    /// <summary>
    /// The club has no league match yet, so the goal to set a line-up asks for the six who play five-over matches.
    /// </summary>
    [Fact]
    public void Choosing_six_players_reaches_the_lineup_goal()
    {
        OpenDailyGoals();

        Driver.Tap(DailyGoals!.SetLineup);
        SaveLineupOfSix();

        Driver.WaitUntil(() => World.Goals.StateOf(Manager, Goals.Lineup) == Goals.Reached);
    }

    /// <summary>Each daily goal is worth some points, which fill a kit with rewards.</summary>
    [Fact]
    public void Kit_is_full_once_the_missing_points_are_collected()
    {
        int missingPoints = Goals.Lineup.Points;
        ChangeWorld(() =>
        {
            World.Managers.Edit(Manager).Goals.Points = Goals.FullKit - missingPoints;
            World.Actions.Record(Manager, Actions.SetLineup);
        });
        OpenDailyGoals($"{missingPoints} points to go");

        Driver.Tap($"+{missingPoints}");

        Driver.See("Full to the brim!");
    }

    /// <summary>The kit contains three coach cards, and with some luck a fourth.</summary>
    [Fact]
    public void Full_kit_gives_the_manager_coach_cards()
    {
        ChangeWorld(() => World.Managers.Edit(Manager).Goals.Points = Goals.FullKit);
        OpenDailyGoals("Full to the brim!");

        Driver.Tap("Open");
        Driver.Tap("Collect");
        RevealKit();

        Assert.InRange(World.CoachCards.CardsOf(Manager).Count, 3, 4);
    }

    /// <summary>The personal coach needs coach cards to improve the players.</summary>
    [Fact]
    public void First_coach_cards_lead_to_the_personal_coach()
    {
        OpenKitWithCoachCard();
        RevealKit();
        Driver.Tap("Great!");

        Driver.Tap("Let's Go!");

        Driver.See("Personal coach");
    }

    /// <summary>A new manager can open one power-up a day. It contains money or Glintcoins.</summary>
    [Fact]
    public void Opened_power_up_is_used_up_and_updates_the_balances_in_the_game()
    {
        Go(new ToPowerUps());

        Driver.Tap("Open one");
        Driver.See("You found");

        Assert.Equal(0, Game.Manager.PowerUpsLeft);
        var (moneyOnServer, glintcoinsOnServer) = (OwnClub.Money, Manager.Glintcoins);
        Assert.Equal(moneyOnServer, Game.Manager.Money);
        Assert.Equal(glintcoinsOnServer, Game.Manager.Glintcoins);
    }

    /// <summary>
    /// After their first match, new managers are taken to a league, unless they have already joined one.
    /// </summary>
    [Fact]
    public void Manager_already_in_a_league_is_guided_to_the_goal_just_reached()
    {
        ScoreSixtyRuns(); // reaches one of the daily goals
        // the manager is about to leave their first match
        Game.Preferences.TutorialProgress = 1;
        Game.Preferences.HasJoinedLeague = true;

        Driver.Screen.RunGuarded(() => Game.LeaveMatch(new ToHome(ShowQuest: true)));

        Driver.See("Daily goals");
    }

    /// <summary>Three hints explain how to collect a goal, how to open the kit, and where to find the next goal.</summary>
    [Fact]
    public void Last_hint_about_the_daily_goals_points_to_the_next_match()
    {
        const int LastHint = 3;
        Game.Preferences.SetInt("quest_step", LastHint);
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
        // all of the 60 runs that the goal asks for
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

    /// <summary>
    /// Choosing the six players for five-over matches is one of a new manager's first steps, which earn a reward.
    /// </summary>
    [Fact]
    public void Home_shows_the_lineup_of_six_as_a_completed_step()
    {
        const int LevelOfStep = 2;
        ChangeWorld(() => World.Reputations.Earn(Manager, Reputations.PointsOf(LevelOfStep), "Test"));
        // closes the celebration of the new level
        Driver.Tap("Great!");

        Driver.Screen.RunGuarded(() => Game.OpenPopup(new ToFiveOverLineup()));
        SaveLineupOfSix();

        // home celebrates the step, and the manager gets its reward
        Driver.See("Choose your six for five-over matches");
        Assert.NotEmpty(Manager.Steps.Paid);
    }

    /// <summary>
    /// The manager already owns the contents of a kit when it opens. If the game is closed before it has shown them, it
    /// does so when it starts again, even if it also has to guide a manager without a league to their first one.
    /// </summary>
    [Theory, InlineData(true), InlineData(false)]
    public void Kit_whose_opening_was_interrupted_is_shown_once_at_the_next_start(bool hasFoundLeague)
    {
        OpenKit(new() { Money = 12_000 });

        RestartOnHome(hasFoundLeague);
        Assert.NotNull(Game.FindDeep<KitOpeningView>());
        Driver.Press(Key.Escape);
        Driver.Tap("Great!");

        RestartOnHome(hasFoundLeague);
        Assert.Null(Game.FindDeep<KitOpeningView>());
    }

    void RestartOnHome(bool hasFoundLeague)
    {
        RestartGame();
        Game.Preferences.HasJoinedLeague = hasFoundLeague;
        Driver.WaitUntil(() => Game.Frame != null);
        // an interrupted kit would open by now
        Driver.Wait(2);
    }

    [Theory, InlineData(NoMatch, true), InlineData(30, false)]
    public void Coach_cards_are_explained_unless_the_club_is_playing_a_match(
        int secondsSinceMatchStart,
        bool areExplained
    )
    {
        OpenKitWithCoachCard();
        Driver.Press(Key.Escape);

        Game.Home.Patch(home => home.SecondsSinceMatchStart = secondsSinceMatchStart);
        Driver.Tap("Great!");
        Driver.Settle();

        Assert.Equal(areExplained, Driver.Shows("Let's use them to boost our players' skills."));
    }
}
