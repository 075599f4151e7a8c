/*
 * Turns a prize code into a picture: the public Draw handles the won or dark state, and the
 * private Draw splits the code and picks the shape, metal and text. The shape methods can also be
 * called directly. They share a grid of units centred on the trophy and scaled by size / 210, and
 * paint from back to front, so later shapes cover the joins of earlier ones. Plinth, Leaves and
 * Engraved draw in the grid that their caller has set, so they must run while it is held.
 */
namespace Vantrel.Look;

/// <summary>What stands in a club's cabinet. Each trophy is 200 units high around its middle and comes in any metal.</summary>
public static class Trophy
{
    /// <summary>The trophy for a prize code such as "div_3_1" or "challenger_cup"; one that isn't won yet is a dark shape.</summary>
    public static void Draw(SKCanvas canvas, float x, float y, float size, string code, bool won = true)
    {
        // This reaches the private overload and not itself, because C# prefers a method that needs
        // no default argument filled in. Callers outside the class see only the public one.
        if (won) Draw(canvas, x, y, size, code);
        else
        {
            // SrcIn keeps the alpha of what was drawn and replaces its colour with Night, so the
            // trophy's outline survives and its details vanish.
            using var dark = SKColorFilter.CreateBlendMode(Palette.Night, SKBlendMode.SrcIn);
            using var paint = new SKPaint { ColorFilter = dark };
            // The trophy is drawn into a layer of its own, and the filter works on the whole layer
            // at Restore, so overlapping shapes merge into one silhouette. The shadow under the
            // plinth reaches 106 / 210, about half the size, before its blur, hence the wider .6.
            canvas.SaveLayer(Drawing.Around(x, y, size * .6f), paint);
            Draw(canvas, x, y, size, code);
            canvas.Restore();
        }
    }

    static void Draw(SKCanvas canvas, float x, float y, float size, string code)
    {
        // Split returns at least one word, so the first and last exist even for an empty code. For
        // "div_3_1" the first word picks the cup, the second puts "3" on it and the last, "1",
        // falls through to gold.
        var words = code.Split('_');
        var metal = words[^1] switch { "2" or "silver" or "runnerup" => Metal.Silver, "3" or "bronze" or "indian" => Metal.Bronze, _ => Metal.Gold };
        if (words[0] == "div") Cup(canvas, x, y, size, metal, words.ElementAtOrDefault(1) ?? "");
        else if (words[0] == "challenger") Star(canvas, x, y, size, metal);
        else if (words[0] == "champions") Plate(canvas, x, y, size, char.IsDigit(words[^1][0]) ? Metal.Iron : metal, char.IsDigit(words[^1][0]) ? words[^1] : "");
        else if (words[0] == "u20") Bat(canvas, x, y, size, metal);
        else if (words[0] == "idcc") Medal(canvas, x, y, size, metal);
        else Globe(canvas, x, y, size, words[0] == "intercontinental" ? Metal.Silver : metal, leaves: words[0] == "alliance");
    }

