namespace Vantrel.Server;

/// <summary>
/// Forecasts the finances of clubs. If a club won't be able to pay the next salaries, the home page warns its manager
/// in time, and suggests a player to sell.
/// </summary>
sealed class Budgets(World world)
{
    /// <summary>The number of days in a week, on each of which a club plays a league match.</summary>
    const int Week = ClubRules.MatchesPerWeek;

    int DaysToPayday => Week - world.Calendar.Days % Week;

    /// <summary>The world time at which salaries, ground upkeep and scouting are next paid.</summary>
    public long Payday => DayEnds.EndOf(world.Calendar.Days + DaysToPayday);

    public long PaydayExpensesOf(Club club)
    {
        if (club.LeagueId == 0)
            return 0;
        return world.Bank.SalariesPaidBy(club)
            + world.Stadiums.UpkeepOf(club)
            + world.ScoutTrips.WeeklyCostOf(world.ManagerOf(club.Id));
    }

    /// <summary>
    /// The income that a club can expect until payday. Assumes that all fans come, and that the club keeps winning as
    /// often as in its recent matches (or half of the time if it hasn't played yet). Promotions and cups are left out,
    /// because they don't come every week.
    /// </summary>
    public long ExpectedIncomeOf(Club club)
    {
        if (world.Leagues.Find(club.LeagueId) is not { } league)
            return 0;
        long payday = Payday;
        var matches = world.MatchesOf(club.Id).FindAll(match => match.LeagueId != 0);
        var planned = matches.FindAll(match => match.Status != MatchStatus.Ended && match.EndsAt < payday);
        float unplanned = CountUnplannedMatches(league);
        // half of the matches that aren't planned yet will be at home
        float homeMatches = planned.Count(match => match.HomeId == club.Id) + unplanned / 2;
        float tickets = homeMatches * Math.Min(club.Seats, club.Fans) * world.Stadiums.TicketPriceOf(club);

        float prizePerMatch = LeaguePrizes.OfAWin(league) * RecentWinRateOf(club, matches);
        float prizes = (planned.Count + unplanned) * prizePerMatch;

        var (salaryRefund, sponsorBonus) = world.AllianceBenefits.PercentagesOf(world.ManagerOf(club.Id));
        long fromAlliance = world.Bank.SalariesPaidBy(club) * salaryRefund / 100;
        // a club plays one league match on each day of the week
        float prizesOfWeek = Week * prizePerMatch;
        long fromSponsors = (long)prizesOfWeek * sponsorBonus / 100;
        return (long)(tickets + prizes) + fromAlliance + fromSponsors;
    }

    /// <summary>The number of matches until payday that belong to the next season, which isn't planned yet.</summary>
    float CountUnplannedMatches(ClubLeague league) =>
        league.IsOfNewcomers ? 0 : Math.Max(0, (Payday - world.Seasons.NextFirstMidnight) / WorldClock.Day - 1);

    static float RecentWinRateOf(Club club, List<ClubMatch> matches)
    {
        var recent = matches
            .Where(match => match.Status == MatchStatus.Ended)
            .OrderBy(match => match.EndsAt)
            .TakeLast(Week)
            .ToList();
        return recent.Count == 0 ? .5f : (float)recent.Count(match => match.WinnerId == club.Id) / recent.Count;
    }

    /// <summary>
    /// What the club must pay if it wins every auction in which it has the highest bid: the prices, and the players'
    /// first salaries.
    /// </summary>
    public long MoneyBidBy(Club club) =>
        world.AuctionsLedBy[club.Id].Sum(auction => auction.Price + Ratings.Salary(world.Cricketers[auction.PlayerId]));

    /// <summary>
    /// A forecast that includes the expected income, and assumes that the club wins the auctions in which it has the
    /// highest bid.
    /// </summary>
    public long MoneyAfterPayday(Club club) =>
        club.Money + ExpectedIncomeOf(club) - PaydayExpensesOf(club) - MoneyBidBy(club);

