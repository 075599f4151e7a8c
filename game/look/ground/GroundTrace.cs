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
    readonly SKPoint from;
    readonly SKPoint to;
    readonly float height;
    readonly SKColor color;

    /// <summary>How much of the ball's path is drawn, from 0 to 1.</summary>
    float progress;

    /// <summary>The size of the ring, from 0 to 1. At 1, it has faded.</summary>
    float ringSize;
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
        this.Animate("Way", 0, 1, seconds, ExtendPath, ease);
        this.Animate("Ring", 0, 1, RingSeconds, size =>
        {
            ringSize = size;
            Invalidate(GetAreaBetween(0, 0));
        });
        this.Animate("Light", FadeSteps, 0, FadeSeconds, Fade, Ease.Linear, VisibleSeconds).Then(Destroy);
    }

    void ExtendPath(float newProgress)
    {
        Invalidate(GetAreaBetween(progress, newProgress));
        progress = newProgress;
    }

    void Fade(float stepsLeft)
    {
        float newOpacity = MathF.Ceiling(stepsLeft) / FadeSteps;
        if (newOpacity == opacity)
            return;
        opacity = newOpacity;
        Invalidate(GetAreaBetween(0, 1).Grown(height));
    }

    SKPoint GetPosition(float progress)
    {
        var shadow = ground.ToPoint(Geometry.Lerp(from, to, progress));
        return shadow - new SKPoint(0, 4 * height * progress * (1 - progress));
    }

    /// <summary>The area around the straight line between two points of the path.</summary>
    SKRect GetAreaBetween(float startProgress, float endProgress)
    {
        var start = GetPosition(startProgress);
        var end = GetPosition(endProgress);
        float left = Math.Min(start.X, end.X);
        float right = Math.Max(start.X, end.X);
        float top = Math.Min(start.Y, end.Y);
        float bottom = Math.Max(start.Y, end.Y);
        return new SKRect(left, top, right, bottom).Grown(RingRadius);
    }

    protected override void Draw(SKCanvas canvas)
    {
        DrawRing(canvas);
        DrawPath(canvas);
    }

    void DrawRing(SKCanvas canvas)
    {
        if (ringSize >= 1)
            return;
        var middle = GetPosition(0);
        canvas.DrawRing(middle.X, middle.Y, RingRadius * ringSize, SKColors.White.WithOpacity(1 - ringSize), width: 4);
    }

    /// <summary>Draws the part of the ball's path that it has already flown.</summary>
    void DrawPath(SKCanvas canvas)
    {
        using var builder = new SKPathBuilder();
        builder.MoveTo(GetPosition(0));
        for (int i = 1; i < LineSegments * progress; i++)
            builder.LineTo(GetPosition((float)i / LineSegments));
        builder.LineTo(GetPosition(progress));
        using var path = builder.Detach();
        canvas.DrawShape(path, color.WithOpacity(.6f * opacity), LineWidth);
    }
}
