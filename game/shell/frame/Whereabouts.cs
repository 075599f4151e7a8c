namespace Vantrel.Game;

/// <summary>Where the manager was on a page that was closed for a match: the tabs that he had open, and how far he had scrolled.</summary>
public sealed class Whereabouts(BaseController page)
{
    /// <summary>Seconds that the contents may take. Later he looks at something already.</summary>
    const double Longest = 3;

    readonly Way way = KeyOf(page.Here);
    readonly (int Chosen, int Proposed)[] tabs = [.. Seen<Tabs>(page.Page).Select(tabs => (tabs.Chosen, tabs.Proposed))];
    readonly float[] places = [.. Seen<Scroll>(page.Page).Select(scroll => scroll.At)];

    public bool IsOn(BaseController page) => KeyOf(page.Way) == way;

    /// <summary>Home is home, whatever waits for him there.</summary>
    static Way KeyOf(Way way) => way is ToHome ? new ToHome() : way with { DontAddLastPageToStack = false };

    /// <summary>Brings him back there on the same page, made anew.</summary>
    /// <param name="isFree">Whether he has done nothing there yet.</param>
    public async Task Restore(View page, Func<bool> isFree)
    {
        var time = page.Screen!.Time;
        double latest = time.Real + Longest;
        await Contents();
        for (int i = 0; i < tabs.Length && isFree(); i++)
        {
            var (chosen, proposed) = tabs[i];
            if (Seen<Tabs>(page).ElementAtOrDefault(i) is not { } row || row.Chosen == chosen) continue;
            // what the page shows by itself goes before, unless it did so then, too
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

    /// <summary>Those that the page shows, also while something else is seen in its place.</summary>
    static IEnumerable<T> Seen<T>(Node parent) where T : Node =>
        parent.Children.Where(child => child.Active).SelectMany(child => child is T part ? Seen<T>(child).Prepend(part) : Seen<T>(child));
}
