namespace Vantrel.Look;

/// <summary>
/// A long list that is loaded from the server page by page. If there are more items, a button at the end loads the next
/// page.
/// </summary>
public sealed class PagedList<TRow, TItem> : LoadedPart
    where TRow : Node, new()
{
    readonly Action<TRow, TItem, int> fill;
    readonly string emptyMessage;
    readonly Icon? emptyIcon;
    readonly Rows<TRow> rows;
    readonly List<TItem> items = [];

    /// <param name="fill">Fills a row. The arguments are the row, the item, and the item's index.</param>
    public PagedList(Action<TRow, TItem, int> fill, string emptyMessage, Icon? emptyIcon = null)
        : this(new(), fill, emptyMessage, emptyIcon) { }

    PagedList(ScrollView scroll, Action<TRow, TItem, int> fill, string emptyMessage, Icon? emptyIcon)
        : base(scroll)
    {
        this.fill = fill;
        this.emptyMessage = emptyMessage;
        this.emptyIcon = emptyIcon;
        rows = new();
        var centredButton = new Row { Justify = .5f, Children = [MoreButton] };
        scroll.Add(
            new Column
            {
                Gap = Space.Medium,
                Padding = new Inset(0, 0, 0, Space.Medium),
                Children = [rows, centredButton],
            }
        );
    }

    /// <summary>All items that have been loaded so far.</summary>
    public IReadOnlyList<TItem> Items => items;

    public Button MoreButton { get; } =
        new("Show more", ButtonKind.Secondary)
        {
            Name = nameof(MoreButton),
            Small = true,
            Icon = Icon.ChevronDown,
            Active = false,
        };

    /// <summary>
    /// Returns a value that identifies an item. Items that are already in the list are skipped: when new items appear
    /// at the top, the next page repeats some earlier ones.
    /// </summary>
    public required Func<TItem, object> KeySelector { get; init; }

    public Action? ItemsAdded { get; init; }

    /// <summary>Replaces the whole list.</summary>
    public void Show(IEnumerable<TItem> first, bool hasMore)
    {
        items.Clear();
        Add(first, hasMore);
    }

    /// <summary>Appends the next page of items.</summary>
    public void Add(IEnumerable<TItem> next, bool hasMore)
    {
        bool isFirstPage = items.Count == 0;
        var newItems = next.ExceptBy(items.Select(KeySelector), KeySelector);
        items.AddRange(newItems);
        MoreButton.Active = hasMore;
        rows.Show(items, fill, keepPlace: !isFirstPage);
        if (items.Count == 0)
            ShowMessage(emptyMessage, icon: emptyIcon);
        else
            ShowContents();
        ItemsAdded?.Invoke();
    }
}
