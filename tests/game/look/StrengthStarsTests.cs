using Vantrel.Look;

namespace Vantrel.Game.Tests;

/// <summary>
/// Tests how a player's strength is drawn. A row has ten stars, and there are five kinds of stars, counted from 0.
/// </summary>
public class StrengthStarsTests
{
    [Theory]
    [InlineData(0, 0, 0)]
    [InlineData(.4f, 0, 0)]
    [InlineData(.5f, 0, .5f)]
    [InlineData(6.45f, 0, 6.5f)]
    [InlineData(10, 0, 10)]
    [InlineData(10.5f, 1, .5f)]
    [InlineData(20, 1, 10)]
    [InlineData(25.5f, 2, 5.5f)]
    [InlineData(50, 4, 10)]
    [InlineData(57, 4, 10)]
    public void Star_row_uses_a_better_kind_of_star_for_every_ten(float strength, int expectedKind, float expectedStars)
    {
        var (kind, stars) = StrengthStars.CountStars(strength);

        Assert.Equal(expectedKind, kind);
        Assert.Equal(expectedStars, stars);
    }

    [Theory]
    [InlineData(10.9f, 10)]
    [InlineData(11, 15)]
    [InlineData(20.5f, 15)]
    [InlineData(21, 25)]
    [InlineData(40.9f, 35)]
    [InlineData(41, 45)]
    public void Single_star_icon_changes_its_kind_at_a_whole_star(float strength, float strengthWithSameIcon)
    {
        Assert.Equal(StrengthStars.GetSingleStar(strengthWithSameIcon), StrengthStars.GetSingleStar(strength));
    }
}
