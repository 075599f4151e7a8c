/*
 * Checks the sentences and colours that a team record makes for display, from JSON that holds only
 * some of its fields.
 */
namespace Vantrel.Core.Tests;

public class TeamTests
{
    [Fact]
    public void Teams_tell_of_their_league_and_form()
    {
        var team = Json.createFromJSON<Team>(
            """{"name":"Kings","winning_streak":"WD","current_league_position":2,"league":{"name":"IV.3"}}""");

        Assert.Equal("Kings is currently on 2nd position in League IV.3.", team.getShareDescription());
        // Only the win is coloured, and a space follows each letter, the last one too.
        Assert.Equal("<color='#25A51A'>W</color> D ", team.getFormattedWinStreak());
        // Without a league, the team is described as a bot.
        Assert.Equal("Kings is a BOT team, run by a Bureaucratic Government Organization.",
            Json.createFromJSON<Team>("""{"name":"Kings"}""").getShareDescription());
        Assert.Equal(("#C6BD53", "#CCCCCC"), (Team.getbannerColor("banner_10"), Team.getbannerColor("banner_11")));
    }
}
