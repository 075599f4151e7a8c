namespace Vantrel.Game;

/// <summary>A player on sale, with what is bid for him.</summary>
[Page("PlayerAuctionPage", "On sale", Icon.Gavel, Tab = Tab.Shop)]
public sealed record ToPlayerAuction(int Id) : Way;

public sealed class PlayerAuctionController : BaseController<PlayerAuctionView, ToPlayerAuction>
{
    const int BetweenLooks = 2;

    /// <summary>Managers below this level get advice about players whom they shouldn't buy.</summary>
    const int Experienced = 6;

    const int Old = 29 * Player.DaysAYear, Unfit = 4;

    PlayerProfileData data = new();

    bool IsMember => Game.CurrentUserData is { IsCorvalant: true };

    protected override void Start()
    {
        View.BidButton.Pressed = View.RaiseButton.Pressed = () => Run(Bid);
        View.AutoBidButton.Pressed = BidByItself;
        if (!IsMember) View.AutoBidButton.Icon = Icon.Lock;
        View.Stage.More.Pressed = () => Game.Go(new ToPlayer(Given.Id));
        Load<PlayerProfileData>(View, ApiHelper.PlayerProfileUrl(Given.Id, fromAuction: true), Show);
        Run(Watch);
    }

    void Show(PlayerProfileData data)
    {
        this.data = data;
        if (data.ActiveTransfer.Id == 0)
        {
            Game.Dialogs.ShowToast("This auction is over.");
            Game.Go(new ToAuctions());
            return;
        }
        View.Show(data.Player);
        View.Note = data.Team.Id > 0 ? $"From {data.Team.Name}" : "He has no club yet";
        View.Bids.Advice = Advise(data.Player);
        Tell();
        View.Career.AllFigures.Active = false;
        Run(async () =>
        {
            var done = await Request<PlayerProfileData>(ApiHelper.GetPlayerStatistics(Given.Id, "Career", 0), quiet: true);
            var moves = await Request<PlayerProfileData>(ApiHelper.GetPlayerTransferHistoryData(Given.Id), quiet: true);
            if (done != null && moves != null) View.Career.Show(data.Player, CareerPath.FiguresOf(data.Player, done.Statistics), moves.Transfers, []);
            if (await Request<MarketResearchPlayerData>(ApiHelper.GetPlayerMarketPriceData(Given.Id), quiet: true) is { } prices) View.Prices.Show(prices);
        });
    }

    void Tell()
    {
        var transfer = data.ActiveTransfer;
        View.Show(transfer, data.Player.RecommendedPrice, "", own: transfer.SellerTeam.Id == Game.CurrentUserData?.TeamId);
        View.BidsByItself = data.ActiveAutoBid is { Id: > 0, DelayedStart: false };
    }

    string Advise(Player player)
    {
        if (Game.CurrentUserData is not { ManagerLevel: < Experienced }) return "";
        bool isOld = player.Age > Old, isUnfit = player.GetFitnessValue() < Unfit;
        const string Age = "Boss, this player is quite old already and his skills will keep decreasing.";
        const string Rating = "so his Star Rating during the match will be greatly reduced.";
        return isOld && isUnfit ? $"{Age} His Fitness level is too low, {Rating} I don't recommend that we buy him."
            : isUnfit ? $"Boss, this player's Fitness level is too low, {Rating}"
            : isOld ? $"{Age} I don't recommend that we buy him."
            : "";
    }

    /// <summary>Others bid too.</summary>
    async Task Watch()
    {
        while (true)
        {
            await RealSeconds(BetweenLooks);
            if (data.ActiveTransfer.Id > 0 && !await Refresh()) return;
        }
    }

    /// <returns>Whether the auction goes on.</returns>
    async Task<bool> Refresh()
    {
        if (await Request<ActiveTransferData>(ApiHelper.RefreshActiveTransfer(Given.Id), quiet: true) is not { } now) return true;
        if (now.Transferred)
        {
            Game.Dialogs.ShowToast(data.ActiveTransfer.CurrentUserIsWinning ? $"{data.Player.Name} is yours!" : "This auction is over.");
            Game.Go(data.ActiveTransfer.CurrentUserIsWinning ? new ToPlayer(Given.Id) : new ToAuctions());
            return false;
        }
        bool led = data.ActiveTransfer.CurrentUserIsWinning, isNew = now.ActiveTransfer.TotalBids != data.ActiveTransfer.TotalBids;
        (data.ActiveTransfer, data.ActiveAutoBid) = (now.ActiveTransfer, now.ActiveAutoBid);
        Tell();
        if (isNew && led && !now.ActiveTransfer.CurrentUserIsWinning) View.Stage.Alarm();
        return true;
    }

    async Task Bid()
    {
        int amount = data.ActiveTransfer.MinAllowedBidAmount;
        KeyValuePair<string, string>[] form = [new("player_id", $"{Given.Id}"), new("bid_amount", $"{amount}")];
        bool isTaken = await Request<ResponseDataModel>(ApiHelper.SubmitBid(Given.Id, $"{amount}"), form) != null;
        await Refresh();
        if (isTaken) View.Stage.Strike();
    }

    void BidByItself()
    {
        if (!IsMember)
        {
            Game.Events.LogPurchase("CORVY_AUTO_BID_CLICKED");
            Game.Go(new ToMemberFeatures(3, "Auto_Bid"));
            return;
        }
        var auto = Show(new AutoBidView());
        auto.Show(data.ActiveAutoBid);
        // sellers can't bid for their own players
        auto.SpareSeller.Active = false;
        auto.StartButton.Pressed = () => Run(async () =>
        {
            KeyValuePair<string, string>[] form =
            [
                new("player_id", $"{Given.Id}"), new("AutoBid[amount]", auto.Most.Text),
                new("AutoBid[dont_out_bid_seller]", "0"), new("AutoBid[delayed_start]", auto.LastMinutes.On ? "1" : "0"),
            ];
            if (await Request<ResponseDataModel>(ApiHelper.SubmitAutoBid(), form) is not { } answer) return;
            await Leave(answer.Message ?? "");
        });
        auto.StopButton.Pressed = () => Run(async () =>
        {
            if (await Request<ResponseDataModel>(ApiHelper.CancelAutoBid(data.ActiveAutoBid.Id)) is { } answer) await Leave(answer.Message ?? "");
        });

        async Task Leave(string message)
        {
            auto.Leave();
            Game.Dialogs.ShowToast(message);
            await Refresh();
        }
    }
}
