namespace Vantrel.Server;

/// <summary>
/// The occasion for which a match is played, such as a league or a cup: it decides what the result changes and what it pays. Each kind is a class,
/// which is found automatically. Matches store its name.
/// </summary>
/// <remarks>
/// Matches that managers play themselves are of a <see cref="FiveOverKind"/>, those that the server plays of a <see cref="ClubMatchKind"/>.
/// </remarks>
abstract class MatchKind(World world)
{
    protected readonly World World = world;

    /// <summary>Stored with every match, so it must never be changed.</summary>
    public abstract string Name { get; }
}

/// <summary>All kinds of match by their names.</summary>
sealed class MatchKinds(World world)
{
    readonly Dictionary<string, MatchKind> kinds =
        Types.Of<MatchKind>().Select(type => (MatchKind)Activator.CreateInstance(type, world)!).ToDictionary(kind => kind.Name);

    public T Find<T>(string name) where T : MatchKind => (T)kinds[name];

    /// <summary>Returns the only kind that is of the given class.</summary>
    public T Find<T>() where T : MatchKind => Of<T>().Single();

    public IEnumerable<T> Of<T>() where T : MatchKind => kinds.Values.OfType<T>();
}

sealed partial class World
{
    public MatchKinds MatchKinds => field ??= Component<MatchKinds>();
}
