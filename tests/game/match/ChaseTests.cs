using Vantrel.Core;
using Vantrel.Look;

namespace Vantrel.Game.Tests;

/// <summary>
/// Tests a new manager's first two matches, in which the manager chases a score, and hits some of the balls with the
/// arrow keys. In the very first match, the manager can also let the batsmen play by themselves.
/// </summary>
public sealed class ChaseTests
{
    /// <summary>The space beside the page in a wide window.</summary>
    const float WideMargin = 778;

    /// <summary>Part of the advice that appears once the manager has taken control, before the first ball.</summary>
    const string BattingAdvice = "just as it arrives!";

    ScreenDriver driver = null!;

    IconButton FindSkipButton() => driver.Screen.FindDeep<IconButton>(button => button.Name == "SkipToTurn")!;

    /// <summary>
    /// Opens the manager's very first match, in which the opponent has already batted. The match asks whether the
    /// manager wants to take control and hit the next balls, or to let the batsmen play by themselves.
    /// </summary>
    void OpenFirstMatch()
    {
        driver = new(new ChaseScreen(isFirst: true));
        driver.Tap("Are you game?", until: "Take control");
    }

    /// <summary>Opens the manager's second match, which first shows how the opponent bats.</summary>
    void OpenSecondMatch()
    {
        driver = new(new ChaseScreen(isFirst: false));
        driver.WaitUntil(() => driver.Screen.FindDeep<OpponentInningsView>() != null);
    }

    /// <summary>The score "12/0" means twelve runs, and that no batsman is out.</summary>
    [Theory]
    [InlineData(true), InlineData(false)]
    public void Runs_from_the_managers_own_balls_count_in_the_chase(bool isFirstMatch)
    {
        var match = OpenChaseAndHitEveryBall(isFirstMatch);

        driver.WaitUntil(() => match.SecondInnings.TotalBalls == 3);

        var managersBalls = match.Events.Where(step => step.InningsNumber == 2 && step.IsBall());
        int runs = managersBalls.Sum(ball => ball.Runs);
        Assert.NotEqual(0, runs);
        driver.See($"{runs}/0");
    }

    /// <summary>A new manager should win the first two matches.</summary>
    [Theory]
    [InlineData(true), InlineData(false)]
    public void Manager_who_hits_the_balls_wins_the_chase(bool isFirstMatch)
    {
        var match = OpenChaseAndHitEveryBall(isFirstMatch);

        driver.WaitUntil(() => match.WinnerTeamId != 0);

        Assert.Equal(match.HomeTeamId, match.WinnerTeamId);
    }

    /// <summary>A team's score is the sum of its batsmen's runs, whether or not the manager hits the balls.</summary>
    [Theory]
    [InlineData(true), InlineData(false)]
    public void Score_at_the_end_of_the_chase_is_what_all_batsmen_have_made(bool isFirstMatch)
    {
        var match = OpenChaseAndHitEveryBall(isFirstMatch);

        driver.WaitUntil(() => match.WinnerTeamId != 0);

        var innings = match.SecondInnings;
        Assert.Equal(innings.TotalRuns, innings.BattingScoreCard.Sum(batsman => batsman.RunsScored));
        driver.See($"{innings.TotalRuns}/{innings.TotalWickets}");
    }

    /// <summary>
    /// Opens one of the first two matches, and waits for the first ball. Whenever the manager bats, every ball is hit
    /// automatically.
    /// </summary>
    Match OpenChaseAndHitEveryBall(bool isFirstMatch)
    {
        driver = new(new ChaseScreen(isFirstMatch) { IsAutomatic = true });
        driver.WaitUntil(() => driver.Screen.FindDeep<BattingView>() != null);
        return driver.Match().Match;
    }

    /// <summary>
    /// In a new manager's second match, the manager hits the balls of the first and the eleventh over. The computer plays
    /// the others.
    /// </summary>
    [Fact]
    public void Over_track_marks_only_the_overs_that_the_manager_bats()
    {
        var match = OpenChaseAndHitEveryBall(isFirstMatch: false);

        driver.WaitUntil(() => match.SecondInnings.TotalBalls > Match.BallsPerOver);

        Assert.Equal(["Over 1", "Over 11"], ReadMarkedOvers());
    }

    IEnumerable<string> ReadMarkedOvers()
    {
        var track = driver.Screen.FindDeep<OverTimeline>()!;
        return ScreenText.ReadAll(driver.Screen, track).Where(text => text.StartsWith("Over ")).Order();
    }

