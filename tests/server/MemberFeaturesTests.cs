namespace Vantrel.Server.Tests;

/// <summary>Tests the rankings, the archive and the press office, which only members can use.</summary>
public sealed class MemberFeaturesTests : ManagerTests
{
    /// <summary>Instead of the ID of a division, pitch, region or season: requests all of them.</summary>
    const int All = -1;

    public MemberFeaturesTests() =>
        ChangeWorld(() => World.Managers.Edit(Manager).MemberUntil = World.Clock.Unix + 1_000_000);

    [Fact]
    public void Club_rankings_agree_with_the_figures_on_other_pages()
    {
        TestServer.Advance(TimeSpan.FromHours(1.5));
        var team = Game.Send(ApiHelper.GetTeamPage(OwnClub.Id)).Team;
        AssertOwnTotal("top_batting_lineup", RoundAsOnPage(team.BattingStars));
        AssertOwnTotal("top_bowling_lineup", RoundAsOnPage(team.BowlingStars));
        AssertOwnTotal("top_stadium", team.Stadium.Capacity);
        AssertOwnTotal("top_fan_club", team.FanClubSize);
        AssertOwnTotal("top_tsi", World.SquadOf(OwnClub).Sum(player => player.SkillIndex));
        AssertOwnTotal("top_salary", (int)World.Bank.SalariesOf(OwnClub));

        void AssertOwnTotal(string key, int total) =>
            Assert.Equal(total, Game.Send(ApiHelper.GetNearestStats(key)).Ranking.OwnClub!.Total);

        static int RoundAsOnPage(float stars) => int.Parse($"{stars:0}");
    }

    [Theory]
    [InlineData("top_batting_lineup")]
    [InlineData("top_bowling_lineup")]
    [InlineData("top_stadium")]
    [InlineData("top_fan_club")]
    [InlineData("top_tsi")]
    [InlineData("top_salary")]
    [InlineData("top_keeper")]
    [InlineData("top_fielding_side")]
    public void Club_rankings_list_the_fifty_clubs_around_the_managers_own(string key)
    {
        var ranking = Game.Send(ApiHelper.GetNearestStats(key)).Ranking;
        Assert.Equal(OwnClub.Id, ranking.OwnClub!.Team.Id);
        Assert.Equal(50, ranking.Leaders.Count);
        Assert.Equal(ranking.Leaders.OrderByDescending(club => club.Total), ranking.Leaders);
        // a new club isn't near the best one of the first division
        int strongestId = World.Clubs.MaxBy(club => Strength.Of(club, World).Total)!.Id;
        Assert.DoesNotContain(ranking.Leaders, club => club.Team.Id == strongestId);
        Assert.NotEmpty(Game.Send(ApiHelper.GetLeagueRankingStats(All, key)).Leagues);
    }

    [Theory]
    [InlineData("Batsman"), InlineData("Bowlers"), InlineData("Seamer"), InlineData("Spinner")]
    public void Player_rankings_can_be_limited_by_age(string discipline)
    {
        const int MinAge = 20 * Core.Player.DaysAYear;
        const int MaxAge = 24 * Core.Player.DaysAYear;
        var players = Game.Send(ApiHelper.GetPlayerRankingStats(All, All, MinAge, MaxAge, discipline)).Players;
        Assert.NotEmpty(players);
        // players who are 24 are included until their next birthday
        Assert.All(players, one => Assert.InRange(one.Player.Age, MinAge, MaxAge + Core.Player.DaysAYear - 1));
    }

    [Fact]
    public void Manager_ranking_by_wins_agrees_with_the_clubs_records()
    {
        TestServer.Advance(TimeSpan.FromHours(1.5));

        var ranking = Game.Send(ApiHelper.GetManagerRankingStats(All, All, "match_win")).Managers;

        var leader = ranking[0];
        Assert.Equal(CountWins(leader.Team.Id), leader.TotalPoints);
        var own = ranking.Single(manager => manager.Team.Id == OwnClub.Id);
        Assert.Equal(CountWins(OwnClub.Id), own.TotalPoints);

        int CountWins(int clubId) =>
            Game.Send(ApiHelper.GetRecordsHistory(clubId)).Seasons.Sum(season => season.HomeWins + season.AwayWins);
    }

    [Theory]
    [InlineData("player_level_pop")]
    [InlineData("invitee_level_up")]
    [InlineData("transfer")]
    [InlineData("CONTINUOUS_LOGIN_15_DAYS")]
    [InlineData("forum_like")]
    [InlineData("facebook_friends")]
    public void Manager_rankings_include_the_managers_own_entry(string key)
    {
        var ranking = Game.Send(ApiHelper.GetManagerRankingStats(All, All, key)).Managers;
        Assert.Contains(ranking, manager => manager.Team.Id == OwnClub.Id);
    }

