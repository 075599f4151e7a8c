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
        View.Searches.Changed += index =>
        {
            searchIndex = index;
            Refresh();
        };
        View.EditButton.Pressed = EditSearch;
        View.AuctionEnded = Debounce(Refresh);
        View.Subtitle = "Saves three searches for you";
        AutoRefresh(Refresh);
    }

    void Refresh()
    {
        int requestedIndex = searchIndex;
        Load(View, ApiHelper.GetTransferGuru(requestedIndex, 0), data =>
        {
            // the manager may have opened another search during the request
            if (requestedIndex == searchIndex)
                ShowResults(data);
        });
    }

    void ShowResults(TransferGuruData data)
    {
        criteria = data.Criteria;
        foreach (var transfer in data.Auctions)
            transfer.EndsAt = RootView.Screen!.Time.Real + transfer.TimeLeft;
        View.Show(criteria, data.Auctions, OpenAuction);
    }

    void OpenAuction(PlayerAuction transfer)
    {
        if (transfer.IsLocked)
            Game.Dialogs.ShowToast(transfer.WhyLocked);
        else
            Game.Go(new ToPlayerAuction(transfer.Player.Id));
    }

    void EditSearch()
    {
        int searchId = criteria.CriteriaId;
        // set when the server has saved the search, just before the filters close. Otherwise what the manager has
        // entered is kept as a draft
        TransferCriteria? savedCriteria = null;
        var filters = Show(new AuctionFiltersView { HasPriceFields = true });
        filters.Region.Active = false;
        AuctionSearch.Edit(
            this,
            filters,
            draftCriteria.GetValueOrDefault(searchId, criteria),
            regions: [],
            traits: [],
            chosen: newCriteria => Run(() => SaveSearch(newCriteria)),
            closed: lastCriteria =>
            {
                if (lastCriteria == savedCriteria)
                    draftCriteria.Remove(searchId);
                else
                    draftCriteria[searchId] = lastCriteria;
            }
        );

        async Task SaveSearch(TransferCriteria newCriteria)
        {
            var response = await Request(ApiHelper.UpdateTransferGuruFilters(searchId, newCriteria));
            if (response == null)
                return;
            savedCriteria = newCriteria;
            filters.ClosePopup();
            // clear the list, so that the players who meet the new criteria are shown from the top
            View.Part.Source = null;
            Refresh();
        }
    }
}
