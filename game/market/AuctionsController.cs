namespace Vantrel.Game;

[Page(PageNames.Auctions, "Auctions", Icon.Gavel, Feature = Feature.Auction, Tab = Tab.Shop)]
[InMenu(MenuSection.Market, 1, "PLAYERS_AUCTION_CLICKED")]
public sealed record ToAuctions : Route;

public sealed class AuctionsController : BaseController<AuctionsView, ToAuctions>
{
    const double CheckInterval = .2;

    /// <summary>The tab that shows the players of all roles.</summary>
    const int AllRoles = 0;

    /// <summary>The server's name for the role of each tab.</summary>
    static readonly string[] roleKeys = ["", "BATTING", "BOWLING", "WICKET_KEEPING"];

    readonly List<PlayerAuction> transfers = [];
    List<RegionData> regions = [];
    List<PlayerTrait> traits = [];
    int roleTab = AllRoles;
    PlayerListPopup? squadPopup;

    /// <summary>
    /// The criteria of the current search. Null until the server has sent the criteria that the manager used last.
    /// </summary>
    TransferCriteria? searchCriteria;

    /// <summary>Criteria that the manager has chosen, but hasn't searched with yet. Null if there are none.</summary>
    TransferCriteria? draftCriteria;

    AuctionTrackerHandler Tracker => field ??= new(this);
    bool IsMember => Game.Manager.IsMember;
    bool IsFirstUseful => transfers is [{ WouldPlay: true }, ..];
    Discipline? SelectedRole => roleTab == AllRoles ? null : (Discipline)(roleTab - 1);

    /// <summary>Nothing may interrupt the manager while an auction in which they have bid is about to end.</summary>
    public override Attention Attention => transfers.Exists(HasBidThatEndsSoon) ? Attention.All : base.Attention;

    bool HasBidThatEndsSoon(PlayerAuction transfer)
    {
        bool hasBid = transfer.IsManagerLeading || transfer.IsOutbid;
        return hasBid && transfer.EndsAt - Game.Screen!.Time.Real is > 0 and < AuctionHandler.FinalSeconds;
    }

    protected override void OnStart()
    {
        Game.Events.Log("VISITED_AUCTIONS_PAGE");
        View.Roles.Changed += tab =>
        {
            roleTab = tab;
            if (tab != AllRoles)
                Game.Events.Log("auction player_type_tab_clicked");
            LoadList();
        };
        View.FilterButton.Pressed = ChooseFilters;
        View.TrackerButton.Pressed = Tracker.OpenView;
        View.SquadButton.Pressed = () => Run(ShowSquad);
        View.MoreButton.Pressed = () => Run(LoadMore);
        View.AuctionEnded = Debounce(OnResumed);
        LoadList();
        Subscribe(Rooms.OfManager(Game.Manager.UserId), RefreshOwnAuctions);
    }

    /// <summary>
    /// Refreshes the auctions that concern the manager, because somebody may have placed a bid, which can also extend
    /// the auction.
    /// </summary>
    Task RefreshOwnAuctions()
    {
        if (transfers.Exists(transfer => transfer.InvolvesManager))
        {
            // use the criteria stored on the server instead of sending this device's: two devices with different
            // criteria would make each other reload forever
            searchCriteria = null;
            OnResumed();
        }
        return Tracker.Refresh();
    }

    protected override void OnResumed()
    {
        LoadList(loadedCount: transfers.Count);
        // the manager may have sold or fired a player on another page
        if (squadPopup is { IsDestroyed: false })
            Run(ShowSquad);
    }

    /// <param name="isFirst">Whether this is one of the tutorial auctions that only a new manager sees.</param>
    void OpenAuction(PlayerAuction transfer, bool isFirst)
    {
        if (View.TipPanel.Active && transfer == transfers[0])
            Game.Events.Log("AUCTION_RECOMMENDED_PLAYER_CLICKED");
        if (transfer.IsLocked)
        {
            Game.Events.Log("ERROR TOAST: AUCTION_MRP_RESTRICTION");
            Game.Dialogs.ShowToast(transfer.WhyLocked);
        }
        else
        {
            Game.Events.Log("auction player_page_clicked");
            Game.Go(new ToPlayerAuction(transfer.Player.Id, isFirst));
        }
    }

    ApiRequest<AuctionListPage> CreateListRequest(int offset) =>
        ApiHelper.GetAuctions(
            searchCriteria,
            offset,
            showFilterOptions: 1,
            classification: roleKeys[roleTab],
            sortSkill: "ends_at",
            sortByDesc: 0
        );

    /// <param name="loadedCount">The number of auctions that the manager had already loaded, or 0 to start a new
    /// list.</param>
    void LoadList(int loadedCount = 0) =>
        Load(
            View,
            CreateListRequest(offset: 0),
            page =>
            {
                ShowList(page);
                if (loadedCount == 0)
                    View.ScrollToStart();
                if (page.IsFirstAuction)
                    Run(TeachBuying);
                else if (IsFirstUseful && !Game.SeenHints.Has(MarketLessons.FirstAuction.Key))
                    Run(PointAtFirst);
            },
            complete: page => LoadRest(page, loadedCount)
        );

    /// <summary>Adds more auctions to the first ones, until there are as many as before.</summary>
    async Task LoadRest(AuctionListPage page, int loadedCount)
    {
        while (page.HasMorePlayers && page.Auctions.Count < loadedCount)
        {
            var nextPage = await Request(CreateListRequest(page.Auctions.Count), quiet: true);
            if (nextPage == null)
                return;
            page.Auctions.AddRange(nextPage.Auctions);
            page.HasMorePlayers = nextPage.HasMorePlayers;
        }
    }

