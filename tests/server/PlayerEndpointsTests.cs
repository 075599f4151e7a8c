namespace Vantrel.Server.Tests;

/// <summary>Tests the page of a player, and what managers can change there.</summary>
public sealed class PlayerEndpointsTests : ManagerTests
{
    const int RenamePrice = 50;
    const int MovePrice = 50;

    Cricketer FirstPlayer => World.Cricketers[OwnClub.PlayerIds[0]];

    PlayerProfileData GetProfile(int id) => Game.Send(ApiHelper.GetPlayerProfile(id, fromAuction: false));

    ApiResponse StartAuction(Cricketer player) => Game.Send(ApiHelper.StartAuction(player.Id, 50_000, 24));

    [Fact]
    public void Player_for_sale_is_marked_on_the_squad_and_player_pages()
    {
        var player = FirstPlayer;
        Assert.Equal(ResponseStatus.Success, StartAuction(player).Status);

        var squad = Game.Send(ApiHelper.GetPlayerList(0)).Players;
        var playerForSale = Assert.Single(squad, one => one.CurrentAuctionStatus == "ON_AUCTION");
        Assert.Equal(player.Id, playerForSale.Id);
        Assert.Equal("ON_AUCTION", GetProfile(player.Id).Player.CurrentAuctionStatus);
    }

    [Fact]
    public void Seller_is_told_which_friends_cannot_buy_the_player()
    {
        var bobsGame = SignUp("Bob Ray");
        var ann = FindManager("Ann Lee");
        var bob = FindManager("Bob Ray");
        Game.Send(ApiHelper.FollowTeam(bob.ClubId));
        bobsGame.Send(ApiHelper.FollowTeam(ann.ClubId));
        var annsClub = World.Clubs.Edit(World.Clubs[ann.ClubId]);
        var star = World.Squads.AddYouth(annsClub, stars: 9.5f, days: 25 * Core.Player.DaysAYear);
        World.Commit();
        Assert.Equal("Bob Ray needs manager level 9 to buy him.", GetProfile(star.Id).WhoCantBuy);

        ChangeWorld(() => World.Managers.Edit(bob).Reputation = Reputations.PointsOf(9));
        Assert.Equal("", GetProfile(star.Id).WhoCantBuy);
    }

    [Fact]
    public void Skills_of_other_clubs_players_are_hidden_unless_they_are_for_sale()
    {
        var otherClub = World.Clubs.First(club =>
            club != OwnClub && club.PlayerIds.Count > 0 && World.AuctionsOf[club.Id].Count == 0
        );
        int id = otherClub.PlayerIds[0];
        ChangeWorld(() => World.Managers.Edit(Manager).MemberUntil = long.MaxValue);
        Assert.Equal("", GetProfile(id).Player.PlayerSkills.BowlingMain);
        Assert.Equal("", Game.Send(ApiHelper.GetMarketPrices(id)).Player.PlayerSkills.BowlingMain);

        ChangeWorld(() =>
            World.Auctions.Add(
                new()
                {
                    PlayerId = id,
                    SellerId = otherClub.Id,
                    AskingPrice = 1000,
                    EndsAt = long.MaxValue,
                }
            )
        );
        Assert.NotEqual("", GetProfile(id).Player.PlayerSkills.BowlingMain);
    }

    [Fact]
    public void Managers_see_the_skills_of_players_whom_they_have_lent_to_another_club()
    {
        var player = FirstPlayer;
        var borrower = World.Clubs.First(club => club != OwnClub && club.PlayerIds.Count > 0);

        ChangeWorld(() => World.Loans.Lend(player, borrower, World.Now + WorldClock.Day));

        Assert.NotEqual("", GetProfile(player.Id).Player.PlayerSkills.BowlingMain);
    }

    [Fact]
    public void Generated_players_have_unique_names()
    {
        ChangeWorld(World.PlayerDevelopment.PassSeason);
        var names = World
            .Cricketers.Where(player => player.ClubId != OwnClub.Id)
            .Select(player => player.Name)
            .ToList();
        Assert.Equal(names.Count, names.Distinct().Count());
    }

