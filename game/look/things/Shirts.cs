namespace Vantrel.Look;

public enum ShirtPattern
{
    Plain,
    Stripes,
    Pinstripes,
    Hoops,
    Halves,
    Quarters,
    Sash,
    DoubleSash,
    Chevron,
    Yoke,
    SidePanels,
    ChestBand,
    Checks,
    Diamonds,
    Fade,
    Rays,
}

/// <summary>Draws a shirt in two colours with a number, centred on the given point.</summary>
public static class Shirts
{
    const string Outline =
        "M43 8 C49 19 71 19 77 8 L96 14 C104 17 107 21 110 28 L122 57 C116 62 108 66 99 68 L92 52 "
        + "C91 72 92 94 94 114 C78 119 42 119 26 114 C28 94 29 72 28 52 L21 68 C12 66 4 62 -2 57 L10 28 C13 21 16 17 24 14 Z";
    const string Body =
        "M43 8 C49 19 71 19 77 8 L92 13 C90 26 91 40 92 52 C91 72 92 94 94 114 C78 119 42 119 26 114 C28 94 29 72 28 52 C29 40 30 26 28 13 Z";
    const string Collar = "M43 8 C49 19 71 19 77 8 L82 10 C75 26 45 26 38 10 Z";
    const string Cuffs =
        "M122 57 C116 62 108 66 99 68 L96 61 C104 59 111 56 119 50 Z M-2 57 C4 62 12 66 21 68 L24 61 C16 59 9 56 1 50 Z";
    const string Folds =
        "M28 52 C29 40 27 30 24 22 C32 34 34 46 32 62 C31 84 31 100 34 116 L26 114 C28 94 29 72 28 52 Z "
        + "M92 52 C91 40 93 30 96 22 C88 34 86 46 88 62 C89 84 89 100 86 116 L94 114 C92 94 91 72 92 52 Z";

    /// <summary>The shirts that a club can choose from, by index.</summary>
    public static readonly Shirt[] All =
    [
        new(ShirtPattern.Pinstripes, SKColors.White, Rgb.Of(0x59617A)),
        new(ShirtPattern.Sash, SKColors.White, Rgb.Of(0x5F7BE0)),
        new(ShirtPattern.Chevron, SKColors.White, Rgb.Of(0x4AA3C7)),
        new(ShirtPattern.SidePanels, SKColors.White, Rgb.Of(0xD24640)),
        new(ShirtPattern.Plain, Rgb.Of(0x2F62E8), SKColors.White),
        new(ShirtPattern.ChestBand, Rgb.Of(0x3E3E3E), Rgb.Of(0x4ABD92)),
        new(ShirtPattern.Yoke, Rgb.Of(0xC9CFDB), Rgb.Of(0x3E3E3E)),
        new(ShirtPattern.Fade, Rgb.Of(0xDCEBFF), Rgb.Of(0x2970C8)),
        new(ShirtPattern.DoubleSash, Rgb.Of(0x10356D), Rgb.Of(0xDEDEDD)),
        new(ShirtPattern.Rays, Rgb.Of(0x2B4A16), Rgb.Of(0x4F7A1E)),
        new(ShirtPattern.Hoops, Rgb.Of(0xB9D695), Rgb.Of(0x5F8A3C)),
        new(ShirtPattern.Quarters, Rgb.Of(0xBB2F2F), Rgb.Of(0x7E1717)),
        new(ShirtPattern.Halves, Rgb.Of(0xF2C53D), Rgb.Of(0xBB2F2F)),
        new(ShirtPattern.Checks, Rgb.Of(0x781313), Rgb.Of(0x9C2C2C)),
        new(ShirtPattern.Diamonds, Rgb.Of(0xE8A4D3), Rgb.Of(0xF7D6EC)),
        new(ShirtPattern.Stripes, Rgb.Of(0xD9BA3D), Rgb.Of(0xF6E7A6)),
    ];

    /// <summary>
    /// Returns the shirt with the given index. Larger indices wrap around, because the server may offer more shirts
    /// than the game has.
    /// </summary>
    public static Shirt Of(int number) => All[(uint)number % All.Length];

