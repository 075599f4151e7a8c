/*
 * Paints a country's flag from boxes, paths, stars and discs. Draw turns the name into a key,
 * moves and scales the canvas so that the painters can work in fixed units of 300 by 200, and lets
 * Field pick the painter for that key. Those painters may run past the edges, because Draw has
 * clipped the canvas to the cloth by then. Nepal has another outline, so it bypasses Field and
 * brings its own shadow, rim and clip. Later calls cover earlier ones, so the order inside a
 * painter matters.
 */
namespace Vantrel.Look;

/// <summary>Small flags, three by two. They are drawn on 300 by 200 units.</summary>
public static class Flag
{
    /// <summary>
    /// These are display names. A new one also needs a case in Field under its key, in small
    /// letters without spaces: "Sri Lanka" is looked up as "srilanka".
    /// </summary>
    public static readonly string[] Countries =
    [
        "Afghanistan", "Australia", "Bangladesh", "England", "India", "Ireland", "Nepal",
        "New Zealand", "Pakistan", "South Africa", "Sri Lanka", "West Indies", "Zimbabwe",
    ];

    /// <summary>
    /// One outline serves the shadow, rim, fill and clip, so they line up. It takes the full height
    /// of 200 but only 68 to 232 of the width.
    /// </summary>
    const string NepalShape = "M68 0 L232 108 L128 108 L226 200 L68 200 Z";

    /// <summary>
    /// The upper left corner is given in the caller's units, and the height follows from the width:
    /// a width of 150 gives a scale of .5 and a height of 100. A null country throws before the
    /// canvas is touched.
    /// </summary>
    public static void Draw(SKCanvas canvas, float left, float top, float width, string country)
    {
        country = country.Replace(" ", "").ToLowerInvariant();
        canvas.Save();
        canvas.Translate(left, top);
        canvas.Scale(width / 300);
        if (country == "nepal") Nepal(canvas);
        else
        {
            const string Cloth = "M18 0 H282 A18 18 0 0 1 300 18 V182 A18 18 0 0 1 282 200 H18 A18 18 0 0 1 0 182 V18 A18 18 0 0 1 18 0 Z";
            // This has to come before the clip, which would cut away whatever falls outside the
            // cloth.
            canvas.Soft(Cloth, Hue.Night.Faint(.45f), 6, 6);
            using (canvas.Inside(Cloth))
            {
                Field(canvas, country);
                // The sheen goes on after the design, so that its light and dark folds run across
                // all the colours.
                canvas.Box(0, 0, 300, 200, 0, Fill.Between(0, 0, 300, 90, Hue.White.Faint(.16f), Hue.Night.Faint(.1f), Hue.White.Faint(.1f), Hue.Night.Faint(.14f)));
            }
            // The rim is drawn once the clip has ended, so the outer half of its stroke survives.
            canvas.Shape(Cloth, Hue.White.Faint(.35f), 3);
        }
        canvas.Restore();
    }

    /// <summary>
    /// There is no default case: an unknown key paints nothing here, and only the shadow, sheen and
    /// rim from Draw are seen.
    /// </summary>
    static void Field(SKCanvas canvas, string country)
    {
        switch (country)
        {
            case "afghanistan": Afghanistan(canvas); break;
            case "australia": Australia(canvas); break;
            case "bangladesh":
                canvas.Box(0, 0, 300, 200, 0, Hue.Of(0x006A4E));
                canvas.Disc(135, 100, 60, Hue.Of(0xF42A41));
                break;
            case "england":
                canvas.Box(0, 0, 300, 200, 0, Hue.White);
                canvas.Box(130, 0, 40, 200, 0, Hue.Of(0xCE1124));
                canvas.Box(0, 80, 300, 40, 0, Hue.Of(0xCE1124));
                break;
            case "india": India(canvas); break;
            case "ireland": Bands(canvas, upright: true, 0x169B62, 0xFFFFFF, 0xFF883E); break;
            case "newzealand": NewZealand(canvas); break;
            case "pakistan": Pakistan(canvas); break;
            case "southafrica": SouthAfrica(canvas); break;
            case "srilanka": SriLanka(canvas); break;
            case "westindies": WestIndies(canvas); break;
            case "zimbabwe": Zimbabwe(canvas); break;
        }
    }

