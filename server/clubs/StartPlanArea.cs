namespace Vantrel.Server;

/// <summary>The operation with which a new manager spends a part of the founding money.</summary>
sealed class StartPlanArea : Area
{
    public StartPlanArea(World world) : base(world) => On(ApiHelper.CarryStartPlan).Answer((manager, seats, camp) =>
        Do(() => World.StartPlans.Carry(manager, seats, camp), "Well spent! Now to the first match."));
}
