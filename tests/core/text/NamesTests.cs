/*
 * Pins down the text rules of AppHelper and the town lookup of Capitals by example. Generated team
 * names are fed back into the validator, so the generator and the validator must change together.
 * The validators return a message, and an empty string means that the name is accepted.
 */
namespace Vantrel.Core.Tests;

public class NamesTests
{
    [Theory]
    [InlineData("  Arjun Rao", "Arjun ")]
    [InlineData("St. John's", "St ")]
    [InlineData("Carrick-on-Shannon", "Carrick ")]
    [InlineData("Northamptonshire", "Northamptonshire ")]
    [InlineData("Twenty_characters_ok", "Twenty ")]
    [InlineData("Abcdefghijklmnopqrst", "Abcdefghijklmnopqrst ")]
    public void Suggested_team_names_are_valid(string name, string beginning)
    {
        var dice = new Dice(1);
        // All draws share one seeded dice, so the run is repeatable while the suggestions still
        // vary.
        var suggestions = Enumerable.Range(0, 500).Select(_ => AppHelper.getTeamNameSuggestion(name, dice)).ToList();

        Assert.All(suggestions, team => Assert.StartsWith(beginning, team));
        // A first word of 20 letters plus the blank leaves only 4 of the 25 characters for the
        // rest.
        Assert.All(suggestions, team => Assert.Equal("", AppHelper.validateTeamName(team)));
        Assert.True(suggestions.Distinct().Count() > 5);
    }

    /// <summary>
    /// Only "An_endless_name" yields a suggestion, as its first word ends at the underscore. The
    /// others are empty, start with a digit or have 26 letters.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("7 Hills")]
    [InlineData("An_endless_name")]
    [InlineData("Abcdefghijklmnopqrstuvwxyz")]
    public void A_suggestion_begins_with_a_word_that_fits_or_there_is_none(string name) =>
        Assert.Equal(name.StartsWith("An"), AppHelper.getTeamNameSuggestion(name, new Dice(1)) != "");

    /// <summary>
    /// Lengths 3 and 20 are the accepted limits. "SIR Viv" also contains a forbidden blank, but
    /// must get the message about the title; "Siren" passes because the title has to be a whole
    /// word.
    /// </summary>
    [Theory]
    [InlineData(null, "Please enter your name!")]
    [InlineData("  ", "Please enter your name!")]
    [InlineData("Al", "Your name needs to be minimum of 3 characters.")]
    [InlineData("Ali", "")]
    [InlineData("Abcdefghijklmnopqrst", "")]
    [InlineData("Abcdefghijklmnopqrstu", "Your name needs to be maximum of 20 characters.")]
    [InlineData("big__boss", "Username may consist of A-z, 0-9, underscores(not consecutive), must begin with a letter.")]
    [InlineData("SIR Viv", "Sorry, only Vantrel Corvalants can have a username starting with Sir.")]
    [InlineData("dame_Judi", "Sorry, only Vantrel Corvalants can have a username starting with Dame.")]
    [InlineData("Siren", "")]
    public void User_names(string? name, string message) => Assert.Equal(message, AppHelper.validateUserName(name));

    [Theory]
    [InlineData(" ", "Please enter team name!")]
    [InlineData("Abcdefghijklmnopqrstuvwxy", "")]
    [InlineData("Abcdefghijklmnopqrstuvwxyz", "Team name needs to be maximum of 25 characters.")]
    [InlineData("Hawke's Bay 11", "")]
    [InlineData("'Tigers", "Team name must start with alphanumeric character and may consist of A-z, 0-9, single "
        + "quotes(') and spaces.")]
    public void Team_names(string name, string message) => Assert.Equal(message, AppHelper.validateTeamName(name));

    /// <summary>
    /// Case is ignored, but an attached exclamation mark already makes it another word.
    /// </summary>
    [Theory]
    [InlineData("you BASTARD", true)]
    [InlineData("bastard!", false)]
    [InlineData("shitake", false)]
    public void Only_whole_words_are_abusive(string text, bool abusive) =>
        Assert.Equal(abusive, AppHelper.checkIfAbusiveText(text));

    /// <summary>
    /// Each run of whitespace and invalid characters becomes one blank, even at the ends, which
    /// aren't trimmed.
    /// </summary>
    [Fact]
    public void Cleaned_texts_have_single_blanks() =>
        Assert.Equal(" Tom Jerry ", AppHelper.removeInvalidChars("  Tom\t& \nJerry  "));

    /// <summary>
    /// The country number decides between regions of the same name; an unknown region comes back
    /// unchanged.
    /// </summary>
    [Theory]
    [InlineData("Punjab", 1, "Chandigarh")]
    [InlineData("Punjab", 6, "Lahore")]
    [InlineData("Kandahar", 12, "Kabul")]
    [InlineData("Harare", 10, "Harare")]
    [InlineData("Atlantis", 0, "Atlantis")]
    public void Towns_of_regions(string region, int country, string town) =>
        Assert.Equal(town, Capitals.returnCapitalName(region, country));
}
