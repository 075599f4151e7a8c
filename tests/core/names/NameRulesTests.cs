/*
 * Checks the rules for the names that people type in. CheckManager and CheckClub return the
 * message to show, or an empty string if the name is valid, while Normalize returns a tidied name.
 */
namespace Vantrel.Core.Tests;

public class NameRulesTests
{
    /// <summary>
    /// The lengths lie on both sides of the limits: 2 and 3 characters, then 20 and 21. A title
    /// counts in any case, but only as a whole word before a space or an underscore, so "Siren"
    /// passes.
    /// </summary>
    [Theory]
    [InlineData(null, "Please enter your name!")]
    [InlineData("  ", "Please enter your name!")]
    [InlineData("Al", "Your name needs at least 3 characters.")]
    [InlineData("Ali", "")]
    [InlineData("Abcdefghijklmnopqrst", "")]
    [InlineData("Abcdefghijklmnopqrstu", "Your name can have at most 20 characters.")]
    [InlineData(
        "big__boss",
        "Username may consist of A-z, 0-9 and underscores (not consecutive), and must begin with a letter."
    )]
    [InlineData("SIR Val", "Sorry, only Vantrel Corvalants can have a username starting with Sir.")]
    [InlineData("dame_Judi", "Sorry, only Vantrel Corvalants can have a username starting with Dame.")]
    [InlineData("Siren", "")]
    public void Invalid_manager_names_return_the_matching_message(string? name, string message) =>
        Assert.Equal(message, NameRules.CheckManager(name));

    [Fact]
    public void Members_may_have_a_title_in_their_name() =>
        Assert.Equal("", NameRules.CheckManager("Sir Val", isMember: true));

    /// <summary>
    /// An apostrophe may stand within a team name but not at its start.
    /// </summary>
    [Theory]
    [InlineData(" ", "Please enter a team name!")]
    [InlineData("Abcdefghijklmnopqrstuvwxy", "")]
    [InlineData("Abcdefghijklmnopqrstuvwxyz", "Team name can have at most 25 characters.")]
    [InlineData("Hawke's Bay 11", "")]
    [InlineData(
        "'Tigers",
        "Team name must start with an alphanumeric character and may consist of A-z, 0-9, single "
            + "quotes (') and spaces."
    )]
    public void Invalid_team_names_return_the_matching_message(string name, string message) =>
        Assert.Equal(message, NameRules.CheckClub(name));

    /// <summary>
    /// The tab, ampersand, space and line break between the words shrink to one space together.
    /// </summary>
    [Fact]
    public void Cleaned_names_have_single_spaces_and_no_ampersand() =>
        Assert.Equal("Tom Jerry", NameRules.Normalize("  Tom\t& \nJerry  "));
}
