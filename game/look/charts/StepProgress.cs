namespace Vantrel.Look;

/// <summary>Shows the steps to a reward, with a tick on those that are done.</summary>
public sealed class StepProgress : Node
{
    /// <summary>The number of steps that are done. The fractional part is the progress on the next step.</summary>
    public float DoneCount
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
    }

    public Tween AnimateTo(float doneCount) =>
        this.Animate("Done", DoneCount, doneCount, .65f, current => DoneCount = current);

    protected override SKSize Measure(float available) => new(available, 60);

    /// <summary>Draws a line that connects the steps, and is green up to the last one that is done.</summary>
    protected override void Draw(SKCanvas canvas)
    {
        if (Total < 1)
            return;
        float radius = Math.Min(H * .35f, W / Total * .42f);
        float y = H / 2;
        float distance = (W - 2 * radius) / Math.Max(1, Total - 1);
        canvas.DrawBox(new SKRect(radius, y - 4, W - radius, y + 4), radius: 4, Palette.Night.WithOpacity(.6f));
        if (DoneCount > 1)
        {
            float lastDoneX = radius + (DoneCount - 1) * distance;
            canvas.DrawBox(new SKRect(radius, y - 4, lastDoneX, y + 4), radius: 4, Palette.Lime);
        }
        for (int i = 0; i < Total; i++)
            DrawStep(canvas, radius + i * distance, y, radius, progress: Math.Clamp(DoneCount - i, 0, 1));
    }

    /// <summary>Draws a circle that fills up, and shows a tick, as the step gets done.</summary>
    static void DrawStep(SKCanvas canvas, float x, float y, float radius, float progress)
    {
        canvas.DrawDisc(x, y, radius, Palette.PanelLow.Darken(.35f));
        if (progress < 1)
            canvas.DrawRing(x, y, radius, Palette.Disabled, width: 2.5f);
        if (progress == 0)
            return;
        canvas.DrawDisc(x, y, radius * progress, Fill.Vertical(Palette.LimeLight, Palette.LimeDeep));
        canvas.DrawIcon(Icon.CheckBold, x, y, size: radius * 1.3f * progress, Palette.Ink);
    }
}
