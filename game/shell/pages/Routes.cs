using System.Reflection;
using System.Text.Json.Serialization;

namespace Vantrel.Game;

/// <summary>
/// All pages of the game, found by reflection. Servers name a page by its path. Letter case and folders in the path are
/// ignored.
/// </summary>
public static class Routes
{
    public static IReadOnlyDictionary<Type, PageAttribute> Pages { get; } =
        typeof(Routes)
            .Assembly.GetTypes()
            .Where(type => type.IsDefined(typeof(PageAttribute)))
            .ToDictionary(type => type, type => type.GetCustomAttribute<PageAttribute>()!);

    static readonly Dictionary<string, Type> byName = Pages
        .SelectMany(page => page.Value.OtherNames.Append(page.Value.Name).Select(name => (name, page.Key)))
        .ToDictionary(StringComparer.OrdinalIgnoreCase);

    static readonly Dictionary<Type, Type> controllers = FindControllerTypes(areClassic: false);
    static readonly Dictionary<Type, Type> classics = FindControllerTypes(areClassic: true);

    static Dictionary<Type, Type> FindControllerTypes(bool areClassic) =>
        typeof(Routes)
            .Assembly.GetTypes()
            .Where(type =>
                !type.IsAbstract
                && type.IsSubclassOf(typeof(BaseController))
                && type.IsDefined(typeof(ClassicAttribute)) == areClassic
            )
            .Select(type => (Route: RouteTypeOf(type), type))
            .Where(page => page.Route != null)
            .ToDictionary(page => page.Route!, page => page.type);

    public static PageAttribute PageOf(Route route) => Pages[route.GetType()];

    /// <param name="classic">Whether the manager has chosen the classic pages.</param>
    internal static PagePlacement PlacementOf(Route route, bool classic) =>
        (classic ? ClassicTypeOf(route)?.GetCustomAttribute<ClassicAttribute>()!.Placement : null)
        ?? PageOf(route).Placement;

    static Type? ClassicTypeOf(Route route) =>
        route.SupportsClassic ? classics.GetValueOrDefault(route.GetType()) : null;

    /// <param name="classic">Whether to create the classic page, if there is one.</param>
    internal static BaseController CreateController(Route route, bool classic) =>
        (BaseController)Activator.CreateInstance(ControllerTypeOf(route, classic))!;

    internal static Type ControllerTypeOf(Route route, bool classic) =>
        (classic ? ClassicTypeOf(route) : null) ?? controllers[route.GetType()];

    /// <summary>Creates the route to a page that a server names.</summary>
    /// <exception cref="ArgumentException">There is no such page, or an argument is missing.</exception>
    public static Route Create(string path, NamedValues arguments)
    {
        string name = NameIn(path);
        if (!byName.TryGetValue(name, out var type))
            throw new ArgumentException($"There is no page \"{name}\"");
        var constructor = type.GetConstructors().MaxBy(constructor => constructor.GetParameters().Length)!;
        var route = (Route)constructor.Invoke([.. constructor.GetParameters().Select(Argument)]);
        return arguments.GetBool(Json.KeyOf(nameof(Route.DontAddLastPageToStack)), false)
            ? route with
            {
                DontAddLastPageToStack = true,
            }
            : route;

        object? Argument(ParameterInfo parameter)
        {
            string key = KeyOf(type.GetProperty(parameter.Name!)!);
            return Value(key, parameter.ParameterType)
                ?? (
                    parameter.HasDefaultValue
                        ? parameter.DefaultValue
                        : throw new ArgumentException($"The page \"{name}\" lacks \"{key}\"")
                );
        }

        object? Value(string key, Type type) =>
            type == typeof(int)
                ? arguments.IntValues.TryGetValue(key, out int number)
                    ? number
                    : null
                : type == typeof(bool)
                    ? arguments.BoolValues.TryGetValue(key, out bool flag)
                        ? flag
                        : null
                    : type == typeof(string)
                        ? arguments.StringValues.GetValueOrDefault(key)
                        : null;
    }

    /// <summary>Returns the arguments of a route, with the keys that <see cref="Create"/> expects.</summary>
    public static NamedValues ArgumentsOf(Route route)
    {
        var arguments = new NamedValues();
        foreach (var property in route.GetType().GetProperties(BindingFlags.Instance | BindingFlags.Public))
            switch (KeyOf(property), property.GetValue(route))
            {
                case (var key, int number):
                    arguments.SetInt(key, number);
                    break;
                case (var key, bool flag):
                    arguments.SetBool(key, flag);
                    break;
                case (var key, string text):
                    arguments.SetString(key, text);
                    break;
            }
        return arguments;
    }

    /// <summary>Returns the key that servers use for an argument. It may differ from the argument's name.</summary>
    static string KeyOf(PropertyInfo argument) =>
        argument.GetCustomAttribute<JsonPropertyNameAttribute>()?.Name ?? Json.KeyOf(argument.Name);

    static string NameIn(string path) => path[(path.LastIndexOf('/') + 1)..];

    static Type? RouteTypeOf(Type controller)
    {
        for (var type = controller; type != null; type = type.BaseType)
            if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(PageController<,>))
                return type.GetGenericArguments()[1];
        return null;
    }
}
