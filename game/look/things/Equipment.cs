/*
 * Draws bat, ball and stumps, each in units of its own that the length, size or height argument
 * scales: the bat around the grip, the ball around its middle, the stumps up from the ground. The
 * methods share no changing state and paint from back to front. Cricketer calls Bat and Ball with
 * points taken from a pose, inside its own scaled canvas.
 */
namespace Vantrel.Look;

/// <summary>Bat, ball and stumps.</summary>
public static class Equipment
{
    /// <summary>A bat held at a point near the end of its handle.</summary>
    /// <param name="turn">Where the blade points: 0 is down, 90 is to the right, 180 is up.</param>
    public static void Bat(SKCanvas canvas, float x, float y, float length, float turn)
    {
        // The canvas turns clockwise for positive angles, but here 90 must bring the blade from
        // down to right, hence the minus.
        using var _ = canvas.At(x, y, length / 100, -turn);
        canvas.Box(-3, -9, 6, 44, 3, Hue.Of(0x24315F));
        for (int i = 0; i < 5; i++) canvas.Line(-2.5f, -3 + i * 5, 2.5f, -1.5f + i * 5, Palette.Lime, 1.6f);
        const string Blade = "M-3 24 L3 24 C4 30 8 31 8 36 L8 92 C8 101 -8 101 -8 92 L-8 36 C-8 31 -4 30 -3 24 Z";
        canvas.Shape(Blade, Hue.Of(0x7A4B1E).Faint(.7f), 1.6f);
        canvas.Shape(Blade, Fill.Across(Hue.Of(0xFFE3AC), Hue.Of(0xF3C985), Hue.Of(0xC58D48)));
        using (canvas.Inside(Blade))
        {
            canvas.Box(3, 20, 6, 80, 0, Hue.Of(0xB0773A).Faint(.5f));
            canvas.Box(-8, 44, 16, 15, 0, Hue.Of(0x3E6BFF));
            canvas.Box(-8, 61, 16, 3, 0, Palette.Lime);
        }
    }

    /// <summary>
    /// Two rows of dashes, about 3 units to either side of the seam: at mid-height they lie near
    /// 7.5 and 1.5, the seam at 4.5.
    /// </summary>
    const string Stitches = "M-.2 -20.8 L1.3 -18.9 M2.4 -17.2 L3.6 -15.2 M4.5 -13.4 L5.4 -11.3 M6 -9.5 L6.6 -7.3 M7 -5.4 L7.3 -3.2 M7.5 -1.3 L7.5 .9 "
        + "M7.4 2.8 L7.1 5 M6.7 6.9 L6.1 9.1 M5.5 10.9 L4.7 13 M3.8 14.8 L2.6 16.8 M1.5 18.5 L.1 20.4 M-4.8 -16.9 L-3.6 -15.3 "
        + "M-2.7 -14 L-1.7 -12.3 M-.9 -10.9 L-.2 -9.2 M.3 -7.7 L.8 -5.9 M1.1 -4.4 L1.4 -2.6 M1.5 -1.1 L1.5 .7 M1.4 2.3 L1.2 4.1 M.9 5.6 L.4 7.3 "
        + "M-.1 8.8 L-.8 10.6 M-1.5 12 L-2.5 13.7 M-3.4 15 L-4.6 16.6";

    public static void Ball(SKCanvas canvas, float x, float y, float size, bool white = false)
    {
        using var _ = canvas.At(x, y, size / 40);
        var (light, body, dark) = white
            ? (SKColors.White, Hue.Of(0xE9ECF6), Hue.Of(0x9AA4C4))
            : (Hue.Of(0xFF8A80), Hue.Of(0xD92B3A), Hue.Of(0x7C0F24));
        canvas.Disc(0, 0, 20, Fill.Round(-7, -8, 30, light, body, dark));
        // Cuts the broad seam strokes to the ball's own circle, so they don't stick out at the
        // poles.
        using var inside = canvas.Inside("M0 -20 A20 20 0 1 1 0 20 A20 20 0 1 1 0 -20 Z");
        const string Seam = "M-3 -19.4 C7 -8 7 8 -3 19.4";
        canvas.Shape(Seam, dark.Faint(.35f), 9);
        canvas.Shape(Seam, body.Lighter(.12f), 3.4f);
        canvas.Shape(Seam, dark, .9f);
        canvas.Shape(Stitches, white ? dark.Darker(.2f) : Hue.Of(0xFFF1DC), 1.3f);
        canvas.Oval(-8, -9, 4, 3, SKColors.White.Faint(.75f));
    }

    /// <summary>Three stumps on the ground.</summary>
    /// <param name="hit">0 is standing; up to 1 they fly apart.</param>
    public static void Stumps(SKCanvas canvas, float x, float groundY, float height, float hit = 0)
    {
        using var _ = canvas.At(x, groundY, height / 80);
        canvas.SoftOval(0, 2, 26, 4, Palette.Night.Faint(.45f), 2);
        for (int i = -1; i <= 1; i++)
        {
            // At full hit the middle stump leans -34 degrees and is thrown 12 to the left and 20
            // up; the outer ones lean -22 and 10 but keep their feet in place.
            float lean = hit * (i == 0 ? -34 : i * 16 - 6);
            float fly = i == 0 ? hit * 20 : 0;
            using (canvas.At(i * 10 - fly * .6f, -fly, turn: lean))
            {
                canvas.Box(-2.8f, -80, 5.6f, 80, 2, Fill.Across(Hue.Of(0xFFF0CC), Hue.Of(0xF2C877), Hue.Of(0xB97F36)));
                canvas.Box(-2.8f, -68, 5.6f, 6, 0, Hue.Blue);
                canvas.Box(-2.8f, -60, 5.6f, 2.4f, 0, Palette.Lime);
            }
        }
        foreach (int side in Pen.Sides)
        {
            // At rest the bails lie 5 units to either side, on top of the 80-unit stumps, and
            // bridge the gaps. At full hit they are at (-25, -95) and (25, -111).
            using (canvas.At(side * (5 + hit * 20), -81 - hit * (22 + side * 8), turn: hit * side * 50))
            {
                canvas.Box(-6, -2, 12, 4, 2, Hue.Of(0xFFE9B8));
                if (hit > 0)
                {
                    canvas.SoftOval(0, 0, 9, 5, Palette.Red.Faint(.6f * hit), 3);
                    canvas.Box(-6, -2, 12, 4, 2, Hue.Of(0xFF8D7A));
                }
            }
        }
    }
}
