namespace Vantrel.Look;

/// <summary>A long list that is loaded from the server in pieces. As long as there are more, a button at its end loads the next one.</summary>
public sealed class PagedList<TRow, TItem> : LoadedPart where TRow : Node, new()
{
    readonly Action<TRow, TItem, int> fill;
    readonly string emptyMessage;
    readonly Icon? emptyIcon;
    readonly Rows<TRow> rows;
    readonly List<TItem> items = [];

    /// <param name="fill">Called with the row, the item and its index.</param>
    /// <param name="none">The message that is shown if the list is empty.</param>
    /// <param name="sign">An icon for what the list would hold.</param>
    public PagedList(Action<TRow, TItem, int> fill, string none, Icon? sign = null) : this(new(), fill, none, sign) { }

    PagedList(ScrollView scroll, Action<TRow, TItem, int> fill, string none, Icon? sign) : base(scroll)
    {
        (this.fill, this.emptyMessage, this.emptyIcon, rows) = (fill, none, sign, new());
        scroll.Add(new Column
        {
            Gap = Space.Medium, Padding = new Inset(0, 0, 0, Space.Medium), Children = [rows, new Row { Justify = .5f, Children = [MoreButton] }],
        });
    }

    /// <summary>All items that have been loaded so far.</summary>
    public IReadOnlyList<TItem> Items => items;

    public Button MoreButton { get; } =
        new("Show more", ButtonKind.Secondary) { Name = nameof(MoreButton), Small = true, Icon = Icon.ChevronDown, Active = false };

    /// <summary>
    /// Returns the value by which an item is recognized. When new items appear at the top of the list, the next piece repeats some that are there
    /// already.
    /// </summary>
    public required Func<TItem, object> KeySelector { get; init; }

    /// <summary>Called when items have been added.</summary>
    public Action? ItemsAdded { get; init; }

    /// <summary>Replaces the whole list.</summary>
    public void Show(IEnumerable<TItem> first, bool hasMore)
    {
        items.Clear();
        Add(first, hasMore);
    }

    /// <summary>Appends the next piece.</summary>
    public void Add(IEnumerable<TItem> next, bool hasMore)
    {
        bool isFirst = items.Count == 0;
        items.AddRange(next.ExceptBy(items.Select(KeySelector), KeySelector));
        MoreButton.Active = hasMore;
        rows.Show(items, fill, keepPlace: !isFirst);
        if (items.Count == 0) ShowMessage(emptyMessage, sign: emptyIcon);
        else ShowContents();
        ItemsAdded?.Invoke();
    }
}
