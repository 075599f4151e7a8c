namespace Vantrel.Server;

/// <summary>
/// Forecasts the finances of clubs. A manager who won't be able to pay the next salaries is warned at home in time, and told which player to sell.
/// </summary>
sealed class Budgets(World world)
{
    const int Week = 7;

    int DaysLeft => Week - world.Calendar.Days % Week;

    /// <summary>The world time at which players, ground and scout are paid next.</summary>
    public long Payday => DayEnds.EndOf(world.Calendar.Days + DaysLeft);

    /// <summary>The money that a club has to pay on the next payday.</summary>
    public long PaydayExpensesOf(Club club) => club.LeagueId == 0 ? 0 : world.Bank.SalariesPaidBy(club) + world.Stadiums.UpkeepOf(club)
        + world.ScoutTrips.WeeklyCostOf(world.ManagerOf(club.Id));

    /// <summary>
    /// The income that a club can expect until payday, if all fans come, and it wins as often as in its last matches, or every other match before its
    /// first. Promotions and cups are left out, because they don't come every week.
    /// </summary>
    public long ExpectedIncomeOf(Club club)
    {
        if (world.Leagues.Find(club.LeagueId) is not { } league) return 0;
        long payday = Payday;
        var matches = world.MatchesOf(club.Id).FindAll(match => match.LeagueId != 0);
        var played = matches.Where(match => match.Status == MatchStatus.Ended).OrderBy(match => match.EndsAt).TakeLast(Week).ToList();
        var ahead = matches.FindAll(match => match.Status != MatchStatus.Ended && match.EndsAt < payday);
        // the next season isn't planned yet: every other match will be at home
        float unplanned = league.IsOfNewcomers ? 0 : Math.Max(0, (payday - world.Seasons.End) / WorldClock.Day - 1);
        float atHome = ahead.Count(match => match.HomeId == club.Id) + unplanned / 2;
        float won = played.Count == 0 ? .5f : (float)played.Count(match => match.WinnerId == club.Id) / played.Count, prize = Prizes.OfAWin(league) * won;
        var (back, more) = world.AllianceBenefits.Of(world.ManagerOf(club.Id));
        return (long)(atHome * Math.Min(club.Seats, club.Fans) * world.Stadiums.TicketPriceOf(club) + (ahead.Count + unplanned) * prize)
            + world.Bank.SalariesPaidBy(club) * back / 100 + (long)(Week * prize) * more / 100;
    }

    /// <summary>The cost of the players for whom a club has the highest bid, including the first salary of each.</summary>
    public long MoneyBidBy(Club club) =>
        world.AuctionsLedBy[club.Id].Sum(auction => auction.Price + Ratings.Salary(world.Cricketers[auction.PlayerId]));

    /// <summary>The money that a club will have left after the next payday.</summary>
    public long MoneyAfterPayday(Club club) => club.Money + ExpectedIncomeOf(club) - PaydayExpensesOf(club) - MoneyBidBy(club);

    /// <summary>
    /// Returns the most that a club can pay for a given player beside its other bids, and still pay the next salaries, his own among them. Income that is
    /// expected until payday can't be bid yet.
    /// </summary>
    public Func<Cricketer, long> MaxBidFor(Club club)
    {
        var (free, ahead) = (world.Bank.FreeMoneyOf(club), MoneyAfterPayday(club));
        return player => Math.Min(free, ahead - (world.Market.Of(player)?.LeaderId == club.Id ? 0 : Ratings.Salary(player)));
    }

    /// <summary>
    /// Suggests a player to sell: the oldest of those whom the team can spare, who are in demand and who bring the missing money, so that talents
    /// stay. If nobody brings enough, it is the best of those whom the team can spare. If it can spare nobody, it is the well-paid player with the
    /// highest salary for his price. Null if the money lasts, counting the sales under way, or if nobody can be sold.
    /// </summary>
    public Cricketer? SuggestSale(Club club)
    {
        if (club.LeagueId == 0 || world.Market.WhyNotSell(club) != "") return null;
        long missing = -MoneyAfterPayday(club) - world.AuctionsOf[club.Id].Sum(auction => auction.Proceeds);
        if (missing <= 0) return null;
        var own = world.PlayersOf(club).FindAll(player => player.Loan == null && world.Market.Of(player) == null);
        var spare = world.Squads.SparePlayersOf(club).Intersect(own).Where(world.Market.IsInDemand).ToList();
        if ((spare.Where(player => Price(player) > missing).MinBy(player => player.BornAt) ?? spare.MaxBy(Ratings.SkillIndex)) is { } found) return found;
        double usual = own.Select(Ratings.Salary).DefaultIfEmpty().Average();
        return own.Where(player => Ratings.Salary(player) >= usual).MaxBy(player => Ratings.Salary(player) / (float)Price(player));

        long Price(Cricketer player) => world.MarketPrices.Of(player);
    }

    /// <summary>
    /// The manager's task to sell a player, if the next salaries are more than the club will have. If a new auction can't end before payday, the task
    /// says so.
    /// </summary>
    public DashboardUrgentTask? TaskOf(Manager manager)
    {
        var club = world.Clubs[manager.ClubId];
        if (SuggestSale(club) is not { } player) return null;
        bool isLate = Payday - world.Now < Market.Durations[0].Hours * WorldClock.Hour;
        bool hasBidIt = MoneyAfterPayday(club) + MoneyBidBy(club) >= 0;
        // another club may still bid more, and no sale would help in time
        if (hasBidIt && isLate && club.Money >= 0) return null;
        string trouble = club.Money < 0 ? "We are in debt" : hasBidIt ? "Our bids leave too little for salaries"
            : isLate ? "Payday puts us in debt" : "Our money runs out";
        return new()
        {
            Type = "MONEY", Title = $"{trouble}: sell {player.Name}?", IconPath = "LevelUp/players", PrefabPath = PageNames.Player,
            BundleData = BundleData.OfId(player.Id), TimeLeft = club.Money < 0 ? 0 : world.Clock.SecondsTo(Payday),
        };
    }
}

sealed partial class World
{
    public Budgets Budgets => field ??= Component<Budgets>();
}
