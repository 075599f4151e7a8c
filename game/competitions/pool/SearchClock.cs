namespace Vantrel.Game;

/// <summary>
/// Shows how long the search has taken. During the first few seconds, a light circles around the clock.
/// </summary>
sealed class SearchClock : Node
{
    public const float Size = 168;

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
        canvas.DrawRing(r.MidX, r.MidY, Size / 2 - 5, Palette.Night.WithOpacity(.6f), 10);
    }

    protected override void DrawAboveChildren(SKCanvas canvas)
    {
        float x = W / 2;
        float y = H / 2;
        float radius = Size / 2;
        for (int ring = 0; ring < 2; ring++)
        {
            float spread = (animationTime * .7f + ring * .5f) % 1;
            canvas.DrawRing(x, y, radius + spread * 62, Palette.Lime.WithOpacity(.5f * (1 - spread)), 4);
        }

        float lightAngle = animationTime * 220 % 360;
        var lightFill = Fill.Diagonal(Palette.LimeLight, Palette.LimeDeep);
        canvas.DrawArc(x, y, radius - 5, lightAngle, 100, lightFill, 10);
        canvas.DrawText($"{seconds / 60}:{seconds % 60:00}", x, y, TextStyles.Score.FixedDigits, .5f);
    }
}
