using System.Reflection;

namespace Vantrel.Server;

/// <summary>
/// Lists the names under which the world is stored: the fields of all entities, and of all objects in them. Each is
/// followed by the type of its value, such as "Club.Money number".
/// </summary>
static class StoredNames
{
    /// <summary>
    /// Returns the fields of all stored classes. The database compares them with those in a world's file, to find out
    /// whether this version can read it.
    /// </summary>
    public static IEnumerable<string> All()
    {
        var classes = Types.DerivedFrom<Entity>().ToList();
        var names = new List<string>();
        // the list grows during the loop, because KindOf adds the classes of objects that it finds
        for (int i = 0; i < classes.Count; i++)
            foreach (var (key, type) in Json.KeysOf(classes[i]))
                names.Add($"{NameOf(classes[i])}.{key} {KindOf(type)}");
        return names.Order(StringComparer.Ordinal);

        string KindOf(Type type)
        {
            type = Nullable.GetUnderlyingType(type) ?? type;
            if (type == typeof(string))
                return "text";
            if (type == typeof(bool))
                return "flag";
            if (type.IsPrimitive)
                return "number";
            if (type.IsGenericType)
            {
                var arguments = type.GetGenericArguments();
                string collection = arguments.Length == 1 ? "list" : "map";
                return $"{collection} of {KindOf(arguments[^1])}";
            }
            if (!classes.Contains(type))
                classes.Add(type);
            return NameOf(type);
        }
    }

    /// <summary>The name under which a class is stored. For an entity, this is also the name of the table.</summary>
    public static string NameOf(Type type) => type.GetCustomAttribute<StoredAsAttribute>()?.Name ?? type.Name;
}
