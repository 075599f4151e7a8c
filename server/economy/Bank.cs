namespace Vantrel.Server;

/// <summary>
/// Moves club money and Glintcoins. Whatever comes to a manager or goes from him stands in one ledger with its reason, so
/// that its sum is what he has.
/// </summary>
sealed class Bank(World world) : IDaily, IWeekly
{
    /// <summary>What was there before the ledger, or has become too old to be told one by one.</summary>
    const string Before = "";

    /// <summary>Days of the world after which payments are added up.</summary>
    const int Told = 45;

    /// <param name="amount">Below 0: the club pays.</param>
    public void Pay(Club club, long amount, string category, string description)
    {
        if (amount == 0) return;
        long before = club.Money;
        world.Clubs.Change(club).Money += amount;
        var manager = world.ManagerOf(club.Id);
        if (manager.IsComputer) return;
        Enter(club.Id, Coin.Money, before, amount, category, description);
        world.ClubRecords.EnterMoney(club, Math.Max(before, club.Money));
        if (before >= 0 && club.Money < 0)
            world.Notices.Tell(manager, $"{description}: this has put us in debt. We can't buy anything until we have money again.", PageNames.Finances);
        // the match that ends on payday pays just after the club has
        else if (before < 0 && club.Money >= 0) world.Notices.TakeBack(manager, PageNames.Finances);
    }

    /// <summary>What a club can spend: it keeps what it has bid for players.</summary>
    public long FreeMoneyOf(Club club) => club.Money - world.Market.PromisedBy(club);

    /// <summary>What costs nothing is open to a club in debt too.</summary>
    public bool CanPay(Club club, long price) => price <= 0 || FreeMoneyOf(club) >= price;

    /// <exception cref="Refusal">It can't pay so much.</exception>
    public void Need(Club club, long price)
    {
        if (!CanPay(club, price))
            throw new Refusal(club.Money < price ? Refusals.TooLittleMoney : Refusals.KeptForBids(world.Market.PromisedBy(club)), "INSUFFICIENT_FINANCE");
    }

    /// <summary>The club pays a price, if it can.</summary>
    public void Charge(Club club, long price, string category, string description)
    {
        Need(club, price);
        Pay(club, -price, category, description);
    }

    /// <summary>What is due every week. While its manager is away, a club in debt pays nobody: he finds one that he can still save.</summary>
    public void PayDue(Club club, long price, string category, string description)
    {
        if (club.Money >= 0 || world.IsThere(world.ManagerOf(club.Id))) Pay(club, -price, category, description);
    }

    /// <param name="amount">Below 0: the manager pays.</param>
    public void PayGlintcoins(Manager manager, int amount, string description)
    {
        // nobody can have more than can be counted
        amount = Math.Min(amount, int.MaxValue - manager.Glintcoins);
        if (amount == 0) return;
        int before = manager.Glintcoins;
        world.Managers.Change(manager).Glintcoins += amount;
        manager.BoughtGlintcoins = Math.Min(manager.BoughtGlintcoins, manager.Glintcoins);
        if (!manager.IsComputer) Enter(manager.ClubId, Coin.Glintcoins, before, amount, MoneyKind.Others, description);
    }

    /// <exception cref="Refusal">He doesn't have so many.</exception>
    public static void NeedGlintcoins(Manager manager, int price)
    {
        if (manager.Glintcoins < price)
            throw new Refusal(Refusals.TooFewGlintcoins(price, manager.Glintcoins), AnswerStatus.TooFewGlintcoins);
    }

    /// <summary>The manager pays a price in Glintcoins, if he can.</summary>
    public void ChargeGlintcoins(Manager manager, int price, string description)
    {
        NeedGlintcoins(manager, price);
        PayGlintcoins(manager, -price, description);
    }

