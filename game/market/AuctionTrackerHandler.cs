namespace Vantrel.Game;

/// <summary>Shows a member the auctions that concern them, and keeps the list up to date.</summary>
sealed class AuctionTrackerHandler(BaseController page)
{
    AuctionTrackerView? view;
    AuctionTrackerData shownData = new();

    GameManager Game => page.Game;

    public void OpenView()
    {
        if (!Game.Manager.IsMember)
        {
            Game.Events.LogPurchase("CORVY_AUCTION_TRACKER_CLICKED");
            Game.OfferMembership(3, "Auction_Tracker");
            return;
        }
        page.Run(async () =>
        {
            if (await page.Request(ApiHelper.GetAuctionTracker()) is not { } data)
                return;
            view = page.Show(new AuctionTrackerView());
            page.Wire(view.MemberButton, new ToMemberFeatures(0, "Auction_tracker_Active_bid"));
            ShowData(data);
        });
    }

    void ShowData(AuctionTrackerData data)
    {
        shownData = data;
        foreach (var transfer in data.All.Where(transfer => transfer.TimeLeft < 0))
            transfer.TimeLeft = (int)Math.Max(0, transfer.Deadline - Game.Clock.UnixSeconds);
        view!.Show(
            data,
            player =>
                page.Run(async () =>
                {
                    await Game.OpenPopup(new ToAuctionPopup(player.Id)).UntilClosed();
                    await Refresh();
                }),
            () => page.Run(Refresh)
        );
    }

    /// <summary>
    /// Refreshes the list, because the manager may have been outbid, or an auction may have ended. If the manager was
    /// leading in an auction that has ended, closes the list, so that the news about the player they have won can
    /// appear.
    /// </summary>
    public async Task Refresh()
    {
        if (
            view is not { IsDestroyed: false }
            || await page.Request(ApiHelper.GetAuctionTracker(), quiet: true) is not { } latest
        )
            return;
        var open = latest
            .WinningAuctions.Concat(latest.OutbidAuctions)
            .Select(transfer => transfer.Player.Id)
            .ToHashSet();
        if (shownData.WinningAuctions.TrueForAll(led => open.Contains(led.Player.Id)))
            ShowData(latest);
        else
            view.ClosePopup();
    }
}
