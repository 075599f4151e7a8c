namespace Vantrel.Game;

/// <summary>
/// Every ball that the manager's batsmen face fills their elixir. He spends it on stars for the one on strike, whenever he
/// likes; while a ball is played, they are for the one who faces the next.
/// </summary>
sealed class MatchElixir(MatchClient client)
{
    (Node From, Func<Node> To)? wanted;
    bool nextBallIsSettled, isBall;

    /// <summary>There is more of it, or less, or it is about to be used.</summary>
    public event Action? Changed;

    /// <summary>It counts in this innings.</summary>
    public bool Counts => client.Match.ShowElixirInF5 && client.Wheel == null && client.Bats;

    /// <summary>It can be used now, and hasn't been asked for.</summary>
    public bool CanBeUsed => wanted == null && client.Match.GetCurrentInnings().ElixirLevel > 0;

    /// <param name="from">What has been pressed.</param>
    /// <param name="to">Who gets the stars, asked when they fly.</param>
    public void Use(Node from, Func<Node> to)
    {
        client.Game.Assistant.StopPointing();
        wanted = (from, to);
        if (nextBallIsSettled) Tell();
        else Pour();
    }

    public void Tell() => Changed?.Invoke();

    /// <summary>What comes next is a ball, for which it is too late, or leaves time.</summary>
    public void Follow(MatchEvent matchEvent)
    {
        isBall = matchEvent.IsBall();
        nextBallIsSettled = isBall || !CaptainedCourse.IsAnswered(matchEvent);
        if (!nextBallIsSettled) Pour();
    }

    /// <summary>From here on until the next ball, stars count for it.</summary>
    public void Pour()
    {
        nextBallIsSettled = false;
        var match = client.Match;
        if (match.Striker == null || match.HasInningsEnded()) wanted = null;
        // after an over's last ball, the strike is still to change
        bool changesEnds = isBall && match.GetCurrentInnings().TotalBalls % 6 == 0;
        if (wanted is var (from, to) && !changesEnds)
        {
            wanted = null;
            client.GiveStars(from, to);
        }
        Tell();
    }
}
