namespace Vantrel.Server.Tests;

/// <summary>
/// Tests the pages about leagues during a season: the manager's club plays in the lowest division, where three rounds
/// are over and the fourth has begun.
/// </summary>
public sealed class LeaguePagesTests : ManagerTests
{
    const int RoundsPlayed = 3;
    const int AllRounds = 18;

    readonly ClubLeague league;

    public LeaguePagesTests()
    {
        league = World.Pyramid.LeaguesOf(Pyramid.Divisions)[2];
        ChangeWorld(() => World.LeaguePlaces.Swap(OwnClub, World.Clubs[league.Table[4].ClubId]));
        TestServer.Advance(TimeSpan.FromMinutes(15 * (RoundsPlayed + 1)));
    }

    LeaguePage GetLeaguePage(string idOrName) => Game.Send(ApiHelper.GetLeaguePage(idOrName));

    [Fact]
    public void League_page_shows_the_managers_league_and_live_match()
    {
        var page = GetLeaguePage("0");

        Assert.Equal(league.Id, page.League.Id);
        Assert.Equal("VII.3", page.League.Name);
        Assert.Equal(7, page.League.DivisionId);
        Assert.True(page.ShowPlayoffsTab);
        Assert.Equal("LIVE", page.NextLeagueMatch.Status);
        Assert.Equal(0, page.SecondsUntilNextMatch);

        var table = page.League.Table;
        Assert.Equal(OwnClub.Id, Assert.Single(table, row => !row.IsBot).TeamId);
        Assert.Equal(4, table.Count(row => row.IsInPlayoffPlace));
        Assert.All(table, row =>
        {
            Assert.Equal(RoundsPlayed, row.MatchesPlayed);
            Assert.Equal(2 * row.Wins + row.Ties, row.Points);
        });
    }

    [Fact]
    public void Page_of_another_league_shows_no_next_match()
    {
        var page = GetLeaguePage("vantrel premier");

        Assert.Equal(-1, page.NextLeagueMatch.Id);
        Assert.Equal(0, page.SecondsUntilNextMatch);
    }

    [Fact]
    public void Leagues_are_found_by_name()
    {
        Assert.Equal(GetLeaguePage("0").League.EncodeToJson(), GetLeaguePage("vii.3").League.EncodeToJson());
        foreach (
            var (text, league) in new[]
            {
                ("League VII.3", "VII.3"),
                ("7.3", "VII.3"),
                ("vantrel premier", "I.1"),
                ("vi", "VI.1"),
                ("Division V", "V.1"),
            }
        )
            Assert.Equal(league, GetLeaguePage(text).League.Name);
        Assert.StartsWith("There is no such league", GetLeaguePage("Premier").Message);
    }

    [Fact]
    public void Fixtures_list_all_rounds_or_only_the_current_ones()
    {
        var allRounds = Game.Send(ApiHelper.GetLeagueFixturesData(0, 1)).MatchDays;
        Assert.Equal(AllRounds, allRounds.Count);
        Assert.Equal("Round 1", allRounds[0].Name);
        Assert.Equal("Live now", allRounds[RoundsPlayed].StartTimeText);

        var currentRounds = Game.Send(ApiHelper.GetLeagueFixturesData(league.Id, 0)).MatchDays;
        Assert.Equal(["Round 3", "Round 4", "Round 5", "Round 6"], currentRounds.Select(round => round.Name));
    }

    [Fact]
    public void League_statistics_agree_with_the_scores_of_its_matches()
    {
        var matches = Game.Send(ApiHelper.GetLeagueFixturesData(0, 1))
            .MatchDays.SelectMany(round => round.Matches)
            .Where(match => match.IsMatchEnded())
            .ToList();
        // scores are written as "runs/wickets"
        int wickets = matches.Sum(match =>
            int.Parse(match.HomeTeamScore.Split('/')[1]) + int.Parse(match.AwayTeamScore.Split('/')[1])
        );

        var figures = World.Statistics.Of(league, league.Season).Select(one => one.Figures).ToList();
        Assert.Equal(wickets, figures.Sum(player => player.Wickets));
        Assert.Equal(matches.Count, figures.Sum(player => player.Awards));
        int dismissalsByFielders = figures.Sum(player => player.Catches + player.Stumpings);
        Assert.InRange(dismissalsByFielders, wickets / 2, wickets);

        int seasonId = GetLeaguePage("0").Seasons[0].Id;
        var scorers = Game.Send(ApiHelper.GetMostRuns(league.Id, seasonId)).Players;
        Assert.Equal(20, scorers.Count);
        Assert.Equal(figures.Max(player => player.Runs), scorers[0].Runs);
        Assert.Equal(scorers.OrderByDescending(player => player.Runs), scorers);
        Assert.All(scorers, player =>
            Assert.Equal(Ratings.Batting(World.Cricketers[player.PlayerId]), player.BattingStars)
        );
    }

    [Fact]
    public void All_star_team_has_eleven_players_with_a_captain_and_a_keeper()
    {
        var team = GetLeaguePage("0").League.AllStarTeam;

        Assert.Equal(11, team.AllStarPlayers.Count);
        Assert.Single(team.AllStarPlayers, player => player.IsCaptain);
        Assert.Single(team.AllStarPlayers, player => player.IsWicketKeeper);
        Assert.Equal(league, AllStars.LeagueOf(team.Id, World));
    }

    [Fact]
    public void Club_page_lists_the_next_three_matches_or_all_of_them()
    {
        var matches = Game.Send(ApiHelper.GetTeamMatches(0));
        Assert.Equal(3, matches.FutureMatches.Count);
        Assert.Single(matches.LiveMatches);
        Assert.Equal(matches.EndedMatches.OrderByDescending(match => match.StartTime), matches.EndedMatches);

        var allMatches = Game.Send(ApiHelper.GetTeamMatches(OwnClub.Id, 1, 1));
        const int RoundsLeft = AllRounds - RoundsPlayed - 1;
        Assert.Equal(RoundsLeft, allMatches.FutureMatches.Count(match => match.StartTime > 0));
    }

    [Fact]
    public void Arranged_friendly_is_listed_first_no_matter_how_far_ahead()
    {
        var friendly = World.ClubMatches.Arrange(
            Friendlies.Kind,
            OwnClub,
            World.Clubs.First(club => club != OwnClub),
            World.Now + 5 * WorldClock.Day
        );

        var matches = Game.Send(ApiHelper.GetTeamMatches(0));
        Assert.Equal(friendly.Id, matches.FutureMatches[0].Id);
    }
}
