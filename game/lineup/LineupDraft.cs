namespace Vantrel.Game;

/// <summary>
/// A line-up that is being set. It has two match orders: one for batting first and one for bowling first. The eleven,
/// their captain and their keeper are the same in both.
/// </summary>
sealed class LineupDraft(LineupPage page)
{
    /// <summary>Shown when there is nothing to copy, because both orders are already the same.</summary>
    public const string SameBattingMessage = "Both batting orders are the same.";
    public const string SameBowlingMessage = "Both bowling plans are the same.";

    /// <summary>
    /// The IDs of the captain and the keeper whom the manager has chosen, and of the deputies who stand in for them
    /// while they are on the bench.
    /// </summary>
    (int Wanted, int Deputy) captainChoice,
        keeperChoice;

    /// <summary>
    /// The overs of players on the bench. A player who comes back gets his overs back, unless the manager has assigned
    /// overs since.
    /// </summary>
    readonly Dictionary<(int Player, MatchOrder Order), int[]> benchedOvers = [];

    /// <summary>The order for batting first, and so for bowling second.</summary>
    public MatchOrder BatFirstOrder => page.BatFirstOrder;

    /// <summary>The order for bowling first.</summary>
    public MatchOrder BowlFirstOrder => page.BowlFirstOrder;

    /// <summary>The orders that the manager may set.</summary>
    public IEnumerable<MatchOrder> Orders =>
        page.CanSetBowlFirstLineup ? [BatFirstOrder, BowlFirstOrder] : [BatFirstOrder];

    /// <summary>The eleven in batting order; null where a place is free.</summary>
    public Player?[] Side => [.. Enumerable.Range(1, LineupRules.Eleven).Select(PlayerAt)];

    Player? PlayerAt(int position) =>
        BatFirstOrder.BattingPositions.Find(place => place.Position == position) is { } place
            ? FindPlayer(place.PlayerId)
            : null;

    public int FreePlaces => LineupRules.Eleven - BatFirstOrder.BattingPositions.Count;

    public bool HasCaptain => Plays(BatFirstOrder.CaptainId);
    public bool HasKeeper => Plays(BatFirstOrder.WicketKeeperId);

    /// <summary>Whether both match orders have the same batting order.</summary>
    public bool HasSameBatting => BatFirstOrder.BattingOrder.SequenceEqual(BowlFirstOrder.BattingOrder);

    /// <summary>Whether both match orders have the same bowling plan.</summary>
    public bool HasSameBowling => OversOf(BatFirstOrder).SetEquals(OversOf(BowlFirstOrder));

    /// <summary>Both orders as text, to find out whether they have changed since an earlier snapshot.</summary>
    public string Snapshot => BatFirstOrder.EncodeToJson() + BowlFirstOrder.EncodeToJson();

    /// <summary>A message that says why the line-up can't be played yet. Null if the line-up is complete.</summary>
    public string? Problem
    {
        get
        {
            int[] squad = [.. page.Players.Select(player => player.Id)];
            foreach (var order in Orders)
            {
                var copy = order.Copy();
                copy.CaptainId = BatFirstOrder.CaptainId;
                copy.WicketKeeperId = BatFirstOrder.WicketKeeperId;
                if (LineupRules.FindProblem(copy, squad) is not { } problem)
                    continue;
                bool isOfOvers = problem.StartsWith(LineupRules.NeedsBowlers, StringComparison.Ordinal);
                return order == BowlFirstOrder && isOfOvers ? $"{problem} when we bowl first" : problem;
            }
            return null;
        }
    }

    public Player? FindPlayer(int id) => page.Players.Find(player => player.Id == id);

    public bool Bowls(Player player) =>
        Orders.Any(order => order.PlannedOvers.Exists(over => over.PlayerId == player.Id));

    /// <summary>
    /// The best batsman among the players who neither bowl, nor keep wicket, nor lead the side. Null if there is none.
    /// </summary>
    public Player? BestBatsman =>
        Side.OfType<Player>()
            .Where(player =>
                player.Id != BatFirstOrder.CaptainId && player.Id != BatFirstOrder.WicketKeeperId && !Bowls(player)
            )
            .MaxBy(player => player.BattingStars);

    /// <summary>The players who may bowl, the best first.</summary>
    public IEnumerable<Player> Bowlers =>
        Side.OfType<Player>()
            .Where(player => player.Id != BatFirstOrder.WicketKeeperId)
            .OrderByDescending(player => player.BowlingStars);

    /// <summary>The stars of the best keeper among the players of a side who don't bowl.</summary>
    public float BestKeepingStars(IEnumerable<Player?> side, bool inForm) =>
        side.OfType<Player>()
            .Where(player => !Bowls(player))
            .Select(player => player.StarsFor(Discipline.Keeping, inForm))
            .DefaultIfEmpty()
            .Max();

    bool Plays(int id) => BatFirstOrder.BattingPositions.Exists(place => place.PlayerId == id);

