namespace Vantrel.Game;

/// <summary>Shows a member the auctions that concern them, and keeps the list up to date.</summary>
sealed class TrackerDesk(BaseController page)
{
    AuctionTrackerView? view;
    AuctionTrackerData shown = new();

    GameManager Game => page.Game;

    public void Open()
    {
        if (!Game.Manager.IsMember)
        {
            Game.Events.LogPurchase("CORVY_AUCTION_TRACKER_CLICKED");
            Game.OfferMembership(3, "Auction_Tracker");
            return;
        }
        page.Run(async () =>
        {
            if (await page.Request(ApiHelper.AuctionTracker()) is not { } data) return;
            view = page.Show(new AuctionTrackerView());
            page.Wire(view.MemberButton, new ToMemberFeatures(0, "Auction_tracker_Active_bid"));
            Show(data);
        });
    }

    void Show(AuctionTrackerData data)
    {
        shown = data;
        foreach (var transfer in data.All.Where(transfer => transfer.TimeLeft < 0))
            transfer.TimeLeft = (int)Math.Max(0, transfer.Deadline - Game.Clock.UnixSeconds);
        view!.Show(data, player => page.Run(async () =>
        {
            await Game.Open(new ToAuctionPopup(player.Id)).Left();
            await Look();
        }), () => page.Run(Look));
    }

    /// <summary>
    /// Refreshes the list, because the manager may have been outbid, or auctions may have ended. If the manager led in one that has ended, the list
    /// closes, so that they are told about the player they have won.
    /// </summary>
    public async Task Look()
    {
        if (view is not { Destroyed: false } || await page.Request(ApiHelper.AuctionTracker(), quiet: true) is not { } now) return;
        var open = now.ActiveBidTransfers.Concat(now.RaisedBidTransfers).Select(transfer => transfer.Player.Id).ToHashSet();
        if (shown.ActiveBidTransfers.TrueForAll(led => open.Contains(led.Player.Id))) Show(now);
        else view.Leave();
    }
}
