using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>Tests the transfer guru's searches and the research on transfer prices.</summary>
public sealed class TransferGuruTests : MarketPageTests
{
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
        const float ScrollOffset = 500;
        UnlockMarket();
        Go(new ToTransferGuru());

        // closing the filters doesn't change the list yet
        Driver.Tap("Change");
        Driver.Tap("Left-hand");
        Driver.Press(Key.Escape);
        Driver.WaitUntil(() => !Game.IsOccupied);
        var list = Game.FindDeep<TransferGuruView>()!.FindDeep<ScrollView>()!;
        list.ScrollOffset = ScrollOffset;
        Driver.Wait(.1);
        Assert.Equal(ScrollOffset, list.ScrollOffset);

        Driver.Tap("Change");
        Driver.Tap("Show players");
        Driver.See("LHB");
        Driver.WaitUntil(() => !Game.IsOccupied);
        Assert.Equal(0, list.ScrollOffset);
    }

    [Theory, InlineData(false), InlineData(true)]
    public void Price_research_leads_to_the_players_page_and_back(bool usesKeyboard)
    {
        UnlockMarket();
        Go(new ToMarketResearch());
        Driver.See("Recent transfer fees");

        Driver.Tap(Game.FindDeep<MarketResearchView>()!.CardButton);
        Driver.See("Player page");
        if (usesKeyboard)
            Driver.Press(Key.Enter);
        else
            Driver.Tap("Player page");
        Driver.WaitUntil(() => Game is { Page.Route: ToPlayer, IsOccupied: false });

        // when the manager comes back, the page shows the player's new name
        int playerId = ((ToPlayer)Game.Page!.Route).Id;
        ChangeWorld(() => World.Cricketers.Edit(World.Cricketers[playerId]).Name = "Kim Newman");
        Driver.Press(Key.Escape);
        Driver.See("K. Newman");
    }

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
