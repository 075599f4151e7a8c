namespace Vantrel.Server;

/// <summary>Looks ahead for managers: who can't pay the next salaries reads it at home while there is time, and what helps.</summary>
sealed class Budgets(World world)
{
    const int Week = 7;

    int DaysLeft => Week - world.Calendar.Days % Week;

    /// <summary>When players, ground and scout are paid next.</summary>
    public long Payday => Days.EndOf(world.Calendar.Days + DaysLeft);

    /// <summary>What they get then.</summary>
    public long DueOf(Club club) => club.LeagueId == 0 ? 0 : world.Bank.ExpensesFor(club) + world.Stadiums.UpkeepOf(club)
        + world.ScoutTrips.StayOf(world.ManagerOf(club.Id));

    /// <summary>
    /// What comes in until then, if all fans come, and matches are won as often as the last ones; before the first, every other one is. A promotion or a
    /// cup doesn't come every week.
    /// </summary>
    public long IncomeOf(Club club)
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
        var (back, more) = world.AllianceSupport.Of(world.ManagerOf(club.Id));
        return (long)(atHome * Math.Min(club.Seats, club.Fans) * world.Stadiums.PriceOf(club) + (ahead.Count + unplanned) * prize)
            + world.Bank.ExpensesFor(club) * back / 100 + (long)(Week * prize) * more / 100;
    }

    /// <summary>What the players cost for whom it has bid most: each comes with his first salary.</summary>
    public long BidBy(Club club) =>
        world.AuctionsLedBy[club.Id].Sum(auction => auction.Price + Ratings.Salary(world.Cricketers[auction.PlayerId]));

    /// <summary>What a club will have left when the next salaries are paid.</summary>
    public long MoneyAhead(Club club) => club.Money + IncomeOf(club) - DueOf(club) - BidBy(club);

    /// <summary>
    /// What a club can pay for each player beside what it has bid, and still the next salaries, his own among them. What comes in until payday can't be
    /// bid yet.
    /// </summary>
    public Func<Cricketer, long> MostFor(Club club)
    {
        var (free, ahead) = (world.Bank.FreeMoneyOf(club), MoneyAhead(club));
        return player => Math.Min(free, ahead - (world.Market.Of(player)?.LeaderId == club.Id ? 0 : Ratings.Salary(player)));
    }

    /// <summary>
    /// Whom to sell: the oldest of those who wouldn't play anyway, whom others want, and who brings what is missing, so that talents stay. If nobody does,
    /// the best of them. Where nobody can be spared, it is the one of those who earn well who asks for most beside what he is worth. Null while the money
    /// lasts with what those on sale bring, and when nobody can be sold.
    /// </summary>
    public Cricketer? ToSell(Club club)
    {
        if (club.LeagueId == 0 || world.Market.WhyNotSell(club) != "") return null;
        long missing = -MoneyAhead(club) - world.AuctionsOf[club.Id].Sum(auction => auction.Proceeds);
        if (missing <= 0) return null;
        var own = world.PlayersOf(club).FindAll(player => player.Loan == null && world.Market.Of(player) == null);
        var spare = world.Squads.SpareOf(club).Intersect(own).Where(world.Market.IsInDemand).ToList();
        if ((spare.Where(player => Price(player) > missing).MinBy(player => player.BornAt) ?? spare.MaxBy(Ratings.SkillIndex)) is { } found) return found;
        double usual = own.Select(Ratings.Salary).DefaultIfEmpty().Average();
        return own.Where(player => Ratings.Salary(player) >= usual).MaxBy(player => Ratings.Salary(player) / (float)Price(player));

        long Price(Cricketer player) => world.MarketPrices.Of(player);
    }

    /// <summary>The next salaries are more than the club will have. Whoever is only put up now may be paid for after them.</summary>
    public DashboardUrgentTask? TaskOf(Manager manager)
    {
        var club = world.Clubs[manager.ClubId];
        if (ToSell(club) is not { } player) return null;
        bool isLate = Payday - world.Now < Market.Durations[0].Hours * WorldClock.Hour;
        bool hasBidIt = MoneyAhead(club) + BidBy(club) >= 0;
        // somebody may still bid more, and no sale would help in time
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
    public Budgets Budgets => field ??= Part<Budgets>();
}
