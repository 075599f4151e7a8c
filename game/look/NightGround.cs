namespace Vantrel.Look;

/// <summary>The ground by night, with the light that a great moment throws on it.</summary>
public sealed class NightGround : Node
{
    const int Rays = 16;

    public NightGround() => (Kept, Solid) = (true, true);

    /// <summary>The light and its rays; without one, the ground lies in the dark.</summary>
    public (SKColor Bright, SKColor Deep)? Light { get; set { field = value; Invalidate(); } }

    /// <summary>How far down the light stands.</summary>
    public float LightAt { get; set { if (field != value) { field = value; Invalidate(); } } } = 330;

    protected override void Draw(SKCanvas canvas)
    {
        canvas.ClipRect(Box);
        Stadium.Draw(canvas, Box.Moved(0, -150), floodlit: true);
        canvas.Box(new SKRect(0, 420, W, H), 0, Fill.Down(Palette.Ground.Faint(0), Palette.Ground, Palette.Night));
        if (Light is not { } light)
        {
            canvas.Box(Box, 0, Palette.Night.Faint(.5f));
            return;
        }
        for (int i = 0; i < Rays; i++)
            using (canvas.At(W / 2, LightAt, turn: i * 360f / Rays)) canvas.Shape("M0,0 L-60,-700 L60,-700 Z", Fill.Down(light.Deep.Faint(0), light.Deep.Faint(.2f)));
        canvas.Disc(W / 2, LightAt, 300, Fill.Glow(light.Bright.Faint(.6f), light.Deep.Faint(.2f), light.Deep.Faint(0)));
    }
}
