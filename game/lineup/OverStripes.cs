namespace Vantrel.Game;

/// <summary>
/// Draws an innings as a patch of mown grass, with twenty stripes from top to bottom: one for each over.
/// </summary>
public sealed class OverStripes : Node
{
    public const int Overs = LineupRules.Overs;
    public const int OversPerPhase = 4;

    /// <summary>The width of the strip with the over numbers on the left.</summary>
    public const float RulerWidth = 48;

    /// <summary>A red so dark that managers who can't tell red from green see the ball on grass.</summary>
    public static readonly Fill SeamBall = Fill.Vertical(Palette.RedDeep, Palette.RedDeep.Darken(.5f));
    public static readonly Fill SpinBall = Fill.Vertical(SKColors.White, Palette.Muted);

    static readonly SKColor dark = new(0xFF2E7F3E);
    static readonly SKColor light = new(0xFF378F47);
    static readonly SKColor shade = new(0xFF0B4A3A);

    public OverStripes() => IsCached = true;

    /// <summary>The width of the stand on the right, beyond the boundary rope.</summary>
    public float StandWidth { get; init; }

    /// <summary>Returns the over, from 1, whose stripe lies at <paramref name="y"/>.</summary>
    public static int OverAt(float y, float height) => Math.Clamp((int)(y / height * Overs) + 1, 1, Overs);

    /// <summary>
    /// Draws the stripes alone, from top to bottom, or from left to right if <paramref name="across"/> is true.
    /// </summary>
    public static void DrawStripes(SKCanvas canvas, SKRect area, bool across = false)
    {
        canvas.DrawBox(area, 0, light);
        float size = (across ? area.Width : area.Height) / Overs;
        for (int over = 1; over < Overs; over += 2)
        {
            var stripe = across
                ? SKRect.Create(area.Left + over * size, area.Top, size, area.Height)
                : SKRect.Create(area.Left, area.Top + over * size, area.Width, size);
            canvas.DrawBox(stripe, 0, dark);
        }
    }

    protected override void Draw(SKCanvas canvas)
    {
        float ropeX = W - StandWidth;
        DrawStripes(canvas, Bounds);
        var sunlight = Fill.Diagonal(new SKColor(0x22FFFFAA), new SKColor(0x00FFFFAA), shade.WithOpacity(.4f));
        canvas.DrawBox(Bounds, 0, sunlight);
        DrawPhaseLines(canvas, RulerWidth, ropeX);
        if (StandWidth > 0)
            DrawStand(canvas, ropeX);
        canvas.DrawBox(new SKRect(0, 0, RulerWidth, H), 0, Palette.Night.WithOpacity(.55f));
    }

    void DrawPhaseLines(SKCanvas canvas, float left, float right)
    {
        float stripeHeight = H / Overs;
        for (int over = OversPerPhase; over < Overs; over += OversPerPhase)
        {
            var line = SKRect.Create(left, over * stripeHeight - 1.5f, right - left, 3);
            canvas.DrawBox(line, 0, SKColors.White.WithOpacity(.5f));
        }
    }

    /// <summary>
    /// Draws what lies beyond the boundary, from left to right: a white rope with golden marks, a blue fence, and the
    /// spectators.
    /// </summary>
    void DrawStand(SKCanvas canvas, float ropeX)
    {
        const float RopeWidth = 6;
        const float MarkDistance = 60;
        const float MarkLength = 22;
        canvas.DrawBox(new SKRect(ropeX, 0, W, H), 0, Fill.Horizontal(Palette.PanelTop.Darken(.2f), Palette.Night));
        foreach (var spectator in Spectator.In(new SKRect(ropeX + 13, 0, W, H)))
            spectator.Draw(canvas);

        var fence = new SKRect(ropeX + 2, 0, ropeX + 10, H);
        canvas.DrawBox(fence, 0, Fill.Horizontal(Palette.Blue, Palette.Blue.Darken(.45f)));

        var rope = SKRect.Create(ropeX - 5, 0, RopeWidth, H);
        canvas.DrawBox(rope, 0, SKColors.White);
        for (float y = 0; y < H; y += MarkDistance)
            canvas.DrawBox(SKRect.Create(rope.Left, y, RopeWidth, MarkLength), 0, Palette.Gold);
    }
}
