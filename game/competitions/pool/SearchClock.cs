namespace Vantrel.Game;

/// <summary>
/// Shows how long the search has taken. During the first few seconds, a light circles around the clock.
/// </summary>
sealed class SearchClock : Node
{
    public const float Size = 168;
    const float RimWidth = 10;

    /// <summary>Drives the animation. It stops after a few seconds, while <see cref="seconds"/> goes on.</summary>
    float animationTime;
    int seconds;

    public SearchClock()
    {
        Width = Size;
        Height = Size;
        Bleed = 70;
        IgnoresInput = true;
        Add(new DrawnNode(DrawFace) { IsCached = true, Bleed = 5 });
    }

    protected override void OnStart()
    {
        this.AnimateDecoration(passed =>
        {
            animationTime += passed;
            Invalidate();
        });
        Run(CountSeconds);
    }

    async Task CountSeconds()
    {
        var clock = Screen!.Time;
        double start = clock.Real;
        while (true)
        {
            Invalidate(Bounds);
            double nextSecond = start + seconds + 1;
            await clock.RealSeconds(nextSecond - clock.Real);
            seconds++;
        }
    }

    static void DrawFace(SKCanvas canvas, SKRect r)
    {
        canvas.DrawDisc(r.MidX, r.MidY + 5, Size / 2, Palette.Night.WithOpacity(.6f));
        canvas.DrawDisc(r.MidX, r.MidY, Size / 2, Fill.Vertical(Palette.PanelTop, Palette.PanelLow.Darken(.3f)));
        canvas.DrawRing(r.MidX, r.MidY, Size / 2 - RimWidth / 2, Palette.Night.WithOpacity(.6f), RimWidth);
    }

    protected override void DrawAboveChildren(SKCanvas canvas)
    {
        DrawWaves(canvas);
        DrawLight(canvas);
        canvas.DrawText($"{seconds / 60}:{seconds % 60:00}", W / 2, H / 2, TextStyles.Score.FixedDigits, .5f);
    }

    /// <summary>Draws two rings that spread out from the clock, like waves, and fade on the way.</summary>
    void DrawWaves(SKCanvas canvas)
    {
        const int WaveCount = 2;
        const float WavesPerSecond = .7f;
        const float MaxDistance = 62;
        for (int wave = 0; wave < WaveCount; wave++)
        {
            float progress = (animationTime * WavesPerSecond + (float)wave / WaveCount) % 1;
            var color = Palette.Lime.WithOpacity(.5f * (1 - progress));
            canvas.DrawRing(W / 2, H / 2, Size / 2 + progress * MaxDistance, color, 4);
        }
    }

    /// <summary>Draws the light that circles around the clock, in the middle of its rim.</summary>
    void DrawLight(SKCanvas canvas)
    {
        const float DegreesPerSecond = 220;
        const float LightLength = 100;
        float startAngle = animationTime * DegreesPerSecond % 360;
        var fill = Fill.Diagonal(Palette.LimeLight, Palette.LimeDeep);
        canvas.DrawArc(W / 2, H / 2, Size / 2 - RimWidth / 2, startAngle, LightLength, fill, RimWidth);
    }
}
