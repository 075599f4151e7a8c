namespace Vantrel.Game;

/// <summary>
/// The elixir of the manager's batsmen, which fills up with every ball that they face. The manager can use it at any
/// time to give stars to the batsman on strike. If it is used during a ball, the stars go to the batsman who faces the
/// next one.
/// </summary>
sealed class MatchElixir(MatchClient client)
{
    /// <summary>
    /// The nodes between which the stars will fly, once the manager has asked for the elixir. Null if it isn't waiting
    /// to be used.
    /// </summary>
    (Node From, Func<Node> To)? request;

    /// <summary>Whether the outcome of the next ball has been decided, so that the elixir can't affect it.</summary>
    bool isNextBallSettled;

    /// <summary>Whether the event that is being shown is a ball.</summary>
    bool isShowingBall;

    /// <summary>Raised when the amount of elixir has changed, or when it is about to be used.</summary>
    public event Action? Changed;

    /// <summary>Whether elixir can be used in this innings.</summary>
    public bool IsAllowed => client.Match.HasElixir && client.Wheel == null && client.IsBatting;

    /// <summary>Whether there is elixir to use, and the manager hasn't asked for it yet.</summary>
    public bool CanBeUsed => request == null && client.Match.GetCurrentInnings().ElixirLevel > 0;

    /// <param name="from">The node that has been pressed, from which the stars fly.</param>
    /// <param name="to">Returns the node to which the stars fly. Called when they set off.</param>
    public void Use(Node from, Func<Node> to)
    {
        client.Game.Assistant.StopPointing();
        request = (from, to);
        if (isNextBallSettled)
            RaiseChanged();
        else
            UseIfRequested();
    }

    public void RaiseChanged() => Changed?.Invoke();

    /// <summary>
    /// Called before an event is shown. If the outcome of the next ball has already been decided, the elixir is saved
    /// for a later ball.
    /// </summary>
    public void OnEvent(MatchEvent matchEvent)
    {
        isShowingBall = matchEvent.IsBall();
        isNextBallSettled = isShowingBall || !CaptainedMatchFlow.NeedsAnswer(matchEvent);
        if (!isNextBallSettled)
            UseIfRequested();
    }

    /// <summary>
    /// Uses the elixir if the manager has asked for it. Called while the elixir can still affect the next ball.
    /// </summary>
    public void UseIfRequested()
    {
        isNextBallSettled = false;
        var match = client.Match;
        bool isNobodyOnStrike = match.Striker == null || match.HasInningsEnded();
        if (isNobodyOnStrike)
            request = null;
        // after the last ball of an over, wait until the batsmen have changed ends, so that the right one gets the
        // stars
        bool changesEnds = isShowingBall && match.GetCurrentInnings().TotalBalls % Match.BallsPerOver == 0;
        if (request is var (starsFrom, starsTo) && !changesEnds)
        {
            request = null;
            client.UseElixir(starsFrom, starsTo);
        }
        RaiseChanged();
    }
}
