namespace Vantrel.Game;

/// <summary>
/// The classic player page. It shows the profile, statistics and auction together, and has all actions in one menu.
/// </summary>
[Classic]
public sealed class ClassicPlayerController : ProfileControllerBase<ClassicPlayerView>
{
    const int OverviewSection = 0;
    const int MatchSection = 3;
    const int PriceSection = 4;

    bool hasLoadedPrices;

    AuctionHandler Auction => field ??= new(this, View, _ => Refresh());

    PlayerFiguresLoader Figures => field ??= new(this, View.Matches, ShowFigures, View.Season, View.MatchSeason);

    public override Attention Attention => Auction.Attention;

    protected override void WireButtons()
    {
        View.ImproveButton.Pressed = ShowImprovements;
        View.TimeMachineButton.Pressed = OpenTimeMachine;
        View.ActionsButton.Pressed = ShowActions;
        View.SellButton.Pressed = OfferForSale;
        View.Share.Pressed = Share;
        View.Bookmark.Pressed = OnBookmarkPressed;
        View.Bids.ReportLink.Pressed = () => Run(Auction.ReportCheating);
        View.Sections.Changed += EnterSection;
        if (!Args.ComingFromAuctionListPage && TryMarkAsSeen("first_visit_to_player_details"))
            Game.Events.LogSalesEvent("PLAYER_DETAILS_SEEN");
        EnterSection(OverviewSection);
        SubscribeToMessages(Rooms.OfAuction(Args.Id), OnAuctionMessage);
    }

    /// <summary>Refreshes the page if the player has been put on sale while it is open.</summary>
    void OnAuctionMessage()
    {
        if (!Auction.IsRunning)
            Refresh();
    }

    /// <summary>
    /// Enters a section. If it is for members only and the manager's membership has ended since the page was opened,
    /// offers membership and returns to the overview.
    /// </summary>
    void EnterSection(int section)
    {
        bool canEnter = section switch
        {
            MatchSection => CheckMembership("CORVY_PLAYER_PERFORMANCE_CLICKED", 0, "Player_performance"),
            PriceSection => CheckMembership("CORVY_MARKET_PRICE_CLICKED", 0, "player_market"),
            _ => true,
        };
        if (!canEnter)
            View.Sections.Select(OverviewSection);
        else if (section == PriceSection && !hasLoadedPrices)
            Run(LoadPrices);
        else if (section == OverviewSection)
            Game.Events.Log("VISITED_PLAYER_DETAILS_PAGE");
        // only has an effect if the section that is open now shows the traits
        IntroduceTraits();
    }

    protected override void ShowProfile(PlayerProfileData data)
    {
        View.Show(Player, ClubText, IsOwn, data.Auction.Id > 0);
        View.SellButton.SetEnabled(data.WhyNotSell == "", data.WhyNotSell);
        // only members can see the statistics for each match and the prices of similar players
        View.Sections.SetVisible(MatchSection, IsMember);
        View.Sections.SetVisible(PriceSection, IsMember);
        View.TimeMachineButton.Active = IsOwn && data.CanUseTimeMachine;
        View.Bookmark.Active = IsMember || Game.Manager.IsExperienced;
        View.Bookmark.HasLock = !IsMember;
        Auction.ShowAuction(data);
        Figures.LoadPlayer(data);
    }

    /// <param name="latest">The runs and wickets in the player's latest matches.</param>
    void ShowFigures(PlayerFigures figures, LatestMatches latest)
    {
        string role = Player.GetRole();
        bool isBatting = role != PlayerRole.Bowler;
        bool isBowling = role is PlayerRole.Bowler or PlayerRole.AllRounder;
        View.ShowFigures(figures, isBatting ? latest.Runs : null, isBowling ? latest.Wickets : null);
    }

    async Task LoadPrices()
    {
        var prices = await Request(ApiHelper.GetMarketPrices(Args.Id));
        if (prices == null)
            return;
        hasLoadedPrices = true;
        View.Prices.Show(prices);
    }

    void ShowActions()
    {
        List<PlayerAction> actions = [new("Compare", Icon.ScaleBalance, Palette.Cyan, () => Run(Compare))];
        if (Auction.IsRunning)
            actions.Add(new("Add to compare", Icon.PlaylistPlus, Palette.Cyan, SaveForComparison));
        if (!IsOwn && Profile.Team is { Id: > 0 } club)
            actions.Add(
                new(club.Name, Icon.ShieldHome, Palette.Blue, () => Game.Go(new ToTeam(club.Id, "player_profile")))
            );
        if (IsOwn && Profile.Squad.Count > 1)
            actions.Add(new("Switch player", Icon.AccountGroup, Palette.Blue, ChooseOtherPlayer));
        if (IsOwn && !Auction.IsRunning)
            AddChanges(actions);
        actions.Add(new("About players", Icon.BookOpenVariant, Palette.GoldDeep, OpenManual));
        Show(new PlayerActionsView(Player.GetDisplayName(), actions));
    }

    /// <summary>Adds the actions that change one of the manager's own players, or remove him.</summary>
    void AddChanges(List<PlayerAction> actions)
    {
        if (Profile.CanBeRenamed)
            actions.Add(new("Rename player", Icon.Rename, Palette.Blue, Rename));
        actions.Add(new("Shirt colour", Icon.Palette, Palette.Violet, ChooseColours, IsLocked: !IsMember));
        actions.Add(new("Shirt number", Icon.Numeric, Palette.Orange, ChooseNumber, IsLocked: !IsMember));
        if (Profile.CanChangeRegion)
            actions.Add(new("New home", Icon.MapMarker, Palette.Green, () => Run(ChooseRegion)));
        actions.Add(
            new("Fire player", Icon.ExitRun, Palette.Red, () => Run(FirePlayer), WhyNotExecute: Profile.WhyNotFire)
        );
    }

    void OpenManual() => Game.Go(new ToGameManualCategory(ManualTopic.Players));

    protected override void UpdateBookmark() =>
        View.Bookmark.Icon = IsBookmarked ? Icon.Bookmark : Icon.BookmarkOutline;
}