    /// <summary>The league: a wide cup with two handles, and the division or a star on it.</summary>
    public static void Cup(SKCanvas canvas, float x, float y, float size, Metal metal, string text = "")
    {
        using var _ = canvas.At(x, y, size / 210);
        Plinth(canvas, 40);
        foreach (int side in Pen.Sides)
        {
            // The mirror is disposed at the end of each pass, so one side's flip doesn't carry
            // over to the next.
            using var mirrored = canvas.Mirrored(side < 0);
            canvas.Shape("M44 -66 C92 -78 92 -10 30 0", metal.Deep, 14);
            canvas.Shape("M44 -67 C90 -77 90 -12 30 -1", metal.Body.Mix(metal.Light, side < 0 ? .8f : .1f), 8);
            canvas.Shape("M48 -70 C76 -74 82 -44 66 -22", metal.Shine.Faint(.6f), 2.4f);
        }
        canvas.Shape("M-9 18 L9 18 L13 42 L26 54 L-26 54 L-13 42 Z", metal.Round);
        canvas.Oval(0, 26, 14, 6, metal.Round);
        const string Bowl = "M-54 -84 L54 -84 C54 -30 36 14 9 20 L-9 20 C-36 14 -54 -30 -54 -84 Z";
        canvas.Shape(Bowl, metal.Round);
        // The band and the lower shade are wider than the bowl (±60 against ±54), so they are cut
        // to its outline before being tinted.
        canvas.Shape(Pen.Within(Bowl, "M-60 -62 H60 V-57 H-60 Z M-60 -20 C-20 0 20 0 60 -20 L60 30 L-60 30 Z"), metal.Deep.Faint(.28f));
        canvas.Oval(0, -84, 56, 9, metal.Shine);
        canvas.Oval(0, -83, 49, 6, Fill.Across(metal.Deep, metal.Body));
        if (text == "") Engraved(canvas, 0, -32, 21, metal);
        else canvas.Text(text, 0, -33, new TextStyle(Face.Figures, 48, metal.Shine, Edge: metal.Deep), .5f);
        Coins.Sparkle(canvas, -36, -66, 15);
    }

    /// <summary>The knock-out cup: a star on a blue crystal, held by two leaves.</summary>
    public static void Star(SKCanvas canvas, float x, float y, float size, Metal metal)
    {
        using var _ = canvas.At(x, y, size / 210);
        Plinth(canvas, 36);
        var crystal = Metal.Sapphire;
        canvas.Shape("M0 -46 L-30 -8 L-16 52 L0 52 Z", Fill.Down(crystal.Light, crystal.Body));
        canvas.Shape("M0 -46 L30 -8 L16 52 L0 52 Z", Fill.Down(crystal.Body, crystal.Deep));
        canvas.Shape("M0 -46 L-30 -8 L0 8 Z", crystal.Shine.Faint(.75f));
        canvas.Shape("M0 -46 L30 -8 L0 8 Z", crystal.Light.Faint(.6f));
        // The leaves come after the crystal so that they lie over its sides, and before the
        // faceted star, which stays in front.
        Leaves(canvas, metal);
        using (canvas.At(0, -60, .82f)) Coins.FacetedStar(canvas, metal.Shine.Mix(metal.Light, .5f), metal.Body, metal.Deep);
        Coins.Sparkle(canvas, -14, -76, 13);
    }

    /// <summary>The season's honour: a shield on a wooden board.</summary>
    public static void Plate(SKCanvas canvas, float x, float y, float size, Metal metal, string text = "")
    {
        using var _ = canvas.At(x, y, size / 210);
        Plinth(canvas, 44);
        const string Board = "M0 -102 C22 -88 46 -84 68 -84 L68 -22 C68 20 34 44 0 58 C-34 44 -68 20 -68 -22 L-68 -84 C-46 -84 -22 -88 0 -102 Z";
        canvas.Shape(Board, Fill.Slant(Hue.Of(0xB0643A), Hue.Of(0x7A3A24), Hue.Of(0x4C2020)));
        canvas.Shape(Board, Hue.Of(0xE2A06A).Faint(.55f), 2.5f);
        using (canvas.At(0, -5, .78f))
        {
            canvas.Soft(Board, Palette.Night.Faint(.6f), 3, 4);
            canvas.Shape(Board, metal.Face);
            canvas.Shape(Board, metal.Deep.Faint(.6f), 2);
        }
        // The ring leaves room for the star: its inner edge is at 31 - 1.2 = 29.8, while the
        // star's shadow reaches at most 26 + 2.5 = 28.5 from the ring's middle.
        canvas.Circle(0, -30, 31, metal.Deep.Faint(.55f), 2.4f);
        if (text == "") Engraved(canvas, 0, -29, 25, metal);
        else canvas.Text(text, 0, -30, new TextStyle(Face.Figures, 38, metal.Shine, Edge: metal.Deep), .5f);
        canvas.Box(-20, 8, 40, 9, 3, metal.Deep.Faint(.55f));
        Coins.Sparkle(canvas, -42, -66, 13);
    }

