namespace Vantrel.Core.Tests;

public class NameRulesTests
{
    [Theory]
    [InlineData(null, "Please enter your name!")]
    [InlineData("  ", "Please enter your name!")]
    [InlineData("Al", "Your name needs to be a minimum of 3 characters.")]
    [InlineData("Ali", "")]
    [InlineData("Abcdefghijklmnopqrst", "")]
    [InlineData("Abcdefghijklmnopqrstu", "Your name needs to be a maximum of 20 characters.")]
    [InlineData("big__boss", "Username may consist of A-z, 0-9, underscores (not consecutive), must begin with a letter.")]
    [InlineData("SIR Viv", "Sorry, only Vantrel Corvalants can have a username starting with Sir.")]
    [InlineData("dame_Judi", "Sorry, only Vantrel Corvalants can have a username starting with Dame.")]
    [InlineData("Siren", "")]
    public void User_names(string? name, string message) => Assert.Equal(message, NameRules.CheckManager(name));

    [Fact]
    public void Members_can_have_a_title() => Assert.Equal("", NameRules.CheckManager("Sir Viv", isMember: true));

    [Theory]
    [InlineData(" ", "Please enter a team name!")]
    [InlineData("Abcdefghijklmnopqrstuvwxy", "")]
    [InlineData("Abcdefghijklmnopqrstuvwxyz", "Team name needs to be a maximum of 25 characters.")]
    [InlineData("Hawke's Bay 11", "")]
    [InlineData("'Tigers", "Team name must start with an alphanumeric character and may consist of A-z, 0-9, single "
        + "quotes (') and spaces.")]
    public void Team_names(string name, string message) => Assert.Equal(message, NameRules.CheckClub(name));

    [Fact]
    public void Cleaned_texts_have_single_blanks() =>
        Assert.Equal("Tom Jerry", NameRules.Clean("  Tom\t& \nJerry  "));
}
