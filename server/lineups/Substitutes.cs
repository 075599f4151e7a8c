namespace Vantrel.Server;

/// <summary>Adapts a manager's line-up to the players who are available, with as few changes as possible.</summary>
static class Substitutes
{
    /// <summary>Replaces each missing player with one from the bench, who takes over all his tasks.</summary>
    public static void StepIn(MatchOrder order, List<Player> squad)
    {
        var bench = squad.FindAll(player => !order.BattingPositions.Exists(place => place.PlayerId == player.Id));
        var substitutes = new List<Player>();
        foreach (
            var place in order.BattingPositions.Where(place => !squad.Exists(player => player.Id == place.PlayerId))
        )
        {
            if (bench.MaxBy(player => SkillFor(place.PlayerId, order, player)) is not { } substitute)
                return;
            bench.Remove(substitute);
            Replace(order, place.PlayerId, substitute.Id);
            substitutes.Add(substitute);
        }
        foreach (var substitute in substitutes)
            LetBetterBatFirst(order, substitute, squad);
        if (!squad.Exists(player => player.Id == order.CaptainId))
            order.CaptainId = squad
                .FindAll(player => order.BattingPositions.Exists(place => place.PlayerId == player.Id))
                .MaxBy(player => player.GetExperienceValue())
                ?.Id
                ?? -1;
    }

    /// <summary>
    /// Moves a substitute down the batting order, below clearly better batsmen. Otherwise a bowler who replaces an
    /// all-rounder would bat too early.
    /// </summary>
    static void LetBetterBatFirst(MatchOrder order, Player substitute, List<Player> squad)
    {
        var places = order
            .BattingPositions.OrderBy(place => place.Position)
            .SkipWhile(place => place.PlayerId != substitute.Id)
            .ToList();
        foreach (var (place, next) in places.Zip(places.Skip(1)))
        {
            float stars = squad.Find(player => player.Id == next.PlayerId)?.BattingStars ?? 0;
            if (stars <= LineupRules.NotableAdvantage * substitute.BattingStars)
                return;
            (place.PlayerId, next.PlayerId) = (next.PlayerId, place.PlayerId);
        }
    }

    /// <summary>
    /// How good a player is at the main task of the one whom he would replace: keeping, bowling or batting.
    /// </summary>
    static float SkillFor(int replacedId, MatchOrder order, Player player) =>
        replacedId == order.WicketKeeperId ? player.WicketKeepingStars
        : order.PlannedOvers.Exists(over => over.PlayerId == replacedId) ? AutoLineup.BowlerValueOf(player)
        : player.BattingStars;

    static void Replace(MatchOrder order, int playerId, int by)
    {
        foreach (var place in order.BattingPositions.Where(place => place.PlayerId == playerId))
            place.PlayerId = by;
        foreach (var over in order.PlannedOvers.Where(over => over.PlayerId == playerId))
            over.PlayerId = by;
        if (playerId == order.WicketKeeperId)
            order.WicketKeeperId = by;
    }

    /// <summary>Adapts an order that no longer fits the squad, and keeps as much of it as possible.</summary>
    public static MatchOrder Mend(MatchOrder order, List<Player> squad, PitchDetails pitch)
    {
        LineupRules.RemoveMissingPlayers(order, squad);
        var sensible = AutoLineup.Choose(squad, pitch, temper: 0);
        var eleven = order
            .BattingPositions.Select(place => place.PlayerId)
            .Union(sensible.BattingPositions.Select(place => place.PlayerId))
            .Take(LineupRules.Eleven)
            .ToHashSet();
        var fresh = AutoLineup.Choose(squad.FindAll(player => eleven.Contains(player.Id)), pitch, temper: 0);
        fresh.SetAggressionValues(order.GetAggressionValues());
        fresh.Toss = order.Toss;
        fresh.PowerplayOver = order.PowerplayOver;
        if (eleven.Contains(order.CaptainId))
            fresh.CaptainId = order.CaptainId;
        return fresh;
    }
}
