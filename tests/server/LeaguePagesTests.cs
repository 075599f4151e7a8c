namespace Vantrel.Server.Tests;

/// <summary>
/// Tests the pages about leagues during a season. The tests share a season, because they only read.
/// </summary>
public sealed class LeaguePagesTests(LeagueInSeason season) : IClassFixture<LeagueInSeason>
{
    const int AllRounds = 18;

    GameClient Game => season.Game;
    World World => season.World;
    Club OwnClub => season.OwnClub;
    ClubLeague League => season.League;

    /// <param name="idOrName">"0" for the league of the manager's club.</param>
    LeaguePage GetLeaguePage(string idOrName = "0") => Game.Send(ApiHelper.GetLeaguePage(idOrName));

    [Fact]
    public void League_page_shows_the_managers_league_and_live_match()
    {
        var page = GetLeaguePage();

        Assert.Equal(League.Id, page.League.Id);
        Assert.Equal("VII.3", page.League.Name);
        Assert.Equal(7, page.League.DivisionId);
        Assert.True(page.ShowPlayoffsTab);
        Assert.Equal("LIVE", page.NextLeagueMatch.Status);
        Assert.Equal(0, page.SecondsUntilNextMatch);
    }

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
    public void Page_of_another_league_shows_no_next_match()
    {
        const int NoMatch = -1;
        var page = GetLeaguePage("vantrel premier");

        Assert.Equal(NoMatch, page.NextLeagueMatch.Id);
        Assert.Equal(0, page.SecondsUntilNextMatch);
    }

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

    [Fact]
    public void Fixtures_list_all_rounds_or_only_the_current_ones()
    {
        var allRounds = Game.Send(ApiHelper.GetLeagueFixturesData(0, showFullSchedule: 1)).MatchDays;
        Assert.Equal(AllRounds, allRounds.Count);
        Assert.Equal("Round 1", allRounds[0].Name);
        Assert.Equal("Live now", allRounds[LeagueInSeason.RoundsPlayed].StartTimeText);

        var currentRounds = Game.Send(ApiHelper.GetLeagueFixturesData(League.Id, showFullSchedule: 0)).MatchDays;
        Assert.Equal(["Round 3", "Round 4", "Round 5", "Round 6"], currentRounds.Select(round => round.Name));
    }

    /// <summary>
    /// Bowlers get most wickets with the help of a fielder, and each match has one player of the match.
    /// </summary>
    [Fact]
    public void League_statistics_agree_with_the_scores_of_its_matches()
    {
        var matches = Game.Send(ApiHelper.GetLeagueFixturesData(0, showFullSchedule: 1))
            .MatchDays.SelectMany(round => round.Matches)
            .Where(match => match.IsMatchEnded())
            .ToList();
        int wickets = matches.Sum(match => CountWickets(match.HomeTeamScore) + CountWickets(match.AwayTeamScore));

        var figures = World.Statistics.Of(League, League.Season).Select(player => player.Figures).ToList();

        Assert.Equal(wickets, figures.Sum(player => player.Wickets));
        Assert.Equal(matches.Count, figures.Sum(player => player.Awards));
        int dismissalsByFielders = figures.Sum(player => player.Catches + player.Stumpings);
        Assert.InRange(dismissalsByFielders, wickets / 2, wickets);

        // scores are written as "runs/wickets"
        static int CountWickets(string score) => int.Parse(score.Split('/')[1]);
    }

    [Fact]
    public void League_page_ranks_the_twenty_players_with_the_most_runs()
    {
        int seasonId = GetLeaguePage().Seasons[0].Id;

        var players = Game.Send(ApiHelper.GetMostRuns(League.Id, seasonId)).Players;

        Assert.Equal(20, players.Count);
        Assert.Equal(players.OrderByDescending(player => player.Runs), players);
        int mostRuns = World.Statistics.Of(League, League.Season).Max(player => player.Figures.Runs);
        Assert.Equal(mostRuns, players[0].Runs);
        Assert.All(players, player =>
            Assert.Equal(Ratings.Batting(World.Cricketers[player.PlayerId]), player.BattingStars)
        );
    }

    [Fact]
    public void All_star_team_has_eleven_players_with_a_captain_and_a_keeper()
    {
        var team = GetLeaguePage().League.AllStarTeam;

        Assert.Equal(11, team.AllStarPlayers.Count);
        Assert.Single(team.AllStarPlayers, player => player.IsCaptain);
        Assert.Single(team.AllStarPlayers, player => player.IsWicketKeeper);
        Assert.Equal(League, AllStars.LeagueOf(team.Id, World));
    }

    [Fact]
    public void Club_page_lists_the_next_three_matches_or_all_of_them()
    {
        const int RoundsLeft = AllRounds - LeagueInSeason.RoundsPlayed - 1;

        var matches = Game.Send(ApiHelper.GetTeamMatches(0));
        Assert.Equal(3, matches.FutureMatches.Count);
        Assert.Single(matches.LiveMatches);
        Assert.Equal(matches.EndedMatches.OrderByDescending(match => match.StartTime), matches.EndedMatches);

        var allMatches = Game.Send(ApiHelper.GetTeamMatches(OwnClub.Id, seasonId: 1, showAllFutureMatches: 1));
        Assert.Equal(RoundsLeft, allMatches.FutureMatches.Count(match => match.StartTime > 0));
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
