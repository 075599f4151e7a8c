using System.Reflection;

namespace Vantrel.Game;

/// <summary>
/// What happens on a page or popup. It gets its game and its arguments before <see cref="start"/>, which runs before
/// the page is first seen; all that it runs ends with its page.
/// </summary>
public abstract partial class BaseController
{
    GameManager? owner;

    public GameManager game => owner ?? throw new InvalidOperationException("The page has not been opened");

    /// <summary>The arguments with which the page was opened.</summary>
    public Bundle bundle { get; private set; } = new();

    /// <summary>The page's object in the tree.</summary>
    public abstract View Page { get; }

    /// <summary>The name of the page's template: by it pages are told apart.</summary>
    public virtual string Template => GetType().GetCustomAttribute<TemplateAttribute>()?.Name ?? GetType().Name;

    public void setBundle(Bundle bundle) => this.bundle = bundle;

    protected virtual void start() { }

    /// <summary>The page was kept, and is shown again with new arguments.</summary>
    protected virtual void shownAgain() { }

    /// <summary>The page is left for good.</summary>
    protected virtual void ended() { }

    internal void Open(GameManager game, Bundle? arguments)
    {
        owner = game;
        if (arguments != null) setBundle(arguments);
        Page.Name = Template + "(Clone)";
        Page.Controller = this;
        Page.Ended = ended;
    }

    internal void Start() => start();

    internal void ShowAgain() => shownAgain();

    /// <summary>Closes what was opened above the pages.</summary>
    public void close()
    {
        if (Page is Popup popup) popup.Leave();
        else Page.Destroy();
    }

    protected Wait seconds(double seconds) => Page.Screen!.Time.Seconds(seconds);

    protected Wait realSeconds(double seconds) => Page.Screen!.Time.RealSeconds(seconds);

    protected Wait nextFrame() => Page.Screen!.Time.NextFrame();
}

/// <summary>A controller of a page whose parts are typed fields.</summary>
public abstract class BaseController<TView> : BaseController where TView : View, new()
{
    protected readonly TView view = new();

    public override View Page => view;
}
