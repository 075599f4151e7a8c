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

    /// <summary>The first daily goal is to score 60 runs. The manager scores more than that in the first win.</summary>
    [Fact]
    public void First_win_reaches_a_goal_that_earns_points_for_the_days_kit()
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
        SetKitPoints(Goals.FullKit - missingPoints);
        ReachLineupGoal();
        OpenDailyGoals($"{missingPoints} points to go");

        Driver.Tap($"+{missingPoints}");

        Driver.See("Full to the brim!");
    }

    void SetKitPoints(int points) => ChangeWorld(() => World.Managers.Edit(Manager).Goals.Points = points);

    void ReachLineupGoal() => ChangeWorld(() => World.Actions.Record(Manager, Actions.SetLineup));

    /// <summary>The first press collects both goals, but the server takes some time to answer.</summary>
    [Fact]
    public void Kit_is_only_opened_once_if_the_manager_presses_two_goals()
    {
        ScoreSixtyRuns();
        ReachLineupGoal();
        OpenDailyGoals();

        Driver.MaxPendingSeconds = 10; // the game's time goes on while it waits for the answer
        lock (World.Gate) // the server can't answer while its world is locked
        {
            Driver.Tap(DailyGoals!.Match.CollectButton);
            Driver.Tap(DailyGoals!.SetLineup);
        }
        Driver.MaxPendingSeconds = 0;

        Driver.WaitUntil(() => Game.FindDeep<KitOpeningView>() != null);
        Driver.Settle();
        Assert.False(Driver.Shows("The kit isn't full yet."));
    }

    /// <summary>The kit contains three coach cards, and with some luck a fourth.</summary>
    [Fact]
    public void Full_kit_gives_the_manager_coach_cards()
    {
        SetKitPoints(Goals.FullKit);
        OpenDailyGoals("Full to the brim!");

        Driver.Tap("Open");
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

    /// <summary>Managers who aren't in a league yet are taken to one instead.</summary>
    [Fact]
    public void First_match_leads_a_manager_with_a_league_to_the_goal_just_reached()
    {
        Game.Preferences.HasJoinedLeague = true;
        ScoreSixtyRuns(); // one of the daily goals

        LeaveFirstMatch();

        Driver.See("Daily goals");
    }

    void LeaveFirstMatch()
    {
        const int BeforeFirstMatch = 1;
        Game.Preferences.TutorialProgress = BeforeFirstMatch;
        Driver.Screen.RunGuarded(() => Game.LeaveMatch(new ToHome(ShowQuest: true)));
    }

    /// <summary>A pointing hand leads new managers to their next goal, which they reach in a match.</summary>
    [Fact]
    public void Hand_points_from_the_daily_goals_to_the_button_for_the_next_match()
    {
        OpenDailyGoalsWithHand();

        Driver.Tap(DailyGoals!.Match.GoButton); // leads to the home page

        Driver.WaitUntil(() => IsPointingAt(Game.FindDeep<FiveOverPanel>()!.PlayButton));
    }

    /// <summary>Opens the daily goals for a new manager, and waits until the hand points to the next goal.</summary>
    void OpenDailyGoalsWithHand()
    {
        SkipToLastHint();
        Go(new ToDailyGoals(IsFromTutorial: true));
        Driver.WaitUntil(() => Hand is { IsPointing: true });
    }

    /// <summary>
    /// Stores, as the game does, that the manager has already seen how to collect a goal and how to open the kit.
    /// </summary>
    void SkipToLastHint() => Game.Preferences.SetInt("quest_step", 3);

    bool IsPointingAt(Node target) => Hand is { IsPointing: true } hand && hand.Target == target;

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
    public void Locked_daily_goal_shows_the_level_that_unlocks_it()
    {
        OpenDailyGoals();

        Driver.Tap(DailyGoals!.Gym);

        Driver.See("Gym unlocks at Manager Level 3!");
    }

    /// <summary>The players of a new club are so fit that the gym's goal would already be reached.</summary>
    [Fact]
    public void Locked_daily_goal_pays_nothing()
    {
        Assert.True(World.Goals.IsSquadFit(Manager));

        var refusal = Assert.Throws<Refusal>(() => World.Goals.Collect(Manager, Goals.Gym.Type));

        Assert.Equal("Unlocked at level 3!", refusal.Message);
    }

    /// <summary>
    /// Choosing the six players for five-over matches is one of a new manager's first steps, which earn a reward.
    /// </summary>
    [Fact]
    public void Home_shows_the_lineup_of_six_as_a_completed_step()
    {
        const int ChooseSix = 4;
        ReachLevel(2); // unlocks this step

        OpenLineupOfSix();
        SaveLineupOfSix();

        Driver.See("Choose your six for five-over matches");
        Assert.Equal([ChooseSix], Manager.Steps.Paid);
    }

    /// <summary>Reaches a manager level, and closes the popup that celebrates it.</summary>
    void ReachLevel(int level)
    {
        ChangeWorld(() => World.Reputations.Earn(Manager, Reputations.PointsOf(level), "Test"));
        Driver.Tap("Great!");
    }

    void OpenLineupOfSix() => Driver.Screen.RunGuarded(() => Game.OpenPopup(new ToFiveOverLineup()));

    /// <summary>The game may be closed before it has shown what a kit contains.</summary>
    [Theory]
    [InlineData(true)]
    [InlineData(false)] // the game also guides the manager to a league
    public void Kit_whose_opening_was_interrupted_is_shown_once_at_the_next_start(bool hasFoundLeague)
    {
        OpenKit(new() { Money = 12_000 });

        RestartOnHome(hasFoundLeague);
        Assert.NotNull(Game.FindDeep<KitOpeningView>());
        CloseKit();

        RestartOnHome(hasFoundLeague);
        Assert.Null(Game.FindDeep<KitOpeningView>());
    }

    /// <summary>A link can lead away from the page on which the manager has opened a kit.</summary>
    [Fact]
    public void Music_returns_and_kit_counts_as_seen_if_the_page_is_left_before_the_kit_is_closed()
    {
        Go(new ToSquad());
        var page = Game.Page!;
        Driver.Screen.RunGuarded(() => page.Run(() => Game.OpenKit(new KitRewards { Money = 12_000 })));
        Driver.Settle();

        Go(new ToHome());
        Driver.WaitUntil(() => page.RootView.IsDestroyed);
        CloseKit();
        Driver.WaitUntil(() => Game.FindDeep<KitOpeningView>() == null);

        Assert.Equal(Sounds.PagesMusic, Game.Audio.Sound.Music.CurrentSound);
        RestartOnHome(hasFoundLeague: true);
        Assert.Null(Game.FindDeep<KitOpeningView>());
    }

    void CloseKit()
    {
        Driver.Press(Key.Escape);
        Driver.Tap("Great!");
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
