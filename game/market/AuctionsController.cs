namespace Vantrel.Game;

public sealed class AuctionsController : BaseController<AuctionsView, ToAuctions>
{
    static readonly string[] roles = ["", "BATTING", "BOWLING", "WICKET_KEEPING"];

    readonly List<Transfer> transfers = [];
    AuctionSearch search = new();
    List<RegionData> regions = [];
    IReadOnlyList<Player>? squad;
    int role;

    bool IsMember => Game.CurrentUserData is { IsCorvalant: true };
    Craft? Judged => role == 0 ? null : (Craft)(role - 1);

    protected override void Start()
    {
        if (Game.CurrentUserData is { ManagerLevel: > 2 }) Game.Events.LogNewUser("VISITED_AUCTIONS_PAGE");
        View.Chosen = transfer => Game.Go(new ToPlayerAuction(transfer.Player.Id));
        View.Roles.Changed += chosen =>
        {
            role = chosen;
            Show();
        };
        View.FilterButton.Pressed = ChooseFilters;
        View.TrackerButton.Pressed = Track;
        View.SquadButton.Pressed = () => Run(ShowSquad);
        View.MoreButton.Pressed = () => Run(ShowMore);
        Show();
    }

    protected override void ShownAgain() => Show();

    Address AddressFrom(int offset) => ApiHelper.AuctionCenter(search.IsOn ? search.Criteria : null, offset, 1, roles[role], "ends_at", 0);

    void Show() => Load<AuctionListPage>(View, AddressFrom(0), page =>
    {
        regions = page.Regions;
        transfers.Clear();
        Add(page.Transfers, page.HasMorePlayers);
    });

    async Task ShowMore()
    {
        if (await Request<MoreAuctionListData>(AddressFrom(transfers.Count)) is { } more) Add(more.Transfers, more.HasMorePlayers);
    }

    void Add(List<Transfer> found, bool hasMore)
    {
        transfers.AddRange(found);
        View.Show([.. transfers], Judged, recommended: false);
        View.MoreButton.Active = hasMore;
        View.Filtered = search.IsOn;
    }

    void ChooseFilters()
    {
        var filters = Show(new AuctionFiltersView());
        search.Fill(filters, regions);
        filters.ResetButton.Pressed = () => (search = new()).Fill(filters, regions);
        filters.ShowButton.Pressed = () =>
        {
            search.Read(filters, regions);
            filters.Leave();
            Show();
        };
    }

    void Track()
    {
        if (!IsMember)
        {
            Game.Events.LogPurchase("CORVY_AUCTION_TRACKER_CLICKED");
            Game.Go(new ToMemberFeatures(3, "Auction_Tracker"));
            return;
        }
        Run(async () =>
        {
            if (await Request<AuctionTrackerData>(ApiHelper.AuctionTracker()) is not { } data) return;
            var tracker = Show(new AuctionTrackerView());
            tracker.Show(data, (int)Game.Clock.GetUtcNow().ToUnixTimeSeconds(), player =>
            {
                tracker.Leave();
                Game.Go(new ToPlayerAuction(player.Id));
            });
        });
    }

    async Task ShowSquad()
    {
        squad ??= (await Request<AuctionMySquadList>(ApiHelper.AuctionMySquad()))?.PlayersData;
        if (squad == null) return;
        Show(new SquadPopup("Your squad")).Show(squad, player => Show(new PlayerPopup(player)));
    }
}
