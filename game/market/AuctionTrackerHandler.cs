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
            Game.Events.LogSalesEvent("CORVY_AUCTION_TRACKER_CLICKED");
            Game.OfferMembership(groupId: 3, "Auction_Tracker");
            return;
        }
        page.Run(LoadView);
    }

    async Task LoadView()
    {
        if (await page.Request(ApiHelper.GetAuctionTracker()) is not { } data)
            return;
        view = page.Show(new AuctionTrackerView());
        page.Wire(view.MemberButton, new ToMemberFeatures(0, "Auction_tracker_Active_bid"));
        ShowData(view, data);
    }

    void ShowData(AuctionTrackerView view, AuctionTrackerData data)
    {
        shownData = data;
        foreach (var transfer in data.All.Where(transfer => transfer.TimeLeft < 0))
            transfer.TimeLeft = (int)Math.Max(0, transfer.Deadline - Game.Clock.UnixSeconds);
        view.Show(data, open: player => page.Run(() => OpenAuction(player)), ended: () => page.Run(Refresh));
    }

    async Task OpenAuction(Player player)
    {
        await Game.OpenPopup(new ToAuctionPopup(player.Id)).UntilClosed();
        await Refresh();
    }

    /// <summary>
    /// Refreshes the list, because the manager may have been outbid, or an auction may have ended. If the manager was
    /// leading in an auction that has ended, closes the list, so that the news about the player they have won can
    /// appear.
    /// </summary>
    public async Task Refresh()
    {
        if (view is not { IsDestroyed: false })
            return;
        if (await page.Request(ApiHelper.GetAuctionTracker(), quiet: true) is not { } newData)
            return;
        var openAuctions = newData.WinningAuctions.Concat(newData.OutbidAuctions);
        var openIds = openAuctions.Select(transfer => transfer.Player.Id).ToHashSet();
        bool hasProbablyWon = shownData.WinningAuctions.Exists(transfer => !openIds.Contains(transfer.Player.Id));
        if (hasProbablyWon)
            view.ClosePopup();
        else
            ShowData(view, newData);
    }
}
