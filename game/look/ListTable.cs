namespace Vantrel.Look;

/// <summary>A column of a <see cref="ListTable{T}"/>, declared once for the header and all rows.</summary>
/// <param name="GetText">Returns the text for a record; the second argument is the index of its row.</param>
/// <param name="Width">The fixed width. If it is null, the column takes the remaining space and its text is aligned to
/// the left.</param>
public sealed record TableColumn<T>(string Name, Func<T, int, string> GetText, float? Width = null)
{
    public TableColumn(string name, Func<T, string> getText, float? width = null)
        : this(name, (record, _) => getText(record), width) { }

    /// <summary>Returns a second line of text for a record, which is shown in a smaller font.</summary>
    public Func<T, string>? Note { get; init; }

    /// <summary>Whether this is the most important column, whose text is larger.</summary>
    public bool IsMain { get; init; }

    /// <summary>Returns the value to sort the rows by. Null if they can't be sorted by this column.</summary>
    public Func<T, IComparable>? SortKey { get; init; }

    /// <summary>Creates a node that is shown in place of text, and an action that fills it from a record.</summary>
    public Func<(Node Picture, Action<T> Show)>? CreatePicture { get; init; }
}

/// <summary>A table of records with a header. The manager's own record is highlighted.</summary>
public sealed class ListTable<T> : Panel
{
    readonly TableColumn<T>[] columns;
    readonly TableHeader header;
    readonly Rows<TableRow> rows = new();
    IReadOnlyList<T> records = [];

    public ListTable(params TableColumn<T>[] columns)
    {
        this.columns = columns;
        header = new([
            .. columns.Select(column => new TableColumn(column.Name, column.Width, IsSortable: column.SortKey != null)),
        ]);
        header.Sorted += (_, _) => ShowRows();
        Padding = Space.Small;
        Gap = 0;
        Children = [header, rows];
    }

    public float RowHeight { get; init; } = 62;

    /// <summary>Returns whether a record is the manager's own.</summary>
    public Func<T, bool>? IsOwn { get; init; }

    /// <summary>Called with the record that the manager presses. Null if the rows can't be pressed.</summary>
    public Action<T>? RowPressed { get; set; }

    /// <summary>Returns whether a record can be pressed. Null if all of them can.</summary>
    public Func<T, bool>? CanPress { get; init; }

    public void Show(IEnumerable<T> records)
    {
        this.records = [.. records];
        ShowRows();
    }

    void ShowRows() => rows.Show(SortRecords(), (row, record, i) => row.Show(this, record, i));

    IEnumerable<T> SortRecords()
    {
        var (columnIndex, isDescending) = header.SortOrder;
        if (columnIndex == TableHeader.NoColumn)
            return records;
        var sortKey = columns[columnIndex].SortKey!;
        return isDescending ? records.OrderByDescending(sortKey) : records.OrderBy(sortKey);
    }

    sealed class TableRow : PressableRow
    {
        Cell[]? cells;

        public void Show(ListTable<T> table, T record, int index)
        {
            cells ??= CreateCells(table);
            IsHighlighted = table.IsOwn?.Invoke(record) == true;
            IsEven = index % 2 == 0;
            Enabled = table.RowPressed != null && table.CanPress?.Invoke(record) != false;
            Pressed = () => table.RowPressed?.Invoke(record);
            foreach (var cell in cells)
                cell.Show(record, index);
        }

        /// <summary>Fills the row with an empty cell for each column.</summary>
        Cell[] CreateCells(ListTable<T> table)
        {
            Cell[] newCells = [.. table.columns.Select(CreateCell)];
            Height = table.RowHeight;
            Gap = Space.Small;
            Contents = [.. newCells.Select(cell => cell.Contents)];
            return newCells;
        }

        Cell CreateCell(TableColumn<T> column)
        {
            if (column.CreatePicture == null)
                return CreateTextCell(column);
            var (picture, show) = column.CreatePicture();
            picture.Width = column.Width;
            return new(picture, (record, _) => show(record));
        }

        Cell CreateTextCell(TableColumn<T> column)
        {
            bool isName = column.Width == null;
            float align = isName ? 0 : .5f;
            var style = GetStyle(column);
            var text = new Label("", style) { Align = align };
            var note = new Label("", TextStyles.TinyNote) { Align = align };
            var contents = new Column
            {
                Width = column.Width,
                Grow = isName ? 1 : 0,
                Children = [text, note],
            };
            return new(contents, ShowRecord);

            void ShowRecord(T record, int index)
            {
                text.Text = column.GetText(record, index);
                note.Text = column.Note?.Invoke(record) ?? "";
                note.Active = note.Text != "";
                bool isLit = IsHighlighted && (isName || column.IsMain);
                text.Style = isLit ? style.WithColor(Palette.Lime) : style;
            }
        }

        static TextStyle GetStyle(TableColumn<T> column)
        {
            if (column.Width == null)
                return TextStyles.SmallName;
            return column.IsMain
                ? TextStyles.Figure.WithSize(30)
                : TextStyles.SmallFigure.WithSize(22).WithColor(Palette.Muted);
        }
    }

    /// <param name="Show">Shows a record in the cell. The second argument is the index of its row.</param>
    sealed record Cell(Node Contents, Action<T, int> Show);
}
