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
        header.Sorted += (_, _) => Fill();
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
        Fill();
    }

    void Fill()
    {
        var (column, descending) = header.SortOrder;
        IEnumerable<T> shown = records;
        if (column >= 0)
            shown = descending
                ? records.OrderByDescending(columns[column].SortKey!)
                : records.OrderBy(columns[column].SortKey!);
        rows.Show(shown, (row, record, i) => row.Show(this, record, i));
    }

    sealed class TableRow : PressableRow
    {
        Action<T, int>[]? cells;

        public void Show(ListTable<T> table, T record, int index)
        {
            if (cells == null)
            {
                Height = table.RowHeight;
                Gap = Space.Small;
                var made = table.columns.Select(Make).ToArray();
                Contents = [.. made.Select(cell => cell.Part)];
                cells = [.. made.Select(cell => cell.Show)];
            }
            IsHighlighted = table.IsOwn?.Invoke(record) == true;
            IsEven = index % 2 == 0;
            Enabled = table.RowPressed != null && table.CanPress?.Invoke(record) != false;
            Pressed = () => table.RowPressed?.Invoke(record);
            foreach (var show in cells)
                show(record, index);
        }

        (Node Part, Action<T, int> Show) Make(TableColumn<T> column)
        {
            if (column.CreatePicture?.Invoke() is var (picture, fill))
            {
                picture.Width = column.Width;
                return (picture, (record, _) => fill(record));
            }
            bool isName = column.Width == null;
            var style =
                isName ? TextStyles.SmallName
                : column.IsMain ? TextStyles.Figure.Sized(30)
                : TextStyles.SmallFigure.Sized(22).In(Palette.Muted);
            var text = new Label("", style) { Align = isName ? 0 : .5f };
            var note = new Label("", TextStyles.SmallNote.Sized(16)) { Align = text.Align };
            return (
                new Column
                {
                    Width = column.Width,
                    Grow = isName ? 1 : 0,
                    Children = [text, note],
                },
                (record, number) =>
                {
                    text.Text = column.GetText(record, number);
                    note.Text = column.Note?.Invoke(record) ?? "";
                    note.Active = note.Text != "";
                    text.Style = IsHighlighted && (isName || column.IsMain) ? style.In(Palette.Lime) : style;
                }
            );
        }
    }
}
