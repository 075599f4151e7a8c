using Vantrel.Look;

namespace Vantrel.Game.Tests;

public sealed class HandTests : ClubTests
{
    [Fact]
    public void A_hand_does_not_point_at_what_has_been_left()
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
}
