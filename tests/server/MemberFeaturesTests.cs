/*
 * Sends ranking, archive, press release and shirt requests through the test client `Game` and
 * compares the answers with figures read from `World` or from another page. The constructor first
 * turns the manager into a member; tests of refusals take that away again or sign up a second
 * manager. A test prepares its state by letting the test server's time advance or by editing
 * records inside `ChangeWorld`, and only then sends the request it checks. Small helpers wrap the
 * requests and pass `All` for filters that a test doesn't care about.
 */
namespace Vantrel.Server.Tests;

/// <summary>Tests the rankings, the archive and the press office, which only members can use.</summary>
public sealed class MemberFeaturesTests : ManagerTests
{
    /// <summary>Instead of the ID of a division, pitch, region or season: requests all of them.</summary>
    const int All = -1;

    /// <summary>The ranking of clubs by the skills of all their players together.</summary>
    const string TotalSkills = "top_tsi";

    /// <summary>
    /// xUnit creates a new instance for each test case, so this runs before each of them. The end
    /// of the membership is counted from the world's clock, which is the time that the tests
    /// advance.
    /// </summary>
    public MemberFeaturesTests() =>
        ChangeWorld(() => World.Managers.Edit(Manager).MemberUntil = World.Clock.Unix + 1_000_000);

    [Fact]
    public void Club_rankings_agree_with_the_clubs_own_page()
    {
        PlayFirstMatches();

        // Read only after the matches, and no time passes before the rankings are requested, so
        // that both answers describe the same state.
        var team = Game.Send(ApiHelper.GetTeamPage(OwnClub.Id)).Team;

        Assert.Equal(RoundAsOnPage(team.BattingStars), GetOwnFigure("top_batting_lineup"));
        Assert.Equal(RoundAsOnPage(team.BowlingStars), GetOwnFigure("top_bowling_lineup"));
        Assert.Equal(team.Stadium.Capacity, GetOwnFigure("top_stadium"));
        Assert.Equal(team.FanClubSize, GetOwnFigure("top_fan_club"));

        // The page has fractions where the ranking has whole numbers. Formatting with "0" rounds
        // to the nearest one, where a cast would cut off: 1234.6 becomes 1235, not 1234. The
        // format adds no group separators, so the text can be parsed again.
        static long RoundAsOnPage(float stars) => long.Parse($"{stars:0}");
    }

    [Fact]
    public void Club_rankings_add_up_the_skills_and_salaries_of_the_squad()
    {
        // The expected sums come straight from the world instead of a page, so they don't depend
        // on another request being right.
        int skillsOfSquad = World.SquadOf(OwnClub).Sum(player => player.SkillIndex);
        long salariesOfSquad = World.Bank.SalariesOf(OwnClub);

        Assert.Equal(skillsOfSquad, GetOwnFigure(TotalSkills));
        Assert.Equal(salariesOfSquad, GetOwnFigure("top_salary"));
    }

    /// <summary>
    /// Needed before comparing figures that come from results, such as wins, which would otherwise
    /// prove little.
    /// </summary>
    void PlayFirstMatches() => TestServer.Advance(TimeSpan.FromMinutes(40));

    /// <summary>Returns the figure by which a ranking compares the manager's club with others.</summary>
    long GetOwnFigure(string ranking) => Game.Send(ApiHelper.GetNearestStats(ranking)).Ranking.OwnClub!.Total;

    /// <summary>
    /// Two tests share these keys: one runs as a separate case for each key, the other loops over
    /// them for leagues. A key added here is therefore requested for clubs and for leagues.
    /// </summary>
    static readonly string[] clubRankings =
    [
        "top_batting_lineup",
        "top_bowling_lineup",
        "top_stadium",
        "top_fan_club",
        TotalSkills,
        "top_salary",
        "top_keeper",
        "top_fielding_side",
    ];

    /// <summary>
    /// `MemberData` finds its data by name and needs a public static member, so the private array
    /// is wrapped here. Each key becomes one test case.
    /// </summary>
    public static TheoryData<string> ClubRankings => [.. clubRankings];

