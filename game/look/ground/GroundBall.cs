/*
 * Derives the ball's place from one number, way, which runs from 0 to 1 over a flight. Fly stores
 * the flight and animates Show, which updates way and the trail and marks the area to redraw. Draw
 * and Reach compute their points from the same fields, so a change to what is drawn may need a
 * larger Reach.
 */
namespace Vantrel.Look;

/// <summary>The ball on its way over the ground, with its shadow below it and a trail behind it.</summary>
public sealed class GroundBall : Node
{
    const float Radius = 8, TrailSeconds = .5f, Nearer = .006f;
    const int TrailDots = 16;

    readonly Ground ground;
    SKPoint from, to;
    float height, seconds = 1, way, trail;

    internal GroundBall(Ground ground) => (this.ground, Active) = (ground, false);

    /// <summary>The spot above which the ball is.</summary>
    public SKPoint Spot => Limb.Along(from, to, way);

    /// <summary>Throws or hits the ball to a spot; the height is that of the top of its way, in units.</summary>
    public Tween Fly(SKPoint from, SKPoint to, float height, float seconds, Func<float, float>? ease = null)
    {
        (this.from, this.to, this.height, this.seconds, Active) = (from, to, height, seconds, true);
        // After the flight, way stays at 1 while the trail shrinks to nothing. The ball remains
        // visible until Hide.
        return this.Animate("Way", seconds, t => Show(t, TrailSeconds), ease ?? Ease.Linear)
            .Then(() => this.Change("Trail", TrailSeconds, 0, .25f, left => Show(1, left)));
    }

    public void Hide() => Active = false;

    void Show(float way, float trail)
    {
        // Reach depends on way and trail, so the old area is marked before they change and the new
        // one after.
        Invalidate(Reach);
        (this.way, this.trail) = (way, trail);
        Invalidate(Reach);
    }

    SKPoint Shadow(float way) => ground.At(Limb.Along(from, to, way));

    /// <summary>
    /// A parabola that is 0 at both ends: with a height of 100, way .25 gives 75 and way .5 the
    /// full 100.
    /// </summary>
    float Lift(float way) => 4 * height * way * (1 - way);

    SKPoint At(float way) => Shadow(way) - new SKPoint(0, Lift(way));

    /// <summary>
    /// Turns the trail's seconds into a share of the flight: .5 of 2 seconds is .25 of the way.
    /// </summary>
    float TrailStart => Math.Max(0, way - trail / seconds);

    SKRect Reach
    {
        get
        {
            var (ball, shadow, end) = (At(way), Shadow(way), At(TrailStart));
            // If the trail spans the middle of the flight, the top of the curve lies above both
            // its ends and must be included.
            float highest = Math.Min(Math.Min(ball.Y, end.Y), TrailStart < .5f && way > .5f ? At(.5f).Y : ball.Y);
            return new SKRect(Math.Min(ball.X, end.X), highest, Math.Max(ball.X, end.X), Math.Max(shadow.Y, end.Y)).Grown(4 * Radius);
        }
    }

    protected override void Draw(SKCanvas canvas)
    {
        float start = TrailStart;
        for (int i = 0; i < TrailDots && way > start; i++)
        {
            float part = (float)i / TrailDots;
            var dot = At(start + (way - start) * part);
            canvas.Disc(dot.X, dot.Y, 1.5f + 4 * part, SKColors.White.Faint(.55f * part));
        }
        var (ball, shadow) = (At(way), Shadow(way));
        float radius = Radius * (1 + Lift(way) * Nearer);
        canvas.SoftOval(shadow.X + 3 + Lift(way) * .1f, shadow.Y + 5, radius, radius * .7f, new SKColor(0, 28, 12, 110), 1.5f);
        canvas.Disc(ball.X, ball.Y, radius + 1.5f, SKColors.White);
        canvas.Disc(ball.X, ball.Y, radius, Fill.Down(new SKColor(0xFFFF6A6A), new SKColor(0xFFB3101E)));
    }
}
