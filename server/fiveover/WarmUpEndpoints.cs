namespace Vantrel.Server;

/// <summary>Endpoints for the page of the warm-up cup, and for its matches.</summary>
sealed class WarmUpEndpoints : Endpoints
{
    public WarmUpEndpoints(World world)
        : base(world)
    {
        var cup = world.MatchKinds.Find<WarmUpMatches>();
        Map(ApiHelper.GetWarmUpPage).To(cup.Show);
        Map(ApiHelper.StartWarmUpMatch).To(manager => World.FiveOverMatches.Begin(cup.Start(manager)));
    }
}
