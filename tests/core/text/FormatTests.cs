/*
 * Checks how amounts, Roman numerals and long texts are shown, and how fractions of stars are
 * rounded. Most cases lie at a boundary where the form of the result changes.
 */
using System.Globalization;

namespace Vantrel.Core.Tests;

public class FormatTests
{
    /// <summary>
    /// A new unit starts only above its threshold, so exactly 1000 stays as it is and a billion is
    /// still 1000M. long.MinValue has no positive counterpart, so simply negating it would
    /// overflow.
    /// </summary>
    [Theory]
    [InlineData(0, "0")]
    [InlineData(1000, "1000")]
    [InlineData(1001, "1K")]
    [InlineData(-2500, "-2.5K")]
    [InlineData(1_000_000, "1M")]
    [InlineData(1_000_000_000, "1000M")]
    [InlineData(1_560_000_000, "1.6B")]
    [InlineData(long.MinValue, "-9223372036.9B")]
    public void Money_is_shortened_to_thousands_millions_and_billions(long amount, string text) =>
        Assert.Equal(text, Format.Money(amount));

    [Theory]
    [InlineData(0, "")]
    [InlineData(14, "XIV")]
    [InlineData(1949, "MCMXLIX")]
    [InlineData(3888, "MMMDCCCLXXXVIII")]
    public void Numbers_are_written_as_Roman_numerals(int number, string text) =>
        Assert.Equal(text, Format.Roman(number));

    /// <summary>
    /// The limit doesn't count the dots. Each bat is two chars but one visible character.
    /// </summary>
    [Theory]
    [InlineData("Tigers", 6, "Tigers")]
    [InlineData("Tigers", 5, "Tiger..")]
    [InlineData("🏏🏏🏏", 2, "🏏🏏..")]
    public void Long_text_is_cut_between_visible_characters(string text, int limit, string cut) =>
        Assert.Equal(cut, Format.Shortened(text, limit));

    /// <summary>
    /// 62.5 gives 63, where rounding to even would give 62. The tolerance is small, as 62.48 still
    /// goes down.
    /// </summary>
    [Theory]
    [InlineData(62.5f, 63)]
    [InlineData(62.499996f, 63)] // 62.5 with a floating-point error
    [InlineData(63.5f, 64)]
    [InlineData(62.48f, 62)]
    public void Half_a_star_is_rounded_up(float stars, int shown) => Assert.Equal(shown, Rounding.ToWholeStars(stars));

    /// <summary>Pages show stars with one decimal, so 9.95 stars are shown as 10, and count as ten.</summary>
    [Fact]
    public void Full_stars_agree_with_the_value_rounded_to_one_decimal()
    {
        // Covers 0 to 15 stars in steps of a hundredth.
        var allStars = Enumerable.Range(0, 1501).Select(hundredths => hundredths / 100f);

        Assert.All(allStars, stars =>
        {
            // The invariant culture guarantees the point at which the text is split below.
            string shownStars = stars.ToString("0.0", CultureInfo.InvariantCulture);
            Assert.Equal(shownStars.Split('.')[0], $"{Rounding.ToFullStars(stars)}");
        });
    }
}
