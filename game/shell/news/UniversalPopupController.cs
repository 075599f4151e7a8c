namespace Vantrel.Game;

[Page("UniversalPopup", Place = PagePlace.Above)]
public sealed record ToUniversalPopups : Way;

/// <summary>
/// What the server has to tell the manager, and the one place that decides when he hears it: nothing lies over what is live
/// or runs out, results come as soon as he can listen, and all else when he is at rest. What each of them is, its
/// <see cref="News"/> knows. Until he has seen it, the server keeps it.
/// </summary>
public sealed class UniversalPopupController : NewsDesk<ToUniversalPopups>
{
    internal const double BetweenLooks = .2;

    readonly HashSet<int> told = [];
    List<UniversalPopup> waiting = [];
    BaseController? followed;
    int? counted;

    /// <summary>Whether there is something that can be told over the page that he is on.</summary>
    public bool HasNews => counted != Counted || waiting.Exists(MayBeTold);

    int Counted => Game.Manager.UniversalPopupsCounter;

    /// <summary>Urgent news, and what he has just been answered, is read first.</summary>
    internal bool IsWelcome => Game.Attention < Attention.All && Game.IsAtRest
        && Game.PopupCanvas.FindDeep<Banner>() == null && Game.PopupCanvas.FindDeep<Toast>() == null;

    protected override async Task Tell()
    {
        do
        {
            while (!HasNews || !IsWelcome) await RealSeconds(BetweenLooks);
            // each time anew: what has come meanwhile may matter more
            if (await Request(ApiHelper.GetUniversalPopupDetails(), quiet: true) is not { PopupList: var queue }) break;
            (counted, waiting) = (Counted, queue.FindAll(popup => !told.Contains(popup.Id)));
            if (waiting.Where(MayBeTold).MinBy(popup => News.Of(popup.Type)?.Worth) is { } next && IsWelcome) await Tell(next);
        }
        // something may have come while he was reading
        while (waiting.Count > 0 || Counted > 0);
    }

    /// <summary>
    /// Whoever has followed some news isn't called away from there, and an idea doesn't come right after other news. What only a later server knows is
    /// passed over anywhere.
    /// </summary>
    bool MayBeTold(UniversalPopup popup) => News.Of(popup.Type) is not { } news || news.GoesByItself(popup)
        || Game.Page != followed && (news.Worth != Worth.Idea || Game.Frame?.WasInterrupted != true) && Game.Attention <= news.MostAttention(popup);

    /// <summary>Tells it, with all that is told along with it.</summary>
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
            // a server that is away for a moment would tell it again
            while (await Request(ApiHelper.MarkUniversalPopupIdSeen(popup.Id), quiet: true) == null && Game.Server.IsSilent) await RealSeconds(1);
        }
        // a newer result may have taken the place of the one that he was reading
        counted = null;
        Page.Screen!.Guarded(() => news?.Follow(this, together));
    }

    static bool IsMissed(UniversalPopup popup) => popup.WhileAway && News.Of(popup.Type)?.InAStory(popup) != null;

    /// <inheritdoc cref="UniversalPopupView.Show"/>
    internal Task Show(PopupView popup, string? sound = null) => View.Show(popup, sound);
}
