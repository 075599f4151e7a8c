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
        var dice = new Dice(1);
        var regions = Countries.Create().SelectMany(country => country.Regions);
        var firstNames = regions
            .SelectMany(region =>
                Enumerable.Range(0, 300).Select(_ => PlayerNames.CreateRandom(region.CountryId, region.Name, dice))
            )
            .Select(name => name.Split(' ')[0])
            .Distinct();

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
    [InlineData("Kamal Perera", "man_7_Brown")]
    [InlineData("Dilini Perera", "woman_7_Brown")]
    [InlineData("Zyx", "manager_7")]
    public void Portraits_of_men_and_women_can_fit_their_country(string name, string portrait) =>
        Assert.Equal(portrait, ManagerNames.FaceOf(name, id: 7, gender: "", countryId: 8));
}
