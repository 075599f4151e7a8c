namespace Vantrel.Core.Tests;

public class ManagerNamesTests
{
    /// <summary>
    /// Managers who don't state their gender get a portrait that suits their first name. All players are men, so none
    /// of their first names may count as a woman's.
    /// </summary>
    [Fact]
    public void No_players_first_name_counts_as_a_womans_name()
    {
        // the regions of India have IDs from 100, and those of other countries from 200
        var regionIds = Enumerable.Range(100, 200);
        var firstNames = regionIds.SelectMany(region => PlayerNames.GetFirstNames(region).Split(',')).Distinct();

        var womensNames = firstNames.Where(ManagerNames.IsWoman);

        Assert.NotEmpty(firstNames);
        Assert.Empty(womensNames);
    }

    [Theory]
    [InlineData("ann Lee", "", "woman_7")]
    [InlineData("Rahul", "", "man_7")]
    [InlineData("Zyx", "", "manager_7")]
    [InlineData("Zyx", "FEMALE", "woman_7")]
    public void Managers_portrait_matches_their_gender_or_first_name(string name, string gender, string portrait) =>
        Assert.Equal(portrait, ManagerNames.FaceOf(name, id: 7, gender));

    [Theory]
    [InlineData("Kamal Perera", "man_7_8")]
    [InlineData("Dilini Perera", "woman_7_8")]
    [InlineData("Zyx", "manager_7")]
    public void Portraits_of_men_and_women_can_name_their_country(string name, string portrait) =>
        Assert.Equal(portrait, ManagerNames.FaceOf(name, id: 7, gender: "", countryId: 8));
}
