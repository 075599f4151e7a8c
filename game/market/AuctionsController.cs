namespace Vantrel.Game;

[Page(PageNames.Auctions, "Auctions", Icon.Gavel, Feature = Feature.Auction, Tab = Tab.Shop)]
[InMenu(MenuPart.Market, 1, "PLAYERS_AUCTION_CLICKED")]
public sealed record ToAuctions : Route;

public sealed class AuctionsController : BaseController<AuctionsView, ToAuctions>
{
    const double BetweenLooks = .2;

    static readonly string[] roles = ["", "BATTING", "BOWLING", "WICKET_KEEPING"];

    readonly List<Transfer> transfers = [];
    List<RegionData> regions = [];
    List<SkillCharacteristics> traits = [];
    int role;
    SquadPopup? squad;

    /// <summary>The criteria of the current search. Null until the server has sent those that the manager used last.</summary>
    FavoriteTransferCriteria? wanted;

    /// <summary>Criteria that the manager has begun to choose, without searching for them. Null if there are none.</summary>
    FavoriteTransferCriteria? begun;

    TrackerDesk Tracker => field ??= new(this);
    bool IsMember => Game.Manager.IsMember;
    bool FirstHelps => transfers is [{ WouldPlay: true }, ..];
    Craft? Judged => role == 0 ? null : (Craft)(role - 1);

    /// <summary>Nothing may interrupt the manager while an auction in which they have bid is about to end.</summary>
    public override Attention Attention => transfers.Exists(transfer => (transfer.CurrentUserIsWinning || transfer.IsOutbid)
        && transfer.EndsAt - Game.Screen!.Time.Real is > 0 and < AuctionDesk.LastMoments) ? Attention.All : base.Attention;

    protected override void Start()
    {
        Game.Events.Log("VISITED_AUCTIONS_PAGE");
        View.Roles.Changed += chosen =>
        {
            role = chosen;
            if (role > 0) Game.Events.Log("auction player_type_tab_clicked");
            Show();
        };
        View.FilterButton.Pressed = ChooseFilters;
        View.TrackerButton.Pressed = Tracker.Open;
        View.SquadButton.Pressed = () => Run(FillSquad);
        View.MoreButton.Pressed = () => Run(ShowMore);
        View.TimeIsUp = Once(ShownAgain);
        Show();
        Follow(Rooms.OfManager(Game.Manager.UserId), () =>
        {
            // somebody may have outbid the manager, which can also give an auction more time
            if (transfers.Exists(transfer => transfer.ConcernsHim))
            {
                // the server's criteria are used: two machines that each sent their own would notify each other forever
                wanted = null;
                ShownAgain();
            }
            return Tracker.Look();
        });
    }

    protected override void ShownAgain()
    {
        Show(seen: transfers.Count);
        // the manager may have sold or fired a player meanwhile
        if (squad is { Destroyed: false }) Run(FillSquad);
    }

