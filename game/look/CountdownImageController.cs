namespace Vantrel.Look;

/// <summary>A ring that empties while the seconds in it run out, or fills while time adds up.</summary>
public sealed class CountdownImageController(float size, SKColor color) : Node
{
    float fill = 1;
    Tween? running;
    string text = "";

    /// <summary>When the time is up it stays where it is, empty, and isn't taken away.</summary>
    public bool Stays { get; init; }

    /// <summary>Counts down in the game's own time. Another countdown takes the place of this one.</summary>
    public void startCountdown(int total_time_allocated)
    {
        Active = true;
        Go(total_time_allocated, part => Show(1 - part, $"{(int)(total_time_allocated * (1 - part) + .001f)}")).Then(() =>
        {
            if (!Stays) resetCountdown();
        });
    }

    public void resetCountdown()
    {
        running?.Stop();
        Show(1, "");
        Active = false;
    }

    /// <summary>Counts up to the full time, from where it is now.</summary>
    public void renderStopwatch(int start_time, int max_time) => Go(max_time - start_time, part =>
    {
        int now = start_time + (int)((max_time - start_time) * part + .001f);
        Show(now / (float)max_time, $"{now / 3600}:{now / 60 % 60:00}:{now % 60:00}");
    });

    Tween Go(float seconds, Action<float> show) => running = this.Animate("Time", seconds, show, Ease.Linear);

    void Show(float fill, string text)
    {
        if (this.fill == fill && this.text == text) return;
        (this.fill, this.text) = (fill, text);
        Invalidate();
    }

    protected override SKSize Measure(float available) => new(size, size);

    protected override void Draw(SKCanvas canvas)
    {
        float x = W / 2, y = H / 2, width = size * .1f;
        canvas.Circle(x, y, size / 2, Palette.Night.Faint(.55f), width);
        if (fill > 0) canvas.Arc(x, y, size / 2, 0, 360 * fill, Fill.Down(color.Lighter(.25f), color), width);
        var (shown, style) = Texts.Fit(text, Letter.Figure.Sized(size * .36f), size * .72f);
        canvas.Text(shown, x, y, style, .5f);
    }
}
