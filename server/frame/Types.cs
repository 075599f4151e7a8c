namespace Vantrel.Server;

/// <summary>Finds what belongs to the server without being listed anywhere: entities, happenings and areas.</summary>
static class Types
{
    /// <summary>The classes of a kind, in the order of their names.</summary>
    public static IEnumerable<Type> Of<T>() => typeof(Types).Assembly.GetTypes()
        .Where(type => type is { IsClass: true, IsAbstract: false } && type.IsAssignableTo(typeof(T))).OrderBy(type => type.Name, StringComparer.Ordinal);
}
