using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>What a new manager gets on his first day, from his first win to the day's kit.</summary>
public sealed class FirstDayTests : MatchEndTests
{
    [Fact]
    public void A_first_day_ends_with_a_kit_and_all_that_was_won_is_in_the_club()
    {
        Play.See("Play now");
        // he knows the ways
        foreach (string shown in new[] { "ftue_reached_dashboard", "ftue_reached_quests" }) Game.Preferences.SetInt(shown, 1);
        Open(MatchOutcome.Won);
        Play.Tap("Collect all");
        Play.See("Play More");

        // his first steps are celebrated as soon as nothing else is
        Play.Until(() =>
        {
            if (Game.IsCelebrating) Play.Press(Key.Enter);
            else if (Game.FindDeep<MatchSummaryView>() is { } summary) Play.Tap(summary.HomeButton);
            // he is led to what the match has reached
            else if (Game.FindDeep<DailyQuestView>() != null) Play.Press(Key.Escape);
            return Manager.Steps.Paid.Count > 0 && !World.PopupQueue.Any() && !Game.IsCelebrating;
        });
        Go(new ToDailyQuest());
        Play.See($"{Goals.FullKit} more points fill it");
        Play.Wait(.6);
        Play.Tap(Game.FindDeep<DailyQuestView>()!.Match.CollectButton);
        Play.Until(() => Manager.Goals.Points == Goals.PointsOfMatchGoal);
        Play.Tap(Game.FindDeep<DailyQuestView>()!.SetLineup);
        // he has no league match yet: his six count as well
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

        // card after card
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
    public void Who_has_joined_a_league_before_his_first_match_is_led_to_the_goal_that_it_has_reached()
    {
        Play.See("Play now");
        Change(() => World.Deeds.Note(Manager, Vantrel.Server.Deeds.Run, 60));
        (Game.Preferences.FirstSteps, Game.Preferences.HasFoundLeague) = (1, true);
        Play.Screen.Guarded(() => Game.LeaveMatch(new ToHome(ShowQuest: true)));
        Play.See("Daily goals");
    }

    [Fact]
    public void After_his_first_kit_he_is_led_to_the_match_that_fills_the_next()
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
    public void What_is_collected_among_the_goals_does_not_wait_at_home_any_more()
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
    public void A_goal_that_opens_later_says_when_and_pays_nothing()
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
    public void Who_chooses_his_six_over_home_sees_there_that_it_is_done()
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
    public void A_kit_whose_opening_was_cut_off_is_seen_at_the_next_start(bool hasFoundLeague)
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
    public void Coach_cards_are_explained_but_not_while_his_club_plays(int matchOnFor)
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
