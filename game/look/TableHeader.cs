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
    public TableHeader(params TableColumn[] columns)
    {
        Height = 40;
        Gap = Space.Small;
        Padding = new Inset(Space.Medium, 0);
        Align = Align.Stretch;
        for (int i = 0; i < columns.Length; i++)
        {
            int number = i;
            var (name, width, sorts) = columns[i];
            Add<Node>(
                sorts
                    ? new SortButton(this, columns[i]) { Pressed = () => Sort(number) }
                    : new Label(name, TextStyles.Label)
                    {
                        Width = width,
                        Grow = width == null ? 1 : 0,
                        Align = width == null ? 0 : .5f,
                    }
            );
        }
    }

    /// <summary>
    /// The index of the column that the rows are sorted by, or -1 if there is none, and whether the highest value comes
    /// first.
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
    } = (-1, true);

    /// <summary>Raised with the index of the pressed column, and whether the highest value comes first.</summary>
    public event Action<int, bool>? Sorted;

    /// <summary>Sorts the rows as if the manager had pressed the name of the column.</summary>
    public void Sort(int column)
    {
        SortOrder = (column, SortOrder.Column != column || !SortOrder.Down);
        Sorted?.Invoke(column, SortOrder.Down);
    }

    sealed class SortButton : Pressable
    {
        const float Arrow = 22;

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

        protected override void Draw(SKCanvas canvas)
        {
            bool isSorted =
                header.Children[Math.Max(0, header.SortOrder.Column)] == this && header.SortOrder.Column >= 0;
            if (IsHovered)
                canvas.Box(Box.Grown(4), 8, SKColors.White.Opacity(.08f));
            float maxWidth = W + 8;
            float align = column.Width == null ? 0 : .5f;
            var (shown, style) = Texts.Fit(
                column.Name,
                TextStyles.Label.In(isSorted ? Palette.Text : Palette.Muted),
                maxWidth
            );
            canvas.Text(shown, W * align, H / 2, style, align);
            float x = W * align + Texts.Width(shown, style) * (1 - align);
            if (isSorted)
                canvas.Icon(
                    header.SortOrder.Down ? Icon.MenuDown : Icon.MenuUp,
                    align == 0 ? x + Arrow / 2 : W / 2,
                    align == 0 ? H / 2 : H - 5,
                    Arrow,
                    Palette.Lime
                );
        }
    }
}
