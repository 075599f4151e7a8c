namespace Vantrel.Game;

/// <summary>
/// A live match that the manager is watching. Other parts of the game must not reveal more of it than the manager has
/// seen.
/// </summary>
public interface ILiveMatch
{
    /// <summary>The number of the match's events that the manager has seen.</summary>
    int SeenEventCount { get; }

    /// <summary>
    /// Waits until the manager has seen everything that the sender of a chat message had seen, so that the message
    /// can't give anything away.
    /// </summary>
    /// <param name="seen">The number of events that the sender had seen, or 0 if it isn't known.</param>
    /// <param name="ago">How many seconds ago the message was sent. The sender can't have seen events that arrived
    /// after that.</param>
    Task UntilSeen(int seen, double ago);

    /// <summary>
    /// Changes the match's data so that it shows no more than the manager has seen. Does nothing if the data is about
    /// another match.
    /// </summary>
    void HideUnseenEvents(Match card);
}
