namespace Vantrel.Look;

/// <summary>All of the assistant's colours, so that her skin, hair or blazer can be changed in one place.</summary>
static class AssistantColors
{
    public static readonly SKColor Skin = Rgb.Of(0xF0B088);
    public static readonly SKColor SkinShade = Rgb.Of(0xD58763);
    public static readonly SKColor SkinDeep = Rgb.Of(0xB2624A);
    public static readonly SKColor SkinLight = Rgb.Of(0xFFCFA8);
    public static readonly SKColor Hair = Rgb.Of(0x5B2A3C);
    public static readonly SKColor HairShade = Rgb.Of(0x381932);
    public static readonly SKColor HairLight = Rgb.Of(0xA9533F);
    public static readonly SKColor Lash = Rgb.Of(0x2A1230);
    public static readonly SKColor Blazer = Rgb.Of(0x3A62EC);
    public static readonly SKColor BlazerShade = Rgb.Of(0x213FAE);
    public static readonly SKColor BlazerLight = Rgb.Of(0x6C92FF);
}
