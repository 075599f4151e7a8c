namespace Vantrel.Game;

/// <summary>The places where pages and popups open.</summary>
public sealed partial class GameManager
{
    /// <summary>Under all pages: the match scenes take its place while they are played.</summary>
    public readonly Node parent_panel = new() { Name = "ParentPanel" };

    /// <summary>Above all pages: dialogs, toasts and popups, the last one on top.</summary>
    public readonly Node popup_canvas = new() { Name = "PopupCanvas", InRealTime = true };

    readonly Scenes scenes;

    /// <summary>The root page, or none.</summary>
    public BaseController? active_panel_instance { get; private set; }

    /// <summary>Makes a template the root page, in place of the one before it.</summary>
    public BaseController loadPanelInParentPanel(string prefeb_path, Bundle? bundle = null)
    {
        active_panel_instance?.Page.Destroy();
        active_panel_instance = instantiate(prefeb_path, bundle);
        parent_panel.Add(active_panel_instance.Page);
        return active_panel_instance;
    }

    /// <summary>Makes a page or popup of a template. It starts once the code that runs now is done, so that its arguments can still be added to.</summary>
    public BaseController instantiate(string prefeb_path, Bundle? bundle = null)
    {
        var controller = Templates.Make(prefeb_path);
        controller.Open(this, prefeb_path, bundle);
        Screen!.Soon(() =>
        {
            if (!controller.Page.Destroyed) controller.Start();
        });
        return controller;
    }

    public void attachInPopupCanvas(BaseController popup) => popup_canvas.Add(popup.Page);
}
