/*
 * Checks the names made for clubs and the towns that stand for regions. The tests draw many names
 * from a Dice made with 1 and then look at the whole sample, because a rule about random output
 * can't be shown by one draw. NameRules.CheckClub acts as the judge of validity: its empty string
 * means that a name is allowed. ClubNames.CreateRandom uses the empty string differently, to say
 * that it found no name.
 */
namespace Vantrel.Core.Tests;

public class ClubNamesTests
{
    /// <summary>
    /// One Dice serves all 500 draws, so each draw continues from the last. Duplicates are kept,
    /// and callers that care about variety must count distinct names.
    /// </summary>
    static List<string> SuggestNames(string town)
    {
        var dice = new Dice(1);
        return [.. Enumerable.Range(0, 500).Select(_ => ClubNames.CreateRandom(town, dice))];
    }

    /// <summary>
    /// The expected beginnings end with a space, so the town's word must be complete and something
    /// must follow it. Of the 25 characters that CheckClub allows, 20 letters and the space leave
    /// four for the noun.
    /// </summary>
    [Theory]
    [InlineData("Northamptonshire", "Northamptonshire ")]
    [InlineData("Abcdefghijklmnopqrst", "Abcdefghijklmnopqrst ")] // leaves room only for short nouns
    [InlineData("  Arjun Rao", "Arjun ")]
    [InlineData("Carrick-on-Shannon", "Carrick ")] // a hyphen ends the word
    [InlineData("An_endless_name", "An ")] // so does an underscore
    [InlineData("St. John's", "St John's ")] // "St" alone would be no name
    public void Suggested_club_names_begin_with_the_towns_first_word(string town, string beginning) =>
        Assert.All(SuggestNames(town), name => Assert.StartsWith(beginning, name));

    /// <summary>Names have a limited length, which leaves little room after a long word.</summary>
    [Theory]
    [InlineData("Northamptonshire"), InlineData("Abcdefghijklmnopqrst"), InlineData("Twenty_characters_ok")]
    [InlineData("  Arjun Rao"), InlineData("Carrick-on-Shannon"), InlineData("An_endless_name")]
    [InlineData("St. John's")]
    public void Suggested_club_names_are_valid_and_varied(string town)
    {
        var names = SuggestNames(town);

        Assert.All(names, name => Assert.Equal("", NameRules.CheckClub(name)));
        // The bound is low because a long first word leaves few nouns that fit.
        Assert.True(names.Distinct().Count() > 5);
    }

    /// <summary>
    /// The town is empty, begins with a digit, or has a first word of 26 letters, one more than a
    /// whole club name may have. Such a word isn't shortened.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("7 Hills")]
    [InlineData("Abcdefghijklmnopqrstuvwxyz")]
    public void No_name_is_suggested_if_the_first_word_is_unusable(string town)
    {
        string suggestion = ClubNames.CreateRandom(town, new Dice(1));
        Assert.Equal("", suggestion);
    }

    [Theory]
    [InlineData("Karachi", "Karachi Kings")]
    [InlineData("Sydney", "Sydney Swans")]
    public void No_club_is_named_after_a_real_team(string town, string team)
    {
        var dice = new Dice(1);
        var names = new HashSet<string>();
        for (int i = 0; i < 20_000; i++)
        {
            names.Add(ClubNames.CreateRandom(town, dice));
            names.Add(ClubNames.CreateForComputer(town, dice));
        }

        // This only shows that the name is missing from the sample, so both ways of naming a club
        // add 20,000 draws to it.
        Assert.DoesNotContain(team, names);
    }

    /// <summary>The server draws until it finds a name that is free, so a region mustn't run out of them.</summary>
    [Fact]
    public void Computer_managers_have_many_names_to_choose_from_in_every_region()
    {
        var dice = new Dice(1);
        foreach (var country in Countries.Create())
        foreach (var region in country.Regions)
        foreach (string town in HomeTowns.Of(region.Name, country.Id))
        {
            var names = Enumerable.Range(0, 500).Select(_ => ClubNames.CreateForComputer(town, dice)).ToHashSet();

            Assert.All(names, name => Assert.Equal("", NameRules.CheckClub(name)));
            Assert.True(names.Count > 20, $"{town} has only {names.Count} names");
        }
    }

    const int India = 1;
    const int Pakistan = 6;
    const int Zimbabwe = 10;
    const int Afghanistan = 12;

    /// <summary>
    /// Punjab exists in two countries, so the name alone isn't enough and the id decides between
    /// Chandigarh and Lahore. An unknown region comes back unchanged.
    /// </summary>
    [Theory]
    [InlineData("Punjab", India, "Chandigarh")]
    [InlineData("Punjab", Pakistan, "Lahore")]
    [InlineData("Kandahar", Afghanistan, "Kabul")]
    [InlineData("Harare", Zimbabwe, "Harare")]
    [InlineData("Atlantis", 0, "Atlantis")]
    public void Regions_map_to_their_capital_or_else_to_their_own_name(string region, int countryId, string town) =>
        Assert.Equal(town, Capitals.Of(region, countryId));
}
