namespace Vantrel.Game;

/// <summary>
/// Tells one kind of news that the server has for a manager wherever he is. The kinds are found by themselves: whoever adds
/// one writes a class for it, beside the pages that it is about.
/// </summary>
abstract class News
{
    static readonly Dictionary<string, News> all = typeof(News).Assembly.GetTypes()
        .Where(type => type.IsSubclassOf(typeof(News))).Select(type => (News)Activator.CreateInstance(type)!)
        .SelectMany(news => news.Types.Select(type => (type, news))).ToDictionary();

    /// <summary>None for a kind that only a later server knows.</summary>
    public static News? Of(string type) => all.GetValueOrDefault(type);

    /// <summary>As the server calls them.</summary>
    protected abstract string[] Types { get; }

    /// <summary>Done when the manager is through with it.</summary>
    public abstract Task Tell(UniversalPopupController desk, UniversalPopup popup);
}
