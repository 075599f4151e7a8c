/*
 * Draws a numbered shirt in layers, from the shadow up to the figures. Draw lays down the main
 * colour, has Pattern paint the second colour on the body only, and then adds cuffs, folds,
 * shading and collar over it. Under then estimates the colour behind the number, and Number uses
 * it to choose figures that stand out. The outlines and pattern coordinates share one grid about
 * 124 units wide, with its middle line at x = 60, so a change to one outline has to be matched in
 * the others.
 */
namespace Vantrel.Look;

/// <summary>
/// Plain and Yoke have no case in Pattern: Plain needs no second layer, and Draw paints the yoke
/// itself because it reaches over the sleeves.
/// </summary>
public enum JerseyPattern
{
    Plain, Stripes, Pinstripes, Hoops, Halves, Quarters, Sash, DoubleSash, Chevron, Yoke, SidePanels, ChestBand, Checks, Diamonds, Fade, Rays,
}

/// <summary>A shirt in two colours with a number, drawn around its middle.</summary>
public static class Jersey
{
    const string Shirt = "M43 8 C49 19 71 19 77 8 L96 14 C104 17 107 21 110 28 L122 57 C116 62 108 66 99 68 L92 52 "
        + "C91 72 92 94 94 114 C78 119 42 119 26 114 C28 94 29 72 28 52 L21 68 C12 66 4 62 -2 57 L10 28 C13 21 16 17 24 14 Z";
    /// <summary>
    /// This is the shirt without its sleeves. As the clip for Pattern it keeps stripes and hoops
    /// off the arms.
    /// </summary>
    const string Body = "M43 8 C49 19 71 19 77 8 L92 13 C90 26 91 40 92 52 C91 72 92 94 94 114 C78 119 42 119 26 114 C28 94 29 72 28 52 C29 40 30 26 28 13 Z";
    const string Collar = "M43 8 C49 19 71 19 77 8 L82 10 C75 26 45 26 38 10 Z";
    const string Cuffs = "M122 57 C116 62 108 66 99 68 L96 61 C104 59 111 56 119 50 Z M-2 57 C4 62 12 66 21 68 L24 61 C16 59 9 56 1 50 Z";
    const string Folds = "M28 52 C29 40 27 30 24 22 C32 34 34 46 32 62 C31 84 31 100 34 116 L26 114 C28 94 29 72 28 52 Z "
        + "M92 52 C91 40 93 30 96 22 C88 34 86 46 88 62 C89 84 89 100 86 116 L94 114 C92 94 91 72 92 52 Z";

    public static void Draw(SKCanvas canvas, float x, float y, float size, JerseyPattern pattern, SKColor main, SKColor second, string number)
    {
        using var _ = canvas.At(x, y, size / 126);
        // The outlines have their middle near (60, 62); this shift puts it on the point that the
        // caller gave.
        using (canvas.At(-60, -62))
        {
            canvas.Soft(Shirt, Hue.Night.Faint(.5f), 4, 6);
            canvas.Shape(Shirt, main);
            // The pattern comes before folds and shading, so that they darken and lighten both
            // colours alike.
            using (canvas.Inside(Body)) Pattern(canvas, pattern, main, second);
            using (canvas.Inside(Shirt))
            {
                if (pattern == JerseyPattern.Yoke) canvas.Shape("M-10 0 L130 0 L130 44 C90 30 30 30 -10 44 Z", second);
                // A yoke already covers the shoulders in the second colour, so cuffs and collar
                // change to the main one to stay visible.
                canvas.Shape(Cuffs, pattern == JerseyPattern.Yoke ? main : second);
                canvas.Shape(Folds, Hue.Night.Faint(.17f));
                canvas.Box(-10, 0, 140, 125, 0, Fill.Between(10, 0, 105, 120, Hue.White.Faint(.26f), Hue.White.Faint(0), Hue.Night.Faint(.3f)));
            }
            canvas.Shape(Collar, pattern == JerseyPattern.Yoke ? main : second);
            canvas.Shape("M43 9 C49 20 71 20 77 9", Hue.Night.Faint(.35f), 1.4f);
            canvas.Shape(Shirt, main.Darker(.5f).Faint(.5f), 1);

            Number(canvas, number, Under(pattern, main, second), main, second);
        }
    }

