namespace Vantrel.Look;

/// <summary>A column of a <see cref="ListTable{T}"/>, declared once for its head and all rows.</summary>
/// <param name="Write">Returns the text for a record; the second argument is the index of its row.</param>
/// <param name="Width">The fixed width. Null if the column takes the space that the others leave; its text is then aligned to the left.</param>
public sealed record TableColumn<T>(string Name, Func<T, int, string> Write, float? Width = null)
{
    public TableColumn(string name, Func<T, string> write, float? width = null) : this(name, (record, _) => write(record), width) { }

    /// <summary>A second text in small letters, below the first one.</summary>
    public Func<T, string>? Note { get; init; }

    /// <summary>Whether this is the column that the table is about. Its text is larger.</summary>
    public bool Main { get; init; }

    /// <summary>The value by which rows can be sorted. Null if they can't be sorted by this column.</summary>
    public Func<T, IComparable>? By { get; init; }

    /// <summary>Creates a picture to show in place of text, and the action that shows a record in it.</summary>
    public Func<(Node Picture, Action<T> Show)>? Picture { get; init; }
}

/// <summary>A table of records under the names of its columns. The manager's own record is lit.</summary>
public sealed class ListTable<T> : Panel
{
    readonly TableColumn<T>[] columns;
    readonly TableHead head;
    readonly Rows<Line> rows = new();
    IReadOnlyList<T> records = [];

    public ListTable(params TableColumn<T>[] columns)
    {
        this.columns = columns;
        head = new([.. columns.Select(column => new TableColumn(column.Name, column.Width, Sorts: column.By != null))]);
        head.Sorted += (_, _) => Fill();
        (Padding, Gap, Children) = (Space.Small, 0, [head, rows]);
    }

    public float RowHeight { get; init; } = 62;

    /// <summary>Whether a record is about the manager.</summary>
    public Func<T, bool>? Own { get; init; }

    /// <summary>Called with the record that the manager presses. Null if the rows can't be pressed.</summary>
    public Action<T>? Chosen { get; set; }

    /// <summary>Whether a record can be pressed. Null if all of them can.</summary>
    public Func<T, bool>? CanChoose { get; init; }

    public void Show(IEnumerable<T> records)
    {
        this.records = [.. records];
        Fill();
    }

    void Fill()
    {
        var (column, down) = head.By;
        IEnumerable<T> shown = records;
        if (column >= 0) shown = down ? records.OrderByDescending(columns[column].By!) : records.OrderBy(columns[column].By!);
        rows.Show(shown, (line, record, i) => line.Show(this, record, i));
    }

    sealed class Line : TouchRow
    {
        Action<T, int>[]? cells;

        public void Show(ListTable<T> table, T record, int number)
        {
            if (cells == null)
            {
                (Height, Gap) = (table.RowHeight, Space.Small);
                var made = table.columns.Select(Make).ToArray();
                (Parts, cells) = ([.. made.Select(cell => cell.Part)], [.. made.Select(cell => cell.Show)]);
            }
            (Lit, Even) = (table.Own?.Invoke(record) == true, number % 2 == 0);
            (Enabled, Pressed) = (table.Chosen != null && table.CanChoose?.Invoke(record) != false, () => table.Chosen?.Invoke(record));
            foreach (var show in cells) show(record, number);
        }

        (Node Part, Action<T, int> Show) Make(TableColumn<T> column)
        {
            if (column.Picture?.Invoke() is var (picture, fill))
            {
                picture.Width = column.Width;
                return (picture, (record, _) => fill(record));
            }
            bool isName = column.Width == null;
            var style = isName ? Letter.SmallName : column.Main ? Letter.Figure.Sized(30) : Letter.SmallFigure.Sized(22).In(Palette.Quiet);
            var words = new Label("", style) { Align = isName ? 0 : .5f };
            var note = new Label("", Letter.SmallNote.Sized(16)) { Align = words.Align };
            return (new Column { Width = column.Width, Grow = isName ? 1 : 0, Children = [words, note] }, (record, number) =>
            {
                (words.Text, note.Text) = (column.Write(record, number), column.Note?.Invoke(record) ?? "");
                note.Active = note.Text != "";
                words.Style = Lit && (isName || column.Main) ? style.In(Palette.Lime) : style;
            });
        }
    }
}
