using Vantrel.Core;
using Vantrel.Look;

namespace Vantrel.Game.Tests;

/// <summary>
/// Tests the last over of a final, which a new manager plays before founding a club. It begins with the choice of the
/// next batsman.
/// </summary>
public sealed class TutorialMatchTests
{
    readonly GameManager game = TestGames.Create(isFirst: true);
    readonly ScreenDriver driver;

    public TutorialMatchTests()
    {
        driver = new(game);
        driver.Screen.RunGuarded(() => game.Go(new ToLogin()));
        driver.Tap("Create team");
        driver.Tap("We are in the last over");
        driver.See("Who goes in?");
    }

    [Fact]
    public void New_manager_must_choose_the_better_batsman()
    {
        driver.Tap("Sen");
        driver.See("There's a better batsman available!");

        driver.Tap("Mehra");

        driver.See("Stars decide");
        driver.DontSee("better batsman");
    }

    /// <summary>The first press of a key only shows the focus, which is on the first batsman.</summary>
    [Fact]
    public void Batsman_can_be_chosen_with_the_keyboard()
    {
        driver.Press(Key.Enter);
        Assert.NotNull(driver.Screen.Focus.Node);

        driver.PressInTurn(Key.Right, Key.Enter);

        driver.See("Stars decide");
    }

    /// <summary>New managers first play the end of a final, and then found a club of their own.</summary>
    [Fact]
    public void Victory_in_the_final_leads_to_founding_a_club()
    {
        WinFinal();

        driver.Tap("Found your own club");

        driver.See("Found your club");
    }

    /// <summary>
    /// The wider the window, the larger the picture of the ground, and the closer the scoreboard to the title.
    /// </summary>
    /// <param name="margin">The space on each side of the page. In the widest windows, the ground ends before the
    /// window does.</param>
    [Theory]
    [InlineData(0)]
    [InlineData(778)]
    [InlineData(1100)]
    public void Title_of_the_victory_does_not_cover_the_score(float margin)
    {
        driver.Screen.SideMargin = margin;

        WinFinal();

        Assert.False(FindArea("Victory!").IntersectsWith(FindArea("169/5")));
    }

    /// <summary>The ground gets dark when the last ball stops in the air, and the manager hits it at once.</summary>
    [Fact]
    public void Winners_celebrate_in_bright_light()
    {
        WinFinal();

        Assert.Equal(0, driver.Screen.FindDeep<PitchView>()!.Darkness);
    }

    SKRect FindArea(string text) => ScreenText.ReadAll(driver.Screen).Last(seen => seen.Is(text)).Area;

    /// <summary>New managers play the end of a final only once.</summary>
    [Fact]
    public void Game_begins_with_the_new_club_once_the_final_is_won()
    {
        WinFinal();
        Assert.IsType<ToSignup>(game.Account.FirstPage);

        driver.Screen.RunGuarded(() => game.Go(new ToLogin()));
        driver.Tap("Create team");

        driver.See("Found your club");
    }

    /// <summary>The manager needs eight runs, and hits the last balls with the arrow keys.</summary>
    void WinFinal()
    {
        BeginFinal();
        WatchUntilEightRunsAreNeeded();
        driver.Tap("Take control");
        driver.See("left arrow now");
        driver.Press(Key.Left);
        driver.See("right arrow now");
        driver.Press(Key.Right);
        HitBoundaryAfterTwoMisses();
        driver.WaitUntil(() => driver.Screen.FindDeep<FinalVictoryView>() != null);
        driver.Wait(3);
    }

    /// <summary>The manager may repeat the last ball until it becomes a boundary.</summary>
    void HitBoundaryAfterTwoMisses()
    {
        driver.See("We need a boundary");
        driver.Press(Key.Space);
        for (int missedBall = 0; missedBall < 2; missedBall++)
        {
            driver.See("So close!");
            driver.Tap("Retry");
        }
        driver.See("Press the right arrow now");
        driver.Press(Key.Right);
    }

    /// <summary>Taps on the ground speed up the balls that the manager only watches.</summary>
    void WatchUntilEightRunsAreNeeded()
    {
        var ground = new SKPoint(360, 700);
        driver.WaitUntil(() =>
        {
            driver.Tap(ground);
            return driver.Shows("We need 8 runs");
        });
    }

    /// <summary>New managers play the end of a final before they found a club, but they can skip it.</summary>
    [Fact]
    public void Final_that_was_skipped_does_not_begin_again()
    {
        BeginFinal();
        driver.Tap("Skip");
        driver.See("Found your club");

        driver.Screen.RunGuarded(() => game.Go(new ToLogin()));
        driver.Tap("Create team");

        driver.See("Found your club");
    }

    [Fact]
    public void Escape_key_leads_from_the_final_back_to_the_login_page()
    {
        BeginFinal();

        driver.Press(Key.Escape);

        driver.See("Log in");
    }

    [Fact]
    public void Skip_button_leads_from_the_final_to_founding_a_club()
    {
        BeginFinal();

        driver.Tap("Skip");

        driver.See("Found your club");
        Assert.True(game.Preferences.HasSkippedTutorialOver);
    }

    /// <summary>Chooses the next batsman, with which the end of the final begins.</summary>
    void BeginFinal()
    {
        driver.Tap("Mehra");
        driver.See("Stars decide");
    }
}
