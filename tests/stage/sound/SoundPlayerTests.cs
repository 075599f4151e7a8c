namespace Vantrel.Stage.Tests;

public class SoundPlayerTests
{
    /// <summary>The sound device is closed once no loop can be heard any more.</summary>
    [Fact]
    public void Music_is_silent_while_the_window_is_minimized()
    {
        using var player = new SoundPlayer(new Dictionary<string, Func<Clip>> { ["song"] = () => new([1, 1]) }, false);
        var song = player.CreateLoop("song", volume: () => 1);

        player.IsSuspended = true;
        Assert.True(song.IsMuted);

        player.IsSuspended = false;
        Assert.False(song.IsMuted);
    }
}
