using Vantrel.Core;

namespace Vantrel.Game.Tests;

public class ClubMatchListTests
{
    const int ClubId = 1;

    /// <summary>The seasons are listed below the recent matches, the latest first. A new one moves the others down.</summary>
    [Fact]
    public void The_chosen_season_stays_selected_when_a_new_one_has_begun()
    {
        const int ChosenSeason = 3;
        var list = new ClubMatchList();
        list.Show(CreatePage(seasons: [ChosenSeason, 2]), ClubId, own: true);
        // the recent matches are at index 0, and the seasons follow
        list.Season.SelectedIndex = 1;

        list.Show(CreatePage(seasons: [4, ChosenSeason, 2]), ClubId, own: true);

        // the list requests the matches of the season that is selected
        var requestForChosenSeason = ApiHelper.GetTeamMatches(ClubId, ChosenSeason, showAllFutureMatches: 1);
        Assert.Equal(requestForChosenSeason, list.RequestFor(ClubId));
    }

    [Fact]
    public void Recent_matches_are_selected_at_the_beginning()
    {
        var list = new ClubMatchList();

        list.Show(CreatePage(seasons: [3, 2]), ClubId, own: true);

        Assert.Equal(0, list.Season.SelectedIndex);
    }

    static MatchesPage CreatePage(int[] seasons) =>
        new() { Seasons = [.. seasons.Select(id => new Season { Id = id, Name = $"Season {id}" })] };

    /// <summary>Neither a match that was called off nor a tie has a winner.</summary>
    [Fact]
    public void Match_that_was_called_off_is_not_shown_as_a_tie()
    {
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