    /// <summary>
    /// Lets the club sign its first player just now, and gives the manager enough to rename him twice.
    /// </summary>
    Cricketer SignPlayer()
    {
        var player = FirstPlayer;
        TestServer.Advance(TimeSpan.FromMinutes(1));
        ChangeWorld(() =>
        {
            World.Cricketers.Edit(player).JoinedAt = World.Now;
            World.Managers.Edit(Manager).Glintcoins = 2 * RenamePrice;
        });
        return player;
    }

    [Fact]
    public void Only_new_players_can_be_renamed()
    {
        var player = FirstPlayer;
        ChangeWorld(() => World.Cricketers.Edit(player).JoinedAt = 0);
        Game.ExpectRefusal(ApiHelper.RenamePlayer(player.Id, "Ray", "Bright"));

        SignPlayer();
        Game.ExpectSuccess(ApiHelper.RenamePlayer(player.Id, " Ray", "Bright"));
        Assert.Equal("Ray Bright", player.Name);
    }

    /// <summary>The page shows how long a new player can still be renamed.</summary>
    [Fact]
    public void Players_page_asks_for_a_new_name_until_he_has_been_renamed()
    {
        var player = SignPlayer();
        var profile = GetProfile(player.Id);
        Assert.True(profile.CanBeRenamed);
        Assert.True(profile.TimeLeftForPlayerRename > 0);

        Game.Send(ApiHelper.RenamePlayer(player.Id, "Ray", "Bright"));

        // he can be renamed again, but the page doesn't ask for it any more
        profile = GetProfile(player.Id);
        Assert.True(profile.CanBeRenamed);
        Assert.Equal(0, profile.TimeLeftForPlayerRename);
    }

    [Fact]
    public void Players_get_only_decent_names_in_letters_of_any_alphabet()
    {
        var player = SignPlayer();
        foreach (string lastName in new[] { " ", "Bright2", "<b>", "Wanker", new('a', 21) })
            Game.ExpectRefusal(ApiHelper.RenamePlayer(player.Id, "Ray", lastName));
        Game.ExpectSuccess(ApiHelper.RenamePlayer(player.Id, "রাফি", "হাসান"));
    }

    /// <summary>The game repeats a request if the response was lost.</summary>
    [Fact]
    public void Repeated_request_to_rename_a_player_costs_nothing()
    {
        var player = SignPlayer();
        Game.Send(ApiHelper.RenamePlayer(player.Id, " Ray", "Bright"));

        var response = Game.Send(ApiHelper.RenamePlayer(player.Id, " Ray", "Bright"));

        Assert.Equal("That's already his name.", response.Message);
        Assert.Equal(RenamePrice, Manager.Glintcoins);
    }

    [Fact]
    public void Members_can_swap_the_shirt_numbers_of_two_players()
    {
        var player = FirstPlayer;
        var otherPlayer = World.Cricketers[OwnClub.PlayerIds[1]];
        ChangeWorld(() =>
        {
            World.Cricketers.Edit(player).ShirtNumber = 12;
            World.Cricketers.Edit(otherPlayer).ShirtNumber = 7;
        });
        Game.ExpectRefusal(ApiHelper.UpdateShirtNumber(player.Id, 7));

        ChangeWorld(() => World.Managers.Edit(Manager).MemberUntil = long.MaxValue);
        Game.ExpectSuccess(ApiHelper.UpdateShirtNumber(player.Id, 7));
        Assert.Equal(7, player.ShirtNumber);
        Assert.Equal(12, otherPlayer.ShirtNumber);
    }

    [Fact]
    public void Player_can_move_once_to_another_home_region()
    {
        const int CanNotMoveAgain = -1;
        var player = FirstPlayer;
        ChangeWorld(() => World.Managers.Edit(Manager).Glintcoins = MovePrice);
        var countries = Game.Send(ApiHelper.GetPlayerRegionChangeData(player.Id)).Countries;
        var newCountry = countries.First(country => country.Id != player.CountryId);

        Game.ExpectSuccess(ApiHelper.ChangeRegion(player.Id, newCountry.Regions[0].Id));

        Assert.Equal(newCountry.Id, player.CountryId);
        Assert.Equal(0, Manager.Glintcoins);
        int priceOfNextMove = Game.Send(ApiHelper.GetPlayerRegionChangeData(player.Id)).GlintcoinsRequired;
        Assert.Equal(CanNotMoveAgain, priceOfNextMove);
    }

