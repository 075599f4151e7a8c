namespace Vantrel.Game;

/// <param name="ShowLockedBottomMenuContent">Only tells that a place in the menu is locked: by its name, and the manager level that opens it.</param>
[Page("UniversalPopup", Place = PagePlace.Above)]
public sealed record ToUniversalPopups(bool ShowLockedBottomMenuContent = false, string FeatureName = "", int UnlockedAt = -1) : Way;

/// <summary>
/// What the server has to tell the manager wherever he is: one thing after the other, as soon as nothing else lies over
/// the pages. What each of them is, its <see cref="News"/> knows.
/// </summary>
public sealed class UniversalPopupController : BaseController<UniversalPopupView, ToUniversalPopups>
{
    /// <summary>What is left is told when the manager is home again.</summary>
    public bool Waits { get; private set; }

    protected override void Start() => Run(Given.ShowLockedBottomMenuContent ? ExplainLock : GetCelebrationPopupDetails);

    async Task ExplainLock()
    {
        var view = new AnnouncementView(
            AppHelper.GetLockedFeatureMessageTitle(Given.FeatureName), AppHelper.GetLockedFeatureMessageContent(Given.UnlockedAt),
            AnnouncementView.Sign(Icon.Lock, Palette.Blue), "How to get there");
        await Show(view);
        Close();
        if (view.Goes) Game.Go(new ToReputation(ShowEarnMrp: true));
    }

    async Task GetCelebrationPopupDetails()
    {
        await UntilFree();
        var queue = await Request(ApiHelper.GetUniversalPopupDetails(), loading: "Loading..", quiet: true);
        if (queue != null) await RenderCelebrationData(queue.PopupList);
        // the last one is still on its way out
        await Page.Screen!.Time.Until(() => !View.Modal);
        Close();
    }

    /// <summary>The page that has just heard from the server may have something to ask.</summary>
    async Task UntilFree()
    {
        while (Game.IsOccupied) await RealSeconds(.1);
    }

    async Task RenderCelebrationData(List<UniversalPopup> popupList)
    {
        foreach (var popup in popupList)
        {
            var news = News.Of(popup.Type);
            // what a page that is just left would have shown comes again
            if (news != null) await UntilFree();
            // one of a later server's isn't kept for ever
            Game.Server.Tell(ApiHelper.MarkUniversalPopupIdSeen(popup.Id));
            if (news == null) continue;
            var page = Game.Page;
            await news.Tell(this, popup);
            // whoever has followed it isn't called away from there
            Waits = Game.Page != page;
            while (Waits && Game.Page?.Way is not ToHome) await RealSeconds(.5);
            Waits = false;
        }
    }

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