    /// <summary>A club comes from elsewhere with what it has: the ledger begins anew.</summary>
    public void Forget(Club club)
    {
        foreach (var coin in Enum.GetValues<Coin>())
            foreach (var payment in world.PaymentsOf[(club.Id, coin)]) world.Payments.Remove(payment);
    }

    /// <summary>The payments of a club or its manager, the oldest first.</summary>
    public IEnumerable<Payment> Of(Club club, Coin coin) =>
        world.PaymentsOf[(club.Id, coin)].Where(payment => payment.Category != Before);

    void Enter(int clubId, Coin coin, long before, long amount, string category, string description)
    {
        if (world.PaymentsOf[(clubId, coin)].Count == 0)
            Add(before, before, Before, "");
        Add(amount, before + amount, category, description);

        void Add(long amount, long balance, string category, string description) => world.Payments.Add(new()
        {
            ClubId = clubId, Coin = coin, Amount = amount, Balance = balance, At = world.Now, Category = category, Description = description,
        });
    }

    /// <summary>Adds up what is too old to be told.</summary>
    public void PassDay()
    {
        long since = world.Now - Told * WorldClock.Day;
        foreach (var ledger in world.Payments.Where(payment => payment.At < since).GroupBy(payment => (payment.ClubId, payment.Coin)).ToList())
        {
            var last = ledger.Last();
            long sum = ledger.Sum(payment => payment.Amount);
            foreach (var old in ledger.SkipLast(1).ToList()) world.Payments.Remove(old);
            (world.Payments.Change(last).Amount, last.Category, last.Description) = (sum, Before, "");
        }
    }

    /// <summary>Players are paid for their league matches: a club without any earns too little to pay.</summary>
    public void PassWeek()
    {
        foreach (var club in world.Clubs.Where(club => club.LeagueId != 0 && world.IsManaged(club.Id)))
        {
            long sponsored = SponsoredOf(club);
            PayDue(club, SalariesOf(club) - sponsored, MoneyKind.Wages,
                sponsored > 0 ? $"Weekly salaries. Old sponsors pay {Format.Money(sponsored)}" : "Weekly salaries");
        }
    }

    /// <summary>What a club's players get in a week.</summary>
    public long SalariesOf(Club club) => club.PlayerIds.Sum(id => (long)Ratings.Salary(world.Cricketers[id]));

    /// <summary>What the club itself pays of that.</summary>
    public long ExpensesFor(Club club) => SalariesOf(club) - SponsoredOf(club);

    /// <summary>
    /// A club that was brought along begins far below the leagues that could pay its players. Until it has come up there, it pays as much as a new club,
    /// or the richest of its league that weren't brought along, and its old sponsors the rest; but not for players who have cost more since.
    /// </summary>
    long SponsoredOf(Club club)
    {
        if (club.SalariesBrought == 0 || world.Leagues.Find(club.LeagueId) is not { } league) return 0;
        long usual = league.Table.Select(standing => world.Clubs[standing.ClubId]).Where(other => other.SalariesBrought == 0).Select(SalariesOf)
            .Append(Newcomers.Salaries).Max();
        return Math.Max(0, Math.Min(club.SalariesBrought, SalariesOf(club)) - usual);
    }
}

enum Coin { Money, Glintcoins }

sealed class Payment : Entity
{
    public int ClubId;

    /// <summary>A <see cref="Server.Coin"/>.</summary>
    public int Kind;
    public long Amount;

    /// <summary>What was there afterwards.</summary>
    public long Balance;

    /// <summary>On the world's clock.</summary>
    public long At;
    public string Category = "", Description = "";

    public Coin Coin { get => (Coin)Kind; init => Kind = (int)value; }
}

sealed partial class World
{
    public Table<Payment> Payments => field ??= Table<Payment>();
    public Index<(int ClubId, Coin Coin), Payment> PaymentsOf => field ??= Payments.By(payment => (payment.ClubId, payment.Coin));
    public Bank Bank => field ??= Part<Bank>();
}
