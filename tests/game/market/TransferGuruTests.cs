using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>Tests the transfer guru's searches and the research on transfer prices.</summary>
public sealed class TransferGuruTests : MarketPageTests
{
    /// <summary>The guru suggests players who are for sale, and the manager can filter them.</summary>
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

    /// <summary>
    /// Opens the list of players whom the guru has found. Selects left-handers in his filters, but closes them without
    /// applying the change. Returns the list, scrolled down.
    /// </summary>
    ScrollView SelectLeftHandersWithoutApplying()
    {
        UnlockMarket();
        Go(new ToTransferGuru());
        Driver.See("Change");
        var list = Game.FindDeep<TransferGuruView>()!.FindDeep<ScrollView>()!;
        Driver.Tap("Change");
        Driver.Tap("Left-hand");
        Driver.Press(Key.Escape);
        Driver.WaitUntil(() => !Game.IsOccupied);
        list.ScrollOffset = 500;
        Driver.Wait(.1);
        return list;
    }

    /// <summary>The guru lists players who are for sale, and the manager can filter them.</summary>
    [Fact]
    public void Guru_list_does_not_change_before_new_filters_are_applied()
    {
        var list = SelectLeftHandersWithoutApplying();

        Assert.Equal(500, list.ScrollOffset);
    }

    /// <summary>The filters still contain the earlier change, which the manager only has to apply now.</summary>
    [Fact]
    public void Guru_list_shows_the_players_found_with_new_filters_from_the_top()
    {
        var list = SelectLeftHandersWithoutApplying();
        Assert.NotEqual(0, list.ScrollOffset);

        Driver.Tap("Change");
        Driver.Tap("Show players");

        Driver.See("LHB"); // short for "left-hand batsman"
        Driver.WaitUntil(() => !Game.IsOccupied);
        Assert.Equal(0, list.ScrollOffset);
    }

    /// <summary>Opens the card of the player whose price the page estimates. It has a link to his page.</summary>
    void OpenCardInPriceResearch()
    {
        UnlockMarket();
        Go(new ToMarketResearch());
        Driver.See("Recent transfer fees");
        Driver.Tap(Game.FindDeep<MarketResearchView>()!.CardButton);
        Driver.See("Player page");
    }

    [Fact]
    public void Card_in_the_price_research_leads_to_the_players_page()
    {
        OpenCardInPriceResearch();

        Driver.Tap("Player page");

        Driver.WaitUntil(() => Game is { Page.Route: ToPlayer, IsOccupied: false });
    }

    [Fact]
    public void Enter_key_leads_from_the_card_in_the_price_research_to_the_players_page()
    {
        OpenCardInPriceResearch();

        Driver.Press(Key.Enter);

        Driver.WaitUntil(() => Game is { Page.Route: ToPlayer, IsOccupied: false });
    }

    [Fact]
    public void Price_research_shows_the_new_name_of_a_player_who_was_renamed_on_his_page()
    {
        OpenCardInPriceResearch();
        Driver.Tap("Player page");
        Driver.WaitUntil(() => Game is { Page.Route: ToPlayer, IsOccupied: false });

        int playerId = ((ToPlayer)Game.Page!.Route).Id;
        ChangeWorld(() => World.Cricketers.Edit(World.Cricketers[playerId]).Name = "Kim Newman");
        Driver.Press(Key.Escape);

        Driver.See("K. Newman");
    }

    /// <summary>
    /// To estimate a player's price, the page lists similar players who were sold, or whom nobody wanted to buy.
    /// </summary>
    [Fact]
    public void Price_research_shows_sold_players_first_when_another_player_is_selected()
    {
        UnlockMarket();
        Go(new ToMarketResearch());
        Driver.Tap("Unsold");
        Driver.See("Recent asking price");
        var research = Game.FindDeep<MarketResearchView>()!;
        string selectedPlayer = research.PlayerButton.FindDeep<Label>()!.Text;

        Driver.Tap(research.PlayerButton);
        Driver.Tap(World.SquadOf(OwnClub).First(player => player.GetDisplayName() != selectedPlayer).Name);

        Driver.See("Recent transfer fees");
    }
}
