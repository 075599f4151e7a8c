using Vantrel.Stage;

namespace Vantrel.Game.Tests;

public sealed class ClassicHomeTests
{
    [Fact]
    public void All_that_home_can_have_is_seen_at_once()
    {
        var play = new Play(new Gallery().Pages["classic-home-live"].Build());
        play.See("Talk of the day");
        play.Wait(1);
        var scroll = play.Screen.FindDeep<ClassicHomeView>()!.FindDeep<Scroll>()!;
        scroll.At = 100;
        Assert.Equal(0, scroll.At);
    }
}
