namespace Vantrel.Server.Tests;

/// <summary>Tests the reputation of managers, and the rankings of managers and clubs.</summary>
public sealed class RankingTests : ManagerTests
{
    [Fact]
    public void Reputation_page_says_how_points_were_earned()
    {
        ChangeWorld(() => World.Reputations.Earn(Manager, 25, "A good deed"));

        var latestEntry = Game.Send(ApiHelper.GetReputationPage()).Log.Entries[0];

        Assert.Equal("A good deed", latestEntry.Description);
        Assert.Equal(25, latestEntry.Points);
    }

    [Fact]
    public void Reputation_page_shows_the_latest_twenty_entries_and_loads_older_ones_on_request()
    {
        EarnPoints(["Deed 1", "Deed 2", .. Enumerable.Repeat("Later deed", 20)]);

        var page = Game.Send(ApiHelper.GetReputationPage());
        Assert.Equal(Enumerable.Repeat("Later deed", 20), page.Log.Entries.Select(entry => entry.Description));
        Assert.True(page.HasMoreEntries);

        var olderEntries = GetOlderEntries(offset: 20);
        Assert.Equal(["Deed 2", "Deed 1"], olderEntries.Take(2).Select(entry => entry.Description));
    }

    /// <summary>Lets the manager earn a point for each of some deeds.</summary>
    void EarnPoints(string[] deeds) =>
        ChangeWorld(() =>
        {
            foreach (string deed in deeds)
                World.Reputations.Earn(Manager, 1, deed);
        });

    /// <summary>Requests only further entries of the log, without the rest of the page.</summary>
    IEnumerable<PointsLogEntry> GetOlderEntries(int offset) =>
        Game.Send(ApiHelper.GetMoreReputationLogs(offset, skipsPage: 1)).Log.Entries;

    /// <summary>Managers reach the next level when they have earned enough reputation.</summary>
    [Fact]
    public void Reputation_page_shows_how_many_points_are_missing_for_the_next_level()
    {
        ChangeWorld(() => World.Reputations.Earn(Manager, 1, reason: "Test"));

        var page = Game.Send(ApiHelper.GetReputationPage());

        Assert.Equal(Reputations.PointsOf(page.NextManagerLevel), Manager.Reputation + page.MissingPoints);
    }

    /// <summary>
    /// Up to level 15, managers can buy better players with each level. Each level above earns four weeks at the academy.
    /// </summary>
    [Fact]
    public void Highest_manager_levels_earn_free_weeks_at_the_academy()
    {
        int weeksAtFirst = Manager.Academy.FreeWeeks;

        ReachLevel(15);
        Assert.Equal(weeksAtFirst, Manager.Academy.FreeWeeks);

        ReachLevel(20);
        Assert.Equal(weeksAtFirst + 5 * 4, Manager.Academy.FreeWeeks);
    }

    void ReachLevel(int level)
    {
        int missingPoints = Reputations.PointsOf(level) - Manager.Reputation;
        ChangeWorld(() => World.Reputations.Earn(Manager, missingPoints, reason: "Test"));
    }

    [Fact]
    public void Manager_with_most_reputation_leads_the_leaderboard()
    {
        ChangeWorld(() => World.Reputations.Earn(Manager, 1_000_000, reason: "Test"));

        var leaderboard = Game.Send(ApiHelper.GetReputationLeaderboard());

        Assert.Equal(1, leaderboard.UserRank);
        Assert.Equal(Manager.ClubId, leaderboard.Leaders[0].TeamId);
    }

    /// <summary>A level may unlock a page, better players on the market, or free weeks at the academy.</summary>
    [Fact]
    public void Every_manager_level_from_the_third_brings_something_new()
    {
        var levels = Game.Send(ApiHelper.GetManagerLevels()).ManagerLevels;
        Assert.Equal(Reputations.MaxLevel, levels.Count);
        Assert.All(levels.Where(level => level.Number >= 3), level => Assert.NotEmpty(level.Features));
    }

    /// <summary>The first division is the highest. Its champion is shown as "I · 1st".</summary>
    [Fact]
    public void World_ranking_starts_with_the_clubs_of_the_first_division()
    {
        var firstDivision = World.Pyramid.LeaguesOf(1)[0].Table;

        var leaders = Game.Send(ApiHelper.GetClubLeaderboard(WholeWorld)).Leaders;

        Assert.Equal(firstDivision.Select(standing => standing.ClubId), leaders.Take(10).Select(user => user.TeamId));
        Assert.Equal(["I · 1st", "I · 2nd"], leaders.Take(2).Select(user => user.DivisionText));
    }

    /// <summary>
    /// Fewer clubs compete in a country, so the club has a better rank there than in the whole world.
    /// </summary>
    [Fact]
    public void Country_ranking_leaves_out_the_clubs_of_other_countries()
    {
        int rankInWorld = Game.Send(ApiHelper.GetClubLeaderboard(WholeWorld)).UserRank;

        // the club's ID stands for its country
        var ranking = Game.Send(ApiHelper.GetClubLeaderboard(OwnClub.Id));

        Assert.InRange(ranking.UserRank, 1, rankInWorld - 1);
        Assert.NotEmpty(ranking.Leaders);
        Assert.All(ranking.Leaders, user => Assert.Equal(OwnClub.CountryId, World.Clubs[user.TeamId].CountryId));
    }

    /// <summary>Asks for the clubs of all countries, in place of the ID of a club that is ranked in its country.</summary>
    const int WholeWorld = 0;

    /// <summary>The net worth of a club includes its money, its players and its stadium.</summary>
    [Fact]
    public void Net_worth_ranking_starts_with_the_richest_club()
    {
        var leaders = Game.Send(ApiHelper.GetNetWorthLeaderboard(WholeWorld)).Leaders;
        Assert.Equal(leaders.OrderByDescending(user => user.TeamNetWorth), leaders);
        Assert.Equal(World.Clubs.Max(club => NetWorth.Of(club, World).Total), leaders[0].TeamNetWorth);
    }

    /// <summary>The neighbours are the manager's own club, and those just above and below it.</summary>
    [Fact]
    public void Board_of_the_richest_clubs_shows_the_top_ten_and_the_managers_neighbours()
    {
        const int NeighboursAbove = 2;
        var richest = Game.Send(ApiHelper.GetNetWorthLeaderboard(WholeWorld)).Leaders.Take(10);

        var board = Game.Send(ApiHelper.GetRichestClubs());

        Assert.Equal(richest.Select(user => user.TeamId), board.Leaders.Select(row => row.User.TeamId));
        Assert.Equal(OwnClub.Id, board.Neighbours[NeighboursAbove].User.TeamId);
    }

    [Fact]
    public void Board_of_the_richest_clubs_shows_how_much_they_gained_today()
    {
        const int Gain = 1000;
        int richestId = Game.Send(ApiHelper.GetRichestClubs()).Leaders[0].User.TeamId;

        // a new day begins, on which only the richest club gains something
        ChangeWorld(World.ClubRecords.PassDay);
        ChangeWorld(() => World.Clubs.Edit(World.Clubs[richestId]).Money += Gain);

        var leaders = Game.Send(ApiHelper.GetRichestClubs()).Leaders;
        Assert.Equal([Gain, 0], leaders.Take(2).Select(row => row.NetWorthChange));
    }
}
