namespace Vantrel.Game;

/// <summary>Remembers where the manager was on a page that was closed for a match: the selected tabs, and how far the page was scrolled.</summary>
public sealed class Whereabouts(BaseController page)
{
    /// <summary>Seconds to wait for the page's contents. After that, the manager is already looking at something.</summary>
    const double Longest = 3;

    readonly Route way = KeyOf(page.Here);
    readonly (int Chosen, int Proposed)[] tabs = [.. Seen<Tabs>(page.Page).Select(tabs => (tabs.Chosen, tabs.Proposed))];
    readonly float[] places = [.. Seen<Scroll>(page.Page).Select(scroll => scroll.At)];

    public bool IsOn(BaseController page) => KeyOf(page.Route) == way;

    /// <summary>Identifies a page, ignoring arguments that don't matter here. Home is the same page with any arguments.</summary>
    static Route KeyOf(Route route) => route is ToHome ? new ToHome() : route with { DontAddLastPageToStack = false };

    /// <summary>Restores the tabs and the scroll positions on the same page after it has been created again.</summary>
    /// <param name="isFree">Whether the manager hasn't done anything on the page yet.</param>
    public async Task Restore(View page, Func<bool> isFree)
    {
        var time = page.Screen!.Time;
        double latest = time.Real + Longest;
        await Contents();
        for (int i = 0; i < tabs.Length && isFree(); i++)
        {
            var (chosen, proposed) = tabs[i];
            if (Seen<Tabs>(page).ElementAtOrDefault(i) is not { } row || row.Chosen == chosen) continue;
            // a tab that the page has selected itself has priority, unless the page had selected it the last time too
            if (row.Chosen != 0 && row.Chosen != proposed) continue;
            row.Choose(chosen);
            await Contents();
        }
        if (!isFree()) return;
        foreach (var (scroll, place) in Seen<Scroll>(page).Zip(places).Where(pair => pair.First.At == 0).ToList()) scroll.At = place;

        async Task Contents()
        {
            await time.NextFrame();
            await time.Until(() => !Seen<LoadedPart>(page).Any(part => part.IsWaiting) || !isFree() || time.Real >= latest);
        }
    }

    /// <summary>The parts of a type that belong to the page's present contents, even while the page itself is hidden.</summary>
    static IEnumerable<T> Seen<T>(Node parent) where T : Node =>
        parent.Children.Where(child => child.Active).SelectMany(child => child is T part ? Seen<T>(child).Prepend(part) : Seen<T>(child));
}
