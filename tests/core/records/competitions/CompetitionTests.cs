/*
 * Checks the short texts that competition records make for display: team names in league tables
 * and headings of cup stages.
 */
namespace Vantrel.Core.Tests;

public class CompetitionTests
{
    /// <summary>
    /// Names of up to 25 characters stay whole. In the last case the second word is too long to
    /// help, and two dots replace it.
    /// </summary>
    [Theory]
    [InlineData("The Northern Lights Cricket", "The N")]
    [InlineData("Northern Lights Cricket XI", "Northern L")]
    [InlineData("Northern Lights Cricket X", "Northern Lights Cricket X")]
    [InlineData("Abcdefghijklmnopqrstuvwxyz", "Abcdefghijklmnopqrstuvwxyz")]
    [InlineData("An Abcdefghijklmnopqrstuvwxyz", "An..")]
    public void League_tables_shorten_long_team_names(string name, string shown) =>
        Assert.Equal(shown, new LeagueStatus { team_name = name }.getTruncatedTeamName());

    /// <summary>
    /// Only the knockout heading depends on the number; "playOff" just gets a capital letter.
    /// </summary>
    [Theory]
    [InlineData("KNOCKOUT", 2, "Round of 512")]
    [InlineData("KNOCKOUT", 6, "Round of 32")]
    [InlineData("KNOCKOUT", 7, "Round of 16")]
    [InlineData("playOff", 2, "PlayOff")]
    public void Cup_stages(string name, int number, string heading) =>
        Assert.Equal(heading, new CupStage { name = name, number = number }.getHeading());
}
