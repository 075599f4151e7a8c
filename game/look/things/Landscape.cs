namespace Vantrel.Look;

/// <summary>How a country is drawn: its sky, its ground, and the landmark that it is known for.</summary>
/// <param name="HillColor">The colour of the hills on the horizon.</param>
/// <param name="DrawLandmark">Draws the landmark at the origin, about 240 units wide and 150 high.</param>
/// <param name="DrawPlant">Draws a typical plant at the origin, about 50 units high.</param>
public sealed record Landscape(
    SKColor SkyTop,
    SKColor SkyLow,
    SKColor HillColor,
    SKColor Ground,
    SKColor GroundDeep,
    Action<SKCanvas> DrawLandmark,
    Action<SKCanvas> DrawPlant
)
{
    static readonly Dictionary<string, Landscape> all = new(StringComparer.OrdinalIgnoreCase)
    {
        ["India"] = new(
            SkyTop: Rgb.Of(0xE8623A),
            SkyLow: Rgb.Of(0xFFD98A),
            HillColor: Rgb.Of(0xC98A6A),
            Ground: Rgb.Of(0xB9C84E),
            GroundDeep: Rgb.Of(0x5E8F35),
            Landmarks.DrawIndia,
            Landmarks.DrawTree
        ),
        ["Sri Lanka"] = new(
            SkyTop: Rgb.Of(0x1F9BB8),
            SkyLow: Rgb.Of(0xC8F2D2),
            HillColor: Rgb.Of(0x4C9C7A),
            Ground: Rgb.Of(0x6CC25A),
            GroundDeep: Rgb.Of(0x2C7F45),
            Landmarks.DrawSriLanka,
            Landmarks.DrawPalm
        ),
        ["Bangladesh"] = new(
            SkyTop: Rgb.Of(0x2B8F7E),
            SkyLow: Rgb.Of(0xFFE7A0),
            HillColor: Rgb.Of(0x5FA87A),
            Ground: Rgb.Of(0x58B764),
            GroundDeep: Rgb.Of(0x1F7A4C),
            Landmarks.DrawBangladesh,
            Landmarks.DrawPalm
        ),
        ["Pakistan"] = new(
            SkyTop: Rgb.Of(0x3F62C8),
            SkyLow: Rgb.Of(0xD8E6FF),
            HillColor: Rgb.Of(0x8FA3CF),
            Ground: Rgb.Of(0x7DBB62),
            GroundDeep: Rgb.Of(0x3C7F4A),
            Landmarks.DrawPakistan,
            Landmarks.DrawPine
        ),
        ["South Africa"] = new(
            SkyTop: Rgb.Of(0x3A7FD0),
            SkyLow: Rgb.Of(0xFFE0B0),
            HillColor: Rgb.Of(0x7FA08C),
            Ground: Rgb.Of(0x86B85C),
            GroundDeep: Rgb.Of(0x3F7F46),
            Landmarks.DrawSouthAfrica,
            Landmarks.DrawThornTree
        ),
        ["West Indies"] = new(
            SkyTop: Rgb.Of(0x1478D8),
            SkyLow: Rgb.Of(0x9DF0EE),
            HillColor: Rgb.Of(0x3CA58C),
            Ground: Rgb.Of(0x7ACB5C),
            GroundDeep: Rgb.Of(0x2F8F55),
            Landmarks.DrawWestIndies,
            Landmarks.DrawPalm
        ),
        ["England"] = new(
            SkyTop: Rgb.Of(0x5C7FB8),
            SkyLow: Rgb.Of(0xDCE6EE),
            HillColor: Rgb.Of(0x7FA08C),
            Ground: Rgb.Of(0x74B85A),
            GroundDeep: Rgb.Of(0x3A8048),
            Landmarks.DrawEngland,
            Landmarks.DrawTree
        ),
        ["Australia"] = new(
            SkyTop: Rgb.Of(0x2A6FD6),
            SkyLow: Rgb.Of(0xFFD3A4),
            HillColor: Rgb.Of(0x7FA08C),
            Ground: Rgb.Of(0x8FBE5E),
            GroundDeep: Rgb.Of(0x4A8A48),
            Landmarks.DrawAustralia,
            Landmarks.DrawGumTree
        ),
        ["New Zealand"] = new(
            SkyTop: Rgb.Of(0x3A7FD0),
            SkyLow: Rgb.Of(0xD9F3FF),
            HillColor: Rgb.Of(0x7C9CC8),
            Ground: Rgb.Of(0x66BE66),
            GroundDeep: Rgb.Of(0x27805A),
            Landmarks.DrawNewZealand,
            Landmarks.DrawPine
        ),
        ["Nepal"] = new(
            SkyTop: Rgb.Of(0x4656B8),
            SkyLow: Rgb.Of(0xF3D6F0),
            HillColor: Rgb.Of(0x8E8FCB),
            Ground: Rgb.Of(0x86B866),
            GroundDeep: Rgb.Of(0x497F52),
            Landmarks.DrawNepal,
            Landmarks.DrawPine
        ),
    };

    static readonly Landscape unknown = new(
        SkyTop: Rgb.Of(0x3B5FB8),
        SkyLow: Rgb.Of(0xCFE3FF),
        HillColor: Rgb.Of(0x6F8FC0),
        Ground: Rgb.Of(0x77B85E),
        GroundDeep: Rgb.Of(0x3A7F4C),
        Landmarks.DrawHills,
        Landmarks.DrawPine
    );

    public static IReadOnlyCollection<string> Countries => all.Keys;

    /// <summary>The landscape of the country with this name, or green hills if the country is unknown.</summary>
    public static Landscape Of(string country) => all.GetValueOrDefault(country, unknown);

    /// <summary>
    /// Draws a view of the country: sky, hills, the landmark on the horizon, and the ground down to the lower edge.
    /// </summary>
    /// <param name="horizon">The distance of the horizon from the top of the area.</param>
    /// <param name="size">The scale of the landmark.</param>
    public void DrawView(SKCanvas canvas, SKRect area, float horizon, float size = 1.6f)
    {
        const float DrawnWidth = 720;
        float middleX = area.MidX;
        float horizonY = area.Top + horizon;
        var ground = area with { Top = horizonY };
        var soil = Fill.Vertical(Ground.Lighten(.12f), Ground, GroundDeep, GroundDeep.Darken(.35f));
        canvas.Save();
        canvas.ClipRect(area);
        canvas.DrawBox(area, Fill.Linear(0, area.Top, 0, horizonY, SkyTop, SkyLow));
        DrawSun(canvas, middleX + area.Width * .26f, horizonY - 84 * size, size);
        DrawClouds(canvas, middleX, horizonY - 118 * size, size);
        using (canvas.Transform(middleX, horizonY, scale: area.Width / DrawnWidth))
            DrawDistantHills(canvas);
        canvas.DrawBox(ground, soil);
        using (canvas.Transform(middleX, horizonY + 3, size))
            DrawLandmark(canvas);
        canvas.Restore();
    }

    void DrawSun(SKCanvas canvas, float x, float y, float size)
    {
        var glow = Fill.Radial(SKColors.White.WithOpacity(.75f), SkyLow.WithOpacity(.35f), SkyLow.WithOpacity(0));
        canvas.DrawDisc(x, y, 190 * size, glow);
        canvas.DrawDisc(x, y, 30 * size, SkyLow.Lighten(.75f));
    }

    static void DrawClouds(SKCanvas canvas, float x, float y, float size)
    {
        (float X, float Y, float Size)[] clouds = [(-200, 6, 1.1f), (60, -34, .8f), (230, 26, .7f)];
        foreach (var cloud in clouds)
            using (canvas.Transform(x + cloud.X * size * .8f, y + cloud.Y * size, size * cloud.Size * .6f))
                DrawCloud(canvas);
    }

    /// <summary>Draws a cloud with a wide base and two tops.</summary>
    static void DrawCloud(SKCanvas canvas)
    {
        const float Blur = 7;
        canvas.DrawBlurredOval(0, 0, 84, 14, SKColors.White.WithOpacity(.5f), Blur);
        canvas.DrawBlurredOval(-20, -13, 36, 17, SKColors.White.WithOpacity(.5f), Blur);
        canvas.DrawBlurredOval(24, -9, 30, 13, SKColors.White.WithOpacity(.45f), Blur);
    }

    /// <summary>Draws two rows of hills. The farther row is paler.</summary>
    void DrawDistantHills(SKCanvas canvas)
    {
        const string FarHills =
            "M-380 4 C-320 -58 -260 -44 -200 -66 C-130 -92 -90 -30 -20 -34 C60 -38 110 -78 190 -62 C260 -48 310 -70 380 -40 V40 H-380 Z";
        const string NearHills =
            "M-380 10 C-300 -30 -230 -10 -160 -26 C-60 -44 40 -6 130 -24 C220 -40 300 -12 380 -22 V40 H-380 Z";
        canvas.DrawShape(FarHills, HillColor.Mix(SkyLow, .45f));
        canvas.DrawShape(NearHills, HillColor.Mix(SkyLow, .15f));
    }

    /// <summary>
    /// Draws the country as an island on a map, 380 units wide, with its landmark behind a cricket ground.
    /// </summary>
    public void DrawIsland(SKCanvas canvas, float x, float y, float scale = 1)
    {
        const string Shore =
            "M-186 6 C-190 -34 -130 -62 -60 -64 C10 -74 120 -66 164 -36 C204 -8 190 40 132 58 C60 80 -60 84 -120 62 C-164 50 -184 34 -186 6 Z";
        const string Grass =
            "M-172 0 C-174 -34 -120 -56 -58 -58 C10 -66 110 -58 150 -32 C186 -6 172 30 122 46 C58 64 -54 68 -110 50 C-152 38 -170 24 -172 0 Z";
        using var _ = canvas.Transform(x, y, scale);
        // shallow water and surf around the beach
        using (canvas.Transform(0, 8, scale: 1.14f))
            canvas.DrawBlurredShape(Shore, Rgb.Of(0x9DF0FF).WithOpacity(.4f), blur: 10);
        using (canvas.Transform(0, 8, scale: 1.05f))
            canvas.DrawShape(Shore, Rgb.Of(0xE9FFFB).WithOpacity(.85f));
        using (canvas.Transform(0, 10))
            canvas.DrawShape(Shore, Fill.Vertical(Rgb.Of(0xF5DFA8), Rgb.Of(0xC79A5E)));
        // the grass, with a dark edge below it
        using (canvas.Transform(0, 7))
            canvas.DrawShape(Grass, GroundDeep.Darken(.35f));
        canvas.DrawShape(Grass, Fill.Vertical(Ground.Lighten(.2f), Ground, GroundDeep.Mix(Ground, .45f)));
        using (canvas.Transform(-4, -26, scale: 1.06f))
            DrawLandmark(canvas);
        DrawCricketGround(canvas, 6, 20);
    }

    /// <summary>Draws a small cricket ground seen from the side, with blue stands around the grass.</summary>
    static void DrawCricketGround(SKCanvas canvas, float x, float y)
    {
        const string Pitch = "M-5 -9 H5 L8 8 H-8 Z";
        using var _ = canvas.Transform(x, y);
        canvas.DrawOval(0, 3, 78, 27, Palette.Night.WithOpacity(.28f));
        canvas.DrawOval(0, 0, 76, 25, Fill.Vertical(Palette.Blue.Lighten(.1f), Palette.Blue.Darken(.35f)));
        canvas.DrawOval(0, -1, 70, 21, SKColors.White);
        canvas.DrawOval(0, -1, 67.5f, 19.6f, Fill.Vertical(Rgb.Of(0x7FDB6E), Rgb.Of(0x37A04C)));
        canvas.DrawShape(Pitch, Rgb.Of(0xF3DCA6));
    }
}
