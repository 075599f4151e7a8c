/*
 * Checks the static helpers of AppHelper that turn numbers, durations and image addresses into
 * what is displayed. Each test calls a helper directly and compares its result, with cases chosen
 * around limits and for unusual input.
 */
namespace Vantrel.Core.Tests;

public class FormatsTests
{
    [Theory]
    [InlineData(0, "0")]
    [InlineData(1000, "1000")]
    [InlineData(1001, "1K")]
    [InlineData(-2500, "-2.5K")]
    [InlineData(1_000_000, "1M")]
    [InlineData(1_000_000_000, "1000M")]
    [InlineData(1_560_000_000, "1.6B")]
    [InlineData(long.MinValue, "-9223372036.9B")]
    public void Money(long amount, string text) => Assert.Equal(text, AppHelper.formatMoney(amount));

    /// <summary>
    /// The unit is chosen before rounding: 23.6 hours are less than a day, so they become 24 hours
    /// and not one day. 90 seconds are 1.5 minutes and round up to 2. Times in the past count as
    /// "Shortly".
    /// </summary>
    [Theory]
    [InlineData(-5, "Shortly")]
    [InlineData(30, "Shortly")]
    [InlineData(90, "2 Minute(s)")]
    [InlineData(23.6 * 3600, "24 Hour(s)")]
    [InlineData(86400, "1 Day(s)")]
    public void Estimated_times(double seconds, string text) =>
        Assert.Equal(text, AppHelper.getEstimatedTimeString(seconds));

    [Theory]
    [InlineData(0, "")]
    [InlineData(14, "XIV")]
    [InlineData(1949, "MCMXLIX")]
    [InlineData(3888, "MMMDCCCLXXXVIII")]
    public void Roman_numerals(int number, string text) => Assert.Equal(text, AppHelper.numberToRoman(number));

    /// <summary>
    /// The two dots come on top of the limit, so a cut text is longer than it.
    /// </summary>
    [Theory]
    [InlineData("Tigers", 6, "Tigers")]
    [InlineData("Tigers", 5, "Tiger..")]
    [InlineData("🏏🏏🏏", 2, "🏏🏏..")]
    public void Cut_texts(string text, int limit, string cut) =>
        Assert.Equal(cut, AppHelper.getTruncatedString(text, limit));

    /// <summary>
    /// Names begin at level 6, while the colour is the same at 5 and 6, so the two don't change
    /// together.
    /// </summary>
    [Theory]
    [InlineData(-1, "#976926", "Level -1")]
    [InlineData(0, "#BBBBBB", "Level 0")]
    [InlineData(5, "#009900", "Level 5")]
    [InlineData(6, "#009900", "Reliable")]
    [InlineData(12, "#19ACBAFF", "Fantastic")]
    [InlineData(40, "#FF3300", "Titan")]
    public void Manager_levels(int level, string color, string name)
    {
        Assert.Equal(color, AppHelper.getManagerLevelColor(level));
        Assert.Equal(name, AppHelper.getManagerLevelName(level));
    }

    /// <summary>
    /// The arguments are x, the two x values and then the two y values. The step from the first y
    /// is cut towards zero: 10 / 3 gives 3 and thus 13, and -8 / 3 gives -2 and thus 8. If both x
    /// values are equal, no division by their distance is possible, and -1 matches the middle of -3
    /// and 0, cut the same way.
    /// </summary>
    [Fact]
    public void Lines_between_points_are_in_whole_numbers()
    {
        Assert.Equal(13, AppHelper.linearInterpolation(1, 0, 3, 10, 20));
        Assert.Equal(8, AppHelper.linearInterpolation(1, 0, 3, 10, 2));
        Assert.Equal(-1, AppHelper.linearInterpolation(5, 2, 2, -3, 0));
    }

    /// <summary>
    /// An address is only matched under the given base, so the same path on another host gives
    /// null. The name "logo_12" needs no base.
    /// </summary>
    [Theory]
    [InlineData("logo_12", "Sprites/TeamLogos/12")]
    [InlineData("https://content/images/logos/main/7.png", "Sprites/TeamLogos/7")]
    [InlineData("https://content/images/web/notifications/scout_icon.png", "Sprites/LeftMenu/LeftMenuIcons/left_menu_scout")]
    [InlineData("https://elsewhere/images/web/notifications/scout_icon.png", null)]
    public void Remote_images_with_a_sprite_of_their_own(string url, string? sprite) =>
        Assert.Equal(sprite, AppHelper.tryToGetImageFromLocal(url, "https://content"));
}
