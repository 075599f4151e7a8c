namespace Vantrel.Stage;

/// <summary>Rows that can be dragged into another order. Shift and an arrow key move the focused row.</summary>
public class SortableColumn : Column
{
    const float SlideSeconds = .18f;

    Node? dragged;
    Tween? settling;
    int startIndex;
    float grabOffset;

    /// <summary>Called with the old and the new index of a row that has been moved.</summary>
    public Action<int, int>? RowMoved { get; set; }

    protected internal override bool CanDrag(SKPoint moved) => Math.Abs(moved.Y) > Math.Abs(moved.X);

    protected internal override void OnDragStart(SKPoint at)
    {
        settling?.Stop(atEnd: true);
        dragged = Children.FirstOrDefault(row => row.Active && at.Y >= row.Y && at.Y < row.Y + row.H);
        if (dragged == null)
            return;
        startIndex = dragged.ChildIndex;
        grabOffset = at.Y - dragged.Y;
        dragged.ScaleTo(1.03f, SlideSeconds);
    }

    protected internal override void OnDrag(SKPoint at, SKPoint by)
    {
        if (dragged is not { IsDestroyed: false } row)
            return;
        float top = Math.Clamp(at.Y - grabOffset, 0, Math.Max(0, H - row.H));
        int index = row.ChildIndex;
        while (index > 0 && top < MiddleOf(index - 1))
            index--;
        while (index < Children.Count - 1 && top + row.H > MiddleOf(index + 1))
            index++;
        if (index != row.ChildIndex)
            MoveRow(row, index);
        row.Offset = new(0, top - row.Y);
        row.ScrollIntoView();
    }

    protected internal override void OnDragEnd(SKPoint at, SKPoint speed)
    {
        if (dragged is not { IsDestroyed: false } row)
            return;
        row.ScaleTo(1, SlideSeconds);
        settling = row.MoveTo(new SKPoint(), SlideSeconds).Then(() => dragged = null);
        if (row.ChildIndex != startIndex)
            RowMoved?.Invoke(startIndex, row.ChildIndex);
    }

    float MiddleOf(int index) => Children[index].Y + Children[index].H / 2;

    /// <summary>Moves a row. The others slide to their new places.</summary>
    void MoveRow(Node row, int index)
    {
        var oldPositions = Children.ToDictionary(other => other, other => other.Y + other.Offset.Y);
        row.ChildIndex = index;
        Screen!.Arrange();
        foreach (var (other, y) in oldPositions)
        {
            if (other == dragged || y == other.Y)
                continue;
            other.Offset = new(0, y - other.Y);
            other.MoveTo(new SKPoint(), SlideSeconds);
        }
    }

    protected internal override bool OnKey(KeyPress key)
    {
        int by = key.Vertical;
        if (by == 0 || !key.Shift || Children.FirstOrDefault(row => row.Contains(Screen!.Focus.Node)) is not { } moved)
            return false;
        int index = moved.ChildIndex;
        int to = index + by;
        if (to < 0 || to >= Children.Count)
            return true;
        MoveRow(moved, to);
        Screen!.Focus.OnNodeMoved();
        moved.ScrollIntoView();
        RowMoved?.Invoke(index, to);
        return true;
    }

    protected override void DrawChildren(SKCanvas canvas)
    {
        foreach (var row in Children)
            if (row != dragged)
                row.Render(canvas);
        dragged?.Render(canvas);
    }
}