    /// <summary>The ranking of a new club doesn't reach up to the best clubs of the first division.</summary>
    [Theory, MemberData(nameof(ClubRankings))]
    public void Club_rankings_list_the_fifty_clubs_around_the_managers_own(string ranking)
    {
        // Serves as a counterexample: if the server simply listed the top fifty, this club would
        // be likely to appear.
        int strongestClubId = World.Clubs.MaxBy(club => Strength.Of(club, World).Total)!.Id;

        var page = Game.Send(ApiHelper.GetNearestStats(ranking)).Ranking;

        Assert.Equal(OwnClub.Id, page.OwnClub!.Team.Id);
        Assert.Equal(50, page.Leaders.Count);
        // The sort is stable, so clubs with equal totals keep their places and don't fail the
        // test. Totals of 900, 700, 700 pass, but 700, 900 fail.
        Assert.Equal(page.Leaders.OrderByDescending(club => club.Total), page.Leaders);
        Assert.DoesNotContain(page.Leaders, club => club.Team.Id == strongestClubId);
    }

    [Fact]
    public void Leagues_can_be_ranked_by_the_same_figures_as_clubs()
    {
        // Checks only that each key yields some leagues, in all divisions; the figures themselves
        // aren't compared.
        foreach (string ranking in clubRankings)
            Assert.NotEmpty(Game.Send(ApiHelper.GetLeagueRankingStats(All, ranking)).Leagues);
    }

    [Theory]
    [InlineData("Batsman"), InlineData("Bowlers"), InlineData("Seamer"), InlineData("Spinner")]
    public void Each_player_ranking_can_be_limited_to_an_age_group(string ranking)
    {
        var players = RankPlayers(ranking, minYears: 20, maxYears: 24);

        // `Assert.All` passes on an empty list, so without this line a ranking that returned
        // nobody would count as correct.
        Assert.NotEmpty(players);
        // Ages are given in days. Dividing by the length of a year turns them back into the years
        // that the request was built from.
        Assert.All(players, player => Assert.InRange(player.Age / Core.Player.DaysAYear, 20, 24));
    }

    /// <summary>Seamers bowl fast, and spinners slowly.</summary>
    [Fact]
    public void Seamers_and_spinners_have_rankings_of_their_own()
    {
        // Comparing the distinct kinds with a list of one checks two things: at least one player
        // is listed, and none of them bowls in another way.
        Assert.Equal(["Seam"], ListBowlingKinds("Seamer"));
        Assert.Equal(["Spin"], ListBowlingKinds("Spinner"));

        IEnumerable<string> ListBowlingKinds(string ranking) =>
            RankPlayers(ranking, minYears: 16, maxYears: 40)
                .Select(player => player.GetBowlingStyleShortForm())
                .Distinct();
    }

    /// <summary>
    /// Takes ages in years, but the request wants days, so both limits are multiplied here.
    /// Division and pitch stay unlimited, and only the player is kept of each row.
    /// </summary>
    IEnumerable<Player> RankPlayers(string ranking, int minYears, int maxYears) =>
        Game.Send(
                ApiHelper.GetPlayerRankingStats(
                    divisionId: All,
                    pitchId: All,
                    minYears * Core.Player.DaysAYear,
                    maxYears * Core.Player.DaysAYear,
                    ranking
                )
            )
            .Players.Select(row => row.Player);

    [Fact]
    public void Manager_ranking_by_wins_agrees_with_the_clubs_records()
    {
        PlayFirstMatches();

        var ranking = Game.Send(ApiHelper.GetManagerRankingStats(divisionId: All, regionId: All, "match_win")).Managers;

        var leader = ranking[0];
        // `Single` throws if the club is missing or listed twice, so this also checks that each
        // manager has at most one entry for the club.
        var ownEntry = ranking.Single(manager => manager.Team.Id == OwnClub.Id);
        Assert.Equal(CountWins(leader.Team.Id), leader.TotalPoints);
        Assert.Equal(CountWins(OwnClub.Id), ownEntry.TotalPoints);

        // Adds up home and away wins over all seasons that the records page returns. Each call
        // sends a request of its own, so the ranking is checked against another page and not
        // against itself.
        int CountWins(int clubId) =>
            Game.Send(ApiHelper.GetRecordsHistory(clubId)).Seasons.Sum(season => season.HomeWins + season.AwayWins);
    }

