/*
 * Pairs each kit with every kit, itself included, and expects that Shirts.Against never returns
 * one resembling the batting side's.
 */
using Vantrel.Look;

namespace Vantrel.Game.Tests;

public class ShirtsTests
{
    [Fact]
    public void Whatever_two_clubs_wear_the_sides_can_be_told_apart()
    {
        var alike = from batting in Jersey.Kits from bowling in Jersey.Kits
                    where Shirts.Against(batting, bowling).Resembles(batting)
                    select (batting, bowling);
        Assert.Empty(alike);
    }
}
