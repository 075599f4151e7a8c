/*
 * Checks that the data records survive a round trip through JSON, and that some of them derive the
 * right texts from their fields. The first test finds the record types by reflection, so a new
 * subclass of _DataModel or _ResponseDataModel is covered without being listed here. The others
 * read or build single records and compare what their methods return.
 */
namespace Vantrel.Core.Tests;

public class RecordsTests
{
    /// <summary>Finds fields that have no form in JSON, and records that hold their own kind without end.</summary>
    [Fact]
    public void Every_record_can_be_made_written_and_read()
    {
        var records = typeof(_DataModel).Assembly.GetExportedTypes().Where(type => !type.IsAbstract
            && (type.IsSubclassOf(typeof(_DataModel)) || type.IsSubclassOf(typeof(_ResponseDataModel)))).ToList();
        // GetMethod throws if the name has several overloads, so a second public createFromJSON
        // would break this line.
        var read = typeof(Json).GetMethod(nameof(Json.createFromJSON))!;

        Assert.All(records, type =>
        {
            // This needs a public constructor without parameters in every record type.
            string text = Activator.CreateInstance(type)!.encodeToJSON();
            // The texts are compared instead of the objects, so the records need no equality of
            // their own.
            Assert.Equal(text, read.MakeGenericMethod(type).Invoke(null, [text])!.encodeToJSON());
        });
        // Assert.All passes on an empty list, so this catches a filter that no longer finds the
        // records.
        Assert.True(records.Count > 50);
    }

    [Fact]
    public void A_match_summary_keeps_its_defaults()
    {
        var summary = Json.createFromJSON<MatchSummeryData>(
            """{"match":{"id":7},"off_on_glintcoin":2,"match_achievements_data":[{"title":"Century"}]}""");

        // The JSON leaves out the last two fields, and they must keep -1 instead of falling to 0.
        Assert.Equal((7, 2, -1, -1), (summary.match.id, summary.off_on_glintcoin, summary.glintcoins_for_revenge, summary.challenger_team_new_tier_id));
        Assert.Equal("Century", summary.match_achievements_data.Single().title);
        Assert.Equal(-1, summary.preparation_bar_data.preparation_bar_fill_percentage);
    }

    [Fact]
    public void Teams_tell_of_their_league_and_form()
    {
        var team = Json.createFromJSON<Team>(
            """{"name":"Kings","winning_streak":"WD","current_league_position":2,"league":{"name":"IV.3"}}""");

        Assert.Equal("Kings is currently on 2nd position in League IV.3.", team.getShareDescription());
        Assert.Equal("<color='#25A51A'>W</color> D ", team.getFormattedWinStreak());
        Assert.Equal("Kings is a BOT team, run by a Bureaucratic Government Organization.",
            Json.createFromJSON<Team>("""{"name":"Kings"}""").getShareDescription());
        Assert.Equal(("#C6BD53", "#CCCCCC"), (Team.getbannerColor("banner_10"), Team.getbannerColor("banner_11")));
    }

    /// <summary>
    /// "Northern Lights Cricket X" has 25 characters and stays, while "XI" makes it 26 and leaves
    /// the first word and the next initial. A single word is never cut here, however long.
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
    /// The number counts the rounds from the start, and each one halves the field: round 2 has 512
    /// teams, so round 6 has 512 / 16 = 32.
    /// </summary>
    [Theory]
    [InlineData("KNOCKOUT", 2, "Round of 512")]
    [InlineData("KNOCKOUT", 6, "Round of 32")]
    [InlineData("KNOCKOUT", 7, "Round of 16")]
    [InlineData("playOff", 2, "PlayOff")]
    public void Cup_stages(string name, int number, string heading) =>
        Assert.Equal(heading, new CupStage { name = name, number = number }.getHeading());
}
