namespace Vantrel.Server.Tests;

/// <summary>Tests the reputation of managers, and the rankings of managers and clubs.</summary>
public sealed class RankingTests : ManagerTests
{
    [Fact]
    public void Reputation_page_lists_how_points_were_earned()
    {
        for (int i = 1; i <= 25; i++) World.Reputations.Earn(Manager, i, $"Deed {i}");
        World.Commit();
        var page = Game.Send(ApiHelper.GetMrpPage());
        Assert.Equal((20, true, "Deed 25"), (page.Logs.Logs.Count, page.HasMoreLogs, page.Logs.Logs[0].Description));
        var rest = Game.Send(ApiHelper.GetMoreMrpLogs(20, 1));
        Assert.Equal([5, 4, 3, 2, 1], rest.Logs.Logs.Take(5).Select(line => line.Points));
        Assert.Equal(Reputations.PointsOf(page.NextManagerLevel) - Manager.Reputation, page.RequiredPoints);

        int weeks = Manager.Academy.FreeWeeks;
        World.Reputations.Earn(Manager, 1_000_000, "Everything");
        Assert.Equal(weeks + AcademyBook.WeeksPerLevel * (Reputations.MaxLevel - Market.LevelForAnybody), Manager.Academy.FreeWeeks);
        World.Commit();
        var best = Game.Send(ApiHelper.GetMrpLeaderboard());
        Assert.Equal((1, Manager.ClubId), (best.UserRank, best.Leaderboard[0].TeamId));
        var levels = Game.Send(ApiHelper.ManagerLevels()).ManagerLevels;
        Assert.Equal(Reputations.MaxLevel, levels.Count);
        // a level that unlocks no page unlocks more of the market, or gives free weeks at the academy
        Assert.All(levels.Where(level => level.Number >= 3), level => Assert.NotEmpty(level.Features));
    }

    [Fact]
    public void Clubs_are_ranked_in_the_world_and_in_their_country()
    {
        int own = Manager.ClubId;
        var world = Game.Send(ApiHelper.DashboardGlobalRankLeaderboard(0));
        var country = Game.Send(ApiHelper.DashboardGlobalRankLeaderboard(own));
        Assert.Equal(World.Pyramid.Of(1)[0].Table.Select(standing => standing.ClubId), world.BestUsersData.Take(10).Select(user => user.TeamId));
        Assert.Equal(["I · 1st", "I · 2nd"], world.BestUsersData.Take(2).Select(user => user.Division));
        Assert.All(country.BestUsersData, user => Assert.Equal(World.Clubs[own].CountryId, World.Clubs[user.TeamId].CountryId));
        Assert.InRange(country.CurrentUserGlobalRank, 1, world.CurrentUserGlobalRank - 1);

        var rich = Game.Send(ApiHelper.DashboardNetworthLeaderboard(0)).NetworthLeaderboard;
        Assert.Equal(rich.OrderByDescending(user => user.TeamNetworth), rich);
        Assert.Equal(World.Clubs.Max(club => Networth.Of(club, World).Total), rich[0].TeamNetworth);

        // the leaderboard lists the best clubs, and the manager's own club between the two above and the two below it
        var board = Game.Send(ApiHelper.GetNetworthLeaderboard());
        Assert.Equal(rich.Take(10).Select(user => user.TeamId), board.Leaderboard.Select(row => row.User.TeamId));
        Assert.Equal(own, board.MembersClose[2].User.TeamId);

        World.ClubRecords.PassDay();
        World.Clubs.Edit(World.Clubs[rich[0].TeamId]).Money += 1000;
        World.Commit();
        Assert.Equal([1000, 0], Game.Send(ApiHelper.GetNetworthLeaderboard()).Leaderboard.Take(2).Select(row => row.Change));
    }
}