    [Fact]
    public void Every_ranking_filter_option_has_results()
    {
        var options = Game.Send(ApiHelper.GetStatisticsDropdownOptions());
        Assert.Equal("Division I", options.Divisions[0].Name);
        Assert.Equal(2, options.Divisions[0].Id);
        Assert.All(options.Divisions, division =>
        {
            Assert.NotEmpty(Game.Send(ApiHelper.GetLeagueRankingStats(division.Id, "top_tsi")).Leagues);
            Assert.NotEmpty(GetClubRanking(divisionId: division.Id).Leaders);
        });
        Assert.NotEmpty(options.Regions);
        Assert.All(options.Regions, region => Assert.NotEmpty(GetClubRanking(regionId: region.Id).Leaders));
        Assert.NotEmpty(options.PitchTypes);
        Assert.All(options.PitchTypes, pitch =>
            Assert.NotEmpty(Game.Send(ApiHelper.GetPlayerRankingStats(All, pitch.Id, All, All, "Batsman")).Players)
        );
    }

    [Fact]
    public void Club_ranking_can_be_limited_to_a_manager_level()
    {
        const int NoLevel = 1;
        const int FirstLevel = 2;
        Assert.Equal(-1, GetClubRanking(managerLevel: NoLevel).UserRank);
        Assert.True(GetClubRanking(managerLevel: FirstLevel).UserRank > 0);
    }

    ClubRanking GetClubRanking(int divisionId = All, int managerLevel = All, int regionId = All) =>
        Game.Send(ApiHelper.GetTeamRankingStats("top_tsi", divisionId, managerLevel, All, regionId)).Ranking;

    [Fact]
    public void Transfer_statistics_balance_purchases_and_sales_of_clubs()
    {
        const long Price = 3_000_000_000;
        const int SellerId = 1;
        const int BuyerId = 2;
        var player = World.Cricketers[World.Clubs[SellerId].PlayerIds[0]];
        ChangeWorld(() =>
        {
            World.TransferHistory.RecordSale(player, SellerId, BuyerId, Price);
            // auctions in which nobody has bid, the first one for the same player
            const int Nobody = 0;
            World.TransferHistory.RecordSale(player, BuyerId, Nobody, price: 5);
            var otherPlayer = World.Cricketers[World.Clubs[3].PlayerIds[0]];
            for (int i = 0; i < 700; i++)
                World.TransferHistory.RecordSale(otherPlayer, from: 3, Nobody, price: 1);
            // deletes old auctions, but not the last sale of a player
            World.TransferHistory.PassDay();
        });

        var balances = GetStatistics("difference_desc");
        Assert.Equal([1, 2], balances.Select(club => club.Rank));
        Assert.Equal([SellerId, BuyerId], balances.Select(club => club.Team.Id));
        Assert.Equal([Price, -Price], balances.Select(club => club.Difference));
        Assert.Equal(BuyerId, GetStatistics("players_bought_desc")[0].Team.Id);
        Assert.Equal(Price, Assert.Single(World.SalesOfPlayer[player.Id], sale => sale.ToClubId != 0).Amount);

        ChangeWorld(() => World.Calendars.Edit(World.Calendar).Season += 2);
        Assert.Empty(GetStatistics("difference_desc"));

        List<TransferStats> GetStatistics(string order) =>
            Game.Send(ApiHelper.GetTransferStats(All, order)).TransferStats;
    }

    [Fact]
    public void Club_history_has_one_entry_per_season()
    {
        var club = World.Clubs[World.Pyramid.LeaguesOf(1)[0].Table[0].ClubId];
        ChangeWorld(() =>
        {
            var book = World.ClubBooks.Edit(World.ClubRecords.GetOrCreateBook(club));
            // in the first season, the club was promoted twice
            AddSeason(1, division: 9, place: 1);
            AddSeason(1, division: 8, place: 2);
            AddSeason(2, division: 2, place: 3, cupPlace: 1);
            AddSeason(3, division: 1, place: 4, cupPlace: 2);
            AddCup(season: 1);
            AddCup(season: 3);
            AddCup(season: 3);

            void AddSeason(int season, int division, int place, int cupPlace = 0) =>
                book.Seasons.Add(
                    new()
                    {
                        Season = season,
                        Division = division,
                        Place = place,
                        CupPlace = cupPlace,
                    }
                );

            void AddCup(int season) =>
                book.Cups.Add(
                    new()
                    {
                        Season = season,
                        Place = 1,
                        Cup = "Legends Cup",
                    }
                );
        });

        var history = Game.Send(ApiHelper.GetClubHistory(club.Id)).Events;
        Assert.Equal(["Season 3", "Season 2", "Season 1"], history.Select(entry => entry.DateText));
        Assert.Equal(
            [
                "4th in the Vantrel Premier, 2nd in its cup. Won the Legends Cup twice",
                "3rd in Division II, won its cup, promoted",
                "1st in the qualifiers, promoted. 2nd in Division VIII, promoted. Won the Legends Cup",
            ],
            history.Select(entry => entry.Description)
        );
    }

