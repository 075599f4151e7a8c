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
    public void No_name_is_suggested_if_the_first_word_is_unusable(string name) =>
        Assert.Equal(name.StartsWith("An"), ClubNames.Random(name, new Dice(1)) != "");

    [Theory]
    [InlineData("Punjab", 1, "Chandigarh")]
    [InlineData("Punjab", 6, "Lahore")]
    [InlineData("Kandahar", 12, "Kabul")]
    [InlineData("Harare", 10, "Harare")]
    [InlineData("Atlantis", 0, "Atlantis")]
    public void Regions_map_to_their_capital_or_else_to_their_own_name(string region, int country, string town) =>
        Assert.Equal(town, Capitals.Of(region, country));
}
