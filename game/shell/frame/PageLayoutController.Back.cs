namespace Vantrel.Game;

/// <summary>
/// The way back: first to the latest pages as the manager left them, then to those that were open before a match or another page replaced the frame.
/// </summary>
public abstract partial class PageLayoutController
{
    const int MostKept = 5;

    readonly SizeRestrictedStack<BaseController> previousPages;

    /// <summary>
    /// Pages of the previous frame, to which the manager can go back after <see cref="previousPages"/>. Each page comes after the popups that were
    /// open over it.
    /// </summary>
    Queue<Route> earlierPages = [];

    /// <summary>The manager's places on the pages of the previous frame: the selected tabs, and how far the pages were scrolled.</summary>
    IReadOnlyList<Whereabouts> earlierPlaces = [];

    protected PageLayoutController(FrameView view) : base(view) => previousPages = new(MostKept, Drop);

    /// <summary>The pages to which the manager could go back from a next page, latest first, each after the popups over it. Home isn't included.</summary>
    public IReadOnlyList<Route> Trail =>
    [
        .. previousPages.Prepend(Content).OfType<BaseController>().Where(page => page.IsKept)
            .SelectMany(page => page == dashboard ? page.WaysAside : [.. page.WaysAside, page.Here]),
        .. earlierPages,
    ];

    /// <summary>The manager's place on each page that is open, or to which they can go back.</summary>
    public IReadOnlyList<Whereabouts> Whereabouts => [.. previousPages.Prepend(Content).OfType<BaseController>().Select(page => new Whereabouts(page))];

    /// <summary>Restores the way back when the manager returns from a page that had replaced the frame.</summary>
    /// <param name="pages">The pages, latest first.</param>
    /// <param name="places">The manager's places on these pages, and on others.</param>
    public void LeadBackThrough(IReadOnlyList<Route> pages, IReadOnlyList<Whereabouts> places)
    {
        earlierPlaces = places;
        KeepEarlier(pages);
    }

    /// <summary>Limits the length of the whole way back. The earliest pages are dropped, so that none in between is missing.</summary>
    void KeepEarlier(IEnumerable<Route> pages)
    {
        int kept = previousPages.Count;
        earlierPages = new(pages.TakeWhile(route => Game.PlaceOf(route) == PagePlace.Above ? kept < MostKept : kept++ < MostKept));
    }

    /// <summary>
    /// Whether a previous page is dropped from the way back, because it is the page that opens now or the result of another match. Such a result is
    /// kept if the manager was reading something over it.
    /// </summary>
    static bool IsDone(BaseController before, Route now) => Leads(now, before)
        || before.Route is IToResult earlier && now is IToResult result && earlier.Id != result.Id && !before.WaysAside.Any();

    static bool Leads(Route route, BaseController page) => page.Route with { DontAddLastPageToStack = route.DontAddLastPageToStack } == route;

    /// <summary>Handles the back button and the back key. Returns false at home, where there is nothing to go back to.</summary>
    public override bool GoBack()
    {
        if (View.Drawer.Open) CloseLeftMenu();
        else if (AtHome) return false;
        else if (Content?.GoBack() == true) return true;
        else if (Content is { } page && Game.PlaceOf(page.Route) == PagePlace.OverPage) Return();
        else Game.LeavePage(Return);
        return true;
    }

    /// <summary>Goes back to the previous page, and to the popups that were open over it.</summary>
    internal void Return()
    {
        // the hand pointed at the back button, or at a part of the page that is left
        Game.Assistant.StopPointing();
        bool wasOver = Content is { } left && Game.PlaceOf(left.Route) == PagePlace.OverPage;
        var page = previousPages.Pop();
        // pages that have served their purpose since are skipped
        while (!wasOver && page is { IsKept: false })
        {
            Drop(page);
            page = previousPages.Pop();
        }
        if (page != null) Game.Events.LogNewUser(page.Page.Name + "_VIA_BACK_BUTTON");
        else if (earlierPages.Count > 0)
        {
            ReturnFurther();
            return;
        }
        if (page == null || page == dashboard)
        {
            Game.Go(new ToHome());
            page?.BringPopupsBack();
            return;
        }
        Return(page);
        page.BringPopupsBack();
    }

    void Return(BaseController page)
    {
        Drop(Content!);
        Show(page, Side.Left);
        page.ShowAgain();
    }

    void ReturnFurther()
    {
        Stack<Route> above = [];
        while (earlierPages.TryPeek(out var route) && Game.PlaceOf(route) == PagePlace.Above) above.Push(earlierPages.Dequeue());
        if (earlierPages.TryDequeue(out var page)) Open(page, keepsLast: false, Side.Left);
        else Game.Go(new ToHome());
        foreach (var route in above) Game.Open(route);
    }
}
