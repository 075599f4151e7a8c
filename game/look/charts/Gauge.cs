using System.Globalization;

namespace Vantrel.Look;

/// <summary>Shows a rate on a dial whose needle swings from poor to great.</summary>
/// <param name="poor">The value at the left end. It can be greater than <paramref name="great"/>, for rates where lower
/// is better.</param>
public sealed class Gauge(string name, float poor, float great) : Node
{
    const float Sweep = 220;
    const float ArcWidth = 16;

    static readonly SKColor[] colors = [Palette.Red, Palette.Orange, Palette.Gold, Palette.Green, Palette.Lime];

    string text = "-";

    /// <summary>From 0 (poor) to 1 (great).</summary>
    float needlePosition;

    /// <summary>Swings the needle to a new rate.</summary>
    /// <param name="text">The rate as text. If it isn't a number, the needle stays at the left end.</param>
    public void Show(string text)
    {
        this.text = text == "" ? "-" : text;
        float newPosition = 0;
        if (float.TryParse(text, CultureInfo.InvariantCulture, out float rate))
            newPosition = Math.Clamp((rate - poor) / (great - poor), 0, 1);
        this.Animate("Hand", needlePosition, newPosition, .9f, SetNeedlePosition, Ease.Back);
    }

    void SetNeedlePosition(float position)
    {
        needlePosition = position;
        Invalidate();
    }

    protected override SKSize Measure(float available) => new(available, 184);

    /// <summary>Draws the dial with its needle, the rate in the middle, and the name at the foot.</summary>
    protected override void Draw(SKCanvas canvas)
    {
        const float Margin = 4;
        float radius = Math.Min(W / 2 - Margin, H * .5f);
        float x = W / 2;
        float y = radius + Margin;
        DrawDial(canvas, x, y, radius);
        DrawNeedle(canvas, x, y, length: radius - 30);
        var (shown, style) = Texts.Fit(text, TextStyles.Figure, W - 12);
        canvas.DrawText(shown, x, y + 40, style, align: .5f);
        canvas.DrawText(name, x, H - 10, TextStyles.Label, align: .5f);
    }

    /// <summary>Draws the coloured parts of the dial. Those that the needle hasn't reached are dark.</summary>
    void DrawDial(SKCanvas canvas, float x, float y, float radius)
    {
        const float GapDegrees = 3;
        var circle = Drawing.SquareAround(x, y, radius - ArcWidth / 2);
        float sweep = Sweep / colors.Length;
        for (int i = 0; i < colors.Length; i++)
        {
            bool isLit = needlePosition * colors.Length >= i;
            using var paint = new SKPaint
            {
                IsAntialias = true,
                IsStroke = true,
                StrokeWidth = ArcWidth,
                Color = isLit ? colors[i] : colors[i].Darken(.55f).WithOpacity(.8f),
            };
            float start = 270 - Sweep / 2 + i * sweep;
            canvas.DrawArc(circle, start + GapDegrees / 2, sweep - GapDegrees, false, paint);
        }
    }

    void DrawNeedle(SKCanvas canvas, float x, float y, float length)
    {
        using var _ = canvas.Transform(x, y, turn: (needlePosition - .5f) * Sweep);
        canvas.DrawShape($"M-6 0 L-2 {-length:0} H2 L6 0 Z", SKColors.White);
        canvas.DrawDisc(0, 0, 10, SKColors.White);
        canvas.DrawDisc(0, 0, 5, Palette.PanelLow);
    }
}
