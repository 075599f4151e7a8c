namespace Vantrel.Game;

/// <summary>
/// The classic player page. It shows the profile, statistics and auction together, and has all actions in one menu.
/// </summary>
[Classic]
public sealed class ClassicPlayerController : ProfileControllerBase<ClassicPlayerView>
{
    const int Overview = 0;
    const int Matches = 3;
    const int Prices = 4;

    bool hasLoadedPrices;

    AuctionHandler Auction => field ??= new(this, View, _ => Refresh());

    PlayerFiguresLoader Figures =>
        field ??= new(
            this,
            View.Matches,
            (figures, latest) =>
            {
                string role = Player.GetRole();
                View.ShowFigures(
                    figures,
                    role == PlayerRole.Bowler ? null : latest.Runs,
                    role is PlayerRole.Bowler or PlayerRole.AllRounder ? latest.Wickets : null
                );
            },
            View.Season,
            View.MatchSeason
        );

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
        if (!Args.ComingFromAuctionListPage && IsFirstTime("first_visit_to_player_details"))
            Game.Events.LogPurchase("PLAYER_DETAILS_SEEN");
        EnterSection(Overview);
        // the player may be put on sale while the page is open
        SubscribeToMessages(Rooms.OfAuction(Args.Id), () =>
        {
            if (!Auction.IsRunning)
                Refresh();
        });
    }

    /// <summary>
    /// Enters a section. If it is for members only and the manager's membership has ended since the page was opened,
    /// offers membership and returns to the overview.
    /// </summary>
    void EnterSection(int section)
    {
        if (
            section is Matches && !CheckMembership("CORVY_PLAYER_PERFORMANCE_CLICKED", 0, "Player_performance")
            || section is Prices && !CheckMembership("CORVY_MARKET_PRICE_CLICKED", 0, "player_market")
        )
            View.Sections.Select(Overview);
        else if (section is Prices && !hasLoadedPrices)
            Run(LoadPrices);
        else if (section is Overview)
            Game.Events.Log("VISITED_PLAYER_DETAILS_PAGE");
        IntroduceTraits();
    }

    protected override void ShowProfile(PlayerProfileData data)
    {
        View.Show(Player, ClubText, IsOwn, data.Auction.Id > 0);
        View.SellButton.SetEnabled(data.WhyNotSell == "", data.WhyNotSell);
        // only members can see the statistics for each match and the prices of similar players
        foreach (int section in new[] { Matches, Prices })
            View.Sections.SetVisible(section, IsMember);
        View.TimeMachineButton.Active = IsOwn && data.CanUseTimeMachine;
        View.Bookmark.Active = IsMember || Game.Manager.IsExperienced;
        View.Bookmark.HasLock = !IsMember;
        Auction.ShowAuction(data);
        Figures.LoadPlayer(data);
    }

    async Task LoadPrices()
    {
        if (await Request(ApiHelper.GetMarketPrices(Args.Id)) is not { } prices)
            return;
        hasLoadedPrices = true;
        View.Prices.Show(prices);
    }

    void ShowActions()
    {
        List<PlayerAction> all = [new("Compare", Icon.ScaleBalance, Palette.Cyan, () => Run(Compare))];
        if (Auction.IsRunning)
            all.Add(new("Add to compare", Icon.PlaylistPlus, Palette.Cyan, SaveForComparison));
        if (!IsOwn && Profile.Team is { Id: > 0 } club)
            all.Add(
                new(club.Name, Icon.ShieldHome, Palette.Blue, () => Game.Go(new ToTeam(club.Id, "player_profile")))
            );
        if (IsOwn && Profile.Squad.Count > 1)
            all.Add(new("Switch player", Icon.AccountGroup, Palette.Blue, ChooseOtherPlayer));
        if (IsOwn && !Auction.IsRunning)
        {
            if (Profile.CanBeRenamed)
                all.Add(new("Rename player", Icon.Rename, Palette.Blue, Rename));
            all.Add(new("Shirt colour", Icon.Palette, Palette.Violet, ChooseColours, IsLocked: !IsMember));
            all.Add(new("Shirt number", Icon.Numeric, Palette.Orange, ChooseNumber, IsLocked: !IsMember));
            if (Profile.CanChangeRegion)
                all.Add(new("New home", Icon.MapMarker, Palette.Green, () => Run(ChooseRegion)));
            all.Add(
                new("Fire player", Icon.ExitRun, Palette.Red, () => Run(FirePlayer), WhyNotExecute: Profile.WhyNotFire)
            );
        }
        all.Add(
            new("About players", Icon.BookOpenVariant, Palette.GoldDeep, () =>
                Game.Go(new ToGameManualCategory(ManualTopic.Players))
            )
        );
        Show(new PlayerActionsView(Player.GetDisplayName(), all));
    }

    protected override void UpdateBookmark() =>
        View.Bookmark.Icon = IsBookmarked ? Icon.Bookmark : Icon.BookmarkOutline;
}
