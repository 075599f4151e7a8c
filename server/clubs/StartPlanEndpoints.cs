namespace Vantrel.Server;

/// <summary>Lets a new manager spend part of the founding money.</summary>
sealed class StartPlanEndpoints : Endpoints
{
    public StartPlanEndpoints(World world)
        : base(world) =>
        Map(ApiHelper.SubmitStartPlan)
            .To(
                (manager, seats, camp) =>
                    RespondAfter(
                        () => World.StartPlans.CarryOut(manager, seats, camp),
                        "Well spent! Now for the first match."
                    )
            );
}
