namespace Vantrel.Look;

/// <summary>Arms and legs: two tapered parts that bend at a joint.</summary>
static class Limb
{
    /// <summary>The outline of a limb from three joints and its half width at each.</summary>
    public static SKPath Bent(SKPoint start, SKPoint bend, SKPoint end, float startWidth, float bendWidth, float endWidth)
    {
        using var builder = new SKPathBuilder();
        Add(builder, start, bend, startWidth, bendWidth);
        Add(builder, bend, end, bendWidth, endWidth);
        return builder.Detach();
    }

    /// <summary>One tapered part with round ends.</summary>
    public static SKPath Straight(SKPoint a, SKPoint b, float widthA, float widthB)
    {
        using var builder = new SKPathBuilder();
        Add(builder, a, b, widthA, widthB);
        return builder.Detach();
    }

    static void Add(SKPathBuilder builder, SKPoint a, SKPoint b, float widthA, float widthB)
    {
        float dx = b.X - a.X, dy = b.Y - a.Y, length = Math.Max(.01f, MathF.Sqrt(dx * dx + dy * dy));
        var side = new SKPoint(-dy / length, dx / length);
        builder.MoveTo(a.X + side.X * widthA, a.Y + side.Y * widthA);
        builder.ArcTo(new(widthA, widthA), 0, SKPathArcSize.Small, SKPathDirection.Clockwise, new(a.X - side.X * widthA, a.Y - side.Y * widthA));
        builder.LineTo(b.X - side.X * widthB, b.Y - side.Y * widthB);
        builder.ArcTo(new(widthB, widthB), 0, SKPathArcSize.Small, SKPathDirection.Clockwise, new(b.X + side.X * widthB, b.Y + side.Y * widthB));
        builder.Close();
    }

    /// <summary>Where a limb of two given lengths must bend to reach from one point to another.</summary>
    public static SKPoint Joint(SKPoint from, SKPoint to, float first, float second, float side)
    {
        float dx = to.X - from.X, dy = to.Y - from.Y, length = Math.Max(1, MathF.Sqrt(dx * dx + dy * dy));
        float reach = Math.Min(length, first + second - .5f);
        float along = (first * first - second * second + reach * reach) / (2 * reach);
        float off = MathF.Sqrt(Math.Max(0, first * first - along * along)) * side;
        return new(from.X + (dx * along + dy * off) / length, from.Y + (dy * along - dx * off) / length);
    }

    public static SKPoint Along(SKPoint a, SKPoint b, float part) => new(a.X + (b.X - a.X) * part, a.Y + (b.Y - a.Y) * part);
}