    /// <summary>
    /// Returns a function for the highest bid that a club can afford for a player. The club must already have the
    /// money, and must still be able to pay its other bids and the next salaries, including the player's own.
    /// </summary>
    public Func<Cricketer, long> MaxBidFor(Club club)
    {
        long freeMoney = world.Bank.FreeMoneyOf(club);
        long afterPayday = MoneyAfterPayday(club);
        return player =>
        {
            // if the club has the highest bid, the forecast already includes the player's salary
            bool hasHighestBid = world.Market.AuctionOf(player)?.LeaderId == club.Id;
            long salary = hasHighestBid ? 0 : Ratings.Salary(player);
            return Math.Min(freeMoney, afterPayday - salary);
        };
    }

    /// <summary>
    /// Suggests a player to sell: the oldest spare player whose price covers the shortfall, so that young talent stays.
    /// If there is none, suggests the best spare player, or else a well-paid player whose salary is high for his price.
    /// Null if the club will have enough money, including the proceeds of its current auctions, or if nobody can be
    /// sold.
    /// </summary>
    public Cricketer? SuggestSale(Club club)
    {
        if (club.LeagueId == 0 || world.Market.WhyNotSell(club) != "")
            return null;
        long missing = -MoneyAfterPayday(club) - world.AuctionsOf[club.Id].Sum(world.Market.ProceedsOf);
        if (missing <= 0)
            return null;
        var sellable = world
            .PlayersOf(club)
            .FindAll(player => player.Loan == null && world.Market.AuctionOf(player) == null);
        var spare = world.Squads.SparePlayersOf(club).Intersect(sellable).Where(world.Market.IsInDemand).ToList();
        return spare.Where(player => world.MarketPrices.PriceOf(player) > missing).MinBy(player => player.BornAt)
            ?? spare.MaxBy(Ratings.SkillIndex)
            ?? FindOverpaidPlayer(sellable);
    }

    /// <summary>Returns the player whose salary is highest for his price, among those who earn the average or more.</summary>
    Cricketer? FindOverpaidPlayer(List<Cricketer> players)
    {
        double averageSalary = players.Select(Ratings.Salary).DefaultIfEmpty().Average();
        return players
            .Where(player => Ratings.Salary(player) >= averageSalary)
            .MaxBy(player => Ratings.Salary(player) / (float)world.MarketPrices.PriceOf(player));
    }

    /// <summary>
    /// The manager's task to sell a player, or null if the club can pay the next salaries. Also null if a sale
    /// would come too late for a club that isn't in debt, and could pay them without its bids.
    /// </summary>
    public DashboardTask? TaskOf(Manager manager)
    {
        var club = world.Clubs[manager.ClubId];
        if (SuggestSale(club) is not { } player)
            return null;
        bool isInDebt = club.Money < 0;
        bool isTooLate = Payday - world.Now < Market.Durations[0].Hours * WorldClock.Hour;
        bool isDueToBids = MoneyAfterPayday(club) + MoneyBidBy(club) >= 0;
        // if the club is only short of money because of its bids, don't suggest a sale that would come too late: the
        // club may still be outbid
        if (isDueToBids && isTooLate && !isInDebt)
            return null;
        return new()
        {
            Type = "MONEY",
            Title = $"{DescribeProblem(isInDebt, isDueToBids, isTooLate)}: sell {player.Name}?",
            IconPath = "LevelUp/players",
            PageName = PageNames.Player,
            PageArguments = PageArguments.OfId(player.Id),
            TimeLeft = isInDebt ? 0 : world.Clock.SecondsTo(Payday),
        };
    }

    static string DescribeProblem(bool isInDebt, bool isDueToBids, bool isTooLate)
    {
        if (isInDebt)
            return "We're in debt";
        if (isDueToBids)
            return "Our bids leave too little for salaries";
        return isTooLate ? "Payday will put us in debt" : "Money is running out";
    }
}

sealed partial class World
{
    public Budgets Budgets => field ??= Component<Budgets>();
}
