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

    public Tween AnimateTo(float done) => this.Animate("Done", DoneCount, done, .65f, now => DoneCount = now);

    protected override SKSize Measure(float available) => new(available, 60);

    protected override void Draw(SKCanvas canvas)
    {
        if (Total < 1)
            return;
        float radius = Math.Min(H * .35f, W / Total * .42f);
        float y = H / 2;
        float step = (W - 2 * radius) / Math.Max(1, Total - 1);
        float At(int i) => radius + i * step;
        canvas.Box(new SKRect(At(0), y - 4, W - radius, y + 4), 4, Palette.Night.Opacity(.6f));
        if (DoneCount > 1)
            canvas.Box(new SKRect(At(0), y - 4, radius + (DoneCount - 1) * step, y + 4), 4, Palette.Lime);
        for (int i = 0; i < Total; i++)
        {
            float part = Math.Clamp(DoneCount - i, 0, 1);
            canvas.Disc(At(i), y, radius, Palette.PanelLow.Darker(.35f));
            if (part < 1)
                canvas.Circle(At(i), y, radius, Palette.Disabled, 2.5f);
            if (part == 0)
                continue;
            canvas.Disc(At(i), y, radius * part, Fill.Vertical(Palette.LimeLight, Palette.LimeDeep));
            canvas.Icon(Icon.CheckBold, At(i), y, radius * 1.3f * part, Palette.Ink);
        }
    }
}
