namespace Vantrel.Core.Tests;

public class DeviceIdTests
{
    [Fact]
    public void It_is_drawn_once_and_kept()
    {
        var preferences = new MemoryPreferences();
        string first = DeviceId.Of(preferences, new Dice(1));

        Assert.Matches("^WEBGL_[0-9a-f]{32}$", first);
        Assert.Equal(first, DeviceId.Of(preferences, new Dice(2)));
    }
}
