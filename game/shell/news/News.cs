namespace Vantrel.Game;

/// <summary>
/// The priorities of news, highest first. News with the priority <see cref="NewsPriority.Achievement"/> or lower waits
/// until the manager isn't busy.
/// </summary>
enum NewsPriority
{
    Urgent,
    Result,
    Achievement,
    Reward,
    Suggestion,
}

/// <summary>
/// Shows one kind of news from the server, whichever page is open. Subclasses are found by reflection: to add a kind of
/// news, write a class for it next to the pages that it is about.
/// </summary>
abstract class News
{
    static readonly Dictionary<string, News> newsByType = CreateNewsByType();

    static Dictionary<string, News> CreateNewsByType()
    {
        var all = new Dictionary<string, News>();
        foreach (var type in typeof(News).Assembly.GetTypes())
        {
            if (type.IsAbstract || !type.IsSubclassOf(typeof(News)))
                continue;
            var news = (News)Activator.CreateInstance(type)!;
            foreach (string newsType in news.Types)
                all.Add(newsType, news);
        }
        return all;
    }

    /// <summary>
    /// Returns the object that shows a type of news. Null if the game doesn't know the type, because the server is
    /// newer.
    /// </summary>
    public static News? FindFor(string type) => newsByType.GetValueOrDefault(type);

    /// <summary>The server's names for the types of news that this class shows.</summary>
    protected abstract string[] Types { get; }

    public virtual NewsPriority Priority => NewsPriority.Suggestion;

    /// <summary>Whether the news disappears by itself. Such news is shown no matter how busy the manager is.</summary>
    public virtual bool ClosesAutomatically(NewsPopup popup) => false;

    /// <summary>
    /// How busy the manager may be, at most, when the news is shown. Ignored if the news closes automatically.
    /// </summary>
    public virtual Attention GetMaxAttention(NewsPopup popup) =>
        Priority switch
        {
            <= NewsPriority.Result => Attention.Some,
            NewsPriority.Achievement => Attention.Little,
            _ => Attention.None,
        };

    /// <summary>Shows the news. Completes when the manager has finished with it.</summary>
    public abstract Task Show(NewsPopupController controller, NewsPopup popup);

    /// <summary>
    /// Called after the server has been told that the manager has seen the news. Starts follow-ups that don't interrupt
    /// the manager, such as an animation.
    /// </summary>
    public virtual void OnSeen(NewsPopupController controller, IReadOnlyList<NewsPopup> popups) { }

    /// <summary>
    /// A line for the summary of what happened while the manager was away. Null if the news is always shown separately.
    /// </summary>
    public virtual StoryLine? GetStoryLine(NewsPopup popup) => null;
}

/// <summary>News that is shown together if several of its kind are waiting.</summary>
abstract class CombinedNews : News
{
    public sealed override Task Show(NewsPopupController controller, NewsPopup popup) => Show(controller, [popup]);

    /// <param name="popups">The waiting news, oldest first.</param>
    public abstract Task Show(NewsPopupController controller, IReadOnlyList<NewsPopup> popups);
}
