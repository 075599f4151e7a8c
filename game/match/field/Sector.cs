namespace Vantrel.Game;

/// <summary>
/// The six parts of the ground, counted from 1 clockwise from behind the batter: they stay where they are, whichever hand
/// he bats with.
/// </summary>
static class Sector
{
    const int Degrees = 60, Middle = 30, Widest = 22, Steps = 8;

    /// <summary>A spot on the line from the bat in a direction; 1 lies on the rope.</summary>
    public static SKPoint Along(float degrees, float part)
    {
        var (x, y) = MathF.SinCos(degrees * MathF.PI / 180);
        var (from, way) = (FieldingSide.Wicket, new SKPoint(x, -y));
        // the rope is the circle of radius 1
        float across = from.X * way.X + from.Y * way.Y, toRope = -across + MathF.Sqrt(across * across + 1 - from.LengthSquared);
        return new(from.X + way.X * toRope * part, from.Y + way.Y * toRope * part);
    }

    /// <summary>The direction of a sector in which the ball comes farthest from, or nearest to, those who stand there.</summary>
    public static float Direction(int sector, IEnumerable<GroundPerson> fielders, bool intoGap)
    {
        var others = fielders.Select(person => Towards(person.Spot)).ToArray();
        var ways = Enumerable.Range(-Steps, 2 * Steps + 1).Select(step => (sector - 1) * Degrees + Middle + step * (float)Widest / Steps);
        return intoGap ? ways.MaxBy(Nearest) : ways.MinBy(Nearest);

        float Nearest(float way) => others.Min(other => MathF.Abs(MathF.IEEERemainder(way - other, 360)));
    }

    static float Towards(SKPoint spot) =>
        MathF.Atan2(spot.X - FieldingSide.Wicket.X, FieldingSide.Wicket.Y - spot.Y) * 180 / MathF.PI;
}
