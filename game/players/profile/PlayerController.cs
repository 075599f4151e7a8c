/*
 * Connects the buttons of the player page to the actions inherited from ProfileController, and
 * fits the page to the loaded profile. Start calls Wire once, before it asks for the page to be
 * loaded. After each successful load, Show(data) runs and then TellMark, so both must give the
 * right result when they run again. TellMark also runs after the bookmark has been switched.
 */
namespace Vantrel.Game;

public sealed class PlayerController : ProfileController<PlayerView>
{
    protected override void Wire()
    {
        View.SellButton.Pressed = Sell;
        View.AuctionButton.Pressed = ShowAuction;
        View.ImproveButton.Pressed = Improve;
        View.CompareButton.Pressed = View.Contract.Compare.Pressed = () => Run(Compare);
        View.MarkButton.Pressed = View.Contract.Mark.Pressed = SwitchMark;
        View.Hero.Squad.Pressed = ChooseAnother;
        View.Contract.NameButton.Pressed = Rename;
        View.Contract.NumberButton.Pressed = ChooseNumber;
        View.Contract.ColourButton.Pressed = ChooseColours;
        View.Contract.Home.Pressed = () => Run(ChooseHome);
        View.Contract.Share.Pressed = Share;
        View.Contract.Release.Pressed = () => Run(Fire);
        View.Contract.Prices.Pressed = View.Contract.Market.Pressed = () =>
        {
            if (IsOpen("CORVY_MARKET_PRICE_CLICKED", 0, "player_market")) Game.Go(new ToMarketResearch(Args.Id));
        };
        View.Sections.Changed += _ => Welcome();
        // the player may be put on sale, or sold, while the page is open
        Listen(Rooms.OfAuction(Args.Id), () => Show());
    }

    protected override void Show(PlayerProfileData data)
    {
        View.Show(Player, IsOwn);
        View.SellButton.Offer(data.CannotSellMsg == "", data.CannotSellMsg);
        View.Contract.Release.Offer(data.CannotFireMsg == "", data.CannotFireMsg);
        View.Contract.HasLocks = !IsMember;
        // The same limit as in ChooseAnother, which does nothing with fewer than two players.
        View.Hero.IsOneOfMany = data.Players.Count > 1;
        // The &= can only turn Active off, so it narrows the state that the row has after
        // View.Show.
        View.Contract.Home.Active &= data.ShowRegionChangeButton;
        View.Contract.NameButton.Active &= data.CanBeRenamed;
        View.Note = $"Player ID: {Player.Id}{(IsOwn ? "" : $" · {Belongs}")}";
    }

    protected override void TellMark()
    {
        // Membership matters only for a player who isn't marked: a marked one keeps the full
        // bookmark even without membership.
        var (text, icon) = IsMarked ? ("Bookmarked", Icon.Bookmark) : ("Bookmark", IsMember ? Icon.BookmarkOutline : Icon.Lock);
        (View.MarkButton.Text, View.MarkButton.Icon, View.Contract.Mark.Text, View.Contract.Mark.Icon) = (text, icon, text, icon);
    }
}
