namespace Vantrel.Core.Tests;

public class ClubNamesTests
{
    [Theory]
    [InlineData("  Arjun Rao", "Arjun ")]
    [InlineData("St. John's", "St John's ")]
    [InlineData("Carrick-on-Shannon", "Carrick ")]
    [InlineData("Northamptonshire", "Northamptonshire ")]
    [InlineData("Twenty_characters_ok", "Twenty ")]
    [InlineData("Abcdefghijklmnopqrst", "Abcdefghijklmnopqrst ")]
    public void Suggested_team_names_are_valid(string name, string beginning)
    {
        var dice = new Dice(1);
        var suggestions = Enumerable.Range(0, 500).Select(_ => ClubNames.Random(name, dice)).ToList();

        Assert.All(suggestions, team => Assert.StartsWith(beginning, team));
        Assert.All(suggestions, team => Assert.Equal("", NameRules.CheckClub(team)));
        Assert.True(suggestions.Distinct().Count() > 5);
    }

    [Theory]
    [InlineData("")]
    [InlineData("7 Hills")]
    [InlineData("An_endless_name")]
    [InlineData("Abcdefghijklmnopqrstuvwxyz")]
    public void A_suggestion_begins_with_a_word_that_fits_or_there_is_none(string name) =>
        Assert.Equal(name.StartsWith("An"), ClubNames.Random(name, new Dice(1)) != "");

    [Theory]
    [InlineData("Punjab", 1, "Chandigarh")]
    [InlineData("Punjab", 6, "Lahore")]
    [InlineData("Kandahar", 12, "Kabul")]
    [InlineData("Harare", 10, "Harare")]
    [InlineData("Atlantis", 0, "Atlantis")]
    public void Towns_of_regions(string region, int country, string town) =>
        Assert.Equal(town, Capitals.Of(region, country));
}
