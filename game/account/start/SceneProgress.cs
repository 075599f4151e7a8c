namespace Vantrel.Game;

/// <summary>Shows the progress through a number of scenes, with one bar for each.</summary>
public sealed class SceneProgress(int count) : Node
{
    /// <summary>
    /// The number of scenes that have been shown. The fractional part is the progress of the current scene.
    /// </summary>
    public float Progress
    {
        get;
        set
        {
            // smaller changes can't be seen
            bool isLongerByPixel = (int)(field * W / count) != (int)(value * W / count);
            field = value;
            if (isLongerByPixel)
                Invalidate();
        }
    }

    protected override SKSize Measure(float available) => new(available, 8);

    protected override void Draw(SKCanvas canvas)
    {
        const float Gap = Space.Small;
        float barWidth = (W - Gap * (count - 1)) / count;
        for (int i = 0; i < count; i++)
        {
            var bar = SKRect.Create(i * (barWidth + Gap), 0, barWidth, H);
            canvas.DrawBox(bar, H / 2, SKColors.White.WithOpacity(.22f));
            float part = Math.Clamp(Progress - i, 0, 1);
            if (part > 0)
                canvas.DrawBox(bar with { Right = bar.Left + Math.Max(H, barWidth * part) }, H / 2, SKColors.White);
        }
    }
}
