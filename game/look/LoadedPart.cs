namespace Vantrel.Look;

/// <summary>A page, a popup, or a part of one, that gets its contents from the server.</summary>
public interface ILoaded
{
    LoadedPart Part { get; }
}

/// <summary>
/// Shows contents from the server. A loading animation comes first, then the contents, or a message that explains why
/// there are none. The request waits until the part is visible, so that the contents of a tab aren't loaded before the
/// tab is opened.
/// </summary>
public class LoadedPart : Node, ILoaded
{
    const double LoadingDelay = .2;

    static readonly SKPoint middle = new(.5f, .42f);

    readonly LoadingAnimation loadingAnimation = new() { Anchor = middle, Active = false };
    readonly Node contents;
    readonly Node message = new();
    Signal visible = new();
    Routine? delayedLoading;

    public LoadedPart(Node contents)
    {
        this.contents = contents;
        Grow = 1;
        Children = [contents, message, loadingAnimation];
    }

    LoadedPart ILoaded.Part => this;

    public bool HasContents { get; private set; }

    /// <summary>Whether the loading animation is shown.</summary>
    public bool IsLoading => loadingAnimation.Active;

    /// <summary>The request that returned the current contents.</summary>
    public ApiRequest? Source { get; set; }

    /// <summary>
    /// The routine that loads the contents. Setting a new one stops the old one, because its response is no longer
    /// needed.
    /// </summary>
    public Routine? LoadRoutine
    {
        get;
        set
        {
            field?.Stop();
            field = value;
        }
    }

    /// <summary>Completes when the part is visible, or immediately if it already is.</summary>
    public Wait UntilVisible() => visible.Wait();

    protected override void OnShown() => visible.Set();

    protected override void OnHidden() => visible = new();

    /// <summary>
    /// Shows the loading animation. Earlier contents stay for a moment, so that there is no animation if the response
    /// is fast.
    /// </summary>
    public void ShowLoading()
    {
        delayedLoading?.Stop();
        if (!HasContents)
            Show(loadingAnimation);
        else
            delayedLoading = Run(async () =>
            {
                await Screen!.Time.RealSeconds(LoadingDelay);
                Show(loadingAnimation);
            });
    }

    public void ShowContents()
    {
        HasContents = true;
        Show(contents);
    }

    /// <summary>Updates the contents, and restores the scroll positions if the update has reset them.</summary>
    public void UpdateContents(Action show)
    {
        var scrollOffsets = DescendantsAndSelf()
            .OfType<ScrollView>()
            .Where(view => view.ScrollOffset > 0)
            .ToDictionary(view => view, view => view.ScrollOffset);
        show();
        foreach (var (view, offset) in scrollOffsets)
            if (view.ScrollOffset < offset)
                view.ScrollOffset = offset;
    }

    public void ShowMessage(string text, Action tryAgain) =>
        ShowMessage(text, new Button("Try again") { Icon = Icon.Refresh, Pressed = tryAgain });

    /// <summary>Shows a message that explains why there are no contents, and a button for what to do next.</summary>
    /// <param name="icon">An icon for the missing contents.</param>
    public void ShowMessage(string text, Button? button = null, Icon? icon = null)
    {
        message.DestroyChildren();
        message.Add(new EmptyList(text, button, icon) { Anchor = middle });
        Show(message);
    }

    void Show(Node shown)
    {
        delayedLoading?.Stop();
        foreach (var part in Children)
            part.Active = part == shown;
    }

    /// <summary>
    /// Reserves the space for the contents while they are loading, so that the page doesn't jump when they appear.
    /// </summary>
    protected override SKSize Measure(float available)
    {
        var visibleSize = base.Measure(available);
        if (!loadingAnimation.Active)
            return visibleSize;
        var contentSize = contents.GetDesiredSize(available);
        return new(Math.Max(visibleSize.Width, contentSize.Width), Math.Max(visibleSize.Height, contentSize.Height));
    }
}
