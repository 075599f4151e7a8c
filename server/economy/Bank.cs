using System.Text.Json.Serialization;

namespace Vantrel.Server;

/// <summary>
/// Moves money and Glintcoins, and keeps a ledger of every payment to or from a manager. The entries of the ledger add
/// up to the manager's balance.
/// </summary>
sealed class Bank(World world) : IDaily, IWeekly
{
    /// <summary>
    /// The category of the ledger's opening entry, which sums up any earlier balance and all payments older than
    /// <see cref="DaysListed"/>.
    /// </summary>
    const string OpeningCategory = "";

    /// <summary>The number of in-game days after which payments are merged into the opening entry.</summary>
    const int DaysListed = 45;

    /// <summary>Pays money to a club, or takes it, and records the payment if a human manager runs the club.</summary>
    /// <param name="amount">The amount that the club receives, or negative if it pays.</param>
    public void Pay(Club club, long amount, string category, string description)
    {
        if (amount == 0)
            return;
        long before = club.Money;
        world.Clubs.Edit(club).Money += amount;
        if (!world.IsHumanClub(club.Id))
            return;
        AddToLedger(club.Id, PaymentCurrency.Money, before, amount, category, description);
        world.ClubRecords.RecordMoney(club, Math.Max(before, club.Money));
        UpdateDebtNotice(club, wasInDebt: before < 0, description);
    }

    /// <summary>
    /// Tells the manager when a payment has put the club in debt. The notice is withdrawn when the debt is paid, which
    /// may only take a moment: on payday, salaries are paid just before the day's match brings in money.
    /// </summary>
    void UpdateDebtNotice(Club club, bool wasInDebt, string payment)
    {
        var manager = world.ManagerOf(club.Id);
        bool isInDebt = club.Money < 0;
        if (isInDebt && !wasInDebt)
            world.Notices.Add(
                manager,
                $"{payment}: this has put us in debt. We can't buy anything until we have money again.",
                PageNames.Finances
            );
        else if (wasInDebt && !isInDebt)
            world.Notices.Withdraw(manager, PageNames.Finances);
    }

    /// <summary>The club's money minus what it has bid for players.</summary>
    public long FreeMoneyOf(Club club) => club.Money - world.Market.PromisedBy(club);

    /// <summary>Even a club in debt can pay a price of 0.</summary>
    public bool CanPay(Club club, long price) => price <= 0 || FreeMoneyOf(club) >= price;

    /// <exception cref="Refusal">The club can't pay the price.</exception>
    public void EnsureCanPay(Club club, long price)
    {
        if (CanPay(club, price))
            return;
        string reason =
            club.Money < price ? Refusals.TooLittleMoney : Refusals.ReservedForBids(world.Market.PromisedBy(club));
        throw new Refusal(reason, "INSUFFICIENT_FINANCE");
    }

    /// <exception cref="Refusal">The club can't pay the price.</exception>
    public void Charge(Club club, long price, string category, string description)
    {
        EnsureCanPay(club, price);
        Pay(club, -price, category, description);
    }

    /// <summary>
    /// Charges a club for a weekly expense, even if that puts it in debt. A club that is already in debt pays nothing if
    /// its manager has been away all week, so that they can still save it when they come back.
    /// </summary>
    public void ChargeWeekly(Club club, long price, string category, string description)
    {
        long weekStart = world.Clock.UnixOf(world.Now - 7 * WorldClock.Day);
        bool wasAwayAllWeek = world.ManagerOf(club.Id).SeenAt < weekStart;
        if (club.Money >= 0 || !wasAwayAllWeek)
            Pay(club, -price, category, description);
    }

    /// <summary>
    /// Takes what clubs have earned in a season that their managers missed, except for a reserve. Otherwise, those who
    /// stay away would return far richer than those who play, because they buy nobody.
    /// </summary>
    public void PassSeason()
    {
        int firstDay = world.Clock.DayOf(world.Clock.UnixOf(world.Calendar.SeasonStart));
        foreach (var manager in world.Managers.Where(manager => !manager.IsComputer))
            if (manager.Logins.LastDay < firstDay)
                SpendSurplus(world.Clubs[manager.ClubId]);
    }

    void SpendSurplus(Club club)
    {
        long earned = PaymentsOf(club, PaymentCurrency.Money)
            .Where(payment => payment.At >= world.Calendar.SeasonStart)
            .Sum(payment => payment.Amount);
        long surplus = Math.Min(earned, club.Money - ComputerClubs.Reserve(club.Fans));
        if (surplus > 0)
            Pay(club, -surplus, MoneyKind.Others, "Spent on the club in your absence");
    }

    /// <param name="amount">The amount that the manager receives, or negative if they pay.</param>
    public void PayGlintcoins(Manager manager, int amount, string description)
    {
        // prevent an overflow
        amount = Math.Min(amount, int.MaxValue - manager.Glintcoins);
        if (amount == 0)
            return;
        int before = manager.Glintcoins;
        world.Managers.Edit(manager);
        manager.Glintcoins += amount;
        manager.BoughtGlintcoins = Math.Min(manager.BoughtGlintcoins, manager.Glintcoins);
        if (!manager.IsComputer)
            AddToLedger(manager.ClubId, PaymentCurrency.Glintcoins, before, amount, MoneyKind.Others, description);
    }

