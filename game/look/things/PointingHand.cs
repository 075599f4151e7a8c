/*
 * Draws a gloved hand whose finger tip lies on a given point and aims in one of eight directions.
 * Draw moves, mirrors and turns the canvas, then Upright draws the one shape there is, finger up,
 * in units of its own.
 */
namespace Vantrel.Look;

/// <summary>
/// The order counts: clockwise from the top, so that a value times 45 is the turn in degrees.
/// </summary>
public enum Direction { Up, UpRight, Right, DownRight, Down, DownLeft, Left, UpLeft }

/// <summary>A gloved hand that shows the player where to tap. Its finger tip touches the given point.</summary>
public static class PointingHand
{
    /// <summary>
    /// The finger tip is the origin: the first curve peaks halfway, at y = 12 / 4 - 4 * 3 / 4 = 0.
    /// </summary>
    const string Glove = "M-11 12 C-11 -4 11 -4 11 12 L11 50 C14 42 29 43 30 54 C33 46 47 48 48 59 C51 53 63 56 63 68 "
        + "L63 94 C63 112 56 120 52 134 L2 134 C-2 120 -18 110 -34 88 C-44 74 -28 62 -17 74 L-11 82 Z";

    public static void Draw(SKCanvas canvas, float tipX, float tipY, float size, Direction direction)
    {
        bool mirror = direction is Direction.DownLeft or Direction.Left or Direction.UpLeft;
        // Leftward directions take the turn of their twin on the right and are then mirrored: Left
        // is (8 - 6) * 45 = 90, the turn of Right, with the sides swapped.
        float turn = (mirror ? 8 - (int)direction : (int)direction) * 45;
        using (canvas.At(tipX, tipY)) using (canvas.Mirrored(mirror)) using (canvas.At(0, 0, size / 170, turn)) Upright(canvas);
    }

    static void Upright(SKCanvas canvas)
    {
        canvas.Soft(Glove, Hue.Night.Faint(.55f), 7, 9);
        // Half of this stroke shows as an outline 4 units wide; the fill that follows covers the
        // inner half.
        canvas.Shape(Glove, Hue.Of(0x1B2C73), 8);
        canvas.Shape(Glove, Fill.Between(-20, 10, 70, 120, Hue.White, Hue.White, Hue.Of(0xB9C8F5)));
        using (canvas.Inside(Glove)) canvas.Shape("M10 62 C30 66 50 70 66 74 L66 134 L30 134 C34 110 22 84 10 62 Z", Hue.Of(0x9FB2EE).Faint(.35f));
        foreach (var seam in new[] { "M11 50 L11 78", "M30 54 L30 80", "M48 60 L48 82", "M-11 82 C-6 90 0 94 4 102" }) canvas.Shape(seam, Hue.Of(0x6C82CE), 3.4f);
        canvas.Shape("M-4 12 L-4 44", Hue.White, 4);

        // The cuff comes after the glove to cover its lower edge at 134.
        canvas.Box(-6, 128, 66, 34, 9, Hue.Of(0x1B2C73));
        canvas.Box(-2, 132, 58, 26, 6, Fill.Between(-2, 0, 56, 0, Hue.Of(0x6C92FF), Hue.Of(0x2B4CC8)));
        canvas.Box(-2, 140, 58, 8, 0, Hue.Lime);
    }
}
