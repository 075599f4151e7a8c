namespace Vantrel.Game;

/// <summary>
/// Loads line-ups that the manager has saved for other matches. One line-up of each kind can be saved, such as the
/// usual side or the cup side.
/// </summary>
public abstract partial class LineupControllerBase<TView>
{
    /// <summary>The index of the usual side, the only kind that every manager can save.</summary>
    protected const int UsualSide = 0;

    /// <summary>
    /// The kind of the saved line-up that was loaded last. Stays the same when the manager loads the eleven that the
    /// game proposes.
    /// </summary>
    string loadedType = "";

    /// <summary>Whether there are saved line-ups to load.</summary>
    protected bool CanLoad =>
        Data.CanLoadDefaultLineups && !Data.MatchType.Equals("cup", StringComparison.OrdinalIgnoreCase);

    /// <summary>
    /// The index of the kind of line-up that is suggested when the line-up is saved for other matches. Suggesting the
    /// kind that was loaded keeps a cup side from replacing the usual side.
    /// </summary>
    protected int ProposedKind => Game.Manager.IsMember ? Math.Max(UsualSide, LoadedKind) : UsualSide;

    /// <summary>
    /// Whether to suggest saving the line-up for other matches too. False for former members who have loaded a cup
    /// side, for example: they can only save a usual side, and the cup side would replace it.
    /// </summary>
    protected bool ProposesKeeping => !HasMatch || !Data.IsForThisMatchAlone && ProposedKind >= LoadedKind;

    /// <summary>
    /// The index of the kind of line-up that was loaded, or -1 if the current line-up isn't a saved one.
    /// </summary>
    int LoadedKind => Data.DefaultLineupTypes.FindIndex(kind => kind.Type == loadedType);

    /// <summary>
    /// Called when a saved line-up has been loaded, so that the page can update the kind of line-up that it suggests
    /// for saving.
    /// </summary>
    protected virtual void OnLineupLoaded() { }

    /// <summary>
    /// Returns whether the manager may save a line-up of this kind. Shows a message if only members may.
    /// </summary>
    protected bool CheckKindAllowed(int kind)
    {
        Game.Events.LogForNewManager("LINEUP_CORVY_CLICKED");
        Game.Events.LogSalesEvent("CORVY_LINEUP_CLICKED");
        if (kind == UsualSide || Game.Manager.IsMember)
            return true;
        Game.Dialogs.ShowToast(Refusals.MembersHaveMorePlans);
        return false;
    }

    /// <summary>Loads the saved line-up of each kind. The order is null if none has been saved.</summary>
    protected async Task<(string Label, MatchOrder? Order)[]> LoadSavedLineups(List<DefaultLineupType> kinds)
    {
        var lineups = new List<(string, MatchOrder?)>();
        foreach (var kind in kinds)
        {
            bool isSaved = Data.LoadableLineupTypes.Exists(savedKind => savedKind.Type == kind.Type);
            var lineup = isSaved ? await Request(ApiHelper.GetDefaultLineup(MatchId, kind.Type)) : null;
            lineups.Add((kind.Label, lineup?.BatFirstOrder));
        }
        return [.. lineups];
    }

    /// <summary>Whether the page shows the saved line-up of this kind, without changes.</summary>
    bool IsInUse(string type) => type == Data.LineupType && IsSaved;

    protected bool IsSpinner(int playerId) => Lineup.FindPlayer(playerId)?.IsSpinner() == true;

    protected async Task OpenSavedLineups()
    {
        Game.Events.LogForNewManager("LINEUP_LOAD_CLICKED");
        var kinds = Data.LoadableLineupTypes;
        var savedLineups = await LoadSavedLineups(kinds);
        var types = new List<string>();
        var lineups = new List<(string Label, MatchOrder Order)>();
        foreach (var (kind, (label, order)) in kinds.Zip(savedLineups))
        {
            if (order == null)
                continue;
            types.Add(kind.Type);
            lineups.Add((label, order));
        }
        if (lineups.Count == 0)
            return;

        var popup = Show(new SavedLineupsView());
        popup.Show(lineups, IsSpinner, types.FindIndex(IsInUse));
        popup.LineupChosen = index =>
        {
            popup.ClosePopup();
            Run(() => UseSavedLineup(types[index]));
        };
    }

    async Task UseSavedLineup(string type)
    {
        if (IsInUse(type))
            return;
        if (await Request(ApiHelper.GetDefaultLineup(MatchId, type)) is not { } lineup)
            return;
        Data.LineupType = lineup.LineupType;
        if (Data.DefaultLineupTypes.Exists(kind => kind.Type == lineup.LineupType))
            loadedType = lineup.LineupType;
        Lineup.SetOrders(lineup.BatFirstOrder, lineup.BowlFirstOrder);
        OnLineupLoaded();
        Show();
    }
}
