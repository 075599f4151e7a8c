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
    readonly Dictionary<(int PlayerId, MatchOrder Order), int[]> benchedOvers = [];

    /// <summary>The order for batting first, and so for bowling second.</summary>
    public MatchOrder BatFirstOrder => page.BatFirstOrder;

    /// <summary>The order for bowling first.</summary>
    public MatchOrder BowlFirstOrder => page.BowlFirstOrder;

    /// <summary>The orders that the manager may set.</summary>
    public IEnumerable<MatchOrder> Orders =>
        page.CanSetBowlFirstLineup ? [BatFirstOrder, BowlFirstOrder] : [BatFirstOrder];

    /// <summary>The eleven in batting order; null where a place is free.</summary>
    public Player?[] Side => [.. Enumerable.Range(1, LineupRules.Eleven).Select(FindPlayerAt)];

    Player? FindPlayerAt(int position)
    {
        var place = BatFirstOrder.BattingPositions.Find(place => place.Position == position);
        return place == null ? null : FindPlayer(place.PlayerId);
    }

    public int FreePlaces => LineupRules.Eleven - BatFirstOrder.BattingPositions.Count;

    public bool HasCaptain => IsInSide(BatFirstOrder.CaptainId);
    public bool HasKeeper => IsInSide(BatFirstOrder.WicketKeeperId);

    /// <summary>Whether both match orders have the same batting order.</summary>
    public bool HasSameBatting => BatFirstOrder.BattingOrder.SequenceEqual(BowlFirstOrder.BattingOrder);

    /// <summary>Whether both match orders have the same bowling plan.</summary>
    public bool HasSameBowling => GetOvers(BatFirstOrder).SetEquals(GetOvers(BowlFirstOrder));

    /// <summary>Both orders as text, to find out whether they have changed since an earlier snapshot.</summary>
    public string Snapshot => BatFirstOrder.EncodeToJson() + BowlFirstOrder.EncodeToJson();

    /// <summary>A message that says why the line-up can't be played yet. Null if the line-up is complete.</summary>
    public string? Problem
    {
        get
        {
            int[] squadIds = [.. page.Players.Select(player => player.Id)];
            foreach (var order in Orders)
            {
                var copy = order.Copy();
                copy.CaptainId = BatFirstOrder.CaptainId;
                copy.WicketKeeperId = BatFirstOrder.WicketKeeperId;
                if (LineupRules.FindProblem(copy, squadIds) is not { } problem)
                    continue;
                bool needsBowlers = problem.StartsWith(LineupRules.NeedsBowlers, StringComparison.Ordinal);
                return order == BowlFirstOrder && needsBowlers ? $"{problem} when we bowl first" : problem;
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
    public Player? BestBatsman
    {
        get
        {
            var otherPlayers = Side.OfType<Player>().Where(player => !IsCaptainOrKeeper(player) && !Bowls(player));
            return otherPlayers.MaxBy(player => player.BattingStars);
        }
    }

    bool IsCaptainOrKeeper(Player player) =>
        player.Id == BatFirstOrder.CaptainId || player.Id == BatFirstOrder.WicketKeeperId;

    /// <summary>The players who may bowl, the best first.</summary>
    public IEnumerable<Player> Bowlers =>
        Side.OfType<Player>()
            .Where(player => player.Id != BatFirstOrder.WicketKeeperId)
            .OrderByDescending(player => player.BowlingStars);

    /// <summary>The stars of the best keeper among the players of a side who don't bowl.</summary>
    public float FindBestKeepingStars(IEnumerable<Player?> side, bool inForm) =>
        side.OfType<Player>()
            .Where(player => !Bowls(player))
            .Select(player => player.StarsFor(Discipline.Keeping, inForm))
            .DefaultIfEmpty()
            .Max();

    bool IsInSide(int playerId) => BatFirstOrder.BattingPositions.Exists(place => place.PlayerId == playerId);

    /// <summary>Replaces both orders, and adapts them to the current squad.</summary>
    public void SetOrders(MatchOrder batFirstOrder, MatchOrder bowlFirstOrder)
    {
        // a new order has a captain and a keeper of its own: forget whom the manager has chosen in the previous one
        if (batFirstOrder != BatFirstOrder)
        {
            captainChoice = default;
            keeperChoice = default;
        }
        page.BatFirstOrder = batFirstOrder;
        page.BowlFirstOrder = bowlFirstOrder;
        LineupRules.RemoveMissingPlayers(batFirstOrder, page.Players, Orders);
        CopyMissingPlans(batFirstOrder, bowlFirstOrder);

        // for phases without a plan in the chase, the batsmen decide, which the page shows as AutoLevel
        var levels = bowlFirstOrder.GetAggressionValues();
        bowlFirstOrder.SetAggressionValues(levels.ConvertAll(level => level < 0 ? BattingPlanner.AutoLevel : level));

        int[] eleven = [.. batFirstOrder.BattingPositions.Select(place => place.PlayerId)];
        LineupRules.AdaptToEleven(bowlFirstOrder, eleven, batFirstOrder.WicketKeeperId);
    }

    /// <summary>Copies the parts of a match order that the other one lacks.</summary>
    static void CopyMissingPlans(MatchOrder source, MatchOrder target)
    {
        if (target.BattingPositions.Count == 0)
            foreach (var place in source.BattingPositions)
                target.BattingPositions.Add(BattingPosition.Create(place.Position, place.PlayerId));
        if (target.PlannedOvers.Count == 0)
            foreach (var over in source.PlannedOvers)
                target.PlannedOvers.Add(PlannedOver.Create(over.OverNumber, over.PlayerId));
        if (target.PowerplayOver < 1)
            target.PowerplayOver = source.PowerplayOver;
    }

    /// <summary>Puts a player in a place in the side, and moves the previous player to the bench.</summary>
    /// <param name="place">The index of the place in <see cref="Side"/>.</param>
    public void Exchange(int place, Player newPlayer)
    {
        var previousPlayer = Side[place];
        if (previousPlayer == null)
            foreach (var order in Orders)
                TakePosition(order, place + 1, newPlayer);
        int[] leavingIds = previousPlayer == null ? [] : [previousPlayer.Id];
        ReplacePlayers(leavingIds, [newPlayer.Id], BatFirstOrder.WicketKeeperId);
        UpdateLeaders(newPlayer);
    }

    /// <summary>
    /// Replaces players in the eleven. Those who come back from the bench get their overs back, and new bowlers take
    /// over the overs of the players whom they replace.
    /// </summary>
    public void ReplacePlayers(int[] leavingIds, int[] newIds, int keeperId)
    {
        int[] eleven = [.. BatFirstOrder.BattingOrder.Except(leavingIds).Union(newIds)];
        // the keeper can't bowl
        Player[] newPlayers = [.. newIds.Where(id => id != keeperId).Select(id => FindPlayer(id)!)];
        foreach (var order in Orders)
        {
            foreach (int id in leavingIds)
                RememberOvers(order, id);
            LineupRules.AdaptToEleven(order, eleven, keeperId);
            foreach (var player in newPlayers)
                AssignOvers(order, player, GetBenchedOvers(order, player.Id));
            HandOverOvers(order, leavingIds, newPlayers);
        }
    }

    /// <summary>Gives the overs of each bowler who has left the side to a new bowler, if there is one.</summary>
    void HandOverOvers(MatchOrder order, int[] leavingIds, Player[] newPlayers)
    {
        var freedOvers = leavingIds.Select(id => GetBenchedOvers(order, id)).Where(overs => overs.Length > 0);
        var newBowlers = newPlayers.Where(player => PlayerSort.IsBowler(player, page.Players));
        foreach (var (overs, bowler) in freedOvers.Zip(newBowlers))
            AssignOvers(order, bowler, overs);
    }

    /// <summary>
    /// Puts a player in the position that the manager has chosen, if it is free in this order too. Otherwise, the
    /// player will get the first free one.
    /// </summary>
    static void TakePosition(MatchOrder order, int position, Player player)
    {
        if (!order.BattingPositions.Exists(place => place.Position == position))
            order.BattingPositions.Add(BattingPosition.Create(position, player.Id));
    }

    /// <summary>
    /// Replaces a captain or keeper who has left the side: by the best candidate or, if nobody is clearly the best, by
    /// the new player.
    /// </summary>
    void UpdateLeaders(Player newPlayer)
    {
        var side = Side.OfType<Player>().ToList();
        int bestCaptainId = LineupRules.ChooseCaptain(side);
        int bestKeeperId = LineupRules.ChooseKeeper(side.Where(player => !Bowls(player)));
        BatFirstOrder.CaptainId = FillRole(ref captainChoice, BatFirstOrder.CaptainId, bestCaptainId, newPlayer.Id);
        BatFirstOrder.WicketKeeperId = FillRole(
            ref keeperChoice,
            BatFirstOrder.WicketKeeperId,
            bestKeeperId,
            newPlayer.Id
        );
        // the keeper can't bowl
        foreach (var order in Orders)
            order.PlannedOvers.RemoveAll(over => over.PlayerId == BatFirstOrder.WicketKeeperId);
    }

    /// <summary>Returns the ID of the player who has a role after a new player has joined the side.</summary>
    /// <param name="choice">The player whom the manager wants in the role, and the one who has it now. Updated.</param>
    /// <param name="bestId">The ID of the best candidate; -1 if nobody is clearly the best.</param>
    int FillRole(ref (int Wanted, int Deputy) choice, int currentId, int bestId, int newPlayerId)
    {
        // if somebody other than the last deputy has the role now, the manager has given it to him
        if (currentId != choice.Deputy)
            choice.Wanted = currentId;

        if (newPlayerId == choice.Wanted)
            choice.Deputy = newPlayerId;
        else if (IsInSide(currentId))
            choice.Deputy = currentId;
        else
            choice.Deputy = bestId > 0 ? bestId : newPlayerId;
        return choice.Deputy;
    }

    /// <summary>Remembers the overs of a player who leaves the side.</summary>
    void RememberOvers(MatchOrder order, int playerId)
    {
        var playerOvers = order.PlannedOvers.Where(over => over.PlayerId == playerId);
        benchedOvers[(playerId, order)] = [.. playerOvers.Select(over => over.OverNumber)];
    }

    int[] GetBenchedOvers(MatchOrder order, int playerId) => benchedOvers.GetValueOrDefault((playerId, order), []);

    /// <summary>Gives a player those of the overs that are free and that he may bowl.</summary>
    void AssignOvers(MatchOrder order, Player player, int[] overs)
    {
        var plan = CreatePlan(order);
        foreach (int over in overs.Where(over => plan.IsAvailable(over, player)))
            plan[over] = player;
        order.PlannedOvers = plan.PlannedOvers;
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
            target.PlannedOvers = plan.PlannedOvers;
    }

    static HashSet<(int OverNumber, int PlayerId)> GetOvers(MatchOrder order) =>
        [.. order.PlannedOvers.Select(over => (over.OverNumber, over.PlayerId))];

    public BowlingPlan CreatePlan(MatchOrder order)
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
            var plan = CreatePlan(order);
            plan.AssignFreeOvers([.. Bowlers]);
            order.PlannedOvers = plan.PlannedOvers;
        }
    }
}
