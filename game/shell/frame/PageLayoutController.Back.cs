namespace Vantrel.Game;

/// <summary>The way back: to the last pages as he left them, and then to those that he saw before something else filled the screen.</summary>
public abstract partial class PageLayoutController
{
    const int MostKept = 5;

    readonly SizeRestrictedStack<BaseController> previousPages;

    /// <summary>Pages of the frame before this one, to which he can go back after all of <see cref="previousPages"/>, each after what lay over it.</summary>
    Queue<Way> earlierPages = [];

    /// <summary>Where he was on pages of the frame before this one.</summary>
    IReadOnlyList<Whereabouts> earlierPlaces = [];

    protected PageLayoutController(FrameView view) : base(view) => previousPages = new(MostKept, Drop);

    /// <summary>To where the manager could go back from a next page, the last one first, with what lay over each page; home isn't among them.</summary>
    public IReadOnlyList<Way> Trail =>
    [
        .. previousPages.Prepend(Content).OfType<BaseController>().Where(page => page.IsKept)
            .SelectMany(page => page == dashboard ? page.WaysAside : [.. page.WaysAside, page.Here]),
        .. earlierPages,
    ];

    /// <summary>Where he is on each page that is open, or to which he can go back.</summary>
    public IReadOnlyList<Whereabouts> Whereabouts => [.. previousPages.Prepend(Content).OfType<BaseController>().Select(page => new Whereabouts(page))];

    /// <summary>Something else has filled the screen, and the manager comes back from there.</summary>
    /// <param name="pages">The last one first.</param>
    /// <param name="places">Where he was on them, and on others.</param>
    public void LeadBackThrough(IReadOnlyList<Way> pages, IReadOnlyList<Whereabouts> places)
    {
        earlierPlaces = places;
        KeepEarlier(pages);
    }

    /// <summary>All in all the way back is no longer than without them, and leaves out none of the pages between.</summary>
    void KeepEarlier(IEnumerable<Way> pages)
    {
        int kept = previousPages.Count;
        earlierPages = new(pages.TakeWhile(way => Game.PlaceOf(way) == PagePlace.Above ? kept < MostKept : kept++ < MostKept));
    }

    /// <summary>Nobody goes back to the page on which he is, nor to the result of an earlier match, unless he was reading something over it.</summary>
    static bool IsDone(BaseController before, Way now) => Leads(now, before)
        || before.Way is IToResult earlier && now is IToResult result && earlier.Id != result.Id && !before.WaysAside.Any();

    static bool Leads(Way way, BaseController page) => page.Way with { DontAddLastPageToStack = way.DontAddLastPageToStack } == way;

    /// <summary>What the back button and the back key do. At home there is nothing to go back to, and the answer is false.</summary>
    public override bool GoBack()
    {
        if (View.Drawer.Open) CloseLeftMenu();
        else if (AtHome) return false;
        else if (Content?.GoBack() == true) return true;
        else if (Content is { } page && Game.PlaceOf(page.Way) == PagePlace.OverPage) Return();
        else Game.LeavePage(Return);
        return true;
    }

    /// <summary>To the page from which he has come, and to what lay over it.</summary>
    internal void Return()
    {
        // it pointed at the way back, or at something of the page that is left
        Game.Assistant.StopPointing();
        bool wasOver = Content is { } left && Game.PlaceOf(left.Way) == PagePlace.OverPage;
        var page = previousPages.Pop();
        // what he wanted there has come about since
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
        Stack<Way> above = [];
        while (earlierPages.TryPeek(out var way) && Game.PlaceOf(way) == PagePlace.Above) above.Push(earlierPages.Dequeue());
        if (earlierPages.TryDequeue(out var page)) Open(page, keepsLast: false, Side.Left);
        else Game.Go(new ToHome());
        foreach (var way in above) Game.Open(way);
    }
}
