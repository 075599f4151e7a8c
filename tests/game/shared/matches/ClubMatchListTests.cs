using Vantrel.Core;

namespace Vantrel.Game.Tests;

public class ClubMatchListTests
{
    [Fact]
    public void The_chosen_season_stays_selected_when_a_new_one_has_begun()
    {
        var list = new ClubMatchList();
        list.Show(In(3, 2), 1, own: true);
        Assert.Equal(0, list.Season.SelectedIndex);
        list.Season.SelectedIndex = 1;
        list.Show(In(4, 3, 2), 1, own: true);
        Assert.Equal(ApiHelper.GetTeamMatches(1, 3, 1), list.RequestFor(1));

        static MatchesPage In(params int[] seasons) =>
            new() { Seasons = [.. seasons.Select(id => new Season { Id = id, Name = $"Season {id}" })] };
    }

    [Fact]
    public void Match_that_was_called_off_is_not_shown_as_a_tie()
    {
        var list = new ClubMatchList();
        var driver = new ScreenDriver(list);
        var match = new Match
        {
            HomeTeamId = 1,
            Status = MatchStatus.Ended,
            WinnerTeamId = Match.NoTeam,
            ResultMessage = Match.CalledOff,
        };
        list.Show(new() { EndedMatches = [match] }, 1, own: true);
        driver.See("Called off");
    }
}
