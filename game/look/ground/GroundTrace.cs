namespace Vantrel.Look;

/// <summary>Where a ball has been hit: a ring spreads from the bat, and the ball's way is seen until it has faded.</summary>
public sealed class GroundTrace : Node
{
    const float Struck = .25f, Ring = 34, Seen = 1.5f, Fading = 3, Wide = 5;

    /// <summary>Of the fading line. More of them would cost a match more than they are worth.</summary>
    const int Shades = 15;

    const int Steps = 20;

    readonly Ground ground;
    readonly SKPoint from, to;
    readonly float height;
    readonly SKColor color;
    float way, spread, light = 1;

    /// <param name="height">The top of the ball's way, in units.</param>
    internal GroundTrace(Ground ground, SKPoint from, SKPoint to, float height, SKColor color) =>
        (this.ground, this.from, this.to, this.height, this.color) = (ground, from, to, height, color);

    /// <summary>Follows the ball, which takes so many seconds.</summary>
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
