namespace Vantrel.Look;

/// <summary>The trace of a hit: a ring that spreads from the bat, and the ball's path, which fades after a few seconds.</summary>
public sealed class GroundTrace : Node
{
    const float Struck = .25f, Ring = 34, Seen = 1.5f, Fading = 3, Wide = 5;

    /// <summary>The number of steps in which the line fades. Each step redraws it, so more of them would slow a match down.</summary>
    const int Shades = 15;

    const int Steps = 20;

    readonly Ground ground;
    readonly SKPoint from, to;
    readonly float height;
    readonly SKColor color;
    float way, spread, light = 1;

    /// <param name="height">The highest point of the ball's path, in the ground's own units.</param>
    internal GroundTrace(Ground ground, SKPoint from, SKPoint to, float height, SKColor color) =>
        (this.ground, this.from, this.to, this.height, this.color) = (ground, from, to, height, color);

    /// <summary>Draws the path along with the ball, then lets it fade and destroys the node.</summary>
    /// <param name="seconds">The duration of the ball's flight.</param>
    internal void Follow(float seconds, Func<float, float> ease)
    {
        this.Change("Way", 0, 1, seconds, now =>
        {
            Invalidate(Around(way, now));
            way = now;
        }, ease);
        this.Change("Ring", 0, 1, Struck, now =>
        {
            spread = now;
            Invalidate(Around(0, 0));
        });
        this.Change("Light", Shades, 0, Fading, now =>
        {
            float shade = MathF.Ceiling(now) / Shades;
            if (shade == light) return;
            light = shade;
            Invalidate(Around(0, 1).Grown(height));
        }, Ease.Linear, Seen).Then(Destroy);
    }

    SKPoint At(float way) => ground.At(Limb.Along(from, to, way)) - new SKPoint(0, 4 * height * way * (1 - way));

    SKRect Around(float one, float other)
    {
        var (start, end) = (At(one), At(other));
        return new SKRect(Math.Min(start.X, end.X), Math.Min(start.Y, end.Y), Math.Max(start.X, end.X), Math.Max(start.Y, end.Y)).Grown(Ring);
    }

    protected override void Draw(SKCanvas canvas)
    {
        var start = At(0);
        if (spread < 1) canvas.Circle(start.X, start.Y, Ring * spread, SKColors.White.Faint(1 - spread), 4);
        using var builder = new SKPathBuilder();
        builder.MoveTo(start);
        for (int i = 1; i < Steps * way; i++) builder.LineTo(At((float)i / Steps));
        builder.LineTo(At(way));
        using var line = builder.Detach();
        canvas.Shape(line, color.Faint(.6f * light), Wide);
    }
}
