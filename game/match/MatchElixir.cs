namespace Vantrel.Game;

/// <summary>
/// The elixir of the manager's batsmen, which fills up with every ball that they face. The manager can use it at any
/// time to give stars to the batsman on strike. If it is used during a ball, the stars go to the batsman who faces the
/// next one.
/// </summary>
sealed class MatchElixir(MatchClient client)
{
    (Node From, Func<Node> To)? requested;
    bool nextBallIsSettled,
        isBall;

    /// <summary>Raised when the amount of elixir has changed, or when it is about to be used.</summary>
    public event Action? Changed;

    /// <summary>Whether elixir can be used in this innings.</summary>
    public bool IsAllowed => client.Match.HasElixir && client.Wheel == null && client.IsBatting;

    /// <summary>Whether there is elixir to use, and the manager hasn't asked for it yet.</summary>
    public bool CanBeUsed => requested == null && client.Match.GetCurrentInnings().ElixirLevel > 0;

    /// <param name="from">The node that has been pressed, from which the stars fly.</param>
    /// <param name="to">Returns the node to which the stars fly. Called when they set off.</param>
    public void Use(Node from, Func<Node> to)
    {
        client.Game.Assistant.StopPointing();
        requested = (from, to);
        if (nextBallIsSettled)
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
        isBall = matchEvent.IsBall();
        nextBallIsSettled = isBall || !CaptainedMatchFlow.NeedsAnswer(matchEvent);
        if (!nextBallIsSettled)
            UseIfRequested();
    }

    /// <summary>
    /// Uses the elixir if the manager has asked for it. Called while the elixir can still affect the next ball.
    /// </summary>
    public void UseIfRequested()
    {
        nextBallIsSettled = false;
        var match = client.Match;
        if (match.Striker == null || match.HasInningsEnded())
            requested = null;
        // after the last ball of an over, wait until the batsmen have changed ends, so that the right one gets the
        // stars
        bool changesEnds = isBall && match.GetCurrentInnings().TotalBalls % 6 == 0;
        if (requested is var (from, to) && !changesEnds)
        {
            requested = null;
            client.UseElixir(from, to);
        }
        RaiseChanged();
    }
}
