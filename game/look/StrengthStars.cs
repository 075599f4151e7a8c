namespace Vantrel.Look;

/// <summary>
/// Shows in a row of ten stars how strong a player is, from 0 to 50. Beyond a full row, stars of a better kind take the places of the others one by
/// one, so that more strength always looks like more.
/// </summary>
public sealed class StrengthStars(float size = 22) : Node
{
    const int StarCount = 10;

    static readonly (Icon Icon, SKColor Color)[] kinds =
    [
        (Icon.Star, Palette.Gold), (Icon.Star, Palette.Red), (Icon.Star, Palette.Blue.Lighter(.2f)), (Icon.Crown, Palette.Gold), (Icon.Crown, Palette.Red),
    ];

    /// <summary>The colour of stars that a player has only for a while.</summary>
    public static readonly SKColor Silver = new(0xFFDDE6FA);

    public float Value { get; set { if (field != value) { field = value; Invalidate(); } } }

    /// <summary>The kind of the stars, from 0 to 4, and how many of that kind are lit. A full row still belongs to the lower kind.</summary>
    public static (int Kind, float Lit) Of(float value)
    {
        float halves = MathF.Floor(RoundAsShown(value) * 2) / 2;
        if (halves <= 0) return (0, 0);
        int kind = Math.Min(kinds.Length - 1, (int)MathF.Ceiling(halves / StarCount) - 1);
        return (kind, Math.Min(StarCount, halves - kind * StarCount));
    }

    /// <summary>The single star that represents a value where a row has no room. A better kind is used from its first whole star on.</summary>
    public static (Icon Icon, SKColor Color) SingleStar(float value) => kinds[Of(MathF.Floor(RoundAsShown(value))).Kind];

    /// <summary>Rounds a value as it is written beside the stars.</summary>
    static float RoundAsShown(float value) => MathF.Round(value, 1, MidpointRounding.AwayFromZero);

    protected override SKSize Measure(float available) => new(size * StarCount, size * 1.1f);

    protected override void Draw(SKCanvas canvas)
    {
        var (kind, lit) = Of(Value);
        for (int i = 0; i < StarCount; i++)
        {
            float x = (i + .5f) * size, end = x + size * (Math.Clamp(lit - i, 0, 1) * 1.2f - .6f);
            if (lit > i) Paint(kind, x, x - size * .6f, end);
            if (lit < i + 1) Paint(kind - 1, x, end, x + size * .6f);
        }

        void Paint(int kind, float x, float from, float to)
        {
            var (icon, color) = kinds[Math.Max(0, kind)];
            canvas.Save();
            canvas.ClipRect(new SKRect(from, 0, to, H + size));
            canvas.Icon(icon, x, H / 2, size * (kind < 0 ? 1.15f : 1.4f), Palette.Night.Opacity(.45f));
            if (kind >= 0) canvas.Icon(icon, x, H / 2, size * 1.15f, Fill.Vertical(color.Lighter(.45f), color, color.Darker(.2f)));
            canvas.Restore();
        }
    }
}
