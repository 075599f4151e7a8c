namespace Vantrel.Server;

/// <summary>The operations for match summaries, and for collecting the rewards.</summary>
sealed class MatchSummaryEndpoints : Endpoints
{
    readonly MatchSummaries summaries;

    public MatchSummaryEndpoints(World world)
        : base(world)
    {
        summaries = new(world);
        Map(ApiHelper.GetMatchSummary).To(OpenSummary);
        Map(ApiHelper.CollectFiveOverRewards).To(CollectRewards);
    }

    MatchSummaryData OpenSummary(Manager manager, int id)
    {
        if (id >= FiveOverMatch.FirstId)
            return summaries.Create(manager, World.FiveOverMatches.Find(manager, id));
        if (World.Matches.Find(id) is not { } match)
            throw new Refusal("The scorecard of this match is no longer available.");
        if (match.Status == MatchStatus.Ended)
            World.LeagueNews.MarkResultSeen(manager, match);
        return summaries.Create(manager, match);
    }

    /// <summary>Pays the rewards. The factor by which the client asks to multiply them is ignored.</summary>
    CollectRewardsResponse CollectRewards(Manager manager, int id, int factor)
    {
        World.FiveOverMatches.Pay(World.FiveOverMatches.Find(manager, id));
        return new() { CanPlayMore = true };
    }
}
