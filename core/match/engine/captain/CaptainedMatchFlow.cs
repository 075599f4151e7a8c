namespace Vantrel.Core;

/// <summary>
/// Plays a match in this process, with the manager as captain of the home team. Questions to the manager are events
/// with a time limit and a default choice. The match continues immediately after a milestone or the result. After any
/// other event, it waits for one answer.
/// </summary>
public abstract class CaptainedMatchFlow : MatchFlow
{
    readonly Queue<MatchEvent> upcoming = [];
    readonly IEnumerator<MatchEvent> steps;

    /// <summary>The event that must be answered before the match continues, or null if there is none.</summary>
    MatchEvent? awaited;

    protected CaptainedMatchFlow(Match match, MatchContext context)
        : base(match, context, hasCommentary: true)
    {
        steps = Play().GetEnumerator();
        match.IndexPlayers(context);
    }

    /// <summary>The decision in the last answer; null if it had none.</summary>
    protected NamedValues? Decision { get; private set; }

    /// <summary>Whether the last event has been created. After that, nothing changes the match.</summary>
    public bool HasEnded { get; private set; }

    /// <summary>The manager's team is always the home team.</summary>
    protected bool IsManagerBatting => Innings.IsHomeTeam;

    protected bool IsLastOver => Innings.OverNumber >= Match.TotalOvers;

    protected MatchBattingRecord NewestBatsman => Match.BatsmenAtCrease()[^1];

    /// <summary>Plays the whole match, from the choice of the players to the result.</summary>
    protected abstract IEnumerable<MatchEvent> Play();

    protected IEnumerable<MatchEvent> PlayFromSecondInnings(TourFirstInnings first)
    {
        Match.StartFirstInnings(isHomeTeamBattingFirst: !first.IsManagerBattingSecond);
        return PlayFromSecondInnings();
    }

    /// <summary>
    /// Plays the first innings with the default answer to every question, and returns only the events of the second
    /// innings.
    /// </summary>
    protected IEnumerable<MatchEvent> PlayFromSecondInnings()
    {
        foreach (var step in PlayInnings())
        {
            if (step.InningsNumber == 1)
                ApplyEvent(step);
            else
                yield return step;
        }
    }

    /// <summary>
    /// Returns the next event to show, or null while the match waits for an answer. The manager's time to answer the
    /// event starts now. A ball isn't on the scorecards yet: call <see cref="ApplyEvent"/> after it has been shown.
    /// </summary>
    public MatchEvent? TakeNextEvent()
    {
        if (!HasStarted)
            Continue(null);
        if (!upcoming.TryDequeue(out var matchEvent))
            return null;

        if (!matchEvent.IsBall())
            ApplyEvent(matchEvent);
        return matchEvent;
    }

    /// <summary>
    /// Answers the event that the match is waiting for, so that it continues. Answers to other events are ignored.
    /// </summary>
    /// <param name="decision">The manager's choice. Null to accept the default, or if there was no question.</param>
    public void Answer(long eventId, NamedValues? decision)
    {
        if (eventId == awaited?.Id)
            Continue(decision);
    }

    /// <summary>Continues to the next event that needs an answer.</summary>
    void Continue(NamedValues? decision)
    {
        Decision = decision;
        awaited = null;
        while (steps.MoveNext())
        {
            upcoming.Enqueue(steps.Current);
            if (NeedsAnswer(steps.Current))
                return;
        }
        HasEnded = true;
    }

    /// <summary>Whether the match waits for an answer to an event, instead of continuing immediately.</summary>
    public static bool NeedsAnswer(MatchEvent matchEvent) =>
        matchEvent.EventType
            is not (EventKind.Fifty or EventKind.Century or EventKind.WicketHaul or EventKind.MatchEnd);

    /// <summary>
    /// Sets the outcome of a ball that depends on the manager. Other balls have their outcome already.
    /// </summary>
    /// <param name="decision">The manager's choice; null if the ball was left to the players.</param>
    public virtual void ResolveBall(MatchEvent ball, NamedValues? decision) { }

    /// <summary>
    /// Updates the scorecards with an event. Call this method before the manager responds to the event. If the event is
    /// a ball, show its outcome first.
    /// </summary>
    public void ApplyEvent(MatchEvent matchEvent)
    {
        Match.Events.Add(matchEvent);
        Match.ApplyEvent(matchEvent);
        if (matchEvent.IsBall())
        {
            AddCommentary(matchEvent);
            Innings.CountLeftRightBall();
            if (Match.HasElixir)
                UpdateElixir(Innings);
        }
        if (NeedsAnswer(matchEvent))
            awaited = matchEvent;
    }

    void UpdateElixir(MatchInnings innings)
    {
        innings.AddElixirCharge();
        bool isManagerPlaying = innings.Number == 2 || Match.TourFirstInnings == null;
        if (IsManagerBatting && isManagerPlaying)
            return;

        bool isDue = innings.TotalBalls == innings.OpponentElixirBall;
        if (isDue)
            innings.UseElixir(Match);
        if (isDue || innings.TotalBalls == 1)
            innings.PlanOpponentElixir(Dice);
    }

    protected MatchEvent Ask(string eventType, int timeAllocated, NamedValues defaultChoiceData)
    {
        var question = BuildEvent(eventType, timeAllocated);
        question.DefaultChoice = defaultChoiceData;
        return question;
    }

    protected MatchEvent ShowBatsman(MatchBattingRecord batsman, int seconds)
    {
        var card = BuildEvent(EventKind.NewBatsman, seconds);
        card.BatsmanId = batsman.PlayerId;
        return card;
    }

    /// <summary>Starts the batting side's powerplay, which lasts for this over.</summary>
    protected void StartPowerplay()
    {
        var innings = Innings;
        innings.IsPowerplay = true;
        innings.HasTakenPowerplay = true;
        innings.FirstPowerplayOver = $"{innings.TotalBalls / Match.BallsPerOver}";
        Match.UpdateBatsmenStars();
    }

    protected override MatchEvent EndMatch(string lastInningsCommentary) =>
        BuildEvent(EventKind.MatchEnd, 2, lastInningsCommentary);
}
