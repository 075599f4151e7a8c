namespace Vantrel.Look;

/// <summary>How strong a player is, from 0 to 50: ten stars, and better ones for every ten that he has more.</summary>
public sealed class StarRow(float size = 22) : Node
{
    const int Places = 10;

    static readonly (Icon Icon, SKColor Color)[] kinds =
    [
        (Icon.Star, Palette.Gold), (Icon.Star, Palette.Red), (Icon.Star, Palette.Blue.Lighter(.2f)), (Icon.Crown, Palette.Gold), (Icon.Crown, Palette.Red),
    ];

    /// <summary>Of stars that are only lent.</summary>
    public static readonly SKColor Silver = new(0xFFDDE6FA);

    public float Value { get; set { if (field != value) { field = value; Invalidate(); } } }

    /// <summary>Halves aren't shown.</summary>
    public bool Whole { get; init; }

    /// <summary>So many of the last stars are only lent for a while: they are silver.</summary>
    public int Lent { get; set { if (field != value) { field = value; Invalidate(); } } }

    /// <summary>The kind of the stars, from 0 to 4, and how many are lit. A full row belongs to the lower ten.</summary>
    public static (int Kind, float Lit) Of(float value, bool whole = false)
    {
        float halves = whole ? MathF.Floor(value) : MathF.Floor(value * 2) / 2;
        if (halves <= 0) return (0, 0);
        int kind = Math.Min(kinds.Length - 1, (int)MathF.Ceiling(halves / Places) - 1);
        return (kind, Math.Min(Places, halves - kind * Places));
    }

    protected override SKSize Measure(float available) => new(size * Places, size * 1.1f);

    protected override void Draw(SKCanvas canvas)
    {
        var (kind, lit) = Of(Value, Whole);
        var (icon, color) = kinds[kind];
        for (int i = 0; i < Places; i++)
        {
            float x = (i + .5f) * size, part = Math.Clamp(lit - i, 0, 1);
            if (part < 1) canvas.Icon(icon, x, H / 2, size * 1.15f, Palette.Night.Faint(.45f));
            if (part == 0) continue;
            var metal = i >= MathF.Ceiling(lit) - Lent ? Silver : color;
            canvas.Save();
            canvas.ClipRect(new SKRect(x - size * .6f, 0, x + size * (part - .5f) + (part == 1 ? size : 0), H + size));
            canvas.Icon(icon, x, H / 2, size * 1.15f, Fill.Down(metal.Lighter(.45f), metal, metal.Darker(.2f)));
            canvas.Restore();
        }
    }
}
