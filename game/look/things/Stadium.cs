/*
 * Paints a cricket ground from back to front: sky, towers, stands with their crowd and roof,
 * grass, boards, and last the light. Draw picks one of two colour sets, fits the canvas to the
 * area, and then calls one helper for each layer, so the helpers work in fixed units of 720 by
 * 1280 and later layers hide the edges of earlier ones. The tower helpers draw only the left side,
 * and Side mirrors the canvas for the right. Random details use fixed seeds within each call, so a
 * repeated draw gives the same picture.
 */
namespace Vantrel.Look;

/// <summary>
/// The ground as a calm background for pages, by day or under floodlight. It is drawn for 720 by 1280
/// and fills any size. Draw it once into a picture: the crowd alone is thousands of dots.
/// </summary>
public static class Stadium
{
    /// <summary>
    /// Crowd is the share of shirt colour mixed into the stand colour: at 0 the people would vanish
    /// into the stand, at 1 the shirts would show in full.
    /// </summary>
    record Light(SKColor SkyTop, SKColor SkyLow, SKColor Stand, SKColor StandDeep, SKColor Roof, SKColor GrassFar, SKColor GrassNear, float Crowd);

    static readonly Light Day = new(
            Hue.Of(0x1F58C9), Hue.Of(0x9AD0FF), Hue.Of(0x3F62B8), Hue.Of(0x2A4694), Hue.Of(0xDDE8FF), Hue.Of(0x74C65A), Hue.Of(0x2C8A3E), .42f);

    static readonly Light Night = new(
            Hue.Of(0x060A22), Hue.Of(0x24409C), Hue.Of(0x223678), Hue.Of(0x111C4C), Hue.Of(0x3E57AC), Hue.Of(0x55B85C), Hue.Of(0x0F4A3A), .36f);

    /// <summary>
    /// Without the pitch, the strip, its creases and both sets of stumps are left out, while the
    /// mown stripes and the white line across the grass remain.
    /// </summary>
    public static void Draw(SKCanvas canvas, SKRect area, bool floodlit, bool pitch = true)
    {
        var light = floodlit ? Night : Day;
        // The larger ratio makes the picture cover the area, and what sticks out is clipped evenly
        // on both sides. An area of 1440 by 1280 gives a scale of 2, so the picture is 2560 high
        // and loses 640 at the top and at the bottom.
        float scale = Math.Max(area.Width / 720, area.Height / 1280);
        canvas.Save();
        canvas.ClipRect(area);
        canvas.Translate(area.MidX - 360 * scale, area.MidY - 640 * scale);
        canvas.Scale(scale);

        canvas.Box(0, 0, 720, 600, 0, Fill.Between(0, 0, 0, 430, light.SkyTop, light.SkyLow));
        if (floodlit) Stars(canvas);
        else Clouds(canvas);
        // The masts come before the stands, because the stands and the roof must cover their feet.
        foreach (int side in Pen.Sides) using (Side(canvas, side)) Mast(canvas, light.Stand.Lighter(.25f));
        Stands(canvas, light);
        Grass(canvas, light, pitch);
        Boards(canvas, floodlit);
        // The beams lie over the grass and boards they light up. The lamps follow in a loop of
        // their own, so that neither tower's beam veils them.
        foreach (int side in Pen.Sides) if (floodlit) using (Side(canvas, side)) Beam(canvas);
        foreach (int side in Pen.Sides) using (Side(canvas, side)) Lamps(canvas, light.StandDeep, floodlit);
        canvas.Box(0, 0, 720, 1280, 0, Fill.Between(0, 520, 0, 1280, Hue.Night.Faint(0), Hue.Of(0x0C1540).Faint(floodlit ? .82f : .62f)));
        canvas.Restore();
    }

    static void Stars(SKCanvas canvas)
    {
        // Each star takes its x, y and brightness from the sequence in that order, so one more
        // call in between would move all the stars after it.
        var random = new Random(5);
        for (int i = 0; i < 70; i++) canvas.Disc(random.Next(720), random.Next(300), 1.1f, Hue.White.Faint(.15f + .35f * random.NextSingle()));
    }

