using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

public sealed class FinancesTests : ClubTests
{
    [Theory]
    [InlineData(false), InlineData(true)]
    public void Finances_page_is_refreshed_after_a_long_absence(bool hasMachineSlept)
    {
        Go(new ToFinances());
        Driver.See(Balance);
        if (!hasMachineSlept)
            Driver.Step(3600);
        Driver.Wait(1);
        ChangeWorld(() => World.Clubs.Edit(OwnClub).Money += 1_234_567);
        Assert.False(Driver.Shows(Balance));
        if (hasMachineSlept)
            Clock.ShiftSystemTime(TimeSpan.FromHours(8));
        else
            Driver.Press(Key.Tab);
        Driver.See(Balance);
    }

    [Fact]
    public void Finances_page_shows_incoming_money_at_once()
    {
        Go(new ToFinances());
        Driver.See(Balance);
        ChangeWorld(() => World.Bank.Pay(OwnClub, 1_234_567, MoneyKind.Others, "A gift"));
        Driver.See(Balance);

        var player = World.PlayersOf(OwnClub).First();
        ChangeWorld(() => World.Market.Sell(World.Clubs.Edit(OwnClub), player, 20_000, hours: 24));
        Driver.Wait(1);
        ChangeWorld(() =>
        {
            var auction = World.Market.AuctionOf(player)!;
            World.Market.Bid(
                World.Clubs.First(club => World.Market.WhyNotBid(club, auction) == ""),
                World.Auctions.Edit(auction),
                auction.NextBid
            );
        });
        WaitForPush(() => Driver.Shows($"Sale of {player.Name}"));
    }

    [Fact]
    public void Shop_shows_Glintcoins_that_arrive_while_it_is_open()
    {
        Go(new ToShop(ScrollToSection: ToShop.Glintcoins));
        Driver.See(" earned");
        ChangeWorld(() => World.Bank.PayGlintcoins(World.Managers.Edit(Manager), 4321, "A gift"));
        WaitForPush(() => Driver.Shows($"{Format.Number(Manager.Glintcoins)} earned"));
    }

    string Balance
    {
        get
        {
            lock (World.Gate)
                return Format.Number(OwnClub.Money);
        }
    }

    [Fact]
    public void Advice_on_how_to_earn_links_to_the_matching_page()
    {
        Go(new ToFinances());
        Driver.Tap("How to earn");
        Driver.Tap("Play five overs");
        Driver.See("Opponents");
    }

    [Fact]
    public void Achievements_row_names_its_unlock_level_and_the_money_to_earn()
    {
        Go(new ToFinances());
        Driver.Tap("Achievements");
        Driver.See($"unlocks at manager level {AchievementsPage.UnlockLevel}");
        Driver.See($"up to {Format.Money(Achievement.MaxTotalMoney)} in total");
    }

    [Fact]
    public void Salaries_row_opens_the_squad_which_can_be_sorted_by_salary()
    {
        JoinLeague();
        Go(new ToFinances());
        Driver.Tap("Salaries and upkeep");
        Driver.See("Set line-up");
        int highestSalary;
        lock (World.Gate)
            highestSalary = World.PlayersOf(OwnClub).Max(Ratings.Salary);
        Driver.Tap("Sort");
        Driver.Tap("Salary");
        Driver.See(Format.Money(highestSalary));
    }

    [Fact]
    public void All_payments_can_be_loaded_without_gaps_or_duplicates()
    {
        const int PageOfTheServer = 20;
        ChangeWorld(() =>
        {
            for (int i = 0; i <= PageOfTheServer; i++)
                World.Bank.Pay(OwnClub, 100, MoneyKind.Others, i == 0 ? "The first gift" : "Another gift");
        });
        Go(new ToFinances());
        Driver.Tap("All payments");
        Driver.See("Another gift");
        Driver.ScrollTo("Show more");
        ChangeWorld(() => World.Bank.Pay(OwnClub, 100, MoneyKind.Others, "One more gift"));
        Driver.Tap("Show more");
        Driver.ScrollTo("The first gift");
        Driver.DontSee("Show more");
        Assert.Distinct(Game.FindDeep<FinanceLogView>()!.Payments.Items.Select(payment => payment.BalanceAfter));
    }
}
