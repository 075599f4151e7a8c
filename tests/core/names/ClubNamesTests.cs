namespace Vantrel.Core.Tests;

public class ClubNamesTests
{
    /// <summary>
    /// A word consists of letters, digits and apostrophes, so any other character ends it. "St." alone would be no name
    /// for a town, so the next word is included.
    /// </summary>
    [Theory]
    [InlineData("  Arjun Rao", "Arjun ")]
    [InlineData("St. John's", "St John's ")]
    [InlineData("Carrick-on-Shannon", "Carrick ")]
    [InlineData("Northamptonshire", "Northamptonshire ")]
    [InlineData("Twenty_characters_ok", "Twenty ")]
    [InlineData("Abcdefghijklmnopqrst", "Abcdefghijklmnopqrst ")]
    [InlineData("An_endless_name", "An ")]
    public void Suggested_club_names_are_valid_and_begin_with_the_towns_first_word(string town, string beginning)
    {
        var dice = new Dice(1);
        var suggestions = Enumerable.Range(0, 500).Select(_ => ClubNames.CreateRandom(town, dice)).ToList();

        Assert.All(suggestions, name =>
        {
            Assert.StartsWith(beginning, name);
            string problem = NameRules.CheckClub(name);
            Assert.Equal("", problem);
        });
        Assert.True(suggestions.Distinct().Count() > 5);
    }

    [Theory]
    [InlineData("")]
    [InlineData("7 Hills")]
    [InlineData("Abcdefghijklmnopqrstuvwxyz")]
    public void No_name_is_suggested_if_the_first_word_is_unusable(string town)
    {
        string suggestion = ClubNames.CreateRandom(town, new Dice(1));
        Assert.Equal("", suggestion);
    }

    const int India = 1;
    const int Pakistan = 6;
    const int Zimbabwe = 10;
    const int Afghanistan = 12;

    [Theory]
    [InlineData("Punjab", India, "Chandigarh")]
    [InlineData("Punjab", Pakistan, "Lahore")]
    [InlineData("Kandahar", Afghanistan, "Kabul")]
    [InlineData("Harare", Zimbabwe, "Harare")]
    [InlineData("Atlantis", 0, "Atlantis")]
    public void Regions_map_to_their_capital_or_else_to_their_own_name(string region, int countryId, string town) =>
        Assert.Equal(town, Capitals.Of(region, countryId));
}
