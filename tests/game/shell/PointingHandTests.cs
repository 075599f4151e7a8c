using Vantrel.Look;

namespace Vantrel.Game.Tests;

public sealed class PointingHandTests : ClubTests
{
    [Fact]
    public void Pointing_hand_disappears_when_its_page_is_left()
    {
        Driver.See("Play now");
        var target = Game.FindDeep<FiveOverPanel>()!.PlayButton;
        Driver.Screen.RunGuarded(() => Game.Assistant.PointAt(target, Direction.DownLeft));
        Driver.Wait(1);
        Assert.NotNull(Game.PopupLayer.FindDeep<HandPointer>());
        Go(new ToSettings());
        Driver.See("Manager name");
        Driver.Wait(1);
        Assert.Null(Game.PopupLayer.FindDeep<HandPointer>(hand => hand.IsVisible));
    }

    [Fact]
    public void Pointing_hand_lets_the_screen_rest_between_its_appearances()
    {
        Driver.See("Play now");
        Driver.Screen.RunGuarded(() =>
            Game.Assistant.PointAt(Game.FindDeep<FiveOverPanel>()!.PlayButton, Direction.DownLeft)
        );
        var hand = Game.PopupLayer.FindDeep<HandPointer>()!;
        Driver.WaitUntil(() => hand.IsPointing);
        Driver.WaitUntil(() => !hand.IsPointing);
        Driver.Wait(5);
        Driver.Screen.TakeDirtyAreas();
        Assert.False(Driver.Screen.NeedsFrame);
        Assert.NotEqual(0, Driver.Screen.Time.SecondsUntilDue);
        Driver.WaitUntil(() => hand.IsPointing);
    }
}
