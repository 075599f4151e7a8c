using Vantrel.Core;

namespace Vantrel.Game.Tests;

/// <summary>Whom the transfer guru finds, and what players have cost.</summary>
public sealed class AdviceTests : MarketTests
{
    [Fact]
    public void The_guru_counts_down_for_all_whom_he_has_found()
    {
        var sales = SampleMarket.Sales;
        for (int i = 0; i < sales.Length; i++) sales[i].TimeLeft = i == 0 ? 60 : 300;
        var found = new TransferGuruData { FavoriteTransfers = [.. sales] };
        var play = new Play(SampleProfile.Page(new ToTransferGuru(), [(ApiHelper.GetTransferGuruInitialData(0, 0), found)]));
        play.See(sales[0].Player.GetDisplayName());
        // what a server answers when his time is up
        found.FavoriteTransfers = [.. sales.Skip(1)];
        foreach (var sale in sales) sale.TimeLeft -= 60;
        play.Wait(100);
        Assert.False(play.Says(sales[0].Player.GetDisplayName()));
        // he has been out of view
        play.ScrollTo(sales[^1].Player.GetDisplayName());
        Assert.False(play.Says("4:0") || play.Says("3:5"));
    }

    [Fact]
    public void Whom_another_search_of_the_gurus_has_found_stays_away_when_somebodys_time_is_up()
    {
        var sales = SampleMarket.Sales;
        for (int i = 0; i < sales.Length; i++) sales[i].TimeLeft = i == 1 ? 60 : 300;
        var found = new TransferGuruData { FavoriteTransfers = [.. sales] };
        var play = new Play(SampleProfile.Page(new ToTransferGuru(), [(ApiHelper.GetTransferGuruInitialData(0, 0), found)]));
        play.See(sales[2].Player.GetDisplayName());
        found.FavoriteTransfers = [sales[0]];
        play.Tap("Search 2");
        play.DontSee(sales[2].Player.GetDisplayName());
        play.Wait(70);
        Assert.False(play.Says(sales[2].Player.GetDisplayName()));
    }

    [Fact]
    public void The_guru_looks_for_prices_to_the_last_coin()
    {
        BeExperienced();
        Go(new ToTransferGuru());
        Play.Tap("Change");
        Play.Tap(Play.Screen.FindDeep<AuctionFiltersView>()!.MostPrice);
        Play.Type("750000");
        Play.Tap("Show players");
        Play.See("Up to 750K");
    }

    [Fact]
    public void Whoever_changes_a_search_of_the_gurus_goes_on_where_he_stopped_and_reads_the_new_list_from_its_start()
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
        Assert.Equal(500, list.At);

        Play.Tap("Change");
        Play.Tap("Show players");
        Play.See("LHB");
        Play.Until(() => !Game.IsOccupied);
        Assert.Equal(0, list.At);
    }

    [Fact]
    public void Research_without_an_answer_doesnt_claim_that_nobody_was_sold()
    {
        var play = new Play(SampleProfile.Page(new ToMarketResearch(),
        [
            (ApiHelper.PlayerListPageUrl(0), new PlayerListPage { Players = [SampleMarket.Star] }),
            (ApiHelper.GetPlayerMarketPriceData(0), new MarketResearchPlayerData { Status = AnswerStatus.Error, Message = "The books are closed." }),
        ]));
        play.See("The books are closed.");
        Assert.False(play.Says("Nobody like him"));
    }

    [Theory, InlineData(false), InlineData(true)]
    public void Research_leads_from_prices_to_the_player(bool withEnter)
    {
        BeExperienced();
        Go(new ToMarketResearch());
        Play.See("Recent transfer fees");
        Play.Tap(Game.FindDeep<MarketResearchView>()!.CardButton);
        Play.See("His page");
        if (withEnter) Play.Press(Key.Enter);
        else Play.Tap("His page");
        Play.Until(() => Game is { Page.Way: ToPlayer, IsOccupied: false });
        // what he does with him there, he sees when he is back
        Change(() => World.Cricketers.Change(World.Cricketers[((ToPlayer)Game.Page!.Way).Id]).Name = "Kim Newman");
        Play.Press(Key.Escape);
        Play.See("K. Newman");
        // the unsold are those like him: another player begins with those that were sold
        Play.Tap("Unsold");
        Play.See("Recent asking price");
        Play.Tap("K. Newman");
        Play.Tap(World.SquadOf(Own).First(player => player.Name != "Kim Newman").Name);
        Play.See("Recent transfer fees");
    }
}
