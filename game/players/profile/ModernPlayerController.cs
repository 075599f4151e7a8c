/*
 * Connects the tabbed player page to the actions that its base class and this class provide.
 * WireButtons attaches the handlers and subscribes to the player's auction room, whose messages
 * refresh the page. ShowProfile passes loaded data to the view first and then applies the limits
 * that come with it, while UpdateBookmark keeps both bookmark buttons in step.
 */
namespace Vantrel.Game;

public sealed class ModernPlayerController : ProfileControllerBase<ModernPlayerView>
{
    const int StatisticsFeatureGroupId = 0;

    protected override void WireButtons()
    {
        View.SellButton.Pressed = OfferForSale;
        View.AuctionButton.Pressed = OpenAuction;
        View.ImproveButton.Pressed = ShowImprovements;
        View.CompareButton.Pressed = () => Run(Compare);
        View.BookmarkButton.Pressed = OnBookmarkPressed;
        View.Header.NameButton.Pressed = ChooseOtherPlayer;
        // Runs on every change of tab, whichever tab is opened.
        View.Sections.Changed += _ => IntroduceTraits();
        WireContract(View.Contract);
        // the player may be put up for sale, or sold, while the page is open
        SubscribeToMessages(Rooms.OfAuction(Args.Id), () => Refresh());
    }

    void WireContract(ContractPanel contract)
    {
        contract.CompareButton.Pressed = () => Run(Compare);
        contract.BookmarkButton.Pressed = OnBookmarkPressed;
        contract.NameButton.Pressed = Rename;
        contract.NumberButton.Pressed = ChooseNumber;
        contract.ColourButton.Pressed = ChooseColours;
        contract.RegionButton.Pressed = () => Run(ChooseRegion);
        contract.Share.Pressed = Share;
        contract.FireButton.Pressed = () => Run(FirePlayer);
        contract.Prices.Pressed = ShowMarketPrices;
        contract.MarketPrices.Pressed = ShowMarketPrices;
    }

    void ShowMarketPrices()
    {
        // The market research opens only if the membership check returns true.
        if (CheckMembership("CORVY_MARKET_PRICE_CLICKED", StatisticsFeatureGroupId, "player_market"))
            Game.Go(new ToMarketResearch(Args.Id));
    }

    protected override void ShowProfile(PlayerProfileData data)
    {
        View.Show(Player, IsOwn);
        string id = $"Player ID: {Player.Id}";
        // Players of other clubs also get their club's text after the ID.
        View.Subtitle = IsOwn ? id : $"{id} · {ClubText}";
        // A squad of one leaves nobody to switch to.
        View.Header.HasOtherPlayers = data.Squad.Count > 1;

        // An empty reason means that selling is allowed. Otherwise the button is disabled and
        // given the reason, and firing works the same way.
        View.SellButton.SetEnabled(data.WhyNotSell == "", data.WhyNotSell);
        View.Contract.FireButton.SetEnabled(data.WhyNotFire == "", data.WhyNotFire);
        View.Contract.HasLocks = !IsMember;
        // these two actions are possible only once or for some time, even for the player's own club
        if (!data.CanChangeRegion)
            View.Contract.RegionButton.Active = false;
        if (!data.CanBeRenamed)
            View.Contract.NameButton.Active = false;
    }

    protected override void UpdateBookmark()
    {
        string text = "Bookmark";
        // This icon is for a player without a bookmark. An existing bookmark replaces it below,
        // even for a manager who isn't a member.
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
