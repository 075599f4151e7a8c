using Vantrel.Look;

namespace Vantrel.Game.Tests;

public class PodiumTests
{
    [Theory]
    [InlineData("1", "wins", "win"), InlineData("11", "wins", "wins"), InlineData("1.00", "an over", "an over")]
    public void One_is_counted_as_one(string figure, string unit, string shown) =>
        Assert.Equal(shown, new PodiumPlace("Ann", "", figure, unit, (_, _) => { }).Unit);
}
