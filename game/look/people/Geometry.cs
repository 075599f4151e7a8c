namespace Vantrel.Look;

/// <summary>Builds the outlines of arms, legs and bodies.</summary>
public static class Geometry
{
    /// <summary>Returns the outline of a limb, from its three joints and half its width at each of them.</summary>
    public static SKPath CreateBentLimb(
        SKPoint start,
        SKPoint bend,
        SKPoint end,
        float startWidth,
        float bendWidth,
        float endWidth
    )
    {
        using var builder = new SKPathBuilder();
        AddTaperedPart(builder, start, bend, startWidth, bendWidth);
        AddTaperedPart(builder, bend, end, bendWidth, endWidth);
        return builder.Detach();
    }

    /// <summary>Returns the outline of a single tapered part with rounded ends.</summary>
    public static SKPath CreateStraightLimb(SKPoint a, SKPoint b, float widthA, float widthB)
    {
        using var builder = new SKPathBuilder();
        AddTaperedPart(builder, a, b, widthA, widthB);
        return builder.Detach();
    }

    /// <summary>
    /// Adds the outline of a part with a round end at each joint. The radii are half the part's width there.
    /// </summary>
    static void AddTaperedPart(SKPathBuilder builder, SKPoint start, SKPoint end, float startRadius, float endRadius)
    {
        SKPoint startSide = GetLeftSide(start, end, startRadius);
        SKPoint endSide = GetLeftSide(start, end, endRadius);
        builder.MoveTo(start - startSide);
        AddArc(builder, start + startSide, startRadius);
        builder.LineTo(end + endSide);
        AddArc(builder, end - endSide, endRadius);
        builder.Close();
    }

    /// <summary>
    /// Returns the outline of a body between shoulders and hips, with rounded corners. Left and right can be swapped,
    /// for a body seen from behind.
    /// </summary>
    public static SKPath CreateTorso(
        SKPoint leftShoulder,
        SKPoint rightShoulder,
        SKPoint rightHip,
        SKPoint leftHip,
        float shoulderRadius,
        float hipRadius
    )
    {
        // puts the corners in clockwise order, whichever way the body is turned
        SKPoint down = leftHip + rightHip - leftShoulder - rightShoulder;
        if (IsLeftOf(rightShoulder, leftShoulder, down))
            (leftShoulder, rightShoulder) = (rightShoulder, leftShoulder);
        if (IsLeftOf(rightHip, leftHip, down))
            (leftHip, rightHip) = (rightHip, leftHip);

        using var builder = new SKPathBuilder();
        builder.MoveTo(leftShoulder + GetLeftSide(leftHip, leftShoulder, shoulderRadius));
        AddCorner(builder, leftHip, leftShoulder, rightShoulder, shoulderRadius);
        AddCorner(builder, leftShoulder, rightShoulder, rightHip, shoulderRadius);
        AddCorner(builder, rightShoulder, rightHip, leftHip, hipRadius);
        AddCorner(builder, rightHip, leftHip, leftShoulder, hipRadius);
        builder.Close();
        return builder.Detach();
    }

    /// <summary>Whether a point lies to the left of another, for a viewer whose <paramref name="down"/> is given.</summary>
    static bool IsLeftOf(SKPoint point, SKPoint other, SKPoint down) =>
        (point.X - other.X) * down.Y - (point.Y - other.Y) * down.X < 0;

    /// <summary>Continues an outline to a corner and around it.</summary>
    static void AddCorner(SKPathBuilder builder, SKPoint previous, SKPoint corner, SKPoint next, float radius)
    {
        builder.LineTo(corner + GetLeftSide(previous, corner, radius));
        AddArc(builder, corner + GetLeftSide(corner, next, radius), radius);
    }

    static void AddArc(SKPathBuilder builder, SKPoint end, float radius) =>
        builder.ArcTo(new(radius, radius), 0, SKPathArcSize.Small, SKPathDirection.Clockwise, end);

    /// <summary>
    /// Returns the way from a line between two points to a parallel line on its left, at the given distance.
    /// </summary>
    static SKPoint GetLeftSide(SKPoint from, SKPoint to, float distance)
    {
        float dx = to.X - from.X;
        float dy = to.Y - from.Y;
        float length = Math.Max(.01f, MathF.Sqrt(dx * dx + dy * dy));
        return new(dy / length * distance, -dx / length * distance);
    }

    public static SKPoint Lerp(SKPoint a, SKPoint b, float part) =>
        new(a.X + (b.X - a.X) * part, a.Y + (b.Y - a.Y) * part);

    public static SKPoint Scale(SKPoint point, float factor) => new(point.X * factor, point.Y * factor);
}