    /// <summary>Managers are ranked by what they have achieved, such as improved players or invited friends.</summary>
    [Theory]
    [InlineData("player_level_pop")]
    [InlineData("invitee_level_up")]
    [InlineData("transfer")]
    [InlineData("CONTINUOUS_LOGIN_15_DAYS")]
    [InlineData("forum_like")]
    [InlineData("facebook_friends")]
    public void Manager_rankings_include_the_managers_own_entry(string key)
    {
        // The test arranges no achievement beforehand, so it looks only for the presence of the
        // entry and not for its points or place.
        var ranking = Game.Send(ApiHelper.GetManagerRankingStats(divisionId: All, regionId: All, key)).Managers;
        Assert.Contains(ranking, manager => manager.Team.Id == OwnClub.Id);
    }

    [Fact]
    public void Rankings_can_be_limited_to_each_division()
    {
        // The same ID is used for the ranking of leagues and for that of clubs, and both must be
        // limited to the division it stands for.
        foreach (var division in GetDivisions())
        {
            var leagues = Game.Send(ApiHelper.GetLeagueRankingStats(division.Id, TotalSkills)).Leagues;
            var clubs = GetClubRanking(divisionId: division.Id).Leaders;

            // An empty ranking fails too, because its distinct names would be an empty list
            // instead of the one expected name.
            Assert.Equal([division.Name], leagues.Select(row => DivisionOf(row.League)).Distinct());
            Assert.Equal([division.Name], clubs.Select(row => DivisionOf(row.Team.League!)).Distinct());
        }

        // Looks the league up in the world by its ID, so that the expected division doesn't depend
        // on what the ranking says about it.
        string DivisionOf(League league) => World.Leagues[league.Id].DivisionName;
    }

    /// <summary>Returns the names of the divisions, and the IDs that stand for them in requests. These begin at 2.</summary>
    List<NamedId> GetDivisions()
    {
        var divisions = Game.Send(ApiHelper.GetStatisticsDropdownOptions()).Divisions;
        Assert.Equal((2, "Division I"), (divisions[0].Id, divisions[0].Name));
        return divisions;
    }

    [Fact]
    public void Club_ranking_can_be_limited_to_each_region()
    {
        var regions = Game.Send(ApiHelper.GetStatisticsDropdownOptions()).Regions;

        // Without any region, the loop below would check nothing and the test would pass.
        Assert.NotEmpty(regions);
        foreach (var region in regions)
        {
            var clubs = GetClubRanking(regionId: region.Id).Leaders;
            // The regions are read from the world's clubs. Each region on offer must have at least
            // one ranked club, or the lists differ.
            Assert.Equal([region.Id], clubs.Select(row => World.Clubs[row.Team.Id].RegionId).Distinct());
        }
    }

    /// <summary>Each club has a usual pitch for its home matches.</summary>
    [Fact]
    public void Player_ranking_can_be_limited_to_clubs_with_the_same_type_of_pitch()
    {
        var pitches = Game.Send(ApiHelper.GetStatisticsDropdownOptions()).PitchTypes;

        Assert.NotEmpty(pitches);
        foreach (var pitch in pitches)
        {
            // Rows are kept whole here, unlike in `RankPlayers`, because the pitch is found
            // through the club of each row.
            var batsmen = RankBatsmen(pitch.Id);
            Assert.Equal([pitch.Id], batsmen.Select(row => World.Clubs[row.Team.Id].PitchId).Distinct());
        }
    }

    /// <summary>
    /// Passes `All` for both ages, which lifts the age limits, so the pitch is the only filter.
    /// </summary>
    List<RankedPlayer> RankBatsmen(int pitchId) =>
        Game.Send(
            ApiHelper.GetPlayerRankingStats(divisionId: All, pitchId, minAge: All, maxAge: All, "Batsman")
        ).Players;

