namespace Vantrel.Server;

/// <summary>
/// Forecasts the finances of clubs. If a club won't be able to pay the next salaries, the home page warns its manager
/// in time, and suggests a player to sell.
/// </summary>
sealed class Budgets(World world)
{
    const int Week = ClubRules.MatchesPerWeek;

    int DaysLeft => Week - world.Calendar.Days % Week;

    /// <summary>The world time at which salaries, ground upkeep and scouting are next paid.</summary>
    public long Payday => DayEnds.EndOf(world.Calendar.Days + DaysLeft);

    public long PaydayExpensesOf(Club club) =>
        club.LeagueId == 0
            ? 0
            : world.Bank.SalariesPaidBy(club)
                + world.Stadiums.UpkeepOf(club)
                + world.ScoutTrips.WeeklyCostOf(world.ManagerOf(club.Id));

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
        var played = matches
            .Where(match => match.Status == MatchStatus.Ended)
            .OrderBy(match => match.EndsAt)
            .TakeLast(Week)
            .ToList();
        var ahead = matches.FindAll(match => match.Status != MatchStatus.Ended && match.EndsAt < payday);
        // the next season isn't planned yet: assume that half of its matches are at home
        float unplanned = league.IsOfNewcomers ? 0 : Math.Max(0, (payday - world.Seasons.End) / WorldClock.Day - 1);
        float homeMatches = ahead.Count(match => match.HomeId == club.Id) + unplanned / 2;
        float won = played.Count == 0 ? .5f : (float)played.Count(match => match.WinnerId == club.Id) / played.Count;
        float prize = LeaguePrizes.OfAWin(league) * won;
        var (salariesBack, moreFromSponsors) = world.AllianceBenefits.Of(world.ManagerOf(club.Id));
        return (long)(
                homeMatches * Math.Min(club.Seats, club.Fans) * world.Stadiums.TicketPriceOf(club)
                + (ahead.Count + unplanned) * prize
            )
            + world.Bank.SalariesPaidBy(club) * salariesBack / 100
            + (long)(Week * prize) * moreFromSponsors / 100;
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
        long free = world.Bank.FreeMoneyOf(club);
        long afterPayday = MoneyAfterPayday(club);
        return player =>
            Math.Min(free, afterPayday - (world.Market.Of(player)?.LeaderId == club.Id ? 0 : Ratings.Salary(player)));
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
        var own = world.PlayersOf(club).FindAll(player => player.Loan == null && world.Market.Of(player) == null);
        var spare = world.Squads.SparePlayersOf(club).Intersect(own).Where(world.Market.IsInDemand).ToList();
        if (
            (
                spare.Where(player => Price(player) > missing).MinBy(player => player.BornAt)
                ?? spare.MaxBy(Ratings.SkillIndex)
            ) is
            { } found
        )
            return found;
        double usual = own.Select(Ratings.Salary).DefaultIfEmpty().Average();
        return own.Where(player => Ratings.Salary(player) >= usual)
            .MaxBy(player => Ratings.Salary(player) / (float)Price(player));

        long Price(Cricketer player) => world.MarketPrices.Of(player);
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
        string trouble =
            club.Money < 0 ? "We're in debt"
            : isDueToBids ? "Our bids leave too little for salaries"
            : isLate ? "Payday will put us in debt"
            : "Money is running out";
        return new()
        {
            Type = "MONEY",
            Title = $"{trouble}: sell {player.Name}?",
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
