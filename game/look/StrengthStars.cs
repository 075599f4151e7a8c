namespace Vantrel.Look;

/// <summary>
/// Shows a player's strength, from 0 to 50, as a row of ten stars. Once the row is full, better stars replace the old
/// ones one by one.
/// </summary>
public sealed class StrengthStars(float size = 22) : Node
{
    const int StarCount = 10;

    static readonly (Icon Icon, SKColor Color)[] kinds =
    [
        (Icon.Star, Palette.Gold),
        (Icon.Star, Palette.Red),
        (Icon.Star, Palette.Blue.Lighter(.2f)),
        (Icon.Crown, Palette.Gold),
        (Icon.Crown, Palette.Red),
    ];

    /// <summary>The colour of stars that a player only has temporarily.</summary>
    public static readonly SKColor Silver = new(0xFFDDE6FA);

    public float Value
    {
        get;
        set
        {
            if (field != value)
            {
                field = value;
                Invalidate();
            }
        }
    }

    /// <summary>
    /// Returns which kind of star to show, from 0 to 4, and how many. A value of 10 gives a full row of kind 0, not an
    /// empty row of kind 1.
    /// </summary>
    public static (int Kind, float Lit) CountStars(float value)
    {
        float halves = MathF.Floor(RoundAsShown(value) * 2) / 2;
        if (halves <= 0)
            return (0, 0);
        int kind = Math.Min(kinds.Length - 1, (int)MathF.Ceiling(halves / StarCount) - 1);
        return (kind, Math.Min(StarCount, halves - kind * StarCount));
    }

    /// <summary>
    /// Returns the star to show for a value where there is only room for one. The value is rounded down to whole stars,
    /// so half a star isn't enough for the next better kind.
    /// </summary>
    public static (Icon Icon, SKColor Color) SingleStar(float value) =>
        kinds[CountStars(MathF.Floor(RoundAsShown(value))).Kind];

    /// <summary>Rounds a value the way it is written beside the stars.</summary>
    static float RoundAsShown(float value) => MathF.Round(value, 1, MidpointRounding.AwayFromZero);

    protected override SKSize Measure(float available) => new(size * StarCount, size * 1.1f);

    protected override void Draw(SKCanvas canvas)
    {
        var (kind, lit) = CountStars(Value);
        for (int i = 0; i < StarCount; i++)
        {
            float x = (i + .5f) * size;
            float end = x + size * (Math.Clamp(lit - i, 0, 1) * 1.2f - .6f);
            if (lit > i)
                Paint(kind, x, x - size * .6f, end);
            if (lit < i + 1)
                Paint(kind - 1, x, end, x + size * .6f);
        }

        void Paint(int kind, float x, float from, float to)
        {
            var (icon, color) = kinds[Math.Max(0, kind)];
            canvas.Save();
            canvas.ClipRect(new SKRect(from, 0, to, H + size));
            canvas.Icon(icon, x, H / 2, size * (kind < 0 ? 1.15f : 1.4f), Palette.Night.Opacity(.45f));
            if (kind >= 0)
                canvas.Icon(icon, x, H / 2, size * 1.15f, Fill.Vertical(color.Lighter(.45f), color, color.Darker(.2f)));
            canvas.Restore();
        }
    }
}
