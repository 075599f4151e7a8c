namespace Vantrel.Server.Tests;

/// <summary>
/// Tests the pages about leagues during a season. The tests share a season, because they only read.
/// </summary>
public sealed class LeaguePagesTests(LeagueInSeason season) : IClassFixture<LeagueInSeason>
{
    const int AllRounds = 18;
    const int FirstSeason = 1;
    const int RecordsPerList = 5;

    /// <summary>Instead of the ID of a league: requests that of the manager's club.</summary>
    const int OwnLeague = 0;

    GameClient Game => season.Game;
    World World => season.World;
    Club OwnClub => season.OwnClub;
    ClubLeague League => season.League;

    /// <param name="idOrName">"0" for the league of the manager's club.</param>
    LeaguePage GetLeaguePage(string idOrName = "0") => Game.Send(ApiHelper.GetLeaguePage(idOrName));

    [Fact]
    public void League_page_shows_the_managers_league()
    {
        var page = GetLeaguePage();

        Assert.Equal(League.Id, page.League.Id);
        Assert.Equal("VII.3", page.League.Name); // the third league of division 7
        Assert.Equal(7, page.League.DivisionId);
    }

    /// <summary>The fourth round of the season has begun.</summary>
    [Fact]
    public void League_page_shows_the_live_match_instead_of_a_countdown()
    {
        var page = GetLeaguePage();

        Assert.Equal("LIVE", page.NextLeagueMatch.Status);
        Assert.Equal(0, page.SecondsUntilNextMatch);
    }

    [Fact]
    public void League_page_has_a_tab_for_the_playoffs_from_the_start_of_the_season() =>
        Assert.True(GetLeaguePage().ShowPlayoffsTab);

    /// <summary>A win earns two points, and a tie one. The first four clubs reach the playoffs.</summary>
    [Fact]
    public void League_table_shows_points_and_playoff_places()
    {
        var table = GetLeaguePage().League.Table;

        var humanClub = Assert.Single(table, row => !row.IsBot);
        Assert.Equal(OwnClub.Id, humanClub.TeamId);
        Assert.Equal(4, table.Count(row => row.IsInPlayoffPlace));
        Assert.All(table, row =>
        {
            Assert.Equal(LeagueInSeason.RoundsPlayed, row.MatchesPlayed);
            Assert.Equal(2 * row.Wins + row.Ties, row.Points);
        });
    }

    [Fact]
    public void Computer_managers_look_like_people_from_their_clubs_country()
    {
        var computerManagers = GetLeaguePage().League.Table.Where(row => row.IsBot);

        Assert.All(computerManagers, row =>
        {
            var complexion = PlayerNames.GetComplexion(World.Clubs[row.TeamId].CountryId, row.UserName);
            Assert.EndsWith($"_{complexion}", row.ProfilePictureUrl);
        });
    }

    /// <summary>The page only shows the next match of the manager's own club, which plays in another league.</summary>
    [Fact]
    public void Page_of_another_league_shows_no_next_match()
    {
        const int NoMatch = -1;
        var page = GetLeaguePage("vantrel premier");

        Assert.Equal(NoMatch, page.NextLeagueMatch.Id);
        Assert.Equal(0, page.SecondsUntilNextMatch);
    }

    /// <summary>
    /// Division VII has several leagues, such as "VII.3". The only one of the first division has a name of its own.
    /// </summary>
    [Theory]
    [InlineData("vii.3", "VII.3")]
    [InlineData("League VII.3", "VII.3")]
    [InlineData("7.3", "VII.3")]
    [InlineData("vantrel premier", "I.1")]
    [InlineData("vi", "VI.1")]
    [InlineData("Division V", "V.1")]
    public void Leagues_are_found_by_name(string text, string league)
    {
        Assert.Equal(league, GetLeaguePage(text).League.Name);
    }

    [Fact]
    public void Search_for_an_unknown_league_is_refused()
    {
        Assert.StartsWith("There is no such league", GetLeaguePage("Premier").Message);
    }

    /// <summary>Three rounds are over, and the fourth is being played.</summary>
    [Fact]
    public void Full_fixture_list_contains_all_rounds()
    {
        var allRounds = Game.Send(ApiHelper.GetLeagueFixturesData(OwnLeague, showFullSchedule: 1)).MatchDays;

        Assert.Equal(AllRounds, allRounds.Count);
        Assert.Equal("Round 1", allRounds[0].Name);
        Assert.Equal("Live now", allRounds[LeagueInSeason.RoundsPlayed].StartTimeText);
    }

