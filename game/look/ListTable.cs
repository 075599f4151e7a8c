namespace Vantrel.Look;

/// <summary>A column of a <see cref="ListTable{T}"/>, declared once for its head and all rows.</summary>
/// <param name="GetText">Returns the text for a record; the second argument is the index of its row.</param>
/// <param name="Width">The fixed width. Null if the column takes the space that the others leave; its text is then aligned to the left.</param>
public sealed record TableColumn<T>(string Name, Func<T, int, string> GetText, float? Width = null)
{
    public TableColumn(string name, Func<T, string> write, float? width = null) : this(name, (record, _) => write(record), width) { }

    /// <summary>A second text in small letters, below the first one.</summary>
    public Func<T, string>? Note { get; init; }

    /// <summary>Whether this is the column that the table is about. Its text is larger.</summary>
    public bool IsMain { get; init; }

    /// <summary>The value by which rows can be sorted. Null if they can't be sorted by this column.</summary>
    public Func<T, IComparable>? SortKey { get; init; }

    /// <summary>Creates a picture to show in place of text, and the action that shows a record in it.</summary>
    public Func<(Node Picture, Action<T> Show)>? CreatePicture { get; init; }
}

/// <summary>A table of records under the names of its columns. The manager's own record is lit.</summary>
public sealed class ListTable<T> : Panel
{
    readonly TableColumn<T>[] columns;
    readonly TableHeader head;
    readonly Rows<TableRow> rows = new();
    IReadOnlyList<T> records = [];

    public ListTable(params TableColumn<T>[] columns)
    {
        this.columns = columns;
        head = new([.. columns.Select(column => new TableColumn(column.Name, column.Width, IsSortable: column.SortKey != null))]);
        head.Sorted += (_, _) => Fill();
        (Padding, Gap, Children) = (Space.Small, 0, [head, rows]);
    }

    public float RowHeight { get; init; } = 62;

    /// <summary>Whether a record is about the manager.</summary>
    public Func<T, bool>? IsOwn { get; init; }

    /// <summary>Called with the record that the manager presses. Null if the rows can't be pressed.</summary>
    public Action<T>? RowPressed { get; set; }

    /// <summary>Whether a record can be pressed. Null if all of them can.</summary>
    public Func<T, bool>? CanPress { get; init; }

    public void Show(IEnumerable<T> records)
    {
        this.records = [.. records];
        Fill();
    }

    void Fill()
    {
        var (column, down) = head.SortOrder;
        IEnumerable<T> shown = records;
        if (column >= 0) shown = down ? records.OrderByDescending(columns[column].SortKey!) : records.OrderBy(columns[column].SortKey!);
        rows.Show(shown, (line, record, i) => line.Show(this, record, i));
    }

    sealed class TableRow : PressableRow
    {
        Action<T, int>[]? cells;

        public void Show(ListTable<T> table, T record, int number)
        {
            if (cells == null)
            {
                (Height, Gap) = (table.RowHeight, Space.Small);
                var made = table.columns.Select(Make).ToArray();
                (Contents, cells) = ([.. made.Select(cell => cell.Part)], [.. made.Select(cell => cell.Show)]);
            }
            (IsHighlighted, IsEven) = (table.IsOwn?.Invoke(record) == true, number % 2 == 0);
            (Enabled, Pressed) = (table.RowPressed != null && table.CanPress?.Invoke(record) != false, () => table.RowPressed?.Invoke(record));
            foreach (var show in cells) show(record, number);
        }

        (Node Part, Action<T, int> Show) Make(TableColumn<T> column)
        {
            if (column.CreatePicture?.Invoke() is var (picture, fill))
            {
                picture.Width = column.Width;
                return (picture, (record, _) => fill(record));
            }
            bool isName = column.Width == null;
            var style = isName ? TextStyles.SmallName : column.IsMain ? TextStyles.Figure.Sized(30) : TextStyles.SmallFigure.Sized(22).In(Palette.Muted);
            var words = new Label("", style) { Align = isName ? 0 : .5f };
            var note = new Label("", TextStyles.SmallNote.Sized(16)) { Align = words.Align };
            return (new Column { Width = column.Width, Grow = isName ? 1 : 0, Children = [words, note] }, (record, number) =>
            {
                (words.Text, note.Text) = (column.GetText(record, number), column.Note?.Invoke(record) ?? "");
                note.Active = note.Text != "";
                words.Style = IsHighlighted && (isName || column.IsMain) ? style.In(Palette.Lime) : style;
            });
        }
    }
}
