namespace Vantrel.Server;

/// <summary>Where a new manager spends his founding money.</summary>
sealed class StartPlanArea : Area
{
    public StartPlanArea(World world) : base(world) => On(ApiHelper.CarryStartPlan).Answer((manager, seats, camp) =>
        Do(() => World.StartPlans.Carry(manager, seats, camp), "Well spent! Now to the first match."));
}
