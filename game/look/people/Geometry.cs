namespace Vantrel.Look;

/// <summary>Builds the outlines of arms, legs and bodies.</summary>
public static class Geometry
{
    /// <summary>Returns the outline of a limb, from its three joints and half its width at each of them.</summary>
    public static SKPath BentLimb(
        SKPoint start,
        SKPoint bend,
        SKPoint end,
        float startWidth,
        float bendWidth,
        float endWidth
    )
    {
        using var builder = new SKPathBuilder();
        Add(builder, start, bend, startWidth, bendWidth);
        Add(builder, bend, end, bendWidth, endWidth);
        return builder.Detach();
    }

    /// <summary>Returns the outline of a single tapered part with rounded ends.</summary>
    public static SKPath StraightLimb(SKPoint a, SKPoint b, float widthA, float widthB)
    {
        using var builder = new SKPathBuilder();
        Add(builder, a, b, widthA, widthB);
        return builder.Detach();
    }

    /// <summary>
    /// Returns the outline of a body between shoulders and hips, with rounded corners. Left and right can be swapped,
    /// for a body seen from behind.
    /// </summary>
    public static SKPath Torso(SKPoint leftTop, SKPoint rightTop, SKPoint right, SKPoint left, float top, float low)
    {
        // puts the corners in clockwise order, whichever way the body is turned
        SKPoint down = new(left.X + right.X - leftTop.X - rightTop.X, left.Y + right.Y - leftTop.Y - rightTop.Y);
        if (Aside(leftTop, rightTop, down) < 0)
            (leftTop, rightTop) = (rightTop, leftTop);
        if (Aside(left, right, down) < 0)
            (left, right) = (right, left);
        using var builder = new SKPathBuilder();
        ReadOnlySpan<(SKPoint At, float Round)> corners = [(leftTop, top), (rightTop, top), (right, low), (left, low)];
        for (int i = 0; i < 4; i++)
        {
            var (at, round) = corners[i];
            SKPoint before = Out(corners[(i + 3) % 4].At, at);
            SKPoint after = Out(at, corners[(i + 1) % 4].At);
            var from = new SKPoint(at.X + before.X * round, at.Y + before.Y * round);
            if (i == 0)
                builder.MoveTo(from);
            else
                builder.LineTo(from);
            builder.ArcTo(
                new(round, round),
                0,
                SKPathArcSize.Small,
                SKPathDirection.Clockwise,
                new(at.X + after.X * round, at.Y + after.Y * round)
            );
        }
        builder.Close();
        return builder.Detach();

        static float Aside(SKPoint a, SKPoint b, SKPoint down) => (b.X - a.X) * down.Y - (b.Y - a.Y) * down.X;

        static SKPoint Out(SKPoint a, SKPoint b)
        {
            float dx = b.X - a.X;
            float dy = b.Y - a.Y;
            float length = Math.Max(.01f, MathF.Sqrt(dx * dx + dy * dy));
            return new(dy / length, -dx / length);
        }
    }

    static void Add(SKPathBuilder builder, SKPoint a, SKPoint b, float widthA, float widthB)
    {
        float dx = b.X - a.X;
        float dy = b.Y - a.Y;
        float length = Math.Max(.01f, MathF.Sqrt(dx * dx + dy * dy));
        var side = new SKPoint(-dy / length, dx / length);
        builder.MoveTo(a.X + side.X * widthA, a.Y + side.Y * widthA);
        builder.ArcTo(
            new(widthA, widthA),
            0,
            SKPathArcSize.Small,
            SKPathDirection.Clockwise,
            new(a.X - side.X * widthA, a.Y - side.Y * widthA)
        );
        builder.LineTo(b.X - side.X * widthB, b.Y - side.Y * widthB);
        builder.ArcTo(
            new(widthB, widthB),
            0,
            SKPathArcSize.Small,
            SKPathDirection.Clockwise,
            new(b.X + side.X * widthB, b.Y + side.Y * widthB)
        );
        builder.Close();
    }

    public static SKPoint Lerp(SKPoint a, SKPoint b, float part) =>
        new(a.X + (b.X - a.X) * part, a.Y + (b.Y - a.Y) * part);
}