    /// <summary>Three rounds are over, and the fourth is being played.</summary>
    [Fact]
    public void Short_fixture_list_contains_the_last_round_the_live_one_and_the_next_two()
    {
        var currentRounds = Game.Send(ApiHelper.GetLeagueFixturesData(League.Id, showFullSchedule: 0)).MatchDays;

        Assert.Equal(["Round 3", "Round 4", "Round 5", "Round 6"], currentRounds.Select(round => round.Name));
    }

    List<ClubMatch> EndedMatches => World.MatchesIn[League.Id].FindAll(match => match.Status == MatchStatus.Ended);

    IEnumerable<Figures> FiguresOfPlayers =>
        World.Statistics.CollectFigures(League, League.Season).Select(player => player.Figures);

    /// <summary>
    /// When a batsman gets out, his club loses a wicket. The opponent's bowler has taken it, unless the batsman was run
    /// out.
    /// </summary>
    [Fact]
    public void Bowlers_have_taken_all_wickets_that_the_clubs_have_lost_except_run_outs()
    {
        int lostWickets = CountWicketsInFixtureList();

        Assert.NotEqual(0, lostWickets);
        Assert.Equal(lostWickets - CountRunOuts(), SumOfPlayers(player => player.Wickets));
    }

    int CountRunOuts() =>
        EndedMatches
            .Select(match => World.ClubMatches.ScorecardOf(match)!)
            .SelectMany(scorecard => scorecard.First.BattingScoreCard.Concat(scorecard.Second.BattingScoreCard))
            .Count(batsman => batsman.ModeOfDismissal.StartsWith("run out"));

    /// <summary>Adds up a figure of all players of the league, who have played three rounds.</summary>
    int SumOfPlayers(Func<Figures, int> figure) => FiguresOfPlayers.Sum(figure);

    /// <summary>Adds up the wickets in the scores of all matches that have ended. A score is "runs/wickets".</summary>
    int CountWicketsInFixtureList() =>
        Game.Send(ApiHelper.GetLeagueFixturesData(OwnLeague, showFullSchedule: 1))
            .MatchDays.SelectMany(round => round.Matches)
            .Where(match => match.IsMatchEnded())
            .SelectMany(match => new[] { match.HomeTeamScore, match.AwayTeamScore })
            .Sum(score => int.Parse(score.Split('/')[1]));

    /// <summary>Bowlers get most wickets with the help of a fielder, who catches or stumps the batsman.</summary>
    [Fact]
    public void Fielders_have_helped_to_take_most_wickets()
    {
        int allWickets = SumOfPlayers(player => player.Wickets);
        int wicketsWithHelp = SumOfPlayers(player => player.Catches + player.Stumpings);

        Assert.NotEqual(0, allWickets);
        Assert.InRange(wicketsWithHelp, allWickets / 2, allWickets);
    }

    [Fact]
    public void Each_match_has_one_player_of_the_match()
    {
        Assert.Equal(EndedMatches.Count, FiguresOfPlayers.Sum(player => player.Awards));
    }

    /// <summary>Returns the twenty players who have scored the most runs this season.</summary>
    List<PlayerFiguresRow> GetBestBatsmen()
    {
        int seasonId = GetLeaguePage().Seasons[0].Id;
        return GetTwentyBest(ApiHelper.GetMostRuns(League.Id, seasonId));
    }

    [Fact]
    public void Batsmen_are_ranked_by_their_runs()
    {
        var players = GetBestBatsmen();

        Assert.Equal(players.OrderByDescending(player => player.Runs), players);
        Assert.Equal(FiguresOfPlayers.Max(player => player.Runs), players[0].Runs);
    }

    /// <summary>The stars show how good a player is at batting.</summary>
    [Fact]
    public void Ranking_of_batsmen_shows_their_stars() =>
        Assert.All(GetBestBatsmen(), player =>
            Assert.Equal(Ratings.Batting(World.Cricketers[player.PlayerId]), player.BattingStars)
        );

    /// <summary>Returns the twenty players that a page of the league's statistics lists.</summary>
    List<PlayerFiguresRow> GetTwentyBest(ApiRequest<LeagueTopPerformersData> request)
    {
        var players = Game.Send(request).Players;
        Assert.Equal(20, players.Count);
        return players;
    }

