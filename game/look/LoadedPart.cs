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
    const double Unannounced = .2;

    static readonly SKPoint middle = new(.5f, .42f);

    readonly LoadingMark waiting = new() { Anchor = middle, Active = false };
    readonly Node contents, instead = new();
    Signal seen = new();
    Routine? waits;

    public LoadedPart(Node contents)
    {
        (this.contents, Grow) = (contents, 1);
        Children = [contents, instead, waiting];
    }

    LoadedPart ILoaded.Part => this;

    public bool HasContents { get; private set; }

    /// <summary>Whether the loading animation is shown.</summary>
    public bool IsWaiting => waiting.Active;

    /// <summary>The address from which the current contents were loaded.</summary>
    public Address? Source { get; set; }

    /// <summary>The routine that loads the contents. Setting another one stops it, since its response isn't needed any more.</summary>
    public Routine? Search { get; set { field?.Stop(); field = value; } }

    /// <summary>Completes when the part is visible, which may be at once.</summary>
    public Wait UntilSeen() => seen.Wait();

    protected override void OnShown() => seen.Set();

    protected override void OnHidden() => seen = new();

    /// <summary>Shows the loading animation. Earlier contents stay for a moment first, so that a fast response needs no animation.</summary>
    public void ShowWaiting()
    {
        waits?.Stop();
        if (!HasContents) Show(waiting);
        else waits = Run(async () =>
        {
            await Screen!.Time.RealSeconds(Unannounced);
            Show(waiting);
        });
    }

    public void ShowContents()
    {
        HasContents = true;
        Show(contents);
    }

    /// <summary>Shows newer contents of the same kind, and restores the scroll positions, which filling a list may reset.</summary>
    public void Renew(Action show)
    {
        var places = All().OfType<Scroll>().Select(scroll => (Scroll: scroll, scroll.At)).Where(place => place.At > 0).ToList();
        show();
        foreach (var (scroll, at) in places.Where(place => place.Scroll.At < place.At)) scroll.At = at;
    }

    public void ShowInstead(string words, Action tryAgain) => ShowInstead(words, new Button("Try again") { Icon = Icon.Refresh, Pressed = tryAgain });

    /// <summary>Shows a message that tells why there are no contents, and a button that leads on.</summary>
    /// <param name="sign">An icon for the missing contents.</param>
    public void ShowInstead(string words, Button? wayOn = null, Icon? sign = null)
    {
        instead.DestroyChildren();
        instead.Add(new EmptyList(words, wayOn, sign) { Anchor = middle });
        Show(instead);
    }

    void Show(Node shown)
    {
        waits?.Stop();
        foreach (var part in Children) part.Active = part == shown;
    }

    /// <summary>While the contents are loading, the part is already as large as they need.</summary>
    protected override SKSize Measure(float available)
    {
        SKSize shown = base.Measure(available), whole = waiting.Active ? contents.Want(available) : shown;
        return new(Math.Max(shown.Width, whole.Width), Math.Max(shown.Height, whole.Height));
    }
}
