using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>Tests the rewards of a new manager's first day, from the first win to the day's kit.</summary>
public sealed class FirstDayTests : MatchEndTests
{
    [Fact]
    public void New_manager_can_fill_and_open_a_kit_on_the_first_day()
    {
        Play.See("Play now");
        // the manager has been guided to home and to the goals before
        foreach (string shown in new[] { "ftue_reached_dashboard", "ftue_reached_quests" }) Game.Preferences.SetInt(shown, 1);
        Open(MatchOutcome.Won);
        Play.Tap("Collect all");
        Play.See("Play More");

        // the first steps are celebrated once no other celebration is open
        Play.Until(() =>
        {
            if (Game.IsCelebrating) Play.Press(Key.Enter);
            else if (Game.FindDeep<MatchSummaryView>() is { } summary) Play.Tap(summary.HomeButton);
            // the manager is led to the goals that the match has completed
            else if (Game.FindDeep<DailyQuestView>() != null) Play.Press(Key.Escape);
            return Manager.Steps.Paid.Count > 0 && !World.PopupQueue.Any() && !Game.IsCelebrating;
        });
        Go(new ToDailyQuest());
        Play.See($"{Goals.FullKit} more points fill it");
        Play.Wait(.6);
        Play.Tap(Game.FindDeep<DailyQuestView>()!.Match.CollectButton);
        Play.Until(() => Manager.Goals.Points == Goals.PointsOfMatchGoal);
        Play.Tap(Game.FindDeep<DailyQuestView>()!.SetLineup);
        // without a league match, the line-up of six for short matches counts for this goal
        Play.See("Select 6 players");
        Play.Wait(.5);
        Play.Tap("Save");
        Play.Until(() => World.Deeds.Today(Manager).Of(Deeds.SetLineup) > 0);
        Go(new ToDailyQuest());
        Play.See("Well played!");
        Play.Wait(.6);
        Play.Tap("+20");
        Play.See("Full to the brim!");
        Play.Tap("Open");
        Play.Tap("Collect");

        // reveals one card after the other
        Play.Until(() =>
        {
            Play.Press(Key.Space);
            return Play.Says("All yours!");
        });
        int cards = World.CoachCards.Of(Manager).Count;
        Assert.InRange(cards, 3, 4);
        Play.Tap("Great!");
        Play.Tap("Let's Go!");
        Play.See("Personal coach");

        // the day's power-up
        Go(new ToPowerUps());
        Play.Tap("Open one");
        Play.See("You have found");
        var club = Own;
        Assert.Equal((0, club.Money, (double)Manager.Glintcoins), (Game.Manager.PowerupsLeft, Game.Manager.CurrentBalance, Game.Manager.Credits));
    }

    [Fact]
    public void Manager_already_in_a_league_is_guided_to_the_goal_just_reached()
    {
        Play.See("Play now");
        Change(() => World.Deeds.Note(Manager, Vantrel.Server.Deeds.Run, 60));
        (Game.Preferences.FirstSteps, Game.Preferences.HasFoundLeague) = (1, true);
        Play.Screen.Guarded(() => Game.LeaveMatch(new ToHome(ShowQuest: true)));
        Play.See("Daily goals");
    }

    [Fact]
    public void Guide_points_to_the_next_match_after_the_first_kit()
    {
        Play.See("Play now");
        Game.Preferences.SetInt("quest_step", 3);
        Go(new ToDailyQuest(IsFromFtue: true));
        Play.See("more points fill it");
        Play.Until(() => Game.PopupCanvas.FindDeep<HandPointer>() is { Points: true });
        Play.Tap(Game.FindDeep<DailyQuestView>()!.Match.GoButton);
        var there = Game.FindDeep<DailyGoals>()!.PlayNow;
        Play.Until(() => Game.PopupCanvas.FindDeep<HandPointer>() is { Points: true } hand && hand.Target == there);
    }

    [Fact]
    public void Home_removes_a_goal_once_its_reward_is_collected()
    {
        Change(() => World.Deeds.Note(Manager, Vantrel.Server.Deeds.Run, 60));
        Go(new ToHome());
        Play.See("60/60");
        Go(new ToDailyQuest());
        Play.See("more points fill it");
        Play.Wait(.6);
        Play.Tap(Game.FindDeep<DailyQuestView>()!.Match.CollectButton);
        Play.See("Well played!");
        Play.Press(Key.Escape);
        Play.Until(() => Game.FindDeep<DailyQuestView>() == null);
        Play.DontSee("60/60");
    }

    [Fact]
    public void Locked_daily_goal_shows_its_level_and_pays_nothing()
    {
        Play.See("Play now");
        Assert.True(World.Goals.IsFit(Manager));
        Go(new ToDailyQuest());
        Play.See("more points fill it");
        Play.Wait(.6);
        Play.Tap(Game.FindDeep<DailyQuestView>()!.Gym);
        Play.See("Gym unlocks at Manager Level 3!");
        Assert.Equal("Unlocked at level 3!", Assert.Throws<Refusal>(() => World.Goals.Collect(Manager, Goals.Gym.Type)).Message);
    }

    [Fact]
    public void Home_shows_the_lineup_of_six_as_a_completed_step()
    {
        Play.See("Play now");
        Change(() => World.Reputations.Earn(Manager, Reputations.PointsOf(2), "Test"));
        Play.Tap("Great!");
        Play.Screen.Guarded(() => Game.Open(new ToF5Lineup()));
        Play.See("Select 6 players");
        Play.Wait(.5);
        Play.Tap("Save");
        Play.See("Choose your six for five-over matches");
        Assert.NotEmpty(Manager.Steps.Paid);
    }

    [Theory, InlineData(true), InlineData(false)]
    public void Kit_whose_opening_was_interrupted_is_shown_at_the_next_start(bool hasFoundLeague)
    {
        Play.See("Play now");
        Play.Screen.Guarded(() => Game.Run(() => Game.OpenKit(new ChestRewardsData { Finance = 12_000 })));
        Play.Wait(1);
        for (int start = 0; start < 2; start++)
        {
            OpenGame();
            Game.Preferences.HasFoundLeague = hasFoundLeague;
            Play.Until(() => Game.Frame != null);
            Play.Wait(2);
            Assert.Equal(start == 0, Game.FindDeep<KitOpeningView>() != null);
            if (start > 0) return;
            Play.Press(Key.Escape);
            Play.Tap("Great!");
        }
    }

    [Theory, InlineData(-1), InlineData(30)]
    public void Coach_cards_are_explained_unless_the_club_is_playing_a_match(int matchOnFor)
    {
        Play.See("Play now");
        var card = new ChestPcCardData { SkillType = "fielding", Level = 1, LevelName = "Newbie", CoachPoints = 20 };
        Play.Screen.Guarded(() => Game.Run(() => Game.OpenKit(new ChestRewardsData { PccRewards = [card] })));
        Play.Wait(1);
        Play.Press(Key.Escape);
        Game.Home.Patch(home => home.MatchOnFor = matchOnFor);
        Play.Tap("Great!");
        Play.Wait(1);
        Assert.Equal(matchOnFor < 0, Play.Says("Let's use them to boost our players' skills."));
    }
}
