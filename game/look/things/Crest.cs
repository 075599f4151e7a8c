/*
 * Draws club crests by number from a fixed table, whose entries join an outline, a field pattern,
 * an emblem path and two colours. Draw picks the entry, paints shadow, white rim and coloured
 * field, asks Pattern for the area of the second colour, and leaves the rest to DrawEmblem and,
 * for one field, Ribbon. Later layers cover earlier ones, so the order of the calls is part of the
 * design.
 */
using Material.Icons;

namespace Vantrel.Look;

/// <summary>The crests that clubs can choose from, each addressed by its number and drawn around its middle.</summary>
public static class Crest
{
    public static int Count => designs.Length;

    /// <summary>How the second colour lies on the first. The later ones are lively, so that the emblem stands on a disc.</summary>
    enum Field { Plain, Top, Base, Seam, Ribbon, Counter, Half, Sash, Stripes, Quarters, Chevron, Rays }

    /// <summary>All outlines fill 100 by 100 units around the origin.</summary>
    const string
        Heater = "M0 -49 C13 -41 28 -38 42 -38 V2 C42 28 22 41 0 49 C-22 41 -42 28 -42 2 V-38 C-28 -38 -13 -41 0 -49 Z",
        Flat = "M-41 -46 H41 V6 C41 32 20 46 0 49 C-20 46 -41 32 -41 6 Z",
        Round = "M0 -47 A47 47 0 1 1 0 47 A47 47 0 1 1 0 -47 Z",
        Hexagon = "M0 -49 L42 -25 V25 L0 49 L-42 25 V-25 Z",
        Horned = "M-44 -44 C-30 -38 -14 -40 0 -48 C14 -40 30 -38 44 -44 C36 -26 46 -8 42 10 C38 32 18 40 0 49 C-18 40 -38 32 -42 10 C-46 -8 -36 -26 -44 -44 Z",
        Cut = "M-40 -47 H40 L44 -20 L34 28 L0 49 L-34 28 L-44 -20 Z",
        Arch = "M-41 -6 C-41 -32 -24 -48 0 -48 C24 -48 41 -32 41 -6 V34 C28 35 12 40 0 49 C-12 40 -28 35 -41 34 Z";

    /// <summary>
    /// Shape is measured in the outlines' 100 units, Emblem in a box of 24 by 24 with its corner at
    /// the origin; DrawEmblem relies on that to scale and centre it.
    /// </summary>
    sealed record Design(string Shape, Field Field, string Emblem, SKColor Main, SKColor Second)
    {
        public Design(string shape, Field field, string emblem, uint main, uint second) : this(shape, field, emblem, Hue.Of(main), Hue.Of(second)) { }
        /// <summary>
        /// Turns the icon into its path text, so that icons and Emblem's own paths are drawn alike.
        /// The lookup happens while the table is built, not at each drawing.
        /// </summary>
        public Design(string shape, Field field, Icon emblem, uint main, uint second) : this(shape, field, MaterialIconDataProvider.GetData(emblem), main, second) { }
    }

