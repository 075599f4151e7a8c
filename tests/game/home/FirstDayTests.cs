using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>Tests the rewards of a new manager's first day, from the first win to the day's kit.</summary>
public sealed class FirstDayTests : MatchEndTests
{
    [Fact]
    public void New_manager_can_fill_and_open_a_kit_on_the_first_day()
    {
        Driver.See("Play now");
        // the tutorial's hints on the home page and the daily goals have already been given
        foreach (string key in new[] { "ftue_reached_dashboard", "ftue_reached_quests" })
            Game.Preferences.SetInt(key, 1);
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
            else if (Game.FindDeep<DailyGoalsView>() != null)
                Driver.Press(Key.Escape);
            return Manager.Steps.Paid.Count > 0 && !World.PopupQueue.Any() && !Game.IsCelebrating;
        });
        Go(new ToDailyGoals());
        Driver.See($"{Goals.FullKit} points to go");
        Driver.Wait(.6);
        Driver.Tap(Game.FindDeep<DailyGoalsView>()!.Match.CollectButton);
        Driver.WaitUntil(() => Manager.Goals.Points == Goals.PointsOfMatchGoal);
        Driver.Tap(Game.FindDeep<DailyGoalsView>()!.SetLineup);
        // the club has no league match yet, so the goal asks for the six who play short matches
        Driver.See("Select 6 players");
        Driver.Wait(.5);
        Driver.Tap("Save");
        Driver.WaitUntil(() => World.Actions.Today(Manager).CountOf(Actions.SetLineup) > 0);
        Go(new ToDailyGoals());
        Driver.See("Well played!");
        Driver.Wait(.6);
        Driver.Tap("+20");
        Driver.See("Full to the brim!");
        Driver.Tap("Open");
        Driver.Tap("Collect");

        // reveals one card after another
        Driver.WaitUntil(() =>
        {
            Driver.Press(Key.Space);
            return Driver.Shows("All yours!");
        });
        int cards = World.CoachCards.CardsOf(Manager).Count;
        Assert.InRange(cards, 3, 4);
        Driver.Tap("Great!");
        Driver.Tap("Let's Go!");
        Driver.See("Personal coach");

        // the manager can also open one free power-up each day
        Go(new ToPowerUps());
        Driver.Tap("Open one");
        Driver.See("You found");
        var club = OwnClub;
        Assert.Equal(
            (0, club.Money, (double)Manager.Glintcoins),
            (Game.Manager.PowerUpsLeft, Game.Manager.Money, Game.Manager.Glintcoins)
        );
    }

    [Fact]
    public void Manager_already_in_a_league_is_guided_to_the_goal_just_reached()
    {
        Driver.See("Play now");
        ChangeWorld(() => World.Actions.Record(Manager, Vantrel.Server.Actions.Run, 60));
        Game.Preferences.TutorialProgress = 1;
        Game.Preferences.HasJoinedLeague = true;
        Driver.Screen.RunGuarded(() => Game.LeaveMatch(new ToHome(ShowQuest: true)));
        Driver.See("Daily goals");
    }

    [Fact]
    public void Guide_points_to_the_next_match_after_the_first_kit()
    {
        Driver.See("Play now");
        Game.Preferences.SetInt("quest_step", 3);
        Go(new ToDailyGoals(IsFromTutorial: true));
        Driver.See("points to go");
        Driver.WaitUntil(() => Game.PopupLayer.FindDeep<HandPointer>() is { IsPointing: true });
        Driver.Tap(Game.FindDeep<DailyGoalsView>()!.Match.GoButton);
        var playButton = Game.FindDeep<FiveOverPanel>()!.PlayButton;
        Driver.WaitUntil(() =>
            Game.PopupLayer.FindDeep<HandPointer>() is { IsPointing: true } hand && hand.Target == playButton
        );
    }

    [Fact]
    public void Home_removes_a_goal_once_its_reward_is_collected()
    {
        ChangeWorld(() => World.Actions.Record(Manager, Vantrel.Server.Actions.Run, 60));
        Go(new ToHome());
        Driver.See("60/60");
        Go(new ToDailyGoals());
        Driver.See("points to go");
        Driver.Wait(.6);
        Driver.Tap(Game.FindDeep<DailyGoalsView>()!.Match.CollectButton);
        Driver.See("Well played!");
        Driver.Press(Key.Escape);
        Driver.WaitUntil(() => Game.FindDeep<DailyGoalsView>() == null);
        Driver.DontSee("60/60");
    }

    [Fact]
    public void Locked_daily_goal_shows_its_level_and_pays_nothing()
    {
        Driver.See("Play now");
        Assert.True(World.Goals.IsSquadFit(Manager));
        Go(new ToDailyGoals());
        Driver.See("points to go");
        Driver.Wait(.6);
        Driver.Tap(Game.FindDeep<DailyGoalsView>()!.Gym);
        Driver.See("Gym unlocks at Manager Level 3!");
        Assert.Equal(
            "Unlocked at level 3!",
            Assert.Throws<Refusal>(() => World.Goals.Collect(Manager, Goals.Gym.Type)).Message
        );
    }

    [Fact]
    public void Home_shows_the_lineup_of_six_as_a_completed_step()
    {
        Driver.See("Play now");
        ChangeWorld(() => World.Reputations.Earn(Manager, Reputations.PointsOf(2), "Test"));
        Driver.Tap("Great!");
        Driver.Screen.RunGuarded(() => Game.OpenPopup(new ToFiveOverLineup()));
        Driver.See("Select 6 players");
        Driver.Wait(.5);
        Driver.Tap("Save");
        Driver.See("Choose your six for five-over matches");
        Assert.NotEmpty(Manager.Steps.Paid);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void Kit_whose_opening_was_interrupted_is_shown_at_the_next_start(bool hasFoundLeague)
    {
        Driver.See("Play now");
        Driver.Screen.RunGuarded(() => Game.Run(() => Game.OpenKit(new KitRewards { Money = 12_000 })));
        Driver.Wait(1);
        for (int start = 0; start < 2; start++)
        {
            OpenGame();
            Game.Preferences.HasJoinedLeague = hasFoundLeague;
            Driver.WaitUntil(() => Game.Frame != null);
            Driver.Wait(2);
            Assert.Equal(start == 0, Game.FindDeep<KitOpeningView>() != null);
            if (start > 0)
                return;
            Driver.Press(Key.Escape);
            Driver.Tap("Great!");
        }
    }

    [Theory, InlineData(-1), InlineData(30)]
    public void Coach_cards_are_explained_unless_the_club_is_playing_a_match(int matchOnFor)
    {
        Driver.See("Play now");
        var card = new KitCoachCard
        {
            SkillKey = "fielding",
            Level = 1,
            LevelName = "Newbie",
            CoachPoints = 20,
        };
        Driver.Screen.RunGuarded(() => Game.Run(() => Game.OpenKit(new KitRewards { CoachCards = [card] })));
        Driver.Wait(1);
        Driver.Press(Key.Escape);
        Game.Home.Patch(home => home.SecondsSinceMatchStart = matchOnFor);
        Driver.Tap("Great!");
        Driver.Wait(1);
        Assert.Equal(matchOnFor < 0, Driver.Shows("Let's use them to boost our players' skills."));
    }
}
