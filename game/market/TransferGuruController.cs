namespace Vantrel.Game;

[Page("TransferGuruPage", "Transfer guru", Icon.Binoculars)]
public sealed record ToTransferGuru : Route
{
    protected internal override Route For(GameManager game) =>
        game.Manager.IsGuest || game.Manager.IsMember ? this : new ToMemberFeatures(0, "transfer_guru");
}

public sealed class TransferGuruController : BaseController<TransferGuruView, ToTransferGuru>
{
    /// <summary>The last choices of the manager for each search, by its ID. They may not have been searched for yet.</summary>
    readonly Dictionary<int, FavoriteTransferCriteria> begun = [];
    FavoriteTransferCriteria wanted = new();
    int search;

    protected override void Start()
    {
        View.Searches.Changed += chosen =>
        {
            search = chosen;
            Show();
        };
        View.EditButton.Pressed = Change;
        View.TimeIsUp = Once(Show);
        View.Note = "Remembers three searches for you";
        FollowOwn(Show);
    }

    void Show()
    {
        int asked = search;
        Load(View, ApiHelper.GetTransferGuruInitialData(asked, 0), data =>
        {
            if (asked != search) return;
            wanted = data.FavoriteTransferCriteria;
            foreach (var transfer in data.FavoriteTransfers) transfer.EndsAt = Page.Screen!.Time.Real + transfer.TimeLeft;
            View.Show(wanted, data.FavoriteTransfers, transfer =>
            {
                if (transfer.LockPlayer) Game.Dialogs.ShowToast(transfer.WhyLocked);
                else Game.Go(new ToPlayerAuction(transfer.Player.Id));
            });
        });
    }

    void Change()
    {
        int changed = wanted.CriteriaId;
        FavoriteTransferCriteria? saved = null;
        var filters = Show(new AuctionFiltersView { WritesPrices = true });
        filters.Region.Active = false;
        AuctionSearch.Edit(this, filters, begun.GetValueOrDefault(changed, wanted), regions: [], traits: [], found: criteria => Run(async () =>
        {
            if (await Request(ApiHelper.UpdateTransferGuruFilters(changed, criteria)) == null) return;
            saved = criteria;
            filters.Leave();
            // new criteria make this another list, which is shown from its beginning
            View.Part.Source = null;
            Show();
        }), begun: criteria =>
        {
            if (criteria == saved) begun.Remove(changed);
            else begun[changed] = criteria;
        });
    }
}
