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
        Play.See(Balance);
        if (!hasMachineSlept) Play.Step(3600);
        Play.Wait(1);
        Change(() => World.Clubs.Change(Own).Money += 1_234_567);
        Assert.False(Play.Says(Balance));
        if (hasMachineSlept) Clock.Skip(TimeSpan.FromHours(8));
        else Play.Press(Key.Tab);
        Play.See(Balance);
    }

    [Fact]
    public void Finances_page_shows_incoming_money_at_once()
    {
        Go(new ToFinances());
        Play.See(Balance);
        Change(() => World.Bank.Pay(Own, 1_234_567, MoneyKind.Others, "A gift"));
        Play.See(Balance);

        var player = World.PlayersOf(Own).First();
        Change(() => World.Market.Sell(World.Clubs.Change(Own), player, 20_000, hours: 24));
        Play.Wait(1);
        Change(() =>
        {
            var auction = World.Market.Of(player)!;
            World.Market.Bid(World.Clubs.First(club => World.Market.WhyNot(club, auction) == ""), World.Auctions.Change(auction), auction.NextBid);
        });
        Await(() => Play.Says($"Sale of {player.Name}"));
    }

    [Fact]
    public void Shop_shows_Glintcoins_that_arrive_while_it_is_open()
    {
        Go(new ToShop(ScrollToSection: ToShop.Glintcoins));
        Play.See(" earned");
        Change(() => World.Bank.PayGlintcoins(World.Managers.Change(Manager), 4321, "A gift"));
        Await(() => Play.Says($"{Format.Number(Manager.Glintcoins)} earned"));
    }

    string Balance
    {
        get { lock (World.Gate) return Format.Number(Own.Money); }
    }

    [Fact]
    public void Advice_on_how_to_earn_links_to_the_matching_page()
    {
        Go(new ToFinances());
        Play.Tap("How to earn");
        Play.Tap("Play five overs");
        Play.See("Opponents");
    }

    [Fact]
    public void Achievements_row_names_its_unlock_level_and_the_money_to_earn()
    {
        Go(new ToFinances());
        Play.Tap("Achievements");
        Play.See($"This unlocks at Manager Level {AchievementsPage.Level}");
        Play.See($"up to {Format.Money(Achievement.MostMoney)} in all");
    }

    [Fact]
    public void Salaries_row_opens_the_squad_which_can_be_sorted_by_salary()
    {
        JoinLeague();
        Go(new ToFinances());
        Play.Tap("Salaries and upkeep");
        Play.See("Set line-up");
        int most;
        lock (World.Gate) most = World.PlayersOf(Own).Max(Ratings.Salary);
        Play.Tap("Sort");
        Play.Tap("Salary");
        Play.See(Format.Money(most));
    }

    [Fact]
    public void All_payments_can_be_loaded_without_gaps_or_duplicates()
    {
        const int PageOfTheServer = 20;
        Change(() =>
        {
            for (int i = 0; i <= PageOfTheServer; i++)
                World.Bank.Pay(Own, 100, MoneyKind.Others, i == 0 ? "The first gift" : "Another gift");
        });
        Go(new ToFinances());
        Play.Tap("All payments");
        Play.See("Another gift");
        Play.ScrollTo("Show more");
        Change(() => World.Bank.Pay(Own, 100, MoneyKind.Others, "One more gift"));
        Play.Tap("Show more");
        Play.ScrollTo("The first gift");
        Play.DontSee("Show more");
        Assert.Distinct(Game.FindDeep<FinanceLogView>()!.Payments.Items.Select(payment => payment.CurrentBalance));
    }
}
