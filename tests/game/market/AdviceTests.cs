/*
 * Plays the transfer guru and the price research on two kinds of stage. Some tests build a page
 * from canned answers, keyed by request address, and control auction times exactly. The others use
 * the club world of MarketTests, with Go, Play and Game, where changes to the world show up on the
 * pages.
 */
using Vantrel.Core;

namespace Vantrel.Game.Tests;

/// <summary>Tests the transfer guru's searches and the research on transfer prices.</summary>
public sealed class AdviceTests : MarketTests
{
    [Fact]
    public void Guru_list_drops_ended_auctions_and_counts_down_the_others()
    {
        var sales = SampleMarket.Sales;
        // The first auction ends after a minute, the others run for five, so only one ends during
        // the test.
        for (int i = 0; i < sales.Length; i++) sales[i].TimeLeft = i == 0 ? 60 : 300;
        // This object stays the answer to the request. Changing it later changes what the next
        // request gets.
        var found = new TransferGuruData { FavoriteTransfers = [.. sales] };
        var play = new Play(SampleProfile.Page(new ToTransferGuru(), [(ApiHelper.GetTransferGuruInitialData(0, 0), found)]));
        play.See(sales[0].Player.GetDisplayName());
        // the server's response once the first auction has ended
        found.FavoriteTransfers = [.. sales.Skip(1)];
        // The new answer has to agree with the minute that has passed: 300 - 60 = 240 seconds.
        foreach (var sale in sales) sale.TimeLeft -= 60;
        play.Wait(100);
        Assert.False(play.Says(sales[0].Player.GetDisplayName()));
        // the last player was out of view, but his countdown has gone on
        play.ScrollTo(sales[^1].Player.GetDisplayName());
        // After 100 seconds about 3:20 is left. A countdown that had stood still since the new
        // answer would read 4:00 or a little less.
        Assert.False(play.Says("4:0") || play.Says("3:5"));
    }

    [Fact]
    public void Ended_auction_doesnt_bring_back_players_of_another_guru_search()
    {
        var sales = SampleMarket.Sales;
        // Here the second auction is the short one. It belongs to the first search, but not to the
        // result of the second.
        for (int i = 0; i < sales.Length; i++) sales[i].TimeLeft = i == 1 ? 60 : 300;
        var found = new TransferGuruData { FavoriteTransfers = [.. sales] };
        var play = new Play(SampleProfile.Page(new ToTransferGuru(), [(ApiHelper.GetTransferGuruInitialData(0, 0), found)]));
        play.See(sales[2].Player.GetDisplayName());
        found.FavoriteTransfers = [sales[0]];
        play.Tap("Search 2");
        play.DontSee(sales[2].Player.GetDisplayName());
        // Passes the end of that auction at 60 seconds, when a leftover refresh of the first
        // search could restore its players.
        play.Wait(70);
        Assert.False(play.Says(sales[2].Player.GetDisplayName()));
    }

    [Fact]
    public void Guru_search_accepts_an_exact_price_limit()
    {
        BeExperienced();
        Go(new ToTransferGuru());
        Play.Tap("Change");
        // The field has no fixed text to tap, so it is looked up in the view.
        Play.Tap(Play.Screen.FindDeep<AuctionFiltersView>()!.MostPrice);
        Play.Type("750000");
        Play.Tap("Show players");
        Play.See("Up to 750K");
    }

    [Fact]
    public void Guru_search_keeps_unfinished_changes_and_shows_new_results_from_the_top()
    {
        BeExperienced();
        Go(new ToTransferGuru());
        Play.Tap("Change");
        Play.Tap("Left-hand");
        Play.Press(Key.Escape);
        Play.Until(() => !Game.IsOccupied);
        var list = Game.FindDeep<TransferGuruView>()!.FindDeep<Scroll>()!;
        list.At = 500;
        Play.Wait(.1);
        // Makes sure that the list is long enough to be scrolled this far, or the check for 0
        // below would prove nothing.
        Assert.Equal(500, list.At);

        Play.Tap("Change");
        Play.Tap("Show players");
        // "Left-hand" was tapped before Escape and not again, so this label shows that the change
        // was kept.
        Play.See("LHB");
        Play.Until(() => !Game.IsOccupied);
        Assert.Equal(0, list.At);
    }

    [Fact]
    public void Failed_price_research_doesnt_claim_that_nobody_was_sold()
    {
        // The list of players loads while the request for prices fails, so the page has a player
        // but no sales.
        var play = new Play(SampleProfile.Page(new ToMarketResearch(),
        [
            (ApiHelper.PlayerListPageUrl(0), new PlayerListPage { Players = [SampleMarket.Star] }),
            (ApiHelper.GetPlayerMarketPriceData(0), new MarketResearchPlayerData { Status = AnswerStatus.Error, Message = "The books are closed." }),
        ]));
        play.See("The books are closed.");
        Assert.False(play.Says("Nobody like him"));
    }

    /// <summary>
    /// The button must work by tap and by the Enter key.
    /// </summary>
    [Theory, InlineData(false), InlineData(true)]
    public void Price_research_leads_to_the_players_page_and_back(bool withEnter)
    {
        BeExperienced();
        Go(new ToMarketResearch());
        Play.See("Recent transfer fees");
        Play.Tap(Game.FindDeep<MarketResearchView>()!.CardButton);
        Play.See("His page");
        if (withEnter) Play.Press(Key.Enter);
        else Play.Tap("His page");
        // Waits for the route and for the transition to end, as the next step reads the player's
        // id from that route.
        Play.Until(() => Game is { Page.Route: ToPlayer, IsOccupied: false });
        // changes to the player are visible when the manager is back
        Change(() => World.Cricketers.Change(World.Cricketers[((ToPlayer)Game.Page!.Route).Id]).Name = "Kim Newman");
        Play.Press(Key.Escape);
        Play.See("K. Newman");
        // selecting another player switches from unsold players back to those that were sold
        Play.Tap("Unsold");
        // Proves that the switch to unsold players worked, before another player is chosen.
        Play.See("Recent asking price");
        Play.Tap("K. Newman");
        // Skips the player just renamed, so that the choice really changes.
        Play.Tap(World.SquadOf(Own).First(player => player.Name != "Kim Newman").Name);
        Play.See("Recent transfer fees");
    }
}
