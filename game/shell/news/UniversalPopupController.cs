namespace Vantrel.Game;

/// <param name="ShowLockedBottomMenuContent">Only tells that a place in the menu is locked: what it is for, and the manager level that opens it.</param>
[Page("UniversalPopup", Place = PagePlace.Above)]
public sealed record ToUniversalPopups(
    bool ShowLockedBottomMenuContent = false, string FeatureName = "", int UnlockedAt = -1, Feature Feature = Feature.None, Icon Icon = Icon.Lock) : Way;

/// <summary>
/// What the server has to tell the manager, and the one place that decides when he hears it: nothing lies over what is live
/// or runs out, results come as soon as he can listen, and all else when he is at rest. What each of them is, its
/// <see cref="News"/> knows. Until he has seen it, the server keeps it.
/// </summary>
public sealed class UniversalPopupController : BaseController<UniversalPopupView, ToUniversalPopups>
{
    const double BetweenLooks = .2;

    /// <summary>Seconds after a press in which nothing is told: it may lead to another page.</summary>
    const double AfterAPress = .8;

    readonly HashSet<int> told = [];
    List<UniversalPopup> waiting = [];
    BaseController? followed;
    int? counted;

    /// <summary>Whether there is something that can be told over the page that he is on.</summary>
    public bool HasNews => counted != Counted || waiting.Exists(MayBeTold);

    int Counted => Game.Manager.UniversalPopupsCounter;

    /// <summary>Urgent news is read first.</summary>
    bool IsWelcome => Game.Attention < Attention.All && Page.Screen!.Time.Real - Page.Screen.UsedAt > AfterAPress
        && Game.PopupCanvas.FindDeep<UrgentBanner>() == null;

    protected override void Start() => Run(Given.ShowLockedBottomMenuContent ? ExplainLock : TellNews);

    async Task ExplainLock()
    {
        var manager = Game.Manager;
        string words = $"{FeatureWords.Of(Given.Feature)}\n\n{AppHelper.GetLockedFeatureMessageContent(Given.UnlockedAt)} "
            + $"You are at level {manager.ManagerLevel}, {Quantity.Of(manager.PointsForNextMrpLevel, "reputation point")} below the next.";
        var closed = new Node
        {
            Children = [AnnouncementView.Sign(Given.Icon, Palette.Blue), new Drawn((canvas, r) => VelvetRope.Draw(canvas, r with { Top = r.MidY }))],
        };
        var view = new AnnouncementView(AppHelper.GetLockedFeatureMessageTitle(Given.FeatureName), words.TrimStart(), closed, "How to get there");
        await Show(view);
        Close();
        if (view.Goes) Game.Go(new ToReputation(ShowEarnMrp: true));
    }

    async Task TellNews()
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
        // the last one is still on its way out
        await Page.Screen!.Time.Until(() => !View.Modal);
        Close();
    }

    /// <summary>Whoever has followed some news isn't called away from there. What only a later server knows is passed over anywhere.</summary>
    bool MayBeTold(UniversalPopup popup)
    {
        bool canWait = News.Of(popup.Type) is { Worth: > Worth.Result };
        return Game.Page != followed
            && Game.Attention <= (popup.Type == NewsKind.LevelUp ? Attention.Little : canWait ? Attention.None : Attention.Some);
    }

    /// <summary>Tells it, with all that is told along with it.</summary>
    async Task Tell(UniversalPopup next)
    {
        var (page, news) = (Game.Page, News.Of(next.Type));
        var together = waiting.FindAll(IsMissed);
        if (together.Count > 1 && together.Contains(next))
        {
            var story = new StoryPopup([.. together.Select(popup => News.Of(popup.Type)!.InAStory(popup)!)]);
            await Show(story);
            if (story.Goes) Game.Go(new ToLeague());
        }
        else if (news is GatheredNews gathered) await gathered.Tell(this, together = waiting.FindAll(popup => News.Of(popup.Type) == news));
        else
        {
            together = [next];
            if (news != null) await news.Tell(this, next);
        }
        if (Game.Page != page) followed = Game.Page;
        waiting.RemoveAll(together.Contains);
        foreach (var popup in together)
        {
            told.Add(popup.Id);
            await Request(ApiHelper.MarkUniversalPopupIdSeen(popup.Id), quiet: true);
        }
        // a newer result may have taken the place of the one that he was reading
        counted = null;
        news?.Follow(this, together);
    }

    static bool IsMissed(UniversalPopup popup) => popup.WhileAway && News.Of(popup.Type)?.InAStory(popup) != null;

    internal Task<T?> Ask<T>(Address<T> address) where T : ResponseDataModel, new() => Request(address, quiet: true);

    /// <summary>Shows it above all that points at the page, and waits until the manager is through with it.</summary>
    /// <param name="sound">Heard in place of the pages' music.</param>
    internal async Task Show(PopupView popup, string? sound = null)
    {
        View.Order = int.MaxValue;
        if (sound != null)
        {
            Game.Audio.RunBgMusic(false);
            Game.Audio.PlayOneShot(sound);
        }
        await View.Add(popup).Left();
        if (sound != null) Game.Audio.RunBgMusic(true);
    }
}

/// <summary>The place of the news. Until there is some, the manager doesn't notice it.</summary>
public sealed class UniversalPopupView : View
{
    public override bool Modal => Children.Any(part => part is PopupView);

    protected override Node Build() => new();
}
