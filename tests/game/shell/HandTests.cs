/*
 * Lets the assistant point at the "Play now" button on the home page and follows the hand in the
 * popup canvas, which lies outside the page. The hand must go when the page does, and must not
 * keep the screen drawing while it is hidden.
 */
using Vantrel.Look;

namespace Vantrel.Game.Tests;

public sealed class HandTests : ClubTests
{
    [Fact]
    public void Pointing_hand_disappears_when_its_page_is_left()
    {
        Play.See("Play now");
        var target = Game.FindDeep<DailyGoals>()!.PlayNow;
        Play.Screen.Guarded(() => Game.Assistant.PointAt(target, Direction.DownLeft));
        Play.Wait(1);
        Assert.NotNull(Game.PopupCanvas.FindDeep<HandPointer>());
        Go(new ToSettings());
        Play.See("Manager name");
        Play.Wait(1);
        Assert.Null(Game.PopupCanvas.FindDeep<HandPointer>(hand => hand.Shown));
    }

    [Fact]
    public void Pointing_hand_lets_the_screen_rest_between_its_appearances()
    {
        Play.See("Play now");
        Play.Screen.Guarded(() => Game.Assistant.PointAt(Game.FindDeep<DailyGoals>()!.PlayNow, Direction.DownLeft));
        var hand = Game.PopupCanvas.FindDeep<HandPointer>()!;
        Play.Until(() => hand.Points);
        Play.Until(() => !hand.Points);
        Play.Wait(5);
        // Clears what has been touched so far, so that Busy tells only whether something still
        // moves. The hand has to come back by itself afterwards, so resting must not end its
        // cycle.
        Play.Screen.TakeTouched();
        Assert.False(Play.Screen.Busy);
        Assert.NotEqual(0, Play.Screen.Time.UntilDue);
        Play.Until(() => hand.Points);
    }
}
