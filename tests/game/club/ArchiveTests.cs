/*
 * Runs the archive's page on canned responses that two fields steer. The response functions read
 * matchCount and areMatchesAvailable when the page asks, so a test changes what the server says by
 * setting a field before the step that causes the next request. CreatePage builds the page, a
 * ScreenDriver operates it, and the tests read the outcome from the text on the screen or from the
 * controls of the ArchiveView.
 */
using System.Runtime.CompilerServices;
using Vantrel.Core;
using Vantrel.Look;

namespace Vantrel.Game.Tests;

/// <summary>Tests the archive of a player's past matches, with canned responses.</summary>
public class ArchiveTests
{
    const int MatchesInList = 15;

    /// <summary>The server's message when it doesn't send the player's matches.</summary>
    const string Refusal = "Not now.";

    /// <summary>The number of league matches in the player's statistics.</summary>
    string matchCount = "15";

    /// <summary>Whether the server sends the player's matches, or refuses to.</summary>
    bool areMatchesAvailable = true;

    /// <summary>Creates the archive's page for a squad of two players.</summary>
    GamePage CreatePage()
    {
        // Ann Ray comes first, and the page opens on her without a tap. The tests rely on this
        // order.
        var squad = new PlayerListPage
        {
            Players = [new() { Id = 7, Name = "Ann Ray" }, new() { Id = 8, Name = "Bob Fox" }],
        };
        var matches = new MatchPerformanceData
        {
            SeasonId = 3,
            Seasons = [new() { Id = 3, Name = "Season 3" }],
            LeaguePerformances =
            [
                .. Enumerable
                    .Range(1, MatchesInList)
                    .Select(id => new MatchPerformance
                    {
                        Match = new() { Id = id },
                        BallsFaced = id,
                    }),
            ],
        };
        var refusal = new ApiResponse { Status = ResponseStatus.Error, Message = Refusal };
        // The matches and statistics are registered by path, and their functions ignore the
        // request, so both players get the same matches and the same count.
        return new(
            new ToPerformanceArchive(),
            (ApiHelper.GetPlayerList(0), squad),
            new(ApiHelper.GetPerformanceHistory(0, 0).Path, _ => areMatchesAvailable ? matches : refusal),
            new(ApiHelper.GetPlayerStatistics(0, "", 0).Path, _ => new PlayerProfileData
            {
                Figures = new() { Matches = matchCount },
            })
        )
        {
            Manager = new() { IsCorvalant = true },
        };
    }

    [Fact]
    public void Player_can_be_chosen_again_after_the_matches_failed_to_load()
    {
        areMatchesAvailable = false; // the server answers with an error message
        var driver = new ScreenDriver(CreatePage());
        driver.See(Refusal);
        // The player field must exist even though the page has only an error to show.
        var playerField = driver.Screen.FindDeep<ArchiveView>()!.Player;

        areMatchesAvailable = true;
        driver.Tap(playerField);
        // This picks the player whose matches have just failed to load, so choosing her must cause
        // a new request.
        driver.Tap("Ann Ray");

        driver.See("15 matches in the league");
    }

    [Fact]
    public void Player_whose_matches_fail_to_load_is_not_selected()
    {
        var driver = new ScreenDriver(CreatePage());
        driver.See("15 matches in the league");
        var playerField = driver.Screen.FindDeep<ArchiveView>()!.Player;
        Assert.Equal("Ann Ray", GetSelection(playerField));

        areMatchesAvailable = false; // the server answers with an error message
        driver.Tap(playerField);
        driver.Tap("Bob Fox");
        driver.See(Refusal);

        // Seeing the refusal first makes sure that the request for Bob Fox has failed by now. The
        // field must be back on the player whose matches are still shown.
        Assert.Equal("Ann Ray", GetSelection(playerField));
    }

    static string GetSelection(DropdownField field) => field.Options[field.SelectedIndex];

    [Fact]
    public void Archive_stays_on_the_chosen_player_when_he_has_played_another_match()
    {
        var page = CreatePage();
        var (driver, archive) = OpenArchiveOfBobFox(page);

        PlayAnotherMatch(page);
        driver.See("16 matches in the league");

        Assert.Equal("Bob Fox", GetSelection(archive.Player));
    }

    [Fact]
    public void Archive_keeps_its_scroll_position_when_the_player_has_played_another_match()
    {
        var page = CreatePage();
        var (driver, archive) = OpenArchiveOfBobFox(page);
        // The condition skips scroll views that move sideways and finds the one that scrolls down.
        var list = archive.FindDeep<ScrollView>(scroll => !scroll.IsHorizontal)!;
        list.ScrollOffset = 300;

        PlayAnotherMatch(page);
        driver.See("16 matches in the league");

        Assert.Equal(300, list.ScrollOffset);
    }

    /// <summary>
    /// The compiler fills in the name of the calling test, so the driver gets that name and not
    /// this helper's.
    /// </summary>
    static (ScreenDriver Driver, ArchiveView Archive) OpenArchiveOfBobFox(
        GamePage page,
        [CallerMemberName] string test = ""
    )
    {
        var driver = new ScreenDriver(page, test);
        driver.See("15 matches in the league");
        var archive = driver.Screen.FindDeep<ArchiveView>()!;
        driver.Tap(archive.Player);
        driver.Tap("Bob Fox");
        // Both players have 15 matches, so the text can't tell whether Bob Fox has loaded.
        // Settling takes the place of waiting for a text.
        driver.Settle();
        return (driver, archive);
    }

    void PlayAnotherMatch(GamePage page)
    {
        // The heading follows this count and not the list, which still holds 15 matches. The count
        // must change before the announcement that makes the page ask again.
        matchCount = "16";
        page.AnnounceChange();
    }
}
