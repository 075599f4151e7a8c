namespace Vantrel.Server;

/// <summary>
/// A club's orders for a match: the toss decides which of them is used. Both have the same eleven, captain and
/// wicket-keeper.
/// </summary>
sealed record LineupOrders(MatchOrder BatFirst, MatchOrder BowlFirst)
{
    public IEnumerable<MatchOrder> Both => [BatFirst, BowlFirst];

    /// <summary>The IDs of the players, in the order in which they bat first.</summary>
    public IEnumerable<int> Eleven => BatFirst.BattingOrder;

    public void SetToss(int toss)
    {
        foreach (var order in Both)
            order.Toss = toss;
    }

    public LineupOrders Copy() => new(BatFirst.Copy(), BowlFirst.Copy());
}
