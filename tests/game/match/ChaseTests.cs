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
    public void Runs_from_the_managers_own_balls_count_in_the_chase(bool isFirst)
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
    public void Over_track_marks_only_the_overs_that_the_manager_bats()
    {
        var play = new Play(new SampleChase(isFirst: false) { PlaysItself = true });
        play.Until(() => play.Screen.FindDeep<BattingView>() != null);
        play.Until(() => play.Match().Match.SecondInnings.TotalBalls == 7);
        var track = play.Screen.FindDeep<OverTrack>()!.OnScreen;
        Assert.Equal(["Over 1", "Over 11"],
            Reading.Of(play.Screen).Where(seen => seen.Says("Over ") && track.Contains(seen.Place)).Select(seen => seen.Text).Order());
    }

    [Fact]
    public void Chase_ends_within_thirty_seconds_if_the_manager_skips_batting()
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
            // by then the next bowler's card has slid in, however fast the balls pass
            play.Until(() => match.SecondInnings.TotalBalls >= balls + 9);
            Assert.All(play.Screen.FindDeep<CreaseCards>()!.Children, card => Assert.Equal(default, card.Offset));
        }
        End(play);
        Assert.InRange(play.Screen.Time.Real - begun, 1, 30);
        Assert.Equal((48, 1), (match.SecondInnings.TotalBalls, match.SecondInnings.TotalWickets));
    }

    [Theory]
    [InlineData(.1), InlineData(.3)]
    public void Taps_while_a_panel_opens_or_closes_dont_reach_buttons_below(double late)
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
    public void Taking_control_resumes_a_paused_match()
    {
        var play = new Play(new SampleChase(isFirst: true));
        play.Tap("Are you game?", "Take control");
        play.Tap(play.Screen.FindDeep<MatchButtons>()!.PauseButton);
        play.Tap("Take control");
        play.DontSee("Paused");
        play.See("just as it arrives!");
    }

    [Fact]
    public void Opponents_batsmen_are_on_the_ground_while_their_innings_is_shown()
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
    public void Back_key_asks_before_forfeiting_while_the_opponents_innings_is_shown()
    {
        var play = new Play(new SampleChase(isFirst: false));
        play.Until(() => play.Screen.FindDeep<OpponentInningsView>() != null);
        play.Press(Key.Escape);
        play.See("You will forfeit the match");
        Assert.Equal(0, play.Screen.Time.Scale);
    }

    [Fact]
    public void Missed_ball_scores_nothing_and_back_key_is_disabled_in_the_tutorial()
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
        // the Escape key would leave the sample, so the match is called directly
        Assert.True(play.Match().GoBack());
        play.See("Back button disabled during Tutorial");
    }

    [Fact]
    public void Pressing_too_early_is_not_reported_as_too_late()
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

    /// <summary>In a wide window, the aggression levels are visible beside the balls that the manager bats.</summary>
    /// <param name="widens">Whether the window becomes wide only while the manager bats.</param>
    [Theory]
    [InlineData(false), InlineData(true)]
    public void Arrow_keys_hit_the_ball_even_after_changing_the_aggression_level(bool widens)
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
