namespace Vantrel.Server.Tests;

/// <summary>
/// Tests what is remembered of a season once it is over. The tests share the season, because they only read.
/// </summary>
public sealed class PastSeasonTests(PastSeason season) : IClassFixture<PastSeason>
{
    [Fact]
    public void Club_records_survive_the_end_of_the_season_and_departed_players()
    {
        Assert.Equal(season.RecordsAtTheEnd, season.GetClubRecords().EncodeToJson());
    }

    /// <summary>The season ended after five rounds, and the club played a match in each.</summary>
    [Fact]
    public void Records_history_includes_all_matches_of_the_past_season()
    {
        var record = Assert.Single(GetHistory().Seasons);

        int homeMatches = record.HomeWins + record.HomeTies + record.HomeLosses;
        int awayMatches = record.AwayWins + record.AwayTies + record.AwayLosses;
        Assert.Equal(5, homeMatches + awayMatches);
    }

    /// <summary>The club had one captain in each match.</summary>
    [Fact]
    public void Records_history_includes_the_captains_of_earlier_seasons()
    {
        var captains = GetHistory().TeamRecords.MostMatchesAsCaptain;
        Assert.Equal(season.Matches.Count, captains.Sum(record => record.Total));
    }

    [Fact]
    public void Records_history_includes_the_highest_attendance_of_earlier_seasons()
    {
        var homeMatches = season.Matches.FindAll(match => match.HomeId == season.Club.Id);
        int topAttendance = homeMatches.Max(match => match.Tickets);
        Assert.Equal(topAttendance, GetHistory().TeamRecords.TopAttendances[0].Total);
    }

    /// <summary>Otherwise, the world would grow for ever.</summary>
    [Fact]
    public void Statistics_of_players_who_sat_out_their_last_seasons_are_not_kept_for_good() =>
        Assert.DoesNotContain(season.World.PlayerBooks, book => season.World.Cricketers.Find(book.Id) == null);

    GameClient Game => season.Game;

    AllTimeRecordsPage GetHistory() => Game.Send(ApiHelper.GetRecordsHistory(season.Club.Id));
}

/// <summary>
/// A season that ended after five rounds. All players of the leading club have left since, and the statistics of past
/// seasons have been merged, as the server does after some years.
/// </summary>
public sealed class PastSeason : ManagerTests
{
    const int Rounds = 5;

    /// <summary>The club that led the table.</summary>
    internal readonly Club Club;

    /// <summary>The matches that the club has played.</summary>
    internal readonly List<ClubMatch> Matches;

    /// <summary>
    /// The club's records as JSON, but without the IDs and countries of the players, who have left since.
    /// </summary>
    internal readonly string RecordsAtTheEnd;

    public PastSeason()
    {
        var league = World.Pyramid.LeaguesOf(Pyramid.Divisions)[2];
        ChangeWorld(() => World.LeaguePlaces.Swap(OwnClub, World.Clubs[league.Table[4].ClubId]));
        while (league.RoundsPlayed < Rounds)
            TestServer.Advance(TimeSpan.FromMinutes(1));
        Club = World.Clubs[league.Table[0].ClubId];
        Matches = World.MatchesIn[league.Id].FindAll(match => match.Has(Club.Id) && match.Status == MatchStatus.Ended);

        var records = GetClubRecords();
        foreach (var record in LeagueTests.ListRecordsOfPlayers(records))
        {
            record.PlayerId = 0;
            record.PlayerCountryId = 0;
        }
        RecordsAtTheEnd = records.EncodeToJson();

        ChangeWorld(EndSeasonAndReplaceAllPlayers);
    }

    internal new GameClient Game => base.Game;
    internal new World World => base.World;

    internal TeamRecords GetClubRecords() =>
        Game.Send(ApiHelper.GetClubRecords(Club.Id, recordType: "", limit: 5, hasSelectedAllTime: true)).TeamRecords;

    void EndSeasonAndReplaceAllPlayers()
    {
        var squad = World.PlayersOf(Club);
        World.Seasons.Run();
        World.Statistics.MergeBefore(season: 9);
        // the players leave after some seasons in which they haven't played
        foreach (var player in squad)
            World.Squads.Replace(World.Clubs.Edit(Club), player, 5);
        World.Statistics.MergeBefore(season: 9);
    }
}
