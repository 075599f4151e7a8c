namespace Vantrel.Look;

/// <summary>
/// The stands that go on beside a page, under floodlight: right of it they come nearer, left of it they are mirrored. They join the
/// <see cref="Arena"/>. They are drawn for a page's height of 1280, once.
/// </summary>
public static class Terraces
{
    const float Wide = 1500, High = 1280;

    const string
        Roof = "M-10 300 C110 254 420 120 800 -60 L800 40 C430 206 120 300 -10 348 Z",
        Seats = "M-10 340 C120 296 430 200 800 30 L1500 -290 L1500 1280 L800 930 C440 756 140 636 -10 608 Z",
        Grass = "M-10 608 C140 636 440 756 800 930 L1500 1280 L-10 1280 Z",
        Edge = "M-10 606 C140 634 440 754 800 928 L1500 1278";

    static readonly SKColor sky = Hue.Of(0x060A22), dusk = Hue.Of(0x24409C), stand = Hue.Of(0x223678), deep = Hue.Of(0x111C4C), steel = Hue.Of(0x3E57AC);

    static readonly Stamp picture = new(new(0, 0, Wide, High), Paint) { Solid = true };

    /// <param name="mirrored">The page lies at their right edge.</param>
    public static void Draw(SKCanvas canvas, SKRect r, bool mirrored)
    {
        float scale = r.Height / High;
        using var _ = canvas.At(mirrored ? r.Right : r.Left, r.Top, scale);
        using var __ = canvas.Mirrored(mirrored);
        // wider than any stand
        if (r.Width > Wide * scale) canvas.Box(Wide - 1, 0, r.Width / scale - Wide + 1, High, 0, deep);
        picture.Draw(canvas);
    }

    static void Paint(SKCanvas canvas)
    {
        canvas.Box(0, 0, Wide, High, 0, Fill.Between(0, 0, 0, 430, sky, dusk));
        var random = new Random(8);
        for (int i = 0; i < 60; i++) canvas.Disc(random.Next(700), random.Next(240), 1.1f, SKColors.White.Faint(.15f + .35f * random.NextSingle()));
        canvas.Shape(Seats, Fill.Between(0, 200, 0, 800, deep, stand));
        Crowd(canvas, random);
        canvas.Soft(Roof, Palette.Night.Faint(.6f), 12, 14);
        canvas.Shape(Roof, Fill.Down(steel, steel.Mix(stand, .55f)));
        canvas.Shape(Grass, Fill.Between(0, 600, 0, High, Hue.Of(0x55B85C), Hue.Of(0x0F4A3A)));
        canvas.Shape(Edge, Palette.Night.Faint(.4f), 30);
        canvas.Shape(Edge, Hue.Of(0x2D56E8), 22);
        using (var dash = SKPathEffect.CreateDash([70, 110], 0))
        using (var paint = new SKPaint { IsAntialias = true, IsStroke = true, StrokeWidth = 8, Color = Palette.Lime.Faint(.85f), PathEffect = dash })
            canvas.DrawPath(Drawing.Path(Edge), paint);
        canvas.Disc(0, 140, 620, Fill.Round(0, 140, 620, Hue.Of(0xCFE2FF).Faint(.3f), Hue.Of(0x6E9BFF).Faint(.1f), Hue.Of(0x3E6BFF).Faint(0)));
        canvas.Box(0, 0, Wide, High, 0, Fill.Between(0, 520, 0, High, Palette.Night.Faint(0), Hue.Of(0x0C1540).Faint(.82f)));
        canvas.Box(0, 0, Wide, High, 0, Fill.Between(0, 0, 1100, 0, Palette.Night.Faint(0), Palette.Night.Faint(.75f)));
    }

    /// <summary>Row upon row, from under the roof down to the boards. The nearer they sit, the larger they are.</summary>
    static void Crowd(SKCanvas canvas, Random random)
    {
        const int Rows = 27;
        SKColor[] shirts = [Hue.Of(0xFFFFFF), Hue.Of(0x7FA8FF), Hue.Of(0xFFD27A), Hue.Of(0xFF8FA3), Palette.Lime, Hue.Of(0x4F74E0), Hue.Of(0x4F74E0)];
        using var paint = new SKPaint { IsAntialias = true };
        for (int row = 0; row < Rows; row++)
        {
            // the gap between the two tiers
            if (row is 10 or 11) continue;
            float part = (row + .5f) / Rows;
            for (float x = row % 2 * 4, near = 1; x < Wide; x += 8 * near)
            {
                near = 1 + x / 420;
                float top = 350 - x * (.36f + x * .00006f), low = 600 + x * (.24f + x * .0002f);
                float y = top + (low - top) * part + random.NextSingle() * 2;
                paint.Color = stand.Mix(shirts[random.Next(shirts.Length)], .36f);
                canvas.DrawCircle(x, y, 3.1f * near, paint);
            }
        }
    }
}
