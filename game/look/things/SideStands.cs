namespace Vantrel.Look;

/// <summary>
/// Draws the floodlit stands beside a page in wide windows. They continue the stands of the <see cref="Arena"/>. The
/// left side is a mirror image of the right side. The picture is drawn only once, for a page that is 1280 units high,
/// and then scaled.
/// </summary>
public static class SideStands
{
    const float UsualWidth = 730;
    const float PictureWidth = 1500;
    const float PictureHeight = 1280;
    const float Rows = 27;

    /// <summary>
    /// The upper and lower edges of the walkway between the two tiers, as fractions of the height from the last row to
    /// the boards.
    /// </summary>
    const float WalkwayTop = 10 / Rows;
    const float WalkwayLow = 12 / Rows;

    const string Roof = "M-10 300 C110 254 420 120 800 -60 L1500 -400 L1500 -280 L800 40 C430 206 120 300 -10 348 Z";
    const string RoofEdge = "M-10 348 C120 300 430 206 800 40 L1500 -280";
    const string Seats = "M-10 340 C120 296 430 200 800 30 L1500 -290 L1500 1280 L800 930 C440 756 140 636 -10 608 Z";
    const string Grass = "M-10 608 C140 636 440 756 800 930 L1500 1280 L-10 1280 Z";
    const string Edge = "M-10 602 C140 632 440 754 800 928 L1500 1278";
    const string Line = "M-10 661.5 C140 694 440 828 800 1024 L1500 1410";

    static readonly SKColor sky = Rgb.Of(0x060A22);
    static readonly SKColor dusk = Rgb.Of(0x24409C);
    static readonly SKColor stand = Rgb.Of(0x223678);
    static readonly SKColor deep = Rgb.Of(0x111C4C);
    static readonly SKColor steel = Rgb.Of(0x3E57AC);
    static readonly SKColor grassFar = Rgb.Of(0x55B85C);
    static readonly SKColor grassNear = Rgb.Of(0x0F4A3A);

    /// <summary>
    /// The stands are cached in two parts, because each takes a long time to draw, and few windows are wide enough to
    /// show the second.
    /// </summary>
    static readonly CachedDrawing near = new(new(0, 0, UsualWidth, PictureHeight), Paint) { IsOpaque = true };
    static readonly CachedDrawing far = new(new(UsualWidth - 1, 0, PictureWidth, PictureHeight), Paint)
    {
        IsOpaque = true,
    };

    /// <param name="mirrored">Whether the stands are to the left of the page.</param>
    public static void Draw(SKCanvas canvas, SKRect r, bool mirrored)
    {
        float scale = r.Height / PictureHeight;
        using var _ = canvas.Transform(mirrored ? r.Right : r.Left, r.Top, scale);
        using var __ = canvas.Mirror(mirrored);
        // fill the area beyond the end of the stands
        if (r.Width > PictureWidth * scale)
            canvas.Box(PictureWidth - 1, 0, r.Width / scale - PictureWidth + 1, PictureHeight, 0, deep);
        if (r.Width > UsualWidth * scale)
            far.Draw(canvas);
        near.Draw(canvas);
    }

