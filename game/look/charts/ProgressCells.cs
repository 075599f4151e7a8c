namespace Vantrel.Look;

/// <summary>
/// A row of cells that shows how many of several steps are complete. The next cell can be partly full.
/// </summary>
public sealed class ProgressCells(SKColor color) : Node
{
    public int Count
    {
        get;
        set
        {
            field = value;
            Invalidate();
        }
    }
    public int Total
    {
        get;
        set
        {
            field = value;
            Invalidate();
        }
    } = 1;

    /// <summary>How much of the next cell is filled, from 0 to 1.</summary>
    public float NextProgress
    {
        get;
        set
        {
            if (Math.Abs(field - value) > .01f)
            {
                field = value;
                Invalidate();
            }
        }
    }

    public SKRect GetCellArea(int index)
    {
        float cellDistance = (W + Gap) / Math.Max(1, Total);
        return SKRect.Create(index * cellDistance, 0, cellDistance - Gap, H);
    }

    float Gap => Total > 60 ? 2 : 3.5f;

    protected override SKSize Measure(float available) => new(available, 30);

    /// <summary>Draws full cells in the colour, and the next one as far as it is filled, from the bottom up.</summary>
    protected override void Draw(SKCanvas canvas)
    {
        for (int i = 0; i < Total; i++)
        {
            var cell = GetCellArea(i);
            float corner = Math.Min(4, cell.Width * .4f);
            canvas.DrawBox(cell, corner, SKColors.White.WithOpacity(.1f));
            if (i < Count)
                canvas.DrawBox(cell, corner, Fill.Vertical(color.Lighten(.45f), color, color.Darken(.25f)));
            else if (i == Count && NextProgress > 0)
            {
                var filledPart = cell with { Top = H * (1 - NextProgress) };
                canvas.DrawBox(filledPart, radius: Math.Min(corner, H * NextProgress / 2), color.WithOpacity(.55f));
            }
        }
    }
}
