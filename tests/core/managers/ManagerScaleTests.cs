/*
 * Pins the colour and name that ManagerScale gives to six levels, among them -1, 0 and 5, which
 * have no title and show as "Level" plus the number.
 */
namespace Vantrel.Core.Tests;

public class ManagerScaleTests
{
    [Theory]
    [InlineData(-1, "#976926", "Level -1")]
    [InlineData(0, "#BBBBBB", "Level 0")]
    [InlineData(5, "#009900", "Level 5")]
    [InlineData(6, "#009900", "Reliable")]
    [InlineData(12, "#19ACBAFF", "Fantastic")]
    [InlineData(40, "#FF3300", "Titan")]
    public void Each_manager_level_has_a_name_and_a_colour(int level, string color, string name)
    {
        Assert.Equal(color, ManagerScale.GetColor(level));
        Assert.Equal(name, ManagerScale.GetName(level));
    }
}
