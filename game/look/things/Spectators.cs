namespace Vantrel.Look;

/// <summary>People in the stands, seen from afar and in the dark.</summary>
/// <param name="stand">What they sit on.</param>
/// <param name="light">How much is seen of the colours that they wear, from 0 to 1.</param>
sealed class Spectators(SKColor stand, float light, int seed)
{
    static readonly SKColor[] shirts =
        [SKColors.White, Hue.Of(0x7FA8FF), Hue.Of(0xFFD27A), Hue.Of(0xFF8FA3), Palette.Lime, Hue.Of(0x4F74E0), Hue.Of(0x4F74E0)];

    static readonly SKColor[] skins = [Hue.Of(0xE0A57C), Hue.Of(0x9A6340), Hue.Of(0xF0C8A4)];

    readonly Random chance = new(seed);

    /// <param name="size">Each is some three times as broad.</param>
    public void Draw(SKCanvas canvas, float x, float y, float size)
    {
        x += chance.NextSingle() * size * .6f;
        y += chance.NextSingle() * size * .8f;
        canvas.Oval(x, y + size * 1.5f, size * 1.35f, size * 1.3f, stand.Mix(shirts[chance.Next(shirts.Length)], light));
        canvas.Disc(x, y, size * .8f, stand.Mix(skins[chance.Next(skins.Length)], light * 1.2f));
    }
}
