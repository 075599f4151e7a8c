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

    /// <summary>The types of the routes, by all names of their pages.</summary>
    static readonly Dictionary<string, Type> routeTypes = FindRouteTypes();

    /// <summary>The types of the controllers, by the types of their routes.</summary>
    static readonly Dictionary<Type, Type> controllerTypes = FindControllerTypes(areClassic: false);
    static readonly Dictionary<Type, Type> classicControllerTypes = FindControllerTypes(areClassic: true);

    static Dictionary<string, Type> FindRouteTypes()
    {
        var types = new Dictionary<string, Type>(StringComparer.OrdinalIgnoreCase);
        foreach (var (type, page) in Pages)
        {
            types.Add(page.Name, type);
            foreach (string name in page.OtherNames)
                types.Add(name, type);
        }
        return types;
    }

    static Dictionary<Type, Type> FindControllerTypes(bool areClassic)
    {
        var types = new Dictionary<Type, Type>();
        foreach (var type in typeof(Routes).Assembly.GetTypes())
        {
            if (type.IsAbstract || !type.IsSubclassOf(typeof(BaseController)))
                continue;
            bool isClassic = type.IsDefined(typeof(ClassicAttribute));
            if (isClassic == areClassic && RouteTypeOf(type) is { } routeType)
                types.Add(routeType, type);
        }
        return types;
    }

    public static PageAttribute PageOf(Route route) => Pages[route.GetType()];

    /// <param name="classic">Whether the manager has chosen the classic pages.</param>
    internal static PagePlacement PlacementOf(Route route, bool classic)
    {
        var classicControllerType = FindClassicControllerType(route, classic);
        var classicPlacement = classicControllerType?.GetCustomAttribute<ClassicAttribute>()!.Placement;
        return classicPlacement ?? PageOf(route).Placement;
    }

    /// <param name="classic">Whether to create the classic page, if there is one.</param>
    internal static BaseController CreateController(Route route, bool classic) =>
        (BaseController)Activator.CreateInstance(ControllerTypeOf(route, classic))!;

    internal static Type ControllerTypeOf(Route route, bool classic) =>
        FindClassicControllerType(route, classic) ?? controllerTypes[route.GetType()];

    static Type? FindClassicControllerType(Route route, bool classic)
    {
        if (!classic || !route.SupportsClassic)
            return null;
        return classicControllerTypes.GetValueOrDefault(route.GetType());
    }

    /// <summary>Creates the route to a page that a server names.</summary>
    /// <exception cref="ArgumentException">There is no such page, or an argument is missing.</exception>
    public static Route Create(string path, NamedValues arguments)
    {
        string pageName = path[(path.LastIndexOf('/') + 1)..];
        if (!routeTypes.TryGetValue(pageName, out var routeType))
            throw new ArgumentException($"There is no page \"{pageName}\"");
        var constructor = routeType.GetConstructors().Single();
        object?[] values = [.. constructor.GetParameters().Select(GetValue)];
        var route = (Route)constructor.Invoke(values);

        bool replacesLastPage = arguments.GetBool(Json.KeyOf(nameof(Route.DontAddLastPageToStack)), false);
        return replacesLastPage ? route with { DontAddLastPageToStack = true } : route;

        object? GetValue(ParameterInfo parameter)
        {
            string key = KeyOf(routeType.GetProperty(parameter.Name!)!);
            if (FindValue(arguments, key, parameter.ParameterType) is { } value)
                return value;
            if (parameter.HasDefaultValue)
                return parameter.DefaultValue;
            throw new ArgumentException($"The page \"{pageName}\" lacks \"{key}\"");
        }
    }

    /// <summary>Returns the argument with the given key and type. Null if there is none.</summary>
    static object? FindValue(NamedValues arguments, string key, Type type)
    {
        if (type == typeof(int))
            return arguments.IntValues.TryGetValue(key, out int number) ? number : null;
        if (type == typeof(bool))
            return arguments.BoolValues.TryGetValue(key, out bool flag) ? flag : null;
        if (type == typeof(string))
            return arguments.StringValues.GetValueOrDefault(key);
        return null;
    }

    /// <summary>Returns the arguments of a route, with the keys that <see cref="Create"/> expects.</summary>
    public static NamedValues ArgumentsOf(Route route)
    {
        var arguments = new NamedValues();
        foreach (var property in route.GetType().GetProperties(BindingFlags.Instance | BindingFlags.Public))
        {
            string key = KeyOf(property);
            switch (property.GetValue(route))
            {
                case int number:
                    arguments.SetInt(key, number);
                    break;
                case bool flag:
                    arguments.SetBool(key, flag);
                    break;
                case string text:
                    arguments.SetString(key, text);
                    break;
            }
        }
        return arguments;
    }

    /// <summary>Returns the key that servers use for an argument. It may differ from the argument's name.</summary>
    static string KeyOf(PropertyInfo argument) =>
        argument.GetCustomAttribute<JsonPropertyNameAttribute>()?.Name ?? Json.KeyOf(argument.Name);

    /// <summary>Returns the type of the route to a controller's page. Null if the controller has no page.</summary>
    static Type? RouteTypeOf(Type controllerType)
    {
        for (var type = controllerType; type != null; type = type.BaseType)
            if (type.IsGenericType && type.GetGenericTypeDefinition() == typeof(PageController<,>))
                return type.GetGenericArguments()[1];
        return null;
    }
}
