using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>Tests pages about the club's money.</summary>
public sealed class FinancesTests : ClubTests
{
    const int Gift = 1_234_567;

    /// <summary>The club's money on the server, as the pages write it.</summary>
    string Balance => ReadWorld(() => Format.Number(OwnClub.Money));

    void OpenFinances()
    {
        Go(new ToFinances());
        Driver.See(Balance);
    }

    /// <summary>Lets an hour pass in which the manager doesn't touch the game.</summary>
    void LeaveGameAloneForAnHour()
    {
        Driver.Step(60 * 60);
        Driver.Settle();
    }

    [Fact]
    public void Finances_page_is_refreshed_when_the_manager_returns_after_an_hour()
    {
        OpenFinances();
        LeaveGameAloneForAnHour();
        ChangeWorld(() => World.Clubs.Edit(OwnClub).Money += Gift);
        Assert.False(Driver.Shows(Balance));

        // any key shows that the manager is back
        Driver.Press(Key.Tab);

        Driver.See(Balance);
    }

    [Fact]
    public void Finances_page_is_refreshed_when_the_machine_has_slept()
    {
        OpenFinances();
        Driver.Settle();
        ChangeWorld(() => World.Clubs.Edit(OwnClub).Money += Gift);
        Assert.False(Driver.Shows(Balance));

        // the game notices the sleep by the difference between the machine's two clocks
        Clock.ShiftSystemTime(TimeSpan.FromHours(8));

        Driver.See(Balance);
    }

    [Fact]
    public void Finances_page_shows_incoming_money_at_once()
    {
        OpenFinances();

        ChangeWorld(() => World.Bank.Pay(OwnClub, Gift, MoneyKind.Others, "A gift"));

        Driver.See(Balance);
    }

    [Fact]
    public void Finances_page_mentions_the_sale_of_a_player_once_there_is_a_buyer()
    {
        var player = World.PlayersOf(OwnClub)[0];
        OpenFinances();
        ChangeWorld(() => World.Market.Sell(World.Clubs.Edit(OwnClub), player, 20_000, hours: 24));
        Driver.Settle();
        Assert.False(Driver.Shows("Sale of"));

        var auction = World.Market.AuctionOf(player)!;
        var buyer = World.Clubs.First(club => World.Market.WhyNotBid(club, auction) == "");
        ChangeWorld(() => World.Market.Bid(buyer, World.Auctions.Edit(auction), auction.NextBid));

        WaitForPush(() => Driver.Shows($"Sale of {player.Name}"));
    }

    [Fact]
    public void Shop_shows_Glintcoins_that_arrive_while_it_is_open()
    {
        Go(new ToShop(ScrollToSection: ToShop.Glintcoins));
        Driver.See($"{Format.Number(Manager.Glintcoins)} earned");

        ChangeWorld(() => World.Bank.PayGlintcoins(World.Managers.Edit(Manager), 4321, "A gift"));

        WaitForPush(() => Driver.Shows($"{Format.Number(Manager.Glintcoins)} earned"));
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
    public void Salaries_row_opens_the_squad()
    {
        JoinLeague(); // clubs pay no salaries before
        Go(new ToFinances());

        Driver.Tap("Salaries and upkeep");

        Driver.WaitUntil(() => Game.Page!.Route is ToSquad);
    }

    [Fact]
    public void Squad_can_be_sorted_by_salary()
    {
        string highestSalary = Format.Money(World.PlayersOf(OwnClub).Max(Ratings.Salary));
        Go(new ToSquad());
        SortSquad("Youngest");
        Driver.WaitUntil(() => !ReadFirstPlayer().Contains(highestSalary));

        SortSquad("Salary");

        Driver.WaitUntil(() => ReadFirstPlayer().Contains(highestSalary));
    }

    void SortSquad(string order)
    {
        Driver.See("Set line-up");
        Driver.Tap(Game.FindDeep<SquadView>()!.SortButton);
        Driver.Tap(order);
    }

    /// <summary>The texts on the card of the first player in the squad.</summary>
    IReadOnlyList<string> ReadFirstPlayer() => ScreenText.ReadAll(Driver.Screen, Game.FindDeep<SquadCard>()!);

    /// <summary>Receives a payment for each gift.</summary>
    void ReceiveGifts(params IEnumerable<string> gifts) =>
        ChangeWorld(() =>
        {
            foreach (string gift in gifts)
                World.Bank.Pay(OwnClub, 100, MoneyKind.Others, gift);
        });

    /// <summary>Opens the list of payments, and scrolls to the end of the 20 that it has loaded.</summary>
    void OpenLatestPayments()
    {
        Go(new ToFinances());
        Driver.Tap("All payments");
        Driver.ScrollTo("Show more");
    }

    /// <summary>The list loads 20 payments at a time, and a new payment moves all others down by one.</summary>
    [Fact]
    public void No_payment_is_listed_twice_if_another_arrives_while_the_list_is_open()
    {
        ReceiveGifts(["The first gift", .. Enumerable.Range(2, 20).Select(number => $"Gift {number}")]);
        OpenLatestPayments();

        ReceiveGifts("A late gift");
        Driver.Tap("Show more");
        Driver.ScrollTo("The first gift");
        Driver.DontSee("Show more");

        var payments = Game.FindDeep<FinanceLogView>()!.Payments.Items.Select(payment => payment.Description).ToList();
        Assert.True(payments.Count > 20);
        Assert.Distinct(payments);
    }
}
