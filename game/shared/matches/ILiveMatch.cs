namespace Vantrel.Game;

/// <summary>A match that the manager watches while it is played. Nothing else in the game is ahead of what he has seen.</summary>
public interface ILiveMatch
{
    /// <summary>So many of its events.</summary>
    int Seen { get; }

    /// <summary>Goes on when he has seen all of which others can talk who watch the same match.</summary>
    /// <param name="seen">So much they had seen; 0: they may have known all that was told so many seconds ago.</param>
    Task UntilSeen(int seen, double ago);

    /// <summary>Has the match's card say no more than he knows. Those of others stay as they are.</summary>
    void HoldBack(Match card);
}
