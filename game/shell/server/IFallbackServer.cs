namespace Vantrel.Game;

/// <summary>
/// A server on this machine that stands in while the server on which the manager wants to play (the wanted server)
/// can't be reached. The club is moved to the wanted server later, with everything that it has achieved until then.
/// </summary>
public interface IFallbackServer
{
    /// <summary>Whether the manager currently plays on this machine's server.</summary>
    bool IsActive { get; }

    /// <summary>
    /// The identity for requests to the server that the manager wants to play on, while they play on this machine's
    /// server instead.
    /// </summary>
    ApiIdentity WantedIdentity { get; }

    /// <summary>The reason shown to the manager when the server that they want to play on can't be reached.</summary>
    string UnreachableReason { get; }

    /// <summary>The club that the manager has played offline on this machine, or null if there is none.</summary>
    MovableClub? MovableClub { get; }

    /// <summary>Switches to this machine's server, which answers all requests from now on.</summary>
    void Activate();

    /// <summary>
    /// Exports the club for the wanted server. Returns null if this machine's server isn't running or doesn't know the
    /// manager.
    /// </summary>
    OfflineClubData? ExportClub();

    /// <summary>Switches to the wanted server after the club has been moved there.</summary>
    void Deactivate();

    /// <summary>
    /// Called when the club has moved. Records the move in the preferences, and then archives this machine's copy of
    /// the club's world.
    /// </summary>
    void Archive();
}

/// <summary>A club on this machine that can be moved to another server.</summary>
/// <param name="Export">Exports the club. Returns null while the club is open in another window.</param>
/// <param name="SeenHints">The explanations that the manager has already seen and doesn't need again: see
/// <see cref="Game.SeenHints.ReadFrom"/>.</param>
public sealed record MovableClub(Func<Task<OfflineClubData?>> Export, IReadOnlyDictionary<string, int> SeenHints);
