using Vantrel.Core;
using Vantrel.Look;

namespace Vantrel.Game.Tests;

public sealed class ChaseTests
{
    /// <summary>Plays on until the match has its winner.</summary>
    static Match End(Play play)
    {
        var match = play.Match().Match;
        play.Until(() => match.WinnerTeamId != 0);
        return match;
    }

    [Theory]
    [InlineData(true), InlineData(false)]
    public void A_new_manager_bats_his_own_balls_and_what_he_hits_counts(bool isFirst)
    {
        var play = new Play(new SampleChase(isFirst) { PlaysItself = true });
        play.Until(() => play.Screen.FindDeep<BattingView>() != null);
        play.Until(() => play.Match().Match.SecondInnings.TotalBalls == 3);
        int[] runs = [.. play.Match().Match.Events.Where(step => step is { Inning: 2 } && step.IsBall()).Select(ball => ball.Runs)];
        Assert.InRange(runs.Sum(), 4, 18);
        play.See($"{runs.Sum()}/0");
        var match = End(play);
        Assert.Equal(match.HomeTeamId, match.WinnerTeamId);
        Assert.Equal(match.SecondInnings.TotalRuns, match.SecondInnings.BattingScoreCard.Sum(batsman => batsman.RunsScored));
        play.See($"{match.SecondInnings.TotalRuns}/{match.SecondInnings.TotalWickets}");
    }

    [Fact]
    public void What_he_has_made_stands_at_the_over_in_which_he_made_it()
    {
        var play = new Play(new SampleChase(isFirst: false) { PlaysItself = true });
        play.Until(() => play.Screen.FindDeep<BattingView>() != null);
        play.Until(() => play.Match().Match.SecondInnings.TotalBalls == 7);
        var track = play.Screen.FindDeep<OverTrack>()!.OnScreen;
        Assert.Equal(["Over 1", "Over 11"],
            Reading.Of(play.Screen).Where(seen => seen.Says("Over ") && track.Contains(seen.Place)).Select(seen => seen.Text).Order());
    }

    [Fact]
    public void Who_does_not_want_to_bat_is_through_in_half_a_minute()
    {
        var play = new Play(new SampleChase(isFirst: true));
        play.Tap("Are you game?", "Let them bat");
        var match = play.Match().Match;
        double begun = play.Screen.Time.Real;
        foreach (int balls in new[] { 0, 30 })
        {
            play.Until(() => match.SecondInnings.TotalBalls == balls);
            play.Tap("Let them bat");
            play.Wait(.5);
            play.Tap(play.Screen.FindDeep<IconButton>(button => button.Name == "SkipToTurn")!);
            // the next bowler has come in by then, however fast the balls pass
            play.Until(() => match.SecondInnings.TotalBalls >= balls + 9);
            Assert.All(play.Screen.FindDeep<CreaseCards>()!.Children, card => Assert.Equal(default, card.Offset));
        }
        End(play);
        Assert.InRange(play.Screen.Time.Real - begun, 1, 30);
        Assert.Equal((48, 1), (match.SecondInnings.TotalBalls, match.SecondInnings.TotalWickets));
    }

    [Theory]
    [InlineData(.1), InlineData(.3)]
    public void A_press_too_many_on_what_comes_or_goes_is_not_for_what_lies_behind(double late)
    {
        var play = new Play(new SampleChase(isFirst: true));
        play.Tap("Are you game?", "Let them bat");
        play.Tap("Let them bat");
        play.Wait(.5);
        var skip = play.Screen.FindDeep<IconButton>(button => button.Name == "SkipToTurn")!;
        var place = new SKPoint(skip.OnScreen.MidX, skip.OnScreen.MidY);
        int skipped = 0;
        skip.Pressed += () => skipped++;
        play.Tap(place);
        play.Until(() => play.Screen.FindDeep<TakeControlPanel>() != null);
        play.Wait(late);
        play.Tap(place);
        play.Wait(.5);
        play.Tap(place);
        play.Wait(late);
        play.Tap(place);
        play.See("just as it arrives!");
        Assert.Equal(1, skipped);
    }

