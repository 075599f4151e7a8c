namespace Vantrel.Look;

/// <summary>
/// Shows a player's strength, from 0 to 50, as a row of ten stars. Once the row is full, better stars replace the old
/// ones one by one.
/// </summary>
public sealed class StrengthStars(float size = 22) : Node
{
    const int StarsPerRow = 10;

    static readonly (Icon Icon, SKColor Color)[] kinds =
    [
        (Icon.Star, Palette.Gold),
        (Icon.Star, Palette.Red),
        (Icon.Star, Palette.Blue.Lighten(.2f)),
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
        float stars = MathF.Floor(RoundAsShown(value) * 2) / 2;
        if (stars <= 0)
            return (0, 0);
        int rows = (int)MathF.Ceiling(stars / StarsPerRow);
        int kind = Math.Min(kinds.Length, rows) - 1;
        return (kind, Math.Min(StarsPerRow, stars - kind * StarsPerRow));
    }

    /// <summary>
    /// Returns the star to show for a value where there is only room for one. The value is rounded down to whole stars,
    /// so half a star isn't enough for the next better kind.
    /// </summary>
    public static (Icon Icon, SKColor Color) GetSingleStar(float value) =>
        kinds[CountStars(MathF.Floor(RoundAsShown(value))).Kind];

    /// <summary>Rounds a value the way it is written beside the stars.</summary>
    static float RoundAsShown(float value) => MathF.Round(value, 1, MidpointRounding.AwayFromZero);

    protected override SKSize Measure(float available) => new(size * StarsPerRow, size * 1.1f);

    /// <summary>Draws the row. Where a new star replaces an old one only in part, both are visible.</summary>
    protected override void Draw(SKCanvas canvas)
    {
        var (kind, lit) = CountStars(Value);
        for (int i = 0; i < StarsPerRow; i++)
        {
            // a new star covers part of the old one that it replaces
            float newPart = Math.Clamp(lit - i, 0, 1);
            float x = (i + .5f) * size;
            float border = x + size * (newPart * 1.2f - .6f);
            if (newPart > 0)
                DrawStar(canvas, kind, x, x - size * .6f, border);
            if (newPart < 1)
                DrawStar(canvas, kind - 1, x, border, x + size * .6f);
        }
    }

    /// <summary>
    /// Draws the part of a star between <paramref name="left"/> and <paramref name="right"/>. If
    /// <paramref name="kind"/> is negative, draws an empty place for a star.
    /// </summary>
    void DrawStar(SKCanvas canvas, int kind, float x, float left, float right)
    {
        float starSize = size * 1.15f;
        var shade = Palette.Night.WithOpacity(.45f);
        using var _ = canvas.ClipTo(new SKRect(left, 0, right, H + size));
        if (kind < 0)
        {
            canvas.DrawIcon(Icon.Star, x, H / 2, starSize, shade);
            return;
        }
        var (icon, color) = kinds[kind];
        canvas.DrawIcon(icon, x, H / 2, size: size * 1.4f, shade);
        canvas.DrawIcon(icon, x, H / 2, starSize, Fill.Vertical(color.Lighten(.45f), color, color.Darken(.2f)));
    }
}
