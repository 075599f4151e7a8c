namespace Vantrel.Game;

/// <summary>The frame around every page of a signed-in manager. It shows one page at a time and finds the way back.</summary>
[Template("PageLayout")]
public sealed class PageLayoutController : BaseController<PageLayoutView>
{
    const int MostKept = 5;

    readonly List<BaseController> previous = [];

    public BaseController? active_content_panel_instance { get; private set; }

    public bool CanGoBack => previous.Count > 0;

    public void loadContentPanel(string template, Bundle? bundle = null, bool override_bg_music = false)
    {
        if (active_content_panel_instance is { } left)
        {
            left.Page.Active = false;
            previous.Add(left);
            if (previous.Count > MostKept)
            {
                previous[0].Page.Destroy();
                previous.RemoveAt(0);
            }
        }
        active_content_panel_instance = game.instantiate(template, bundle);
        view.MainContainer.Add(active_content_panel_instance.Page);
    }

    public void loadDashboard(Bundle bundle) => game.loadContentPanel("NewDashboardPage", bundle);

    public void goBack()
    {
        if (!CanGoBack) return;
        active_content_panel_instance?.Page.Destroy();
        active_content_panel_instance = previous[^1];
        previous.RemoveAt(previous.Count - 1);
        active_content_panel_instance.Page.Active = true;
    }
}

public sealed class PageLayoutView : View
{
    public readonly Node MainContainer = new();

    protected override Node Build() => new() { Children = [new Backdrop(), MainContainer] };
}
