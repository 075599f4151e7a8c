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

        var squad = Game.Send(ApiHelper.GetPlayerList(OwnClub.Id)).Players;
        var playerForSale = Assert.Single(squad, one => one.CurrentAuctionStatus == "ON_AUCTION");
        Assert.Equal(player.Id, playerForSale.Id);
        Assert.Equal("ON_AUCTION", GetProfile(player.Id).Player.CurrentAuctionStatus);
    }

    /// <summary>The better a player is, the higher a manager's level must be to buy him.</summary>
    [Fact]
    public void Seller_is_told_which_friends_cannot_buy_the_player()
    {
        var star = AddStar();
        int neededLevel = Market.LevelFor(star);
        SignUpFriend("Bob Ray");

        SetLevelOfFriend(neededLevel - 1);
        Assert.Equal($"Bob Ray needs manager level {neededLevel} to buy him.", GetProfile(star.Id).WhoCantBuy);

        SetLevelOfFriend(neededLevel);
        Assert.Equal("", GetProfile(star.Id).WhoCantBuy);

        void SetLevelOfFriend(int level) =>
            ChangeWorld(() => World.Managers.Edit(FindManager("Bob Ray")).Reputation = Reputations.PointsOf(level));
    }

    Cricketer AddStar()
    {
        var star = World.Squads.AddYouth(World.Clubs.Edit(OwnClub), stars: 9.5f, days: 25 * Core.Player.DaysAYear);
        // a wicket-keeper would have more stars for that
        World.Cricketers.Edit(star).Keeping = 0;
        World.Commit();
        return star;
    }

    /// <summary>Signs up another manager. Managers who follow each other are friends.</summary>
    void SignUpFriend(string name)
    {
        int ownClubId = OwnClub.Id;
        var friendsGame = SignUp(name);
        friendsGame.Send(ApiHelper.FollowTeam(ownClubId));
        Game.Send(ApiHelper.FollowTeam(FindManager(name).ClubId));
    }

    /// <summary>Managers can buy a membership for extra features, but this isn't one of them.</summary>
    [Fact]
    public void Skills_of_another_clubs_player_are_hidden_even_from_members()
    {
        int id = PlayerOfOtherClub.Id;

        BecomeMember();

        Assert.Equal("", GetProfile(id).Player.PlayerSkills.BowlingMain);
        Assert.Equal("", Game.Send(ApiHelper.GetMarketPrices(id)).Player.PlayerSkills.BowlingMain);
    }

    [Fact]
    public void Skills_of_another_clubs_player_are_shown_only_while_he_is_for_sale()
    {
        var player = PlayerOfOtherClub;
        Assert.Equal("", GetProfile(player.Id).Player.PlayerSkills.BowlingMain);

        PutUpForSale(player);

        Assert.NotEqual("", GetProfile(player.Id).Player.PlayerSkills.BowlingMain);
    }

    void PutUpForSale(Cricketer player) =>
        ChangeWorld(() =>
            World.Market.Sell(World.Clubs[player.ClubId], player, price: Ratings.Worth(player, World.Now), hours: 24)
        );

    Cricketer PlayerOfOtherClub =>
        World.Cricketers.First(player =>
            player.ClubId > 0 && player.ClubId != OwnClub.Id && World.Market.AuctionOf(player) == null
        );

    [Fact]
    public void Managers_see_the_skills_of_players_whom_they_have_lent_to_another_club()
    {
        var player = FirstPlayer;
        var borrower = World.Clubs.First(club => club != OwnClub && club.PlayerIds.Count > 0);

        ChangeWorld(() => World.Loans.Lend(player, borrower, World.Now + WorldClock.Day));

        Assert.NotEqual("", GetProfile(player.Id).Player.PlayerSkills.BowlingMain);
    }

    /// <summary>The manager's first players are an exception: the game has named them.</summary>
    [Fact]
    public void Generated_players_have_unique_names()
    {
        // creates youngsters for players who retire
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
    Cricketer SignFirstPlayer()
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
        Game.ExpectRefusal(ApiHelper.RenamePlayer(player.Id, "Ray", "Bligh"));

        // the same player joins the club again, just now
        SignFirstPlayer();
        Game.ExpectSuccess(ApiHelper.RenamePlayer(player.Id, "Ray", "Bligh"));
        Assert.Equal("Ray Bligh", player.Name);
    }

    [Fact]
    public void Spaces_around_a_players_new_name_are_ignored()
    {
        var player = SignFirstPlayer();

        Game.ExpectSuccess(ApiHelper.RenamePlayer(player.Id, " Ray", "Bligh"));
        Assert.Equal("Ray Bligh", player.Name);

        Game.ExpectRefusal(ApiHelper.RenamePlayer(player.Id, " Ray", "Bligh"), "That's already his name.");
    }

    /// <summary>The page of a new player says how much time the manager has left to rename him.</summary>
    [Fact]
    public void Players_page_asks_for_a_new_name_only_once()
    {
        var player = SignFirstPlayer();
        Assert.True(AsksForName());

        Game.ExpectSuccess(ApiHelper.RenamePlayer(player.Id, "Ray", "Bligh"));

        Assert.False(AsksForName());

        bool AsksForName() => GetProfile(player.Id).TimeLeftForPlayerRename > 0;
    }

    [Fact]
    public void New_player_can_be_renamed_again()
    {
        var player = SignFirstPlayer();
        Assert.True(GetProfile(player.Id).CanBeRenamed);

        Game.ExpectSuccess(ApiHelper.RenamePlayer(player.Id, "Ray", "Bligh"));

        Assert.True(GetProfile(player.Id).CanBeRenamed);
    }

    [Fact]
    public void Players_can_have_names_in_any_alphabet()
    {
        var player = SignFirstPlayer();
        Game.ExpectSuccess(ApiHelper.RenamePlayer(player.Id, "রাফি", "হাসান"));
    }

    [Fact]
    public void Players_get_no_empty_indecent_or_very_long_names_and_none_with_digits_or_symbols()
    {
        const int MaxLength = 20;
        var player = SignFirstPlayer();

        AssertRefused(" ");
        AssertRefused("Wanker");
        AssertRefused(new('a', MaxLength + 1));
        AssertRefused("Bright2");
        AssertRefused("<b>");

        void AssertRefused(string lastName) => Game.ExpectRefusal(ApiHelper.RenamePlayer(player.Id, "Ray", lastName));
    }

    /// <summary>The game repeats a request if the response was lost.</summary>
    [Fact]
    public void Repeated_request_to_rename_a_player_costs_nothing()
    {
        var player = SignFirstPlayer();
        int glintcoinsBefore = Manager.Glintcoins;

        Game.Send(ApiHelper.RenamePlayer(player.Id, "Ray", "Bligh"));
        var response = Game.Send(ApiHelper.RenamePlayer(player.Id, "Ray", "Bligh"));

        Assert.Equal("That's already his name.", response.Message);
        Assert.Equal(glintcoinsBefore - RenamePrice, Manager.Glintcoins);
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

        BecomeMember();
        Game.ExpectSuccess(ApiHelper.UpdateShirtNumber(player.Id, 7));
        Assert.Equal(7, player.ShirtNumber);
        Assert.Equal(12, otherPlayer.ShirtNumber);
    }

    [Fact]
    public void Player_can_move_to_another_country()
    {
        var player = FirstPlayer;
        SetGlintcoins(MovePrice);

        var newCountry = MoveToAnotherCountry(player);

        Assert.Equal(newCountry.Id, player.CountryId);
        Assert.Equal(0, Manager.Glintcoins);
    }

    [Fact]
    public void Player_can_move_to_another_country_only_once()
    {
        const int CanNotMoveAgain = -1;
        var player = FirstPlayer;
        SetGlintcoins(2 * MovePrice);

        MoveToAnotherCountry(player);

        int priceOfNextMove = Game.Send(ApiHelper.GetPlayerRegionChangeData(player.Id)).GlintcoinsRequired;
        Assert.Equal(CanNotMoveAgain, priceOfNextMove);
    }

    Country MoveToAnotherCountry(Cricketer player)
    {
        var countries = Game.Send(ApiHelper.GetPlayerRegionChangeData(player.Id)).Countries;
        var newCountry = countries.First(country => country.Id != player.CountryId);
        Game.ExpectSuccess(ApiHelper.ChangeRegion(player.Id, newCountry.Regions[0].Id));
        return newCountry;
    }

    /// <summary>Usually, a player can be renamed for some days after he has joined the club.</summary>
    [Fact]
    public void New_player_can_not_be_renamed_while_he_is_for_sale()
    {
        var newPlayer = SignFirstPlayer();
        Assert.True(GetProfile(newPlayer.Id).CanBeRenamed);

        StartAuction(newPlayer);

        var profile = GetProfile(newPlayer.Id);
        Assert.False(profile.CanBeRenamed);
        Assert.Equal(0, profile.TimeLeftForPlayerRename);
    }

    [Fact]
    public void Player_can_not_change_his_shirt_or_region_while_he_is_for_sale()
    {
        var player = FirstPlayer;
        BecomeMember(); // only members can choose shirt numbers
        int regionId = Game.Send(ApiHelper.GetPlayerRegionChangeData(player.Id)).Countries[0].Regions[0].Id;

        StartAuction(player);

        Assert.StartsWith("He is for sale.", Game.Send(ApiHelper.UpdateShirtNumber(player.Id, 9)).Message);
        Assert.StartsWith("He is for sale.", Game.Send(ApiHelper.ChangeRegion(player.Id, regionId)).Message);
    }

    /// <summary>Instead of the ID of a season: requests the latest one with matches, or all seasons together.</summary>
    const int LatestSeason = -1;
    const int AllSeasons = 0;

    SquadFiguresData GetBattingStatistics(int season) => Game.Send(ApiHelper.GetPlayerStats(0, "batting", season));

    const int ThisSeason = 5;

    /// <summary>Returns a player who has scored runs in the current season.</summary>
    Cricketer ScoreRunsThisSeason(int runs)
    {
        var player = FirstPlayer;
        ChangeWorld(() =>
        {
            World.Leagues.Edit(World.Leagues[OwnClub.LeagueId]).Season = ThisSeason;
            World.Cricketers.Edit(player).Season = new()
            {
                Matches = 3,
                Innings = 3,
                Runs = runs,
            };
        });
        return player;
    }

    [Fact]
    public void Squad_and_player_pages_show_the_same_batting_average()
    {
        var player = ScoreRunsThisSeason(runs: 120);

        var squadsPage = GetBattingStatistics(ThisSeason);
        var playersPage = Game.Send(
            ApiHelper.GetPlayerStatistics(player.Id, PlayerFiguresOption.SeasonType, ThisSeason)
        );

        var entryOnSquadsPage = Assert.Single(squadsPage.Players);
        Assert.Equal(playersPage.Figures.Average, entryOnSquadsPage.Average);
    }

    [Fact]
    public void Season_statistics_include_players_who_have_left_since()
    {
        const int NoPage = 0;
        var player = ScoreRunsThisSeason(runs: 120);

        Game.ExpectSuccess(ApiHelper.FirePlayer(player.Id));

        var formerPlayer = Assert.Single(GetBattingStatistics(LatestSeason).Players, entry => entry.Runs == 120);
        Assert.Equal(NoPage, formerPlayer.PlayerId);
    }

    [Fact]
    public void Statistics_can_be_chosen_only_for_seasons_with_matches()
    {
        ScoreRunsThisSeason(runs: 120);
        Assert.Equal([ThisSeason], GetBattingStatistics(LatestSeason).Seasons.Select(season => season.Id));
    }

    /// <summary>Each stay at the club has statistics of its own, which are added up.</summary>
    [Fact]
    public void Player_who_has_left_the_club_and_come_back_is_listed_once_in_a_season()
    {
        var player = FirstPlayer;
        var league = World.Leagues[OwnClub.LeagueId];

        AddRuns(player, 10);
        // when a player leaves, his figures are stored, and he begins again at zero
        ChangeWorld(() => World.Statistics.StoreSeason(player, league));
        AddRuns(player, 5);

        var entry = Assert.Single(World.Statistics.CollectFigures(league, league.Season), entry =>
            entry.PlayerId == player.Id
        );
        Assert.Equal(10 + 5, entry.Figures.Runs);
        Assert.Equal(10 + 5, GetProfile(player.Id).Player.SeasonRuns);
    }

    [Fact]
    public void Statistics_of_all_seasons_add_up_a_players_runs()
    {
        var player = FirstPlayer;

        AddRuns(player, 10);
        ChangeWorld(() => World.Leagues.Edit(World.Leagues[OwnClub.LeagueId]).Season++);
        AddRuns(player, 200);

        var totals = Assert.Single(GetBattingStatistics(AllSeasons).Players);
        Assert.Equal(10 + 200, totals.Runs);
    }

    /// <summary>Adds a match of the current season in which a player of the club has scored runs.</summary>
    void AddRuns(Cricketer player, int runs)
    {
        var league = World.Leagues[OwnClub.LeagueId];
        var figures = new Figures
        {
            Matches = 1,
            Innings = 1,
            Runs = runs,
        };
        ChangeWorld(() => World.Statistics.AddMatch(player.Id, player.Name, OwnClub.Id, league, figures));
    }

    [Fact]
    public void Statistics_show_the_previous_season_until_the_first_match()
    {
        int thisSeason = World.Leagues[OwnClub.LeagueId].Season;
        int previousSeason = thisSeason - 1;
        AddSeasonToClubHistory(previousSeason);

        var statistics = GetBattingStatistics(LatestSeason);
        Assert.Equal(previousSeason, statistics.SeasonId);
        Assert.DoesNotContain(statistics.Seasons, season => season.Id == thisSeason);

        PlayFirstMatch();
        Assert.Equal(thisSeason, GetBattingStatistics(LatestSeason).SeasonId);
    }

    void AddSeasonToClubHistory(int season) =>
        ChangeWorld(() =>
        {
            var history = World.ClubBooks.Edit(World.ClubRecords.GetOrCreateBook(OwnClub));
            history.Seasons.Add(new() { Season = season });
        });

    /// <summary>Waits until the club has played its first league match, and returns it.</summary>
    ClubMatch PlayFirstMatch()
    {
        var match = World.MatchesOf(OwnClub.Id).MinBy(match => match.StartsAt)!;
        AdvanceToEndOf(match);
        return match;
    }

    /// <summary>
    /// The two sides of a match in the history on a player's page, with the one for which he played first.
    /// </summary>
    (MatchSide Own, MatchSide Opponent) GetSidesInHistory(Cricketer player, ClubMatch match)
    {
        var history = Game.Send(ApiHelper.GetPerformanceHistory(player.Id, match.Season));
        return history
            .LeaguePerformances.Single(performance => performance.Match.Id == match.Id)
            .SidesOf(player.ClubId);
    }

    [Fact]
    public void Player_history_credits_each_match_to_his_club_at_the_time()
    {
        var match = PlayFirstMatch();
        var player = FirstPlayer;
        var newClub = World.Clubs.First(club => !match.Has(club.Id) && club.PlayerIds.Count > 0);

        ChangeWorld(() => World.Squads.Transfer(player, OwnClub, newClub));

        var (own, opponent) = GetSidesInHistory(player, match);
        Assert.Equal(OwnClub.Id, own.TeamId);
        Assert.Equal(match.OpponentOf(OwnClub.Id), opponent.TeamId);
    }

    [Fact]
    public void Player_history_shows_the_clubs_runs_wickets_and_overs()
    {
        var match = PlayFirstMatch();
        var score = match.ScoreOf(OwnClub.Id);
        string overs = $"{score.Balls / 6}.{score.Balls % 6}"; // 18.2 means eighteen overs of six balls, and two more

        var (own, _) = GetSidesInHistory(FirstPlayer, match);

        Assert.Equal($"{score.Runs}/{score.Wickets} ({overs})", own.ScoreWithOvers);
    }

    /// <summary>The time machine is only open to clubs that have left the qualifiers.</summary>
    void LeaveQualifiers() =>
        ChangeWorld(() => World.Clubs.Edit(OwnClub).LeagueId = World.Pyramid.LeaguesOf(Pyramid.Divisions)[0].Id);

    void SetAge(Cricketer player, long years) =>
        ChangeWorld(() =>
            World.Cricketers.Edit(player).BornAt = World.Now - years * Core.Player.DaysAYear * WorldClock.Day
        );

    /// <summary>
    /// The time machine completes a skill level at once. It costs Glintcoins, and makes the player older. Each level has
    /// 1000 points, so only a quarter is missing at 5750.
    /// </summary>
    [Fact]
    public void Time_machine_charges_only_for_the_missing_part_of_a_level()
    {
        LeaveQualifiers();

        var (priceOfLevel, daysForLevel) = GetPriceOfNextLevel(skill: 5000);
        var (priceOfQuarter, daysForQuarter) = GetPriceOfNextLevel(skill: 5750);

        Assert.Equal(Math.Ceiling(priceOfLevel / 4f), priceOfQuarter);
        Assert.Equal(Math.Ceiling(daysForLevel / 4f), daysForQuarter);
    }

    /// <summary>
    /// Returns what the next level costs a young player who bowls this well: Glintcoins, and days of his life.
    /// </summary>
    (int Glintcoins, int Days) GetPriceOfNextLevel(int skill)
    {
        const int Age = 20;
        SetAge(FirstPlayer, Age);
        ChangeWorld(() => World.Cricketers.Edit(FirstPlayer).BowlingMain = skill);
        var level = Game.Send(ApiHelper.GetTimeMachineLevels(FirstPlayer.Id, "bowling_main")).Levels[0];
        return (level.GlintcoinsRequired, level.ResultingAge - Age * Core.Player.DaysAYear);
    }

    /// <summary>The time machine improves a player at once, but makes him older. So he must still be young.</summary>
    [Fact]
    public void Time_machine_explains_why_an_old_player_cannot_use_it()
    {
        LeaveQualifiers();
        var player = FirstPlayer;
        ChangeWorld(() => World.Cricketers.Edit(player).BowlingMain = 5000); // so that he can still improve
        Assert.Equal("", GetReason());

        SetAge(player, 33);
        Assert.Contains("years", GetReason());

        string GetReason() => Game.Send(ApiHelper.GetTimeMachineLevels(player.Id, "bowling_main")).WhyNoLevels;
    }

    /// <summary>Otherwise, managers could turn a few Glintcoins into more club money than a season brings.</summary>
    [Fact]
    public void Player_from_the_time_machine_has_to_prove_himself_before_other_clubs_pay_more_for_him()
    {
        LeaveQualifiers();
        SetGlintcoins(400);
        var player = FirstPlayer;
        SetAge(player, 20);
        ChangeWorld(() => World.Cricketers.Edit(player).BowlingMain = 5000);
        long priceBefore = World.MarketPrices.PriceOf(player);

        ChangeWorld(() => World.TimeMachine.RaiseSkill(Manager, player, "bowling_main", level: 10));

        Assert.True(Ratings.Worth(player, World.Now) > 1.5 * priceBefore);
        Assert.Equal(priceBefore, World.MarketPrices.PriceOf(player));
    }
}