    /// <summary>
    /// On a dark ground the figures are white with a dark edge. On a light one they take the darker
    /// shirt colour, darkened further, with a white edge. If main measures .9 and second .3, a
    /// plain shirt has .9 under the number and gets figures made from second.
    /// </summary>
    static void Number(SKCanvas canvas, string number, SKColor under, SKColor main, SKColor second)
    {
        if (under.Brightness() < .62f)
        {
            canvas.Text(number, 60, 70, new TextStyle(Face.Figures, 44, Hue.White, Edge: under.Darker(.5f)), .5f);
            return;
        }
        // When both are equally bright, second is taken.
        var darker = main.Brightness() < second.Brightness() ? main : second;
        canvas.Text(number, 60, 70, new TextStyle(Face.Figures, 44, darker.Darker(.25f), Edge: Hue.White), .5f);
    }

    /// <summary>The colour that lies under most of the number.</summary>
    static SKColor Under(JerseyPattern pattern, SKColor main, SKColor second) => pattern switch
    {
        JerseyPattern.Halves or JerseyPattern.Quarters or JerseyPattern.Stripes or JerseyPattern.Checks or JerseyPattern.Hoops => main.Mix(second, .5f),
        _ => main,
    };

    /// <summary>
    /// Shapes may overshoot the body, since Draw has clipped the canvas to it. The main colour is
    /// already there and shows through the gaps.
    /// </summary>
    static void Pattern(SKCanvas canvas, JerseyPattern pattern, SKColor main, SKColor second)
    {
        switch (pattern)
        {
            case JerseyPattern.Stripes:
                // Five stripes start near 24, 42, 60, 78 and 96. Each takes 9 of the 18 units, so
                // both colours are equally wide.
                for (float x = 24; x < 100; x += 18) canvas.Box(x - .5f, 0, 9, 125, 0, second);
                break;
            case JerseyPattern.Pinstripes:
                for (float x = 30; x < 96; x += 8) canvas.Box(x - .6f, 0, 1.3f, 125, 0, second);
                break;
            case JerseyPattern.Hoops:
                for (float y = 24; y < 120; y += 24) canvas.Box(20, y, 80, 12, 0, second);
                break;
            case JerseyPattern.Halves:
                canvas.Box(60, 0, 50, 125, 0, second);
                break;
            case JerseyPattern.Quarters:
                canvas.Box(60, 0, 50, 62, 0, second);
                canvas.Box(10, 62, 50, 62, 0, second);
                break;
            case JerseyPattern.Sash:
                canvas.Shape("M20 6 L44 2 L104 92 L104 122 L90 122 Z", second);
                break;
            case JerseyPattern.DoubleSash:
                canvas.Line(20, 60, 100, 24, second, 5);
                canvas.Line(20, 70, 100, 34, second, 2.4f);
                break;
            case JerseyPattern.Chevron:
                canvas.Shape("M20 26 L60 52 L100 26 L100 42 L60 68 L20 42 Z", second);
                break;
            case JerseyPattern.SidePanels:
                canvas.Shape("M24 40 C42 60 42 90 40 122 L20 122 Z M96 40 C78 60 78 90 80 122 L100 122 Z", second);
                break;
            case JerseyPattern.ChestBand:
                canvas.Box(20, 30, 80, 14, 0, second);
                canvas.Box(20, 47, 80, 2.5f, 0, second);
                break;
            case JerseyPattern.Checks:
                // One counter walks a grid of 5 columns and 8 rows: i % 5 is the column and i / 5
                // the row. Cell 6 is column 1, row 1; the sum is even, so it is filled at (39,
                // 18). Cell 7 has the sum 3 and stays in the main colour.
                for (int i = 0; i < 40; i++)
                {
                    if ((i % 5 + i / 5) % 2 == 0) canvas.Box(25 + i % 5 * 14, 4 + i / 5 * 14, 14, 14, 0, second);
                }
                break;
            case JerseyPattern.Diamonds:
                for (int i = 0; i < 3; i++) using (canvas.At(60, 23 + i * 38)) canvas.Shape("M0 -17 L11 0 L0 17 L-11 0 Z M-24 -17 L-13 0 L-24 17 L-35 0 Z M24 -17 L35 0 L24 17 L13 0 Z", second.Faint(.8f));
                break;
            case JerseyPattern.Fade:
                // The second colour is clear down to y = 50 and reaches full strength at 116, near
                // the hem.
                canvas.Box(20, 0, 80, 125, 0, Fill.Between(0, 50, 0, 116, second.Faint(0), second));
                break;
            case JerseyPattern.Rays:
                // Seven wedges turn around a point at the hem, from -72 to 72 degrees; the fourth,
                // at 0, points straight up.
                for (int i = 0; i < 7; i++) using (canvas.At(60, 122, turn: -72 + i * 24)) canvas.Shape("M0 0 L-13 -130 L13 -130 Z", second.Faint(.85f));
                break;
        }
    }
}