    /// <param name="isFirst">Whether this is one of the players with whom a new manager learns the market.</param>
    void Open(Transfer transfer, bool isFirst)
    {
        if (View.Tip.Active && transfer == transfers[0]) Game.Events.Log("AUCTION_RECOMMENDED_PLAYER_CLICKED");
        if (transfer.LockPlayer)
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

    Address<AuctionListPage> AddressFrom(int offset) => ApiHelper.AuctionCenter(wanted, offset, 1, roles[role], "ends_at", 0);

    /// <param name="seen">The length of the list to which the manager comes back, or 0 for a new list.</param>
    void Show(int seen = 0) => Load(View, AddressFrom(0), page =>
    {
        (View.OnlyList, View.Chosen) = (page.IsFakeAuction, transfer => Open(transfer, page.IsFakeAuction));
        (View.TrackerButton.Icon, View.LookButton.Active) = (IsMember ? Icon.Radar : Icon.Lock, Game.Manager.IsExperienced);
        (regions, traits, wanted) =
            (page.Regions, page.HidePlayerTraitsFilter ? [] : page.PlayerCharacteristicsOptions, page.IsFakeAuction ? null : page.TransferFilterCriteria);
        // so that the next request with these criteria counts as a refresh of the same list
        View.Part.Source = AddressFrom(0);
        View.Helping = page.Helping;
        transfers.Clear();
        Add(page.Transfers, page.HasMorePlayers, page.IsRecommendedTransferAvailable);
        if (seen == 0) View.ToStart();
        if (page.IsFakeAuction) Run(ShowFirst);
        else if (FirstHelps && !Game.Told.Has(MarketLessons.FirstAuction.Told)) Run(PointAtFirst);
    }, complete: async page =>
    {
        while (page.HasMorePlayers && page.Transfers.Count < seen && await Request(AddressFrom(page.Transfers.Count), quiet: true) is { } more)
        {
            page.Transfers.AddRange(more.Transfers);
            page.HasMorePlayers = more.HasMorePlayers;
        }
    });

    async Task ShowMore()
    {
        // the offset must not include auctions that have ended, because the server doesn't count them
        transfers.RemoveAll(transfer => transfer.ShowTimer && transfer.EndsAt < Page.Screen!.Time.Real);
        var asked = AddressFrom(transfers.Count);
        // the manager may have changed the search meanwhile
        if (await Request(asked) is { } more && asked.Equals(AddressFrom(transfers.Count))) Add(more.Transfers, more.HasMorePlayers, View.HasTip);
    }

    /// <param name="hasTip">Whether the first player is recommended by the assistant.</param>
    void Add(List<Transfer> found, bool hasMore, bool hasTip)
    {
        foreach (var transfer in found) transfer.EndsAt = Page.Screen!.Time.Real + transfer.TimeLeft;
        // players can have moved up in the server's list meanwhile, and be in this one already
        transfers.AddRange(found.ExceptBy(transfers.Select(transfer => transfer.Id), transfer => transfer.Id));
        View.Wanted = wanted;
        View.Show([.. transfers], Judged, hasTip);
        View.MoreButton.Active = hasMore;
    }

    /// <summary>Waits until the player at this position of the list is visible, and returns his row.</summary>
    async Task<Node> Row(int number)
    {
        while (true)
        {
            await RealSeconds(BetweenLooks);
            if (View[number] is { } row) return row;
        }
    }

    /// <summary>Points at the first player, until his row shows another one because the manager has scrolled or changed the search.</summary>
    async Task PointAtFirst()
    {
        var row = await Row(0);
        if (!Game.Assistant.Point(MarketLessons.FirstAuction, row)) return;
        while (View.Shown && FirstHelps && Game.Assistant.IsPointing && View[0] == row) await RealSeconds(BetweenLooks);
        if (View.Shown) Game.Assistant.StopPointing();
    }

    /// <summary>Guides a new manager to their first purchase.</summary>
    async Task ShowFirst()
    {
        const string Visited = "auction_list_page_visited";
        Game.Events.LogNewUser("SANDBOX_AUCTION_VISITED");
        if (IsFirstTime(Visited)) ReportTaught(Visited);
        Teach(MarketLessons.PlayerToBuy, await Row(1));
    }

    void ChooseFilters()
    {
        if (wanted == null) return;
        Game.Events.Log("auction advanced_filters_clicked");
        var filters = Show(new AuctionFiltersView());
        // only members can filter by home region and by traits
        (filters.Region.Enabled, filters.Region.HasLock) = (IsMember, !IsMember);
        if (!IsMember) filters.Region.Denied = filters.Traits.Refused = () =>
        {
            Game.Events.LogNewUser($"ERROR_TOAST: {Refusals.OnlyForMembers}");
            Game.Dialogs.ShowToast(Refusals.OnlyForMembers);
        };
        FavoriteTransferCriteria? asked = null;
        AuctionSearch.Edit(this, filters, begun ?? wanted, regions, traits, found: criteria =>
        {
            wanted = asked = criteria;
            filters.Leave();
            Show();
        }, criteria => begun = criteria != asked && criteria.InUse ? criteria : null);
    }

    async Task FillSquad()
    {
        if (await Request(ApiHelper.AuctionMySquad()) is not { } now) return;
        if (squad is not { Destroyed: false }) squad = Show(new SquadPopup("Your squad"));
        // grouped by role, so that the manager sees what the squad lacks
        squad.Show(now.PlayersData.ByCraft(), player => Show(new PlayerPopup(player) { Leads = true }));
    }
}