    /// <summary>The cup of countries: a globe on a slender foot.</summary>
    public static void Globe(SKCanvas canvas, float x, float y, float size, Metal metal, bool leaves = false)
    {
        using var _ = canvas.At(x, y, size / 210);
        Plinth(canvas, 38);
        canvas.Shape("M-8 -10 C-8 20 -14 34 -28 54 L28 54 C14 34 8 20 8 -10 Z", metal.Round);
        // The cradle joins globe and foot. Its lowest point is near y = -12.5 and the stroke is 13
        // wide, so it covers both the globe's bottom at -14 and the foot's top at -10.
        canvas.Shape("M-46 -62 C-46 4 46 4 46 -62", metal.Deep, 13);
        canvas.Shape("M-46 -63 C-46 3 46 3 46 -63", metal.Light, 7);
        var sea = Metal.Sapphire;
        // The gradient's centre is up and left of the disc's centre, on the same side as the white
        // gleam drawn below.
        canvas.Disc(0, -56, 42, Fill.Round(-14, -72, 66, sea.Light, sea.Body, sea.Deep));
        const string Lands = "M-34 -76 C-24 -92 -8 -96 0 -92 C2 -84 -8 -80 -6 -72 C-10 -64 -22 -62 -26 -54 C-32 -58 -38 -66 -34 -76 Z "
            + "M8 -82 C18 -90 30 -82 36 -70 C40 -60 34 -50 28 -52 C22 -46 26 -38 18 -32 C10 -38 12 -50 6 -56 C0 -64 2 -76 8 -82 Z M-18 -44 "
            + "C-10 -48 -2 -42 -6 -32 C-8 -24 -16 -24 -18 -32 Z";
        // The outline goes first, so the fill hides its inner half and 1 unit shows around the
        // coast. The lands stay within the disc's radius of 42, so they need no clipping.
        canvas.Shape(Lands, metal.Deep.Faint(.5f), 2);
        canvas.Shape(Lands, Fill.Down(metal.Shine, metal.Light, metal.Body));
        canvas.Shape("M-30 -78 C-24 -90 -12 -95 -2 -95", SKColors.White.Faint(.75f), 4);
        if (leaves) Leaves(canvas, metal);
        Coins.Sparkle(canvas, 30, -84, 14);
    }

    /// <summary>The youth cup: a bat and a ball.</summary>
    public static void Bat(SKCanvas canvas, float x, float y, float size, Metal metal)
    {
        using var _ = canvas.At(x, y, size / 210);
        Plinth(canvas, 38);
        const string Blade = "M-15 52 L-17 -38 C-17 -48 -7 -50 -7 -58 L-7 -98 C-7 -105 7 -105 7 -98 L7 -58 C7 -50 17 -48 17 -38 L15 52 Z";
        // Blade, grip marks and star tilt together; the ball is drawn after this block and stays
        // upright.
        using (canvas.At(-8, 0, turn: 5))
        {
            canvas.Shape(Blade, metal.Deep, 3);
            canvas.Shape(Blade, metal.Round);
            canvas.Shape("M-6 -94 L6 -88 M-6 -84 L6 -78 M-6 -74 L6 -68 M-6 -64 L6 -58", metal.Deep.Faint(.6f), 2.4f);
            Engraved(canvas, 0, -10, 12, metal);
        }
        Equipment.Ball(canvas, 34, 33, 40);
        Coins.Sparkle(canvas, -22, -36, 14);
    }

