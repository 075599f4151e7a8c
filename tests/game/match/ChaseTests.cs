using Vantrel.Core;
using Vantrel.Look;

namespace Vantrel.Game.Tests;

public sealed class ChaseTests
{
    /// <summary>Plays on until the match has a winner.</summary>
    static Match End(ScreenDriver driver)
    {
        var match = driver.Match().Match;
        driver.WaitUntil(() => match.WinnerTeamId != 0);
        return match;
    }

    [Theory]
    [InlineData(true), InlineData(false)]
    public void Runs_from_the_managers_own_balls_count_in_the_chase(bool isFirst)
    {
        var driver = new ScreenDriver(new ChaseScreen(isFirst) { IsAutomatic = true });
        driver.WaitUntil(() => driver.Screen.FindDeep<BattingView>() != null);
        driver.WaitUntil(() => driver.Match().Match.SecondInnings.TotalBalls == 3);
        int[] runs =
        [
            .. driver
                .Match()
                .Match.Events.Where(step => step is { InningsNumber: 2 } && step.IsBall())
                .Select(ball => ball.Runs),
        ];
        Assert.InRange(runs.Sum(), 4, 18);
        driver.See($"{runs.Sum()}/0");
        var match = End(driver);
        Assert.Equal(match.HomeTeamId, match.WinnerTeamId);
        Assert.Equal(
            match.SecondInnings.TotalRuns,
            match.SecondInnings.BattingScoreCard.Sum(batsman => batsman.RunsScored)
        );
        driver.See($"{match.SecondInnings.TotalRuns}/{match.SecondInnings.TotalWickets}");
    }

    [Fact]
    public void Over_track_marks_only_the_overs_that_the_manager_bats()
    {
        var driver = new ScreenDriver(new ChaseScreen(isFirst: false) { IsAutomatic = true });
        driver.WaitUntil(() => driver.Screen.FindDeep<BattingView>() != null);
        driver.WaitUntil(() => driver.Match().Match.SecondInnings.TotalBalls == 7);
        var track = driver.Screen.FindDeep<OverTimeline>()!.ScreenArea;
        Assert.Equal(
            ["Over 1", "Over 11"],
            ScreenText
                .ReadAll(driver.Screen)
                .Where(seen => seen.Contains("Over ") && track.Contains(seen.Area))
                .Select(seen => seen.Text)
                .Order()
        );
    }

    [Fact]
    public void Chase_ends_within_thirty_seconds_if_the_manager_skips_batting()
    {
        var driver = new ScreenDriver(new ChaseScreen(isFirst: true));
        driver.Tap("Are you game?", "Let them bat");
        var match = driver.Match().Match;
        double startedAt = driver.Screen.Time.Real;
        foreach (int balls in new[] { 0, 30 })
        {
            driver.WaitUntil(() => match.SecondInnings.TotalBalls == balls);
            driver.Tap("Let them bat");
            driver.Wait(.5);
            driver.Tap(driver.Screen.FindDeep<IconButton>(button => button.Name == "SkipToTurn")!);
            // nine balls later, another bowler has taken over: his card must have reached its place, however fast the
            // balls are shown
            driver.WaitUntil(() => match.SecondInnings.TotalBalls >= balls + 9);
            Assert.All(driver.Screen.FindDeep<CreaseCards>()!.Children, card => Assert.Equal(default, card.Offset));
        }
        End(driver);
        Assert.InRange(driver.Screen.Time.Real - startedAt, 1, 30);
        Assert.Equal((48, 1), (match.SecondInnings.TotalBalls, match.SecondInnings.TotalWickets));
    }

    [Theory]
    [InlineData(.1), InlineData(.3)]
    public void Taps_while_a_panel_opens_or_closes_do_not_reach_buttons_below(double delay)
    {
        var driver = new ScreenDriver(new ChaseScreen(isFirst: true));
        driver.Tap("Are you game?", "Let them bat");
        driver.Tap("Let them bat");
        driver.Wait(.5);
        var skip = driver.Screen.FindDeep<IconButton>(button => button.Name == "SkipToTurn")!;
        var place = new SKPoint(skip.ScreenArea.MidX, skip.ScreenArea.MidY);
        int skipped = 0;
        skip.Pressed += () => skipped++;
        driver.Tap(place);
        driver.WaitUntil(() => driver.Screen.FindDeep<TakeControlPanel>() != null);
        driver.Wait(delay);
        driver.Tap(place);
        driver.Wait(.5);
        driver.Tap(place);
        driver.Wait(delay);
        driver.Tap(place);
        driver.See("just as it arrives!");
        Assert.Equal(1, skipped);
    }

