namespace Vantrel.Game;

/// <summary>Line-ups that are kept for other matches, each as one of several kinds.</summary>
public abstract partial class OrderController<TView>
{
    /// <summary>As what kind the line-up is kept that stands here, or stood here before the game has chosen a better one.</summary>
    string origin = "";

    /// <summary>Whether there are line-ups to be loaded into this one.</summary>
    protected bool CanLoad => Data.ShowLoadFromDefaultOptions && !Data.MatchType.Equals("cup", StringComparison.OrdinalIgnoreCase);

    /// <summary>As what kind the line-up is kept, unless the manager says otherwise: a side for cups doesn't take the usual one's place.</summary>
    protected int OwnKind => Game.Manager.IsMember ? Math.Max(0, KindOfOrigin) : 0;

    /// <summary>Whether it is kept unless the manager says otherwise. Who isn't a member any more would lose his usual side to the one for cups.</summary>
    protected bool KeepsIt => MatchId == -1 || !Data.IsForThisMatchAlone && OwnKind >= KindOfOrigin;

    /// <summary>The number of the kind that the line-up was kept as before; -1: of none.</summary>
    int KindOfOrigin => KindOf(origin);

    int KindOf(string type) => Data.DefaultMatchOrderTypes.FindIndex(kind => kind.Type == type);

    /// <summary>Shows that kind, where the page tells of it before the line-up is saved.</summary>
    protected virtual void ShowKind() { }

    /// <summary>Whether the manager can keep a line-up of this kind: all but the first are for members, which others are told.</summary>
    protected bool AdmitsKind(int kind)
    {
        Game.Events.LogNewUser("LINEUP_CORVY_CLICKED");
        Game.Events.LogPurchase("CORVY_LINEUP_CLICKED");
        if (kind == 0 || Game.Manager.IsMember) return true;
        Game.Dialogs.ShowToast(Refusals.MembersHaveMorePlans);
        return false;
    }

    /// <summary>The line-ups of some kinds; null for a kind that is still free.</summary>
    protected async Task<(string Label, MatchOrder? Order)[]> LoadKept(List<DefaultMatchOrderType> kinds)
    {
        var kept = new List<(string, MatchOrder?)>();
        foreach (var kind in kinds)
        {
            bool isKept = Data.AvailableLoadFromDefaultOptions.Exists(one => one.Type == kind.Type);
            var answer = isKept ? await Request(ApiHelper.GetDefaultMatchOrderAttributes(MatchId, kind.Type)) : null;
            kept.Add((kind.Label, answer?.MatchOrder));
        }
        return [.. kept];
    }

    /// <summary>Whether the line-up is the one that is kept as such.</summary>
    bool IsUsed(string type) => type == Data.DefaultOrderType && IsSaved;

    protected bool Spins(int playerId) => Lineup.PlayerOf(playerId)?.Spins() == true;

    protected async Task ShowKept()
    {
        Game.Events.LogNewUser("LINEUP_LOAD_CLICKED");
        var kinds = Data.AvailableLoadFromDefaultOptions;
        var all = await LoadKept(kinds);
        var kept = all.Index().Where(one => one.Item.Order != null).ToArray();
        if (kept.Length == 0) return;
        var view = Show(new KeptLineupsView());
        view.Show([.. kept.Select(one => (one.Item.Label, one.Item.Order!))], Spins,
            Array.FindIndex(kept, one => IsUsed(kinds[one.Index].Type)));
        view.Chosen = number =>
        {
            view.Leave();
            Run(() => TakeKept(kinds[kept[number].Index].Type));
        };
    }

    async Task TakeKept(string type)
    {
        if (IsUsed(type) || await Request(ApiHelper.GetDefaultMatchOrderAttributes(MatchId, type)) is not { } kept) return;
        Data.DefaultOrderType = kept.DefaultOrderType;
        if (KindOf(kept.DefaultOrderType) != -1) origin = kept.DefaultOrderType;
        Lineup.Take(kept.MatchOrder, kept.SecondBattingMatchOrder);
        ShowKind();
        Show();
    }
}
