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
    static readonly CachedDrawing nearPart = new(new(0, 0, UsualWidth, PictureHeight), DrawPicture) { IsOpaque = true };
    static readonly CachedDrawing farPart = new(new(UsualWidth - 1, 0, PictureWidth, PictureHeight), DrawPicture)
    {
        IsOpaque = true,
    };

    /// <summary>
    /// Draws the stands so that they are as high as the area. They start at its edge next to the page.
    /// </summary>
    /// <param name="mirrored">Whether the stands are to the left of the page.</param>
    public static void Draw(SKCanvas canvas, SKRect area, bool mirrored)
    {
        float scale = area.Height / PictureHeight;
        using var _ = canvas.Transform(mirrored ? area.Right : area.Left, area.Top, scale);
        using var __ = canvas.Mirror(mirrored);
        // fill the area beyond the end of the stands
        if (area.Width > PictureWidth * scale)
            canvas.DrawBox(PictureWidth - 1, 0, area.Width / scale - PictureWidth + 1, PictureHeight, deep);
        if (area.Width > UsualWidth * scale)
            farPart.Draw(canvas);
        nearPart.Draw(canvas);
    }

    static void DrawPicture(SKCanvas canvas)
    {
        DrawSky(canvas);
        DrawSeats(canvas);
        DrawRoof(canvas);
        DrawLamps(canvas);
        DrawGrass(canvas);
        DrawBoards(canvas);
        // the floodlight tower is in the page's picture, but its glow reaches these stands
        Arena.DrawTowerGlow(canvas, -82);
        DrawShade(canvas);
    }

    static void DrawSky(SKCanvas canvas)
    {
        canvas.DrawBox(0, 0, PictureWidth, PictureHeight, Fill.Linear(0, 0, 0, 430, sky, dusk));
        NightSky.DrawStars(canvas, new(700, 240), count: 60, seed: 8);
    }

    /// <summary>Draws the seats, which rise away from the page, with people, a walkway and stairs.</summary>
    static void DrawSeats(SKCanvas canvas)
    {
        const string Seats =
            "M-10 340 C120 296 430 200 800 30 L1500 -290 L1500 1280 L800 930 C440 756 140 636 -10 608 Z";
        canvas.DrawShape(Seats, Fill.Linear(0, 340, 0, 600, deep, stand));
        using (canvas.ClipTo(Seats))
        {
            DrawCrowd(canvas);
            DrawWalkway(canvas);
            DrawStairs(canvas);
        }
    }

    /// <summary>Draws the roof over the last rows, its shadow, and a bright line along its lower edge.</summary>
    static void DrawRoof(SKCanvas canvas)
    {
        const string Roof =
            "M-10 300 C110 254 420 120 800 -60 L1500 -400 L1500 -280 L800 40 C430 206 120 300 -10 348 Z";
        const string LowerEdge = "M-10 348 C120 300 430 206 800 40 L1500 -280";
        canvas.DrawBlurredShape(Roof, Palette.Night.WithOpacity(.6f), blur: 12, down: 14);
        // the gradient is perpendicular to the edge of the roof that faces the page
        canvas.DrawShape(Roof, Fill.Linear(0, 296, 29, 377, steel, steel.Mix(stand, .55f)));
        canvas.DrawShape(LowerEdge, steel.Lighten(.4f).WithOpacity(.8f), stroke: 2.5f);
    }

    /// <summary>Draws the grass between the boards and the lower edge, with its stripes and the boundary.</summary>
    static void DrawGrass(SKCanvas canvas)
    {
        const string Grass = "M-10 608 C140 636 440 756 800 930 L1500 1280 L-10 1280 Z";
        const string Boundary = "M-10 661.5 C140 694 440 828 800 1024 L1500 1410";
        canvas.DrawShape(
            Grass,
            Fill.Linear(0, 585, 0, PictureHeight, grassFar, grassFar.Mix(grassNear, .6f), grassNear)
        );
        using (canvas.ClipTo(Grass))
            Arena.DrawStripes(canvas, middle: -360);
        canvas.DrawShape(Boundary, SKColors.White.WithOpacity(.7f), stroke: 4.5f);
    }

    /// <summary>Draws the advertising boards between the seats and the grass.</summary>
    static void DrawBoards(SKCanvas canvas)
    {
        const string Boards = "M-10 602 C140 632 440 754 800 928 L1500 1278";
        canvas.DrawShape(Boards, Palette.Night.WithOpacity(.4f), stroke: 30);
        canvas.DrawShape(Boards, Rgb.Of(0x2D56E8), stroke: 20);
        using var paint = Shapes.CreateDashedPaint(Palette.Lime.WithOpacity(.85f), width: 8, dash: 70, gap: 110);
        canvas.DrawPath(Drawing.ParsePath(Boards), paint);
    }

    /// <summary>Darkens the picture towards the lower edge, and away from the page.</summary>
    static void DrawShade(SKCanvas canvas)
    {
        var picture = new SKRect(0, 0, PictureWidth, PictureHeight);
        var shadeBelow = Rgb.Of(0x0C1540).WithOpacity(.82f);
        canvas.DrawBox(picture, Fill.Linear(0, 520, 0, PictureHeight, Palette.Night.WithOpacity(0), shadeBelow));
        canvas.DrawBox(
            picture,
            Fill.Linear(0, 0, 1100, 0, Palette.Night.WithOpacity(0), Palette.Night.WithOpacity(.75f))
        );
    }

    /// <summary>
    /// Returns a row's y-coordinate at <paramref name="x"/>. <paramref name="part"/> is 0 for the back row, and 1 for
    /// the boards.
    /// </summary>
    static float GetRowY(float x, float part)
    {
        // away from the page, the stands come closer: the back row rises, the boards fall, and both get steeper
        float backRowY = 350 - x * (.36f + x * .00006f);
        float boardsY = 600 + x * (.24f + x * .0002f);
        return backRowY + (boardsY - backRowY) * part;
    }

    /// <summary>How many times larger everything is at <paramref name="x"/> than next to the page.</summary>
    static float GetScale(float x) => (GetRowY(x, 1) - GetRowY(x, 0)) / (GetRowY(0, 1) - GetRowY(0, 0));

    /// <summary>Draws the spectators row by row. They are larger, and farther apart, the nearer they are.</summary>
    static void DrawCrowd(SKCanvas canvas)
    {
        const float PersonSize = 2.4f;
        const float SeatWidth = 8;
        using var people = new Spectators(stand, .36f, seed: 8);
        for (int row = 0; row < Rows; row++)
        {
            float part = (row + .2f) / Rows;
            bool isOnWalkway = part > WalkwayTop - .01f && part < WalkwayLow;
            if (isOnWalkway)
                continue;
            // every second row is shifted by half a seat
            float firstX = row % 2 == 0 ? 0 : SeatWidth / 2;
            for (float x = firstX; x < PictureWidth; x += SeatWidth * GetScale(x))
                people.Draw(canvas, x, GetRowY(x, part), PersonSize * GetScale(x));
        }
    }

    /// <summary>Draws the walkway between the tiers, with a line of light on its wall.</summary>
    static void DrawWalkway(SKCanvas canvas)
    {
        const float PieceWidth = 50;
        for (float left = 0; left < PictureWidth; left += PieceWidth)
        {
            float right = left + PieceWidth + 1;
            DrawBand(canvas, left, right, WalkwayTop, WalkwayLow, deep.Darken(.35f));
            DrawBand(canvas, left, right, WalkwayTop, WalkwayTop + .015f, steel.Lighten(.2f));
        }
    }

    /// <summary>Draws the area between two rows, given as for <see cref="GetRowY"/>.</summary>
    static void DrawBand(SKCanvas canvas, float left, float right, float upperRow, float lowerRow, SKColor color) =>
        canvas.FillPolygon(
            color,
            new(left, GetRowY(left, upperRow)),
            new(right, GetRowY(right, upperRow)),
            new(right, GetRowY(right, lowerRow)),
            new(left, GetRowY(left, lowerRow))
        );

    /// <summary>Draws the stairs between the blocks of seats.</summary>
    static void DrawStairs(SKCanvas canvas)
    {
        const float FirstX = 35;
        const float StairDistance = 79;
        const float Width = 4;
        for (float topX = FirstX; topX < PictureWidth; topX += StairDistance * GetScale(topX))
        {
            // the stairs lead down and away from the page
            float bottomX = topX * 1.2f + 78;
            float topY = GetRowY(topX, 0);
            float bottomY = GetRowY(bottomX, 1);
            canvas.DrawLine(topX, topY, bottomX, bottomY, deep.WithOpacity(.7f), Width * GetScale(topX));
        }
    }

    /// <summary>Draws the lamps under the edge of the roof. They are longer the nearer they are.</summary>
    static void DrawLamps(SKCanvas canvas)
    {
        const float FirstX = 30;
        const float LastX = 800;
        const float LampDistance = 62;
        for (float x = FirstX; x < LastX; x += LampDistance * GetScale(x))
        {
            float scale = GetScale(x);
            float y = GetRowY(x, 0) - 4 * scale;
            float glowRadius = 26 * scale;
            float halfLength = 8 * scale;
            float halfHeight = 2.5f * scale;
            var lamp = new SKRect(x - halfLength, y - halfHeight, x + halfLength, y + halfHeight);
            var glow = Fill.Radial(Rgb.Of(0xDCE9FF).WithOpacity(.5f), Rgb.Of(0x8FB4FF).WithOpacity(0));
            canvas.DrawDisc(x, y, glowRadius, glow);
            canvas.DrawBox(lamp, halfHeight, SKColors.White);
        }
    }
}
