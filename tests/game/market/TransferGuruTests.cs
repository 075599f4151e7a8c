using Vantrel.Core;

namespace Vantrel.Game.Tests;

/// <summary>Tests the transfer guru's searches and the research on transfer prices.</summary>
public sealed class TransferGuruTests : MarketPageTests
{
    [Fact]
    public void Guru_list_drops_ended_auctions_and_counts_down_the_others()
    {
        var sales = SampleMarket.Sales;
        for (int i = 0; i < sales.Length; i++)
            sales[i].TimeLeft = i == 0 ? 60 : 300;
        var found = new TransferGuruData { Auctions = [.. sales] };
        var driver = new ScreenDriver(
            SampleProfile.Page(new ToTransferGuru(), [(ApiHelper.GetTransferGuru(0, 0), found)])
        );
        driver.See(sales[0].Player.GetDisplayName());
        // from now on, the server no longer lists the first auction, which ends after 60 seconds
        found.Auctions = [.. sales.Skip(1)];
        foreach (var sale in sales)
            sale.TimeLeft -= 60;
        driver.Wait(100);
        Assert.False(driver.Shows(sales[0].Player.GetDisplayName()));
        // the last player was out of view, but his countdown has continued
        driver.ScrollTo(sales[^1].Player.GetDisplayName());
        Assert.False(driver.Shows("4:0") || driver.Shows("3:5"));
    }

    [Fact]
    public void Ended_auction_does_not_bring_back_players_of_another_guru_search()
    {
        var sales = SampleMarket.Sales;
        for (int i = 0; i < sales.Length; i++)
            sales[i].TimeLeft = i == 1 ? 60 : 300;
        var found = new TransferGuruData { Auctions = [.. sales] };
        var driver = new ScreenDriver(
            SampleProfile.Page(new ToTransferGuru(), [(ApiHelper.GetTransferGuru(0, 0), found)])
        );
        driver.See(sales[2].Player.GetDisplayName());
        found.Auctions = [sales[0]];
        driver.Tap("Search 2");
        driver.DontSee(sales[2].Player.GetDisplayName());
        driver.Wait(70);
        Assert.False(driver.Shows(sales[2].Player.GetDisplayName()));
    }

    [Fact]
    public void Guru_search_accepts_an_exact_price_limit()
    {
        UnlockMarket();
        Go(new ToTransferGuru());
        Driver.Tap("Change");
        Driver.Tap(Driver.Screen.FindDeep<AuctionFiltersView>()!.MaxPrice);
        Driver.Type("750000");
        Driver.Tap("Show players");
        Driver.See("Up to 750K");
    }

    [Fact]
    public void Guru_search_keeps_unfinished_changes_and_shows_new_results_from_the_top()
    {
        UnlockMarket();
        Go(new ToTransferGuru());
        Driver.Tap("Change");
        Driver.Tap("Left-hand");
        Driver.Press(Key.Escape);
        Driver.WaitUntil(() => !Game.IsOccupied);
        var list = Game.FindDeep<TransferGuruView>()!.FindDeep<ScrollView>()!;
        list.ScrollOffset = 500;
        Driver.Wait(.1);
        Assert.Equal(500, list.ScrollOffset);

        Driver.Tap("Change");
        Driver.Tap("Show players");
        Driver.See("LHB");
        Driver.WaitUntil(() => !Game.IsOccupied);
        Assert.Equal(0, list.ScrollOffset);
    }

    [Fact]
    public void Failed_price_research_does_not_claim_that_nobody_was_sold()
    {
        var driver = new ScreenDriver(
            SampleProfile.Page(
                new ToMarketResearch(),
                [
                    (ApiHelper.GetPlayerList(0), new PlayerListPage { Players = [SampleMarket.Star] }),
                    (
                        ApiHelper.GetMarketPrices(0),
                        new MarketResearchPlayerData
                        {
                            Status = ResponseStatus.Error,
                            Message = "The books are closed.",
                        }
                    ),
                ]
            )
        );
        driver.See("The books are closed.");
        Assert.False(driver.Shows("Nobody like him"));
    }

    [Theory, InlineData(false), InlineData(true)]
    public void Price_research_leads_to_the_players_page_and_back(bool withEnter)
    {
        UnlockMarket();
        Go(new ToMarketResearch());
        Driver.See("Recent transfer fees");
        Driver.Tap(Game.FindDeep<MarketResearchView>()!.CardButton);
        Driver.See("Player page");
        if (withEnter)
            Driver.Press(Key.Enter);
        else
            Driver.Tap("Player page");
        Driver.WaitUntil(() => Game is { Page.Route: ToPlayer, IsOccupied: false });
        // when the manager comes back, the page shows the player's new name
        ChangeWorld(() => World.Cricketers.Edit(World.Cricketers[((ToPlayer)Game.Page!.Route).Id]).Name = "Kim Newman");
        Driver.Press(Key.Escape);
        Driver.See("K. Newman");
        // selecting another player switches from the unsold players back to the sold ones
        Driver.Tap("Unsold");
        Driver.See("Recent asking price");
        Driver.Tap("K. Newman");
        Driver.Tap(World.SquadOf(OwnClub).First(player => player.Name != "Kim Newman").Name);
        Driver.See("Recent transfer fees");
    }
}
