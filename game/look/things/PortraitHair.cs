/*
 * Draws hair and headwear in two layers, between which the caller paints the shoulders and the
 * head. Back paints what those must cover, such as long hair or a bun, and Front paints what lies
 * over the forehead. Both choose by Headwear and use the units of the portrait, so the two layers
 * of one style have to fit each other and the outline of the face. Front hands the turban, scarf,
 * cap and curls to methods of their own and takes the other styles from the outlines in Line.
 */
namespace Vantrel.Look;

/// <summary>
/// None draws nothing in either layer. Cap has only a front layer; Portrait puts it in place of a
/// person's own style.
/// </summary>
enum Headwear { None, Parted, Quiff, Cropped, Curly, Afro, Long, Bob, Bun, Turban, Scarf, Cap }

/// <summary>What a portrait wears on its head; the origin is between the eyes.</summary>
static class PortraitHair
{
    /// <summary>What lies behind the head and the neck.</summary>
    public static void Back(SKCanvas canvas, Headwear hair, SKColor color, SKColor shirt)
    {
        var shade = color.Darker(.3f);
        switch (hair)
        {
            case Headwear.Long:
                canvas.Shape("M-72 -20 C-92 -92 -50 -124 0 -124 C50 -124 92 -92 72 -20 C78 30 84 84 98 130 L-98 130 "
                + "C-84 84 -78 30 -72 -20 Z", shade); break;
            case Headwear.Bob: canvas.Shape("M-72 -20 C-90 -90 -50 -122 0 -122 C50 -122 90 -90 72 -20 C80 20 82 50 70 76 L-70 76 C-82 50 -80 20 -72 -20 Z", shade); break;
            // Reaches from -136 to 60 and 98 to each side, so it stands out around the head; the
            // front layer adds only the hairline.
            case Headwear.Afro: canvas.Disc(0, -38, 98, Fill.Down(color.Lighter(.1f), color, shade)); break;
            // The bun spans -148 to -88. The front hair, which rises to -112, covers its lower
            // part and makes it look attached.
            case Headwear.Bun: canvas.Disc(0, -118, 30, Fill.Down(color.Lighter(.16f), shade)); break;
            // The cloth that falls behind the neck; the shoulders are painted over it.
            case Headwear.Scarf: canvas.Shape("M-76 0 C-80 60 -92 100 -104 140 L104 140 C92 100 80 60 76 0 Z", shirt.Darker(.35f)); break;
        }
    }

    /// <summary>
    /// Cloth takes the colours of the club: the turban that of the trim, the scarf that of the
    /// shirt. The hair colour counts only for curls and the styles in Line.
    /// </summary>
    public static void Front(SKCanvas canvas, Headwear hair, SKColor color, SKColor shirt, SKColor trim)
    {
        if (hair == Headwear.Turban) Turban(canvas, trim);
        else if (hair == Headwear.Scarf) Scarf(canvas, shirt);
        else if (hair == Headwear.Cap) Cap(canvas, shirt, trim);
        else if (hair == Headwear.Curly) Curls(canvas, color);
        else if (Line(hair) is { } line)
        {
            canvas.Shape(line, Fill.Down(color.Lighter(.16f), color, color.Darker(.15f)));
            // The shine follows the top of the hair, so the flatter outline, with its top at -108,
            // needs a stroke of its own.
            canvas.Shape(hair is Headwear.Cropped or Headwear.Afro ? "M-40 -84 C-26 -96 -8 -100 10 -100" : "M-46 -78 C-36 -98 -14 -108 12 -106", SKColors.White.Faint(.2f), 5);
        }
    }

    /// <summary>
    /// Each outline rises from the temple over the crown and comes back along the hairline, leaving
    /// the face free. Null means there is no outline to draw, as for None.
    /// </summary>
    static string? Line(Headwear hair) => hair switch
    {
        Headwear.Parted => "M-65 -4 C-78 -70 -50 -118 4 -118 C58 -118 80 -76 66 -4 C62 -24 60 -40 53 -54 C30 -48 -10 -52 -34 -76 C-42 -58 -56 -46 -59 -28 Z",
        Headwear.Quiff => "M-64 -6 C-74 -52 -66 -82 -48 -96 C-42 -128 12 -138 42 -120 C68 -112 78 -68 65 -6 C62 -30 58 -46 50 -60 C36 -74 10 -66 -10 -71 "
            + "C-32 -76 -50 -62 -57 -42 Z",
        Headwear.Cropped or Headwear.Afro => "M-64 -14 C-70 -80 -40 -108 0 -108 C40 -108 70 -80 64 -14 C60 -42 54 -58 40 -67 C16 -76 -16 -76 -40 -67 "
            + "C-54 -58 -60 -42 -64 -14 Z",
        Headwear.Bun => "M-64 -6 C-74 -80 -42 -112 0 -112 C42 -112 74 -80 64 -6 C60 -44 42 -72 4 -78 C-38 -74 -60 -44 -64 -6 Z",
        Headwear.Long => "M4 -92 C-20 -82 -48 -58 -57 -8 C-62 24 -66 48 -78 72 C-92 10 -88 -62 -58 -96 C-36 -122 34 -122 56 -96 C88 -62 92 10 78 72 "
            + "C66 48 62 24 57 -8 C50 -58 28 -82 4 -92 Z",
        Headwear.Bob => "M-66 40 C-92 -50 -62 -120 0 -120 C62 -120 92 -50 66 40 C64 0 62 -18 58 -36 C30 -34 -12 -42 -30 -66 C-40 -48 -52 -40 -58 -32 "
            + "C-62 -16 -64 2 -66 40 Z",
        _ => null,
    };

