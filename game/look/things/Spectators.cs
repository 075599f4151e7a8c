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

    readonly SKColor[] seenShirts,
        seenSkins;
    readonly Random random;
    readonly SKPaint brush = new() { IsAntialias = true };

    /// <param name="stand">The colour of the stand.</param>
    /// <param name="light">How clearly the colours of shirts and skin are visible, from 0 to 1.</param>
    public Spectators(SKColor stand, float light, int seed)
    {
        random = new(seed);
        seenShirts = [.. shirts.Select(shirt => stand.Mix(shirt, light))];
        seenSkins = [.. skins.Select(skin => stand.Mix(skin, light * 1.2f))];
    }

    /// <param name="size">The scale. A spectator is about three times as wide as this.</param>
    public void Draw(SKCanvas canvas, float x, float y, float size)
    {
        x += random.NextSingle() * size * .6f;
        y += random.NextSingle() * size * .8f;
        brush.Color = seenShirts[random.Next(seenShirts.Length)];
        canvas.DrawOval(x, y + size * 1.5f, size * 1.35f, size * 1.3f, brush);
        brush.Color = seenSkins[random.Next(seenSkins.Length)];
        canvas.DrawCircle(x, y, size * .8f, brush);
    }

    public void Dispose() => brush.Dispose();
}
