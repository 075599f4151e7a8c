/*
 * Paints trophies on a canvas from fixed paths in a grid of units whose origin is the trophy's
 * middle. Each public method first applies that grid with canvas.At, then calls Plinth, then
 * stacks its own shapes from back to front and ends with a sparkle. The order of calls is the
 * depth: a later shape hides the joins and ends of earlier ones, so moving a line changes the
 * picture. No state is kept between calls, and the grid lasts until the held value is disposed at
 * the end of the method.
 */
namespace Vantrel.Look;

/// <summary>Three trophies of one size, in any metal; each stands 200 units high around its middle.</summary>
public static class Trophies
{
    /// <summary>The league: a wide cup with two handles.</summary>
    public static void Cup(SKCanvas canvas, float x, float y, float size, Metal metal)
    {
        using var _ = canvas.At(x, y, size / 210);
        Plinth(canvas, 40);
        foreach (int side in Pen.Sides)
        {
            // The paths describe the right handle (x from 30 to 92), so the negative side needs
            // the mirror. Both ends of a handle lie inside the bowl, which is drawn later and
            // covers them.
            using (canvas.Mirrored(side < 0))
            {
                canvas.Shape("M44 -66 C92 -78 92 -10 30 0", metal.Deep, 14);
                canvas.Shape("M44 -67 C90 -77 90 -12 30 -1", metal.Body.Mix(metal.Light, side < 0 ? .8f : .1f), 8);
                canvas.Shape("M48 -70 C76 -74 82 -44 66 -22", metal.Shine.Faint(.6f), 2.4f);
            }
        }
        // The stem runs from 18 to 54, while the bowl ends at 20 and the plinth starts at 52, so
        // it overlaps both by 2 units and leaves no gap.
        canvas.Shape("M-9 18 L9 18 L13 42 L26 54 L-26 54 L-13 42 Z", metal.Round(-26, 26));
        canvas.Oval(0, 26, 14, 6, metal.Round(-14, 14));
        const string Bowl = "M-54 -84 L54 -84 C54 -30 36 14 9 20 L-9 20 C-36 14 -54 -30 -54 -84 Z";
        canvas.Shape(Bowl, metal.Round(-56, 56));
        // The shading reaches x = ±60 but the bowl only ±54, so it has to be clipped to the bowl.
        using (canvas.Inside(Bowl))
        {
            canvas.Box(-60, -62, 120, 5, 0, metal.Deep.Faint(.35f));
            canvas.Shape("M-60 -20 C-20 0 20 0 60 -20 L60 30 L-60 30 Z", metal.Deep.Faint(.22f));
        }
        canvas.Oval(0, -84, 56, 9, metal.Shine);
        canvas.Oval(0, -83, 49, 6, Fill.Between(-49, 0, 49, 0, metal.Deep, metal.Body));
        canvas.Star(0, -30.5f, 21, metal.Deep.Faint(.6f));
        canvas.Star(0, -32, 20, metal.Shine);
        Coins.Sparkle(canvas, -36, -66, 15);
    }

    /// <summary>The knock-out cup: a star on a blue crystal, held by two leaves.</summary>
    public static void Star(SKCanvas canvas, float x, float y, float size, Metal metal)
    {
        using var _ = canvas.At(x, y, size / 210);
        Plinth(canvas, 36);
        var crystal = Metal.Sapphire;
        canvas.Shape("M0 -46 L-30 -8 L-16 52 L0 52 Z", Fill.Between(0, -46, 0, 52, crystal.Light, crystal.Body));
        canvas.Shape("M0 -46 L30 -8 L16 52 L0 52 Z", Fill.Between(0, -46, 0, 52, crystal.Body, crystal.Deep));
        canvas.Shape("M0 -46 L-30 -8 L0 8 Z", crystal.Shine.Faint(.75f));
        canvas.Shape("M0 -46 L30 -8 L0 8 Z", crystal.Light.Faint(.6f));
        foreach (int side in Pen.Sides)
        {
            // The leaf path lies on the left, so here the positive side is mirrored, the reverse
            // of the cup's handles.
            using (canvas.Mirrored(side > 0))
            {
                const string Leaf = "M-4 54 C-40 50 -56 14 -44 -24 C-40 6 -24 30 -4 42 Z";
                canvas.Shape(Leaf, Fill.Between(-50, -20, 0, 54, metal.Shine, metal.Light, side > 0 ? metal.Deep : metal.Body));
                canvas.Shape(Leaf, metal.Deep.Faint(.6f), 1.5f);
            }
        }
        using (canvas.At(0, -60, .82f)) Coins.FacetedStar(canvas, metal.Shine.Mix(metal.Light, .5f), metal.Body, metal.Deep);
        Coins.Sparkle(canvas, -14, -76, 13);
    }

    /// <summary>The season's honour: a shield on a wooden board.</summary>
    public static void Plate(SKCanvas canvas, float x, float y, float size, Metal metal)
    {
        using var _ = canvas.At(x, y, size / 210);
        Plinth(canvas, 44);
        const string Board = "M0 -102 C22 -88 46 -84 68 -84 L68 -22 C68 20 34 44 0 58 C-34 44 -68 20 -68 -22 L-68 -84 C-46 -84 -22 -88 0 -102 Z";
        canvas.Shape(Board, Fill.Between(-60, -90, 60, 50, Hue.Of(0xB0643A), Hue.Of(0x7A3A24), Hue.Of(0x4C2020)));
        canvas.Shape(Board, Hue.Of(0xE2A06A).Faint(.55f), 2.5f);
        // The metal shield reuses the board's path: half its width is 68 * .78 = 53 units, which
        // leaves about 15 units of wood at either side.
        using (canvas.At(0, -5, .78f))
        {
            canvas.Soft(Board, Hue.Night.Faint(.6f), 3, 4);
            canvas.Shape(Board, metal.Face(-60, -90, 60, 50));
            canvas.Shape(Board, metal.Deep.Faint(.6f), 2);
        }
        canvas.Circle(0, -30, 30.2f, metal.Deep.Faint(.55f), 2.4f);
        canvas.Star(0, -27.5f, 26, metal.Deep.Faint(.5f));
        canvas.Star(0, -29, 25, metal.Shine);
        canvas.Box(-20, 8, 40, 9, 3, metal.Deep.Faint(.55f));
        Coins.Sparkle(canvas, -42, -66, 13);
    }

    /// <summary>
    /// Expects the trophy's grid to be in place. The top lies at y = 52, where the trophies stand;
    /// half is half the width of the upper block, and must exceed 12 for the gold plate to have any
    /// width.
    /// </summary>
    static void Plinth(SKCanvas canvas, float half)
    {
        canvas.SoftOval(0, 98, half + 20, 8, Hue.Night.Faint(.6f), 5);
        canvas.Box(-half - 12, 80, 2 * half + 24, 18, 5, Fill.Between(-half, 0, half, 0, Hue.Of(0x3A55BE), Hue.Of(0x141F54)));
        canvas.Box(-half, 52, 2 * half, 30, 4, Fill.Between(-half, 0, half, 0, Hue.Of(0x5675E4), Hue.Of(0x1C2B70)));
        canvas.Box(-half + 12, 60, 2 * half - 24, 14, 3, Metal.Gold.Face(-half, 60, half, 74));
    }
}
