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

    /// <summary>Opens the list of players whom the guru has found, and scrolls down.</summary>
    ScrollView OpenListAndScroll(float offset)
    {
        UnlockMarket();
        Go(new ToTransferGuru());
        Driver.See("Change");
        var list = Game.FindDeep<TransferGuruView>()!.FindDeep<ScrollView>()!;
        list.ScrollOffset = offset;
        Driver.Wait(.1);
        return list;
    }

    /// <summary>The guru lists players who are for sale, and the manager can filter them.</summary>
    [Fact]
    public void Guru_list_stays_where_it_was_if_changed_filters_are_not_applied()
    {
        var list = OpenListAndScroll(offset: 500);

        SelectLeftHandersWithoutApplying();

        Assert.Equal(500, list.ScrollOffset);
    }

    [Fact]
    public void Guru_filters_keep_changes_that_are_not_applied_yet()
    {
        OpenListAndScroll(offset: 0);
        SelectLeftHandersWithoutApplying();

        Driver.Tap("Change");
        Driver.Tap("Show players");

        Driver.See("LHB"); // short for "left-hand batsman"
    }

    void SelectLeftHandersWithoutApplying()
    {
        Driver.Tap("Change");
        Driver.Tap("Left-hand");
        Driver.Press(Key.Escape);
        Driver.WaitUntil(() => !Game.IsOccupied);
    }

    /// <summary>The guru lists players who are for sale, and the manager can filter them.</summary>
    [Fact]
    public void Guru_list_shows_the_players_found_with_new_filters_from_the_top()
    {
        var list = OpenListAndScroll(offset: 500);

        Driver.Tap("Change");
        Driver.Tap("Left-hand");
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
    /// To estimate a player's price, the page lists similar players: first those who were sold, and on another tab those
    /// whom nobody wanted.
    /// </summary>
    [Fact]
    public void Price_research_returns_to_the_first_tab_when_another_player_is_selected()
    {
        UnlockMarket();
        Go(new ToMarketResearch());
        Driver.See("Recent transfer fees");
        Driver.Tap("Unsold");
        Driver.See("Recent asking price");

        SelectOtherPlayer();

        Driver.See("Recent transfer fees");
    }

    /// <summary>Selects another player of the club, whose price the page then estimates.</summary>
    void SelectOtherPlayer()
    {
        var playerButton = Game.FindDeep<MarketResearchView>()!.PlayerButton;
        string selectedPlayer = playerButton.FindDeep<Label>()!.Text;
        var otherPlayer = World.SquadOf(OwnClub).First(player => player.GetDisplayName() != selectedPlayer);
        Driver.Tap(playerButton);
        Driver.Tap(otherPlayer.Name);
    }
}
