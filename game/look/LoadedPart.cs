namespace Vantrel.Look;

/// <summary>A page, a popup, or a part of one, whose contents come from the server.</summary>
public interface ILoaded
{
    LoadedPart Part { get; }
}

/// <summary>
/// Shows contents that come from the server: first a loading animation, then the contents, or a message that tells why there are none and offers a
/// way on. The request waits until the part is visible, so that a part under a tab isn't loaded before the tab is opened.
/// </summary>
public class LoadedPart : Node, ILoaded
{
    const double LoadingDelay = .2;

    static readonly SKPoint middle = new(.5f, .42f);

    readonly LoadingAnimation loadingAnimation = new() { Anchor = middle, Active = false };
    readonly Node contents, message = new();
    Signal visible = new();
    Routine? delayedLoading;

    public LoadedPart(Node contents)
    {
        (this.contents, Grow) = (contents, 1);
        Children = [contents, message, loadingAnimation];
    }

    LoadedPart ILoaded.Part => this;

    public bool HasContents { get; private set; }

    /// <summary>Whether the loading animation is shown.</summary>
    public bool IsLoading => loadingAnimation.Active;

    /// <summary>The address from which the current contents were loaded.</summary>
    public ApiRequest? Source { get; set; }

    /// <summary>The routine that loads the contents. Setting another one stops it, since its response isn't needed any more.</summary>
    public Routine? LoadRoutine { get; set { field?.Stop(); field = value; } }

    /// <summary>Completes when the part is visible, which may be at once.</summary>
    public Wait UntilVisible() => visible.Wait();

    protected override void OnShown() => visible.Set();

    protected override void OnHidden() => visible = new();

    /// <summary>Shows the loading animation. Earlier contents stay for a moment first, so that a fast response needs no animation.</summary>
    public void ShowLoading()
    {
        delayedLoading?.Stop();
        if (!HasContents) Show(loadingAnimation);
        else delayedLoading = Run(async () =>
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

    /// <summary>Shows newer contents of the same kind, and restores the scroll positions, which filling a list may reset.</summary>
    public void UpdateContents(Action show)
    {
        var places = DescendantsAndSelf().OfType<ScrollView>().Select(scroll => (Scroll: scroll, scroll.At)).Where(place => place.At > 0).ToList();
        show();
        foreach (var (scroll, at) in places.Where(place => place.Scroll.At < place.At)) scroll.At = at;
    }

    public void ShowMessage(string words, Action tryAgain) => ShowMessage(words, new Button("Try again") { Icon = Icon.Refresh, Pressed = tryAgain });

    /// <summary>Shows a message that tells why there are no contents, and a button that leads on.</summary>
    /// <param name="sign">An icon for the missing contents.</param>
    public void ShowMessage(string words, Button? button = null, Icon? sign = null)
    {
        message.DestroyChildren();
        message.Add(new EmptyList(words, button, sign) { Anchor = middle });
        Show(message);
    }

    void Show(Node shown)
    {
        delayedLoading?.Stop();
        foreach (var part in Children) part.Active = part == shown;
    }

    /// <summary>While the contents are loading, the part is already as large as they need.</summary>
    protected override SKSize Measure(float available)
    {
        SKSize shown = base.Measure(available), whole = loadingAnimation.Active ? contents.GetDesiredSize(available) : shown;
        return new(Math.Max(shown.Width, whole.Width), Math.Max(shown.Height, whole.Height));
    }
}
