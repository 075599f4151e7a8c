/*
 * Answers three ranking requests: players by stars, clubs by transfer sums and managers by a
 * measure. The constructor binds each operation to its handler. Each handler calls
 * RequireMembership first, finds the function for its key, takes candidate clubs from the shared
 * filter, sorts, and builds rows. The transfer and manager rankings go through
 * RankingFilter.TopAndOwn, which numbers the entries and appends the requester's own if it falls
 * below the cut, whereas the player ranking simply ends at MaxShown.
 */
namespace Vantrel.Server;

/// <summary>The operations that rank players, transfers and managers for members.</summary>
sealed class PeopleRankingEndpoints : Endpoints
{
    /// <summary>The rank of a manager without points.</summary>
    const int NotRanked = -1;

    /// <summary>
    /// The stars by which players of each discipline are ranked, and the condition for taking part in the ranking.
    /// </summary>
    static readonly Dictionary<string, (Func<Cricketer, float> StarsOf, Predicate<Cricketer> Includes)> disciplines =
        new()
        {
            ["Batsman"] = (Ratings.Batting, _ => true),
            ["Bowlers"] = (Ratings.Bowling, _ => true),
            ["Seamer"] = (Ratings.Bowling, player => BowlingStyles.KindOf(player.BowlingStyle) == "Seam"),
            ["Spinner"] = (Ratings.Bowling, player => player.Spins),
        };

    /// <summary>
    /// RankTransfers removes the direction from the order before it looks here, so the keys carry
    /// none.
    /// </summary>
    static readonly Dictionary<string, Func<SeasonTransfers, long>> transferSums = new()
    {
        ["players_sold"] = transfers => transfers.Earned,
        ["players_bought"] = transfers => transfers.Spent,
        ["difference"] = transfers => transfers.Earned - transfers.Spent,
    };

    readonly RankingFilter filter;

    public PeopleRankingEndpoints(World world)
        : base(world)
    {
        filter = new(world);
        Map(ApiHelper.GetPlayerRankingStats).To(RankPlayers);
        Map(ApiHelper.GetTransferStats).To(RankTransfers);
        Map(ApiHelper.GetManagerRankingStats).To(RankManagers);
    }

    /// <param name="minAge">In days, or -1 for any age.</param>
    /// <param name="maxAge">In days, or -1 for any age.</param>
    PlayerRankingData RankPlayers(Manager manager, int division, int pitch, int minAge, int maxAge, string key)
    {
        RequireMembership(manager);
        if (!disciplines.TryGetValue(key, out var discipline))
            throw new Refusal("There is no such ranking.");
        // a maximum age of 34 years includes players until they turn 35
        int ageLimit = maxAge < 0 ? int.MaxValue : maxAge + Player.DaysAYear;
        // A minAge of -1 needs no case of its own, because every age from 0 up passes the test.
        // The query is lazy and runs once, while the rows below are built.
        var players =
            from club in filter.Clubs(division, pitch: pitch)
            from id in club.PlayerIds
            let player = World.Cricketers[id]
            let age = PlayerCards.AgeInDays(player, World.Now)
            where age >= minAge && age < ageLimit && discipline.Includes(player)
            select player;
        // The stars are computed once per player and travel with him, so the sorting and the row
        // use the same value. Players with equal stars stay in the order of the query.
        return new()
        {
            Players =
            [
                .. players
                    .Select(player => (Player: player, Stars: discipline.StarsOf(player)))
                    .OrderByDescending(entry => entry.Stars)
                    .Take(RankingFilter.MaxShown)
                    .Select(entry => CreatePlayerRow(manager, entry.Player, entry.Stars)),
            ],
        };
    }

    /// <summary>
    /// Stars are sent as whole thousandths: 3.4567 becomes 3457.
    /// </summary>
    RankedPlayer CreatePlayerRow(Manager manager, Cricketer player, float stars)
    {
        var team = TeamCards.CreateWithLeague(World.Clubs[player.ClubId], World);
        // Sales whose ToClubId is 0 are passed over. If no other is found, the row gets an amount
        // of 0 and an empty date.
        var sale = World.SalesOfPlayer[player.Id].FindLast(sale => sale.ToClubId != 0);
        return new()
        {
            Player = World.CardFor(manager, player),
            Team = team,
            League = team.League ?? new(),
            ScaledStars = (int)MathF.Round(1000 * stars),
            LastTransferAmount = sale?.Amount ?? 0,
            LastTransferDateText = sale == null ? "" : World.Clock.DateOf(sale.At, "d MMM yyyy"),
        };
    }