    /// <summary>Returns the shirt whose index is given as text.</summary>
    /// <param name="number">The index as text, as stored in match records. Any other text gives the first
    /// shirt.</param>
    public static Shirt Of(string number) => Of(int.TryParse(number, out int known) ? known : 0);

    /// <summary>Draws a shirt with a number on its chest, centred on the given point.</summary>
    /// <param name="number">The number on the shirt. If it is empty, the shirt has none.</param>
    public static void Draw(SKCanvas canvas, float x, float y, float size, Shirt shirt, string number = "")
    {
        DrawCloth(canvas, x, y, size, shirt);
        if (number != "")
            DrawNumber(canvas, x, y, size, number, GetNumberColor(shirt));
    }

    /// <summary>Draws the shirt that stands for scout points. Its metal shows how rare they are.</summary>
    public static void DrawScoutPoints(SKCanvas canvas, float x, float y, float size, int level)
    {
        var metal = Metal.OfRarity(level);
        DrawCloth(canvas, x, y, size, new(ShirtPattern.Rays, metal.Body, metal.Light));
        canvas.Star(x, y + size * .03f, size * .2f, metal.Deep);
        canvas.Star(x, y + size * .02f, size * .16f, SKColors.White);
    }

    /// <summary>Draws the shirt without its number: cloth, pattern, cuffs, folds, light and collar.</summary>
    static void DrawCloth(SKCanvas canvas, float x, float y, float size, Shirt shirt)
    {
        const float DrawnSize = 126;
        const string LineBelowCollar = "M43 9 C49 20 71 20 77 9";
        var (pattern, main, second) = shirt;
        // a yoke covers the shoulders with the second colour, on which only the main colour stands out
        var trim = pattern == ShirtPattern.Yoke ? main : second;
        using var _ = canvas.Transform(x, y, scale: size / DrawnSize);
        using var corner = canvas.Transform(-60, -62);
        canvas.DrawBlurredShape(Outline, Palette.Night.WithOpacity(.5f), blur: 4, down: 6);
        canvas.DrawShape(Outline, main);
        DrawPattern(canvas, pattern, second);
        canvas.DrawShape(Cuffs, trim);
        canvas.DrawShape(Folds, Palette.Night.WithOpacity(.17f));
        var lightFromLeft = Fill.Horizontal(
            SKColors.White.WithOpacity(.12f),
            SKColors.White.WithOpacity(.2f),
            SKColors.White.WithOpacity(0),
            Palette.Night.WithOpacity(.26f)
        );
        canvas.DrawShape(Outline, lightFromLeft);
        canvas.DrawShape(Collar, trim);
        canvas.DrawShape(LineBelowCollar, Palette.Night.WithOpacity(.35f), stroke: 1.4f);
        canvas.DrawShape(Outline, main.Darken(.5f).WithOpacity(.5f), stroke: 1);
    }

    /// <summary>Draws what has the shirt's second colour.</summary>
    static void DrawPattern(SKCanvas canvas, ShirtPattern pattern, SKColor color)
    {
        const string Shoulders = "M-10 0 L130 0 L130 44 C90 30 30 30 -10 44 Z";
        switch (pattern)
        {
            case ShirtPattern.Plain:
                break;
            case ShirtPattern.Yoke:
                canvas.DrawShape(Shapes.Intersect(Outline, Shoulders), color);
                break;
            case ShirtPattern.Fade:
                canvas.DrawShape(
                    Body,
                    Fill.Vertical(color.WithOpacity(0), color.WithOpacity(0), color.WithOpacity(.6f), color)
                );
                break;
            default:
                canvas.DrawShape(Shapes.Intersect(Body, GetPath(pattern)), color);
                break;
        }
    }

    /// <summary>Draws the number on the chest, with an outline that sets it apart from any pattern.</summary>
    static void DrawNumber(SKCanvas canvas, float x, float y, float size, string number, SKColor color)
    {
        var edge = color.GetBrightness() < .55f ? SKColors.White : color.Mix(Palette.Night, .85f);
        float fontSize = size * (number.Length < 3 ? .36f : .27f);
        canvas.DrawText(
            number,
            x,
            y + size * .065f,
            new(FontFace.Numbers, fontSize, color, OutlineColor: edge),
            align: .5f
        );
    }

