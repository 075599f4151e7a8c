namespace Vantrel.Game;

[Page("UniversalPopup", Place = PagePlace.Above)]
public sealed record ToUniversalPopups : Route;

/// <summary>
/// Shows the server's news, and alone decides when: nothing covers a page on which something is live or runs out, results are shown as soon
/// as the manager can pay attention, and everything else when they are at rest. How each kind of news looks is up to its <see cref="News"/>
/// class. The server keeps news until the manager has seen it.
/// </summary>
public sealed class UniversalPopupController : NewsDesk<ToUniversalPopups>
{
    internal const double BetweenLooks = .2;

    readonly HashSet<int> told = [];
    List<UniversalPopup> waiting = [];
    BaseController? followed;
    int? counted;

    /// <summary>Whether there is news that can be shown over the current page.</summary>
    public bool HasNews => counted != Counted || waiting.Exists(MayBeTold);

    int Counted => Game.Manager.UniversalPopupsCounter;

    /// <summary>Whether the manager can be interrupted now. Urgent messages and toasts come first.</summary>
    internal bool IsWelcome => Game.Attention < Attention.All && Game.IsAtRest
        && Game.PopupCanvas.FindDeep<Banner>() == null && Game.PopupCanvas.FindDeep<Toast>() == null;

    protected override async Task Tell()
    {
        do
        {
            while (!HasNews || !IsWelcome) await RealSeconds(BetweenLooks);
            // requested again each time, since more important news may have arrived
            if (await Request(ApiHelper.GetUniversalPopupDetails(), quiet: true) is not { PopupList: var queue }) break;
            (counted, waiting) = (Counted, queue.FindAll(popup => !told.Contains(popup.Id)));
            if (waiting.Where(MayBeTold).MinBy(popup => News.Of(popup.Type)?.Worth) is { } next && IsWelcome) await Tell(next);
        }
        // more news may have arrived while the manager was reading
        while (waiting.Count > 0 || Counted > 0);
    }

    /// <summary>
    /// Whether news can be shown now. A manager who has followed some news isn't called away from that page, and an idea doesn't come right after
    /// other news. A type that only newer servers know can be skipped at any time.
    /// </summary>
    bool MayBeTold(UniversalPopup popup) => News.Of(popup.Type) is not { } news || news.GoesByItself(popup)
        || Game.Page != followed && (news.Worth != Worth.Idea || Game.Frame?.WasInterrupted != true) && Game.Attention <= news.MostAttention(popup);

    /// <summary>Shows a piece of news, together with others that belong to it.</summary>
    async Task Tell(UniversalPopup next)
    {
        var (page, news) = (Game.Page, News.Of(next.Type));
        List<UniversalPopup> together = [next];
        await Try(async () =>
        {
            if (waiting.FindAll(IsMissed) is { Count: > 1 } missed && missed.Contains(next))
            {
                together = missed;
                var story = new StoryPopup([.. missed.Select(popup => News.Of(popup.Type)!.InAStory(popup)!)]);
                await Show(story);
                if (story.Goes) Game.Go(new ToLeague());
            }
            else if (news is GatheredNews gathered)
                await gathered.Tell(this, together = waiting.FindAll(popup => News.Of(popup.Type) == news && MayBeTold(popup)));
            else if (news != null) await news.Tell(this, next);
        });
        if (Game.Page != page) followed = Game.Page;
        waiting.RemoveAll(together.Contains);
        foreach (var popup in together)
        {
            told.Add(popup.Id);
            // repeated while the connection is broken, since the server would send the news again
            while (await Request(ApiHelper.MarkUniversalPopupIdSeen(popup.Id), quiet: true) == null && Game.Server.IsSilent) await RealSeconds(1);
        }
        // a newer result may have replaced the one that the manager was reading
        counted = null;
        Page.Screen!.Guarded(() => news?.Follow(this, together));
    }

    static bool IsMissed(UniversalPopup popup) => popup.WhileAway && News.Of(popup.Type)?.InAStory(popup) != null;

    /// <inheritdoc cref="UniversalPopupView.Show"/>
    internal Task Show(PopupView popup, string? sound = null) => View.Show(popup, sound);
}
