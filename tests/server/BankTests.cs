namespace Vantrel.Server.Tests;

public sealed class BankTests : ManagerTests
{
    /// <summary>Every coin must be in the ledger, no matter what is claimed, how often, or in which order.</summary>
    [Fact]
    public void The_ledger_adds_up_to_what_the_manager_has()
    {
        var dice = new Dice(3);
        var operations = new Func<ApiRequest>[]
        {
            () => ApiHelper.CollectGoalPoints(dice.Pick(["f5", "gym", "training", "setlineup", "nonsense"])),
            () => ApiHelper.CollectGoalKit(dice.Next(0, 4)),
            () => ApiHelper.CollectAchievementReward(dice.Next(0, 11)),
            () => ApiHelper.SwapAchievement(dice.Next(0, 11), dice.Next(0, 11)),
            () => ApiHelper.OpenPowerUps(dice.Next(0, 3)),
            () => ApiHelper.CollectLoginBonus(),
            () => ApiHelper.AddSeats(dice.Next(-1, 4) * 100),
            () => ApiHelper.OpenVictoryKit(dice.Next(0, 200)),
        };
        for (int i = 0; i < 1500; i++)
        {
            if (i % 100 == 0)
                TestServer.Advance(TimeSpan.FromMinutes(20));
            if (i % 300 == 0)
                TestServer.Clock.Advance(TimeSpan.FromHours(20));
            World.Actions.Record(
                Manager,
                dice.Pick([Actions.Six, Actions.Wicket, Actions.FiveOverWin, Actions.SetLineup, Actions.Run]),
                dice.Next(1, 9)
            );
            Game.Send(dice.Pick(operations)());
        }
        World.Bank.PassDay();
        var club = OwnClub;
        long Sum(PaymentCurrency coin) =>
            World
                .Payments.Where(payment => payment.ClubId == club.Id && payment.Currency == coin)
                .Sum(payment => payment.Amount);
        Assert.Equal(
            (club.Money, (long)Manager.Glintcoins),
            (Sum(PaymentCurrency.Money), Sum(PaymentCurrency.Glintcoins))
        );
        Assert.True(club.Money >= 0 && Manager.Glintcoins > 0);
        World.Commit();
    }

    [Fact]
    public void Debt_caused_by_salaries_is_reported_once_until_it_is_paid_off()
    {
        ChangeWorld(() => World.Clubs.Edit(OwnClub).Money = World.Bank.SalariesOf(OwnClub));
        ChangeWorld(World.Bank.PassWeek);
        Assert.Empty(News());
        ChangeWorld(World.Bank.PassWeek);
        ChangeWorld(World.Bank.PassWeek);
        Assert.StartsWith("Salaries", Assert.Single(News()).Message);
        ChangeWorld(() => World.Bank.Pay(OwnClub, -OwnClub.Money - 1, MoneyKind.League, "Not enough"));
        Assert.Single(News());
        ChangeWorld(() => World.Bank.Pay(OwnClub, 1, MoneyKind.League, "Enough"));
        Assert.Empty(News());

        IEnumerable<Notification> News() =>
            Game.Send(ApiHelper.GetNotifications(0)).Notifications.Where(news => news.PageName == PageNames.Finances);
    }

    [Fact]
    public void Absent_managers_debt_is_limited_to_the_costs_of_one_payday()
    {
        ChangeWorld(() =>
        {
            World.Managers.Edit(Manager).SeenAt = 0;
            World.Clubs.Edit(OwnClub).Money = 1;
        });
        long due = World.Budgets.PaydayExpensesOf(OwnClub);
        for (int week = 0; week < 10; week++)
        {
            ChangeWorld(World.Bank.PassWeek);
            ChangeWorld(World.Stadiums.PassWeek);
        }
        Assert.InRange(OwnClub.Money, 1 - due, -1);
    }

    [Fact]
    public void Costs_of_the_next_payday_are_announced_with_their_time()
    {
        TestServer.Advance(TimeSpan.FromSeconds(Due().DueAt - TestServer.Clock.GetUtcNow().ToUnixTimeSeconds() - 2));
        var due = Due();
        int payments = World.Payments.Count;
        Assert.DoesNotContain(World.Payments, payment => payment.Category == MoneyKind.Salaries);
        TestServer.Advance(TimeSpan.FromSeconds(4));
        var paid = World.Payments.Skip(payments).Where(payment => payment.ClubId == OwnClub.Id && payment.Amount < 0);
        Assert.Equal(
            due.Amount,
            paid.Where(payment => payment.Category is MoneyKind.Salaries or MoneyKind.Stadium)
                .Sum(payment => payment.Amount)
        );
        Assert.True(Due().DueAt > due.DueAt);

        FuturePayment Due() =>
            Game.Send(ApiHelper.GetFinancesPage())
                .FuturePayments.Single(statement => statement is { PlayerId: 0, Amount: < 0 });
    }

    [Fact]
    public void Payments_keep_their_date_while_the_world_is_paused()
    {
        const string Gift = "A gift";
        World.Bank.Pay(OwnClub, 100, MoneyKind.Others, Gift);
        World.Bank.PayGlintcoins(Manager, 1, Gift);
        World.Commit();
        long paidAt = TestServer.Clock.GetUtcNow().ToUnixTimeSeconds();
        TestServer.Clock.Advance(TimeSpan.FromDays(1));
        Assert.Equal(
            paidAt,
            Game.Send(ApiHelper.GetFinanceLogs(0)).Entries.Single(log => log.Description == Gift).CreatedAt
        );
        Assert.Equal(
            "1 day ago",
            Game.Send(ApiHelper.GetGlintcoinsPage()).Payments.Single(log => log.Description == Gift).DateText
        );
    }
}
