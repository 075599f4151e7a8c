namespace Vantrel.Server;

/// <summary>Lets a new manager spend part of the founding money.</summary>
sealed class StartPlanEndpoints : Endpoints
{
    public StartPlanEndpoints(World world)
        : base(world) =>
        Map(ApiHelper.SubmitStartPlan)
            .To(
                (manager, seatLevel, campWeeks) =>
                    RespondAfter(
                        () => World.StartPlans.CarryOut(manager, seatLevel, campWeeks),
                        "Well spent! Now for the first match."
                    )
            );
}