    /// <exception cref="Refusal">The manager doesn't have enough Glintcoins.</exception>
    public static void EnsureHasGlintcoins(Manager manager, int price)
    {
        if (manager.Glintcoins < price)
            throw new Refusal(Refusals.TooFewGlintcoins(price, manager.Glintcoins), ResponseStatus.TooFewGlintcoins);
    }

    /// <exception cref="Refusal">The manager doesn't have enough Glintcoins.</exception>
    public void ChargeGlintcoins(Manager manager, int price, string description)
    {
        EnsureHasGlintcoins(manager, price);
        PayGlintcoins(manager, -price, description);
    }

    /// <summary>Clears the ledger of a club that has come from another server with money of its own.</summary>
    public void ClearLedger(Club club)
    {
        foreach (var currency in Enum.GetValues<PaymentCurrency>())
        foreach (var payment in world.PaymentsOf[(club.Id, currency)])
            world.Payments.Remove(payment);
    }

    /// <summary>The payments of a club or its manager, the oldest first.</summary>
    public IEnumerable<Payment> PaymentsOf(Club club, PaymentCurrency currency) =>
        world.PaymentsOf[(club.Id, currency)].Where(payment => payment.Category != OpeningCategory);

    void AddToLedger(
        int clubId,
        PaymentCurrency currency,
        long before,
        long amount,
        string category,
        string description
    )
    {
        if (world.PaymentsOf[(clubId, currency)].Count == 0)
            Add(before, before, OpeningCategory, "");
        Add(amount, before + amount, category, description);

        void Add(long amount, long balance, string category, string description) =>
            world.Payments.Add(
                new()
                {
                    ClubId = clubId,
                    Currency = currency,
                    Amount = amount,
                    Balance = balance,
                    At = world.Now,
                    Category = category,
                    Description = description,
                }
            );
    }

    /// <summary>
    /// Merges the payments older than <see cref="DaysListed"/> into the opening entry of their ledger.
    /// </summary>
    public void PassDay()
    {
        long since = world.Now - DaysListed * WorldClock.Day;
        var oldPaymentsByLedger = world
            .Payments.Where(payment => payment.At < since)
            .GroupBy(payment => (payment.ClubId, payment.Currency))
            .ToList();
        foreach (var oldPayments in oldPaymentsByLedger)
        {
            long sum = oldPayments.Sum(payment => payment.Amount);
            foreach (var payment in oldPayments.SkipLast(1))
                world.Payments.Remove(payment);
            var last = oldPayments.Last();
            world.Payments.Edit(last);
            last.Amount = sum;
            last.Category = OpeningCategory;
            last.Description = "";
        }
    }

    /// <summary>
    /// Pays the weekly salaries. Clubs outside the leagues pay none, because they earn too little without league
    /// matches.
    /// </summary>
    public void PassWeek()
    {
        foreach (var club in world.Clubs.Where(club => club.LeagueId != 0 && world.IsHumanClub(club.Id)))
        {
            long sponsored = SponsoredSalariesOf(club);
            string description = sponsored > 0 ? $"Salaries (old sponsors paid {Format.Money(sponsored)})" : "Salaries";
            ChargeWeekly(club, SalariesOf(club) - sponsored, MoneyKind.Salaries, description);
        }
    }

    /// <summary>The weekly salaries of a club's players.</summary>
    public long SalariesOf(Club club) => club.PlayerIds.Sum(id => (long)Ratings.Salary(world.Cricketers[id]));

    /// <summary>The part of the weekly salaries that the club pays itself.</summary>
    public long SalariesPaidBy(Club club) => SalariesOf(club) - SponsoredSalariesOf(club);

    /// <summary>
    /// The part of the weekly salaries that former sponsors still pay for a club from another server. Such a club
    /// starts in a low division, where it can't earn what its players cost. So it only pays as much as the
    /// highest-paying other club in its league, plus any salaries added since it moved.
    /// </summary>
    long SponsoredSalariesOf(Club club)
    {
        if (club.ImportedSalaries == 0 || world.Leagues.Find(club.LeagueId) is not { } league)
            return 0;
        long highestOfOthers = league
            .Table.Select(standing => world.Clubs[standing.ClubId])
            .Where(other => other.ImportedSalaries == 0)
            .Select(SalariesOf)
            .Append(Newcomers.Salaries)
            .Max();
        long importedSalaries = Math.Min(club.ImportedSalaries, SalariesOf(club));
        return Math.Max(0, importedSalaries - highestOfOthers);
    }
}

enum PaymentCurrency
{
    Money,
    Glintcoins,
}

sealed class Payment : Entity
{
    public int ClubId;

    /// <summary>One of the values of <see cref="Server.PaymentCurrency"/>.</summary>
    [JsonPropertyName("Kind")]
    public int CurrencyCode;
    public long Amount;

    /// <summary>The balance after the payment.</summary>
    public long Balance;

    /// <summary>When the payment was made, in world time.</summary>
    public long At;
    public string Category = "";
    public string Description = "";

    public PaymentCurrency Currency
    {
        get => (PaymentCurrency)CurrencyCode;
        init => CurrencyCode = (int)value;
    }
}

sealed partial class World
{
    public Table<Payment> Payments => field ??= Table<Payment>();
    public Index<(int ClubId, PaymentCurrency Currency), Payment> PaymentsOf =>
        field ??= Payments.IndexBy(payment => (payment.ClubId, payment.Currency));
    public Bank Bank => field ??= Component<Bank>();
}