    /// <summary>Bidders must get the player for whom they have bid.</summary>
    [Fact]
    public void Players_can_not_be_changed_while_they_are_for_sale()
    {
        var player = SignPlayer();
        ChangeWorld(() => World.Managers.Edit(Manager).MemberUntil = long.MaxValue);
        int regionId = Game.Send(ApiHelper.GetPlayerRegionChangeData(player.Id)).Countries[0].Regions[0].Id;
        Assert.True(GetProfile(player.Id).CanBeRenamed);

        StartAuction(player);

        var profile = GetProfile(player.Id);
        Assert.False(profile.CanBeRenamed);
        Assert.Equal(0, profile.TimeLeftForPlayerRename);
        Assert.StartsWith("He is for sale.", Game.Send(ApiHelper.UpdateShirtNumber(player.Id, 9)).Message);
        Assert.StartsWith("He is for sale.", Game.Send(ApiHelper.ChangeRegion(player.Id, regionId)).Message);
    }

    /// <summary>Instead of the ID of a season: requests the latest one with matches, or all seasons together.</summary>
    const int LatestSeason = -1;
    const int AllSeasons = 0;

    SquadFiguresData GetBattingStatistics(int season) => Game.Send(ApiHelper.GetPlayerStats(0, "batting", season));

    /// <summary>Lets the first player score 120 runs in the current season, which is the fifth.</summary>
    Cricketer PlayFifthSeason()
    {
        var player = FirstPlayer;
        ChangeWorld(() =>
        {
            World.Leagues.Edit(World.Leagues[OwnClub.LeagueId]).Season = 5;
            World.Cricketers.Edit(player).Season = new()
            {
                Matches = 3,
                Innings = 3,
                Runs = 120,
            };
        });
        return player;
    }

    [Fact]
    public void Squad_and_player_pages_show_the_same_batting_average()
    {
        var player = PlayFifthSeason();

        var squadsPage = GetBattingStatistics(season: 5);
        var playersPage = Game.Send(ApiHelper.GetPlayerStatistics(player.Id, PlayerFiguresOption.SeasonType, 5));

        var entryOnSquadsPage = Assert.Single(squadsPage.Players);
        Assert.Equal(playersPage.Figures.Average, entryOnSquadsPage.Average);
    }

    [Fact]
    public void Season_statistics_include_players_who_have_left_since()
    {
        var player = PlayFifthSeason();

        Game.ExpectSuccess(ApiHelper.FirePlayer(player.Id));

        var statistics = GetBattingStatistics(LatestSeason);
        Assert.Equal([5], statistics.Seasons.Select(season => season.Id));
        // the player no longer exists, so the entry has no ID that leads to a page
        const int NoPage = 0;
        var formerPlayer = Assert.Single(statistics.Players, entry => entry.Runs == 120);
        Assert.Equal(NoPage, formerPlayer.PlayerId);
    }

    /// <summary>Each stay at the club has statistics of its own, which are added up.</summary>
    [Fact]
    public void Player_who_has_left_the_club_and_come_back_is_listed_once()
    {
        const int RunsOfFirstStay = 10;
        const int RunsOfSecondStay = 5;
        const int RunsOfNextSeason = 200;
        var player = FirstPlayer;
        var league = World.Leagues[OwnClub.LeagueId];
        int firstSeason = league.Season;
        AddRuns(RunsOfFirstStay);
        ChangeWorld(() => World.Statistics.Close(player, league));
        AddRuns(RunsOfSecondStay);
        var entry = Assert.Single(World.Statistics.Of(league, firstSeason), entry => entry.PlayerId == player.Id);
        Assert.Equal(RunsOfFirstStay + RunsOfSecondStay, entry.Figures.Runs);

        ChangeWorld(() => World.Leagues.Edit(league).Season++);
        AddRuns(RunsOfNextSeason);
        var totals = Assert.Single(GetBattingStatistics(AllSeasons).Players);
        Assert.Equal(RunsOfFirstStay + RunsOfSecondStay + RunsOfNextSeason, totals.Runs);

        void AddRuns(int runs)
        {
            var figures = new Figures
            {
                Matches = 1,
                Innings = 1,
                Runs = runs,
            };
            ChangeWorld(() => World.Statistics.AddMatch(player.Id, player.Name, OwnClub.Id, league, figures));
        }
    }

