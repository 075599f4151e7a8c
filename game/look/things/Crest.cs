namespace Vantrel.Look;

/// <summary>Forty-six club crests, put together from six shapes, eight patterns, a symbol and two colours.</summary>
public static class Crest
{
    public static int Count => Symbols.Length;

    // all shapes fill 100 by 100 units around the origin
    static readonly string[] Shapes =
    [
        "M0 -49 C13 -41 28 -38 42 -38 V2 C42 28 22 41 0 49 C-22 41 -42 28 -42 2 V-38 C-28 -38 -13 -41 0 -49 Z",
        "M-41 -46 H41 V6 C41 32 20 46 0 49 C-20 46 -41 32 -41 6 Z",
        "M0 -47 A47 47 0 1 1 0 47 A47 47 0 1 1 0 -47 Z",
        "M0 -49 L42 -25 V25 L0 49 L-42 25 V-25 Z",
        "M-44 -44 C-30 -38 -14 -40 0 -48 C14 -40 30 -38 44 -44 C36 -26 46 -8 42 10 C38 32 18 40 0 49 C-18 40 -38 32 -42 10 C-46 -8 -36 -26 -44 -44 Z",
        "M-40 -47 H40 L44 -20 L34 28 L0 49 L-34 28 L-44 -20 Z",
    ];

    static readonly Icon[] Symbols =
    [
        Icon.Bird, Icon.Crown, Icon.Fire, Icon.Anchor, Icon.LightningBolt, Icon.Horse,
        Icon.PineTree, Icon.Star, Icon.Shark, Icon.Castle, Icon.Clover, Icon.Elephant,
        Icon.WhiteBalanceSunny, Icon.SwordCross, Icon.Owl, Icon.SailBoat, Icon.Snake, Icon.Snowflake,
        Icon.Bell, Icon.Paw, Icon.ImageFilterHdr, Icon.Feather, Icon.ChessKnight, Icon.Dolphin,
        Icon.FlowerTulip, Icon.Lighthouse, Icon.Kangaroo, Icon.Diamond, Icon.Bat, Icon.Waves,
        Icon.Penguin, Icon.Torch, Icon.Turtle, Icon.Compass, Icon.Wheat, Icon.Spider,
        Icon.MoonWaningCrescent, Icon.ShipWheel, Icon.Rabbit, Icon.RocketLaunch, Icon.PalmTree, Icon.Horseshoe,
        Icon.Butterfly, Icon.Axe, Icon.FleurDeLis, Icon.ChessRook,
    ];

    static readonly (uint Main, uint Second)[] Colors =
    [
        (0x1D4FD8, 0xB9F53B), (0xC8202F, 0xFFFFFF), (0xE8681A, 0xFFD24A), (0x0E7C86, 0xE8FBFF), (0x5B2BC2, 0xFFD84A), (0x14713C, 0xF6F3DC),
        (0x8C1D3F, 0xF5B8C8), (0x12326E, 0xFF5A5A), (0x0F5FA8, 0xFFFFFF), (0x2B2F45, 0xFFC845), (0x1E8F4E, 0xFFE14A), (0x3A3F9E, 0x8FE3FF),
        (0xD98A0B, 0x3A1E12), (0x7A0F1E, 0xFFC845), (0x413A7A, 0xFFB25A), (0x0A8FC0, 0xFFE9A8), (0x245C2A, 0xC7F05A),
    ];

    /// <param name="id">0 up to <see cref="Count"/>.</param>
    public static void Draw(SKCanvas canvas, float x, float y, float size, int id)
    {
        string shape = Shapes[id * 5 % Shapes.Length];
        int pattern = (id * 3 + id / 8) % 8;
        var main = Hue.Of(Colors[id % Colors.Length].Main);
        var second = Hue.Of(Colors[id % Colors.Length].Second);

        using (canvas.At(x, y, size / 104))
        {
            canvas.Soft(shape, Hue.Night.Faint(.55f), 3, 4);
            canvas.Shape(shape, Fill.Between(0, -50, 0, 50, Hue.White, Hue.Of(0xC9D4F0)));
            using (canvas.At(0, 0, .89f))
            {
                canvas.Shape(shape, Fill.Between(0, -50, 0, 50, main.Lighter(.14f), main.Darker(.2f)));
                using (canvas.Inside(shape)) Pattern(canvas, pattern, second);
                canvas.Shape(shape, main.Darker(.45f).Faint(.55f), 1.6f);
            }
            bool busy = pattern is not (0 or 3);
            if (busy)
            {
                canvas.Disc(0, 0, 28, Hue.White);
                canvas.Disc(0, 0, 25, Fill.Between(0, -25, 0, 25, main, main.Darker(.3f)));
            }
            Symbol(canvas, Symbols[id], pattern == 3 ? 7 : 0, busy ? 37 : 50, busy || pattern == 0 ? Hue.White.Mix(second, .15f) : Hue.White);
            using (canvas.At(0, 0, .89f)) using (canvas.Inside(shape)) canvas.Shape("M-50 -50 H50 V-22 C20 -26 -20 -12 -50 14 Z", Hue.White.Faint(.13f));
        }
    }

    static void Pattern(SKCanvas canvas, int pattern, SKColor color)
    {
        switch (pattern)
        {
            case 1: // half
                canvas.Box(0, -50, 50, 100, 0, color);
                break;
            case 2: // sash
                canvas.Shape("M-50 -34 L-50 -62 L50 34 L50 62 Z", color);
                break;
            case 3: // top
                canvas.Box(-50, -50, 100, 27, 0, color);
                break;
            case 4: // stripes
                for (int i = -2; i <= 2; i++) canvas.Box(i * 20 - 5, -50, 10, 100, 0, color);
                break;
            case 5: // quarters
                canvas.Box(0, -50, 50, 50, 0, color);
                canvas.Box(-50, 0, 50, 50, 0, color);
                break;
            case 6: // chevron
                canvas.Shape("M-50 26 L0 -22 L50 26 L50 50 L0 4 L-50 50 Z", color);
                break;
            case 7: // rays
                for (int i = 0; i < 8; i++) using (canvas.At(0, 0, turn: i * 45 + 22.5f)) canvas.Shape("M0 0 L-14 -70 L14 -70 Z", color);
                break;
        }
    }

    static void Symbol(SKCanvas canvas, Icon kind, float y, float size, SKColor color)
    {
        canvas.Icon(kind, 0, y + size * .03f, size, Hue.Night.Faint(.35f));
        canvas.Icon(kind, 0, y, size, color);
    }
}
