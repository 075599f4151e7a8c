namespace Vantrel.Game;

/// <summary>The three places where pages open: as the root, in the page frame, and above all others.</summary>
public sealed partial class GameManager
{
    /// <summary>The root page's place.</summary>
    public readonly Node parent_panel = new() { Name = "ParentPanel" };

    /// <summary>Above all pages: dialogs, toasts and popups, the last one on top.</summary>
    public readonly TopLayer popup_canvas = new() { Name = "PopupCanvas" };

    /// <summary>The root page, or none.</summary>
    public BaseController? active_panel_instance { get; private set; }

    /// <summary>The page frame, while it is the root page.</summary>
    public PageLayoutController? getCurrentPageLayoutController() => active_panel_instance as PageLayoutController;

    /// <summary>Makes a template the root page, in place of the one before it.</summary>
    public BaseController loadPanelInParentPanel(string template, Bundle? bundle = null)
    {
        active_panel_instance?.Page.Destroy();
        active_panel_instance = instantiate(template, bundle);
        parent_panel.Add(active_panel_instance.Page);
        return active_panel_instance;
    }

    /// <summary>Opens a page in the page frame, once the page that is left lets the manager go.</summary>
    public void loadContentPanel(string template, Bundle? bundle = null, bool override_bg_music = false) =>
        leavePage(() => Frame().loadContentPanel(template, bundle, override_bg_music));

    /// <summary>Opens what the server names: one of the game's own pages, with the arguments that came along.</summary>
    public void loadPanelFromAssetBundle(string template, BundleData page_load_data) =>
        loadContentPanel(template, BundleData.createBundleFromBundleData(page_load_data));

    /// <summary>Opens a popup above all pages.</summary>
    public BaseController openPopup(string template, Bundle? bundle = null)
    {
        var popup = instantiate(template, bundle);
        popup_canvas.Add(popup.Page);
        return popup;
    }

    /// <summary>Makes a page or popup of a template. It starts once the code that runs now is done, so that its arguments can still be added to.</summary>
    public BaseController instantiate(string template, Bundle? bundle = null)
    {
        var controller = Templates.Make(template);
        controller.Open(this, bundle);
        Screen!.Soon(() =>
        {
            if (!controller.Page.Destroyed) controller.Start();
        });
        return controller;
    }

    PageLayoutController Frame() => getCurrentPageLayoutController() ?? (PageLayoutController)loadPanelInParentPanel("PageLayout");
}
