namespace Vantrel.Server;

/// <summary>
/// Keeps the records of all clubs: the best performances of each kind, of all time and of the current season.
/// </summary>
sealed class ClubRecords(World world) : IDaily
{
    public const int RecordsPerKind = 5;

    /// <summary>The totals by which a club's greatest former players are chosen.</summary>
    static readonly Func<Figures, int>[] totals =
    [
        figures => figures.Matches,
        figures => figures.Captaincies,
        figures => figures.Awards,
        figures => figures.Runs,
        figures => figures.Wickets,
    ];

    public ClubBook GetOrCreateBook(Club club) =>
        world.ClubBooks.Find(club.Id) ?? world.ClubBooks.Add(new() { Id = club.Id });

    /// <summary>Adds the records that a club has set in a match.</summary>
    public void RecordMatch(ClubMatch match, Club club, MatchInnings own, MatchInnings other)
    {
        var book = GetOrCreateBook(club);
        foreach (var batsman in own.BattingScoreCard)
        {
            AddRecord(book, book.Fifties, batsman.BallsToFifty, match, batsman);
            AddRecord(book, book.Hundreds, batsman.BallsToHundred, match, batsman);
        }
        AddRecord(book, book.Scores, own.TotalRuns, match);
        if (match.WinnerId != club.Id)
            return;
        if (own.Number == 1)
            AddRecord(book, book.WinsByRuns, own.TotalRuns - other.TotalRuns, match);
        else
            AddRecord(book, book.WinsByBalls, LineupRules.Balls - own.TotalBalls, match);
    }

    public void RecordCrowd(ClubMatch match)
    {
        var book = GetOrCreateBook(world.Clubs[match.HomeId]);
        AddRecord(book, book.Crowds, match.Tickets, match);
    }

    /// <summary>Adds a record, unless the club already has enough better ones from the same season.</summary>
    /// <param name="records">The club's records of the same kind, best first.</param>
    /// <param name="fastest">The batsman's innings if the record is for the fewest balls. Null for records in which a
    /// higher total is better.</param>
    void AddRecord(
        ClubBook book,
        List<ClubRecord> records,
        int total,
        ClubMatch match,
        MatchBattingRecord? fastest = null
    )
    {
        if (total <= 0)
            return;
        int betterInSeason = records.Count(record => record.Season == match.Season && !IsBeaten(record));
        if (betterInSeason >= RecordsPerKind)
            return;
        world.ClubBooks.Edit(book);
        int firstBeaten = records.FindIndex(IsBeaten);
        records.Insert(
            firstBeaten >= 0 ? firstBeaten : records.Count,
            new()
            {
                Total = total,
                Season = match.Season,
                MatchId = match.Id,
                Opponent = world.Clubs[match.OpponentOf(book.Id)].Name,
                PlayerId = fastest?.PlayerId ?? 0,
                Player = fastest?.PlayerName ?? "",
            }
        );
        RemoveSurplus(records, match.Season);

        bool IsBeaten(ClubRecord record) => fastest == null ? total > record.Total : total < record.Total;
    }

    /// <summary>Keeps only the best records of all time, and the best of a season.</summary>
    static void RemoveSurplus(List<ClubRecord> records, int season)
    {
        var bestOfAllTime = records.Take(RecordsPerKind);
        var bestOfSeason = records.Where(record => record.Season == season).Take(RecordsPerKind);
        var kept = bestOfAllTime.Union(bestOfSeason).ToHashSet();
        records.RemoveAll(record => !kept.Contains(record));
    }

    /// <summary>Updates the most money that a club has ever had.</summary>
    public void RecordMoney(Club club, long money)
    {
        var book = GetOrCreateBook(club);
        if (money > book.MostMoney)
            world.ClubBooks.Edit(book).MostMoney = money;
    }

    public void RecordCup(Club club, string cup, int place, string trophyCode)
    {
        var book = world.ClubBooks.Edit(GetOrCreateBook(club));
        book.Trophies.Add(trophyCode);
        book.Cups.Add(
            new()
            {
                Season = world.Calendar.Season,
                Cup = cup,
                Place = place,
            }
        );
    }

    public void RecordSale(Club? from, Club to, long price)
    {
        if (from != null)
        {
            var sales = EditTransfers(from);
            sales.Sold++;
            sales.Earned += price;
        }
        var purchases = EditTransfers(to);
        purchases.Bought++;
        purchases.Spent += price;
    }

    /// <summary>Returns a club's transfers in this season, which the caller may change.</summary>
    SeasonTransfers EditTransfers(Club club)
    {
        var seasons = world.ClubBooks.Edit(GetOrCreateBook(club)).Transfers;
        seasons.RemoveAll(IsOld);
        if (seasons.Count == 0 || seasons[^1].Season != world.Calendar.Season)
            seasons.Add(new() { Season = world.Calendar.Season });
        return seasons[^1];
    }

    bool IsOld(SeasonTransfers transfers) => transfers.Season < world.Calendar.Season - 1;