    [Fact]
    public void Chase_ends_within_thirty_seconds_if_the_manager_skips_batting()
    {
        OpenFirstMatch();
        double startedAt = driver.Screen.Time.Real;

        SkipWholeChase();

        Assert.InRange(driver.Screen.Time.Real - startedAt, 1, 30);
    }

    /// <summary>A new manager's first match is scripted: the team wins after eight overs, and loses one wicket.</summary>
    [Fact]
    public void Skipped_chase_ends_as_scripted()
    {
        OpenFirstMatch();

        SkipWholeChase();

        var chase = driver.Match().Match.SecondInnings;
        Assert.Equal(8 * Match.BallsPerOver, chase.TotalBalls);
        Assert.Equal(1, chase.TotalWickets);
    }

    /// <summary>Declines to bat at the beginning of the chase, and again after five overs.</summary>
    void SkipWholeChase()
    {
        var match = driver.Match().Match;
        DeclineToBatAndSkip();
        driver.WaitUntil(() => match.SecondInnings.TotalBalls == 5 * Match.BallsPerOver);
        DeclineToBatAndSkip();
        driver.WaitUntil(() => match.WinnerTeamId != 0);
    }

    /// <summary>After each over, the next bowler's card slides into its place. Skipped balls are quicker than that.</summary>
    [Fact]
    public void Player_cards_reach_their_places_even_if_balls_are_skipped()
    {
        OpenFirstMatch();

        DeclineToBatAndSkip();
        WaitForMiddleOfSecondOver();

        var cards = driver.Screen.FindDeep<CreaseCards>()!.Children;
        Assert.NotEmpty(cards);
        Assert.All(cards, card => Assert.Equal(default, card.Offset));
    }

    void WaitForMiddleOfSecondOver()
    {
        var chase = driver.Match().Match.SecondInnings;
        driver.WaitUntil(() => chase.TotalBalls >= Match.BallsPerOver + 3);
    }

    /// <summary>Declines to bat, and skips the balls until the next decision.</summary>
    void DeclineToBatAndSkip()
    {
        driver.Tap("Let them bat");
        driver.Settle();
        driver.Tap(FindSkipButton());
    }

    /// <summary>
    /// The skip button is where the panel with the question appears. A manager who presses it several times in a row
    /// mustn't answer the question by mistake.
    /// </summary>
    [Theory]
    [InlineData(.1), InlineData(.3)]
    public void Tap_does_not_answer_a_question_that_is_still_opening(double delay)
    {
        var placeOfSkipButton = SkipToNextQuestion();
        driver.Wait(delay);

        driver.Tap(placeOfSkipButton);
        driver.Settle();

        Assert.NotNull(driver.Screen.FindDeep<TakeControlPanel>());
    }

    /// <summary>The question, with its button to take control, covers the button that skips balls.</summary>
    [Theory]
    [InlineData(.1), InlineData(.3)]
    public void Tap_does_not_skip_balls_while_a_question_is_still_closing(double delay)
    {
        var placeOfBothButtons = SkipToNextQuestion();
        int skipCount = 0;
        FindSkipButton().Pressed += () => skipCount++;
        driver.Settle();

        driver.Tap(placeOfBothButtons); // takes control
        driver.Wait(delay);
        driver.Tap(placeOfBothButtons);

        driver.See(BattingAdvice);
        Assert.Equal(0, skipCount);
    }

    /// <summary>
    /// Presses the skip button, and waits until the manager is asked again to take control. Returns the place of the
    /// button.
    /// </summary>
    SKPoint SkipToNextQuestion()
    {
        OpenFirstMatch();
        driver.Tap("Let them bat");
        driver.Settle();
        var button = FindSkipButton().ScreenArea;
        var place = new SKPoint(button.MidX, button.MidY);
        driver.Tap(place);
        driver.WaitUntil(() => driver.Screen.FindDeep<TakeControlPanel>() != null);
        return place;
    }

    /// <summary>A press on the match takes the keyboard focus from the question.</summary>
    [Fact]
    public void The_enter_key_takes_control_even_after_a_press_on_the_match()
    {
        OpenFirstMatch();
        driver.Settle();
        driver.Tap(FindSkipButton());
        driver.See("Take control");
        driver.Settle();

        driver.Press(Key.Enter);

        driver.See(BattingAdvice);
    }

    /// <summary>A manager who takes control hits the next balls.</summary>
    [Fact]
    public void Taking_control_resumes_a_paused_match()
    {
        OpenFirstMatch();
        driver.Tap(driver.Screen.FindDeep<MatchButtons>()!.PauseButton);

        driver.Tap("Take control");

        driver.DontSee("Paused");
        driver.See(BattingAdvice);
    }

