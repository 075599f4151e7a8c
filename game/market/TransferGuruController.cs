namespace Vantrel.Game;

[Page("TransferGuruPage", "Transfer guru", Icon.Binoculars)]
public sealed record ToTransferGuru : Way
{
    protected internal override Way For(GameManager game) =>
        game.Manager.IsGuest || game.Manager.IsMember ? this : new ToMemberFeatures(0, "transfer_guru");
}

public sealed class TransferGuruController : BaseController<TransferGuruView, ToTransferGuru>
{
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
        View.RunsOut = Show;
        View.Note = "Remembers three searches for you";
        Show();
    }

    protected override void ShownAgain() => Show();

    void Show()
    {
        int asked = search;
        Load(View, ApiHelper.GetTransferGuruInitialData(asked, 0), data =>
        {
            if (asked != search) return;
            wanted = data.FavoriteTransferCriteria;
            foreach (var transfer in data.FavoriteTransfers) transfer.EndsAt = Page.Screen!.Time.Real + transfer.TimeLeft;
            View.Show(new AuctionSearch(wanted).Wishes, data.FavoriteTransfers, transfer =>
            {
                if (transfer.LockPlayer) Game.Dialogs.ShowToast(transfer.CannotBidMsg);
                else Game.Go(new ToPlayerAuction(transfer.Player.Id));
            });
        });
    }

    void Change()
    {
        int changed = wanted.CriteriaId;
        var filters = Show(new AuctionFiltersView { WritesPrices = true });
        var opened = new AuctionSearch(wanted);
        var edited = opened;
        filters.Region.Active = false;
        edited.Fill(filters, [], []);
        filters.ResetButton.Pressed = () => (edited = new(new())).Fill(filters, [], []);
        filters.ShowButton.Pressed = () =>
        {
            edited.Read(filters, []);
            Run(async () =>
            {
                if (await Request(ApiHelper.UpdateTransferGuruFilters(changed, edited.Criteria)) == null) return;
                filters.Leave();
                // other players are another list, which he reads from its start
                View.Part.Source = null;
                Show();
            });
        };
        Run(async () =>
        {
            await filters.Left();
            if (edited != opened) return;
            // what he has begun to choose is still there when he goes on with it
            edited.Read(filters, []);
            wanted = edited.Criteria;
        });
    }
}