    /// <summary>
    /// Adds up a club's transfers in this season and the previous one. This season's alone would say little when it has
    /// just begun.
    /// </summary>
    public SeasonTransfers TransfersOf(Club club)
    {
        var sum = new SeasonTransfers { Season = world.Calendar.Season };
        var seasons = world.ClubBooks.Find(club.Id)?.Transfers ?? [];
        foreach (var transfers in seasons.Where(transfers => !IsOld(transfers)))
        {
            sum.Sold += transfers.Sold;
            sum.Bought += transfers.Bought;
            sum.Earned += transfers.Earned;
            sum.Spent += transfers.Spent;
        }
        return sum;
    }

    /// <summary>Returns all seasons of a club, including the current one so far.</summary>
    public IEnumerable<SeasonRecord> SeasonsOf(Club club)
    {
        var pastSeasons = world.ClubBooks.Find(club.Id)?.Seasons ?? [];
        if (world.Leagues.Find(club.LeagueId) is not { } league)
            return pastSeasons;
        var matches = MatchesOf(club.Id, league);
        if (matches.Count == 0)
            return pastSeasons;
        var currentSeason = new SeasonRecord { Season = league.Season, Division = league.Division };
        foreach (var match in matches)
            currentSeason.Add(match, club.Id);
        return pastSeasons.Append(currentSeason);
    }

    /// <summary>
    /// Returns the matches that a club has played in its league's current season. If it has swapped places with a club
    /// of another league, its matches in that league count too.
    /// </summary>
    List<ClubMatch> MatchesOf(int clubId, ClubLeague league)
    {
        return world
            .MatchesOf(clubId)
            .FindAll(match =>
                match.Season == league.Season
                && match.Status == MatchStatus.Ended
                && (match.LeagueId == league.Id || IsFromSwappedLeague(match))
            );

        bool IsFromSwappedLeague(ClubMatch match) =>
            !league.IsOfNewcomers && world.Leagues.Find(match.LeagueId) is { IsOfNewcomers: false };
    }

    /// <summary>
    /// Called before a former player's book is deleted. Each club that he played for keeps his statistics if they are
    /// among its best.
    /// </summary>
    public void AddFormerPlayer(PlayerBook player)
    {
        foreach (var seasons in player.Seasons.GroupBy(season => season.ClubId))
        {
            var greats = world.ClubBooks.Edit(GetOrCreateBook(world.Clubs[seasons.Key])).Greats;
            greats.Add(
                new()
                {
                    PlayerId = player.Id,
                    Name = player.Name,
                    Figures = Figures.Sum(seasons.Select(season => season.Figures)),
                }
            );
            var best = totals.SelectMany(total => BestBy(total, greats)).ToHashSet();
            greats.RemoveAll(great => !best.Contains(great));
        }
    }

    static IEnumerable<FormerPlayer> BestBy(Func<Figures, int> total, List<FormerPlayer> players) =>
        players
            .OrderByDescending(player => total(player.Figures))
            .ThenBy(player => player.PlayerId)
            .Take(RecordsPerKind);

    /// <summary>
    /// Returns the career statistics of everybody who has played for a club. Of those who left long ago, only the best
    /// are still stored.
    /// </summary>
    public IEnumerable<Performance> CollectCareers(Club club)
    {
        var earlierSeasons =
            from book in world.PlayerBooks
            from season in book.Seasons
            where season.ClubId == club.Id
            select new Performance(book.Id, book.Name, club.Id, season.Figures);
        var greats = GetOrCreateBook(club)
            .Greats.Select(great => new Performance(great.PlayerId, great.Name, club.Id, great.Figures));
        var thisSeason = world.Statistics.OfCurrentPlayers(club);
        // a player can have several entries, which are added up
        return earlierSeasons
            .Concat(greats)
            .Concat(thisSeason)
            .GroupBy(
                performance => performance.PlayerId,
                (_, parts) => parts.First() with { Figures = Figures.Sum(parts.Select(part => part.Figures)) }
            );
    }

    /// <summary>Stores the results of a league's clubs when its season is over.</summary>
    public void StoreSeason(ClubLeague league)
    {
        // the winner of a league's playoffs wins the cup
        var cupRanking = league.IsOfNewcomers ? [] : world.Playoffs.RankClubs(league).ToList();
        foreach (var (i, standing) in league.Table.Index())
        {
            int cupIndex = cupRanking.IndexOf(standing.ClubId);
            var season = new SeasonRecord
            {
                Season = league.Season,
                Division = league.Division,
                Place = i + 1,
                CupPlace = cupIndex >= 0 ? cupIndex + 1 : SeasonRecord.NotInCup,
            };
            foreach (var match in MatchesOf(standing.ClubId, league))
                season.Add(match, standing.ClubId);
            world.ClubBooks.Edit(GetOrCreateBook(world.Clubs[standing.ClubId])).Seasons.Add(season);
        }
    }

    /// <summary>Stores each club's net worth, so that the next day's change can be calculated.</summary>
    public void PassDay()
    {
        foreach (var club in world.Clubs)
            world.Clubs.Edit(club).LastWorth = NetWorth.Of(club, world).Total;
    }
}

sealed partial class World
{
    public ClubRecords ClubRecords => field ??= Component<ClubRecords>();
}
