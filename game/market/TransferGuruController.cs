namespace Vantrel.Game;

[Page("TransferGuruPage", "Transfer guru", Icon.Binoculars)]
public sealed record ToTransferGuru : Route
{
    protected internal override Route Resolve(GameManager game) =>
        game.Manager.IsGuest || game.Manager.IsMember ? this : new ToMemberFeatures(0, "transfer_guru");
}

public sealed class TransferGuruController : BaseController<TransferGuruView, ToTransferGuru>
{
    /// <summary>The criteria that the manager has chosen but not saved, by the ID of the search.</summary>
    readonly Dictionary<int, TransferCriteria> draftCriteria = [];
    TransferCriteria criteria = new();
    int searchIndex;

    protected override void OnStart()
    {
        View.Searches.Changed += chosen =>
        {
            searchIndex = chosen;
            Refresh();
        };
        View.EditButton.Pressed = EditSearch;
        View.AuctionEnded = Debounce(Refresh);
        View.Subtitle = "Saves three searches for you";
        AutoRefresh(Refresh);
    }

    void Refresh()
    {
        int asked = searchIndex;
        Load(View, ApiHelper.GetTransferGuru(asked, 0), data =>
        {
            if (asked != searchIndex)
                return;
            criteria = data.Criteria;
            foreach (var transfer in data.Auctions)
                transfer.EndsAt = RootView.Screen!.Time.Real + transfer.TimeLeft;
            View.Show(criteria, data.Auctions, transfer =>
            {
                if (transfer.IsLocked)
                    Game.Dialogs.ShowToast(transfer.WhyLocked);
                else
                    Game.Go(new ToPlayerAuction(transfer.Player.Id));
            });
        });
    }

    void EditSearch()
    {
        int changed = criteria.CriteriaId;
        TransferCriteria? saved = null;
        var filters = Show(new AuctionFiltersView { HasPriceFields = true });
        filters.Region.Active = false;
        AuctionSearch.Edit(
            this,
            filters,
            draftCriteria.GetValueOrDefault(changed, criteria),
            regions: [],
            traits: [],
            chosen: criteria =>
                Run(async () =>
                {
                    if (await Request(ApiHelper.UpdateTransferGuruFilters(changed, criteria)) == null)
                        return;
                    saved = criteria;
                    filters.ClosePopup();
                    // clear the list, so that the players who meet the new criteria are shown from the top
                    View.Part.Source = null;
                    Refresh();
                }),
            closed: criteria =>
            {
                if (criteria == saved)
                    draftCriteria.Remove(changed);
                else
                    draftCriteria[changed] = criteria;
            }
        );
    }
}
