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
    public IReadOnlyList<Route> History =>
        [
            .. previousPages
                .Prepend(Content)
                .OfType<BaseController>()
                .Where(page => page.StaysInHistory)
                .SelectMany(page =>
                    page == dashboard ? page.HiddenPopupRoutes : [.. page.HiddenPopupRoutes, page.ReturnRoute]
                ),
            .. earlierRoutes,
        ];

    /// <summary>
    /// The selected tabs and the scroll positions of the open page, and of the pages that the manager can go back to.
    /// </summary>
    public IReadOnlyList<PageState> PageStates =>
        [.. previousPages.Prepend(Content).OfType<BaseController>().Select(page => new PageState(page))];

    /// <summary>Restores the history when the manager returns from a page that had replaced the frame.</summary>
    /// <param name="pages">The pages, latest first.</param>
    /// <param name="states">The selected tabs and the scroll positions of these and other pages.</param>
    public void RestoreHistory(IReadOnlyList<Route> pages, IReadOnlyList<PageState> states)
    {
        earlierPageStates = states;
        LimitHistory(pages);
    }

    /// <summary>Limits the length of the whole history by dropping the earliest pages. Popups don't count.</summary>
    void LimitHistory(IEnumerable<Route> pages)
    {
        int kept = previousPages.Count;
        earlierRoutes = new(
            pages.TakeWhile(route =>
                Game.PlacementOf(route) == PagePlacement.Popup ? kept < MaxHistory : kept++ < MaxHistory
            )
        );
    }

    /// <summary>
    /// Whether to drop a previous page from the history. This happens if the same page opens again, or if the result of
    /// one match is followed by the result of another. A result is kept if the manager had opened a popup over it.
    /// </summary>
    static bool IsObsolete(BaseController before, Route now) =>
        IsSamePage(now, before)
        || before.Route is IMatchResultRoute earlier
            && now is IMatchResultRoute result
            && earlier.Id != result.Id
            && !before.HiddenPopupRoutes.Any();

    static bool IsSamePage(Route route, BaseController page) =>
        page.Route with { DontAddLastPageToStack = route.DontAddLastPageToStack } == route;

    /// <summary>
    /// Handles the back button and the back key. Returns false on the home page, where there is nothing to go back to.
    /// </summary>
    public override bool OnBack()
    {
        if (View.Drawer.IsOpen)
            CloseLeftMenu();
        else if (IsAtHome)
            return false;
        else if (Content?.OnBack() == true)
            return true;
        else if (Content is { } page && Game.PlacementOf(page.Route) == PagePlacement.OverPage)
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
        bool wasOver = Content is { } left && Game.PlacementOf(left.Route) == PagePlacement.OverPage;
        var page = previousPages.Pop();
        // skip pages that are only kept in the history while another page is open over them
        while (!wasOver && page is { StaysInHistory: false })
        {
            Drop(page);
            page = previousPages.Pop();
        }
        if (page != null)
            Game.Events.LogForNewManager(page.RootView.Name + "_VIA_BACK_BUTTON");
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
        while (earlierRoutes.TryPeek(out var route) && Game.PlacementOf(route) == PagePlacement.Popup)
            above.Push(earlierRoutes.Dequeue());
        if (earlierRoutes.TryDequeue(out var page))
            AddPage(page, keepsLast: false, Side.Left);
        else
            Game.Go(new ToHome());
        foreach (var route in above)
            Game.OpenPopup(route);
    }
}
