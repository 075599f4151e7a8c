namespace Vantrel.Server.Tests;

public sealed class BankTests : ManagerTests
{
    /// <summary>Every coin must be in the ledger, no matter what is claimed, how often, or in which order.</summary>
    [Fact]
    public void Ledger_adds_up_to_what_the_manager_has()
    {
        PlayForDays(5);

        Assert.True(OwnClub.Money >= 0);
        Assert.True(Manager.Glintcoins > 0);
        Assert.Equal(OwnClub.Money, SumOfPayments(PaymentCurrency.Money));
        Assert.Equal(Manager.Glintcoins, SumOfPayments(PaymentCurrency.Glintcoins));
    }

    /// <summary>The club had 30 million, which is more than its reserve, and has earned 5 million this season.</summary>
    [Theory]
    [InlineData(0, 35_000_000)]
    [InlineData(2, 30_000_000)]
    public void Managers_who_miss_a_season_do_not_get_richer(int daysAway, long expectedMoney)
    {
        ChangeWorld(() =>
        {
            World.Clubs.Edit(OwnClub).Money = 30_000_000;
            World.Managers.Edit(Manager).Logins.LastDay = World.Clock.Today - daysAway;
            foreach (var payment in World.Payments.ToList())
                World.Payments.Remove(payment);
            World.Bank.Pay(OwnClub, 5_000_000, MoneyKind.Stadium, "Tickets");
        });

        ChangeWorld(World.Bank.PassSeason);

        Assert.Equal(expectedMoney, OwnClub.Money);
    }

    IEnumerable<Payment> FindPayments(PaymentCurrency currency) =>
        World.Payments.Where(payment => payment.ClubId == OwnClub.Id && payment.Currency == currency);

    long SumOfPayments(PaymentCurrency currency) => FindPayments(currency).Sum(payment => payment.Amount);

    /// <summary>The ledger keeps single payments for 45 in-game days, and then only their sum.</summary>
    [Fact]
    public void Old_payments_are_merged_into_one_with_the_same_sum()
    {
        ChangeWorld(() => World.Bank.Pay(OwnClub, 300, MoneyKind.Others, "A gift"));
        ChangeWorld(() => World.Bank.Pay(OwnClub, -100, MoneyKind.Others, "A fine"));
        Assert.True(FindPayments(PaymentCurrency.Money).Count() > 1);

        MakePaymentsOlder(days: 46);
        ChangeWorld(World.Bank.PassDay);

        Assert.Equal(OwnClub.Money, Assert.Single(FindPayments(PaymentCurrency.Money)).Amount);
    }

    void MakePaymentsOlder(int days) =>
        ChangeWorld(() =>
        {
            foreach (var payment in World.Payments)
                World.Payments.Edit(payment).At -= days * WorldClock.Day;
        });

    /// <summary>Earns and claims many rewards, in three sessions a day.</summary>
    void PlayForDays(int days)
    {
        var dice = new Dice(3);
        for (int day = 0; day < days; day++)
        {
            TestServer.Clock.Advance(TimeSpan.FromHours(20));
            for (int session = 0; session < 3; session++)
            {
                TestServer.Advance(TimeSpan.FromMinutes(20));
                EarnAndClaimRewards(dice, times: 100);
            }
        }
    }

    void EarnAndClaimRewards(Dice dice, int times)
    {
        for (int i = 0; i < times; i++)
        {
            RecordRandomAction(dice);
            Game.Send(CreateRandomRequest(dice));
        }
    }

    /// <summary>Records something that earns rewards.</summary>
    void RecordRandomAction(Dice dice)
    {
        string[] actions = [Actions.Six, Actions.Wicket, Actions.FiveOverWin, Actions.SetLineup, Actions.Run];
        World.Actions.Record(Manager, dice.Pick(actions), dice.Next(1, 9));
    }

    /// <summary>Claims a reward or buys something. Many of these requests are refused.</summary>
    static ApiRequest CreateRandomRequest(Dice dice)
    {
        Func<ApiRequest>[] requests =
        [
            () => ApiHelper.CollectGoalPoints(dice.Pick(["f5", "gym", "training", "setlineup", "nonsense"])),
            () => ApiHelper.CollectGoalKit(dice.Next(0, 4)),
            () => ApiHelper.CollectAchievementReward(dice.Next(0, 11)),
            () => ApiHelper.SwapAchievement(dice.Next(0, 11), dice.Next(0, 11)),
            () => ApiHelper.OpenPowerUps(dice.Next(0, 3)),
            () => ApiHelper.CollectLoginBonus(),
            () => ApiHelper.AddSeats(dice.Next(-1, 4) * 100),
            () => ApiHelper.OpenVictoryKit(dice.Next(0, 200)),
        ];
        return dice.Pick(requests)();
    }

    /// <summary>The manager's news that lead to the page about the club's money.</summary>
    List<Notification> GetNewsAboutDebt() =>
        Game.Send(ApiHelper.GetNotifications(offset: 0))
            .Notifications.FindAll(news => news.PageName == PageNames.Finances);

