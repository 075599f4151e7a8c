namespace Vantrel.Server.Tests;

public sealed class BankTests : ManagerTests
{
    /// <summary>Every coin must be in the ledger, no matter what is claimed, how often, or in which order.</summary>
    [Fact]
    public void The_ledger_adds_up_to_what_the_manager_has()
    {
        var dice = new Dice(3);
        for (int i = 0; i < 1500; i++)
        {
            if (i % 100 == 0)
                TestServer.Advance(TimeSpan.FromMinutes(20));
            if (i % 300 == 0)
                TestServer.Clock.Advance(TimeSpan.FromHours(20));
            RecordRandomAction(dice);
            Game.Send(CreateRandomRequest(dice));
        }
        World.Bank.PassDay();

        Assert.True(OwnClub.Money >= 0);
        Assert.True(Manager.Glintcoins > 0);
        Assert.Equal(OwnClub.Money, SumOfPayments(PaymentCurrency.Money));
        Assert.Equal(Manager.Glintcoins, SumOfPayments(PaymentCurrency.Glintcoins));
        World.Commit();

        long SumOfPayments(PaymentCurrency currency) =>
            World
                .Payments.Where(payment => payment.ClubId == OwnClub.Id && payment.Currency == currency)
                .Sum(payment => payment.Amount);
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

    [Fact]
    public void Debt_caused_by_salaries_is_reported_once_until_it_is_paid_off()
    {
        // enough for the first payday, but not for the next two
        ChangeWorld(() => World.Clubs.Edit(OwnClub).Money = World.Bank.SalariesOf(OwnClub));
        ChangeWorld(World.Bank.PassWeek);
        Assert.Empty(GetNewsAboutDebt());
        ChangeWorld(World.Bank.PassWeek);
        ChangeWorld(World.Bank.PassWeek);
        Assert.StartsWith("Salaries", Assert.Single(GetNewsAboutDebt()).Message);

        // the news disappears only when the club has paid everything
        long debt = -OwnClub.Money;
        ChangeWorld(() => World.Bank.Pay(OwnClub, debt - 1, MoneyKind.League, "Not enough"));
        Assert.Single(GetNewsAboutDebt());
        ChangeWorld(() => World.Bank.Pay(OwnClub, 1, MoneyKind.League, "Enough"));
        Assert.Empty(GetNewsAboutDebt());

        IEnumerable<Notification> GetNewsAboutDebt() =>
            Game.Send(ApiHelper.GetNotifications(0)).Notifications.Where(news => news.PageName == PageNames.Finances);
    }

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
        {
            ChangeWorld(World.Bank.PassWeek);
            ChangeWorld(World.Stadiums.PassWeek);
        }

        Assert.InRange(OwnClub.Money, MoneyBefore - costsOfPayday, -1);
    }

    [Fact]
    public void Costs_of_the_next_payday_are_announced_with_their_time()
    {
        const int SecondsBefore = 2;
        long now = TestServer.Clock.GetUtcNow().ToUnixTimeSeconds();
        TestServer.Advance(TimeSpan.FromSeconds(GetNextPayday().DueAt - now - SecondsBefore));
        var announced = GetNextPayday();
        int paymentsBefore = World.Payments.Count;
        Assert.DoesNotContain(World.Payments, payment => payment.Category == MoneyKind.Salaries);

        TestServer.Advance(TimeSpan.FromSeconds(2 * SecondsBefore));

        // the club pays salaries and the upkeep of its stadium
        long paid = World
            .Payments.Skip(paymentsBefore)
            .Where(payment => payment.ClubId == OwnClub.Id && payment.Amount < 0)
            .Where(payment => payment.Category is MoneyKind.Salaries or MoneyKind.Stadium)
            .Sum(payment => payment.Amount);
        Assert.Equal(announced.Amount, paid);
        Assert.True(GetNextPayday().DueAt > announced.DueAt);

        // future payments also include the prices of players for whom the club has bid
        FuturePayment GetNextPayday() =>
            Game.Send(ApiHelper.GetFinancesPage())
                .FuturePayments.Single(payment => payment is { PlayerId: 0, Amount: < 0 });
    }

    /// <summary>The world's clock stops while nobody plays, but managers read real dates.</summary>
    [Fact]
    public void Payments_keep_their_date_while_the_world_is_paused()
    {
        const string Gift = "A gift";
        ChangeWorld(() =>
        {
            World.Bank.Pay(OwnClub, 100, MoneyKind.Others, Gift);
            World.Bank.PayGlintcoins(Manager, 1, Gift);
        });
        long paidAt = TestServer.Clock.GetUtcNow().ToUnixTimeSeconds();

        TestServer.Clock.Advance(TimeSpan.FromDays(1));

        var money = Game.Send(ApiHelper.GetFinanceLogs(0)).Entries.Single(entry => entry.Description == Gift);
        Assert.Equal(paidAt, money.CreatedAt);
        var glintcoins = Game.Send(ApiHelper.GetGlintcoinsPage()).Payments.Single(entry => entry.Description == Gift);
        Assert.Equal("1 day ago", glintcoins.DateText);
    }
}
