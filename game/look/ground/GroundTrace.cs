namespace Vantrel.Look;

/// <summary>
/// The trace of a hit: a ring that spreads from the bat, and the path of the ball. The path fades after a few seconds.
/// </summary>
public sealed class GroundTrace : Node
{
    const float RingSeconds = .25f;
    const float RingRadius = 34;
    const float VisibleSeconds = 1.5f;
    const float FadeSeconds = 3;
    const float LineWidth = 5;

    /// <summary>
    /// The number of steps in which the line fades. Each step redraws the line, so more steps would slow the match
    /// down.
    /// </summary>
    const int FadeSteps = 15;

    const int LineSegments = 20;

    readonly Ground ground;
    readonly SKPoint from,
        to;
    readonly float height;
    readonly SKColor color;
    float progress;
    float spread;
    float opacity = 1;

    /// <param name="height">The highest point of the ball's path, in the ground's own units.</param>
    internal GroundTrace(Ground ground, SKPoint from, SKPoint to, float height, SKColor color)
    {
        this.ground = ground;
        this.from = from;
        this.to = to;
        this.height = height;
        this.color = color;
    }

    /// <summary>Draws the path as the ball flies. Once the path has faded, the node is destroyed.</summary>
    /// <param name="seconds">The duration of the ball's flight.</param>
    internal void Start(float seconds, Func<float, float> ease)
    {
        this.Animate(
            "Way",
            0,
            1,
            seconds,
            now =>
            {
                Invalidate(AreaBetween(progress, now));
                progress = now;
            },
            ease
        );
        this.Animate("Ring", 0, 1, RingSeconds, now =>
        {
            spread = now;
            Invalidate(AreaBetween(0, 0));
        });
        this.Animate(
                "Light",
                FadeSteps,
                0,
                FadeSeconds,
                now =>
                {
                    float shade = MathF.Ceiling(now) / FadeSteps;
                    if (shade == opacity)
                        return;
                    opacity = shade;
                    Invalidate(AreaBetween(0, 1).Grown(height));
                },
                Ease.Linear,
                VisibleSeconds
            )
            .Then(Destroy);
    }

    SKPoint PositionAt(float progress) =>
        ground.ToPoint(Geometry.Lerp(from, to, progress)) - new SKPoint(0, 4 * height * progress * (1 - progress));

    SKRect AreaBetween(float one, float other)
    {
        var start = PositionAt(one);
        var end = PositionAt(other);
        return new SKRect(
            Math.Min(start.X, end.X),
            Math.Min(start.Y, end.Y),
            Math.Max(start.X, end.X),
            Math.Max(start.Y, end.Y)
        ).Grown(RingRadius);
    }

    protected override void Draw(SKCanvas canvas)
    {
        var start = PositionAt(0);
        if (spread < 1)
            canvas.Circle(start.X, start.Y, RingRadius * spread, SKColors.White.Opacity(1 - spread), 4);
        using var builder = new SKPathBuilder();
        builder.MoveTo(start);
        for (int i = 1; i < LineSegments * progress; i++)
            builder.LineTo(PositionAt((float)i / LineSegments));
        builder.LineTo(PositionAt(progress));
        using var line = builder.Detach();
        canvas.Shape(line, color.Opacity(.6f * opacity), LineWidth);
    }
}