    static double ParseNumber(string text) => double.Parse(text, System.Globalization.CultureInfo.InvariantCulture);

    [Fact]
    public void Batting_averages_are_ranked_from_the_highest()
    {
        var players = GetTwentyBest(ApiHelper.GetBestBattingAverages(League.Id, FirstSeason));
        Assert.Equal(players.OrderByDescending(player => ParseNumber(player.Average)), players);
    }

    /// <summary>A star after the score means that the batsman wasn't out.</summary>
    [Fact]
    public void Scores_of_batsmen_are_ranked_from_the_highest()
    {
        var players = GetTwentyBest(ApiHelper.GetHighestScores(League.Id, FirstSeason));
        Assert.Equal(players.OrderByDescending(player => ParseNumber(player.HighestScore.TrimEnd('*'))), players);
    }

    [Fact]
    public void Bowlers_are_ranked_by_their_wickets()
    {
        var players = GetTwentyBest(ApiHelper.GetMostWickets(League.Id, FirstSeason));
        Assert.Equal(players.OrderByDescending(player => player.Wickets), players);
    }

    /// <summary>The fewer runs a bowler concedes for each wicket, the better.</summary>
    [Fact]
    public void Bowling_averages_are_ranked_from_the_lowest()
    {
        var players = GetTwentyBest(ApiHelper.GetBestBowlingAverages(League.Id, FirstSeason));
        Assert.Equal(players.OrderBy(player => ParseNumber(player.Average)), players);
    }

    /// <summary>The fewer runs a bowler concedes in each over, the better.</summary>
    [Fact]
    public void Economy_rates_of_bowlers_are_ranked_from_the_lowest()
    {
        var players = GetTwentyBest(ApiHelper.GetBestEconomyRates(League.Id, FirstSeason));
        Assert.Equal(players.OrderBy(player => ParseNumber(player.Economy)), players);
    }

    /// <summary>Of two bowlers with as many wickets in a match, the one who has conceded fewer runs comes first.</summary>
    [Fact]
    public void Best_bowling_figures_are_ranked_by_wickets_and_then_by_runs()
    {
        var players = GetTwentyBest(ApiHelper.GetBestBowlingFigures(League.Id, FirstSeason));
        Assert.Equal(
            players
                .OrderByDescending(player => ParseNumber(player.BestBowlingWickets))
                .ThenBy(player => ParseNumber(player.BestBowlingRuns)),
            players
        );
    }

    Club LeadingClub => World.Clubs[League.Table[0].ClubId];

    TeamRecords GetRecordsOfLeadingClub(bool ofAllTime = true) =>
        Game.Send(ApiHelper.GetClubRecords(LeadingClub.Id, recordType: "", RecordsPerList, ofAllTime)).TeamRecords;

    [Fact]
    public void Club_records_list_the_players_with_the_most_runs_and_wickets()
    {
        var squad = World.PlayersOf(LeadingClub);

        var records = GetRecordsOfLeadingClub();

        var mostRuns = squad.Select(player => player.Season.Runs).OrderDescending().Take(RecordsPerList);
        Assert.Equal(mostRuns, records.MostRuns.Select(record => record.Total));
        var mostWickets = squad.Select(player => player.Season.Wickets).OrderDescending().Take(RecordsPerList);
        Assert.Equal(mostWickets, records.MostWickets.Select(record => record.Total));
    }

    [Fact]
    public void Club_records_list_only_players_of_the_club()
    {
        var records = LeagueTests.ListRecordsOfPlayers(GetRecordsOfLeadingClub());

        Assert.NotEmpty(records);
        Assert.All(records, record => Assert.Contains(record.PlayerId, LeadingClub.PlayerIds));
    }

    [Fact]
    public void Club_records_list_the_clubs_highest_scores()
    {
        var scores = EndedMatches
            .Where(match => match.Has(LeadingClub.Id))
            .Select(match => match.ScoreOf(LeadingClub.Id).Runs);

        var records = GetRecordsOfLeadingClub().HighestScores;

        Assert.Equal(LeagueInSeason.RoundsPlayed, records.Count);
        Assert.Equal(scores.OrderDescending(), records.Select(record => record.Total));
    }