    /// <summary>Replaces both orders, and adapts them to the current squad.</summary>
    public void SetOrders(MatchOrder first, MatchOrder second)
    {
        if (first != BatFirstOrder)
            captainChoice = keeperChoice = default;
        page.BatFirstOrder = first;
        page.BowlFirstOrder = second;
        LineupRules.RemoveMissingPlayers(first, page.Players, Orders);
        if (second.BattingPositions.Count == 0)
            second.BattingPositions =
            [
                .. first.BattingPositions.Select(place => BattingPosition.Create(place.Position, place.PlayerId)),
            ];
        if (second.PlannedOvers.Count == 0)
            second.PlannedOvers =
            [
                .. first.PlannedOvers.Select(over => PlannedOver.Create(over.OverNumber, over.PlayerId)),
            ];
        if (second.PowerplayOver < 1)
            second.PowerplayOver = first.PowerplayOver;
        // a negative level means that the manager has made no plan for the chase; the batsmen then decide, which the
        // page shows as AutoLevel
        second.SetAggressionValues(
            second.GetAggressionValues().ConvertAll(level => level < 0 ? BattingPlanner.AutoLevel : level)
        );
        LineupRules.AdaptToEleven(
            second,
            [.. first.BattingPositions.Select(place => place.PlayerId)],
            first.WicketKeeperId
        );
    }

    /// <summary>
    /// Puts a player in a place in the side, and moves the previous player to the bench. The benched player's overs
    /// stay free until he comes back or another player gets them.
    /// </summary>
    public void Exchange(int place, Player player)
    {
        int previousId = Side[place]?.Id ?? 0;
        int[] eleven =
        [
            .. BatFirstOrder.BattingPositions.Select(one => one.PlayerId).Where(id => id != previousId),
            player.Id,
        ];
        foreach (var order in Orders)
        {
            // put the player in the free place that the manager has chosen; otherwise the player would get the first
            // free one
            if (previousId == 0 && !order.BattingPositions.Exists(one => one.Position == place + 1))
                order.BattingPositions.Add(BattingPosition.Create(place + 1, player.Id));
            benchedOvers[(previousId, order)] =
            [
                .. order.PlannedOvers.Where(over => over.PlayerId == previousId).Select(over => over.OverNumber),
            ];
            LineupRules.AdaptToEleven(order, eleven, BatFirstOrder.WicketKeeperId);
            RestoreOvers(order, player.Id);
        }
        var side = Side.OfType<Player>().ToList();
        // a captain or keeper who has left the side is replaced by the best candidate or, if nobody is clearly the
        // best, by the new player
        BatFirstOrder.CaptainId = Follow(ref captainChoice, BatFirstOrder.CaptainId, () =>
            LineupRules.ChooseCaptain(side)
        );
        BatFirstOrder.WicketKeeperId = Follow(ref keeperChoice, BatFirstOrder.WicketKeeperId, () =>
            LineupRules.ChooseKeeper(side.Where(one => !Bowls(one)))
        );
        foreach (var order in Orders)
            order.PlannedOvers.RemoveAll(over => over.PlayerId == BatFirstOrder.WicketKeeperId);

        int Follow(ref (int Wanted, int Deputy) role, int currentId, Func<int> best)
        {
            // if somebody other than the last deputy holds the role now, the manager has given it to him
            if (currentId != role.Deputy)
                role.Wanted = currentId;
            return role.Deputy =
                player.Id == role.Wanted ? player.Id
                : Plays(currentId) ? currentId
                : best() is > 0 and var other ? other
                : player.Id;
        }
    }

    /// <summary>
    /// Gives a player back all overs that he had before leaving the side. Does nothing if any of them has another
    /// bowler now.
    /// </summary>
    void RestoreOvers(MatchOrder order, int playerId)
    {
        if (
            !benchedOvers.TryGetValue((playerId, order), out var playerOvers)
            || order.PlannedOvers.Exists(over => playerOvers.Contains(over.OverNumber))
        )
            return;
        var all = order.PlannedOvers.Concat(playerOvers.Select(over => PlannedOver.Create(over, playerId)));
        order.PlannedOvers = [.. all.OrderBy(over => over.OverNumber)];
    }

    /// <summary>
    /// Sets the batting order for one innings. If both orders are the same, a change to the one for batting first also
    /// applies to the other.
    /// </summary>
    public void SetBattingOrder(MatchOrder order, IEnumerable<Player> players)
    {
        bool isShared = order == BatFirstOrder && HasSameBatting;
        foreach (var target in isShared ? Orders : [order])
            target.BattingPositions = [.. players.Select((player, i) => BattingPosition.Create(i + 1, player.Id))];
    }

    /// <summary>
    /// Sets the bowling plan of one order. If both orders have the same plan, a change to the one for batting first
    /// also applies to the other.
    /// </summary>
    public void SetBowlingPlan(MatchOrder order, BowlingPlan plan)
    {
        benchedOvers.Clear();
        bool isShared = order == BatFirstOrder && HasSameBowling;
        foreach (var target in isShared ? Orders : [order])
            target.PlannedOvers = plan.Positions;
    }

    static HashSet<(int, int)> OversOf(MatchOrder order) =>
        [.. order.PlannedOvers.Select(over => (over.OverNumber, over.PlayerId))];

    public BowlingPlan PlanOf(MatchOrder order)
    {
        var plan = new BowlingPlan();
        plan.SetOvers(order, FindPlayer);
        return plan;
    }

    /// <summary>Assigns the free overs in both bowling plans to the best players who may bowl them.</summary>
    public void AssignFreeOvers()
    {
        foreach (var order in Orders)
        {
            var plan = PlanOf(order);
            plan.AssignFreeOvers([.. Bowlers]);
            order.PlannedOvers = plan.Positions;
        }
    }
}
