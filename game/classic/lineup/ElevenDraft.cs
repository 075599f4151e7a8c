namespace Vantrel.Game;

/// <summary>The eleven while the manager selects it in a table. Methods return null, or a message that says why a change isn't allowed.</summary>
/// <param name="order">The order to start from. It isn't modified.</param>
/// <param name="bowls">Whether a player bowls in either of the two plans. Bowlers can't keep wicket.</param>
sealed class ElevenDraft(MatchOrder order, IEnumerable<Player> squad, Func<Player, bool> bowls)
{
    readonly List<int> chosen = [.. order.BattingOrder];

    /// <summary>The captain and the keeper named by the manager, who get their roles back when they return to the eleven.</summary>
    int leader = order.CaptainId, keeper = order.WicketKeeperId;

    public IReadOnlyList<int> Chosen => chosen;

    public int CaptainId { get; private set; } = order.CaptainId;
    public int KeeperId { get; private set; } = order.WicketKeeperId;

    /// <summary>The squad in the order shown. Among players equally suited as captain or keeper, the first is chosen.</summary>
    public IReadOnlyList<Player> Squad { get; set; } = [.. PlayerSort.BattingStars.Order(squad, down: true)];

    IEnumerable<Player> Side => Squad.Where(player => chosen.Contains(player.Id));

    /// <summary>What is missing, or null if the eleven is complete.</summary>
    public string? Problem =>
        chosen.Count < LineupRules.Eleven ? $"Please add {Quantity.Of(LineupRules.Eleven - chosen.Count, "more player")} to continue."
        : !chosen.Contains(CaptainId) ? LineupRules.NeedsCaptain
        : !chosen.Contains(KeeperId) ? LineupRules.NeedsKeeper : null;

    /// <summary>Adds or removes a player. If the captain or the keeper is removed, the best of the others takes over until he returns.</summary>
    public string? Toggle(Player player)
    {
        if (chosen.Remove(player.Id))
        {
            if (CaptainId == player.Id) CaptainId = LineupRules.Captain(Side);
            if (KeeperId == player.Id) KeeperId = LineupRules.Keeper(Side.Where(other => !bowls(other)));
            return null;
        }
        if (chosen.Count == LineupRules.Eleven) return $"You can only select {LineupRules.Eleven} players!";
        chosen.Add(player.Id);
        if (CaptainId == -1 || player.Id == leader) CaptainId = player.Id;
        if ((KeeperId == -1 || player.Id == keeper) && !bowls(player)) KeeperId = player.Id;
        return null;
    }

    public bool CanLead(Player player) => chosen.Contains(player.Id);

    public bool CanKeep(Player player) => chosen.Contains(player.Id) && !bowls(player);

    public string? NameCaptain(Player player)
    {
        if (!chosen.Contains(player.Id)) return "Include this player in your line-up to make him the captain!";
        CaptainId = leader = player.Id;
        return null;
    }

    public string? NameKeeper(Player player)
    {
        if (!chosen.Contains(player.Id)) return "Include this player in your line-up to make him the wicket keeper!";
        if (bowls(player)) return "You cannot select a bowler as your wicket keeper.";
        KeeperId = keeper = player.Id;
        return null;
    }
}
