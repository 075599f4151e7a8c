namespace Vantrel.Game;

/// <summary>What news is worth: the first is told first, and all from feats on waits until the manager is at rest.</summary>
enum Worth { Call, Result, Feat, Reward, Idea }

/// <summary>
/// Tells one kind of news that the server has for a manager wherever he is. The kinds are found by themselves: whoever adds
/// one writes a class for it, beside the pages that it is about.
/// </summary>
abstract class News
{
    static readonly Dictionary<string, News> all = typeof(News).Assembly.GetTypes()
        .Where(type => type.IsSubclassOf(typeof(News)) && !type.IsAbstract).Select(type => (News)Activator.CreateInstance(type)!)
        .SelectMany(news => news.Types.Select(type => (type, news))).ToDictionary();

    /// <summary>None for a kind that only a later server knows.</summary>
    public static News? Of(string type) => all.GetValueOrDefault(type);

    /// <summary>As the server calls them.</summary>
    protected abstract string[] Types { get; }

    public virtual Worth Worth => Worth.Idea;

    /// <summary>It takes no press, and so is told wherever the manager is.</summary>
    public virtual bool GoesByItself(UniversalPopup popup) => false;

    /// <summary>How busy he can be when he is told anything else.</summary>
    public virtual Attention MostAttention(UniversalPopup popup) =>
        Worth switch { <= Worth.Result => Attention.Some, Worth.Feat => Attention.Little, _ => Attention.None };

    /// <summary>Done when the manager is through with it.</summary>
    public abstract Task Tell(UniversalPopupController desk, UniversalPopup popup);

    /// <summary>Something that may still move when he goes on: the server knows by now that he has seen them.</summary>
    public virtual void Follow(UniversalPopupController desk, IReadOnlyList<UniversalPopup> popups) { }

    /// <summary>A line in the story of what has happened while he was away; null: it is told by itself.</summary>
    public virtual StoryLine? InAStory(UniversalPopup popup) => null;
}

/// <summary>News of which much may wait, and which is told at once then.</summary>
abstract class GatheredNews : News
{
    public sealed override Task Tell(UniversalPopupController desk, UniversalPopup popup) => Tell(desk, [popup]);

    /// <param name="popups">The oldest first.</param>
    public abstract Task Tell(UniversalPopupController desk, IReadOnlyList<UniversalPopup> popups);
}
