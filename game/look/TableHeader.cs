namespace Vantrel.Look;

/// <param name="Width">The fixed width. If it is null, the column takes the remaining space and its name is aligned to
/// the left.</param>
public sealed record TableColumn(string Name, float? Width = null, bool IsSortable = false);

/// <summary>
/// The column names above a table of <see cref="ListRow"/>s. Pressing a name sorts the rows by that column; pressing it
/// again reverses the order.
/// </summary>
public sealed class TableHeader : Row
{
    /// <summary>The column of the <see cref="SortOrder"/> if the rows aren't sorted by any of them.</summary>
    public const int NoColumn = -1;

    public TableHeader(params TableColumn[] columns)
    {
        Height = 40;
        Gap = Space.Small;
        Padding = new Inset(Space.Medium, 0);
        Align = Align.Stretch;
        foreach (var (i, column) in columns.Index())
        {
            Node cell = column.IsSortable
                ? new SortButton(this, column) { Pressed = () => Sort(i) }
                : CreateLabel(column);
            Add(cell);
        }
    }

    static Label CreateLabel(TableColumn column)
    {
        bool hasFixedWidth = column.Width != null;
        return new(column.Name, TextStyles.Label)
        {
            Width = column.Width,
            Grow = hasFixedWidth ? 0 : 1,
            Align = hasFixedWidth ? .5f : 0,
        };
    }

    /// <summary>
    /// The index of the column that the rows are sorted by, or <see cref="NoColumn"/>, and whether the highest value
    /// comes first.
    /// </summary>
    public (int Column, bool Down) SortOrder
    {
        get;
        set
        {
            field = value;
            foreach (var child in Children)
                child.Invalidate();
        }
    } = (NoColumn, true);

    /// <summary>Raised with the index of the pressed column, and whether the highest value comes first.</summary>
    public event Action<int, bool>? Sorted;

    /// <summary>Sorts the rows as if the manager had pressed the name of the column.</summary>
    public void Sort(int column)
    {
        bool isReversed = column == SortOrder.Column && SortOrder.Down;
        SortOrder = (column, !isReversed);
        Sorted?.Invoke(column, SortOrder.Down);
    }

    sealed class SortButton : Pressable
    {
        const float ArrowSize = 22;

        readonly TableHeader header;
        readonly TableColumn column;

        public SortButton(TableHeader header, TableColumn column)
        {
            this.header = header;
            this.column = column;
            Name = column.Name;
            Width = column.Width;
            TouchMargin = 12;
            if (column.Width == null)
                Grow = 1;
        }

        /// <summary>
        /// Draws the name of the column, with an arrow for the direction if the rows are sorted by it.
        /// </summary>
        protected override void Draw(SKCanvas canvas)
        {
            if (IsHovered)
                canvas.DrawBox(Bounds.Grown(4), radius: 8, SKColors.White.WithOpacity(.08f));
            bool isSorted = header.SortOrder.Column == ChildIndex;
            bool isCentred = column.Width != null;
            var textStyle = TextStyles.Label.WithColor(isSorted ? Palette.Text : Palette.Muted);
            var (shown, style) = Texts.Fit(column.Name, textStyle, W + 8);
            float align = isCentred ? .5f : 0;
            canvas.DrawText(shown, W * align, H / 2, style, align);
            if (!isSorted)
                return;
            // the arrow is below a centred name, and to the right of any other
            var arrow = header.SortOrder.Down ? Icon.MenuDown : Icon.MenuUp;
            float arrowX = isCentred ? W / 2 : Texts.MeasureWidth(shown, style) + ArrowSize / 2;
            float arrowY = isCentred ? H - 5 : H / 2;
            canvas.DrawIcon(arrow, arrowX, arrowY, ArrowSize, Palette.Lime);
        }
    }
}
