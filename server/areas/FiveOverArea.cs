namespace Vantrel.Server;

/// <summary>Five-over matches while they are played.</summary>
sealed class FiveOverArea : Area
{
    readonly ApiHelper.Encryption cipher = new(ApiHelper.Encryption.DefaultKey, ApiHelper.Encryption.DefaultIV);

    public FiveOverArea(World world) : base(world)
    {
        On<int>(ApiHelper.getF5CaptainModeSimulationData, Begin);
        On<int>(ApiHelper.getSimulationRejoinMatchData, Rejoin);
        On<int>(id => ApiHelper.endCaptainModeF5PoolMatch(id, new(), cipher), End);
        On<int>(ApiHelper.forfeitCaptainModeF5Match, GiveUp);
    }

    MatchViewPage Begin(Manager manager, int id) => new()
    {
        match = world.FiveOverMatches.Begin(world.FiveOverMatches.Find(manager, id)),
        count_of_completed_f5_pool_matches = manager.FiveOvers.Matches,
    };

    /// <summary>How a match stands is only known where it is played, so one that was cut off can't go on.</summary>
    _ResponseDataModel Rejoin(Manager manager, int id)
    {
        world.FiveOverMatches.GiveUp(world.FiveOverMatches.Find(manager, id));
        return new() { status = "MATCH_FORFEITED", message = "The match was cut off, so it counts as a loss." };
    }

    MatchSummeryData End(Manager manager, int id)
    {
        var match = world.FiveOverMatches.Find(manager, id);
        var result = CaptainModeResult.Decipher(call.Query["encrypted_data"], cipher);
        var figures = ReportedFigures.Decipher(call.Form["encrypted_batting_positions"], call.Form["encrypted_bowling_positions"], cipher);
        if (result == null || figures == null) throw new Refusal("The result has not arrived whole.");
        world.FiveOverMatches.Report(match, result, figures);
        return new MatchSummaries(world).Of(manager, match);
    }

    _ResponseDataModel GiveUp(Manager manager, int id)
    {
        world.FiveOverMatches.GiveUp(world.FiveOverMatches.Find(manager, id));
        return new();
    }
}
