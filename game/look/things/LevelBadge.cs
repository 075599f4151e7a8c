/*
 * Builds a badge whose parts depend on a rank from 1 to 7. Of turns a level into a rank and a
 * step, and Draw takes that rank, looks up its two metals and stacks the parts from back to front.
 * Rays and wings or laurel go behind the shield, which hides their inner ends; crown, text and
 * stars go on top. The parts share coordinates with the shield's middle near the origin, so moving
 * one can uncover ends that another was hiding.
 */
namespace Vantrel.Look;

/// <summary>Seven badges, from plain iron to one with rays, wings and a crown; each rank adds a part.</summary>
public static class LevelBadge
{
    /// <summary>
    /// The table of metals below needs one entry for each rank, and Of uses this number for its
    /// highest level, 3 * 7 = 21.
    /// </summary>
    public const int Ranks = 7;

    const string Shield = "M0 -46 C12 -38 26 -35 40 -35 L40 4 C40 30 20 42 0 52 C-20 42 -40 30 -40 4 L-40 -35 C-26 -35 -12 -38 0 -46 Z";

    /// <summary>
    /// The entry for a rank is at rank - 1, so the order counts.
    /// </summary>
    static readonly (Metal Frame, Metal Field)[] looks =
    [
        (Metal.Iron, Metal.Iron), (Metal.Bronze, Metal.Bronze), (Metal.Silver, Metal.Sapphire), (Metal.Gold, Metal.Sapphire),
        (Metal.Gold, Metal.Emerald), (Metal.Gold, Metal.Amethyst), (Metal.Gold, Metal.Ruby),
    ];

    /// <summary>The rank that a manager has at his level, and how many of its three steps he has gone.</summary>
    public static (int Rank, int Step) Of(int manager_level) => (manager_level is >= 1 and <= 3 * Ranks ? (manager_level + 2) / 3 : 1, (manager_level + 2) % 3 + 1);

    /// <param name="rank">1 to 7.</param>
    /// <param name="text">What stands on the badge, such as the level.</param>
    public static void Draw(SKCanvas canvas, float x, float y, float size, int rank, string text)
    {
        // A rank outside 1 to 7 throws here, before the canvas is changed.
        var (frame, field) = looks[rank - 1];
        using var _ = canvas.At(x, y, size / 170);
        if (rank >= 7) Rays(canvas);
        // Wings take the place of the laurel from rank 5 on; ranks 1 and 2 have neither.
        if (rank >= 5) Wings(canvas, frame, rank >= 6 ? 3 : 2);
        else if (rank >= 3) Laurel(canvas, frame);
        Face(canvas, frame, field);
        if (rank >= 6) Crown(canvas, frame, field);
        // The method Face in this class hides the type of that name, so the type needs its prefix
        // here.
        canvas.Text(text, 0, 3, new TextStyle(Stage.Face.Figures, 44, frame.Shine, Edge: field.Deep.Darker(.3f)), .5f);
        // Rank 1 has no star, and ranks 6 and 7 both have five.
        Stars(canvas, frame, Math.Min(5, rank - 1));
    }

    static void Face(SKCanvas canvas, Metal frame, Metal field)
    {
        canvas.Soft(Shield, Palette.Night.Faint(.6f), 5, 6);
        // The same shield, 3 units lower and darker, shows below the front as the thickness of the
        // metal.
        using (canvas.At(0, 3)) canvas.Shape(Shield, frame.Deep);
        canvas.Shape(Shield, frame.Face);
        using (canvas.At(0, 1, .83f))
        {
            canvas.Shape(Shield, frame.Deep.Faint(.8f), 3);
            canvas.Shape(Shield, Fill.Down(field.Light.Mix(field.Body, .35f), field.Body, field.Deep));
            canvas.Shape(Pen.Within(Shield, "M-44 -50 L44 -50 L44 -20 C10 -22 -20 -6 -44 20 Z"), SKColors.White.Faint(.17f));
        }
    }

