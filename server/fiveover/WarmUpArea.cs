namespace Vantrel.Server;

/// <summary>The page of the warm-up cup, and its matches.</summary>
sealed class WarmUpArea : Area
{
    public WarmUpArea(World world) : base(world)
    {
        var cup = world.MatchKinds.Find<WarmUpMatches>();
        On(ApiHelper.GetTournamentData).Answer(cup.Show);
        On(ApiHelper.GetLocalSimulationData).Answer(manager => World.FiveOverMatches.Begin(cup.Start(manager)));
    }
}
