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

    [Theory]
    [InlineData("ann Lee", "", "woman_7")]
    [InlineData("Rahul", "", "man_7")]
    [InlineData("Zyx", "", "manager_7")]
    [InlineData("Zyx", "FEMALE", "woman_7")]
    public void A_picture_fits_its_manager(string name, string gender, string face) => Assert.Equal(face, ManagerNames.FaceOf(name, 7, gender));
}