    [Fact]
    public void Club_ranking_can_be_limited_to_a_manager_level()
    {
        // Has the same value as `All` but is found in answers, where it means that the manager's
        // club has no place in the requested ranking.
        const int NotRanked = -1;
        int ownLevel = Reputations.LevelOf(Manager);

        // Requests don't take the level itself but an ID for it, which `ManagerScale.IdOf`
        // provides.
        var rankingOfOwnLevel = GetClubRanking(managerLevel: ManagerScale.IdOf(ownLevel));
        var rankingOfAnotherLevel = GetClubRanking(managerLevel: ManagerScale.IdOf(ownLevel + 1));

        Assert.True(rankingOfOwnLevel.UserRank > 0);
        Assert.Equal(NotRanked, rankingOfAnotherLevel.UserRank);
    }

    /// <summary>
    /// Filters that a caller leaves out are sent as `All`, so each test limits the ranking by just
    /// the one it names. The pitch is never limited here.
    /// </summary>
    ClubRanking GetClubRanking(int divisionId = All, int managerLevel = All, int regionId = All) =>
        Game.Send(ApiHelper.GetTeamRankingStats(TotalSkills, divisionId, managerLevel, pitchId: All, regionId)).Ranking;

    const int SellerId = 1;
    const int BuyerId = 2;

    /// <summary>Instead of the buyer's ID: nobody has bid for the player.</summary>
    const int Nobody = 0;

    /// <summary>
    /// Looks the player up anew at each use. Tests that record several sales of one player
    /// therefore keep him in a variable first.
    /// </summary>
    Cricketer PlayerOfSeller => World.Cricketers[World.Clubs[SellerId].PlayerIds[0]];

    /// <summary>
    /// Writes only an entry of the transfer history, without holding an auction. With `Nobody` as
    /// the buyer, the entry stands for an auction that ended without a bid.
    /// </summary>
    void RecordSale(Cricketer player, int sellerId, int buyerId, long price) =>
        ChangeWorld(() => World.TransferHistory.RecordSale(player, sellerId, buyerId, price));

    const string ByProfit = "difference_desc";

    List<TransferStats> GetTransferStatistics(string order) =>
        Game.Send(ApiHelper.GetTransferStats(All, order)).TransferStats;

    [Fact]
    public void Transfer_statistics_rank_clubs_by_their_profit()
    {
        // Larger than an `int` can hold (2,147,483,647), so the test also fails if profits are
        // added up in 32 bits.
        const long Price = 3_000_000_000;
        RecordSale(PlayerOfSeller, SellerId, BuyerId, Price);

        var clubs = GetTransferStatistics(ByProfit);

        // Just two ranks are expected, so clubs that have neither bought nor sold must be left
        // out.
        Assert.Equal([1, 2], clubs.Select(club => club.Rank));
        Assert.Equal([SellerId, BuyerId], clubs.Select(club => club.Team.Id));
        Assert.Equal([Price, -Price], clubs.Select(club => club.Difference));
    }

    [Fact]
    public void Transfer_statistics_rank_clubs_by_the_players_they_have_bought()
    {
        RecordSale(PlayerOfSeller, SellerId, BuyerId, price: 1000);

        Assert.Equal(BuyerId, GetTransferStatistics("players_bought_desc")[0].Team.Id);
    }

    [Fact]
    public void Transfer_statistics_ignore_auctions_without_bids()
    {
        const long Price = 1000;
        var player = PlayerOfSeller;
        // The buyer has now spent 1000. If the unsuccessful auction below counted as income of 5,
        // his difference would be -995 instead of -1000.
        RecordSale(player, SellerId, BuyerId, Price);

        // the buyer offers him again, but nobody wants him
        RecordSale(player, BuyerId, Nobody, price: 5);

        var buyer = GetTransferStatistics(ByProfit).Single(club => club.Team.Id == BuyerId);
        Assert.Equal(-Price, buyer.Difference);
    }

