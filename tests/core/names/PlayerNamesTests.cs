/*
 * Checks that random names of players and managers fit their country without copying a famous
 * person, and that a complexion can be told from country and last name. The tests on random names
 * collect a large set through CreateMany and then search it for names that must or must not occur.
 */
namespace Vantrel.Core.Tests;

public class PlayerNamesTests
{
    static HashSet<string> CreateMany(int countryId, string region) =>
        CreateMany(dice => PlayerNames.CreateRandom(countryId, region, dice));

    /// <summary>
    /// The sample has to be large in both directions: a forbidden name could be missing from a
    /// small one by chance, and so could a first or last name that a test expects to find.
    /// </summary>
    static HashSet<string> CreateMany(Func<Dice, string> createName)
    {
        var dice = new Dice(1);
        return [.. Enumerable.Range(0, 20_000).Select(_ => createName(dice))];
    }

    [Theory]
    [InlineData(CountryIds.Pakistan, "Khyber Pakhtunkhwa", "Imran Khan")]
    [InlineData(CountryIds.WestIndies, "Barbados", "Jason Holder")]
    [InlineData(CountryIds.England, "Kent", "Michael Clarke")]
    [InlineData(CountryIds.England, "Kent", "Michael Jackson")]
    [InlineData(CountryIds.Nepal, "", "Rohit Sharma")]
    public void Players_and_managers_never_have_the_name_of_somebody_famous(int countryId, string region, string famous)
    {
        var players = CreateMany(countryId, region);
        var managers = CreateMany(dice => ManagerNames.CreateRandom(countryId, region, dice));

        Assert.DoesNotContain(famous, players);
        Assert.DoesNotContain(famous, managers);
        // his first name and his last name still occur in other names
        string[] words = famous.Split(' ');
        // Without these two checks, the test would also pass if the lists of names simply lacked
        // one of the words.
        Assert.Contains(players, name => name.StartsWith(words[0]));
        Assert.Contains(players, name => name.EndsWith(words[1]));
    }

    /// <summary>
    /// Both names occur in the region, but never together, so a last name has to be chosen to match
    /// the first. The spaces in the searches below make sure that whole words are compared.
    /// </summary>
    [Theory]
    [InlineData(CountryIds.India, "Kerala", "Mohammed", "Nair")]
    [InlineData(CountryIds.SouthAfrica, "KwaZulu-Natal", "Sipho", "Naidoo")]
    public void First_and_last_names_are_those_of_the_same_people(
        int countryId,
        string region,
        string first,
        string lastOfOthers
    )
    {
        var names = CreateMany(countryId, region);

        Assert.Contains(names, name => name.StartsWith($"{first} "));
        Assert.Contains(names, name => name.EndsWith($" {lastOfOthers}"));
        Assert.DoesNotContain($"{first} {lastOfOthers}", names);
    }

    /// <summary>
    /// Within South Africa the last name decides. In India, "van Wyk" is unknown and the country's
    /// own value remains, and country 0 gives Any.
    /// </summary>
    [Theory]
    [InlineData(CountryIds.SouthAfrica, "Sipho Khumalo", Complexion.Dark)]
    [InlineData(CountryIds.SouthAfrica, "Pieter van Wyk", Complexion.Fair)]
    [InlineData(CountryIds.India, "Pieter van Wyk", Complexion.Brown)] // an unknown name tells nothing
    [InlineData(0, "Sipho Khumalo", Complexion.Any)]
    public void Complexion_suits_the_country_and_the_last_name(int countryId, string name, Complexion expected) =>
        Assert.Equal(expected, PlayerNames.GetComplexion(countryId, name));
}