    [Fact]
    public void The_enter_key_takes_control_even_after_a_press_on_the_match()
    {
        var driver = new ScreenDriver(new ChaseScreen(isFirst: true));
        driver.Tap("Are you game?", "Let them bat");
        driver.Wait(.5);
        driver.Tap(driver.Screen.FindDeep<IconButton>(button => button.Name == "SkipToTurn")!);
        driver.See("Take control");
        driver.Wait(.5);
        driver.Press(Key.Enter);
        driver.See("just as it arrives!");
    }

    [Fact]
    public void Taking_control_resumes_a_paused_match()
    {
        var driver = new ScreenDriver(new ChaseScreen(isFirst: true));
        driver.Tap("Are you game?", "Take control");
        driver.Tap(driver.Screen.FindDeep<MatchButtons>()!.PauseButton);
        driver.Tap("Take control");
        driver.DontSee("Paused");
        driver.See("just as it arrives!");
    }

    [Fact]
    public void Opponents_batsmen_are_on_the_ground_while_their_innings_is_shown()
    {
        var driver = new ScreenDriver(new ChaseScreen(isFirst: false));
        driver.WaitUntil(() => driver.Screen.FindDeep<OpponentInningsView>() != null);
        var ground = driver.Screen.FindDeep<Ground>()!;
        var opponentShirt = Batsman()!.Appearance.Shirt;
        driver.Tap("Skip");
        driver.Tap("Start the chase");
        driver.WaitUntil(() => Batsman() is { } own && own.Appearance.Shirt != opponentShirt);

        GroundPerson? Batsman() => ground.Persons.FirstOrDefault(person => person.Role == GroundRole.Batsman);
    }

    [Fact]
    public void Back_key_asks_before_forfeiting_while_the_opponents_innings_is_shown()
    {
        var driver = new ScreenDriver(new ChaseScreen(isFirst: false));
        driver.WaitUntil(() => driver.Screen.FindDeep<OpponentInningsView>() != null);
        driver.Press(Key.Escape);
        driver.See("You will forfeit the match");
        Assert.Equal(0, driver.Screen.Time.Scale);
    }

    [Fact]
    public void Missed_ball_scores_nothing_and_back_key_is_disabled_in_the_tutorial()
    {
        var driver = new ScreenDriver(new ChaseScreen(isFirst: true));
        driver.Tap("Are you game?", "Take control");
        driver.Tap("Take control");
        driver.See("Too late");
        foreach (var key in new[] { Key.Left, Key.Right })
            driver.Press(key);
        Assert.False(driver.Shows("Wrong side"));
        driver.WaitUntil(() => driver.Match().Match.SecondInnings.TotalBalls == 1);
        Assert.Equal(0, driver.Match().Match.SecondInnings.TotalRuns);
        driver.See("just as it arrives!");
        // the Escape key would leave the sample page, so the test calls the match directly
        Assert.True(driver.Match().OnBack());
        driver.See("The back button is disabled during the tutorial");
    }

    [Fact]
    public void Pressing_too_early_is_not_reported_as_too_late()
    {
        var driver = new ScreenDriver(new ChaseScreen(isFirst: true));
        driver.Tap("Are you game?", "Take control");
        driver.Tap("Take control");
        driver.WaitUntil(() =>
        {
            driver.Press(Key.Right);
            return driver.Shows("Wait for it");
        });
        driver.See("Too early");
    }

    /// <summary>
    /// In a wide window, the aggression levels stay visible while the manager bats. They mustn't keep the focus, and
    /// with it the arrow keys.
    /// </summary>
    /// <param name="widens">Whether the window becomes wide only while the manager bats.</param>
    [Theory]
    [InlineData(false), InlineData(true)]
    public void Arrow_keys_hit_the_ball_even_after_changing_the_aggression_level(bool widens)
    {
        const float Wide = 778;
        var driver = new ScreenDriver(new ChaseScreen(isFirst: false));
        if (!widens)
            driver.Screen.SideMargin = Wide;
        driver.WaitUntil(() => driver.Screen.FindDeep<OpponentInningsView>() != null);
        driver.Tap("Skip");
        driver.Tap("Start the chase", "Take control");
        driver.Tap("Take control");
        driver.WaitUntil(() => driver.Screen.FindDeep<BattingView>() != null);
        driver.Wait(1);
        driver.Screen.SideMargin = Wide;
        driver.Wait(0);
        driver.See("Rotate strike");
        var levels = driver.Screen.FindDeep<AggressionSelector>()!;
        var focus = driver.Screen.Focus;
        focus.MoveTo(levels.GetButton(levels.Level));
        driver.Press(Key.Right);
        int level = levels.Level;
        var chosen = focus.Node;
        driver.WaitUntil(() =>
        {
            if (focus.Node == null)
                driver.Press(Key.Left);
            return driver.Match().Match.SecondInnings.TotalRuns > 0;
        });
        Assert.Equal(level, levels.Level);
        driver.WaitUntil(() => focus.Node == chosen);
    }
}