    [Fact]
    public void Transfer_statistics_cover_this_season_and_the_last()
    {
        RecordSale(PlayerOfSeller, SellerId, BuyerId, price: 1000);

        // A sale made in season 5, for example, is still listed in season 6, when that is the last
        // season, but no longer in season 7.
        StartNextSeason();
        Assert.NotEmpty(GetTransferStatistics(ByProfit));

        StartNextSeason();
        Assert.Empty(GetTransferStatistics(ByProfit));

        // Raises only the season number of the calendar; no matches are played and no leagues are
        // closed.
        void StartNextSeason() => ChangeWorld(() => World.Calendars.Edit(World.Calendar).Season++);
    }

    /// <summary>The server deletes most sales of computer managers each day, but a player's page shows his last one.</summary>
    [Fact]
    public void Last_sale_of_a_player_is_kept_when_others_are_deleted()
    {
        var player = PlayerOfSeller;
        RecordSale(player, SellerId, BuyerId, price: 1000);
        RecordSale(player, BuyerId, Nobody, price: 5); // offered again, but nobody wanted him

        DeleteOldSales();

        // Auctions without a buyer are filtered out, since it doesn't matter here whether they
        // were deleted. Exactly one real sale must be left.
        var sale = Assert.Single(World.SalesOfPlayer[player.Id], sale => sale.ToClubId != Nobody);
        Assert.Equal(1000, sale.Amount);
    }

    /// <summary>Records so many other sales that the server deletes the oldest ones.</summary>
    void DeleteOldSales()
    {
        // Together with the two sales of the test, at least 702 entries exist before the day
        // passes. Fewer than 700 afterwards prove that some were deleted; otherwise the calling
        // test could pass without any deletion.
        const int OtherSales = 700;
        RecordUnsuccessfulAuctions(OtherSales);
        ChangeWorld(World.TransferHistory.PassDay);
        Assert.True(World.Sales.Count < OtherSales);
    }

    void RecordUnsuccessfulAuctions(int count)
    {
        // Belongs to a club other than the seller and the buyer, so these entries don't mix with
        // those of the player whose sale must be kept.
        var unwantedPlayer = World.Cricketers[World.Clubs[3].PlayerIds[0]];
        ChangeWorld(() =>
        {
            for (int i = 0; i < count; i++)
                World.TransferHistory.RecordSale(unwantedPlayer, unwantedPlayer.ClubId, Nobody, price: 1);
        });
    }

    /// <summary>
    /// A club was promoted if it played in a higher division in the next season, whatever its place was.
    /// </summary>
    [Fact]
    public void Club_history_tells_how_the_club_rose_season_by_season()
    {
        var club = ClubWithoutHistory;
        // Followed by division 2 in season 2, so the club was promoted. Season 2 also counts as a
        // promotion despite third place, because division 1 follows. Nothing follows season 3, so
        // its text mentions none.
        AddLeague(club, season: 1, division: 8, place: 1);
        AddLeague(club, season: 2, division: 2, place: 3);
        AddLeague(club, season: 3, division: 1, place: 4);

        Assert.Equal(
            [
                "Season 3: 4th in the Vantrel Premier",
                "Season 2: 3rd in Division II, promoted",
                "Season 1: 1st in Division VIII, promoted",
            ],
            GetHistory(club)
        );
    }

    /// <summary>The leagues of new clubs are so short that a club can be promoted twice in a season.</summary>
    [Fact]
    public void Club_history_puts_two_leagues_of_one_season_into_one_entry()
    {
        var club = ClubWithoutHistory;
        // One more than 8, the lowest numbered division used here, so moving from the qualifiers
        // to division 8 is a rise.
        const int Qualifiers = 9;
        AddLeague(club, season: 1, Qualifiers, place: 1);
        AddLeague(club, season: 1, division: 8, place: 2);

        Assert.Equal(["Season 1: 1st in the qualifiers, promoted. 2nd in Division VIII, promoted"], GetHistory(club));
    }

