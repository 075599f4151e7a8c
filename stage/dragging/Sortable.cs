/*
 * Lets the user reorder the rows of a column by dragging or with the keyboard. During a drag the
 * row's Order changes as soon as it passes a neighbour's middle, while its Offset keeps it under
 * the pointer. Both ways go through Move, which rearranges the column and lets the displaced rows
 * slide. A drag reports to Sorted once, at its end; the keyboard reports each step.
 */
namespace Vantrel.Stage;

/// <summary>Rows that can be dragged into another order. Shift with the arrow keys moves the focused one.</summary>
public class Sortable : Column
{
    const float Settles = .18f;

    Node? dragged;
    int from;
    float grip;

    /// <summary>While it is blocked the rows stay where they are.</summary>
    public bool Blocked { get; set; }

    /// <summary>Gets the old and the new number of the row that has been moved.</summary>
    public Action<int, int>? Sorted { get; set; }

    protected internal override bool TakesDrag(SKPoint moved) => !Blocked && Math.Abs(moved.Y) > Math.Abs(moved.X);

    protected internal override void OnDragStart(SKPoint at)
    {
        dragged = Children.FirstOrDefault(row => row.Active && at.Y >= row.Y && at.Y < row.Y + row.H);
        // A press between two rows, or on an inactive one, drags nothing, and the later drag calls
        // return early.
        if (dragged == null) return;
        (from, grip) = (dragged.Order, at.Y - dragged.Y);
        dragged.ScaleTo(1.03f, Settles);
    }

    protected internal override void OnDrag(SKPoint at, SKPoint by)
    {
        if (dragged is not { Destroyed: false } row) return;
        float top = Math.Clamp(at.Y - grip, 0, Math.Max(0, H - row.H));
        // With rows 40 high, the first one dragged to a top of 25 has its bottom at 65. That is
        // past the second middle at 60 but not the third at 100, so it becomes number 1.
        int order = row.Order;
        while (order > 0 && top < Middle(order - 1)) order--;
        while (order < Children.Count - 1 && top + row.H > Middle(order + 1)) order++;
        if (order != row.Order) Move(row, order);
        // Has to follow Move, which changes row.Y.
        row.Offset = new(0, top - row.Y);
        row.Reveal();
    }

    protected internal override void OnDragEnd(SKPoint at, SKPoint speed)
    {
        if (dragged is not { Destroyed: false } row) return;
        row.ScaleTo(1, Settles);
        // The row counts as dragged until it has slid home, so that it is still drawn above the
        // others.
        row.MoveTo(new SKPoint(), Settles).Then(() => dragged = null);
        if (row.Order != from) Sorted?.Invoke(from, row.Order);
    }

    float Middle(int number) => Children[number].Y + Children[number].H / 2;

    /// <summary>The rows that make way slide to their new places.</summary>
    void Move(Node row, int order)
    {
        // Takes the places as they appear on screen, so a row that is still sliding goes on from
        // there without a jump.
        var before = Children.ToDictionary(other => other, other => other.Y + other.Offset.Y);
        row.Order = order;
        Screen!.Arrange();
        foreach (var (other, y) in before)
        {
            if (other == dragged || y == other.Y) continue;
            other.Offset = new(0, y - other.Y);
            other.MoveTo(new SKPoint(), Settles);
        }
    }

    protected internal override bool OnKey(KeyPress key)
    {
        int by = key.Key switch { Key.Up => -1, Key.Down => 1, _ => 0 };
        if (by == 0 || !key.Shift || Blocked || Children.FirstOrDefault(row => row.Holds(Screen!.Focus.Node)) is not { } moved) return false;
        int order = moved.Order, to = order + by;
        // At either end nothing moves, but the key still counts as used.
        if (to < 0 || to >= Children.Count) return true;
        Move(moved, to);
        moved.Reveal();
        Sorted?.Invoke(order, to);
        return true;
    }

    protected override void DrawChildren(SKCanvas canvas)
    {
        foreach (var row in Children)
            if (row != dragged) row.Render(canvas);
        dragged?.Render(canvas);
    }
}