    /// <param name="order">One of the keys of <see cref="transferSums"/> and the direction, such as
    /// "difference_desc".</param>
    TransferStatsData RankTransfers(Manager manager, int division, string order)
    {
        RequireMembership(manager);
        // The last underscore separates key and direction, since keys can contain one too:
        // "players_sold_desc" is cut at 12 and gives "players_sold". Without an underscore the
        // index is -1, which must be refused before the slice.
        int keyLength = order.LastIndexOf('_');
        if (keyLength < 0 || !transferSums.TryGetValue(order[..keyLength], out var sumOf))
            throw new Refusal("There is no such ranking.");
        // Any ending other than "_asc" sorts downwards. The sign turns sums of 500 and 200 into
        // -500 and -200, so the ascending sort puts 500 first.
        int sign = order.EndsWith("_asc", StringComparison.Ordinal) ? 1 : -1;
        var ranking = filter
            .Clubs(division)
            .Select(club => (Club: club, Transfers: World.ClubRecords.TransfersOf(club)))
            .Where(entry => entry.Transfers.Sold + entry.Transfers.Bought > 0)
            .OrderBy(entry => sign * sumOf(entry.Transfers))
            .ToList();
        // A club at index 72 is appended with rank 73. If the manager's club made no transfers, it
        // isn't in the list and gets no row.
        var shown = RankingFilter.TopAndOwn(ranking, entry => entry.Club.Id == manager.ClubId);
        return new()
        {
            TransferStats =
            [
                .. shown.Select(entry => CreateTransfersRow(entry.Item.Club, entry.Item.Transfers, entry.Rank)),
            ],
        };
    }

    TransferStats CreateTransfersRow(Club club, SeasonTransfers transfers, int rank)
    {
        var team = TeamCards.CreateWithLeague(club, World);
        return new()
        {
            Rank = rank,
            Team = team,
            League = team.League ?? new(),
            AmountGained = transfers.Earned,
            PlayersSold = transfers.Sold,
            AmountSpent = transfers.Spent,
            PlayersBought = transfers.Bought,
            Difference = transfers.Earned - transfers.Spent,
        };
    }

    /// <summary>
    /// Ranks managers by a measure. Managers without points are left out, except for the one who sent the request,
    /// whose rank is -1.
    /// </summary>
    ManagerRankingData RankManagers(Manager manager, int division, int region, string key)
    {
        RequireMembership(manager);
        var measure = ManagerMeasure.Find(key);
        // Entries without points are kept here, because the check for the manager's own row needs
        // them later.
        var all = filter
            .Clubs(division, region)
            .Select(club => (Club: club, Points: measure.PointsOf(World.Managers[club.ManagerId], club, World)))
            .ToList();
        // Reputation decides the order of equal points, but ranks are positions, so tied managers
        // still get different ones.
        var ranking = all.Where(entry => entry.Points > 0)
            .OrderByDescending(entry => entry.Points)
            .ThenByDescending(entry => World.Managers[entry.Club.ManagerId].Reputation)
            .ToList();
        var rows = RankingFilter
            .TopAndOwn(ranking, entry => entry.Club.Id == manager.ClubId)
            .Select(entry => CreateManagerRow(entry.Item.Club, entry.Item.Points, entry.Rank))
            .ToList();
        // This is false if the filter left out the manager's club, for example in another
        // division, and then no row is added. It can't duplicate a row either, since the ranking
        // holds only entries with points.
        bool isWithoutPoints = all.Exists(entry => entry.Club.Id == manager.ClubId && entry.Points <= 0);
        if (isWithoutPoints)
            rows.Add(CreateManagerRow(ClubOf(manager), points: 0, NotRanked));
        return new() { Managers = rows };
    }

    RankedManager CreateManagerRow(Club club, int points, int rank)
    {
        var team = TeamCards.CreateWithLeague(club, World);
        return new()
        {
            Rank = rank,
            Team = team,
            League = team.League ?? new(),
            Region = club.Region,
            TotalPoints = points,
        };
    }
}