    [Fact]
    public void Club_history_names_the_cups_that_the_club_has_won()
    {
        var club = ClubWithoutHistory;
        // The place in the league's cup decides the wording: 1 gives "won its cup", 2 gives "2nd
        // in its cup", and the default 0 leaves the cup out.
        AddLeague(club, season: 1, division: 1, place: 3, placeInLeaguesCup: 1);
        AddLegendsCup(club, season: 1);
        AddLeague(club, season: 2, division: 1, place: 4, placeInLeaguesCup: 2);
        AddLegendsCup(club, season: 2);
        AddLegendsCup(club, season: 2);

        Assert.Equal(
            [
                "Season 2: 4th in the Vantrel Premier, 2nd in its cup. Won the Legends Cup twice",
                "Season 1: 3rd in the Vantrel Premier, won its cup. Won the Legends Cup",
            ],
            GetHistory(club)
        );
    }

    /// <summary>
    /// The tests compare the whole history, so they rely on this club's book having no entries yet.
    /// The club is looked up anew at each use, which is why the tests keep it in a variable.
    /// </summary>
    Club ClubWithoutHistory => World.Clubs[World.Pyramid.LeaguesOf(1)[0].Table[0].ClubId];

    IEnumerable<string> GetHistory(Club club) =>
        Game.Send(ApiHelper.GetClubHistory(club.Id)).Events.Select(entry => $"{entry.DateText}: {entry.Description}");

    void AddLeague(Club club, int season, int division, int place, int placeInLeaguesCup = 0) =>
        ChangeBook(club, book => book.Seasons.Add(
                new()
                {
                    Season = season,
                    Division = division,
                    Place = place,
                    CupPlace = placeInLeaguesCup,
                }
            ));

    /// <summary>Adds a Legends Cup that the club has won.</summary>
    void AddLegendsCup(Club club, int season) => ChangeBook(club, book => book.Cups.Add(
                new()
                {
                    Season = season,
                    Place = 1,
                    Cup = "Legends Cup",
                }
            ));

    /// <summary>
    /// Fetching the book may create it, which changes the world, so that happens inside
    /// `ChangeWorld` too, and the book is opened for editing before the change.
    /// </summary>
    void ChangeBook(Club club, Action<ClubBook> change) =>
        ChangeWorld(() => change(World.ClubBooks.Edit(World.ClubRecords.GetOrCreateBook(club))));

    MatchPerformanceData GetPerformances(Cricketer player, int season) =>
        Game.Send(ApiHelper.GetPerformanceHistory(player.Id, season));

    /// <summary>Plays the first league matches, and returns the club's player with the most runs in them.</summary>
    Cricketer PlayUntilSomebodyHasRuns()
    {
        TestServer.Advance(TimeSpan.FromMinutes(20));
        return World.PlayersOf(OwnClub).MaxBy(player => player.Season.Runs)!;
    }

    [Fact]
    public void Player_archive_lists_his_performances_in_the_clubs_matches()
    {
        var player = PlayUntilSomebodyHasRuns();

        var performances = GetPerformances(player, World.Calendar.Season).LeaguePerformances;

        // Compares the sum over single matches with the season's total, which is kept with the
        // player, so a missing or doubled match shows up.
        Assert.Equal(player.Season.Runs, performances.Sum(performance => performance.RunsScored));
        Assert.All(performances, performance => Assert.True(performance.Match.Id > 0));
        Assert.All(performances, performance => Assert.True(performance.Match.Involves(OwnClub.Id)));
    }

    [Fact]
    public void Player_archive_keeps_performances_after_matches_are_deleted()
    {
        const int NoMatchPage = 0;
        var player = PlayUntilSomebodyHasRuns();
        int season = World.Calendar.Season;

        // The limit is the first season to keep, so passing the next one removes the current
        // season's matches as well. The performances are stored separately and must survive.
        ChangeWorld(() => World.ClubMatches.RemoveBefore(season + 1));

        var performances = GetPerformances(player, season).LeaguePerformances;
        Assert.Equal(player.Season.Runs, performances.Sum(performance => performance.RunsScored));
        Assert.All(performances, performance => Assert.Equal(NoMatchPage, performance.Match.Id));
    }

