namespace Vantrel.Server;

/// <summary>Endpoints for the finance page. All amounts on it are calculated from the ledger.</summary>
sealed class FinancesEndpoints : Endpoints
{
    const int EntriesPerPage = 20;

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
        Map(ApiHelper.GetFinancesPage).To(Page);
        Map(ApiHelper.GetFinanceLogs).To(Log);
    }

    FinancesPage Page(Manager manager)
    {
        var payments = World.Bank.PaymentsOf(ClubOf(manager), PaymentCurrency.Money).ToList();
        long week = World.Calendar.Days / 7 * 7 * (long)WorldClock.Day;
        long season = World.Calendar.SeasonStart;
        return new()
        {
            Finances = new()
            {
                Income = [.. income.Select(category => Sum(category, 1))],
                Expenses = [.. expenses.Select(category => Sum(category, -1))],
            },
            FuturePayments = [.. Due(ClubOf(manager)), .. Promised(manager.ClubId)],
            MaxMoneyFromAchievements = Achievement.MaxTotalMoney,
        };

        FinanceCategory Sum(string category, int sign)
        {
            var own = payments.FindAll(payment => payment.Category == category && Math.Sign(payment.Amount) == sign);
            return new()
            {
                Title = category,
                InWeek = sign * own.Where(payment => payment.At >= week).Sum(payment => payment.Amount),
                InSeason = sign * own.Where(payment => payment.At >= season).Sum(payment => payment.Amount),
            };
        }
    }

    /// <summary>
    /// The salaries and upkeep due at the end of the week, and the income that the club can expect until then.
    /// </summary>
    IEnumerable<FuturePayment> Due(Club club)
    {
        long payday = World.Clock.UnixOf(World.Budgets.Payday);
        if (World.Budgets.PaydayExpensesOf(club) is not (> 0 and var due))
            yield break;
        yield return new()
        {
            Prefix = "Salaries and upkeep",
            Amount = -due,
            DueAt = payday,
        };
        const int RoundTo = 1000;
        if (World.Budgets.ExpectedIncomeOf(club) / RoundTo * RoundTo is > 0 and var income)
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
    IEnumerable<FuturePayment> Promised(int clubId) =>
        from auction in World.AuctionsOf[clubId].Concat(World.AuctionsLedBy[clubId])
        where auction.Highest != null
        orderby auction.EndsAt
        let sells = auction.SellerId == clubId
        select new FuturePayment
        {
            PlayerId = auction.PlayerId,
            PlayerName = World.Cricketers[auction.PlayerId].Name,
            Prefix = sells ? "Sale of " : "Our bid for ",
            Amount = sells ? auction.Proceeds : -auction.Price,
            DueAt = World.Clock.UnixOf(auction.EndsAt),
        };

    FinanceLogData Log(Manager manager, int offset)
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
            Entries =
            [
                .. payments
                    .Take(EntriesPerPage)
                    .Select(payment => new FinanceLogEntry
                    {
                        Type = payment.Amount < 0 ? 0 : 1,
                        Amount = Math.Abs(payment.Amount),
                        BalanceAfter = payment.Balance,
                        CreatedAt = World.Clock.UnixOf(payment.At),
                        Description = payment.Description,
                    }),
            ],
        };
    }
}
