namespace Vantrel.Game;

/// <summary>
/// The server of this machine, for as long as the one on which the manager wants to play can't be reached. What he does goes
/// there with his club later.
/// </summary>
public interface IStandIn
{
    /// <summary>The manager plays on this machine for now.</summary>
    bool Plays { get; }

    /// <summary>How the wanted server is asked while it isn't the one on which the manager plays.</summary>
    ApiIdentity Wanted { get; }

    /// <summary>Why the wanted server can't be reached, in words for the manager.</summary>
    string Trouble { get; }

    /// <summary>
    /// Brings the papers of the club that the manager has played on this machine without another server; it can't come along while it is open in
    /// another window. Null: he has none.
    /// </summary>
    Func<Task<UserOfflineData?>>? HomeClub { get; }

    /// <summary>From now on this machine answers.</summary>
    void Begin();

    /// <summary>What the club takes along.</summary>
    UserOfflineData? Papers();

    /// <summary>The club has moved: the wanted server answers from now on.</summary>
    void End();

    /// <summary>The game knows where the club is now. As soon as that is on disk, nothing needs what was here any more.</summary>
    void PutAway();
}
