/*
 * Answers two requests about a club: a page of records for one season or for all time, and a page
 * of its history. Both read match records from the club's ClubBook, but rank players anew from
 * summed figures that ClubRecords or Statistics collects. Local functions turn either kind into
 * page entries and share the player list fetched at the start of the method. Names, IDs and
 * countries are looked up at the time of the request, with fallbacks for players and matches that
 * are no longer stored.
 */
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
        // Reading can also write here: a club without a book gets an empty one, which yields empty
        // lists of match records.
        var book = World.ClubRecords.GetOrCreateBook(club);
        // The same season selects the players' figures and filters the match records below, so
        // both halves of the page cover the same period.
        int season = World.Statistics.SeasonOf(club);
        // ToList matters because the players are ranked once per list; a lazy query would collect
        // and add up the figures again each time.
        var players = isOfAllTime
            ? World.ClubRecords.CollectCareers(club).ToList()
            : World.Statistics.CollectFigures(club, season, isCurrentSeason: true).ToList();
        return new()
        {
            RecordTitle = $"{club.Name} · league matches",
            ShirtType = club.ShirtType,
            TeamRecords = new()
            {
                MostMatches = ShowPlayers(figures => figures.Matches),
                MostPlayerOfTheMatchAwards = ShowPlayers(figures => figures.Awards),
                MostRuns = ShowPlayers(figures => figures.Runs),
                MostWickets = ShowPlayers(figures => figures.Wickets),
                FastestFifties = ShowMatches(book.Fifties),
                FastestHundreds = ShowMatches(book.Hundreds),
                HighestScores = ShowMatches(book.Scores),
                TopRunMarginWins = ShowMatches(book.WinsByRuns),
                TopBallMarginWins = ShowMatches(book.WinsByBalls),
            },
        };

        // The same function ranks the players and gives the number shown, so the two can't
        // disagree.
        List<TeamRecord> ShowPlayers(Func<Figures, int> total) =>
            [
                .. BestBy(total, players, limit)
                    .Select(player => new TeamRecord
                    {
                        Total = total(player.Figures),
                        PlayerName = NameOf(player.PlayerId, player.Name),
                        PlayerId = IdIfStored(player.PlayerId),
                        PlayerCountryId = CountryOf(player.PlayerId),
                    }),
            ];

        // The stored lists are best first, and filtering keeps that order, so the first entries
        // are the best without sorting. A season's list has at most RecordsPerKind entries even if
        // the limit is higher, because the book keeps no more of one season. Records of the whole
        // team have player ID 0 and get no name.
        List<TeamRecord> ShowMatches(List<ClubRecord> records) =>
            [
                .. records
                    .Where(record => isOfAllTime || record.Season == season)
                    .Take(limit)
                    .Select(record => new TeamRecord
                    {
                        Total = record.Total,
                        PlayerName = record.PlayerId == 0 ? null : NameOf(record.PlayerId, record.Player),
                        PlayerId = IdIfStored(record.PlayerId),
                        OpponentTeamName = record.Opponent,
                        MatchId = MatchIdIfStored(record),
                    }),
            ];
    }

    AllTimeRecordsPage ShowHistory(Club club)
    {
        var book = World.ClubRecords.GetOrCreateBook(club);
        var players = World.ClubRecords.CollectCareers(club).ToList();
        // a new club may have changed leagues during a season
        var leaguesBySeason = World.ClubRecords.SeasonsOf(club).GroupBy(season => season.Season);
        // The balance shown is the higher of the stored maximum and the present money: with 500
        // stored and 700 in hand, it is 700, and the book stays unchanged. Seasons keep the order
        // of SeasonsOf, with the current one last, and entries that share a season number are
        // merged into one row.
        return new()
        {
            ShowClubRecords = true,
            TeamRecords = new()
            {
                HighestAccountBalance = Math.Max(book.MostMoney, club.Money),
                MostMatches = ShowPlayers(figures => figures.Matches),
                MostMatchesAsCaptain = ShowPlayers(figures => figures.Captaincies),
                MostPlayerOfTheMatchAwards = ShowPlayers(figures => figures.Awards),
                MostRuns = ShowPlayers(figures => figures.Runs),
                MostWickets = ShowPlayers(figures => figures.Wickets),
                FastestFifties = ShowMatches(book.Fifties),
                FastestHundreds = ShowMatches(book.Hundreds),
                HighestScores = ShowMatches(book.Scores),
                TopAttendances = ShowMatches(book.Crowds),
                TopRunMarginWins = ShowMatches(book.WinsByRuns),
                TopBallMarginWins = ShowMatches(book.WinsByBalls),
            },
            Seasons = [.. leaguesBySeason.Select(leagues => AddUp(leagues.Key, [.. leagues]))],
        };

        List<AllTimeRecord> ShowPlayers(Func<Figures, int> total) =>
            [
                .. BestBy(total, players, ClubRecords.RecordsPerKind)
                    .Select(player => new AllTimeRecord
                    {
                        Total = total(player.Figures),
                        Player = CreatePlayer(player.PlayerId, player.Name),
                        PlayerCountryId = CountryOf(player.PlayerId),
                    }),
            ];

        // The book may hold more than the best of all time, since it also keeps the best of a
        // season. Of eight records, five may be the best ever and three only the best of their
        // season; taking from the front leaves those three out.
        List<AllTimeRecord> ShowMatches(List<ClubRecord> records) =>
            [
                .. records
                    .Take(ClubRecords.RecordsPerKind)
                    .Select(record => new AllTimeRecord
                    {
                        Total = record.Total,
                        Player = record.PlayerId == 0 ? null : CreatePlayer(record.PlayerId, record.Player),
                        Match = new() { Id = MatchIdIfStored(record), Name = record.Opponent },
                    }),
            ];
    }

    /// <summary>Adds up a club's results in a season.</summary>
    /// <param name="leagues">The results in each league.</param>
    static SeasonResults AddUp(int season, List<SeasonRecord> leagues) =>
        new()
        {
            SeasonName = $"{season}",
            HomeWins = leagues.Sum(league => league.HomeWon),
            HomeLosses = leagues.Sum(league => league.HomeLost),
            HomeTies = leagues.Sum(league => league.HomeTied),
            AwayWins = leagues.Sum(league => league.AwayWon),
            AwayLosses = leagues.Sum(league => league.AwayLost),
            AwayTies = leagues.Sum(league => league.AwayTied),
        };

    /// <summary>
    /// A player who has left the game keeps his name on the page, but with ID 0.
    /// </summary>
    NamedId CreatePlayer(int playerId, string storedName) =>
        new() { Id = IdIfStored(playerId), Name = NameOf(playerId, storedName) };

    /// <param name="storedName">The name that is stored with the record, for players who have left the game.</param>
    string NameOf(int playerId, string storedName) => World.Cricketers.Find(playerId)?.Name ?? storedName;

    /// <summary>Returns a player's ID, or 0 if he has left the game and therefore has no page.</summary>
    int IdIfStored(int playerId) => World.Cricketers.Find(playerId)?.Id ?? 0;

    /// <summary>
    /// Unlike the name, the country isn't stored with a record, so it becomes 0 once the player has
    /// left.
    /// </summary>
    int CountryOf(int playerId) => World.Cricketers.Find(playerId)?.CountryId ?? 0;

    /// <summary>Returns the ID of the match in which a record was set, or 0 if the match is no longer stored.</summary>
    int MatchIdIfStored(ClubRecord record) => World.Matches.Find(record.MatchId)?.Id ?? 0;

    /// <summary>
    /// Players with a total of 0 are left out, so a list can be shorter than the limit or empty.
    /// Ties go to the lower ID, which keeps the order the same between requests: totals of 7, 3, 3
    /// and 0 with a limit of 5 give three entries.
    /// </summary>
    static IEnumerable<Performance> BestBy(Func<Figures, int> total, List<Performance> players, int limit) =>
        players
            .Where(player => total(player.Figures) > 0)
            .OrderByDescending(player => total(player.Figures))
            .ThenBy(player => player.PlayerId)
            .Take(limit);
}