    static void Curls(SKCanvas canvas, SKColor color)
    {
        for (int i = 0; i < 9; i++)
        {
            // Nine curls sit on an arc about (0, -34). With y pointing down, angles from 1.02 to
            // 1.98 times pi form the upper half, and their middle, 1.5 at i = 4, is straight up,
            // so the row is even on both sides.
            var at = Pen.Round(MathF.PI * (1.02f + i * .12f), 68);
            // Odd curls are larger and lighter, 24 against 21, which keeps neighbours apart to the
            // eye.
            canvas.Disc(at.X, at.Y - 34, 21 + i % 2 * 3, color.Lighter(i % 2 * .07f));
        }
        // Fills the space inside the arc and forms the fringe; it comes last to cover the inner
        // parts of the curls.
        canvas.Shape("M-62 -30 C-60 -80 -30 -98 0 -98 C30 -98 60 -80 62 -30 C52 -52 44 -60 30 -62 C20 -54 8 -60 0 -66 C-10 -56 -22 -58 -30 -64 "
            + "C-42 -58 -52 -50 -62 -30 Z", color);
    }

    static void Turban(SKCanvas canvas, SKColor cloth)
    {
        canvas.Shape("M-70 -22 C-88 -92 -48 -138 0 -138 C48 -138 88 -92 70 -22 C52 -56 26 -72 0 -84 C-26 -72 -52 -56 -70 -22 Z",
            Fill.Across(cloth.Lighter(.14f), cloth, cloth.Darker(.28f)));
        // The folds all start at (0, -84), the peak of the cloth's lower edge over the forehead.
        canvas.Shape("M0 -84 C-30 -100 -56 -84 -74 -52 M0 -84 C-24 -118 -54 -110 -76 -78 M0 -84 C30 -100 56 -84 74 -52 M0 -84 C24 -118 54 -110 76 -78 M0 -84 "
            + "C0 -104 -8 -124 -22 -132", cloth.Darker(.38f).Faint(.55f), 3.4f);
    }

    static void Scarf(SKCanvas canvas, SKColor cloth)
    {
        // The second outline runs against the direction of the first, which makes it a hole for
        // the face. Its half width of 55 is less than the face's, so the cloth overlaps the cheeks
        // and hides most of the ears.
        canvas.Shape("M-74 -14 C-88 -98 -46 -128 0 -128 C46 -128 88 -98 74 -14 C82 40 66 92 40 134 L-40 134 C-66 92 -82 40 -74 -14 Z "
            + "M0 -82 C-40 -82 -55 -50 -55 -10 C-55 40 -30 73 0 73 C30 73 55 40 55 -10 C55 -50 40 -82 0 -82 Z",
                Fill.Across(cloth.Lighter(.2f), cloth.Lighter(.06f), cloth.Darker(.24f)));
        canvas.Shape("M-60 34 C-40 76 -6 92 46 84 M-58 62 C-36 96 -4 108 34 102 M-58 -70 C-36 -104 30 -106 56 -72", cloth.Darker(.4f).Faint(.45f), 3.4f);
    }

    static void Cap(SKCanvas canvas, SKColor shirt, SKColor trim)
    {
        canvas.Shape("M-68 -30 C-78 -92 -42 -126 0 -126 C42 -126 78 -92 68 -30 C40 -50 -40 -50 -68 -30 Z", Fill.Across(shirt.Lighter(.2f), shirt, shirt.Darker(.28f)));
        canvas.Shape("M0 -126 C-24 -104 -30 -74 -28 -46 M0 -126 C24 -104 30 -74 28 -46", shirt.Darker(.4f).Faint(.5f), 2.6f);
        canvas.Oval(0, -126, 8, 4, trim);
        canvas.Star(0, -80, 14, trim);
        const string Peak = "M-68 -34 C-40 -58 40 -58 68 -34 C82 -24 86 -10 78 -4 C50 -26 -50 -26 -78 -4 C-86 -10 -82 -24 -68 -34 Z";
        // The peak's shadow is the same shape 5 units lower. It has to come before the peak, so
        // that only the strip below the edge remains visible on the forehead.
        using (canvas.At(0, 5)) canvas.Shape(Peak, Palette.Night.Faint(.28f));
        canvas.Shape(Peak, Fill.Down(shirt.Lighter(.1f), shirt.Darker(.3f)));
        // Follows the peak's lower edge, and so comes after its fill.
        canvas.Shape("M-76 -8 C-50 -30 50 -30 76 -8", trim, 3);
    }
}
