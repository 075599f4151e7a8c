namespace Vantrel.Look;

/// <param name="Width">Empty: the column takes the room that the others leave, and its name stands at its left.</param>
/// <param name="Sorts">The rows can be put in order by it.</param>
public sealed record TableColumn(string Name, float? Width = null, bool Sorts = false);

/// <summary>The names over a table whose rows are <see cref="ListRow"/>s. A press puts the rows in order, a second one turns it round.</summary>
public sealed class TableHead : Row
{
    public TableHead(params TableColumn[] columns)
    {
        (Height, Gap, Padding, Cross) = (40, Space.Small, new Inset(Space.Medium, 0), Cross.Stretch);
        for (int i = 0; i < columns.Length; i++)
        {
            int number = i;
            var (name, width, sorts) = columns[i];
            Add<Node>(sorts
                ? new Sorter(this, columns[i]) { Pressed = () => Sort(number) }
                : new Label(name, Letter.Label) { Width = width, Grow = width == null ? 1 : 0, Align = width == null ? 0 : .5f });
        }
    }

    /// <summary>The number of the column that gives the order, and whether the highest comes first.</summary>
    public (int Column, bool Down) By { get; private set; } = (-1, true);

    public event Action<int, bool>? Sorted;

    public void Sort(int column, bool tell = true)
    {
        By = (column, By.Column != column || !By.Down);
        foreach (var child in Children) child.Invalidate();
        if (tell) Sorted?.Invoke(column, By.Down);
    }

    sealed class Sorter : Pressable
    {
        const float Arrow = 22;

        readonly TableHead head;
        readonly TableColumn column;

        public Sorter(TableHead head, TableColumn column)
        {
            (this.head, this.column, Name, Width, TouchReach) = (head, column, column.Name, column.Width, 12);
            if (column.Width == null) Grow = 1;
        }

        protected override void Draw(SKCanvas canvas)
        {
            bool on = head.Children[Math.Max(0, head.By.Column)] == this && head.By.Column >= 0;
            if (Marked || Hovered) canvas.Box(Box.Grown(4), 8, SKColors.White.Faint(Marked ? .2f : .08f));
            float room = W + 8, align = column.Width == null ? 0 : .5f;
            var (shown, style) = Texts.Fit(column.Name, Letter.Label.In(on ? Palette.Text : Palette.Quiet), room);
            canvas.Text(shown, W * align, H / 2, style, align);
            float x = W * align + Texts.Width(shown, style) * (1 - align);
            if (on) canvas.Icon(head.By.Down ? Icon.MenuDown : Icon.MenuUp, align == 0 ? x + Arrow / 2 : W / 2, align == 0 ? H / 2 : H - 5, Arrow, Palette.Lime);
        }
    }
}