    static void Clouds(SKCanvas canvas)
    {
        foreach (var (x, y, size) in new[] { (150f, 190f, 1f), (520f, 120f, 1.3f), (640f, 290f, .8f), (60f, 320f, .7f) })
        {
            using (canvas.At(x, y, size))
            {
                canvas.SoftOval(0, 0, 84, 15, Hue.White.Faint(.4f), 9);
                canvas.SoftOval(-18, -13, 38, 18, Hue.White.Faint(.4f), 9);
                canvas.SoftOval(26, -9, 30, 14, Hue.White.Faint(.35f), 9);
            }
        }
    }

    static void Stands(SKCanvas canvas, Light light)
    {
        const string Bowl = "M0 330 C180 392 540 392 720 330 L720 640 L0 640 Z";
        canvas.Shape(Bowl, Fill.Between(0, 340, 0, 600, light.StandDeep, light.Stand));
        // The clip is needed because the crowd, the gap and the aisles all run past the edges of
        // the bowl.
        using (canvas.Inside(Bowl))
        {
            Crowd(canvas, light);
            // the gap between the two tiers
            canvas.Shape("M-10 452 C180 496 540 496 730 452", light.StandDeep.Darker(.35f), 15);
            canvas.Shape("M-10 443 C180 487 540 487 730 443", light.Roof.Faint(.55f), 3);
            // Nine aisles fan out from the middle. The fifth is upright at 360, while the first
            // runs from 44 at the top to -24 at the bottom.
            for (int i = 1; i < 10; i++)
            {
                float top = 360 + (i - 5) * 79, low = 360 + (i - 5) * 96;
                canvas.Line(top, 340, low, 640, light.StandDeep.Faint(.7f), 4);
            }
        }
        // roof
        canvas.Soft("M0 340 C180 402 540 402 720 340 L720 366 C540 424 180 424 0 366 Z", Hue.Night.Faint(.5f), 10, 10);
        canvas.Shape("M0 296 C180 366 540 366 720 296 L720 344 C540 406 180 406 0 344 Z", Fill.Between(0, 300, 0, 400, light.Roof, light.Roof.Mix(light.Stand, .55f)));
        canvas.Shape("M0 344 C180 406 540 406 720 344", light.Roof.Lighter(.4f).Faint(.8f), 2.5f);
    }

    static void Crowd(SKCanvas canvas, Light light)
    {
        var random = new Random(3);
        // The last blue is listed twice, so it is drawn for two people in seven.
        SKColor[] shirts = [Hue.Of(0xFFFFFF), Hue.Of(0x7FA8FF), Hue.Of(0xFFD27A), Hue.Of(0xFF8FA3), Hue.Lime, Hue.Of(0x4F74E0), Hue.Of(0x4F74E0)];
        for (int row = 0; row < 26; row++)
        {
            for (int seat = 0; seat < 92; seat++)
            {
                float x = seat * 8 - 4 + row % 2 * 4 + random.NextSingle() * 2;
                // Rows hang lowest in the middle and flatten towards the front, following the
                // curve of the stand. At x = 360 the sag is 44 in row 0 but 16.5 in row 25, and
                // near the sides it falls to about 0.
                float sag = 44 * (1 - MathF.Pow((x - 360) / 360, 2)) * (1 - row / 40f);
                float y = 362 + row * 9.6f + sag + random.NextSingle() * 2;
                canvas.Oval(x, y, 2.9f, 3.3f, light.Stand.Mix(shirts[random.Next(shirts.Length)], light.Crowd));
            }
        }
    }

    static void Grass(SKCanvas canvas, Light light, bool pitch)
    {
        const string Field = "M0 612 C180 576 540 576 720 612 L720 1280 L0 1280 Z";
        canvas.Shape(Field, Fill.Between(0, 580, 0, 1280, light.GrassFar, light.GrassFar.Mix(light.GrassNear, .6f), light.GrassNear));
        using (canvas.Inside(Field))
        {
            // Steps of two leave a bare stripe as wide as each painted one. A stripe widens from
            // 30 at the far end to 150 at the near end, and its edges, if extended, would all meet
            // at (360, 390). The ends at 570 and 1290 lie outside the field, so the clip trims
            // them to its curve.
            for (int i = -9; i < 10; i += 2)
            {
                using var stripe = Pen.Polygon(new(360 + i * 30, 570), new(390 + i * 30, 570), new(510 + i * 150, 1290), new(360 + i * 150, 1290));
                canvas.Shape(stripe, Hue.White.Faint(.055f));
            }
            canvas.Shape("M-20 668 C180 622 540 622 740 668", Hue.White.Faint(.75f), 4);
            if (pitch) Pitch(canvas);
        }
    }

