/*
 * Tests which season a ClubMatchList has selected, what it requests for it, and how it words a
 * result. Each test passes a MatchesPage to Show and then reads the list's state; only the last
 * one needs a ScreenDriver, because it looks for text. Option 0 stands for the recent matches.
 */
using Vantrel.Core;

namespace Vantrel.Game.Tests;

public class ClubMatchListTests
{
    const int ClubId = 1;

    /// <summary>The seasons are listed below the recent matches, the latest first, so a new one moves the others down.</summary>
    [Fact]
    public void Chosen_season_stays_selected_when_a_new_one_has_begun()
    {
        var list = new ClubMatchList();
        list.Show(CreatePage(seasons: [3, 2]), ClubId, own: true);
        SelectSeason(list, "Season 3");

        // Season 3 moves from index 1 to 2. A list that kept the index would now have Season 4
        // selected.
        list.Show(CreatePage(seasons: [4, 3, 2]), ClubId, own: true);

        Assert.Equal("Season 3", list.Season.Options[list.Season.SelectedIndex]);
    }

    [Fact]
    public void Selecting_a_season_requests_its_matches()
    {
        const int ChosenSeason = 3;
        var list = new ClubMatchList();
        list.Show(CreatePage(seasons: [ChosenSeason, 2]), ClubId, own: true);

        SelectSeason(list, "Season 3");

        // The option has only a name, so the list must find the season's ID for the request.
        var expectedRequest = ApiHelper.GetTeamMatches(ClubId, ChosenSeason, showAllFutureMatches: 1);
        Assert.Equal(expectedRequest, list.RequestFor(ClubId));
    }

    [Fact]
    public void Recent_matches_are_selected_at_the_beginning()
    {
        var list = new ClubMatchList();

        list.Show(CreatePage(seasons: [3, 2]), ClubId, own: true);

        Assert.Equal(0, list.Season.SelectedIndex);
    }

    /// <summary>
    /// The name must be among the options, because IndexOf returns -1 for others.
    /// </summary>
    static void SelectSeason(ClubMatchList list, string name) =>
        list.Season.SelectedIndex = list.Season.Options.ToList().IndexOf(name);

    static MatchesPage CreatePage(int[] seasons) =>
        new() { Seasons = [.. seasons.Select(id => new Season { Id = id, Name = $"Season {id}" })] };

    /// <summary>Neither a match that was called off nor a tie has a winner.</summary>
    [Fact]
    public void Match_that_was_called_off_is_not_shown_as_a_tie()
    {
        // Status and winner are those of a tie, so only ResultMessage tells them apart.
        var match = new Match
        {
            HomeTeamId = ClubId,
            Status = MatchStatus.Ended,
            WinnerTeamId = Match.NoTeam,
            ResultMessage = Match.CalledOff,
        };
        var list = new ClubMatchList();
        var driver = new ScreenDriver(list);

        list.Show(new() { EndedMatches = [match] }, ClubId, own: true);

        driver.See("Called off");
    }
}
