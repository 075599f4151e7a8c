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
        // the next season isn't planned yet: assume that half of its matches are at home
        float unplanned = league.IsOfNewcomers ? 0 : Math.Max(0, (payday - world.Seasons.End) / WorldClock.Day - 1);
        float homeMatches = planned.Count(match => match.HomeId == club.Id) + unplanned / 2;
        float tickets = homeMatches * Math.Min(club.Seats, club.Fans) * world.Stadiums.TicketPriceOf(club);

        float prizePerMatch = LeaguePrizes.OfAWin(league) * RecentWinRateOf(club, matches);
        float prizes = (planned.Count + unplanned) * prizePerMatch;

        var (salaryRefund, sponsorBonus) = world.AllianceBenefits.PercentagesOf(world.ManagerOf(club.Id));
        long fromAlliance = world.Bank.SalariesPaidBy(club) * salaryRefund / 100;
        long fromSponsors = (long)(Week * prizePerMatch) * sponsorBonus / 100;
        return (long)(tickets + prizes) + fromAlliance + fromSponsors;
    }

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
        long missing = -MoneyAfterPayday(club) - world.AuctionsOf[club.Id].Sum(auction => auction.Proceeds);
        if (missing <= 0)
            return null;
        var sellable = world
            .PlayersOf(club)
            .FindAll(player => player.Loan == null && world.Market.AuctionOf(player) == null);
        var spare = world.Squads.SparePlayersOf(club).Intersect(sellable).Where(world.Market.IsInDemand).ToList();
        var bestSpare = spare.Where(player => PriceOf(player) > missing).MinBy(player => player.BornAt)
            ?? spare.MaxBy(Ratings.SkillIndex);
        if (bestSpare != null)
            return bestSpare;
        double averageSalary = sellable.Select(Ratings.Salary).DefaultIfEmpty().Average();
        return sellable
            .Where(player => Ratings.Salary(player) >= averageSalary)
            .MaxBy(player => Ratings.Salary(player) / (float)PriceOf(player));

        long PriceOf(Cricketer player) => world.MarketPrices.PriceOf(player);
    }

    /// <summary>
    /// The manager's task to sell a player, or null if the club can pay the next salaries or a sale would come too late
    /// to help.
    /// </summary>
    public DashboardTask? TaskOf(Manager manager)
    {
        var club = world.Clubs[manager.ClubId];
        if (SuggestSale(club) is not { } player)
            return null;
        bool isLate = Payday - world.Now < Market.Durations[0].Hours * WorldClock.Hour;
        bool isDueToBids = MoneyAfterPayday(club) + MoneyBidBy(club) >= 0;
        // if the club is only short of money because of its bids, don't suggest a sale that would come too late: the
        // club may still be outbid
        if (isDueToBids && isLate && club.Money >= 0)
            return null;
        string problem = "Money is running out";
        if (club.Money < 0)
            problem = "We're in debt";
        else if (isDueToBids)
            problem = "Our bids leave too little for salaries";
        else if (isLate)
            problem = "Payday will put us in debt";
        return new()
        {
            Type = "MONEY",
            Title = $"{problem}: sell {player.Name}?",
            IconPath = "LevelUp/players",
            PageName = PageNames.Player,
            PageArguments = PageArguments.OfId(player.Id),
            TimeLeft = club.Money < 0 ? 0 : world.Clock.SecondsTo(Payday),
        };
    }
}

sealed partial class World
{
    public Budgets Budgets => field ??= Component<Budgets>();
}
