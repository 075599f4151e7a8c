namespace Vantrel.Game;

[Page("UniversalPopup", Placement = PagePlacement.Popup)]
public sealed record ToNewsPopups : Route;

/// <summary>
/// Decides when the server's news is shown. Nothing covers a page on which something is live or time is running out.
/// Results are shown as soon as the manager can pay attention, and everything else when they aren't busy. Each kind of
/// news has a subclass of <see cref="News"/> that displays it. The server keeps news until the manager has seen it.
/// </summary>
public sealed class NewsPopupController : NewsControllerBase<ToNewsPopups>
{
    internal const double CheckInterval = .2;

    readonly HashSet<int> shownIds = [];
    List<NewsPopup> waiting = [];
    BaseController? openedPage;
    int? lastNewsCount;

    /// <summary>Whether there is news that can be shown over the current page.</summary>
    public bool HasNews => lastNewsCount != NewsCount || waiting.Exists(CanShow);

    int NewsCount => Game.Manager.NewsPopupCount;

    /// <summary>
    /// Whether the manager can be interrupted now. Banners and toasts that are already visible have to disappear first.
    /// </summary>
    internal bool CanInterrupt =>
        Game.Attention < Attention.All
        && Game.IsManagerIdle
        && Game.PopupLayer.FindDeep<Banner>() == null
        && Game.PopupLayer.FindDeep<Toast>() == null;

    protected override async Task ShowNews()
    {
        bool hasMore = true;
        while (hasMore)
        {
            // news that can't be shown over the current page doesn't count, so the server isn't asked again for nothing
            while (!HasNews || !CanInterrupt)
                await RealSeconds(CheckInterval);
            // requested again each time, since more important news may have arrived
            if (await Request(ApiHelper.GetPopups(), quiet: true) is not { } response)
                return;
            lastNewsCount = NewsCount;
            waiting = response.PopupList.FindAll(popup => !shownIds.Contains(popup.Id));
            var next = waiting.Where(CanShow).MinBy(popup => News.FindFor(popup.Type)?.Priority);
            if (next != null && CanInterrupt)
                await ShowWithRelated(next);
            // more news may have arrived while the manager was reading
            hasMore = waiting.Count > 0 || NewsCount > 0;
        }
    }

    /// <summary>
    /// Whether the news can be shown now. The manager isn't interrupted on a page that they have just opened from other
    /// news, and a suggestion is never shown right after other news. Also true for news of a type that this version of
    /// the game doesn't know, so that it can be skipped.
    /// </summary>
    bool CanShow(NewsPopup popup)
    {
        if (News.FindFor(popup.Type) is not { } news || news.ClosesAutomatically(popup))
            return true;
        if (Game.Page == openedPage)
            return false;
        bool wasInterrupted = Game.Frame?.WasInterrupted == true;
        if (wasInterrupted && news.Priority == NewsPriority.Suggestion)
            return false;
        return Game.Attention <= news.GetMaxAttention(popup);
    }

    /// <summary>Shows a piece of news, together with any related news that is also waiting.</summary>
    async Task ShowWithRelated(NewsPopup next)
    {
        var page = Game.Page;
        var news = News.FindFor(next.Type);
        List<NewsPopup> shown = [next];
        await TryShow(async () =>
        {
            // several events that the manager has missed are told together, as one story
            var missed = waiting.FindAll(HappenedWhileAway);
            bool isPartOfStory = missed.Count > 1 && missed.Contains(next);
            if (isPartOfStory)
            {
                shown = missed;
                await ShowStory(missed);
            }
            else if (news is CombinedNews combinedNews)
            {
                shown = waiting.FindAll(popup => News.FindFor(popup.Type) == news && CanShow(popup));
                await combinedNews.Show(this, shown);
            }
            else if (news != null)
                await news.Show(this, next);
        });
        bool hasOpenedPage = Game.Page != page;
        if (hasOpenedPage)
            openedPage = Game.Page;

        waiting.RemoveAll(shown.Contains);
        foreach (var popup in shown)
            await MarkSeen(popup);
        // request the news again, because a newer result may have replaced the one that the manager was reading
        lastNewsCount = null;
        RootView.Screen!.RunGuarded(() => news?.OnSeen(this, shown));
    }

    async Task ShowStory(List<NewsPopup> missed)
    {
        var lines = missed.Select(popup => News.FindFor(popup.Type)!.GetStoryLine(popup)!);
        var story = new StoryPopup([.. lines]);
        await Show(story);
        if (story.IsAccepted)
            Game.Go(new ToLeague());
    }

    async Task MarkSeen(NewsPopup popup)
    {
        shownIds.Add(popup.Id);
        var request = ApiHelper.MarkPopupSeen(popup.Id);
        var answer = await Request(request, quiet: true);
        // repeated while the connection is broken, because the server would otherwise send the news again
        while (answer == null && Game.Server.IsDisconnected)
        {
            await RealSeconds(1);
            answer = await Request(request, quiet: true);
        }
    }

    static bool HappenedWhileAway(NewsPopup popup) =>
        popup.HappenedWhileAway && News.FindFor(popup.Type)?.GetStoryLine(popup) != null;

    /// <inheritdoc cref="NewsPopupView.Show"/>
    internal Task Show(PopupView popup, string? sound = null) => View.Show(popup, sound);
}