    [Fact]
    public void Player_archive_is_empty_once_the_matches_and_his_performances_are_deleted()
    {
        var player = PlayUntilSomebodyHasRuns();
        int season = World.Calendar.Season;
        // Proves that there was something to delete; otherwise the empty list at the end would
        // mean nothing.
        Assert.NotEmpty(GetPerformances(player, season).LeaguePerformances);

        ChangeWorld(() =>
        {
            World.ClubMatches.RemoveBefore(season + 1);
            World.MatchPerformances.RemoveBefore(season + 1);
        });

        Assert.Empty(GetPerformances(player, season).LeaguePerformances);
    }

    [Fact]
    public void Player_archive_shows_the_last_season_while_he_has_not_played_in_the_next()
    {
        var player = PlayUntilSomebodyHasRuns();
        int playedSeason = World.Calendar.Season;
        Assert.Equal(playedSeason, GetLatestPerformances(player).SeasonId);

        StartNextSeasonInLeagueOf(player);

        Assert.Equal(playedSeason, GetLatestPerformances(player).SeasonId);
    }

    /// <summary>
    /// A season of -1 asks for the latest season that the player has performances in, and the
    /// answer tells which one that is.
    /// </summary>
    MatchPerformanceData GetLatestPerformances(Cricketer player) => GetPerformances(player, season: -1);

    void StartNextSeasonInLeagueOf(Cricketer player) =>
        ChangeWorld(() =>
        {
            var league = World.Leagues.Edit(World.Leagues[OwnClub.LeagueId]);
            // The season is stored before the number goes up, so that `StoreSeason` still sees the
            // league with the season that was played.
            World.Statistics.StoreSeason(player, league);
            league.Season++;
        });

    /// <summary>
    /// Returns the answer without checking it, because some tests expect a refusal. The default
    /// text is acceptable, so only the title or the number of releases matters to callers that
    /// leave it out.
    /// </summary>
    ApiResponse WritePressRelease(string title, string text = "Some news") =>
        Game.Send(ApiHelper.CreatePressRelease(title, text));

    [Fact]
    public void Members_can_write_three_press_releases_a_day()
    {
        Assert.Equal(ResponseStatus.Success, WritePressRelease("One").Status);
        Assert.Equal(ResponseStatus.Success, WritePressRelease("Two").Status);
        Assert.Equal(ResponseStatus.Success, WritePressRelease("Three").Status);

        Assert.Equal(ResponseStatus.Error, WritePressRelease("Four").Status);
    }

    [Fact]
    public void Managers_without_membership_can_not_write_press_releases()
    {
        // The constructor makes only the first manager a member, so a newly signed up one can
        // stand for everybody else.
        var nonMember = SignUp();
        nonMember.ExpectRefusal(ApiHelper.CreatePressRelease("No", "member"));
    }

    [Fact]
    public void Press_release_needs_a_title_and_at_most_2000_characters()
    {
        // Exactly at the limit; one more character makes 2001 and must be refused. The test makes
        // three attempts in all, so the daily limit of three can't be the cause of a refusal.
        string longestText = new('x', 2000);
        Assert.Equal(ResponseStatus.Error, WritePressRelease(title: " ", "No title").Status);
        Assert.Equal(ResponseStatus.Error, WritePressRelease("Too long", longestText + "x").Status);
        Assert.Equal(ResponseStatus.Success, WritePressRelease("Long", longestText).Status);
    }

    [Fact]
    public void Press_releases_of_a_club_are_listed_from_the_latest()
    {
        // Read before another manager signs up, so that it is certain to be the ID of the club
        // that writes the releases.
        int ownClubId = OwnClub.Id;
        WritePressRelease("One");
        WritePressRelease("Two");

        var list = SignUp().Send(ApiHelper.GetPressReleases(ownClubId)).PressReleasesList;

        Assert.Equal(["Two", "One"], list.Select(release => release.Title));
    }

