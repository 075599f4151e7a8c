namespace Vantrel.Look;

/// <summary>A shining material in four steps, for coins, trophies, badges and kits.</summary>
public sealed record Metal(SKColor Shine, SKColor Light, SKColor Body, SKColor Deep)
{
    public static readonly Metal Iron = Of(0xE4E8F2, 0xA9B3CB, 0x76819F, 0x434C6B);
    public static readonly Metal Bronze = Of(0xFFE0BC, 0xF0A566, 0xC86F33, 0x7E3A1B);
    public static readonly Metal Silver = Of(0xFFFFFF, 0xDDE6F7, 0xA3B3D3, 0x586A96);
    public static readonly Metal Gold = Of(0xFFF8CF, 0xFFDB5C, 0xF7A81E, 0xA65608);
    public static readonly Metal Emerald = Of(0xF2FFC9, 0xB9F53B, 0x4FB92A, 0x17612C);
    public static readonly Metal Sapphire = Of(0xE2FAFF, 0x62DBFF, 0x2C84F5, 0x163F9C);
    public static readonly Metal Amethyst = Of(0xF9E8FF, 0xC79BFF, 0x8A4DF2, 0x47209C);
    public static readonly Metal Ruby = Of(0xFFE1F0, 0xFF7A9C, 0xE82E5E, 0x8C1046);

    static Metal Of(uint shine, uint light, uint body, uint deep) => new(Hue.Of(shine), Hue.Of(light), Hue.Of(body), Hue.Of(deep));

    /// <summary>Light from the upper left over a flat face.</summary>
    public Fill Face => Fill.Slant(Shine, Light, Body, Body.Mix(Deep, .35f));

    /// <summary>The bands of light that run down a round body.</summary>
    public Fill Round => Fill.Across(Body, Light, Shine, Light, Body, Deep, Body);

    /// <summary>The tone of a facet that looks towards an angle (in radians).</summary>
    public SKColor Facet(float angle)
    {
        float light = .5f + .5f * MathF.Cos(angle + MathF.PI * .7f);
        return light > .5f ? Light.Mix(Shine, (light - .5f) * 1.8f) : Deep.Mix(Light, light * 2);
    }
}