    /// <summary>Equal bands, side by side or one above the other.</summary>
    static void Bands(SKCanvas canvas, bool upright, params uint[] colors)
    {
        // Three upright colours give a step of 100; seven lying ones give about 28.6.
        float step = (upright ? 300f : 200f) / colors.Length;
        // Each band is one unit too long, so that the next one overlaps it and no seam shows
        // between them. The last band runs over the edge, where the clip cuts it.
        for (int i = 0; i < colors.Length; i++) canvas.Box(upright ? i * step : 0, upright ? 0 : i * step, upright ? step + 1 : 300, upright ? 200 : step + 1, 0, Hue.Of(colors[i]));
    }

    static void Afghanistan(SKCanvas canvas)
    {
        Bands(canvas, upright: true, 0x000000, 0xD32011, 0x007A36);
        canvas.Shape("M150 138 C116 136 106 106 118 74", Hue.White, 6);
        canvas.Shape("M150 138 C184 136 194 106 182 74", Hue.White, 6);
        canvas.Shape("M128 122 V98 C128 84 140 80 150 70 C160 80 172 84 172 98 V122 Z", Hue.White);
        // The doorway is painted in the red of the middle band, so it looks like an opening in the
        // white building.
        canvas.Shape("M143 122 V106 C143 98 157 98 157 106 V122 Z", Hue.Of(0xD32011));
        canvas.Shape("M138 60 L162 60", Hue.White, 4);
    }

    static void UnionCanton(SKCanvas canvas)
    {
        canvas.Save();
        // The thick diagonals start right in the corners and would spill onto the blue field
        // without this clip.
        canvas.ClipRect(new SKRect(0, 0, 150, 100));
        canvas.Box(0, 0, 150, 100, 0, Hue.Of(0x012169));
        canvas.Line(0, 0, 150, 100, Hue.White, 20);
        canvas.Line(0, 100, 150, 0, Hue.White, 20);
        // Each red arm runs from a corner to the middle, 3 units above or below the centre line of
        // the white diagonal, which leaves more white on one side. The crosses drawn next hide the
        // inner ends.
        foreach (var arm in new[] { "M0 3 L75 53", "M150 97 L75 47", "M0 97 L75 47", "M150 3 L75 53" }) canvas.Shape(arm, Hue.Of(0xC8102E), 7);
        canvas.Box(58, 0, 34, 100, 0, Hue.White);
        canvas.Box(0, 33, 150, 34, 0, Hue.White);
        // The red cross is 20 wide on a white one of 34, which leaves 7 units of white on either
        // side.
        canvas.Box(65, 0, 20, 100, 0, Hue.Of(0xC8102E));
        canvas.Box(0, 40, 150, 20, 0, Hue.Of(0xC8102E));
        canvas.Restore();
    }

    static void Australia(SKCanvas canvas)
    {
        canvas.Box(0, 0, 300, 200, 0, Hue.Of(0x012169));
        UnionCanton(canvas);
        canvas.Star(75, 151, 31, Hue.White, 7, .46f);
        canvas.Star(225, 166, 16, Hue.White, 7, .46f);
        canvas.Star(188, 88, 16, Hue.White, 7, .46f);
        canvas.Star(225, 34, 16, Hue.White, 7, .46f);
        canvas.Star(262, 74, 16, Hue.White, 7, .46f);
        canvas.Star(242, 108, 9, Hue.White);
    }

    static void NewZealand(SKCanvas canvas)
    {
        canvas.Box(0, 0, 300, 200, 0, Hue.Of(0x012169));
        UnionCanton(canvas);
        // The white star is 5 units larger and goes first, so it remains as a rim around the red
        // one.
        foreach (var (x, y, radius) in new[] { (225f, 40f, 17f), (190f, 88f, 17f), (258f, 80f, 15f), (225f, 160f, 20f) })
        {
            canvas.Star(x, y, radius + 5, Hue.White);
            canvas.Star(x, y, radius, Hue.Of(0xC8102E));
        }
    }