    [Fact]
    public void Statistics_show_the_previous_season_until_the_first_match()
    {
        int thisSeason = World.Leagues[OwnClub.LeagueId].Season;
        int previousSeason = thisSeason - 1;
        ChangeWorld(() =>
            World
                .ClubBooks.Edit(World.ClubRecords.GetOrCreateBook(OwnClub))
                .Seasons.Add(new() { Season = previousSeason })
        );
        var statistics = GetBattingStatistics(LatestSeason);
        Assert.Equal(previousSeason, statistics.SeasonId);
        Assert.DoesNotContain(statistics.Seasons, season => season.Id == thisSeason);

        PlayFirstMatch();
        Assert.Equal(thisSeason, GetBattingStatistics(LatestSeason).SeasonId);
    }

    /// <summary>Waits until the club has played its first league match, and returns it.</summary>
    ClubMatch PlayFirstMatch()
    {
        var match = World.MatchesOf(OwnClub.Id).MinBy(match => match.StartsAt)!;
        while (match.Status != MatchStatus.Ended)
            TestServer.Advance(TimeSpan.FromMinutes(1));
        return match;
    }

    [Fact]
    public void Player_history_credits_each_match_to_his_club_at_the_time()
    {
        var match = PlayFirstMatch();
        var player = FirstPlayer;
        var newClub = World.Clubs.First(club => !match.Has(club.Id) && club.PlayerIds.Count > 0);

        ChangeWorld(() => World.Squads.Transfer(player, OwnClub, newClub));

        var history = Game.Send(ApiHelper.GetPerformanceHistory(player.Id, match.Season));
        var performance = history.LeaguePerformances.Single(performance => performance.Match.Id == match.Id);
        var (own, opponent) = performance.SidesOf(newClub.Id);
        Assert.Equal(OwnClub.Id, own.TeamId);
        Assert.Equal(match.OpponentOf(OwnClub.Id), opponent.TeamId);
        // such as "123/4 (20.0)"
        const string RunsWicketsAndOvers = @"^\d+/\d+ \(\d+\.[0-5]\)$";
        Assert.Matches(RunsWicketsAndOvers, own.ScoreWithOvers);
    }

    /// <summary>The time machine is only open to clubs that have left the qualifiers.</summary>
    void LeaveQualifiers() =>
        ChangeWorld(() => World.Clubs.Edit(OwnClub).LeagueId = World.Pyramid.LeaguesOf(Pyramid.Divisions)[0].Id);

    void SetAge(Cricketer player, long years) =>
        ChangeWorld(() =>
            World.Cricketers.Edit(player).BornAt = World.Now - years * Core.Player.DaysAYear * WorldClock.Day
        );

    /// <summary>
    /// The time machine completes a skill level at once. It costs Glintcoins, and makes the player older.
    /// </summary>
    [Fact]
    public void Time_machine_charges_only_for_the_missing_part_of_a_level()
    {
        const int Age = 20;
        LeaveQualifiers();
        var player = FirstPlayer;
        SetAge(player, Age);

        // each level has 1000 points, so a quarter of the next one is missing at 5750
        var (priceOfLevel, daysForLevel) = GetPriceOfNextLevel(skill: 5000);
        var (priceOfQuarter, daysForQuarter) = GetPriceOfNextLevel(skill: 5750);

        Assert.Equal(Math.Ceiling(priceOfLevel / 4f), priceOfQuarter);
        Assert.Equal(Math.Ceiling(daysForLevel / 4f), daysForQuarter);

        (int Glintcoins, int Days) GetPriceOfNextLevel(int skill)
        {
            ChangeWorld(() => World.Cricketers.Edit(player).BowlingMain = skill);
            var level = Game.Send(ApiHelper.GetTimeMachineLevels(player.Id, "bowling_main")).Levels[0];
            return (level.GlintcoinsRequired, level.ResultingAge - Age * Core.Player.DaysAYear);
        }
    }

    [Fact]
    public void Time_machine_explains_why_a_player_cannot_use_it()
    {
        LeaveQualifiers();
        var player = FirstPlayer;
        ChangeWorld(() => World.Cricketers.Edit(player).BowlingMain = 5000);
        Assert.Equal("", GetReason());

        SetAge(player, 33);
        Assert.Contains("years", GetReason());

        string GetReason() => Game.Send(ApiHelper.GetTimeMachineLevels(player.Id, "bowling_main")).WhyNoLevels;
    }
}
