namespace Vantrel.Server.Tests;

public sealed class BankTests : ManagerTests
{
    /// <summary>Every coin has to be in the ledger, whatever is claimed, how often, and in which order.</summary>
    [Fact]
    public void The_ledger_adds_up_to_what_the_manager_has()
    {
        var dice = new Dice(3);
        var operations = new Func<Address>[]
        {
            () => ApiHelper.DailyQuestClaimPoints(dice.Pick(["f5", "gym", "training", "setlineup", "nonsense"])),
            () => ApiHelper.DailyQuestClaimChest(dice.Between(0, 4)),
            () => ApiHelper.AchievementCollectRewardUrl(dice.Between(0, 11)), () => ApiHelper.SwapAchievement(dice.Between(0, 11), dice.Between(0, 11)),
            () => ApiHelper.GachaRewardsUrl(dice.Between(0, 3)), () => ApiHelper.CollectBonusRewardsForVideoWatch(),
            () => ApiHelper.GetAddSeats(dice.Between(-1, 4) * 100),
            () => ApiHelper.RedeemChestCards(dice.Between(0, 200)),
        };
        for (int i = 0; i < 1500; i++)
        {
            if (i % 100 == 0) Ground.Play(TimeSpan.FromMinutes(20));
            if (i % 300 == 0) Ground.Clock.Turn(TimeSpan.FromHours(20));
            World.Deeds.Note(Manager, dice.Pick([Deeds.Six, Deeds.Wicket, Deeds.FiveOverWin, Deeds.SetLineup, Deeds.Run]), dice.Between(1, 9));
            Game.Ask(dice.Pick(operations)());
        }
        World.Bank.PassDay();
        var club = Own;
        long Sum(Coin coin) => World.Payments.Where(payment => payment.ClubId == club.Id && payment.Coin == coin).Sum(payment => payment.Amount);
        Assert.Equal((club.Money, (long)Manager.Glintcoins), (Sum(Coin.Money), Sum(Coin.Glintcoins)));
        Assert.True(club.Money >= 0 && Manager.Glintcoins > 0);
        World.Commit();
    }

    [Fact]
    public void Debt_caused_by_salaries_is_reported_once_until_it_is_paid_off()
    {
        Change(() => World.Clubs.Change(Own).Money = World.Bank.SalariesOf(Own));
        Change(World.Bank.PassWeek);
        Assert.Empty(News());
        Change(World.Bank.PassWeek);
        Change(World.Bank.PassWeek);
        Assert.StartsWith("Weekly salaries", Assert.Single(News()).Message);
        Change(() => World.Bank.Pay(Own, -Own.Money - 1, MoneyKind.League, "Not enough"));
        Assert.Single(News());
        Change(() => World.Bank.Pay(Own, 1, MoneyKind.League, "Enough"));
        Assert.Empty(News());

        IEnumerable<VantrelNotification> News() => Game.Ask(ApiHelper.NotificationUrl(0)).Notifications.Where(news => news.PrefabPath == PageNames.Finances);
    }

    [Fact]
    public void Absent_managers_debt_is_limited_to_the_costs_of_one_payday()
    {
        Change(() => (World.Managers.Change(Manager).SeenAt, World.Clubs.Change(Own).Money) = (0, 1));
        long due = World.Budgets.DueOf(Own);
        for (int week = 0; week < 10; week++)
        {
            Change(World.Bank.PassWeek);
            Change(World.Stadiums.PassWeek);
        }
        Assert.InRange(Own.Money, 1 - due, -1);
    }

    [Fact]
    public void Next_costs_of_players_and_ground_are_announced_with_their_time()
    {
        Ground.Play(TimeSpan.FromSeconds(Due().EndsAt - Ground.Clock.GetUtcNow().ToUnixTimeSeconds() - 2));
        var (due, payments) = (Due(), World.Payments.Count);
        Assert.DoesNotContain(World.Payments, payment => payment.Category == MoneyKind.Wages);
        Ground.Play(TimeSpan.FromSeconds(4));
        var paid = World.Payments.Skip(payments).Where(payment => payment.ClubId == Own.Id && payment.Amount < 0);
        Assert.Equal(due.Amount, paid.Where(payment => payment.Category is MoneyKind.Wages or MoneyKind.Stadium).Sum(payment => payment.Amount));
        Assert.True(Due().EndsAt > due.EndsAt);

        ActiveFinancialStatement Due() => Game.Ask(ApiHelper.FinancesPageUrl()).ActiveStatements.Single(statement => statement is { PlayerId: 0, Amount: < 0 });
    }

    [Fact]
    public void Payments_keep_their_date_while_the_world_is_paused()
    {
        const string Gift = "A gift";
        World.Bank.Pay(Own, 100, MoneyKind.Others, Gift);
        World.Bank.PayGlintcoins(Manager, 1, Gift);
        World.Commit();
        long then = Ground.Clock.GetUtcNow().ToUnixTimeSeconds();
        Ground.Clock.Turn(TimeSpan.FromDays(1));
        Assert.Equal(then, Game.Ask(ApiHelper.FinanceLogsUrl(0)).FinanceLogs.Single(log => log.DisplayInfo == Gift).CreatedAt);
        Assert.Equal("1 day ago", Game.Ask(ApiHelper.CreditsPageUrl()).CreditsLogData.Single(log => log.Content == Gift).Date);
    }
}
