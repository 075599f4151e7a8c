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

    static readonly SKColor dark = new(0xFF3B9A4C);
    static readonly SKColor light = new(0xFF4AAE58);
    static readonly SKColor shade = new(0xFF0B4A3A);

    public OverStripes() => IsCached = true;

    /// <summary>The width of the stand on the right, beyond the boundary rope.</summary>
    public float StandWidth { get; init; }

    /// <summary>Returns the over, from 1, whose stripe lies at <paramref name="y"/>.</summary>
    public static int OverAt(float y, float height) => Math.Clamp((int)(y / height * Overs) + 1, 1, Overs);

    /// <summary>
    /// Draws the stripes alone, from top to bottom, or from left to right if <paramref name="across"/> is true.
    /// </summary>
    public static void DrawStripes(SKCanvas canvas, SKRect r, bool across = false)
    {
        float stripe = (across ? r.Width : r.Height) / Overs;
        canvas.Box(r, 0, light);
        for (int over = 1; over < Overs; over += 2)
            canvas.Box(
                across
                    ? SKRect.Create(r.Left + over * stripe, r.Top, stripe, r.Height)
                    : SKRect.Create(r.Left, r.Top + over * stripe, r.Width, stripe),
                0,
                dark
            );
    }

    protected override void Draw(SKCanvas canvas)
    {
        float stripe = H / Overs;
        float rope = W - StandWidth;
        DrawStripes(canvas, Box);
        canvas.Box(Box, 0, Fill.Diagonal(new SKColor(0x22FFFFAA), new SKColor(0x00FFFFAA), shade.Opacity(.4f)));
        for (int over = OversPerPhase; over < Overs; over += OversPerPhase)
            canvas.Box(
                SKRect.Create(RulerWidth, over * stripe - 1.5f, rope - RulerWidth, 3),
                0,
                SKColors.White.Opacity(.5f)
            );
        if (StandWidth > 0)
            DrawStand(canvas, rope);
        canvas.Box(new SKRect(0, 0, RulerWidth, H), 0, Palette.Night.Opacity(.55f));
    }

    void DrawStand(SKCanvas canvas, float rope)
    {
        canvas.Box(new SKRect(rope, 0, W, H), 0, Fill.Horizontal(Palette.PanelTop.Darker(.2f), Palette.Night));
        foreach (var seat in Spectator.In(new SKRect(rope + 13, 0, W, H)))
            seat.Draw(canvas);
        canvas.Box(new SKRect(rope + 2, 0, rope + 10, H), 0, Fill.Horizontal(Palette.Blue, Palette.Blue.Darker(.45f)));
        canvas.Box(new SKRect(rope - 5, 0, rope + 1, H), 0, SKColors.White);
        for (float y = 0; y < H; y += 60)
            canvas.Box(SKRect.Create(rope - 5, y, 6, 22), 0, Palette.Gold);
    }
}
