namespace Vantrel.Game;

/// <summary>Who shall play, as the manager ticks them off in a table. What he can't do is refused in words.</summary>
/// <param name="order">It stays as it is.</param>
/// <param name="bowls">Whether a player has an over, whichever side bats first.</param>
sealed class ElevenDraft(MatchOrder order, IEnumerable<Player> squad, Func<Player, bool> bowls)
{
    readonly List<int> chosen = [.. order.BattingOrder];

    /// <summary>Whom the manager wants to lead and to keep, also while others do it because they have been taken out.</summary>
    int leader = order.CaptainId, keeper = order.WicketKeeperId;

    public IReadOnlyList<int> Chosen => chosen;

    public int CaptainId { get; private set; } = order.CaptainId;
    public int KeeperId { get; private set; } = order.WicketKeeperId;

    /// <summary>As it is seen: of players who are equally fit to lead or to keep, the first is taken.</summary>
    public IReadOnlyList<Player> Squad { get; set; } = [.. PlayerSort.BattingStars.Order(squad, down: true)];

    IEnumerable<Player> Side => Squad.Where(player => chosen.Contains(player.Id));

    /// <summary>What is missing; null: they can play.</summary>
    public string? Problem =>
        chosen.Count < LineupRules.Eleven ? $"Please add {Quantity.Of(LineupRules.Eleven - chosen.Count, "more player")} to continue."
        : !chosen.Contains(CaptainId) ? LineupRules.NeedsCaptain
        : !chosen.Contains(KeeperId) ? LineupRules.NeedsKeeper : null;

    /// <summary>Takes a player or lets him go. Whoever led or kept is followed by the best of the others until he comes back.</summary>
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
