/*
 * Checks that ManagerNames.IsWoman accepts none of the first names that PlayerNames lists,
 * separated by commas, for regions 100 to 299.
 */
namespace Vantrel.Core.Tests;

public class ManagerNamesTests
{
    /// <summary>Somebody's face follows from his first name.</summary>
    [Fact]
    public void No_players_name_is_taken_for_a_womans()
    {
        var men = Enumerable.Range(100, 200).SelectMany(region => PlayerNames.GetFirstName(region).Split(',')).Where(ManagerNames.IsWoman);
        Assert.Empty(men.Distinct());
    }
}
