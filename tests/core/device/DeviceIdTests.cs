/*
 * Checks that a device ID is drawn once and stored: the second call has other dice but the same
 * preferences, and must return the first ID.
 */
namespace Vantrel.Core.Tests;

public class DeviceIdTests
{
    [Fact]
    public void Device_ID_is_generated_once_and_then_reused()
    {
        var preferences = new MemoryPreferences();

        string first = DeviceId.GetOrCreate(preferences, new Dice(1));
        string second = DeviceId.GetOrCreate(preferences, new Dice(2));

        Assert.Matches("^WEBGL_[0-9a-f]{32}$", first);
        Assert.Equal(first, second);
    }
}