    /// <summary>
    /// An entry's place is the crest's number. Inserting, removing or moving one changes the crests
    /// of other numbers, so new ones belong at the end.
    /// </summary>
    static readonly Design[] designs =
    [
        new(Heater, Field.Plain, Icon.Bird, 0x1D4FD8, 0xB9F53B),
        new(Cut, Field.Top, Icon.Crown, 0xC8202F, 0xFFFFFF),
        new(Horned, Field.Chevron, Icon.Fire, 0xE8681A, 0xFFD24A),
        new(Hexagon, Field.Half, Icon.Anchor, 0x0E7C86, 0xE8FBFF),
        new(Round, Field.Stripes, Icon.LightningBolt, 0x5B2BC2, 0xFFD84A),
        new(Flat, Field.Rays, Icon.HorseVariant, 0x14713C, 0xF6F3DC),
        new(Heater, Field.Sash, Icon.PineTree, 0x8C1D3F, 0xF5B8C8),
        new(Cut, Field.Quarters, Icon.Star, 0x12326E, 0xFF5A5A),
        new(Horned, Field.Half, Icon.Shark, 0x0F5FA8, 0xFFFFFF),
        new(Hexagon, Field.Stripes, Icon.Castle, 0x2B2F45, 0xFFC845),
        new(Round, Field.Rays, Icon.Clover, 0x1E8F4E, 0xFFE14A),
        new(Arch, Field.Plain, Icon.Elephant, 0x3A3F9E, 0x8FE3FF),

        new(Arch, Field.Rays, Icon.WhiteBalanceSunny, 0xD9780B, 0xFFE08A),
        new(Cut, Field.Plain, Icon.SwordCross, 0x7A0F1E, 0xFFC845),
        new(Horned, Field.Top, Icon.Owl, 0x413A7A, 0xFFB25A),
        new(Flat, Field.Base, Icon.SailBoat, 0x0A8FC0, 0xFFE9A8),
        new(Round, Field.Sash, Icon.Snake, 0x245C2A, 0xC7F05A),
        new(Hexagon, Field.Quarters, Icon.Snowflake, 0x1D4FD8, 0xBFE9FF),
        new(Heater, Field.Ribbon, Icon.Bell, 0xB3202A, 0xFFD24A),
        new(Round, Field.Counter, Icon.Paw, 0xE8681A, 0x2A1E3C),
        new(Arch, Field.Base, Icon.Terrain, 0x0E7C86, 0xE8FBFF),
        new(Hexagon, Field.Sash, Icon.Feather, 0x5B2BC2, 0xFFC845),
        new(Horned, Field.Stripes, Icon.ChessRook, 0x14713C, 0xF6F3DC),
        new(Round, Field.Half, Icon.Dolphin, 0x12326E, 0x6FE0F2),

        new(Cut, Field.Ribbon, Icon.FlowerTulip, 0x8C1D5F, 0xFFD0E4),
        new(Arch, Field.Half, Icon.Lighthouse, 0x0F5FA8, 0xFFFFFF),
        new(Flat, Field.Sash, Icon.Kangaroo, 0x14603A, 0xFFC845),
        new(Hexagon, Field.Plain, Icon.DiamondStone, 0x0B8F8A, 0xC8FFF2),
        new(Horned, Field.Plain, Icon.Bat, 0x2B2F45, 0xB79CFF),
        new(Heater, Field.Counter, Icon.Waves, 0xF2C53D, 0x1C2F6E),
        new(Round, Field.Ribbon, Icon.Turtle, 0x1B7F5A, 0xFFE9A8),
        new(Flat, Field.Stripes, Icon.Torch, 0x9E1B32, 0xFFFFFF),
        new(Cut, Field.Rays, Icon.CompassRose, 0x163F7A, 0x9FD2FF),
        new(Arch, Field.Chevron, Icon.Wheat, 0x8A5A14, 0xFFE08A),
        new(Hexagon, Field.Counter, Icon.Spider, 0xC8202F, 0x1E2238),

        new(Heater, Field.Ribbon, Emblem.Lion, 0x1A3C9C, 0xFFC845),
        new(Round, Field.Seam, Emblem.Stumps, 0xC4202E, 0xFFFFFF),
        new(Horned, Field.Ribbon, Emblem.Wolf, 0x3B4564, 0xA9E4FF),
        new(Flat, Field.Counter, Emblem.Bull, 0x7A0F1E, 0xF4E3C4),
        new(Cut, Field.Base, Emblem.Eagle, 0x0F2A5E, 0xF7A81E),
        new(Arch, Field.Ribbon, Emblem.Bats, 0x14603A, 0xFFE14A),
        new(Hexagon, Field.Rays, Emblem.Tiger, 0xE06A0C, 0xFFE3B0),
        new(Cut, Field.Seam, Emblem.WingedBall, 0x5B2BC2, 0xFFD0F0),
        new(Heater, Field.Quarters, Emblem.Trident, 0x0A7FA8, 0xD7FFF8),
        new(Round, Field.Plain, Icon.ShipWheel, 0x123A5E, 0xFFD24A),
        new(Horned, Field.Sash, Icon.Horseshoe, 0x1E8F4E, 0xFFFFFF),
        new(Arch, Field.Stripes, Emblem.Cap, 0x1D2F7A, 0xFF8F5A),
        new(Flat, Field.Top, Icon.FleurDeLis, 0x6A1B4D, 0xE9C46A),
    ];

    /// <summary>A number past the last crest starts again at the first.</summary>
    public static void Draw(SKCanvas canvas, float x, float y, float size, int number)
    {
        // The cast to uint keeps the index from falling below zero. With 48 entries, 50 gives 2;
        // -1 becomes 4294967295 and gives 15, so negative numbers work but don't count back from
        // the end.
        var (shape, field, emblem, main, second) = designs[(int)((uint)number % designs.Length)];
        using var _ = canvas.At(x, y, size / 104);
        canvas.Soft(shape, Palette.Night.Faint(.55f), 3, 4);
        canvas.Shape(shape, Fill.Down(SKColors.White, Hue.Of(0xC9D4F0)));
        // The field is the same outline at 89%, which leaves the white shape visible as a rim,
        // about 5 units wide at 49 units from the middle.
        using (canvas.At(0, 0, .89f))
        {
            canvas.Shape(shape, Fill.Down(main.Lighter(.14f), main.Darker(.2f)));
            // Patterns run past the outline, so they are cut to it. Plain and Ribbon have none and
            // get null here.
            if (Pattern(field) is { } pattern) canvas.Shape(Pen.Within(shape, pattern), second);
            canvas.Shape(shape, main.Darker(.45f).Faint(.55f), 1.6f);
        }
        DrawEmblem(canvas, field, emblem, main, second);
        // The sheen lies on emblem and field alike, so it follows the emblem; the ribbon comes
        // later and stays free of it.
        using (canvas.At(0, 0, .89f)) canvas.Shape(Pen.Within(shape, "M-50 -50 H50 V-22 C20 -26 -20 -12 -50 14 Z"), SKColors.White.Faint(.13f));
        if (field == Field.Ribbon) Ribbon(canvas, main, second);
    }

