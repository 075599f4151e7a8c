namespace Vantrel.Stage;

/// <summary>
/// A list of any length inside a <see cref="Scroll"/>. Only the rows in view exist; those that leave it come back
/// with other items.
/// </summary>
public class Rows<TRow> : Node where TRow : Node, new()
{
    readonly SortedList<int, TRow> shown = [];
    readonly Stack<TRow> spare = [];

    Action<TRow, int> fill = (_, _) => { };
    Scroll? scroll;

    /// <summary>Where each row begins; the last entry is the end of the list.</summary>
    float[] tops = [0];
    float topsFor = -1;

    /// <summary>The most rows that have been in view. So many stay, since hiding one costs more than moving it.</summary>
    int most;

    public float Gap { get; init; }

    /// <summary>The rows differ in height. Each is measured then, which takes its time with thousands.</summary>
    public bool Uneven { get; init; }

    /// <summary>Stands in the list's place when there are no items: says so, and shows a way on.</summary>
    public Node? Empty
    {
        get;
        init
        {
            if (value == null) return;
            field = Add(value);
            value.Active = false;
        }
    }

    public int Count { get; private set; }

    /// <summary>The row of an item, if it is in view.</summary>
    public TRow? this[int number] => shown.GetValueOrDefault(number);

    /// <summary>Shows other items, from the first on or, with <paramref name="keepPlace"/>, from where the list stands.</summary>
    public void Show<T>(IReadOnlyList<T> items, Action<TRow, T> fill, bool keepPlace = false) =>
        Show(items, (row, item, _) => fill(row, item), keepPlace);

    /// <param name="fill">Gets the row, the item and its number.</param>
    public void Show<T>(IReadOnlyList<T> items, Action<TRow, T, int> fill, bool keepPlace = false)
    {
        this.fill = (row, number) => fill(row, items[number], number);
        Count = items.Count;
        Empty?.Active = Count == 0;
        (topsFor, most) = (-1, 0);
        foreach (var (number, row) in shown.ToArray())
            if (number < Count) this.fill(row, number);
            else Spare(number);
        HideSpare();
        if (!keepPlace) scroll?.ToStart();
        Resize();
    }

    protected override SKSize Measure(float available)
    {
        if (Count == 0) return base.Measure(available);
        if (topsFor != available) MeasureRows(available);
        return new(available, tops[^1] - Gap);
    }

    void MeasureRows(float available)
    {
        (tops, topsFor) = (new float[Count + 1], available);
        var probe = Take();
        for (int i = 0; i < Count; i++)
        {
            if (Uneven || i == 0) fill(probe, i);
            tops[i + 1] = tops[i] + probe.Want(available).Height + Gap;
        }
        spare.Push(probe);
    }

    protected override void Arrange()
    {
        if (scroll == null)
        {
            for (var node = Parent; scroll == null && node != null; node = node.Parent) scroll = node as Scroll;
            if (scroll != null) scroll.Moved += Update;
        }
        if (Empty?.Want(W).Height is { } height) Empty.Place(0, (H - height) * .42f, W, height);
        if (Count > 0 && topsFor != W) MeasureRows(W);
        Update();
    }

    /// <summary>Fills the rows that have come into view, with those that have left it.</summary>
    void Update()
    {
        if (topsFor != W || Destroyed) return;
        var (first, last) = InView();
        foreach (int number in shown.Keys.Where(number => number < first || number > last).ToArray())
            if (!shown[number].Holds(Screen?.Focus.Node)) Spare(number);
        for (int number = first; number <= last; number++)
            if (!shown.ContainsKey(number)) fill(shown[number] = Take(), number);
        HideSpare();
        foreach (var (number, row) in shown) row.Place(0, tops[number], W, tops[number + 1] - tops[number] - Gap);
    }

    /// <summary>The first and the last item in view, and one more on each side for the keys to go to.</summary>
    (int First, int Last) InView()
    {
        if (Count == 0) return (0, -1);
        if (scroll == null) return (0, Count - 1);
        float from = -Within(scroll).Top;
        int first = Math.Max(0, At(from) - 1), last = Math.Min(Count - 1, At(from + scroll.H) + 1);
        most = Math.Max(most, last - first + 1);
        last = Math.Min(Count - 1, first + most - 1);
        return (Math.Max(0, last - most + 1), last);
    }

    int At(float height)
    {
        int found = Array.BinarySearch(tops, height);
        return found >= 0 ? found : ~found - 1;
    }

    TRow Take()
    {
        if (!spare.TryPop(out var row)) return Add(new TRow());
        row.Active = true;
        return row;
    }

    void Spare(int number)
    {
        spare.Push(shown[number]);
        shown.Remove(number);
    }

    void HideSpare()
    {
        foreach (var row in spare) row.Active = false;
    }

    protected internal override IEnumerable<Node> WithinKeys => Count == 0 ? Children : shown.Values;

    /// <summary>Up and down go to the same part of the next row.</summary>
    protected internal override bool OnKey(KeyPress key)
    {
        int by = key.Key switch { Key.Up => -1, Key.Down => 1, _ => 0 };
        if (by == 0 || Screen!.Focus.Node is not { } focused) return false;
        int at = shown.Values.ToList().FindIndex(row => row.Holds(focused));
        if (at < 0 || this[shown.Keys[at] + by] is not { } next) return false;
        var there = Parts(next);
        if (there.Count == 0) return false;
        var part = there[Math.Min(Parts(shown.Values[at]).IndexOf(focused), there.Count - 1)];
        Screen.Focus.Set(part, byKey: true);
        part.Reveal();
        return true;
    }

    static List<Node> Parts(Node row) => [.. row.All().Where(node => node.Focusable && node.Shown)];
}
