using System.Globalization;

namespace Vantrel.Look;

/// <summary>Every colour of the game, named by what it says.</summary>
public static class Palette
{
    static SKColor Rgb(uint value) => new(0xFF000000 | value);

    // Ground and panels: the lighter, the nearer.
    public static readonly SKColor Night = Rgb(0x081230), Ground = Rgb(0x0D1B42), Dusk = Rgb(0x1D3D86);
    public static readonly SKColor PanelTop = Rgb(0x24408A), PanelLow = Rgb(0x192C64);
    public static readonly SKColor RaisedTop = Rgb(0x3A5CBB), RaisedLow = Rgb(0x294596);
    public static readonly SKColor Well = Rgb(0x060D26).Faint(.45f), Edge = SKColors.White.Faint(.13f);

    // Words: what counts, what explains, what is off.
    public static readonly SKColor Text = Rgb(0xFFFFFF), Quiet = Rgb(0xAFC0EE), Off = Rgb(0x7C8DC0), Ink = Rgb(0x0B1638);

    // Meaning: press next, reward, danger, and the four kinds of values.
    public static readonly SKColor Lime = Rgb(0xB9F53B), LimeLight = Rgb(0xDDFF82), LimeDeep = Rgb(0x8AD61A), LimeLip = Rgb(0x568F0B);
    public static readonly SKColor Gold = Rgb(0xFFC93C), GoldLight = Rgb(0xFFE899), GoldDeep = Rgb(0xE8940F), Bronze = Rgb(0xA4500F);
    public static readonly SKColor Red = Rgb(0xFF4D67), RedDeep = Rgb(0xC9243F);
    public static readonly SKColor Blue = Rgb(0x3D8BFF), Cyan = Rgb(0x4FD2FF), Violet = Rgb(0xA46BFF), Orange = Rgb(0xFF9838), Green = Rgb(0x35C46A);

    /// <summary>The colour of a text such as "#0E903AFF": red, green, blue and, if given, how solid it is. White if it is none.</summary>
    public static SKColor hexToColor(string hex)
    {
        hex = hex.Replace("0x", "").Replace("#", "");
        if (hex.Length < 6 || !uint.TryParse(hex.AsSpan(0, 6), NumberStyles.HexNumber, null, out uint rgb)) return Text;
        byte solid = hex.Length == 8 && byte.TryParse(hex.AsSpan(6), NumberStyles.HexNumber, null, out byte alpha) ? alpha : (byte)255;
        return Rgb(rgb).WithAlpha(solid);
    }
}
