namespace Vantrel.Look;

/// <summary>Pieces for showers of joy: paper, streamers and stars. A piece's number gives its form and colour.</summary>
public static class Confetti
{
    static readonly SKColor[] colors = [Hue.Lime, Hue.Gold, Hue.Of(0x45D6FF), Hue.Red, Hue.White, Hue.Of(0x9B6BFF), Hue.Of(0xFF9838)];
    static readonly string[] forms =
    [
        "M-.35 -.5 H.35 V.5 H-.35 Z",
        "M-.5 -.16 H.5 V.16 H-.5 Z",
        "M0 -.42 A.42 .42 0 1 1 0 .42 A.42 .42 0 1 1 0 -.42 Z",
        "M-.16 -.9 C.3 -.6 .3 -.4 0 -.16 C-.3 .08 -.3 .3 .1 .7 L-.1 .9 C-.6 .4 -.6 0 -.24 -.3 C0 -.5 0 -.6 -.3 -.76 Z",
    ];

    /// <param name="turn">How often the piece has turned about itself while it falls.</param>
    public static void Draw(SKCanvas canvas, float x, float y, float size, int number, float turn)
    {
        var color = colors[(int)((uint)number % colors.Length)];
        using var _ = canvas.At(x, y, size, turn * 140 + number * 57);
        if (number % 5 == 4)
        {
            canvas.Star(0, 0, .6f, color);
            return;
        }
        // paper shows its darker side, and turns through its edge
        float width = MathF.Cos(turn * MathF.Tau);
        canvas.Scale(1, Math.Max(.12f, Math.Abs(width)));
        canvas.Shape(forms[(int)((uint)number % forms.Length)], width < 0 ? color.Darker(.25f) : color);
    }
}
