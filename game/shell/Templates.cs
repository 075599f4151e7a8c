namespace Vantrel.Game;

/// <summary>
/// The pages and popups that can be opened by name, by the game and by what the server sends. Letter case doesn't
/// count. Each feature lists its own.
/// </summary>
public static class Templates
{
    static readonly Dictionary<string, Func<BaseController>> all = new(StringComparer.OrdinalIgnoreCase);

    static void Add(IEnumerable<KeyValuePair<string, Func<BaseController>>> pages)
    {
        foreach (var (path, make) in pages) all.Add(path, make);
    }

    public static bool Has(string path) => all.ContainsKey(path);

    internal static BaseController Make(string path) => all[path]();
}
