namespace Vantrel.Server.Tests;

/// <summary>Tests the reputation of managers, and the rankings of managers and clubs.</summary>
public sealed class RankingTests : ManagerTests
{
    [Fact]
    public void Reputation_page_lists_how_points_were_earned()
    {
        ChangeWorld(() =>
        {
            for (int points = 1; points <= 25; points++)
                World.Reputations.Earn(Manager, points, $"Deed {points}");
        });

        var page = Game.Send(ApiHelper.GetReputationPage());
        Assert.Equal(20, page.Log.Entries.Count);
        Assert.Equal("Deed 25", page.Log.Entries[0].Description);
        Assert.True(page.HasMoreEntries);
        Assert.Equal(Reputations.PointsOf(page.NextManagerLevel) - Manager.Reputation, page.MissingPoints);

        var nextPage = Game.Send(ApiHelper.GetMoreReputationLogs(20, 1));
        Assert.Equal([5, 4, 3, 2, 1], nextPage.Log.Entries.Take(5).Select(entry => entry.Points));
    }

    [Fact]
    public void Highest_manager_levels_earn_free_weeks_at_the_academy()
    {
        int weeksBefore = Manager.Academy.FreeWeeks;

        ChangeWorld(() => World.Reputations.Earn(Manager, 1_000_000, "Everything"));

        int levelsWithWeeks = Reputations.MaxLevel - Market.LevelForAnybody;
        Assert.Equal(weeksBefore + levelsWithWeeks * AcademyBook.WeeksPerLevel, Manager.Academy.FreeWeeks);
    }

    [Fact]
    public void Manager_with_most_reputation_leads_the_leaderboard()
    {
        ChangeWorld(() => World.Reputations.Earn(Manager, 1_000_000, "Everything"));

        var leaderboard = Game.Send(ApiHelper.GetReputationLeaderboard());

        Assert.Equal(1, leaderboard.UserRank);
        Assert.Equal(Manager.ClubId, leaderboard.Leaders[0].TeamId);
    }

    /// <summary>If not a page, then better players on the market, or free weeks at the academy.</summary>
    [Fact]
    public void Every_manager_level_from_the_third_brings_something_new()
    {
        var levels = Game.Send(ApiHelper.GetManagerLevels()).ManagerLevels;
        Assert.Equal(Reputations.MaxLevel, levels.Count);
        Assert.All(levels.Where(level => level.Number >= 3), level => Assert.NotEmpty(level.Features));
    }

    [Fact]
    public void Clubs_are_ranked_in_the_world_and_in_their_country()
    {
        const int WholeWorld = 0;
        var ranking = Game.Send(ApiHelper.GetClubLeaderboard(WholeWorld));
        var firstDivision = World.Pyramid.LeaguesOf(1)[0].Table;
        Assert.Equal(
            firstDivision.Select(standing => standing.ClubId),
            ranking.Leaders.Take(10).Select(user => user.TeamId)
        );
        Assert.Equal(["I · 1st", "I · 2nd"], ranking.Leaders.Take(2).Select(user => user.DivisionText));

        var countryRanking = Game.Send(ApiHelper.GetClubLeaderboard(OwnClub.Id));
        Assert.All(countryRanking.Leaders, user => Assert.Equal(OwnClub.CountryId, World.Clubs[user.TeamId].CountryId));
        Assert.InRange(countryRanking.UserRank, 1, ranking.UserRank - 1);
    }

    [Fact]
    public void Net_worth_ranking_starts_with_the_richest_club()
    {
        var leaders = Game.Send(ApiHelper.GetNetWorthLeaderboard(0)).Leaders;
        Assert.Equal(leaders.OrderByDescending(user => user.TeamNetWorth), leaders);
        Assert.Equal(World.Clubs.Max(club => NetWorth.Of(club, World).Total), leaders[0].TeamNetWorth);
    }

    [Fact]
    public void Board_of_the_richest_clubs_shows_the_top_ten_and_the_managers_neighbours()
    {
        var richest = Game.Send(ApiHelper.GetNetWorthLeaderboard(0)).Leaders.Take(10);

        var board = Game.Send(ApiHelper.GetRichestClubs());

        Assert.Equal(richest.Select(user => user.TeamId), board.Leaders.Select(row => row.User.TeamId));
        // two clubs are listed above and below the manager's
        Assert.Equal(OwnClub.Id, board.Neighbours[2].User.TeamId);
    }

    [Fact]
    public void Board_of_the_richest_clubs_shows_how_much_they_gained_today()
    {
        const int Gain = 1000;
        int richestId = Game.Send(ApiHelper.GetRichestClubs()).Leaders[0].User.TeamId;
        ChangeWorld(World.ClubRecords.PassDay);

        ChangeWorld(() => World.Clubs.Edit(World.Clubs[richestId]).Money += Gain);

        var board = Game.Send(ApiHelper.GetRichestClubs());
        Assert.Equal([Gain, 0], board.Leaders.Take(2).Select(row => row.NetWorthChange));
    }
}
