namespace Vantrel.Game;

/// <summary>The classic player page, which has profile, figures and auction on one page, and all actions in one menu.</summary>
[Classic]
public sealed class ClassicPlayerController : ProfileController<ClassicPlayerView>
{
    const int Overview = 0, Matches = 3, Prices = 4;

    bool arePricesKnown;

    AuctionDesk Auction => field ??= new(this, View, _ => Show());

    FiguresDesk Figures => field ??= new(this, View.Matches, (figures, latest) =>
    {
        string role = Player.GetClassification();
        View.ShowFigures(figures, role == PlayerRole.Bowler ? null : latest.Runs, role is PlayerRole.Bowler or PlayerRole.AllRounder ? latest.Wickets : null);
    }, View.Season, View.MatchSeason);

    public override Attention Attention => Auction.Attention;

    protected override void Wire()
    {
        View.TrainButton.Pressed = Improve;
        View.TimeMachine.Pressed = Travel;
        View.Actions.Pressed = ShowActions;
        View.SellButton.Pressed = Sell;
        View.Share.Pressed = Share;
        View.Bookmark.Pressed = SwitchMark;
        View.Bids.Report.Pressed = () => Run(Auction.Report);
        View.Sections.Changed += Enter;
        if (!Args.ComingFromAuctionListPage && IsFirstTime("first_visit_to_player_details")) Game.Events.LogPurchase("PLAYER_DETAILS_SEEN");
        Enter(Overview);
        // the player may be put on sale while the page is open
        Listen(Rooms.OfAuction(Args.Id), () =>
        {
            if (!Auction.IsOn) Show();
        });
    }

    /// <summary>
    /// Enters a section. If it is for members and the manager's membership has ended meanwhile, offers a membership and returns to the overview.
    /// </summary>
    void Enter(int section)
    {
        if (section is Matches && !IsOpen("CORVY_PLAYER_PERFORMANCE_CLICKED", 0, "Player_performance")
            || section is Prices && !IsOpen("CORVY_MARKET_PRICE_CLICKED", 0, "player_market"))
            View.Sections.Choose(Overview);
        else if (section is Prices && !arePricesKnown) Run(ShowPrices);
        else if (section is Overview) Game.Events.Log("VISITED_PLAYER_DETAILS_PAGE");
        Welcome();
    }

    protected override void Show(PlayerProfileData data)
    {
        View.Show(Player, Belongs, IsOwn, data.ActiveTransfer.Id > 0);
        View.SellButton.Offer(data.CannotSellMsg == "", data.CannotSellMsg);
        // the figures of each match and the prices of similar players are for members
        foreach (int section in new[] { Matches, Prices }) View.Sections.Offer(section, IsMember);
        View.TimeMachine.Active = IsOwn && data.CanUseTimeMachine;
        (View.Bookmark.Active, View.Bookmark.HasLock) = (IsMember || Game.Manager.IsExperienced, !IsMember);
        Auction.Open(data);
        Figures.Open(data);
    }

    async Task ShowPrices()
    {
        if (await Request(ApiHelper.GetPlayerMarketPriceData(Args.Id)) is not { } prices) return;
        arePricesKnown = true;
        View.Prices.Show(prices);
    }

    void ShowActions()
    {
        List<PlayerAction> all = [new("Compare", Icon.ScaleBalance, Palette.Cyan, () => Run(Compare))];
        if (Auction.IsOn) all.Add(new("Add to compare", Icon.PlaylistPlus, Palette.Cyan, KeepForComparing));
        if (!IsOwn && Profile.Team is { Id: > 0 } club)
            all.Add(new(club.Name, Icon.ShieldHome, Palette.Blue, () => Game.Go(new ToTeam(club.Id, "player_profile"))));
        if (IsOwn && Profile.Players.Count > 1) all.Add(new("Another player", Icon.AccountGroup, Palette.Blue, ChooseAnother));
        if (IsOwn && !Auction.IsOn)
        {
            if (Profile.CanBeRenamed) all.Add(new("Rename player", Icon.Rename, Palette.Blue, Rename));
            all.Add(new("Jersey colour", Icon.Palette, Palette.Violet, ChooseColours, IsLocked: !IsMember));
            all.Add(new("Jersey number", Icon.Numeric, Palette.Orange, ChooseNumber, IsLocked: !IsMember));
            if (Profile.ShowRegionChangeButton) all.Add(new("New home", Icon.MapMarker, Palette.Green, () => Run(ChooseHome)));
            all.Add(new("Fire player", Icon.ExitRun, Palette.Red, () => Run(Fire), WhyNot: Profile.CannotFireMsg));
        }
        all.Add(new("About players", Icon.BookOpenVariant, Palette.GoldDeep, () => Game.Go(new ToGameManualCategory(ManualPart.Players))));
        Show(new PlayerActionsView(Player.GetDisplayName(), all));
    }

    protected override void TellMark() => View.Bookmark.Icon = IsMarked ? Icon.Bookmark : Icon.BookmarkOutline;
}