    /// <summary>Clubs pay salaries each week.</summary>
    [Fact]
    public void Debt_caused_by_salaries_is_reported_once()
    {
        // enough for the first payday, but not for the next two
        SetMoney(World.Bank.SalariesOf(OwnClub));
        ChangeWorld(World.Bank.PassWeek);
        Assert.Empty(GetNewsAboutDebt());

        ChangeWorld(World.Bank.PassWeek);
        ChangeWorld(World.Bank.PassWeek);

        Assert.StartsWith("Salaries", Assert.Single(GetNewsAboutDebt()).Message);
    }

    [Fact]
    public void News_about_a_debt_disappears_when_all_of_it_is_paid_off()
    {
        SetMoney(0);
        ChangeWorld(World.Bank.PassWeek);
        long debt = -OwnClub.Money;

        ChangeWorld(() => World.Bank.Pay(OwnClub, debt - 1, MoneyKind.League, "Not enough"));
        Assert.Single(GetNewsAboutDebt());

        ChangeWorld(() => World.Bank.Pay(OwnClub, 1, MoneyKind.League, "Enough"));
        Assert.Empty(GetNewsAboutDebt());
    }

    /// <summary>Makes all clubs pay a week's salaries and the upkeep of their stadiums.</summary>
    void PassPayday()
    {
        ChangeWorld(World.Bank.PassWeek);
        ChangeWorld(World.Stadiums.PassWeek);
    }

    /// <summary>A club whose manager is away pays salaries only until it is in debt.</summary>
    [Fact]
    public void Absent_managers_debt_is_limited_to_the_costs_of_one_payday()
    {
        const int MoneyBefore = 1;
        ChangeWorld(() =>
        {
            World.Managers.Edit(Manager).SeenAt = 0;
            World.Clubs.Edit(OwnClub).Money = MoneyBefore;
        });
        long costsOfPayday = World.Budgets.PaydayExpensesOf(OwnClub);

        for (int week = 0; week < 10; week++)
            PassPayday();

        Assert.InRange(OwnClub.Money, MoneyBefore - costsOfPayday, -1);
    }

    [Fact]
    public void Club_in_debt_pays_its_costs_even_if_the_manager_closes_the_game_on_payday()
    {
        ChangeWorld(() =>
        {
            World.Managers.Edit(Manager).HasClosedGame = true;
            World.Clubs.Edit(OwnClub).Money = -1;
        });
        long costsOfPayday = World.Budgets.PaydayExpensesOf(OwnClub);

        PassPayday();

        Assert.Equal(-1 - costsOfPayday, OwnClub.Money);
    }

    /// <summary>The costs of the next payday, as the page about the club's money announces them.</summary>
    /// <remarks>Future payments also include the prices of players for whom the club has bid.</remarks>
    FuturePayment GetNextPayday() =>
        Game.Send(ApiHelper.GetFinancesPage())
            .FuturePayments.Single(payment => payment is { PlayerId: 0, Amount: < 0 });

    /// <summary>The salaries and costs of the stadium that the club has paid so far, as a negative amount.</summary>
    long GetPaidCosts() =>
        World
            .Payments.Where(payment => payment.ClubId == OwnClub.Id && payment.Amount < 0)
            .Where(payment => payment.Category is MoneyKind.Salaries or MoneyKind.Stadium)
            .Sum(payment => payment.Amount);

    void AdvanceTo(long unixTime)
    {
        long now = TestServer.Clock.GetUtcNow().ToUnixTimeSeconds();
        TestServer.Advance(TimeSpan.FromSeconds(unixTime - now));
    }

    /// <summary>On payday, a club pays its players and the upkeep of its stadium.</summary>
    [Fact]
    public void Costs_of_the_next_payday_are_announced_with_their_time()
    {
        const int Moment = 2; // seconds
        AdvanceTo(GetNextPayday().DueAt - Moment);
        var announced = GetNextPayday();
        Assert.Equal(0, GetPaidCosts());

        AdvanceTo(announced.DueAt + Moment);

        Assert.Equal(announced.Amount, GetPaidCosts());
        Assert.True(GetNextPayday().DueAt > announced.DueAt);
    }

    /// <summary>The world's clock stops while nobody plays, but managers read real dates.</summary>
    [Fact]
    public void Payment_of_money_keeps_its_date_while_the_world_is_paused()
    {
        const string Gift = "A gift";
        ChangeWorld(() => World.Bank.Pay(OwnClub, 100, MoneyKind.Others, Gift));
        long paidAt = TestServer.Clock.GetUtcNow().ToUnixTimeSeconds();

        TestServer.Clock.Advance(TimeSpan.FromDays(1)); // without a request, so nobody plays

        var payment = Game.Send(ApiHelper.GetFinanceLogs(offset: 0)).Entries.Single(entry => entry.Description == Gift);
        Assert.Equal(paidAt, payment.CreatedAt);
    }

    /// <summary>The world's clock stops while nobody plays, but managers read real dates.</summary>
    [Fact]
    public void Payment_of_Glintcoins_shows_its_age_although_the_world_was_paused()
    {
        const string Gift = "A gift";
        ChangeWorld(() => World.Bank.PayGlintcoins(Manager, 1, Gift));

        TestServer.Clock.Advance(TimeSpan.FromDays(1)); // without a request, so nobody plays

        var payment = Game.Send(ApiHelper.GetGlintcoinsPage()).Payments.Single(entry => entry.Description == Gift);
        Assert.Equal("1 day ago", payment.DateText);
    }
}
