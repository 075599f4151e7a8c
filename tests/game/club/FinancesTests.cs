using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

public sealed class FinancesTests : ClubTests
{
    [Theory]
    [InlineData(false), InlineData(true)]
    public void Whoever_comes_back_after_a_long_time_sees_how_things_are_by_now(bool hasMachineSlept)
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
    public void Money_that_comes_while_he_looks_is_seen_at_once()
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
    public void Glintcoins_that_come_while_he_is_in_the_shop_can_be_spent_there()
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
    public void Whoever_reads_how_to_earn_is_led_there()
    {
        Go(new ToFinances());
        Play.Tap("How to earn");
        Play.Tap("Play five overs");
        Play.See("Opponents");
    }

    [Fact]
    public void Money_from_achievements_is_explained_to_who_has_none_yet()
    {
        Go(new ToFinances());
        Play.Tap("Achievements");
        Play.See($"This unlocks at Manager Level {AchievementsPage.Level}");
        Play.See($"up to {Format.Money(Achievement.MostMoney)} in all");
    }

    [Fact]
    public void The_next_salaries_lead_to_the_players_who_get_them()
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
    public void Every_payment_can_be_read_however_long_ago_it_was()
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
