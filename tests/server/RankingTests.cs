namespace Vantrel.Server.Tests;

/// <summary>Tests the reputation of managers, and the rankings of managers and clubs.</summary>
public sealed class RankingTests : ManagerTests
{
    [Fact]
    public void Reputation_page_lists_how_points_were_earned()
    {
        for (int i = 1; i <= 25; i++)
            World.Reputations.Earn(Manager, i, $"Deed {i}");
        World.Commit();
        var page = Game.Send(ApiHelper.GetReputationPage());
        Assert.Equal(
            (20, true, "Deed 25"),
            (page.Log.Entries.Count, page.HasMoreEntries, page.Log.Entries[0].Description)
        );
        var rest = Game.Send(ApiHelper.GetMoreReputationLogs(20, 1));
        Assert.Equal([5, 4, 3, 2, 1], rest.Log.Entries.Take(5).Select(line => line.Points));
        Assert.Equal(Reputations.PointsOf(page.NextManagerLevel) - Manager.Reputation, page.MissingPoints);

        int weeks = Manager.Academy.FreeWeeks;
        World.Reputations.Earn(Manager, 1_000_000, "Everything");
        Assert.Equal(
            weeks + AcademyBook.WeeksPerLevel * (Reputations.MaxLevel - Market.LevelForAnybody),
            Manager.Academy.FreeWeeks
        );
        World.Commit();
        var best = Game.Send(ApiHelper.GetReputationLeaderboard());
        Assert.Equal((1, Manager.ClubId), (best.UserRank, best.Leaders[0].TeamId));
        var levels = Game.Send(ApiHelper.GetManagerLevels()).ManagerLevels;
        Assert.Equal(Reputations.MaxLevel, levels.Count);
        // every level brings something new: if not a page, then better players on the market, or free weeks at the
        // academy
        Assert.All(levels.Where(level => level.Number >= 3), level => Assert.NotEmpty(level.Features));
    }

    [Fact]
    public void Clubs_are_ranked_in_the_world_and_in_their_country()
    {
        int own = Manager.ClubId;
        var world = Game.Send(ApiHelper.GetClubLeaderboard(0));
        var country = Game.Send(ApiHelper.GetClubLeaderboard(own));
        Assert.Equal(
            World.Pyramid.Of(1)[0].Table.Select(standing => standing.ClubId),
            world.Leaders.Take(10).Select(user => user.TeamId)
        );
        Assert.Equal(["I · 1st", "I · 2nd"], world.Leaders.Take(2).Select(user => user.DivisionText));
        Assert.All(country.Leaders, user =>
            Assert.Equal(World.Clubs[own].CountryId, World.Clubs[user.TeamId].CountryId)
        );
        Assert.InRange(country.UserRank, 1, world.UserRank - 1);

        var rich = Game.Send(ApiHelper.GetNetWorthLeaderboard(0)).Leaders;
        Assert.Equal(rich.OrderByDescending(user => user.TeamNetWorth), rich);
        Assert.Equal(World.Clubs.Max(club => NetWorth.Of(club, World).Total), rich[0].TeamNetWorth);

        // the leaderboard lists the best clubs, and the manager's own club between the two above and the two below it
        var board = Game.Send(ApiHelper.GetRichestClubs());
        Assert.Equal(rich.Take(10).Select(user => user.TeamId), board.Leaders.Select(row => row.User.TeamId));
        Assert.Equal(own, board.Neighbours[2].User.TeamId);

        World.ClubRecords.PassDay();
        World.Clubs.Edit(World.Clubs[rich[0].TeamId]).Money += 1000;
        World.Commit();
        Assert.Equal(
            [1000, 0],
            Game.Send(ApiHelper.GetRichestClubs()).Leaders.Take(2).Select(row => row.NetWorthChange)
        );
    }
}
