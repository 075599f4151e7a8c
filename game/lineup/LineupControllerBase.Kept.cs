namespace Vantrel.Game;

/// <summary>Loads line-ups that the manager has kept for other matches. There are several kinds, with one line-up for each.</summary>
public abstract partial class LineupControllerBase<TView>
{
    /// <summary>The kind of the kept line-up that was loaded last. Stays the same when the manager then loads the game's own proposal.</summary>
    string loadedType = "";

    /// <summary>Whether there are kept line-ups to load.</summary>
    protected bool CanLoad => Data.ShowLoadFromDefaultOptions && !Data.MatchType.Equals("cup", StringComparison.OrdinalIgnoreCase);

    /// <summary>
    /// The index of the kind that is proposed for keeping the line-up. It is the kind that the line-up came from, so that a side for cups
    /// doesn't replace the usual one.
    /// </summary>
    protected int ProposedKind => Game.Manager.IsMember ? Math.Max(0, LoadedKind) : 0;

    /// <summary>
    /// Whether the proposal is to keep the line-up for other matches. It isn't if a manager whose membership has ended would replace their
    /// usual side with the one for cups.
    /// </summary>
    protected bool ProposesKeeping => MatchId == -1 || !Data.IsForThisMatchAlone && ProposedKind >= LoadedKind;

    /// <summary>The index of the kind that the line-up came from, or -1 if it came from none.</summary>
    int LoadedKind => KindOf(loadedType);

    int KindOf(string type) => Data.DefaultMatchOrderTypes.FindIndex(kind => kind.Type == type);

    /// <summary>Called when a kept line-up has been loaded, for pages that show the proposed kind before saving.</summary>
    protected virtual void OnLineupLoaded() { }

    /// <summary>Returns whether the manager may keep a line-up of this kind. All but the first are for members, which other managers are told.</summary>
    protected bool CheckKindAllowed(int kind)
    {
        Game.Events.LogNewUser("LINEUP_CORVY_CLICKED");
        Game.Events.LogPurchase("CORVY_LINEUP_CLICKED");
        if (kind == 0 || Game.Manager.IsMember) return true;
        Game.Dialogs.ShowToast(Refusals.MembersHaveMorePlans);
        return false;
    }

    /// <summary>Loads the line-ups that are kept for some kinds. The order is null if none is kept for a kind.</summary>
    protected async Task<(string Label, MatchOrder? Order)[]> LoadSavedLineups(List<DefaultMatchOrderType> kinds)
    {
        var kept = new List<(string, MatchOrder?)>();
        foreach (var kind in kinds)
        {
            bool isKept = Data.AvailableLoadFromDefaultOptions.Exists(one => one.Type == kind.Type);
            var answer = isKept ? await Request(ApiHelper.GetDefaultLineup(MatchId, kind.Type)) : null;
            kept.Add((kind.Label, answer?.MatchOrder));
        }
        return [.. kept];
    }

    /// <summary>Whether the line-up on the page is the one that is kept for this kind, without changes.</summary>
    bool IsInUse(string type) => type == Data.DefaultOrderType && IsSaved;

    protected bool IsSpinner(int playerId) => Lineup.FindPlayer(playerId)?.IsSpinner() == true;

    protected async Task OpenSavedLineups()
    {
        Game.Events.LogNewUser("LINEUP_LOAD_CLICKED");
        var kinds = Data.AvailableLoadFromDefaultOptions;
        var all = await LoadSavedLineups(kinds);
        var kept = all.Index().Where(one => one.Item.Order != null).ToArray();
        if (kept.Length == 0) return;
        var view = Show(new SavedLineupsView());
        view.Show([.. kept.Select(one => (one.Item.Label, one.Item.Order!))], IsSpinner,
            Array.FindIndex(kept, one => IsInUse(kinds[one.Index].Type)));
        view.LineupChosen = number =>
        {
            view.ClosePopup();
            Run(() => UseSavedLineup(kinds[kept[number].Index].Type));
        };
    }

    async Task UseSavedLineup(string type)
    {
        if (IsInUse(type) || await Request(ApiHelper.GetDefaultLineup(MatchId, type)) is not { } kept) return;
        Data.DefaultOrderType = kept.DefaultOrderType;
        if (KindOf(kept.DefaultOrderType) != -1) loadedType = kept.DefaultOrderType;
        Lineup.SetOrders(kept.MatchOrder, kept.SecondBattingMatchOrder);
        OnLineupLoaded();
        Show();
    }
}
