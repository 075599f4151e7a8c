/*
 * A column whose rows change places by dragging or with Shift and an arrow key. OnDragStart
 * remembers the row, its index and where it was grabbed; OnDrag turns the pointer's position into
 * an index and an offset; OnDragEnd lets the row slide into its place and reports the move if the
 * index has changed. MoveRow serves both dragging and keys, and animates the rows that are
 * displaced.
 */
namespace Vantrel.Stage;

/// <summary>Rows that can be dragged into another order. Shift and an arrow key move the focused row.</summary>
public class SortableColumn : Column
{
    const float SlideSeconds = .18f;
    const float DraggedRowScale = 1.03f;

    Node? draggedRow;
    Tween? returnTween;
    int startIndex;
    float grabOffset;

    /// <summary>Called with the old and the new index of a row that has been moved.</summary>
    public Action<int, int>? RowMoved { get; set; }

    protected internal override bool CanDrag(SKPoint movement) => Math.Abs(movement.Y) > Math.Abs(movement.X);

    protected internal override void OnDragStart(SKPoint position)
    {
        // Ends the slide of the previous drag first. Its callback clears draggedRow, and would
        // otherwise do so in the middle of the new drag.
        returnTween?.Stop(atEnd: true);
        draggedRow = Children.FirstOrDefault(row => row.Active && position.Y >= row.Y && position.Y < row.Y + row.H);
        if (draggedRow == null)
            return;
        startIndex = draggedRow.ChildIndex;
        grabOffset = position.Y - draggedRow.Y;
        draggedRow.ScaleTo(DraggedRowScale, SlideSeconds);
    }

    protected internal override void OnDrag(SKPoint position, SKPoint movement)
    {
        if (draggedRow is not { IsDestroyed: false } row)
            return;
        // Never negative, even if the row is higher than the column, because Math.Clamp throws
        // when the maximum is below the minimum.
        float maxTop = Math.Max(0, H - row.H);
        float top = Math.Clamp(position.Y - grabOffset, 0, maxTop);
        int index = row.ChildIndex;
        // Loops, because one quick movement can pass several rows. With rows 40 high, the third
        // one pulled up to a top of 15 is above the middles at 60 and 20, and gets index 0.
        while (index > 0 && top < GetMiddle(index - 1))
            index--;
        while (index < Children.Count - 1 && top + row.H > GetMiddle(index + 1))
            index++;
        if (index != row.ChildIndex)
            MoveRow(row, index);
        row.Offset = new(0, top - row.Y);
        row.ScrollIntoView();
    }

    protected internal override void OnDragEnd(SKPoint position, SKPoint speed)
    {
        if (draggedRow is not { IsDestroyed: false } row)
            return;
        row.ScaleTo(1, SlideSeconds);
        // Clearing draggedRow only after the slide keeps the row on top until it has arrived.
        returnTween = row.MoveTo(new SKPoint(), SlideSeconds).Then(() => draggedRow = null);
        if (row.ChildIndex != startIndex)
            RowMoved?.Invoke(startIndex, row.ChildIndex);
    }

    float GetMiddle(int index) => Children[index].Y + Children[index].H / 2;

    /// <summary>Moves a row. The others slide to their new places.</summary>
    void MoveRow(Node row, int index)
    {
        // The dictionary is a snapshot from before the rows are arranged, and includes the offsets
        // of rows that are still sliding.
        var previousTops = Children.ToDictionary(other => other, other => other.Y + other.Offset.Y);
        row.ChildIndex = index;
        Screen!.Arrange();
        foreach (var (other, previousTop) in previousTops)
        {
            // OnDrag sets the dragged row's offset itself. When a key moves a row and nothing is
            // dragged, that row slides like the others.
            if (other == draggedRow || previousTop == other.Y)
                continue;
            // Shows the row where it was, then lets the offset shrink to zero. A row that goes
            // from 80 to 40 starts with an offset of 40.
            other.Offset = new(0, previousTop - other.Y);
            other.MoveTo(new SKPoint(), SlideSeconds);
        }
    }

    protected internal override bool OnKey(KeyPress key)
    {
        if (key.Vertical == 0 || !key.Shift)
            return false;
        var row = Children.FirstOrDefault(row => row.Contains(Screen!.Focus.Node));
        if (row == null)
            return false;
        int oldIndex = row.ChildIndex;
        int newIndex = oldIndex + key.Vertical;
        if (newIndex < 0 || newIndex >= Children.Count)
            return true;
        MoveRow(row, newIndex);
        // The focused node has moved along with its row, so the focus is told once the rows have
        // been arranged.
        Screen!.Focus.OnNodeMoved();
        row.ScrollIntoView();
        RowMoved?.Invoke(oldIndex, newIndex);
        return true;
    }

    protected override void DrawChildren(SKCanvas canvas)
    {
        // The dragged row is left out here and drawn last, so that it covers the rows it passes.
        foreach (var row in Children)
            if (row != draggedRow)
                row.Render(canvas);
        draggedRow?.Render(canvas);
    }
}
