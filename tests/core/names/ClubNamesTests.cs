namespace Vantrel.Core.Tests;

public class ClubNamesTests
{
    /// <summary>A suggestion is the town's first word and a random noun, together 25 characters at most.</summary>
    [Theory]
    [InlineData("  Arjun Rao", "Arjun ")] // spaces before the first word are ignored
    [InlineData("St. John's", "St John's ")] // "St" alone would be no name
    [InlineData("Carrick-on-Shannon", "Carrick ")] // a hyphen ends the word
    [InlineData("Twenty_characters_ok", "Twenty ")] // so does an underscore
    [InlineData("An_endless_name", "An ")]
    [InlineData("Northamptonshire", "Northamptonshire ")] // leaves room only for short nouns
    [InlineData("Abcdefghijklmnopqrst", "Abcdefghijklmnopqrst ")]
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
