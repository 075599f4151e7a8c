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

    /// <summary>The club that the manager has played on this machine without another server; null: he has none.</summary>
    HomeClub? HomeClub { get; }

    /// <summary>From now on this machine answers.</summary>
    void Begin();

    /// <summary>What the club takes along.</summary>
    UserOfflineData? Papers();

    /// <summary>The club has moved: the wanted server answers from now on.</summary>
    void End();

    /// <summary>The game knows where the club is now. As soon as that is on disk, nothing needs what was here any more.</summary>
    void PutAway();
}

/// <summary>A club that can come along to another server.</summary>
/// <param name="Papers">Brings its papers; null while it is open in another window.</param>
/// <param name="Told">What its manager needn't be told again: see <see cref="Game.Told.In"/>.</param>
public sealed record HomeClub(Func<Task<UserOfflineData?>> Papers, IReadOnlyDictionary<string, int> Told);
