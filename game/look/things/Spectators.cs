namespace Vantrel.Look;

/// <summary>
/// Draws people in the stands, from afar and in dim light. There are thousands of them, so each is only two shapes,
/// with a shared paint.
/// </summary>
sealed class Spectators : IDisposable
{
    static readonly SKColor[] shirts =
    [
        SKColors.White,
        Rgb.Of(0x7FA8FF),
        Rgb.Of(0xFFD27A),
        Rgb.Of(0xFF8FA3),
        Palette.Lime,
        Rgb.Of(0x4F74E0),
        Rgb.Of(0x4F74E0),
    ];

    static readonly SKColor[] skins = [Rgb.Of(0xE0A57C), Rgb.Of(0x9A6340), Rgb.Of(0xF0C8A4)];

    readonly SKColor[] shirtColors;
    readonly SKColor[] skinColors;
    readonly Random random;
    readonly SKPaint paint = new() { IsAntialias = true };

    /// <param name="stand">The colour of the stand.</param>
    /// <param name="light">How clearly the colours of shirts and skin are visible, from 0 to 1.</param>
    public Spectators(SKColor stand, float light, int seed)
    {
        random = new(seed);
        shirtColors = [.. shirts.Select(shirt => stand.Mix(shirt, light))];
        skinColors = [.. skins.Select(skin => stand.Mix(skin, light * 1.2f))];
    }

    /// <summary>Draws a spectator near the given point. Nobody sits exactly in the middle of a seat.</summary>
    /// <param name="size">The scale. A spectator is about three times as wide as this.</param>
    public void Draw(SKCanvas canvas, float x, float y, float size)
    {
        x += random.NextSingle() * size * .6f;
        y += random.NextSingle() * size * .8f;
        // the body, and the head above it
        paint.Color = shirtColors[random.Next(shirtColors.Length)];
        canvas.DrawOval(x, y + size * 1.5f, size * 1.35f, size * 1.3f, paint);
        paint.Color = skinColors[random.Next(skinColors.Length)];
        canvas.DrawCircle(x, y, size * .8f, paint);
    }

    public void Dispose() => paint.Dispose();
}
