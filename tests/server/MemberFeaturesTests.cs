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
        int skillsOfSquad = World.SquadOf(OwnClub).Sum(player => player.SkillIndex);
        long salaries = World.Bank.SalariesOf(OwnClub);

        Assert.Equal(RoundAsOnPage(team.BattingStars), GetOwnFigure("top_batting_lineup"));
        Assert.Equal(RoundAsOnPage(team.BowlingStars), GetOwnFigure("top_bowling_lineup"));
        Assert.Equal(team.Stadium.Capacity, GetOwnFigure("top_stadium"));
        Assert.Equal(team.FanClubSize, GetOwnFigure("top_fan_club"));
        Assert.Equal(skillsOfSquad, GetOwnFigure("top_tsi"));
        Assert.Equal(salaries, GetOwnFigure("top_salary"));

        long GetOwnFigure(string ranking) => Game.Send(ApiHelper.GetNearestStats(ranking)).Ranking.OwnClub!.Total;

        static long RoundAsOnPage(float stars) => long.Parse($"{stars:0}");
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
        var ownEntry = ranking.Single(manager => manager.Team.Id == OwnClub.Id);
        Assert.Equal(CountWins(leader.Team.Id), leader.TotalPoints);
        Assert.Equal(CountWins(OwnClub.Id), ownEntry.TotalPoints);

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

        // the IDs of divisions begin at 2
        Assert.Equal((2, "Division I"), (options.Divisions[0].Id, options.Divisions[0].Name));
        foreach (var division in options.Divisions)
        {
            Assert.NotEmpty(Game.Send(ApiHelper.GetLeagueRankingStats(division.Id, "top_tsi")).Leagues);
            Assert.NotEmpty(GetClubRanking(divisionId: division.Id).Leaders);
        }

        Assert.NotEmpty(options.Regions);
        foreach (var region in options.Regions)
            Assert.NotEmpty(GetClubRanking(regionId: region.Id).Leaders);

        Assert.NotEmpty(options.PitchTypes);
        foreach (var pitch in options.PitchTypes)
            Assert.NotEmpty(Game.Send(ApiHelper.GetPlayerRankingStats(All, pitch.Id, All, All, "Batsman")).Players);
    }

    [Fact]
    public void Club_ranking_can_be_limited_to_a_manager_level()
    {
        const int NotRanked = -1;
        int ownLevel = Reputations.LevelOf(Manager);

        var rankingOfOwnLevel = GetClubRanking(managerLevel: ManagerScale.IdOf(ownLevel));
        var rankingOfAnotherLevel = GetClubRanking(managerLevel: ManagerScale.IdOf(ownLevel - 1));

        Assert.True(rankingOfOwnLevel.UserRank > 0);
        Assert.Equal(NotRanked, rankingOfAnotherLevel.UserRank);
    }

    ClubRanking GetClubRanking(int divisionId = All, int managerLevel = All, int regionId = All) =>
        Game.Send(ApiHelper.GetTeamRankingStats("top_tsi", divisionId, managerLevel, All, regionId)).Ranking;

    [Fact]
    public void Transfer_statistics_balance_purchases_and_sales_of_clubs()
    {
        const long Price = 3_000_000_000;
        const int SellerId = 1;
        const int BuyerId = 2;
        const int Nobody = 0;
        var player = World.Cricketers[World.Clubs[SellerId].PlayerIds[0]];
        ChangeWorld(() =>
        {
            World.TransferHistory.RecordSale(player, SellerId, BuyerId, Price);
            // nobody bids for him at his next auction, which therefore doesn't count
            World.TransferHistory.RecordSale(player, BuyerId, Nobody, price: 5);
        });

        var balances = GetStatistics("difference_desc");
        Assert.Equal([1, 2], balances.Select(club => club.Rank));
        Assert.Equal([SellerId, BuyerId], balances.Select(club => club.Team.Id));
        Assert.Equal([Price, -Price], balances.Select(club => club.Difference));
        Assert.Equal(BuyerId, GetStatistics("players_bought_desc")[0].Team.Id);

        // the statistics cover this season and the last
        ChangeWorld(() => World.Calendars.Edit(World.Calendar).Season += 2);
        Assert.Empty(GetStatistics("difference_desc"));

        List<TransferStats> GetStatistics(string order) =>
            Game.Send(ApiHelper.GetTransferStats(All, order)).TransferStats;
    }

    /// <summary>The server deletes the oldest sales of computer managers each day, because there are so many.</summary>
    [Fact]
    public void Last_sale_of_a_player_is_kept_when_others_are_deleted()
    {
        const int SellerId = 1;
        const int BuyerId = 2;
        const int Nobody = 0;
        const int UnsuccessfulAuctions = 700;
        var player = World.Cricketers[World.Clubs[SellerId].PlayerIds[0]];
        var unwantedPlayer = World.Cricketers[World.Clubs[3].PlayerIds[0]];
        ChangeWorld(() =>
        {
            World.TransferHistory.RecordSale(player, SellerId, BuyerId, price: 1000);
            World.TransferHistory.RecordSale(player, BuyerId, Nobody, price: 5);
            for (int i = 0; i < UnsuccessfulAuctions; i++)
                World.TransferHistory.RecordSale(unwantedPlayer, unwantedPlayer.ClubId, Nobody, price: 1);
        });

        ChangeWorld(World.TransferHistory.PassDay);

        Assert.True(World.Sales.Count < UnsuccessfulAuctions);
        var sale = Assert.Single(World.SalesOfPlayer[player.Id], sale => sale.ToClubId != Nobody);
        Assert.Equal(1000, sale.Amount);
    }

    [Fact]
    public void Club_history_has_one_entry_per_season()
    {
        var club = World.Clubs[World.Pyramid.LeaguesOf(1)[0].Table[0].ClubId];
        ChangeWorld(() =>
        {
            // in the first season, the club was promoted twice
            AddLeague(season: 1, division: 9, place: 1);
            AddLeague(season: 1, division: 8, place: 2);
            AddWonCup(season: 1);
            AddLeague(season: 2, division: 2, place: 3, placeInLeaguesCup: 1);
            AddLeague(season: 3, division: 1, place: 4, placeInLeaguesCup: 2);
            AddWonCup(season: 3);
            AddWonCup(season: 3);
        });

        var history = Game.Send(ApiHelper.GetClubHistory(club.Id)).Events;

        Assert.Equal(
            [
                "Season 3: 4th in the Vantrel Premier, 2nd in its cup. Won the Legends Cup twice",
                "Season 2: 3rd in Division II, won its cup, promoted",
                "Season 1: 1st in the qualifiers, promoted. 2nd in Division VIII, promoted. Won the Legends Cup",
            ],
            history.Select(entry => $"{entry.DateText}: {entry.Description}")
        );

        ClubBook EditBook() => World.ClubBooks.Edit(World.ClubRecords.GetOrCreateBook(club));

        void AddLeague(int season, int division, int place, int placeInLeaguesCup = 0) =>
            EditBook()
                .Seasons.Add(
                    new()
                    {
                        Season = season,
                        Division = division,
                        Place = place,
                        CupPlace = placeInLeaguesCup,
                    }
                );

        void AddWonCup(int season) =>
            EditBook()
                .Cups.Add(
                    new()
                    {
                        Season = season,
                        Place = 1,
                        Cup = "Legends Cup",
                    }
                );
    }

    MatchPerformanceData GetPerformances(Cricketer player, int season) =>
        Game.Send(ApiHelper.GetPerformanceHistory(player.Id, season));

    [Fact]
    public void Player_archive_keeps_performances_after_matches_are_deleted()
    {
        TestServer.Advance(TimeSpan.FromMinutes(40));
        var player = World.PlayersOf(OwnClub).MaxBy(player => player.Season.Runs)!;
        int runs = player.Season.Runs;
        int season = World.Calendar.Season;
        var performances = GetPerformances(player, season).LeaguePerformances;
        Assert.Equal(runs, performances.Sum(performance => performance.RunsScored));
        Assert.All(performances, performance => Assert.True(performance.Match.Id > 0));
        Assert.All(performances, performance => Assert.True(performance.Match.Involves(OwnClub.Id)));

        ChangeWorld(() => World.ClubMatches.RemoveBefore(season + 1));
        performances = GetPerformances(player, season).LeaguePerformances;
        Assert.Equal(runs, performances.Sum(performance => performance.RunsScored));
        // there are no matches left to which the page could lead
        Assert.All(performances, performance => Assert.Equal(0, performance.Match.Id));

        ChangeWorld(() => World.MatchPerformances.RemoveBefore(season + 1));
        Assert.Empty(GetPerformances(player, season).LeaguePerformances);
    }

    [Fact]
    public void Player_archive_shows_the_last_season_until_his_first_match_in_the_next()
    {
        TestServer.Advance(TimeSpan.FromMinutes(20));
        var player = World.PlayersOf(OwnClub).MaxBy(player => player.Season.Runs)!;
        var league = World.Leagues[OwnClub.LeagueId];
        int firstSeason = World.Calendar.Season;
        Assert.Equal(firstSeason, GetPerformances(player, All).SeasonId);

        ChangeWorld(() =>
        {
            World.Statistics.Close(player, league);
            World.Leagues.Edit(league).Season++;
        });

        Assert.Equal(firstSeason, GetPerformances(player, All).SeasonId);
    }

    ApiResponse WritePressRelease(string title, string text = "Some news") =>
        Game.Send(ApiHelper.CreatePressRelease(title, text));

    [Fact]
    public void Members_can_write_three_press_releases_a_day()
    {
        var nonMember = SignUp();
        nonMember.ExpectRefusal(ApiHelper.CreatePressRelease("No", "member"));

        foreach (string title in new[] { "One", "Two", "Three" })
            Assert.Equal(ResponseStatus.Success, WritePressRelease(title).Status);
        Assert.Equal(ResponseStatus.Error, WritePressRelease("Four").Status);
    }

    [Fact]
    public void Press_release_needs_a_title_and_at_most_2000_characters()
    {
        string longestText = new('x', 2000);
        Assert.Equal(ResponseStatus.Error, WritePressRelease(title: " ", "No title").Status);
        Assert.Equal(ResponseStatus.Error, WritePressRelease("Too long", longestText + "x").Status);
        Assert.Equal(ResponseStatus.Success, WritePressRelease("Long", longestText).Status);
    }

    [Fact]
    public void Followers_can_read_a_clubs_press_releases()
    {
        int ownClubId = OwnClub.Id;
        var follower = SignUp();
        follower.Send(ApiHelper.FollowTeam(ownClubId));

        WritePressRelease("One");
        WritePressRelease("Two");

        var list = follower.Send(ApiHelper.GetPressReleases(ownClubId)).PressReleasesList;
        Assert.Equal(["Two", "One"], list.Select(release => release.Title));
        var notice = World.Inbox.Last(notice => notice.Page == PageNames.PressRelease);
        var page = follower.Send(ApiHelper.GetPressRelease(notice.PageId));
        Assert.Equal("Two", page.PressRelease!.Title);
        Assert.Equal("Leeds Lions", page.Team.Name);
    }

    [Fact]
    public void Operator_can_remove_a_reported_press_release()
    {
        int ownClubId = OwnClub.Id;
        var follower = SignUp();
        follower.Send(ApiHelper.FollowTeam(ownClubId));
        WritePressRelease("Rude");
        int id = World.Inbox.Last(notice => notice.Page == PageNames.PressRelease).PageId;

        // managers can't report themselves
        Game.ExpectRefusal(ApiHelper.ReportPressRelease(id));
        follower.Send(ApiHelper.ReportPressRelease(id));
        var removeCommand = World.PublicTexts.Commands.Single(command => command.Name == "remove");
        ChangeWorld(() => Assert.Equal("Done.", removeCommand.Execute($"P{id}")));

        follower.ExpectRefusal(ApiHelper.GetPressRelease(id));
        Assert.DoesNotContain(World.Inbox, notice => notice.Page == PageNames.PressRelease && notice.PageId == id);
    }

    [Fact]
    public void Only_members_can_choose_their_players_shirts()
    {
        const int NewShirt = 9;
        Game.ExpectSuccess(ApiHelper.SaveShirtType(NewShirt));
        Assert.Equal(NewShirt, Game.Send(ApiHelper.GetClubDesign()).ShirtType);
        Assert.Equal(NewShirt, Game.Send(ApiHelper.GetPlayerList(0)).Players[0].ShirtType);

        const int UnknownShirt = ComputerClubs.ShirtCount;
        Game.ExpectRefusal(ApiHelper.SaveShirtType(UnknownShirt));

        ChangeWorld(() => World.Managers.Edit(Manager).MemberUntil = 0);
        Game.ExpectRefusal(ApiHelper.SaveShirtType(3));
    }

    [Fact]
    public void Rankings_are_closed_when_the_membership_ends()
    {
        ChangeWorld(() => World.Managers.Edit(Manager).MemberUntil = 0);
        Game.ExpectRefusal(ApiHelper.GetNearestStats("top_tsi"));
    }
}