    static void India(SKCanvas canvas)
    {
        Bands(canvas, upright: false, 0xFF7A1F, 0xFFFFFF, 0x0A7A3C);
        var navy = Hue.Of(0x06038D);
        // A stroke of 4.5 around a radius of 28.25 covers 26 to 30.5, which stays within the white
        // band.
        canvas.Circle(150, 100, 28.25f, navy, 4.5f);
        for (int i = 0; i < 24; i++)
        {
            // The spokes stand 15 degrees apart. Spoke 6 is at a quarter turn and ends at (150,
            // 125), straight down, since y grows downwards.
            float angle = MathF.Tau * i / 24;
            canvas.Line(150, 100, 150 + 25 * MathF.Cos(angle), 100 + 25 * MathF.Sin(angle), navy, 1.5f);
        }
        canvas.Disc(150, 100, 5, navy);
    }

    static void Nepal(SKCanvas canvas)
    {
        canvas.Soft(NepalShape, Hue.Night.Faint(.45f), 6, 6);
        // The fill that follows hides the inner half of this stroke, so 3 units of rim remain
        // outside the shape.
        canvas.Shape(NepalShape, Hue.White.Faint(.5f), 6);
        canvas.Shape(NepalShape, Hue.Of(0xDC143C));
        // The clip removes the outer half of the stroke of 20, which leaves a blue border 10 units
        // wide inside the edge.
        using (canvas.Inside(NepalShape)) canvas.Shape(NepalShape, Hue.Of(0x003893), 20);
        canvas.Shape("M94 66 C96 90 138 90 140 66 C132 78 102 78 94 66 Z", Hue.White);
        canvas.Star(117, 67, 12, Hue.White, 8, .6f);
        canvas.Star(117, 148, 24, Hue.White, 12, .62f);
    }

    static void Pakistan(SKCanvas canvas)
    {
        canvas.Box(0, 0, 300, 200, 0, Hue.Of(0x01512A));
        canvas.Box(0, 0, 75, 200, 0, Hue.White);
        canvas.Shape("M218 60 A54 54 0 1 0 238 112 A46 46 0 1 1 218 60 Z", Hue.White);
        // The origin moves to the star's middle first, so the star turns around itself and not
        // around the corner of the flag.
        using (canvas.At(217, 78, turn: 20)) canvas.Star(0, 0, 18, Hue.White);
    }

    static void SouthAfrica(SKCanvas canvas)
    {
        canvas.Box(0, 0, 300, 100, 0, Hue.Of(0xE03C31));
        canvas.Box(0, 100, 300, 100, 0, Hue.Of(0x001489));
        // Both ends lie outside the flag, so the clip hides where the strokes stop. The diagonals
        // pass through the left corners: they fall 2 units for every 3 across, hence -13.3 at x =
        // -20.
        const string Arms = "M-20 -13.300 L150 100 L-20 213.300 M150 100 H320";
        canvas.Shape(Arms, Hue.White, 66);
        // This larger gold triangle reaches under the green stroke. Without it, a thin white line
        // would show between the green and the second gold triangle.
        canvas.Shape("M0 20 L120 100 L0 180 Z", Hue.Of(0xFFB81C));
        canvas.Shape(Arms, Hue.Of(0x007749), 40);
        canvas.Shape("M0 26 L111 100 L0 174 Z", Hue.Of(0xFFB81C));
        canvas.Shape("M0 42 L87 100 L0 158 Z", Hue.Black);
    }