    /// <summary>
    /// The colour of the number on the shirt: white on dark shirts, and the darker of the shirt's two colours on light
    /// ones.
    /// </summary>
    static SKColor GetNumberColor(Shirt shirt)
    {
        var (pattern, main, second) = shirt;
        bool hasBothColorsBehindNumber =
            pattern
            is ShirtPattern.Halves
                or ShirtPattern.Quarters
                or ShirtPattern.Stripes
                or ShirtPattern.Checks
                or ShirtPattern.Hoops;
        var background = hasBothColorsBehindNumber ? main.Mix(second, .5f) : main;
        if (background.GetBrightness() < .62f)
            return SKColors.White;
        var darker = main.GetBrightness() < second.GetBrightness() ? main : second;
        return darker.Darken(darker.GetBrightness() > .5f ? .6f : .25f);
    }

    /// <summary>The areas in the second colour, for all patterns that consist of simple shapes.</summary>
    static string GetPath(ShirtPattern pattern) =>
        pattern switch
        {
            ShirtPattern.Stripes => "M23 0 h9 v125 h-9 Z M41 0 h9 v125 h-9 Z M59 0 h9 v125 h-9 Z M77 0 h9 v125 h-9 Z",
            ShirtPattern.Pinstripes =>
                "M29 0 h1.4 v125 h-1.4 Z M37 0 h1.4 v125 h-1.4 Z M45 0 h1.4 v125 h-1.4 Z M53 0 h1.4 v125 h-1.4 Z M61 0 h1.4 v125 h-1.4 Z "
                    + "M69 0 h1.4 v125 h-1.4 Z M77 0 h1.4 v125 h-1.4 Z M85 0 h1.4 v125 h-1.4 Z",
            ShirtPattern.Hoops =>
                "M20 24 h80 v12 h-80 Z M20 48 h80 v12 h-80 Z M20 72 h80 v12 h-80 Z M20 96 h80 v12 h-80 Z",
            ShirtPattern.Halves => "M60 0 h50 v125 h-50 Z",
            ShirtPattern.Quarters => "M60 0 h50 v62 h-50 Z M10 62 h50 v62 h-50 Z",
            ShirtPattern.Sash => "M20 6 L44 2 L104 92 L104 122 L90 122 Z",
            ShirtPattern.DoubleSash => "M20 57 L100 21 V27 L20 63 Z M20 68 L100 32 V35 L20 71 Z",
            ShirtPattern.Chevron => "M20 26 L60 52 L100 26 L100 42 L60 68 L20 42 Z",
            ShirtPattern.SidePanels => "M24 40 C42 60 42 90 40 122 L20 122 Z M96 40 C78 60 78 90 80 122 L100 122 Z",
            ShirtPattern.ChestBand => "M20 30 h80 v14 h-80 Z M20 47 h80 v2.5 h-80 Z",
            // the columns are drawn clockwise and the rows anticlockwise, so that they cancel out where they cross
            ShirtPattern.Checks =>
                "M25 0 h14 v125 h-14 Z M53 0 h14 v125 h-14 Z M81 0 h14 v125 h-14 Z M20 18 v14 h80 v-14 Z M20 46 v14 h80 v-14 Z "
                    + "M20 74 v14 h80 v-14 Z M20 102 v14 h80 v-14 Z",
            ShirtPattern.Diamonds =>
                "M60 6 l11 17 l-11 17 l-11 -17 Z M60 44 l11 17 l-11 17 l-11 -17 Z M60 82 l11 17 l-11 17 l-11 -17 Z "
                    + "M36 6 l11 17 l-11 17 l-11 -17 Z M36 44 l11 17 l-11 17 l-11 -17 Z M36 82 l11 17 l-11 17 l-11 -17 Z "
                    + "M84 6 l11 17 l-11 17 l-11 -17 Z M84 44 l11 17 l-11 17 l-11 -17 Z M84 82 l11 17 l-11 17 l-11 -17 Z",
            _ =>
                "M60 122 L-68 94 L-60 70 Z M60 122 L-45 45 L-28 25 Z M60 122 L-5 8 L19 -2 Z M60 122 L47 -8 L73 -8 Z M60 122 L101 -2 L125 8 Z "
                    + "M60 122 L148 25 L165 45 Z M60 122 L180 70 L188 94 Z",
        };
}
