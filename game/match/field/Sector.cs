namespace Vantrel.Game;

/// <summary>
/// The six parts of the ground, counted from 1 clockwise from behind the batter: they stay where they are, whichever hand
/// he bats with.
/// </summary>
static class Sector
{
    public const int Count = 6;

    const int Steps = 12, Gaps = 4, Margin = 6;

    /// <summary>Where each ends, in degrees around the middle of the pitch: 0 is up the page, 90 to the right.</summary>
    static readonly int[] ends = [0, 75, 130, 180, 230, 285, 360];

    public static (int Start, int End) Of(int sector) => (ends[sector - 1], ends[sector]);

    /// <summary>The sector in which a spot lies.</summary>
    public static int At(SKPoint spot)
    {
        float degrees = Degrees(spot);
        return Array.FindIndex(ends, 1, end => degrees <= end);
    }

    /// <summary>The spot on the rope in a direction.</summary>
    public static SKPoint Rope(float degrees)
    {
        var (x, y) = MathF.SinCos(degrees * MathF.PI / 180);
        return new(x, -y);
    }

    /// <summary>The spot on the rope towards which a ball goes straight to one of those who stand there.</summary>
    /// <param name="gaps">Chooses one of the spots far from all of them instead.</param>
    public static SKPoint Towards(int sector, IEnumerable<GroundPerson> fielders, Dice? gaps = null)
    {
        var others = fielders.Select(person => Way(person.Spot)).ToArray();
        var (start, end) = Of(sector);
        var spots = Enumerable.Range(0, Steps + 1).Select(step => Rope(start + Margin + (end - start - 2 * Margin) * step / (float)Steps)).OrderBy(Clear).ToArray();
        return gaps == null ? spots[0] : spots[^gaps.Between(1, Gaps + 1)];

        float Clear(SKPoint spot) => others.Min(other => MathF.Abs(MathF.IEEERemainder(Way(spot) - other, 360)));
        static float Way(SKPoint spot) => Degrees(spot - FieldingSide.Wicket);
    }

    static float Degrees(SKPoint way) => (MathF.Atan2(way.X, -way.Y) * 180 / MathF.PI + 360) % 360;
}
