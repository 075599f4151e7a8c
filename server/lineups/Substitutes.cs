namespace Vantrel.Server;

/// <summary>Adapts a manager's line-up to the players who are available, with as few changes as possible.</summary>
static class Substitutes
{
    /// <summary>The captain's ID in an order without players.</summary>
    const int NoCaptain = -1;

    /// <summary>
    /// Replaces each missing player with one from the bench, who takes over all his tasks in both orders. If there are
    /// too few players on the bench, the orders remain incomplete.
    /// </summary>
    public static void StepIn(LineupOrders orders, List<Player> squad)
    {
        var bench = squad.FindAll(player => !IsPlaying(player, orders.BatFirst));
        var substitutes = new List<Player>();
        foreach (int playerId in orders.Eleven.ToList())
        {
            bool isAvailable = squad.Exists(player => player.Id == playerId);
            if (isAvailable)
                continue;
            var substitute = bench.MaxBy(player => SkillFor(playerId, orders, player));
            if (substitute == null)
                return;
            bench.Remove(substitute);
            foreach (var order in orders.Both)
                Replace(order, playerId, substitute.Id);
            substitutes.Add(substitute);
        }
        foreach (var order in orders.Both)
        {
            // the last one moves first, so that he isn't in the way of those who bat before him
            foreach (var substitute in substitutes.AsEnumerable().Reverse())
                LetBetterBatFirst(order, substitute, squad);
            bool hasCaptain = squad.Exists(player => player.Id == order.CaptainId);
            if (!hasCaptain)
                AppointCaptain(order, squad);
        }
    }

    /// <summary>Makes the most experienced player in the order captain.</summary>
    static void AppointCaptain(MatchOrder order, List<Player> squad)
    {
        var eleven = squad.FindAll(player => IsPlaying(player, order));
        order.CaptainId = eleven.MaxBy(player => player.GetExperienceValue())?.Id ?? NoCaptain;
    }

    static bool IsPlaying(Player player, MatchOrder order) =>
        order.BattingPositions.Exists(position => position.PlayerId == player.Id);

    /// <summary>
    /// Moves a substitute down the batting order, below clearly better batsmen. Otherwise a bowler who replaces an
    /// all-rounder would bat too early.
    /// </summary>
    static void LetBetterBatFirst(MatchOrder order, Player substitute, List<Player> squad)
    {
        var positions = order
            .BattingPositions.OrderBy(position => position.Position)
            .SkipWhile(position => position.PlayerId != substitute.Id)
            .ToList();
        foreach (var (position, next) in positions.Zip(positions.Skip(1)))
        {
            float stars = squad.Find(player => player.Id == next.PlayerId)?.BattingStars ?? 0;
            if (stars <= LineupRules.NotableAdvantage * substitute.BattingStars)
                return;
            // the substitute is now in the next position, from which the loop continues
            (position.PlayerId, next.PlayerId) = (next.PlayerId, position.PlayerId);
        }
    }

    /// <summary>
    /// How good a player is at the main task of the one whom he would replace: keeping, bowling or batting.
    /// </summary>
    static float SkillFor(int replacedId, LineupOrders orders, Player player)
    {
        if (replacedId == orders.BatFirst.WicketKeeperId)
            return player.WicketKeepingStars;
        bool isReplacingBowler = orders
            .Both.SelectMany(order => order.PlannedOvers)
            .Any(over => over.PlayerId == replacedId);
        return isReplacingBowler ? AutoLineup.BowlerValueOf(player) : player.BattingStars;
    }

    static void Replace(MatchOrder order, int replacedId, int substituteId)
    {
        foreach (var position in order.BattingPositions.Where(position => position.PlayerId == replacedId))
            position.PlayerId = substituteId;
        foreach (var over in order.PlannedOvers.Where(over => over.PlayerId == replacedId))
            over.PlayerId = substituteId;
        if (replacedId == order.WicketKeeperId)
            order.WicketKeeperId = substituteId;
    }
}
