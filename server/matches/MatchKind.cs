namespace Vantrel.Server;

/// <summary>
/// What a match is played for: what its result changes, and what it pays. A new kind is a class of its own, which is found by
/// itself; matches keep its name.
/// </summary>
/// <remarks>
/// Matches that managers play themselves are of a <see cref="FiveOverKind"/>, those that the server plays of a <see cref="ClubMatchKind"/>.
/// </remarks>
abstract class MatchKind(World world)
{
    protected readonly World World = world;

    /// <summary>Stored with every match, so it stays as it is.</summary>
    public abstract string Name { get; }
}

/// <summary>All kinds of match by their names.</summary>
sealed class MatchKinds(World world)
{
    readonly Dictionary<string, MatchKind> kinds =
        Types.Of<MatchKind>().Select(type => (MatchKind)Activator.CreateInstance(type, world)!).ToDictionary(kind => kind.Name);

    public T Find<T>(string name) where T : MatchKind => (T)kinds[name];

    /// <summary>The one kind that is of this class.</summary>
    public T Find<T>() where T : MatchKind => Of<T>().Single();

    public IEnumerable<T> Of<T>() where T : MatchKind => kinds.Values.OfType<T>();
}

sealed partial class World
{
    public MatchKinds MatchKinds => field ??= Part<MatchKinds>();
}