    [Fact]
    public void Player_archive_keeps_performances_after_matches_are_deleted()
    {
        TestServer.Advance(TimeSpan.FromHours(1));
        var player = World.PlayersOf(OwnClub).MaxBy(player => player.Season.Runs)!;
        int runs = player.Season.Runs;
        int season = World.Calendar.Season;
        var history = GetHistory(All);
        Assert.Equal(season, history.SeasonId);
        Assert.Equal(runs, history.LeaguePerformances.Sum(performance => performance.RunsScored));
        Assert.All(history.LeaguePerformances, performance =>
        {
            Assert.True(performance.Match.Id > 0);
            Assert.True(performance.Match.Involves(OwnClub.Id));
        });

        // in the next season, the old one is shown until the player's first match
        var league = World.Leagues[OwnClub.LeagueId];
        ChangeWorld(() =>
        {
            World.Statistics.Close(player, league);
            World.Leagues.Edit(league).Season++;
        });
        Assert.Equal(season, GetHistory(All).SeasonId);

        ChangeWorld(() => World.ClubMatches.RemoveBefore(season + 1));
        var keptPerformances = GetHistory(season).LeaguePerformances;
        Assert.Equal(runs, keptPerformances.Sum(performance => performance.RunsScored));
        Assert.All(keptPerformances, performance => Assert.Equal(0, performance.Match.Id));

        ChangeWorld(() => World.MatchPerformances.RemoveBefore(season + 1));
        Assert.Empty(GetHistory(season).LeaguePerformances);

        MatchPerformanceData GetHistory(int season) => Game.Send(ApiHelper.GetPerformanceHistory(player.Id, season));
    }

    ApiResponse WritePressRelease(string title, string text = "Some news") =>
        Game.Send(ApiHelper.CreatePressRelease(title, text));

    [Fact]
    public void Members_can_write_three_press_releases_a_day()
    {
        var nonMember = SignUp();
        Assert.Equal(ResponseStatus.Error, nonMember.Send(ApiHelper.CreatePressRelease("No", "member")).Status);
        Assert.Equal(ResponseStatus.Error, WritePressRelease(" ", "Blank").Status);
        Assert.Equal(ResponseStatus.Error, WritePressRelease("Long", new string('x', 2001)).Status);

        foreach (string title in new[] { "One", "Two", "Three" })
            Assert.Equal(ResponseStatus.Success, WritePressRelease(title).Status);
        Assert.Equal(ResponseStatus.Error, WritePressRelease("Four").Status);
    }

    [Fact]
    public void Followers_can_read_press_releases_until_they_are_removed()
    {
        int ownClubId = OwnClub.Id;
        var follower = SignUp();
        follower.Send(ApiHelper.FollowTeam(ownClubId));
        WritePressRelease("One");
        WritePressRelease("Two");
        var list = follower.Send(ApiHelper.GetPressReleases(ownClubId)).PressReleasesList;
        Assert.Equal(["Two", "One"], list.Select(release => release.Title));

        int id = World.Inbox.Last(notice => notice.Page == PageNames.PressRelease).PageId;
        var page = follower.Send(ApiHelper.GetPressRelease(id));
        Assert.Equal("Two", page.PressRelease!.Title);
        Assert.Equal("Leeds Lions", page.Team.Name);

        // managers can't report themselves
        Assert.Equal(ResponseStatus.Error, Game.Send(ApiHelper.ReportPressRelease(id)).Status);
        follower.Send(ApiHelper.ReportPressRelease(id));
        var removeCommand = World.PublicTexts.Commands.Single(command => command.Name == "remove");
        ChangeWorld(() => Assert.Equal("Done.", removeCommand.Execute($"P{id}")));
        Assert.Equal(ResponseStatus.Error, follower.Send(ApiHelper.GetPressRelease(id)).Status);
        Assert.DoesNotContain(World.Inbox, notice => notice.Page == PageNames.PressRelease && notice.PageId == id);
    }

    [Fact]
    public void Only_members_can_choose_their_players_shirts()
    {
        const int NewShirt = 9;
        Assert.Equal(ResponseStatus.Error, Game.Send(ApiHelper.SaveShirtType(ComputerClubs.ShirtCount)).Status);
        Game.Send(ApiHelper.SaveShirtType(NewShirt));
        Assert.Equal(NewShirt, Game.Send(ApiHelper.GetClubDesign()).ShirtType);
        Assert.Equal(NewShirt, Game.Send(ApiHelper.GetPlayerList(0)).Players[0].ShirtType);

        ChangeWorld(() => World.Managers.Edit(Manager).MemberUntil = 0);
        Assert.Equal(ResponseStatus.Error, Game.Send(ApiHelper.SaveShirtType(3)).Status);
    }

    [Fact]
    public void Rankings_are_closed_when_the_membership_ends()
    {
        ChangeWorld(() => World.Managers.Edit(Manager).MemberUntil = 0);
        Assert.Equal(ResponseStatus.Error, Game.Send(ApiHelper.GetNearestStats("top_tsi")).Status);
    }
}
