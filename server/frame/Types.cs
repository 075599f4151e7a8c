namespace Vantrel.Server;

/// <summary>Finds classes by reflection, so that nobody has to list them: for example entities and endpoints.</summary>
static class Types
{
    /// <summary>
    /// All concrete classes that derive from <typeparamref name="T"/> or implement it, ordered by name.
    /// </summary>
    public static IEnumerable<Type> DerivedFrom<T>() =>
        typeof(Types)
            .Assembly.GetTypes()
            .Where(type => type is { IsClass: true, IsAbstract: false } && type.IsAssignableTo(typeof(T)))
            .OrderBy(type => type.Name, StringComparer.Ordinal);
}
