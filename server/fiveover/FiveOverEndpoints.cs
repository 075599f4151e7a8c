namespace Vantrel.Server;

/// <summary>Handles requests about five-over matches while they are played.</summary>
sealed class FiveOverEndpoints : Endpoints
{
    readonly MatchSummaries summaries;

    public FiveOverEndpoints(World world)
        : base(world)
    {
        summaries = new(world);
        Map((int id, bool isAimed) => ApiHelper.GetFiveOverMatch(id, isAimed)).To(Begin);
        Map(ApiHelper.RejoinMatch).To(Rejoin);
        Map(ApiHelper.EndFiveOverMatch).To((manager, id, _, _, _, answers) => End(manager, id, answers));
        Map(ApiHelper.ForfeitFiveOverMatch)
            .To(
                (manager, id) =>
                    RespondAfter(() => World.FiveOverMatches.GiveUp(World.FiveOverMatches.Find(manager, id)))
            );
    }

    MatchViewPage Begin(Manager manager, int id, bool isAimed) =>
        World.FiveOverMatches.Begin(World.FiveOverMatches.Find(manager, id), isAimed);

    /// <summary>
    /// Tells the game whether an interrupted match can continue. Only the game itself knows the state of the match.
    /// </summary>
    ApiResponse Rejoin(Manager manager, int id)
    {
        var match = World.FiveOverMatches.MatchesOf(manager).Find(match => match.Id == id);
        if (match is { Status: MatchStatus.Live })
            return new();
        return new() { Status = ResponseStatus.MatchForfeited, Message = ExplainEnd(match) };
    }

    /// <summary>
    /// Says why a match can't continue. The manager may have been away for too long, or have finished it on another
    /// machine.
    /// </summary>
    /// <param name="match">Null if the match no longer exists.</param>
    static string ExplainEnd(FiveOverMatch? match)
    {
        if (match == null)
            return "The game was updated mid-match, so this match doesn't count.";
        bool wasPlayedToEnd = match.Innings.Count > 0;
        return wasPlayedToEnd ? $"{match.Result}." : "You were away for too long, so this match counts as a loss.";
    }

    /// <summary>
    /// Ends a match, and calculates its result from the manager's decisions. The request also contains the result
    /// itself, but only for servers that can't replay a match.
    /// </summary>
    MatchSummaryData End(Manager manager, int id, string answers) =>
        RunInBackground(
            () => Fields.ParseRecord<MatchAnswers>(answers),
            parsedAnswers => ReportResult(manager, id, parsedAnswers)
        );

    /// <param name="answers">Null if they couldn't be read.</param>
    MatchSummaryData ReportResult(Manager manager, int id, MatchAnswers? answers)
    {
        var match = World.FiveOverMatches.Find(manager, id);
        if (answers == null)
            throw new Refusal("The result couldn't be read. Please try again!");
        World.FiveOverMatches.ReportResult(match, answers);
        return summaries.Create(manager, match);
    }
}
