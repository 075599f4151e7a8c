namespace Vantrel.Server;

/// <summary>Endpoints for the page of the warm-up cup, and for its matches.</summary>
sealed class WarmUpEndpoints : Endpoints
{
    readonly WarmUpMatches cup;

    public WarmUpEndpoints(World world)
        : base(world)
    {
        cup = world.MatchKinds.Find<WarmUpMatches>();
        Map(ApiHelper.GetWarmUpPage).To(OpenPage);
        Map(ApiHelper.StartWarmUpMatch).To(manager => World.FiveOverMatches.Begin(cup.Start(manager)));
    }

    WarmUpPage OpenPage(Manager manager)
    {
        World.FiveOverMatches.PayUncollected(manager);
        return cup.CreatePage(manager);
    }
}
