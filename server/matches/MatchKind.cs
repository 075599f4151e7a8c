namespace Vantrel.Server;

/// <summary>
/// The occasion for a match, such as a league or a cup. It determines the effects of the result, and the rewards.
/// Subclasses are found automatically, and matches store the name of their kind.
/// </summary>
/// <remarks>
/// Managers play matches of a <see cref="FiveOverKind"/> themselves. The server simulates those of a
/// <see cref="ClubMatchKind"/>.
/// </remarks>
abstract class MatchKind(World world)
{
    protected readonly World World = world;

    /// <summary>Stored with every match, so it must never be changed.</summary>
    public abstract string Name { get; }
}

/// <summary>All kinds of match, by name.</summary>
sealed class MatchKinds(World world)
{
    readonly Dictionary<string, MatchKind> kinds = Types
        .DerivedFrom<MatchKind>()
        .Select(type => (MatchKind)Activator.CreateInstance(type, world)!)
        .ToDictionary(kind => kind.Name);

    public T Find<T>(string name)
        where T : MatchKind => (T)kinds[name];

    /// <summary>Returns the kind with the given class. There must be exactly one.</summary>
    public T Find<T>()
        where T : MatchKind => FindAll<T>().Single();

    public IEnumerable<T> FindAll<T>()
        where T : MatchKind => kinds.Values.OfType<T>();
}

sealed partial class World
{
    public MatchKinds MatchKinds => field ??= Component<MatchKinds>();
}
