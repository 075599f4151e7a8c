namespace Vantrel.Game;

/// <summary>
/// A match with the manager as captain, played in this program, not on the server. <see cref="MatchClient"/> takes the
/// events one by one, shows them, and returns the manager's decisions. A ball is entered on the scorecards when its
/// outcome becomes visible. The match is stored on this machine until the server has the result. A manager who leaves
/// the match loses it.
/// </summary>
public class LocalMatch
{
    const double SecondsPerSkippedBall = .08;

    /// <summary>
    /// If no more balls than this are left, the manager isn't asked whether to skip them: playing them takes no longer
    /// than reading the question.
    /// </summary>
    const int MaxBallsToPlayOut = 3;

    readonly SavedMatch savedMatch;
    bool hasOfferedSkipping;

    /// <summary>
    /// The star that could still be won when the manager was asked whether to skip the rest. Null if there was none.
    /// </summary>
    StarAim? starWhenAsked;

    public LocalMatch(MatchClient client)
    {
        Client = client;
        savedMatch = client.Game.Matches.GetOrSaveMatch((ToMatchScene)client.Route, client.MatchData);
        Captained = new(client.MatchData)
        {
            FielderPositions = () => client.FielderPositions,
            LastFielderPosition = () => client.LastFielderPosition,
        };
    }

    protected MatchClient Client { get; }

    protected Match Match => Client.Match;

    /// <summary>The request that loads a match and its players. Null if the kind of match is unknown.</summary>
    public static ApiRequest<MatchViewPage>? RequestFor(ToMatchScene route) =>
        route.MatchSimulationType switch
        {
            ToMatchScene.ByOvers => ApiHelper.GetFiveOverMatch(route.Id),
            ToMatchScene.ByBalls => ApiHelper.GetFiveOverMatch(route.Id, isAimed: true),
            ToMatchScene.WarmUp => ApiHelper.StartWarmUpMatch(),
            _ => null,
        };

    /// <summary>Creates a match of the kind that the server has sent.</summary>
    public static LocalMatch Create(MatchClient client) =>
        client.Match.Type switch
        {
            Match.Roulette => new RouletteMatch(client),
            Match.Aimed => new AimedMatch(client),
            Match.Chase => new ChaseMatch(client),
            _ => new LocalMatch(client),
        };

    public CaptainedMatch Captained { get; }

    /// <summary>
    /// Whether the manager is returning to a match that has already begun. If so, the teams aren't introduced again.
    /// </summary>
    public bool IsResumed => savedMatch.Answers.Count > 0;

    /// <summary>
    /// Called after the teams have been introduced. Replays what the manager has already played, to fill the
    /// scorecards.
    /// </summary>
    public virtual void Start()
    {
        foreach (var (i, answer) in savedMatch.Answers.Index())
        {
            var matchEvent = Captained.ReplayStep(answer);
            string commentary = savedMatch.CommentaryOf(i);
            if (matchEvent != null && commentary != "")
                matchEvent.Commentary = commentary;
        }
    }

    /// <summary>Takes the next event from the match. Returns null if there is none yet.</summary>
    public virtual MatchEvent? TakeNextEvent() => Captained.TakeNextEvent();

    /// <summary>
    /// Whether the manager is skipping balls. Skipped balls are played without the manager, and nothing is celebrated.
    /// </summary>
    public bool IsSkipping { get; protected set; }

    /// <summary>
    /// Whether to leave out the introductions of new players and the summaries of overs, because there would be too
    /// many.
    /// </summary>
    public virtual bool IsBrief => IsSkipping;

    /// <summary>Whether to ask the manager a question. If not, its default answer is used.</summary>
    public virtual bool ShouldAsk(MatchEvent question) => !IsSkipping;

    /// <summary>Whether the manager can change their team's aggression.</summary>
    public virtual bool HasTactics => true;

    /// <summary>
    /// The speed for an innings that is about to begin. Null keeps the speed of the previous innings.
    /// </summary>
    public virtual float? DefaultSpeed => null;

    /// <summary>
    /// How aggressively the opponent sets the field, as in <see cref="Aggression"/>. Outside a powerplay, five men guard
    /// the rope.
    /// </summary>
    public virtual int OpponentAggression => Aggression.Defensive;