    /// <summary>A medal on a ribbon, with a place or a star on it.</summary>
    public static void Medal(SKCanvas canvas, float x, float y, float size, Metal metal, string text = "")
    {
        using var _ = canvas.At(x, y, size / 210);
        // A medal has no plinth. The ribbon's lower ends, at y = 0 to 12, disappear behind the
        // discs, which start at y = -13.
        canvas.Shape("M-62 -100 L-24 -100 L18 0 L-14 12 Z", Fill.Down(Hue.Of(0x5675E4), Hue.Of(0x2A43A8)));
        canvas.Shape("M62 -100 L24 -100 L-18 0 L14 12 Z", Fill.Down(Hue.Of(0x3A55BE), Hue.Of(0x1C2B70)));
        canvas.Shape("M-43 -100 L2 6 M43 -100 L-2 6", Palette.Lime, 7);
        canvas.SoftOval(0, 50, 56, 54, Palette.Night.Faint(.5f), 6);
        // This disc sits 4 units lower than the equal one above it, so a dark rim shows along the
        // bottom.
        canvas.Disc(0, 46, 55, metal.Deep);
        canvas.Disc(0, 42, 55, metal.Face);
        canvas.Disc(0, 42, 44, metal.Deep.Mix(metal.Body, .4f));
        // Being 1 unit smaller and 1.5 lower than the dark disc, this one leaves a 2.5 unit shadow
        // at the top and none at the bottom, which makes the middle look sunken.
        canvas.Disc(0, 43.5f, 43, Fill.Down(metal.Body, metal.Light));
        if (text == "") Engraved(canvas, 0, 43, 30, metal);
        else canvas.Text(text, 0, 42, new TextStyle(Face.Figures, 62, metal.Shine, Edge: metal.Deep), .5f);
        Coins.Sparkle(canvas, -34, 12, 15);
    }

    /// <summary>
    /// The shadow is a star 1 unit larger and 1.5 lower: radius 25 at y = -29 gets a shadow of 26
    /// at -27.5. It must be drawn first.
    /// </summary>
    static void Engraved(SKCanvas canvas, float x, float y, float radius, Metal metal)
    {
        canvas.Star(x, y + 1.5f, radius + 1, metal.Deep.Faint(.6f));
        canvas.Star(x, y, radius, metal.Shine);
    }

    /// <summary>
    /// The path is the left leaf, so the positive side is mirrored and gets the darker end colour.
    /// Its foot at y = 54 overlaps the plinth's top by 2 units.
    /// </summary>
    static void Leaves(SKCanvas canvas, Metal metal)
    {
        foreach (int side in Pen.Sides)
        {
            using var mirrored = canvas.Mirrored(side > 0);
            const string Leaf = "M-4 54 C-40 50 -56 14 -44 -24 C-40 6 -24 30 -4 42 Z";
            canvas.Shape(Leaf, Fill.Down(metal.Shine, metal.Light, side > 0 ? metal.Deep : metal.Body));
            canvas.Shape(Leaf, metal.Deep.Faint(.6f), 1.5f);
        }
    }

    /// <summary>
    /// Sizes follow from half: 40 gives a base 104 wide, an upper block of 80 and a plate of 56.
    /// The upper block ends at 82, 2 units into the base, and its top at 52 is the level the
    /// trophies' feet are drawn for. The plate is gold whatever the trophy's metal.
    /// </summary>
    static void Plinth(SKCanvas canvas, float half)
    {
        canvas.SoftOval(0, 98, half + 20, 8, Palette.Night.Faint(.6f), 5);
        canvas.Box(-half - 12, 80, 2 * half + 24, 18, 5, Fill.Across(Hue.Of(0x3A55BE), Hue.Of(0x141F54)));
        canvas.Box(-half, 52, 2 * half, 30, 4, Fill.Across(Hue.Of(0x5675E4), Hue.Of(0x1C2B70)));
        canvas.Box(-half + 12, 60, 2 * half - 24, 14, 3, Metal.Gold.Face);
    }
}
