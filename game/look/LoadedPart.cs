namespace Vantrel.Look;

/// <summary>What has contents that come from the server: a page, a popup, or a part of one.</summary>
public interface ILoaded
{
    LoadedPart Part { get; }
}

/// <summary>
/// A place for what comes from the server. It tells that it is coming, shows it, or says why there is nothing and leads on
/// from there. It is asked for when the place is first seen, so one under a tab waits until the tab is opened.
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

    /// <summary>It tells that something is coming.</summary>
    public bool IsWaiting => waiting.Active;

    /// <summary>Where the contents have come from.</summary>
    public Address? Source { get; set; }

    /// <summary>What looks for them. Whoever asks anew isn't interested in earlier answers any more.</summary>
    public Routine? Search { get; set { field?.Stop(); field = value; } }

    /// <summary>Goes on at once while the place is seen, otherwise when it is.</summary>
    public Wait UntilSeen() => seen.Wait();

    protected override void OnShown() => seen.Set();

    protected override void OnHidden() => seen = new();

    /// <summary>What takes no time isn't announced: what was seen stays that long.</summary>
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

    /// <summary>Shows what is newer of the same. The manager stays where he has scrolled to, though lists begin anew.</summary>
    public void Renew(Action show)
    {
        var places = All().OfType<Scroll>().Select(scroll => (Scroll: scroll, scroll.At)).Where(place => place.At > 0).ToList();
        show();
        foreach (var (scroll, at) in places.Where(place => place.Scroll.At < place.At)) scroll.At = at;
    }

    public void ShowInstead(string words, Action tryAgain) => ShowInstead(words, new Button("Try again") { Icon = Icon.Refresh, Pressed = tryAgain });

    /// <summary>Says why there is nothing to be seen, and shows the way on.</summary>
    /// <param name="sign">What would be there.</param>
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

    /// <summary>While it waits, the place is as large as it will be.</summary>
    protected override SKSize Measure(float available)
    {
        SKSize shown = base.Measure(available), whole = waiting.Active ? contents.Want(available) : shown;
        return new(Math.Max(shown.Width, whole.Width), Math.Max(shown.Height, whole.Height));
    }
}
