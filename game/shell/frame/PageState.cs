namespace Vantrel.Game;

/// <summary>
/// Remembers where the manager was on a page that was closed for a match: the selected tabs, and how far the page was
/// scrolled.
/// </summary>
public sealed class PageState(BaseController page)
{
    /// <summary>
    /// The longest wait for the page's contents, in seconds. Later changes would disturb a manager who is already
    /// reading.
    /// </summary>
    const double MaxWaitSeconds = 3;

    readonly Route route = KeyOf(page.ReturnRoute);

    /// <summary>The selected tab in each row of tabs, and the tab that the page had selected there itself.</summary>
    readonly (int Selected, int SetByPage)[] tabs =
    [
        .. ActiveParts<Tabs>(page.RootView).Select(tabs => (tabs.SelectedIndex, tabs.IndexSetByPage)),
    ];
    readonly float[] scrollPositions =
    [
        .. ActiveParts<ScrollView>(page.RootView).Select(scroll => scroll.ScrollOffset),
    ];

    public bool BelongsTo(BaseController page) => KeyOf(page.Route) == route;

    /// <summary>
    /// Identifies a page, ignoring arguments that don't matter here. The home page is the same page with any arguments.
    /// </summary>
    static Route KeyOf(Route route) => route is ToHome ? new ToHome() : route with { DontAddLastPageToStack = false };

    /// <summary>Restores the selected tabs and the scroll positions on a new instance of the same page.</summary>
    /// <param name="isFree">Whether the manager hasn't done anything on the page yet.</param>
    public async Task Restore(View page, Func<bool> isFree)
    {
        var time = page.Screen!.Time;
        double deadline = time.Real + MaxWaitSeconds;
        await WaitForContents();
        for (int i = 0; i < tabs.Length && isFree(); i++)
        {
            var row = ActiveParts<Tabs>(page).ElementAtOrDefault(i);
            if (row == null || !ShouldRestore(tabs[i], row))
                continue;
            row.Select(tabs[i].Selected);
            await WaitForContents();
        }
        if (isFree())
            RestoreScrollPositions(page);

        async Task WaitForContents()
        {
            await time.NextFrame();
            await time.Until(() => !IsLoading(page) || !isFree() || time.Real >= deadline);
        }
    }

    static bool ShouldRestore((int Selected, int SetByPage) earlier, Tabs row)
    {
        if (row.SelectedIndex == earlier.Selected)
            return false;
        // keep a tab that the page itself has selected, unless the manager had left that same tab for another one
        return row.SelectedIndex == 0 || row.SelectedIndex == earlier.SetByPage;
    }

    void RestoreScrollPositions(View page)
    {
        var scrollViews = ActiveParts<ScrollView>(page).Zip(scrollPositions);
        var untouched = scrollViews.Where(pair => pair.First.ScrollOffset == 0).ToList();
        foreach (var (scrollView, position) in untouched)
            scrollView.ScrollOffset = position;
    }

    static bool IsLoading(View page) => ActiveParts<LoadedPart>(page).Any(part => part.IsLoading);

    /// <summary>Returns the active parts of the given type on the page, even while the page itself is hidden.</summary>
    static IEnumerable<T> ActiveParts<T>(Node parent)
        where T : Node
    {
        foreach (var child in parent.Children.Where(child => child.Active))
        {
            if (child is T part)
                yield return part;
            foreach (var descendant in ActiveParts<T>(child))
                yield return descendant;
        }
    }
}