    /// <summary>
    /// A side that bats first wins by a number of runs, and one that bats second with a number of balls to spare. The
    /// last ball leaves none to spare.
    /// </summary>
    [Fact]
    public void Club_records_list_all_wins_except_those_by_the_last_ball()
    {
        var wins = EndedMatches.FindAll(match => match.WinnerId == LeadingClub.Id);
        int listedWins = wins.Count(match => !IsWonByLastBall(match));

        var records = GetRecordsOfLeadingClub();

        Assert.NotEqual(0, listedWins);
        Assert.Equal(listedWins, records.TopRunMarginWins.Count + records.TopBallMarginWins.Count);
    }

    /// <summary>Whether the side that batted second, and so won "by 3 wickets", has used all balls.</summary>
    static bool IsWonByLastBall(ClubMatch match) =>
        match.Result.Contains("wicket") && match.ScoreOf(match.WinnerId).Balls == 120;

    [Fact]
    public void Records_of_a_clubs_first_season_are_its_records_of_all_time()
    {
        Assert.Equal(
            GetRecordsOfLeadingClub(ofAllTime: false).EncodeToJson(),
            GetRecordsOfLeadingClub(ofAllTime: true).EncodeToJson()
        );
    }

    /// <summary>The all-star team consists of the best players of a league.</summary>
    [Fact]
    public void All_star_team_has_eleven_players_with_a_captain_and_a_keeper()
    {
        var team = GetLeaguePage().League.AllStarTeam;

        Assert.Equal(11, team.AllStarPlayers.Count);
        Assert.Single(team.AllStarPlayers, player => player.IsCaptain);
        Assert.Single(team.AllStarPlayers, player => player.IsWicketKeeper);
    }

    /// <summary>The all-star team consists of the best players of a league, and the game only sends its ID.</summary>
    [Fact]
    public void Server_finds_the_league_of_an_all_star_team_by_the_teams_id()
    {
        int teamId = GetLeaguePage().League.AllStarTeam.Id;
        Assert.Equal(League, AllStars.LeagueOf(teamId, World));
    }

    /// <summary>Three rounds of the season are over, and the fourth has begun.</summary>
    [Fact]
    public void Club_page_lists_the_live_match()
    {
        var match = Assert.Single(Game.Send(ApiHelper.GetTeamMatches(OwnClub.Id)).LiveMatches);
        Assert.Equal("LIVE", match.Status);
    }

    /// <summary>Three rounds of the season are over, and the fourth has begun.</summary>
    [Fact]
    public void Club_page_lists_the_latest_ended_match_first()
    {
        var startTimes = Game.Send(ApiHelper.GetTeamMatches(OwnClub.Id))
            .EndedMatches.ConvertAll(match => match.StartTime);

        Assert.True(startTimes.Count >= 3);
        Assert.Equal(startTimes.OrderDescending(), startTimes);
    }

    [Fact]
    public void Club_page_lists_the_next_three_matches()
    {
        var matches = Game.Send(ApiHelper.GetTeamMatches(OwnClub.Id)).FutureMatches;
        Assert.Equal(3, matches.Count);
    }

    /// <summary>Of the season's 18 rounds, three are over, and the fourth has begun.</summary>
    [Fact]
    public void Club_page_can_list_all_matches_that_are_left_this_season()
    {
        var page = Game.Send(ApiHelper.GetTeamMatches(OwnClub.Id, seasonId: 1, showAllFutureMatches: 1));

        Assert.Equal(14, page.FutureMatches.Count);
        Assert.All(page.FutureMatches, match => Assert.True(match.StartTime > 0));
    }
}

/// <summary>
/// A season in which the manager's club plays in the lowest division. Three rounds are over, and the fourth has begun.
/// </summary>
public sealed class LeagueInSeason : ManagerTests
{
    internal const int RoundsPlayed = 3;

    internal readonly ClubLeague League;

    public LeagueInSeason()
    {
        League = base.World.Pyramid.LeaguesOf(Pyramid.Divisions)[2];
        ChangeWorld(() => base.World.LeaguePlaces.Swap(base.OwnClub, base.World.Clubs[League.Table[4].ClubId]));
        while (League.RoundsPlayed < RoundsPlayed || !League.IsRoundInProgress)
            TestServer.Advance(TimeSpan.FromMinutes(1));
    }

    internal new GameClient Game => base.Game;
    internal new World World => base.World;
    internal new Club OwnClub => base.OwnClub;
}
