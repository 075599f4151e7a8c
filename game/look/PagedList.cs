namespace Vantrel.Look;

/// <summary>A long list that comes from the server in pieces. At its end is the way to the next one, for as long as there is one.</summary>
public sealed class PagedList<TRow, TItem> : LoadedPart where TRow : Node, new()
{
    readonly Action<TRow, TItem, int> fill;
    readonly string none;
    readonly Icon? sign;
    readonly Rows<TRow> rows;
    readonly List<TItem> items = [];

    /// <param name="fill">Gets the row, the item and its number.</param>
    /// <param name="none">Said when there is nothing in the list.</param>
    /// <param name="sign">What the list would hold.</param>
    public PagedList(Action<TRow, TItem, int> fill, string none, Icon? sign = null) : this(new(), fill, none, sign) { }

    PagedList(Scroll scroll, Action<TRow, TItem, int> fill, string none, Icon? sign) : base(scroll)
    {
        (this.fill, this.none, this.sign, rows) = (fill, none, sign, new());
        scroll.Add(new Column
        {
            Gap = Space.Medium, Padding = new Inset(0, 0, 0, Space.Medium), Children = [rows, new Row { Along = .5f, Children = [MoreButton] }],
        });
    }

    /// <summary>All that have come so far.</summary>
    public IReadOnlyList<TItem> Items => items;

    public Button MoreButton { get; } =
        new("Show more", ButtonKind.Secondary) { Name = nameof(MoreButton), Small = true, Icon = Icon.ChevronDown, Active = false };

    /// <summary>By what an item is known again: what is new on top moves some that are there already into the next piece.</summary>
    public required Func<TItem, object> Key { get; init; }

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
        items.AddRange(next.ExceptBy(items.Select(Key), Key));
        MoreButton.Active = hasMore;
        rows.Show(items, fill, keepPlace: !isFirst);
        if (items.Count == 0) ShowInstead(none, sign: sign);
        else ShowContents();
        Grown?.Invoke();
    }
}