    static void Stars(SKCanvas canvas, Metal frame, int count)
    {
        for (int i = 0; i < count; i++)
        {
            // Steps count from the middle: five stars get -2 to 2, two get -.5 and .5. The square
            // lifts the outer ones, so with five the ends sit at y = 30.6 and the middle at 41,
            // along the curve of the shield.
            float step = i - (count - 1) / 2f;
            float x = step * 15, y = 41 - step * step * 2.6f;
            canvas.Star(x, y, 12.4f, frame.Deep.Darker(.35f));
            canvas.Star(x, y, 9, Fill.Down(frame.Shine, frame.Light));
        }
    }

    static void Laurel(SKCanvas canvas, Metal metal)
    {
        foreach (int side in Pen.Sides)
        {
            // The mirroring ends with each pass of the loop, so it does not carry over to the
            // other side.
            using var mirrored = canvas.Mirrored(side < 0);
            canvas.Shape("M4 58 C34 56 62 30 60 -18", metal.Deep, 4);
            for (int i = 0; i < 6; i++)
            {
                // The angle shrinks from 1.22 to -.28 radians, which takes the leaf pairs from
                // near (21, 54) at the bottom up to (58, -13).
                float angle = 1.22f - i * .3f;
                float x = 60 * MathF.Cos(angle), y = 2 + 55 * MathF.Sin(angle);
                foreach (int turn in new[] { -34, 26 })
                    using (canvas.At(x, y, turn: 52 - i * 13 + turn))
                        canvas.Shape("M0 4 C-8 -2 -7 -13 1 -21 C9 -12 8 -2 0 4 Z", turn > 0 ? metal.Light : metal.Body);
            }
        }
    }

    static void Wings(SKCanvas canvas, Metal metal, int rows)
    {
        foreach (int side in Pen.Sides)
        {
            using var mirrored = canvas.Mirrored(side < 0);
            // There is one feather more than rows says: three at rank 5, four above. Each is
            // higher, larger and steeper than the last and overlaps it.
            for (int i = 0; i < rows + 1; i++)
            {
                using (canvas.At(32, 18 - i * 13, .72f + i * .14f, -4 - i * 9))
                {
                    const string Feather = "M0 -8 C20 -16 44 -18 62 -30 C60 -8 40 12 0 12 Z";
                    canvas.Shape(Feather, Fill.Across(metal.Body, metal.Light, metal.Shine));
                    canvas.Shape(Feather, metal.Deep.Faint(.7f), 2);
                }
            }
        }
    }

    static void Crown(SKCanvas canvas, Metal metal, Metal stone)
    {
        const string Shape = "M-24 -42 L-30 -68 L-13 -57 L0 -78 L13 -57 L30 -68 L24 -42 C10 -38 -10 -38 -24 -42 Z";
        // The face drawn next covers the inner half of this stroke and leaves a dark outline.
        canvas.Shape(Shape, metal.Deep, 5);
        canvas.Shape(Shape, metal.Face);
        canvas.Oval(0, -51, 5, 6, stone.Light);
        canvas.Oval(-14, -50, 3, 4, stone.Light);
        canvas.Oval(14, -50, 3, 4, stone.Light);
        canvas.Disc(0, -80, 4.5f, metal.Shine);
        canvas.Disc(-30, -69, 3.6f, metal.Shine);
        canvas.Disc(30, -69, 3.6f, metal.Shine);
    }

    static void Rays(SKCanvas canvas)
    {
        canvas.Disc(0, 0, 100, Fill.Round(0, 0, 100, Palette.Gold.Faint(.9f), Palette.Gold.Faint(.35f), Palette.Gold.Faint(0)));
        // Sixteen rays of 22.5 degrees make a full turn. The gradient turns with each ray, so
        // every one fades out towards its tip.
        for (int i = 0; i < 16; i++)
            using (canvas.At(0, 0, turn: i * 22.5f))
                canvas.Shape("M-4 0 L-10 -100 L10 -100 L4 0 Z", Fill.Between(0, -100, 0, -30, Palette.Gold.Faint(0), Hue.Of(0xFFF3B0).Faint(.75f)));
    }
}
