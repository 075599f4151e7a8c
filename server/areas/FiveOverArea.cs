/*
 * Accompanies a five-over match that is played in the manager's game, from its start to its end.
 * Begin hands out the match, Rejoin says whether it may go on, and either End takes in the
 * reported result or GiveUp forfeits it. The server doesn't follow the play in between, so End has
 * to decipher what the game sends before world.FiveOverMatches can record it.
 */
namespace Vantrel.Server;

/// <summary>Five-over matches while they are played.</summary>
sealed class FiveOverArea : Area
{
    readonly ApiHelper.Encryption cipher;
    readonly MatchSummaries summaries;

    /// <param name="cipher">Of the results that managers' games report.</param>
    public FiveOverArea(World world, ApiHelper.Encryption cipher) : base(world)
    {
        this.cipher = cipher;
        summaries = new(world);
        On<int>(ApiHelper.getF5CaptainModeSimulationData, Begin);
        On<int>(ApiHelper.getSimulationRejoinMatchData, Rejoin);
        // Only the id reaches End as an argument; it reads the enciphered result from the query
        // itself.
        On<int>(id => ApiHelper.endCaptainModeF5PoolMatch(id, ""), End);
        On<int>(ApiHelper.forfeitCaptainModeF5Match, GiveUp);
    }

    MatchViewPage Begin(Manager manager, int id) => new()
    {
        match = world.FiveOverMatches.Begin(world.FiveOverMatches.Find(manager, id)),
        count_of_completed_f5_pool_matches = manager.FiveOvers.Matches,
    };

    /// <summary>Whether a match that was cut off can go on. How it stands is only known where it is played.</summary>
    _ResponseDataModel Rejoin(Manager manager, int id) => world.FiveOverMatches.Of(manager).Exists(match => match.id == id && match.Status == MatchStatus.Live)
        ? new() : new() { status = "MATCH_FORFEITED", message = "This match is over." };

    MatchSummeryData End(Manager manager, int id)
    {
        var match = world.FiveOverMatches.Find(manager, id);
        var result = CaptainModeResult.Decipher(call.Query["encrypted_data"], cipher);
        var figures = ReportedFigures.Decipher(call.Form["encrypted_batting_positions"], call.Form["encrypted_bowling_positions"], cipher);
        // Both parts must be readable before Report is called, so that a report with only one of
        // them changes nothing in the match.
        if (result == null || figures == null) throw new Refusal("The result has not arrived whole.");
        world.FiveOverMatches.Report(match, result, figures);
        // Has to follow Report, because the summary refuses a match whose status isn't Ended.
        return summaries.Of(manager, match);
    }

    _ResponseDataModel GiveUp(Manager manager, int id)
    {
        world.FiveOverMatches.GiveUp(world.FiveOverMatches.Find(manager, id));
        return new();
    }
}