    static void Paint(SKCanvas canvas)
    {
        canvas.Box(0, 0, PictureWidth, PictureHeight, 0, Fill.Linear(0, 0, 0, 430, sky, dusk));
        var random = new Random(8);
        for (int i = 0; i < 60; i++)
            canvas.Disc(
                random.Next(700),
                random.Next(240),
                1.1f,
                SKColors.White.Opacity(.15f + .35f * random.NextSingle())
            );
        canvas.Shape(Seats, Fill.Linear(0, 340, 0, 600, deep, stand));
        using (canvas.ClipTo(Seats))
        {
            Crowd(canvas);
            Walkway(canvas);
            Stairs(canvas);
        }
        canvas.BlurredShape(Roof, Palette.Night.Opacity(.6f), 12, 14);
        // the gradient is perpendicular to the edge of the roof that faces the page
        canvas.Shape(Roof, Fill.Linear(0, 296, 29, 377, steel, steel.Mix(stand, .55f)));
        canvas.Shape(RoofEdge, steel.Lighter(.4f).Opacity(.8f), 2.5f);
        Lamps(canvas);
        canvas.Shape(Grass, Fill.Linear(0, 585, 0, PictureHeight, grassFar, grassFar.Mix(grassNear, .6f), grassNear));
        using (canvas.ClipTo(Grass))
            Arena.DrawStripes(canvas, middle: -360);
        canvas.Shape(Line, SKColors.White.Opacity(.7f), 4.5f);
        canvas.Shape(Edge, Palette.Night.Opacity(.4f), 30);
        canvas.Shape(Edge, Rgb.Of(0x2D56E8), 20);
        using (var dash = SKPathEffect.CreateDash([70, 110], 0))
        using (
            var paint = new SKPaint
            {
                IsAntialias = true,
                IsStroke = true,
                StrokeWidth = 8,
                Color = Palette.Lime.Opacity(.85f),
                PathEffect = dash,
            }
        )
            canvas.DrawPath(Drawing.ParsePath(Edge), paint);
        // the floodlight tower is in the page's picture, but its glow reaches these stands
        Arena.DrawTowerGlow(canvas, -82);
        canvas.Box(
            0,
            0,
            PictureWidth,
            PictureHeight,
            0,
            Fill.Linear(0, 520, 0, PictureHeight, Palette.Night.Opacity(0), Rgb.Of(0x0C1540).Opacity(.82f))
        );
        canvas.Box(
            0,
            0,
            PictureWidth,
            PictureHeight,
            0,
            Fill.Linear(0, 0, 1100, 0, Palette.Night.Opacity(0), Palette.Night.Opacity(.75f))
        );
    }

    /// <summary>
    /// Returns a row's y-coordinate at <paramref name="x"/>. <paramref name="part"/> is 0 for the back row, and 1 for
    /// the boards.
    /// </summary>
    static float Row(float x, float part)
    {
        float top = 350 - x * (.36f + x * .00006f);
        float low = 600 + x * (.24f + x * .0002f);
        return top + (low - top) * part;
    }

    /// <summary>How many times larger everything is at <paramref name="x"/> than next to the page.</summary>
    static float Near(float x) => (Row(x, 1) - Row(x, 0)) / (Row(0, 1) - Row(0, 0));

    static void Crowd(SKCanvas canvas)
    {
        const float Size = 2.4f;
        const float Apart = 8;
        using var people = new Spectators(stand, .36f, seed: 8);
        for (int row = 0; row < Rows; row++)
        {
            float part = (row + .2f) / Rows;
            if (part > WalkwayTop - .01f && part < WalkwayLow)
                continue;
            for (float x = row % 2 * Apart / 2; x < PictureWidth; x += Apart * Near(x))
                people.Draw(canvas, x, Row(x, part), Size * Near(x));
        }
    }

    /// <summary>Draws the walkway between the tiers, with a line of light on its wall.</summary>
    static void Walkway(SKCanvas canvas)
    {
        const float Step = 50;
        for (float x = 0; x < PictureWidth; x += Step)
        {
            float end = x + Step + 1;
            Band(WalkwayTop, WalkwayLow, deep.Darker(.35f));
            Band(WalkwayTop, WalkwayTop + .015f, steel.Lighter(.2f));

            void Band(float top, float low, SKColor color) =>
                canvas.FillPolygon(
                    color,
                    new(x, Row(x, top)),
                    new(end, Row(end, top)),
                    new(end, Row(end, low)),
                    new(x, Row(x, low))
                );
        }
    }

    static void Stairs(SKCanvas canvas)
    {
        for (float top = 35; top < PictureWidth; top += 79 * Near(top))
        {
            float low = top * 1.2f + 78;
            canvas.Line(top, Row(top, 0), low, Row(low, 1), deep.Opacity(.7f), 4 * Near(top));
        }
    }

    /// <summary>Draws the lamps under the edge of the roof.</summary>
    static void Lamps(SKCanvas canvas)
    {
        for (float x = 30; x < 800; x += 62 * Near(x))
        {
            float y = Row(x, 0) - 4 * Near(x);
            float size = Near(x);
            canvas.Disc(
                x,
                y,
                26 * size,
                Fill.RadialAt(x, y, 26 * size, Rgb.Of(0xDCE9FF).Opacity(.5f), Rgb.Of(0x8FB4FF).Opacity(0))
            );
            canvas.Box(x - 8 * size, y - 2.5f * size, 16 * size, 5 * size, 2.5f * size, SKColors.White);
        }
    }
}
