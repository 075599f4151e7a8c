/*
 * Splits a strength into a kind of star and the number lit in a row of ten.
 */
using Vantrel.Look;

namespace Vantrel.Game.Tests;

public class StarRowTests
{
    /// <summary>
    /// A full row stays with its kind: 20 gives (1, 10), not (2, 0). Whole drops the fraction, and
    /// 57 is capped at 50.
    /// </summary>
    [Theory]
    [InlineData(0, false, 0, 0)]
    [InlineData(.4f, false, 0, 0)]
    [InlineData(.5f, false, 0, .5f)]
    [InlineData(.7f, true, 0, 0)]
    [InlineData(10, false, 0, 10)]
    [InlineData(10.5f, false, 1, .5f)]
    [InlineData(20, false, 1, 10)]
    [InlineData(25.5f, false, 2, 5.5f)]
    [InlineData(23.7f, true, 2, 3)]
    [InlineData(50, false, 4, 10)]
    [InlineData(57, false, 4, 10)]
    public void Every_ten_stars_are_followed_by_better_ones(float value, bool whole, int kind, float lit) =>
        Assert.Equal((kind, lit), StarRow.Of(value, whole));
}