    static void DrawEmblem(SKCanvas canvas, Field field, string emblem, SKColor main, SKColor second)
    {
        // Relies on the order of Field: Half and the members after it get the disc, those before
        // it don't. A new member must be placed accordingly.
        if (field >= Field.Half)
        {
            canvas.Disc(0, 0, 28, SKColors.White);
            canvas.Disc(0, 0, 25, Fill.Down(main, main.Darker(.3f)));
        }
        // Makes room for the rest: the Top band ends at -23, so the emblem spans -18 to 32; above
        // a ribbon it spans -32 to 16.
        var (y, size) = field switch { Field.Top => (7, 50), Field.Base => (-5, 54), Field.Ribbon => (-8, 48), >= Field.Half => (0, 37), _ => (0, 54) };
        using var _ = canvas.At(0, y, size / 24f);
        // Brings the middle of the 24-unit box to the origin.
        using var middle = canvas.At(-12, -12);
        using (canvas.At(0, .8f)) canvas.Shape(emblem, Palette.Night.Faint(.35f));
        // On a plain field the second colour shows nowhere but in the emblem, so more of it is
        // mixed in.
        canvas.Shape(emblem, field == Field.Counter ? second : SKColors.White.Mix(second, field == Field.Plain ? .3f : .12f));
        if (field != Field.Counter) return;
        // Counter fills the field's right half with the second colour, in which the emblem was
        // just drawn whole. Its right half, from 12 to 24, is now painted over in the main colour,
        // so that both halves stand out.
        canvas.ClipRect(new(12, 0, 24, 24));
        canvas.Shape(emblem, main);
    }

    static void Ribbon(SKCanvas canvas, SKColor main, SKColor second)
    {
        const string Band = "M-49 16 C-20 24 20 24 49 16 L45 26 L49 36 C20 44 -20 44 -49 36 L-45 26 Z";
        using (canvas.At(0, 2)) canvas.Shape(Band, Palette.Night.Faint(.4f));
        canvas.Shape(Band, second.Darker(.12f));
        canvas.Shape(Band, SKColors.White, 2);
        // The stars follow the band's bend: the middle one sits at 32, the outermost, 26 to either
        // side, at 28.4.
        for (int i = -2; i <= 2; i++) canvas.Star(i * 13, 32 - i * i * .9f, i == 0 ? 7 : 4.6f, main.Darker(.1f));
    }

    static string? Pattern(Field field) => field switch
    {
        Field.Top => "M-50 -50 H50 V-23 H-50 Z",
        Field.Base => "M-50 20 C-36 12 -22 28 0 20 C22 12 36 28 50 20 V26 C36 34 22 18 0 26 C-22 34 -36 18 -50 26 Z M-50 34 C-36 26 -22 42 0 34 "
            + "C22 26 36 42 50 34 V50 H-50 Z",
        Field.Seam => "M-36 -50 C-26 -20 -26 20 -36 50 H-32 C-22 20 -22 -20 -32 -50 Z M36 -50 C26 -20 26 20 36 50 H32 C22 20 22 -20 32 -50 Z "
            + "M-46 -50 C-34 -20 -34 20 -46 50 H-43 C-31 20 -31 -20 -43 -50 Z M46 -50 C34 -20 34 20 46 50 H43 C31 20 31 -20 43 -50 Z",
        Field.Half or Field.Counter => "M0 -50 H50 V50 H0 Z",
        Field.Sash => "M-50 -62 L50 34 V62 L-50 -34 Z",
        Field.Stripes => "M-45 -50 H-35 V50 H-45 Z M-25 -50 H-15 V50 H-25 Z M-5 -50 H5 V50 H-5 Z M15 -50 H25 V50 H15 Z M35 -50 H45 V50 H35 Z",
        Field.Quarters => "M0 -50 H50 V0 H0 Z M-50 0 H0 V50 H-50 Z",
        Field.Chevron => "M-50 26 L0 -22 L50 26 V50 L0 4 L-50 50 Z",
        Field.Rays => "M0 0 L14 -70 L40 -60 Z M0 0 L60 -40 L70 -14 Z M0 0 L70 14 L60 40 Z M0 0 L40 60 L14 70 Z M0 0 L-14 70 L-40 60 Z M0 0 L-60 40 L-70 14 Z "
            + "M0 0 L-70 -14 L-60 -40 Z M0 0 L-40 -60 L-14 -70 Z",
        _ => null,
    };
}