    /// <summary>The opponent has batted first. Its innings is summed up before the manager's team bats.</summary>
    [Fact]
    public void Opponents_batsmen_are_on_the_ground_while_their_innings_is_shown()
    {
        OpenSecondMatch();

        Assert.Equal(GetShirtColor(isOwnTeam: false), FindShirtColorOfBatsman());
    }

    [Fact]
    public void Managers_batsmen_come_onto_the_ground_when_the_chase_begins()
    {
        OpenSecondMatch();

        driver.Tap("Skip"); // the summary of the opponent's innings
        driver.Tap("Start the chase");

        driver.WaitUntil(() => FindShirtColorOfBatsman() == GetShirtColor(isOwnTeam: true));
    }

    SKColor GetShirtColor(bool isOwnTeam) => MatchShirts.GetShirt(driver.Match().Match, home: isOwnTeam).Main;

    SKColor? FindShirtColorOfBatsman() =>
        driver.Screen.FindDeep<GroundPerson>(person => person.Role == GroundRole.Batsman)?.Appearance.Shirt;

    [Fact]
    public void Back_key_asks_before_forfeiting_while_the_opponents_innings_is_shown()
    {
        OpenSecondMatch();

        driver.Press(Key.Escape);

        driver.See("You will forfeit the match");
        Assert.Equal(0, driver.Screen.Time.Scale);
    }

    [Fact]
    public void Missed_ball_counts_but_scores_nothing()
    {
        OpenFirstMatch();
        driver.Tap("Take control");
        driver.See("Too late");

        var managersInnings = driver.Match().Match.SecondInnings; // the opponent has batted first
        driver.WaitUntil(() => managersInnings.TotalBalls == 1);
        Assert.Equal(0, managersInnings.TotalRuns);

        // the next ball is explained again
        driver.See(BattingAdvice);
    }

    /// <summary>The left arrow plays a ball to the left, and the right arrow one to the right.</summary>
    [Fact]
    public void Wrong_arrow_key_is_not_reported_once_the_ball_has_been_missed()
    {
        OpenFirstMatch();
        driver.Tap("Take control");
        driver.See("Too late");

        driver.PressInTurn(Key.Left, Key.Right);

        Assert.False(driver.Shows("Wrong side"));
    }

    [Fact]
    public void Back_button_is_disabled_during_the_tutorial()
    {
        OpenFirstMatch();
        driver.Tap("Take control");
        driver.See(BattingAdvice);

        // the Escape key would leave the sample page, so the test calls the match directly
        bool isHandled = driver.Match().OnBack();

        Assert.True(isHandled);
        driver.See("The back button is disabled during the tutorial");
    }

    [Fact]
    public void Pressing_too_early_is_not_reported_as_too_late()
    {
        OpenFirstMatch();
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
    [Fact]
    public void Arrow_keys_hit_the_ball_even_after_changing_the_aggression_level()
    {
        OpenSecondMatch();
        driver.Screen.SideMargin = WideMargin;
        StartBattingInSecondMatch();

        AssertArrowKeysHitBall();
    }

    [Fact]
    public void Arrow_keys_hit_the_ball_even_if_the_window_was_widened_while_batting()
    {
        OpenSecondMatch();
        StartBattingInSecondMatch();
        driver.Screen.SideMargin = WideMargin;
        driver.Wait(0);

        AssertArrowKeysHitBall();
    }

    /// <summary>Skips the opponent's innings, and lets the manager hit the first balls of the chase.</summary>
    void StartBattingInSecondMatch()
    {
        driver.Tap("Skip");
        driver.Tap("Start the chase", until: "Take control");
        driver.Tap("Take control");
        driver.WaitUntil(() => driver.Screen.FindDeep<BattingView>() != null);
        driver.Settle();
    }

    void AssertArrowKeysHitBall()
    {
        // the first arrow key changes the aggression level, which has the focus
        driver.See("Rotate strike");
        var levels = driver.Screen.FindDeep<AggressionSelector>()!;
        var focus = driver.Screen.Focus;
        focus.MoveTo(levels.GetButton(levels.Level));
        driver.Press(Key.Right);
        int chosenLevel = levels.Level;
        var chosenButton = focus.Node;

        // the next ball takes the focus, so that the arrow keys hit the ball
        driver.WaitUntil(() =>
        {
            if (focus.Node == null)
                driver.Press(Key.Left);
            return driver.Match().Match.SecondInnings.TotalRuns > 0;
        });
        Assert.Equal(chosenLevel, levels.Level);

        // afterwards, the focus returns to the aggression levels
        driver.WaitUntil(() => focus.Node == chosenButton);
    }
}
