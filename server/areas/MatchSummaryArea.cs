namespace Vantrel.Server;

/// <summary>What matches have brought, and how managers get it.</summary>
sealed class MatchSummaryArea : Area
{
    readonly MatchSummaries summaries;

    public MatchSummaryArea(World world) : base(world)
    {
        summaries = new(world);
        On<int>(ApiHelper.matchSummaryData, Summary);
        On<int, int>(ApiHelper.f5CollectRewards, Collect);
    }

    MatchSummeryData Summary(Manager manager, int id) =>
        id >= FiveOverMatch.FirstId ? summaries.Of(manager, world.FiveOverMatches.Find(manager, id))
        : world.Matches.Find(id) is { } match ? summaries.Of(manager, match)
        : throw new Refusal("Nobody remembers this match any more.");

    /// <summary>Pays what was won, whatever factor the game wants it to be multiplied by.</summary>
    CollectRewardsResponse Collect(Manager manager, int id, int multiplying_factor)
    {
        world.FiveOverMatches.Pay(world.FiveOverMatches.Find(manager, id));
        return new() { can_user_access_f5_pool = true };
    }
}
