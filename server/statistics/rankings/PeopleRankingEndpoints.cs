namespace Vantrel.Server;

/// <summary>The operations that rank players, transfers and managers for members.</summary>
sealed class PeopleRankingEndpoints : Endpoints
{
    static readonly Dictionary<string, (Func<Cricketer, float> Stars, Predicate<Cricketer> Counts)> disciplines = new()
    {
        ["Batsman"] = (Ratings.Batting, _ => true),
        ["Bowlers"] = (Ratings.Bowling, _ => true),
        ["Seamer"] = (Ratings.Bowling, player => BowlingStyles.KindOf(player.BowlingStyle) == "Seam"),
        ["Spinner"] = (Ratings.Bowling, player => player.Spins),
    };

    static readonly Dictionary<string, Func<SeasonTransfers, long>> sums = new()
    {
        ["players_sold"] = trade => trade.Earned,
        ["players_bought"] = trade => trade.Spent,
        ["difference"] = trade => trade.Earned - trade.Spent,
    };

    readonly RankingFilter filter;

    public PeopleRankingEndpoints(World world)
        : base(world)
    {
        filter = new(world);
        Map(ApiHelper.GetPlayerRankingStats).To(RankPlayers);
        Map(ApiHelper.GetTransferStats).To(RankSales);
        Map(ApiHelper.GetManagerRankingStats).To(RankManagers);
    }

    /// <param name="youngest">The minimum age in days, or -1 for any.</param>
    /// <param name="oldest">The maximum age in days, or -1 for any.</param>
    PlayerRankingData RankPlayers(Manager manager, int division, int pitch, int youngest, int oldest, string discipline)
    {
        RequireMembership(manager);
        if (!disciplines.TryGetValue(discipline, out var wanted))
            throw new Refusal("There is no such ranking.");
        // a maximum age of 34 years includes players until they turn 35
        int until = oldest < 0 ? int.MaxValue : oldest + Player.DaysAYear;
        var players =
            from club in filter.Clubs(division, pitch: pitch)
            from id in club.PlayerIds
            let player = World.Cricketers[id]
            where
                PlayerCards.AgeInDays(player, World.Now) is var age
                && age >= youngest
                && age < until
                && wanted.Counts(player)
            select player;
        return new()
        {
            Players =
            [
                .. players
                    .Select(player => (Player: player, Stars: wanted.Stars(player)))
                    .OrderByDescending(one => one.Stars)
                    .Take(RankingFilter.MaxShown)
                    .Select(one => Write(manager, one.Player, one.Stars)),
            ],
        };
    }

    RankedPlayer Write(Manager manager, Cricketer player, float stars)
    {
        var team = TeamCards.CreateWithLeague(World.Clubs[player.ClubId], World);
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

    /// <param name="order">One of the keys of <see cref="sums"/> and the direction, such as "difference_desc".</param>
    TransferStatsData RankSales(Manager manager, int division, string order)
    {
        RequireMembership(manager);
        int end = order.LastIndexOf('_');
        if (end < 0 || !sums.TryGetValue(order[..end], out var sum))
            throw new Refusal("There is no such ranking.");
        int sign = order[end..] == "_asc" ? 1 : -1;
        var traders = filter
            .Clubs(division)
            .Select(club => (Club: club, Trade: World.ClubRecords.TransfersOf(club)))
            .Where(one => one.Trade.Sold + one.Trade.Bought > 0)
            .OrderBy(one => sign * sum(one.Trade))
            .ToList();
        return new()
        {
            TransferStats =
            [
                .. RankingFilter
                    .TopAndOwn(traders, one => one.Club.Id == manager.ClubId)
                    .Select(one => Write(one.Item.Club, one.Item.Trade, one.Rank)),
            ],
        };
    }

    TransferStats Write(Club club, SeasonTransfers trade, int rank)
    {
        var team = TeamCards.CreateWithLeague(club, World);
        return new()
        {
            Rank = rank,
            Team = team,
            League = team.League ?? new(),
            AmountGained = trade.Earned,
            PlayersSold = trade.Sold,
            AmountSpent = trade.Spent,
            PlayersBought = trade.Bought,
            Difference = trade.Earned - trade.Spent,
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
        var all = filter
            .Clubs(division, region)
            .Select(club => (Club: club, Points: measure.Of(World.Managers[club.ManagerId], club, World)))
            .ToList();
        var ranking = all.Where(one => one.Points > 0)
            .OrderByDescending(one => one.Points)
            .ThenByDescending(one => World.Managers[one.Club.ManagerId].Reputation)
            .ToList();
        return new()
        {
            Managers =
            [
                .. RankingFilter
                    .TopAndOwn(ranking, one => one.Club.Id == manager.ClubId)
                    .Select(one => Write(one.Item.Club, one.Item.Points, one.Rank)),
                .. all.Where(one => one.Club.Id == manager.ClubId && one.Points <= 0)
                    .Select(one => Write(one.Club, 0, rank: -1)),
            ],
        };
    }

    RankedManager Write(Club club, int points, int rank)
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
