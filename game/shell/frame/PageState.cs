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
    readonly (int Chosen, int Proposed)[] tabs =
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
        double latest = time.Real + MaxWaitSeconds;
        await WaitForContents();
        for (int i = 0; i < tabs.Length && isFree(); i++)
        {
            var (chosen, proposed) = tabs[i];
            if (ActiveParts<Tabs>(page).ElementAtOrDefault(i) is not { } row || row.SelectedIndex == chosen)
                continue;
            // keep a tab that the page itself has selected, unless the manager had left that same tab for another one
            if (row.SelectedIndex != 0 && row.SelectedIndex != proposed)
                continue;
            row.Select(chosen);
            await WaitForContents();
        }
        if (!isFree())
            return;
        foreach (
            var (scroll, place) in ActiveParts<ScrollView>(page)
                .Zip(scrollPositions)
                .Where(pair => pair.First.ScrollOffset == 0)
                .ToList()
        )
            scroll.ScrollOffset = place;

        async Task WaitForContents()
        {
            await time.NextFrame();
            await time.Until(() =>
                !ActiveParts<LoadedPart>(page).Any(part => part.IsLoading) || !isFree() || time.Real >= latest
            );
        }
    }

    /// <summary>Returns the active parts of the given type on the page, even while the page itself is hidden.</summary>
    static IEnumerable<T> ActiveParts<T>(Node parent)
        where T : Node =>
        parent
            .Children.Where(child => child.Active)
            .SelectMany(child => child is T part ? ActiveParts<T>(child).Prepend(part) : ActiveParts<T>(child));
}
