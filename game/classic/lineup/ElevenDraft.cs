namespace Vantrel.Game;

/// <summary>
/// The eleven while the manager is selecting it. Methods that change it return null, or a message saying why the change
/// isn't allowed.
/// </summary>
/// <param name="order">The order to start from. It isn't modified.</param>
/// <param name="bowls">Whether a player bowls in either of the two plans. Bowlers can't keep wicket.</param>
sealed class ElevenDraft(MatchOrder order, IEnumerable<Player> squad, Func<Player, bool> bowls)
{
    /// <summary>Takes the place of an ID if the eleven has no captain or no keeper.</summary>
    const int Nobody = -1;

    readonly List<int> selectedIds = [.. order.BattingOrder];

    /// <summary>
    /// The captain and the keeper that the manager chose. They get their roles back when they return to the eleven.
    /// </summary>
    int preferredCaptainId = order.CaptainId;
    int preferredKeeperId = order.WicketKeeperId;

    public IReadOnlyList<int> SelectedIds => selectedIds;

    public int CaptainId { get; private set; } = order.CaptainId;
    public int KeeperId { get; private set; } = order.WicketKeeperId;

    /// <summary>
    /// The squad in the order in which it is shown. If several players are equally suited as captain or keeper, the
    /// first of them is chosen.
    /// </summary>
    public IReadOnlyList<Player> Squad { get; set; } = [.. PlayerSort.BattingStars.Order(squad, down: true)];

    IEnumerable<Player> SelectedPlayers => Squad.Where(player => selectedIds.Contains(player.Id));

    /// <summary>What is missing, or null if the eleven is complete.</summary>
    public string? Problem
    {
        get
        {
            int missingPlayers = LineupRules.Eleven - selectedIds.Count;
            if (missingPlayers > 0)
                return $"Please add {Quantity.Of(missingPlayers, "more player")} to continue.";
            if (!selectedIds.Contains(CaptainId))
                return LineupRules.NeedsCaptain;
            return selectedIds.Contains(KeeperId) ? null : LineupRules.NeedsKeeper;
        }
    }

    /// <summary>
    /// Adds or removes a player. Returns the reason if he can't be added. A removed captain or keeper is replaced until
    /// he returns to the eleven.
    /// </summary>
    public string? Toggle(Player player)
    {
        if (selectedIds.Contains(player.Id))
        {
            Remove(player);
            return null;
        }
        if (selectedIds.Count == LineupRules.Eleven)
            return $"You can only select {LineupRules.Eleven} players!";
        Add(player);
        return null;
    }

    void Remove(Player player)
    {
        selectedIds.Remove(player.Id);
        if (CaptainId == player.Id)
            CaptainId = LineupRules.ChooseCaptain(SelectedPlayers);
        if (KeeperId == player.Id)
            KeeperId = LineupRules.ChooseKeeper(SelectedPlayers.Where(other => !bowls(other)));
    }

    void Add(Player player)
    {
        selectedIds.Add(player.Id);
        if (CaptainId == Nobody || player.Id == preferredCaptainId)
            CaptainId = player.Id;
        bool isWantedAsKeeper = KeeperId == Nobody || player.Id == preferredKeeperId;
        if (isWantedAsKeeper && !bowls(player))
            KeeperId = player.Id;
    }

    public bool CanBeCaptain(Player player) => selectedIds.Contains(player.Id);

    public bool CanBeKeeper(Player player) => selectedIds.Contains(player.Id) && !bowls(player);

    public string? SetCaptain(Player player)
    {
        if (!selectedIds.Contains(player.Id))
            return "Include this player in your line-up to make him the captain!";
        CaptainId = player.Id;
        preferredCaptainId = player.Id;
        return null;
    }

    public string? SetKeeper(Player player)
    {
        if (!selectedIds.Contains(player.Id))
            return "Include this player in your line-up to make him the wicket keeper!";
        if (bowls(player))
            return "You cannot select a bowler as your wicket keeper.";
        KeeperId = player.Id;
        preferredKeeperId = player.Id;
        return null;
    }
}