    static void Pitch(SKCanvas canvas)
    {
        const string Strip = "M318 690 L402 690 L470 950 L250 950 Z";
        canvas.Soft(Strip, Hue.Of(0xF0D9A0).Faint(.2f), 8);
        canvas.Shape(Strip, Fill.Between(0, 690, 0, 950, Hue.Of(0xEBD3A0).Faint(.75f), Hue.Of(0xD9BC82).Faint(.6f)));
        canvas.Shape("M306 716 L414 716", Hue.White.Faint(.8f), 2.5f);
        canvas.Shape("M254 906 L466 906", Hue.White.Faint(.8f), 4);
        // The far stumps stand beyond their crease and the near ones in front of theirs, with the
        // size growing from 26 to 58 for depth.
        Equipment.Stumps(canvas, 360, 708, 26);
        Equipment.Stumps(canvas, 360, 928, 58);
    }

    static void Boards(SKCanvas canvas, bool floodlit)
    {
        const string Edge = "M-10 606 C180 568 540 568 730 606";
        // The wider dark line shows 3.5 units on either side of the blue band. The band also hides
        // the seam between stands and grass, so Edge has to follow the upper curve of the field.
        canvas.Shape(Edge, Hue.Night.Faint(.4f), 26);
        canvas.Shape(Edge, Hue.Of(floodlit ? 0x2D56E8u : 0x2348C4u), 19);
        using var dash = SKPathEffect.CreateDash([54, 88], 0);
        using var paint = new SKPaint { IsAntialias = true, IsStroke = true, StrokeWidth = 7, Color = Hue.Lime.Faint(.85f), PathEffect = dash };
        canvas.DrawPath(Drawing.Path(Edge), paint);
    }

    /// <summary>The left half as it is, or mirrored to the right.</summary>
    static Pen.Held Side(SKCanvas canvas, int side)
    {
        // This save stays open for the returned value to end, so callers must hold it in a using.
        // Mirroring about 360 turns x into 720 - x: a mast's foot at 62 appears at 658.
        canvas.Save();
        if (side > 0) canvas.Concat(SKMatrix.CreateScale(-1, 1, 360, 0));
        return new(canvas);
    }

    /// <summary>The light that falls from the left tower.</summary>
    static void Beam(SKCanvas canvas)
    {
        canvas.Soft("M60 150 L110 130 L640 760 L330 900 Z", Hue.Of(0xBFD8FF).Faint(.09f), 30);
        canvas.Soft("M66 150 L100 140 L420 800 L240 860 Z", Hue.Of(0xDDEBFF).Faint(.07f), 22);
        canvas.Disc(82, 140, 250, Fill.Round(82, 140, 250, Hue.Of(0xCFE2FF).Faint(.6f), Hue.Of(0x6E9BFF).Faint(.2f), Hue.Of(0x3E6BFF).Faint(0)));
    }

    /// <summary>The left floodlight tower; its foot is behind the roof.</summary>
    static void Mast(SKCanvas canvas, SKColor steel)
    {
        canvas.Line(70, 190, 62, 380, steel, 7);
        canvas.Line(94, 190, 102, 380, steel, 7);
        for (int i = 0; i < 4; i++) canvas.Line(69 - i * 2, 210 + i * 32, 95 + i * 2, 238 + i * 32, steel, 2.5f);
    }

    static void Lamps(SKCanvas canvas, SKColor frame, bool on)
    {
        using var _ = canvas.At(82, 142, turn: 6);
        canvas.Box(-52, -48, 104, 96, 8, frame);
        for (int lamp = 0; lamp < 20; lamp++)
        {
            // Whole-number division gives four rows of five, centred on the frame: lamp 0 is at
            // (-39, -33) and lamp 19 at (39, 33).
            float x = (lamp % 5 - 2) * 19.5f, y = (lamp / 5 - 1.5f) * 22;
            if (on) canvas.SoftOval(x, y, 10, 10, Hue.Of(0xBFD8FF).Faint(.8f), 5);
            canvas.Disc(x, y, 7.6f, on ? Hue.White : Hue.Of(0xD5E4FF));
        }
    }
}
