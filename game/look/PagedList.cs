namespace Vantrel.Look;

/// <summary>A long list that comes from the server in pieces. At its end is the way to the next one, for as long as there is one.</summary>
public sealed class PagedList<TRow, TItem> : LoadedPart where TRow : Node, new()
{
    readonly Action<TRow, TItem, int> fill;
    readonly string none;
    readonly Icon? sign;
    readonly Rows<TRow> rows;
    readonly Column column;
    readonly Scroll scroll;
    readonly List<TItem> items = [];

    /// <param name="fill">Gets the row, the item and its number.</param>
    /// <param name="none">Said when there is nothing in the list.</param>
    /// <param name="sign">What the list would hold.</param>
    /// <param name="gap">Between the rows.</param>
    public PagedList(Action<TRow, TItem, int> fill, string none, Icon? sign = null, float gap = 0) : this(new(), new(), new() { Gap = gap }) =>
        (this.fill, this.none, this.sign) = (fill, none, sign);

    PagedList(Scroll scroll, Column column, Rows<TRow> rows) : base(scroll)
    {
        (this.scroll, this.column, this.rows, fill, none) = (scroll, column, rows, (_, _, _) => { }, "");
        (column.Gap, column.Padding) = (Space.Medium, new Inset(0, 0, 0, Space.Medium));
        column.Add(rows);
        column.Add(new Row { Along = .5f, Children = [MoreButton] });
        scroll.Add(column);
    }

    /// <summary>All that have come so far.</summary>
    public IReadOnlyList<TItem> Items => items;

    public Button MoreButton { get; } =
        new("Show more", ButtonKind.Secondary) { Name = nameof(MoreButton), Small = true, Icon = Icon.ChevronDown, Active = false };

    /// <summary>In the body of a page: it scrolls over the whole width, so that no shadow is cut.</summary>
    public bool ToEdges
    {
        init
        {
            if (!value) return;
            (scroll.Width, scroll.Shift, column.Padding) = (Screen.PageWidth, new(-Space.Edge, 0), new Inset(Space.Edge, 0, Space.Edge, Space.Medium));
        }
    }

    /// <summary>Gets what the manager presses, where the rows can be pressed.</summary>
    public Action<TItem>? Chosen { get; set; }

    /// <summary>Called when more has come.</summary>
    public Action? Grown { get; init; }

    /// <summary>Shows the list anew.</summary>
    public void Show(IEnumerable<TItem> first, bool hasMore)
    {
        items.Clear();
        Add(first, hasMore);
    }

    /// <summary>The next ones come after those that are there.</summary>
    public void Add(IEnumerable<TItem> next, bool hasMore)
    {
        bool isFirst = items.Count == 0;
        items.AddRange(next);
        MoreButton.Active = hasMore;
        rows.Show(items, Fill, keepPlace: !isFirst);
        if (items.Count == 0) ShowInstead(none, sign: sign);
        else ShowContents();
        Grown?.Invoke();
    }

    void Fill(TRow row, TItem item, int number)
    {
        if (row is Pressable line) line.Pressed = Chosen == null ? null : () => Chosen(item);
        fill(row, item, number);
    }
}
