namespace Vantrel.Game.Tests;

public sealed class StadiumTests : ClubTests
{
    [Fact]
    public void A_pitch_is_seen_as_soon_as_it_is_laid()
    {
        Play.See("Play now");
        Go(new ToStadium());
        Play.Tap("New pitch");
        Play.Tap("Green Wicket");
        Play.See("A new pitch is ready in 7 minutes.");
        var another = Game.FindDeep<StadiumView>()!.Pitch.RelayButton;
        Assert.False(another.Enabled);
        Turn(TimeSpan.FromMinutes(8));
        Await(() => another.Enabled);
        Play.See("Green Wicket");
    }
}
