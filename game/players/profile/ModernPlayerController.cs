namespace Vantrel.Game;

public sealed class ModernPlayerController : ProfileControllerBase<ModernPlayerView>
{
    const int StatisticsFeatureGroupId = 0;

    protected override void WireButtons()
    {
        View.SellButton.Pressed = OfferForSale;
        View.AuctionButton.Pressed = OpenAuction;
        View.ImproveButton.Pressed = ShowImprovements;
        View.CompareButton.Pressed = View.Contract.CompareButton.Pressed = () => Run(Compare);
        View.BookmarkButton.Pressed = View.Contract.BookmarkButton.Pressed = OnBookmarkPressed;
        View.Header.NameButton.Pressed = ChooseOtherPlayer;
        View.Contract.NameButton.Pressed = Rename;
        View.Contract.NumberButton.Pressed = ChooseNumber;
        View.Contract.ColourButton.Pressed = ChooseColours;
        View.Contract.RegionButton.Pressed = () => Run(ChooseRegion);
        View.Contract.Share.Pressed = Share;
        View.Contract.FireButton.Pressed = () => Run(FirePlayer);
        View.Contract.Prices.Pressed = View.Contract.MarketPrices.Pressed = ShowMarketPrices;
        View.Sections.Changed += _ => IntroduceTraits();
        // the player may be put up for sale, or sold, while the page is open
        SubscribeToMessages(Rooms.OfAuction(Args.Id), () => Refresh());
    }

    void ShowMarketPrices()
    {
        if (CheckMembership("CORVY_MARKET_PRICE_CLICKED", StatisticsFeatureGroupId, "player_market"))
            Game.Go(new ToMarketResearch(Args.Id));
    }

    protected override void ShowProfile(PlayerProfileData data)
    {
        View.Show(Player, IsOwn);
        View.SellButton.SetEnabled(data.WhyNotSell == "", data.WhyNotSell);
        View.Contract.FireButton.SetEnabled(data.WhyNotFire == "", data.WhyNotFire);
        View.Contract.HasLocks = !IsMember;
        View.Header.HasOtherPlayers = data.Squad.Count > 1;
        View.Contract.RegionButton.Active &= data.CanChangeRegion;
        View.Contract.NameButton.Active &= data.CanBeRenamed;
        string id = $"Player ID: {Player.Id}";
        View.Subtitle = IsOwn ? id : $"{id} · {ClubText}";
    }

    protected override void UpdateBookmark()
    {
        string text = "Bookmark";
        var icon = IsMember ? Icon.BookmarkOutline : Icon.Lock;
        if (IsBookmarked)
        {
            text = "Bookmarked";
            icon = Icon.Bookmark;
        }
        View.BookmarkButton.Text = text;
        View.BookmarkButton.Icon = icon;
        View.Contract.BookmarkButton.Text = text;
        View.Contract.BookmarkButton.Icon = icon;
    }
}
