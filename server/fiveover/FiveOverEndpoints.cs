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
    ApiResponse Rejoin(Manager manager, int id) =>
        World.FiveOverMatches.Of(manager).Find(match => match.Id == id) switch
        {
            { Status: MatchStatus.Live } => new(),
            null => new()
            {
                Status = ResponseStatus.MatchForfeited,
                Message = "The game was updated mid-match, so this match doesn't count.",
            },
            _ => new()
            {
                Status = ResponseStatus.MatchForfeited,
                Message = "You were away for too long, so this match counts as a loss.",
            },
        };

    /// <summary>
    /// Ends a match, and calculates its result from the manager's decisions. The request also contains the result
    /// itself, but only for servers that can't replay a match.
    /// </summary>
    MatchSummaryData End(Manager manager, int id, string answers) =>
        RunInBackground(
            () => Fields.ParseRecord<MatchAnswers>(answers),
            parsedAnswers =>
            {
                var match = World.FiveOverMatches.Find(manager, id);
                World.FiveOverMatches.ReportResult(
                    match,
                    parsedAnswers ?? throw new Refusal("The result couldn't be read. Please try again!")
                );
                return summaries.Of(manager, match);
            }
        );
}
