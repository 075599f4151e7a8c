namespace Vantrel.Server;

/// <summary>Endpoints for the finance page. All amounts on it are calculated from the ledger.</summary>
sealed class FinancesEndpoints : Endpoints
{
    const int EntriesPerPage = 20;

    // the client's numbers for the types of payments
    const int ExpenseType = 0;
    const int IncomeType = 1;

    /// <summary>The expected income is rounded down to a multiple of this amount.</summary>
    const int IncomeStep = 1000;

    static readonly string[] income =
    [
        MoneyKind.League,
        MoneyKind.Stadium,
        MoneyKind.Auction,
        MoneyKind.Alliance,
        MoneyKind.FiveOvers,
        MoneyKind.Achievements,
        MoneyKind.Tournaments,
        MoneyKind.Cups,
        MoneyKind.Others,
    ];
    static readonly string[] expenses =
    [
        MoneyKind.Salaries,
        MoneyKind.Auction,
        MoneyKind.Stadium,
        MoneyKind.Gym,
        MoneyKind.CoachCards,
        MoneyKind.EliteAcademy,
        MoneyKind.Scouting,
        MoneyKind.Alliance,
        MoneyKind.Others,
    ];

    public FinancesEndpoints(World world)
        : base(world)
    {
        Map(ApiHelper.GetFinancesPage).To(Show);
        Map(ApiHelper.GetFinanceLogs).To(ShowLog);
    }

    FinancesPage Show(Manager manager)
    {
        var payments = World.Bank.PaymentsOf(ClubOf(manager), PaymentCurrency.Money).ToList();
        var received = payments.FindAll(payment => payment.Amount > 0);
        var paid = payments.FindAll(payment => payment.Amount < 0);
        return new()
        {
            Finances = new()
            {
                Income = [.. income.Select(category => Summarize(category, received))],
                Expenses = [.. expenses.Select(category => Summarize(category, paid))],
            },
            FuturePayments = [.. PaymentsOnPayday(ClubOf(manager)), .. PaymentsForAuctions(manager.ClubId)],
            MaxMoneyFromAchievements = Achievement.MaxTotalMoney,
        };
    }

    /// <summary>The sums of the payments in a category, without their signs.</summary>
    FinanceCategory Summarize(string category, List<Payment> payments)
    {
        // there is a league match on each day
        int weeks = World.Calendar.Days / ClubRules.MatchesPerWeek;
        long startOfWeek = weeks * ClubRules.MatchesPerWeek * (long)WorldClock.Day;
        return new()
        {
            Title = category,
            InWeek = SumSince(startOfWeek),
            InSeason = SumSince(World.Calendar.SeasonStart),
        };

        long SumSince(long start) =>
            payments
                .Where(payment => payment.Category == category && payment.At >= start)
                .Sum(payment => Math.Abs(payment.Amount));
    }

    /// <summary>
    /// The salaries and upkeep due at the end of the week, and the income that the club can expect until then.
    /// </summary>
    IEnumerable<FuturePayment> PaymentsOnPayday(Club club)
    {
        long payday = World.Clock.UnixOf(World.Budgets.Payday);
        long expenses = World.Budgets.PaydayExpensesOf(club);
        if (expenses <= 0)
            yield break;
        yield return new()
        {
            Prefix = "Salaries and upkeep",
            Amount = -expenses,
            DueAt = payday,
        };
        long income = World.Budgets.ExpectedIncomeOf(club) / IncomeStep * IncomeStep;
        if (income > 0)
            yield return new()
            {
                Prefix = "Expected tickets and prizes",
                Amount = income,
                DueAt = payday,
            };
    }

    /// <summary>
    /// The income expected from players whom the club is selling, and the cost of players for whom it has the highest
    /// bid.
    /// </summary>
    IEnumerable<FuturePayment> PaymentsForAuctions(int clubId) =>
        World
            .AuctionsOf[clubId]
            .Concat(World.AuctionsLedBy[clubId])
            .Where(auction => auction.Highest != null)
            .OrderBy(auction => auction.EndsAt)
            .Select(auction => CreateFuturePayment(auction, isSale: auction.SellerId == clubId));

    FuturePayment CreateFuturePayment(Auction auction, bool isSale) =>
        new()
        {
            PlayerId = auction.PlayerId,
            PlayerName = World.Cricketers[auction.PlayerId].Name,
            Prefix = isSale ? "Sale of " : "Our bid for ",
            Amount = isSale ? World.Market.ProceedsOf(auction) : -auction.Price,
            DueAt = World.Clock.UnixOf(auction.EndsAt),
        };

    FinanceLogData ShowLog(Manager manager, int offset)
    {
        var payments = World
            .Bank.PaymentsOf(ClubOf(manager), PaymentCurrency.Money)
            .Reverse()
            .Skip(Math.Max(0, offset))
            .Take(EntriesPerPage + 1)
            .ToList();
        return new()
        {
            HasMoreEntries = payments.Count > EntriesPerPage,
            Entries = [.. payments.Take(EntriesPerPage).Select(CreateLogEntry)],
        };
    }

    FinanceLogEntry CreateLogEntry(Payment payment) =>
        new()
        {
            Type = payment.Amount < 0 ? ExpenseType : IncomeType,
            Amount = Math.Abs(payment.Amount),
            BalanceAfter = payment.Balance,
            CreatedAt = World.Clock.UnixOf(payment.At),
            Description = payment.Description,
        };
}