    [Fact]
    public void Followers_of_a_club_get_a_notice_that_leads_to_its_press_release()
    {
        var ownClub = OwnClub;
        var follower = SignUp();
        // Must come before the release is written, because the writing is what sends notices to
        // followers.
        follower.Send(ApiHelper.FollowTeam(ownClub.Id));

        WritePressRelease("We have a new sponsor");

        var notice = World.Inbox.Last(notice => notice.Page == PageNames.PressRelease);
        var page = follower.Send(ApiHelper.GetPressRelease(notice.PageId));
        Assert.Equal("We have a new sponsor", page.PressRelease!.Title);
        Assert.Equal(ownClub.Name, page.Team.Name);
    }

    /// <summary>Writes a press release, and returns its ID and the game client of another manager who can read it.</summary>
    (int Id, GameClient Reader) PublishPressRelease()
    {
        int ownClubId = OwnClub.Id;
        var reader = SignUp();
        reader.Send(ApiHelper.FollowTeam(ownClubId));
        WritePressRelease("Rude");
        // The ID is taken from the notice that the release causes, which is why a follower is
        // needed: without one, `Last` might find no such notice and throw.
        return (World.Inbox.Last(notice => notice.Page == PageNames.PressRelease).PageId, reader);
    }

    [Fact]
    public void Operator_can_remove_a_reported_press_release()
    {
        var (id, reader) = PublishPressRelease();
        reader.Send(ApiHelper.ReportPressRelease(id));

        // the operator's commands refer to a press release by "P" and its ID
        var removeCommand = World.PublicTexts.Commands.Single(command => command.Name == "remove");
        // The command answers with a text, which is compared inside `ChangeWorld` because
        // executing it changes the world.
        ChangeWorld(() => Assert.Equal("Done.", removeCommand.Execute($"P{id}")));

        reader.ExpectRefusal(ApiHelper.GetPressRelease(id));
        Assert.DoesNotContain(World.Inbox, notice => notice.Page == PageNames.PressRelease && notice.PageId == id);
    }

    [Fact]
    public void Managers_can_not_report_their_own_press_release()
    {
        var (id, _) = PublishPressRelease();
        // `Game` belongs to the author of the release, while the reader returned above is not
        // needed here.
        Game.ExpectRefusal(ApiHelper.ReportPressRelease(id));
    }

    /// <summary>Only members can choose a shirt, and the manager is one.</summary>
    [Fact]
    public void Players_wear_the_shirt_that_a_member_has_chosen()
    {
        const int NewShirt = 9;

        Game.ExpectSuccess(ApiHelper.SaveShirtType(NewShirt));

        Assert.Equal(NewShirt, Game.Send(ApiHelper.GetClubDesign()).ShirtType);
        // The choice must show up in two places: the club's design and the players of the squad.
        Assert.Equal(NewShirt, Game.Send(ApiHelper.GetPlayerList(OwnClub.Id)).Players[0].ShirtType);
    }

    [Fact]
    public void Members_can_not_choose_a_shirt_that_does_not_exist()
    {
        // The count itself is tested because it is the edge of the range: if shirts are numbered
        // from 0, the last one is one less.
        const int UnknownShirt = ComputerClubs.ShirtCount;
        Game.ExpectRefusal(ApiHelper.SaveShirtType(UnknownShirt));
    }

    [Fact]
    public void Managers_without_membership_can_not_choose_their_players_shirts()
    {
        // Undoes what the constructor did. An end at 0 lies before the current time of the world's
        // clock, so the membership is over at once.
        ChangeWorld(() => World.Managers.Edit(Manager).MemberUntil = 0);
        Game.ExpectRefusal(ApiHelper.SaveShirtType(3));
    }

    [Fact]
    public void Rankings_are_closed_when_the_membership_ends()
    {
        ChangeWorld(() => World.Managers.Edit(Manager).MemberUntil = 0);
        Game.ExpectRefusal(ApiHelper.GetNearestStats(TotalSkills));
    }
}
