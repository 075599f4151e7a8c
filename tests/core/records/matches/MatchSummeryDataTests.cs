/*
 * Checks that a match summary read from partial JSON keeps its default values, and how the players
 * in it are shown by a short name.
 */
namespace Vantrel.Core.Tests;

public class MatchSummeryDataTests
{
    [Fact]
    public void A_match_summary_keeps_its_defaults()
    {
        var summary = Json.createFromJSON<MatchSummeryData>(
            """{"match":{"id":7},"off_on_glintcoin":2,"match_achievements_data":[{"title":"Century"}]}""");

        Assert.Equal((7, 2), (summary.match.id, summary.off_on_glintcoin));
        Assert.Equal((-1, -1), (summary.glintcoins_for_revenge, summary.challenger_team_new_tier_id));
        Assert.Equal("Century", summary.match_achievements_data.Single().title);
        // The JSON doesn't mention preparation_bar_data at all, so the record has to create it
        // itself.
        Assert.Equal(-1, summary.preparation_bar_data.preparation_bar_fill_percentage);
    }

    /// <summary>
    /// The second word follows the initial, even if a third exists. Names that are already short,
    /// single words and empty names stay as they are.
    /// </summary>
    [Theory]
    [InlineData("arjun Mehra", "A. Mehra"), InlineData("Jean Paul Moreau", "J. Paul")]
    [InlineData("A. Mehra", "A. Mehra"), InlineData("Ng", "Ng"), InlineData("", "")]
    public void Names_are_shortened_to_an_initial(string name, string shown) =>
        Assert.Equal(shown, new MatchTeamSummaryPlayer { player_name = name }.getShortName());
}
