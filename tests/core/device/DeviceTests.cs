/*
 * Checks two helpers of AppHelper: the choice of a device ID and the path of a cached file.
 */
namespace Vantrel.Core.Tests;

public class DeviceTests
{
    [Fact]
    public void A_device_without_an_identifier_keeps_the_one_it_draws()
    {
        var preferences = new MemoryPreferences();
        string first = AppHelper.getDeviceId("n/a", preferences, new Dice(1));

        Assert.Matches("^WEBGL_[0-9a-f]{32}$", first);
        // Both "n/a" and an empty text count as no identifier; a real one wins over the stored
        // one.
        Assert.Equal(first, AppHelper.getDeviceId("", preferences, new Dice(2)));
        Assert.Equal("machine", AppHelper.getDeviceId("machine", preferences, new Dice(3)));
    }

    /// <summary>
    /// Leading dots and slashes are dropped, a backslash counts as a slash, and a colon becomes an
    /// underscore.
    /// </summary>
    [Theory]
    [InlineData("elite_academy_icons/dasher.png", "elite_academy_icons/dasher.png")]
    [InlineData("../../.ssh/keys", "ssh/keys")]
    [InlineData("/etc/passwd", "etc/passwd")]
    [InlineData(@"..\C:\boot.ini", "C_/boot.ini")]
    public void A_file_stays_inside_its_folder(string name, string inside) =>
        Assert.Equal(Path.Combine("cache", inside), AppHelper.getFileFullPath("cache", name));
}