    static void SriLanka(SKCanvas canvas)
    {
        var gold = Hue.Of(0xFFBE29);
        // Gold covers everything first and shows wherever the panels leave room: 14 units around
        // the edge and between 90 and 104.
        canvas.Box(0, 0, 300, 200, 0, gold);
        canvas.Box(14, 14, 38, 172, 0, Hue.Of(0x00534E));
        canvas.Box(52, 14, 38, 172, 0, Hue.Of(0xEB7400));
        canvas.Box(104, 14, 182, 172, 0, Hue.Of(0x8D153A));
        // The leaf is drawn with its tip upwards, and each turn points that tip at the nearest
        // corner.
        foreach (var (x, y, turn) in new[] { (122f, 32f, -45f), (268f, 32f, 45f), (268f, 168f, 135f), (122f, 168f, -135f) }) using (canvas.At(x, y, turn: turn)) canvas.Shape("M0 -14 C4 -6 11 -2 10 5 C9 11 2 11 0 6 C-2 11 -9 11 -10 5 C-11 -2 -4 -6 0 -14 Z", gold);
        Lion(canvas, gold);
    }

    /// <summary>A lion that walks to the left and holds a sword up.</summary>
    static void Lion(SKCanvas canvas, SKColor gold)
    {
        canvas.Shape("M170 88 C190 92 214 86 232 92 C244 98 244 112 240 122 L246 142 L232 142 L228 124 "
                + "C214 128 200 126 190 124 L188 142 L174 142 L176 118 C168 110 164 98 170 88 Z", gold);
        canvas.Oval(172, 80, 21, 23, gold);
        canvas.Shape("M158 76 L146 84 L150 92 L164 96 Z", gold);
        canvas.Shape("M172 106 C160 110 152 106 147 100", gold, 9);
        canvas.Shape("M145 112 L139 50", gold, 5);
        canvas.Shape("M134 96 L152 94", gold, 5);
        canvas.Shape("M238 98 C262 92 244 68 256 54", gold, 6);
        canvas.Disc(257, 54, 7, gold);
        // The eye has the colour of the panel behind the lion, so it looks like a hole. It must
        // follow the head, which would cover it.
        canvas.Disc(160, 78, 2.6f, Hue.Of(0x8D153A));
    }

    /// <summary>Not a real flag: a plain maroon one with a palm and stumps.</summary>
    static void WestIndies(SKCanvas canvas)
    {
        canvas.Box(0, 0, 300, 200, 0, Hue.Of(0x7B1034));
        canvas.Disc(150, 96, 66, Hue.Of(0xFFC845));
        canvas.Shape("M70 152 C110 128 190 128 230 152 C190 168 110 168 70 152 Z", Hue.Of(0x2F9E4F));
        canvas.Shape("M128 144 C136 118 134 92 126 70", Hue.Of(0x5A2A1C), 9);
        // The trunk ends at (126, 70), and the leaves turn around that point.
        foreach (float turn in new[] { -100f, -58f, -14f, 30f, 74f, 112f }) using (canvas.At(126, 70, turn: turn)) canvas.Shape("M0 4 C-12 -14 -8 -40 6 -52 C14 -36 12 -12 0 4 Z", Hue.Of(0x1E7A3C));
        for (int i = 0; i < 3; i++) canvas.Box(166 + i * 14, 84, 7, 62, 3, Hue.White);
        // The stumps start at 166, 180 and 194 and are 7 wide, so the last ends at 201; a width of
        // 35 spans them exactly.
        canvas.Box(166, 78, 35, 6, 3, Hue.White);
    }

    static void Zimbabwe(SKCanvas canvas)
    {
        Bands(canvas, upright: false, 0x1F7A2E, 0xFFD200, 0xD40000, 0x000000, 0xD40000, 0xFFD200, 0x1F7A2E);
        // The black triangle reaches 10 units further than the white one drawn over it, and so
        // leaves a dark edge along its slanting sides.
        canvas.Shape("M0 -8 L140 100 L0 208 Z", Hue.Black);
        canvas.Shape("M0 0 L130 100 L0 200 Z", Hue.White);
        canvas.Star(46, 102, 38, Hue.Of(0xD40000));
        canvas.Shape("M34 76 C42 70 50 74 50 82 L60 104 C62 114 54 118 50 118 L56 126 L34 126 L42 116 C36 104 42 94 42 84 Z", Hue.Of(0xFFD200));
    }
}