    void ShowList(AuctionListPage page)
    {
        View.ShowsOnlyList = page.IsFirstAuction;
        View.PlayerPressed = transfer => OpenAuction(transfer, page.IsFirstAuction);
        View.TrackerButton.Icon = IsMember ? Icon.Radar : Icon.Lock;
        View.LookButton.Active = Game.Manager.IsExperienced;
        regions = page.Regions;
        traits = page.HidePlayerTraitsFilter ? [] : page.TraitOptions;
        searchCriteria = page.IsFirstAuction ? null : page.Criteria;
        // store the request that the list came from, so that repeating it counts as a refresh
        View.Part.Source = CreateListRequest(offset: 0);
        View.HelpingText = page.HelpfulPlayersText;
        transfers.Clear();
        AddTransfers(page.Auctions, page.HasMorePlayers, page.IsFirstRecommended);
    }

    async Task LoadMore()
    {
        // the offset must not include auctions that have ended, because the server doesn't count them
        transfers.RemoveAll(transfer => transfer.HasDeadline && transfer.EndsAt < RootView.Screen!.Time.Real);
        var request = CreateListRequest(transfers.Count);
        var nextPage = await Request(request);
        // the manager may have changed the search during the request
        bool isCurrent = request.Equals(CreateListRequest(transfers.Count));
        if (nextPage != null && isCurrent)
            AddTransfers(nextPage.Auctions, nextPage.HasMorePlayers, View.HasTip);
    }

    /// <param name="hasTip">Whether the first player is recommended by the assistant.</param>
    void AddTransfers(List<PlayerAuction> newTransfers, bool hasMore, bool hasTip)
    {
        foreach (var transfer in newTransfers)
            transfer.EndsAt = RootView.Screen!.Time.Real + transfer.TimeLeft;
        // the server's list may have changed since the last request, so that some of these players are already shown
        var shownIds = transfers.Select(transfer => transfer.Id);
        transfers.AddRange(newTransfers.ExceptBy(shownIds, transfer => transfer.Id));
        View.Criteria = searchCriteria;
        View.Show([.. transfers], SelectedRole, hasTip);
        View.MoreButton.Active = hasMore;
    }

    /// <summary>Waits until the player at this position in the list is visible, and returns his row.</summary>
    async Task<Node> WaitForRow(int index)
    {
        while (true)
        {
            await RealSeconds(CheckInterval);
            if (View[index] is { } row)
                return row;
        }
    }

    /// <summary>Points at the first player's row until the manager scrolls or changes the search.</summary>
    async Task PointAtFirst()
    {
        var row = await WaitForRow(0);
        bool isShown = Game.Assistant.ShowGesture(MarketLessons.FirstAuction, row);
        if (!isShown)
            return;
        while (IsStillFirst() && Game.Assistant.IsPointing)
            await RealSeconds(CheckInterval);
        if (View.IsVisible)
            Game.Assistant.StopPointing();

        bool IsStillFirst() => View.IsVisible && IsFirstUseful && View[0] == row;
    }

    /// <summary>Guides a new manager to their first purchase.</summary>
    async Task TeachBuying()
    {
        const string VisitedKey = "auction_list_page_visited";
        Game.Events.LogForNewManager("SANDBOX_AUCTION_VISITED");
        if (TryMarkAsSeen(VisitedKey))
            ReportLessonSeen(VisitedKey);
        var secondRow = await WaitForRow(1);
        Teach(MarketLessons.PlayerToBuy, secondRow);
    }

    void ChooseFilters()
    {
        if (searchCriteria == null)
            return;
        Game.Events.Log("auction advanced_filters_clicked");
        var filters = Show(new AuctionFiltersView());
        // only members can filter by home region and by traits
        filters.Region.Enabled = IsMember;
        filters.Region.HasLock = !IsMember;
        if (!IsMember)
        {
            filters.Region.DisabledPressed = RefuseFilter;
            filters.Traits.LockedPressed = RefuseFilter;
        }
        // set if the manager starts the search, which also closes the filters. Otherwise what they have entered is kept
        // as a draft
        TransferCriteria? appliedCriteria = null;
        AuctionSearch.Edit(
            this,
            filters,
            draftCriteria ?? searchCriteria,
            regions,
            traits,
            chosen: criteria =>
            {
                appliedCriteria = criteria;
                searchCriteria = criteria;
                filters.ClosePopup();
                LoadList();
            },
            closed: criteria =>
            {
                bool isDraft = criteria != appliedCriteria && criteria.IsInUse;
                draftCriteria = isDraft ? criteria : null;
            }
        );
    }

    void RefuseFilter()
    {
        Game.Events.LogForNewManager($"ERROR_TOAST: {Refusals.OnlyForMembers}");
        Game.Dialogs.ShowToast(Refusals.OnlyForMembers);
    }

    async Task ShowSquad()
    {
        if (await Request(ApiHelper.GetSquadToCompare()) is not { } squad)
            return;
        if (squadPopup is not { IsDestroyed: false })
            squadPopup = Show(new PlayerListPopup("Your squad"));
        // group the players by role, so that the manager sees what the squad lacks
        squadPopup.Show(squad.Players.OrderByDiscipline(), player =>
            Show(new PlayerPopup(player) { HasPageButton = true })
        );
    }
}