    [Fact]
    public void The_enter_key_takes_control_even_after_a_press_on_the_match()
    {
        var play = new Play(new SampleChase(isFirst: true));
        play.Tap("Are you game?", "Let them bat");
        play.Wait(.5);
        play.Tap(play.Screen.FindDeep<IconButton>(button => button.Name == "SkipToTurn")!);
        play.See("Take control");
        play.Wait(.5);
        play.Press(Key.Enter);
        play.See("just as it arrives!");
    }

    [Fact]
    public void Who_takes_control_of_a_match_that_he_has_paused_bats_at_once()
    {
        var play = new Play(new SampleChase(isFirst: true));
        play.Tap("Are you game?", "Take control");
        play.Tap(play.Screen.FindDeep<MatchButtons>()!.PauseButton);
        play.Tap("Take control");
        play.DontSee("Paused");
        play.See("just as it arrives!");
    }

    [Fact]
    public void While_the_opponent_s_innings_is_told_its_batsmen_are_on_the_ground()
    {
        var play = new Play(new SampleChase(isFirst: false));
        play.Until(() => play.Screen.FindDeep<OpponentInningsView>() != null);
        var ground = play.Screen.FindDeep<Ground>()!;
        var told = Batsman()!.Look.Shirt;
        play.Tap("Skip");
        play.Tap("Start the chase");
        play.Until(() => Batsman() is { } own && own.Look.Shirt != told);

        GroundPerson? Batsman() => ground.Persons.FirstOrDefault(person => person.Role == GroundRole.Batsman);
    }

    [Fact]
    public void The_back_key_asks_first_while_the_opponent_s_innings_is_told_too()
    {
        var play = new Play(new SampleChase(isFirst: false));
        play.Until(() => play.Screen.FindDeep<OpponentInningsView>() != null);
        play.Press(Key.Escape);
        play.See("You will forfeit the match");
        Assert.Equal(0, play.Screen.Time.Scale);
    }

    [Fact]
    public void A_ball_that_is_missed_brings_nothing_and_no_key_leads_out_of_his_first_match()
    {
        var play = new Play(new SampleChase(isFirst: true));
        play.Tap("Are you game?", "Take control");
        play.Tap("Take control");
        play.See("Too late");
        foreach (var key in new[] { Key.Left, Key.Right }) play.Press(key);
        Assert.False(play.Says("Wrong side"));
        play.Until(() => play.Match().Match.SecondInnings.TotalBalls == 1);
        Assert.Equal(0, play.Match().Match.SecondInnings.TotalRuns);
        play.See("just as it arrives!");
        // the gallery has a use of its own for the key
        Assert.True(play.Match().GoBack());
        play.See("Back button disabled during Tutorial");
    }

    [Fact]
    public void Who_has_only_pressed_too_early_is_not_told_that_he_was_late()
    {
        var play = new Play(new SampleChase(isFirst: true));
        play.Tap("Are you game?", "Take control");
        play.Tap("Take control");
        play.Until(() =>
        {
            play.Press(Key.Right);
            return play.Says("Wait for it");
        });
        play.See("Too early");
    }

    /// <summary>In a wide window, what he chooses for the match stands beside his own balls.</summary>
    /// <param name="widens">Only while he bats.</param>
    [Theory]
    [InlineData(false), InlineData(true)]
    public void The_arrow_keys_hit_the_ball_whatever_they_have_chosen_before(bool widens)
    {
        const float Wide = 778;
        var play = new Play(new SampleChase(isFirst: false));
        if (!widens) play.Screen.Margin = Wide;
        play.Until(() => play.Screen.FindDeep<OpponentInningsView>() != null);
        play.Tap("Skip");
        play.Tap("Start the chase", "Take control");
        play.Tap("Take control");
        play.Until(() => play.Screen.FindDeep<BattingView>() != null);
        play.Wait(1);
        play.Screen.Margin = Wide;
        play.Wait(0);
        play.See("Rotate strike");
        var levels = play.Screen.FindDeep<AggressionLevels>()!;
        var focus = play.Screen.Focus;
        focus.GoTo(levels.Of(levels.Level));
        play.Press(Key.Right);
        var (level, chosen) = (levels.Level, focus.Node);
        play.Until(() =>
        {
            if (focus.Node == null) play.Press(Key.Left);
            return play.Match().Match.SecondInnings.TotalRuns > 0;
        });
        Assert.Equal(level, levels.Level);
        play.Until(() => focus.Node == chosen);
    }
}
