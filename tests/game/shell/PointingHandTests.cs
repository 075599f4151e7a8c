using Vantrel.Look;

namespace Vantrel.Game.Tests;

public sealed class PointingHandTests : ClubTests
{
    /// <summary>Makes the assistant's hand point at a button of the home page.</summary>
    void PointAtPlayButton()
    {
        Driver.See("Play now");
        var button = Game.FindDeep<FiveOverPanel>()!.PlayButton;
        Driver.Screen.RunGuarded(() => Game.Assistant.PointAt(button, Direction.DownLeft));
    }

    [Fact]
    public void Pointing_hand_disappears_when_its_page_is_left()
    {
        PointAtPlayButton();
        Driver.Settle();
        Assert.True(IsHandVisible());

        Go(new ToSettings());
        Driver.Settle();

        Assert.False(IsHandVisible());
    }

    bool IsHandVisible() => Game.PopupLayer.FindDeep<HandPointer>(hand => hand.IsVisible) != null;

    /// <summary>While nothing moves, the game needs no processor time.</summary>
    [Fact]
    public void Pointing_hand_lets_the_screen_rest_between_its_appearances()
    {
        PointAtPlayButton();
        var hand = Game.PopupLayer.FindDeep<HandPointer>()!;
        Driver.WaitUntil(() => hand.IsPointing);
        Driver.WaitUntil(() => !hand.IsPointing);

        Driver.Wait(5);
        Assert.True(IsScreenAtRest());

        Driver.WaitUntil(() => hand.IsPointing);
    }

    /// <summary>Whether nothing has to be drawn, and nothing is about to happen.</summary>
    bool IsScreenAtRest()
    {
        Driver.Screen.TakeDirtyAreas(); // marks everything as drawn
        return !Driver.Screen.NeedsFrame && Driver.Screen.Time.SecondsUntilDue != 0;
    }
}
