namespace Vantrel.Server;

/// <summary>The operations for the records and the history of clubs.</summary>
sealed class ClubRecordsEndpoints : Endpoints
{
    public ClubRecordsEndpoints(World world)
        : base(world)
    {
        Map(ApiHelper.GetClubRecords)
            .To((_, clubId, _, limit, isOfAllTime) => ShowRecords(FindClub(clubId), limit, isOfAllTime));
        Map(ApiHelper.GetRecordsHistory).To((_, clubId) => ShowHistory(FindClub(clubId)));
    }

    TeamRecordsPage ShowRecords(Club club, int limit, bool isOfAllTime)
    {
        var book = World.ClubRecords.Of(club);
        int season = World.Statistics.SeasonOf(club);
        var players = (
            isOfAllTime ? World.ClubRecords.Careers(club) : World.Statistics.Of(club, season, isCurrentSeason: true)
        ).ToList();
        return new()
        {
            RecordTitle = $"{club.Name} · league matches",
            ShirtType = club.ShirtType,
            TeamRecords = new()
            {
                MostMatches = Players(played => played.Matches),
                MostPlayerOfTheMatchAwards = Players(played => played.Awards),
                MostRuns = Players(played => played.Runs),
                MostWickets = Players(played => played.Wickets),
                FastestFifties = Records(book.Fifties),
                FastestHundreds = Records(book.Hundreds),
                HighestScores = Records(book.Scores),
                TopRunMarginWins = Records(book.WinsByRuns),
                TopBallMarginWins = Records(book.WinsByBalls),
            },
        };

        List<TeamRecord> Players(Func<Figures, int> total) =>
            [
                .. Best(players, total, limit)
                    .Select(one => new TeamRecord
                    {
                        Total = total(one.Figures),
                        PlayerName = NameOf(one.PlayerId, one.Name),
                        PlayerId = Known(one.PlayerId),
                    }),
            ];

        List<TeamRecord> Records(List<ClubRecord> records) =>
            [
                .. records
                    .Where(record => isOfAllTime || record.Season == season)
                    .Take(limit)
                    .Select(record => new TeamRecord
                    {
                        Total = record.Total,
                        PlayerName = record.PlayerId == 0 ? null : NameOf(record.PlayerId, record.Player),
                        PlayerId = Known(record.PlayerId),
                        OpponentTeamName = record.Opponent,
                        MatchId = KnownMatch(record),
                    }),
            ];
    }

    AllTimeRecordsPage ShowHistory(Club club)
    {
        var book = World.ClubRecords.Of(club);
        var players = World.ClubRecords.Careers(club).ToList();
        return new()
        {
            ShowClubRecords = true,
            TeamRecords = new()
            {
                HighestAccountBalance = Math.Max(book.MostMoney, club.Money),
                MostMatches = Players(played => played.Matches),
                MostMatchesAsCaptain = Players(played => played.Captaincies),
                MostPlayerOfTheMatchAwards = Players(played => played.Awards),
                MostRuns = Players(played => played.Runs),
                MostWickets = Players(played => played.Wickets),
                FastestFifties = Records(book.Fifties),
                FastestHundreds = Records(book.Hundreds),
                HighestScores = Records(book.Scores),
                TopAttendances = Records(book.Crowds),
                TopRunMarginWins = Records(book.WinsByRuns),
                TopBallMarginWins = Records(book.WinsByBalls),
            },
            // adds up the results from several leagues, because a new club may have changed leagues during a season
            Seasons =
            [
                .. World
                    .ClubRecords.SeasonsOf(club)
                    .GroupBy(
                        season => season.Season,
                        (number, leagues) =>
                            new SeasonResults
                            {
                                SeasonName = $"{number}",
                                HomeWins = leagues.Sum(season => season.HomeWon),
                                HomeLosses = leagues.Sum(season => season.HomeLost),
                                HomeTies = leagues.Sum(season => season.HomeTied),
                                AwayWins = leagues.Sum(season => season.AwayWon),
                                AwayLosses = leagues.Sum(season => season.AwayLost),
                                AwayTies = leagues.Sum(season => season.AwayTied),
                            }
                    ),
            ],
        };

        List<AllTimeRecord> Players(Func<Figures, int> total) =>
            [
                .. Best(players, total, ClubRecords.RecordsPerKind)
                    .Select(one => new AllTimeRecord
                    {
                        Total = total(one.Figures),
                        Player = Name(one.PlayerId, one.Name),
                    }),
            ];

        List<AllTimeRecord> Records(List<ClubRecord> records) =>
            [
                .. records
                    .Take(ClubRecords.RecordsPerKind)
                    .Select(record => new AllTimeRecord
                    {
                        Total = record.Total,
                        Player = record.PlayerId == 0 ? null : Name(record.PlayerId, record.Player),
                        Match = new() { Id = KnownMatch(record), Name = record.Opponent },
                    }),
            ];
    }

    NamedId Name(int playerId, string storedName) =>
        new() { Id = Known(playerId), Name = NameOf(playerId, storedName) };

    /// <param name="storedName">The name that is stored with the record, for players who have left the game.</param>
    string NameOf(int playerId, string storedName) => World.Cricketers.Find(playerId)?.Name ?? storedName;

    /// <summary>Returns a player's ID, or 0 if he has left the game and therefore has no page.</summary>
    int Known(int playerId) => World.Cricketers.Find(playerId)?.Id ?? 0;

    /// <summary>Returns the ID of the match in which a record was set, or 0 if the match is no longer stored.</summary>
    int KnownMatch(ClubRecord record) => World.Matches.Find(record.MatchId)?.Id ?? 0;

    static IEnumerable<Performance> Best(List<Performance> players, Func<Figures, int> by, int limit) =>
        players
            .Where(one => by(one.Figures) > 0)
            .OrderByDescending(one => by(one.Figures))
            .ThenBy(one => one.PlayerId)
            .Take(limit);
}
