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
    float position;

    /// <param name="text">The rate as text. If it isn't a number, the needle stays at the left end.</param>
    public void Show(string text)
    {
        this.text = text == "" ? "-" : text;
        float to = float.TryParse(text, CultureInfo.InvariantCulture, out float value)
            ? Math.Clamp((value - poor) / (great - poor), 0, 1)
            : 0;
        this.Animate(
            "Hand",
            position,
            to,
            .9f,
            now =>
            {
                position = now;
                Invalidate();
            },
            Ease.Back
        );
    }

    protected override SKSize Measure(float available) => new(available, 184);

    protected override void Draw(SKCanvas canvas)
    {
        float radius = Math.Min(W / 2 - 4, H * .5f);
        float x = W / 2;
        float y = radius + 4;
        float step = Sweep / colors.Length;
        for (int i = 0; i < colors.Length; i++)
        {
            bool lit = position * colors.Length >= i;
            using var arc = new SKPaint
            {
                IsAntialias = true,
                IsStroke = true,
                StrokeWidth = ArcWidth,
                Color = lit ? colors[i] : colors[i].Darker(.55f).Opacity(.8f),
            };
            canvas.DrawArc(
                Drawing.SquareAround(x, y, radius - ArcWidth / 2),
                270 - Sweep / 2 + i * step + 1.5f,
                step - 3,
                false,
                arc
            );
        }
        using (canvas.Transform(x, y, turn: (position - .5f) * Sweep))
        {
            canvas.Shape($"M-6 0 L-2 {-(radius - 30):0} H2 L6 0 Z", SKColors.White);
            canvas.Disc(0, 0, 10, SKColors.White);
            canvas.Disc(0, 0, 5, Palette.PanelLow);
        }
        var (shown, style) = Texts.Fit(text, TextStyles.Figure, W - 12);
        canvas.Text(shown, x, y + 40, style, .5f);
        canvas.Text(name, x, H - 10, TextStyles.Label, .5f);
    }
}
