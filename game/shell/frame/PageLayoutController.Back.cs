namespace Vantrel.Game;

/// <summary>
/// The way back: first to the latest pages as the manager left them, then to those that were open before a match or another page replaced the frame.
/// </summary>
public abstract partial class PageLayoutController
{
    const int MaxHistory = 5;

    readonly SizeRestrictedStack<BaseController> previousPages;

    /// <summary>
    /// Pages of the previous frame, to which the manager can go back after <see cref="previousPages"/>. Each page comes after the popups that were
    /// open over it.
    /// </summary>
    Queue<Route> earlierRoutes = [];

    /// <summary>The manager's places on the pages of the previous frame: the selected tabs, and how far the pages were scrolled.</summary>
    IReadOnlyList<PageState> earlierPageStates = [];

    protected PageLayoutController(FrameView view) : base(view) => previousPages = new(MaxHistory, Drop);

    /// <summary>The pages to which the manager could go back from a next page, latest first, each after the popups over it. Home isn't included.</summary>
    public IReadOnlyList<Route> History =>
    [
        .. previousPages.Prepend(Content).OfType<BaseController>().Where(page => page.StaysInHistory)
            .SelectMany(page => page == dashboard ? page.HiddenPopupRoutes : [.. page.HiddenPopupRoutes, page.ReturnRoute]),
        .. earlierRoutes,
    ];

    /// <summary>The manager's place on each page that is open, or to which they can go back.</summary>
    public IReadOnlyList<PageState> PageStates => [.. previousPages.Prepend(Content).OfType<BaseController>().Select(page => new PageState(page))];

    /// <summary>Restores the way back when the manager returns from a page that had replaced the frame.</summary>
    /// <param name="pages">The pages, latest first.</param>
    /// <param name="places">The manager's places on these pages, and on others.</param>
    public void RestoreHistory(IReadOnlyList<Route> pages, IReadOnlyList<PageState> places)
    {
        earlierPageStates = places;
        LimitHistory(pages);
    }

    /// <summary>Limits the length of the whole way back. The earliest pages are dropped, so that none in between is missing.</summary>
    void LimitHistory(IEnumerable<Route> pages)
    {
        int kept = previousPages.Count;
        earlierRoutes = new(pages.TakeWhile(route => Game.PlacementOf(route) == PagePlacement.Popup ? kept < MaxHistory : kept++ < MaxHistory));
    }

    /// <summary>
    /// Whether a previous page is dropped from the way back, because it is the page that opens now or the result of another match. Such a result is
    /// kept if the manager was reading something over it.
    /// </summary>
    static bool IsObsolete(BaseController before, Route now) => IsSamePage(now, before)
        || before.Route is IMatchResultRoute earlier && now is IMatchResultRoute result && earlier.Id != result.Id && !before.HiddenPopupRoutes.Any();

    static bool IsSamePage(Route route, BaseController page) => page.Route with { DontAddLastPageToStack = route.DontAddLastPageToStack } == route;

    /// <summary>Handles the back button and the back key. Returns false at home, where there is nothing to go back to.</summary>
    public override bool OnBack()
    {
        if (View.Drawer.IsOpen) CloseLeftMenu();
        else if (IsAtHome) return false;
        else if (Content?.OnBack() == true) return true;
        else if (Content is { } page && Game.PlacementOf(page.Route) == PagePlacement.OverPage) ReturnToPreviousPage();
        else Game.ConfirmLeaving(ReturnToPreviousPage);
        return true;
    }

    /// <summary>Goes back to the previous page, and to the popups that were open over it.</summary>
    internal void ReturnToPreviousPage()
    {
        // the hand pointed at the back button, or at a part of the page that is left
        Game.Assistant.StopPointing();
        bool wasOver = Content is { } left && Game.PlacementOf(left.Route) == PagePlacement.OverPage;
        var page = previousPages.Pop();
        // pages that have served their purpose since are skipped
        while (!wasOver && page is { StaysInHistory: false })
        {
            Drop(page);
            page = previousPages.Pop();
        }
        if (page != null) Game.Events.LogNewUser(page.RootView.Name + "_VIA_BACK_BUTTON");
        else if (earlierRoutes.Count > 0)
        {
            ReturnToEarlierPage();
            return;
        }
        if (page == null || page == dashboard)
        {
            Game.Go(new ToHome());
            page?.RestorePopups();
            return;
        }
        ReturnTo(page);
        page.RestorePopups();
    }

    void ReturnTo(BaseController page)
    {
        Drop(Content!);
        Show(page, Side.Left);
        page.Resume();
    }

    void ReturnToEarlierPage()
    {
        Stack<Route> above = [];
        while (earlierRoutes.TryPeek(out var route) && Game.PlacementOf(route) == PagePlacement.Popup) above.Push(earlierRoutes.Dequeue());
        if (earlierRoutes.TryDequeue(out var page)) AddPage(page, keepsLast: false, Side.Left);
        else Game.Go(new ToHome());
        foreach (var route in above) Game.OpenPopup(route);
    }
}