    /// <summary>Shows a ball, and waits until everybody is ready for the next one.</summary>
    /// <param name="onOutcomeVisible">Called when the outcome of the ball becomes visible.</param>
    /// <returns>The manager's decision about the ball, or null if there was none to make.</returns>
    public virtual async Task<NamedValues?> PlayBall(MatchEvent ball, Action onOutcomeVisible)
    {
        if (IsSkipping)
        {
            Captained.ResolveBall(ball, null);
            await Client.RootView.Screen!.Time.Seconds(SecondsPerSkippedBall);
            onOutcomeVisible();
            return null;
        }
        var decision = ball.Runs == BallOutcome.Roulette ? await Client.Ask(ball) : null;
        Captained.ResolveBall(ball, decision);
        await Client.PlayOnGround(ball, onOutcomeVisible);
        if (ShouldOfferSkipping())
            await OfferSkipping(ball);
        return decision;
    }

    bool ShouldOfferSkipping()
    {
        if (!Match.IsDecided || Match.BallsLeft <= MaxBallsToPlayOut)
            return false;
        // a manager who played on for a star is asked again once the star is won or lost
        bool isStarSettled = starWhenAsked != null && Match.OpenStarAim == null;
        return !hasOfferedSkipping || isStarSettled;
    }

    /// <summary>Asks whether to skip the remaining balls, because the match is already decided.</summary>
    async Task OfferSkipping(MatchEvent ball)
    {
        hasOfferedSkipping = true;
        starWhenAsked = Match.OpenStarAim;
        var panel = new SkipRestPanel(Client, ball);
        await Client.ShowPrompt(panel);
        IsSkipping = panel.SkipsRest;
        if (IsSkipping)
            Captained.Wheel?.IsAutoModeEnabled = true;
    }

    /// <summary>Stores a decision before its outcome is shown, so that the manager can't take it back.</summary>
    public void Commit(NamedValues decision) => savedMatch.AddPending(Captained.CreateAnswer(decision));

    /// <summary>Called when an event has been shown, with the manager's decision, if there was one.</summary>
    public void Answer(MatchEvent matchEvent, NamedValues? decision) =>
        savedMatch.Add(Captained.Answer(matchEvent, decision), matchEvent.Commentary);

    /// <summary>
    /// Shows the target between the innings. On the world tour, where the manager takes over at half-time, the
    /// assistant also explains what their side has to do.
    /// </summary>
    public virtual async Task ShowTarget()
    {
        await Client.ShowTarget();
        if (Match.TourFirstInnings is { HasWonBefore: false } tour)
        {
            int runs = Match.FirstInnings.TotalRuns;
            var lesson = MatchLessons.HalfTime(tour.WorldTourTeamNumber, Client.Opponent.Name, runs);
            await Client.Explain(lesson, (MatchView)Client.RootView);
        }
    }

    /// <summary>Called when the manager leaves before the end.</summary>
    public void Forfeit() => Client.Game.Matches.ForfeitMatch(savedMatch);

    /// <summary>
    /// Called when the last event has been shown. Sends the result to the server, which responds with the summary. If
    /// the manager isn't signed in, or the server can't be reached, the match shows the result itself.
    /// </summary>
    /// <param name="celebration">The celebration of the result, which may still be running.</param>
    public async Task End(Wait celebration)
    {
        var sending = SendResult();
        savedMatch.Delete();
        await celebration;
        if (!sending.IsCompleted)
            Client.ShowComment("Your result is on its way to the server …");
        var summary = await sending;
        if (summary == null)
        {
            await ShowResultWithoutServer();
            return;
        }
        bool isAccepted = Client.CheckResponse(summary);
        if (isAccepted)
            Client.ShowSummary(summary);
        else
            Client.GoBackToPages();
    }

    /// <summary>
    /// Sends the result to the server, and keeps it on this machine until it has arrived. Returns the response, or null
    /// if the manager isn't signed in, or if the server can't be reached.
    /// </summary>
    Task<MatchSummaryData?> SendResult()
    {
        var game = Client.Game;
        if (!game.Server.IsSignedIn)
            return Task.FromResult<MatchSummaryData?>(null);
        var result = game.Matches.SaveResult(Client.MatchData, savedMatch.Answers);
        return game.Matches.SendResult(result);
    }

    async Task ShowResultWithoutServer()
    {
        if (Client.Game.Server.IsSignedIn)
            Client.Game.Dialogs.ShowToast(
                "The server can't be reached. Your result is safe here, and will be sent as soon as possible."
            );
        await Client.Ask(Match.Events[^1]);
        Client.GoBackToPages();
    }
}
