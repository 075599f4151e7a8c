namespace Vantrel.Game;

/// <summary>
/// Handles going back. The most recent pages reappear just as the manager left them. Beyond those, pages from before a
/// match or another full-screen page are opened again.
/// </summary>
public abstract partial class PageLayoutController
{
    const int MaxHistory = 5;

    readonly SizeRestrictedStack<BaseController> previousPages;

    /// <summary>
    /// The pages that were open before the frame was last replaced. The manager can go back to them once
    /// <see cref="previousPages"/> is empty. Each page comes after the popups that were open over it.
    /// </summary>
    Queue<Route> earlierRoutes = [];

    /// <summary>The selected tabs and the scroll positions of the pages in the previous frame.</summary>
    IReadOnlyList<PageState> earlierPageStates = [];

    protected PageLayoutController(FrameView view)
        : base(view) => previousPages = new(MaxHistory, Drop);

    /// <summary>
    /// The pages that the manager could go back to if a new page opened now, latest first. Leaves out the home page.
    /// Each page comes after the popups over it.
    /// </summary>
    public IReadOnlyList<Route> History
    {
        get
        {
            var routes = new List<Route>();
            foreach (var page in OpenPages.Where(page => page.StaysInHistory))
            {
                routes.AddRange(page.HiddenPopupRoutes);
                if (page != dashboard)
                    routes.Add(page.ReturnRoute);
            }
            routes.AddRange(earlierRoutes);
            return routes;
        }
    }

    /// <summary>
    /// The selected tabs and the scroll positions of the open page, and of the pages that the manager can go back to.
    /// </summary>
    public IReadOnlyList<PageState> PageStates => [.. OpenPages.Select(page => new PageState(page))];

    /// <summary>The visible page, and the previous pages that still exist, latest first.</summary>
    IEnumerable<BaseController> OpenPages => previousPages.Prepend(Content).OfType<BaseController>();

    /// <summary>Whether the visible page lies over another one.</summary>
    bool IsOverPage => Content is { } page && Game.PlacementOf(page.Route) == PagePlacement.OverPage;

    /// <summary>Restores the history when the manager returns from a page that had replaced the frame.</summary>
    /// <param name="pages">The pages, latest first.</param>
    /// <param name="states">The selected tabs and the scroll positions of these and other pages.</param>
    public void RestoreHistory(IReadOnlyList<Route> pages, IReadOnlyList<PageState> states)
    {
        earlierPageStates = states;
        earlierRoutes = new(pages);
        LimitHistory();
    }

    /// <summary>Limits the length of the whole history by dropping the earliest pages. Popups don't count.</summary>
    void LimitHistory()
    {
        int pageCount = previousPages.Count;
        var keptRoutes = new Queue<Route>();
        foreach (var route in earlierRoutes)
        {
            if (pageCount >= MaxHistory)
                break;
            keptRoutes.Enqueue(route);
            if (Game.PlacementOf(route) != PagePlacement.Popup)
                pageCount++;
        }
        earlierRoutes = keptRoutes;
    }

    /// <summary>
    /// Whether to drop a previous page from the history. This happens if the same page opens again, or if the result of
    /// one match is followed by the result of another. A result is kept if the manager had opened a popup over it.
    /// </summary>
    static bool IsObsolete(BaseController previous, Route next)
    {
        if (IsSamePage(next, previous))
            return true;
        bool isOtherResult =
            previous.Route is IMatchResultRoute previousResult
            && next is IMatchResultRoute nextResult
            && previousResult.Id != nextResult.Id;
        return isOtherResult && !previous.HiddenPopupRoutes.Any();
    }

    static bool IsSamePage(Route route, BaseController page) =>
        page.Route with { DontAddLastPageToStack = route.DontAddLastPageToStack } == route;

    /// <summary>
    /// Handles the back button and the back key. Returns false on the home page, where there is nothing to go back to.
    /// </summary>
    public override bool OnBack()
    {
        if (View.Drawer.IsOpen)
        {
            CloseLeftMenu();
            return true;
        }
        if (IsAtHome)
            return false;
        bool isHandledByPage = Content?.OnBack() == true;
        if (isHandledByPage)
            return true;
        if (IsOverPage)
            ReturnToPreviousPage();
        else
            Game.ConfirmLeaving(ReturnToPreviousPage);
        return true;
    }

    /// <summary>Goes back to the previous page, and to the popups that were open over it.</summary>
    internal void ReturnToPreviousPage()
    {
        // the hand may be pointing at the back button, or at something on the old page
        Game.Assistant.StopPointing();
        if (TakePreviousPage() is not { } page)
        {
            ReturnToEarlierPage();
            return;
        }
        Game.Events.LogForNewManager(page.RootView.Name + "_VIA_BACK_BUTTON");
        if (page == dashboard)
            Game.Go(new ToHome());
        else
            ReturnTo(page);
        page.RestorePopups();
    }

    /// <summary>
    /// Removes the page that the manager goes back to from the history, and returns it. Null if there is none.
    /// </summary>
    BaseController? TakePreviousPage()
    {
        bool wasOverPage = IsOverPage;
        var page = previousPages.Pop();
        // skip pages that are only kept in the history while another page is open over them
        while (!wasOverPage && page is { StaysInHistory: false })
        {
            Drop(page);
            page = previousPages.Pop();
        }
        return page;
    }

    void ReturnTo(BaseController page)
    {
        Drop(Content!);
        Show(page, Side.Left);
        page.Resume();
    }

    /// <summary>Opens a page from before a match again, with the popups over it. If there is none, goes home.</summary>
    void ReturnToEarlierPage()
    {
        Stack<Route> popups = [];
        while (earlierRoutes.TryPeek(out var route) && Game.PlacementOf(route) == PagePlacement.Popup)
            popups.Push(earlierRoutes.Dequeue());
        if (earlierRoutes.TryDequeue(out var page))
            AddPage(page, keepsLast: false, Side.Left);
        else
            Game.Go(new ToHome());
        foreach (var popup in popups)
            Game.OpenPopup(popup);
    }
}
