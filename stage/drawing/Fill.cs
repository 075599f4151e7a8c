using System.Runtime.InteropServices;

namespace Vantrel.Stage;

/// <summary>What an area is filled with: one colour, or a soft change of colours.</summary>
public sealed class Fill(Func<SKRect, SKShader?> shader, SKColor color)
{
    public static implicit operator Fill(SKColor color) => new(_ => null, color);

    public static Fill Down(params SKColor[] colors) => new(r => Linear(new(0, r.Top), new(0, r.Bottom), colors), SKColors.White);

    public static Fill Across(params SKColor[] colors) => new(r => Linear(new(r.Left, 0), new(r.Right, 0), colors), SKColors.White);

    public static Fill Slant(params SKColor[] colors) => new(r => Linear(new(r.Left, r.Top), new(r.Right, r.Bottom), colors), SKColors.White);

    public static Fill Glow(params SKColor[] colors) =>
        new(r => SKShader.CreateRadialGradient(new(r.MidX, r.MidY), Math.Max(r.Width, r.Height) / 2, colors, SKShaderTileMode.Clamp), SKColors.White);

    /// <summary>A change between two points, for parts that stand in one light.</summary>
    public static Fill Between(float x0, float y0, float x1, float y1, params SKColor[] colors) => new(_ => Linear(new(x0, y0), new(x1, y1), colors), SKColors.White);

    public static Fill Round(float x, float y, float radius, params SKColor[] colors) =>
        new(_ => SKShader.CreateRadialGradient(new(x, y), radius, colors, SKShaderTileMode.Clamp), SKColors.White);

    public SKPaint Paint(SKRect area) => new() { IsAntialias = true, Color = color, Shader = shader(area) };

    static SKShader Linear(SKPoint from, SKPoint to, SKColor[] colors) =>
        from.X == to.X ? Strip(SKMatrix.CreateScaleTranslation(1, (to.Y - from.Y) / Steps, 0, from.Y), 1, Steps, colors)
        : from.Y == to.Y ? Strip(SKMatrix.CreateScaleTranslation((to.X - from.X) / Steps, 1, from.X, 0), Steps, 1, colors)
        : SKShader.CreateLinearGradient(from, to, colors, SKShaderTileMode.Clamp);

    const int Steps = 64;

    /// <summary>A line of pixels, drawn out over the area. Without a graphics card that is ten times as fast as a gradient that is worked out at every pixel.</summary>
    static SKShader Strip(SKMatrix place, int width, int height, SKColor[] colors)
    {
        Span<SKColor> pixels = stackalloc SKColor[Steps];
        for (int i = 0; i < Steps; i++)
        {
            float at = i * (colors.Length - 1) / (Steps - 1f);
            int left = Math.Min((int)at, colors.Length - 2);
            pixels[i] = Premultiplied(colors[left].Mix(colors[left + 1], at - left));
        }
        using var image = SKImage.FromPixelCopy(new SKImageInfo(width, height, SKColorType.Bgra8888), MemoryMarshal.AsBytes(pixels));
        return image.ToShader(SKShaderTileMode.Clamp, SKShaderTileMode.Clamp, new SKSamplingOptions(SKFilterMode.Linear), place);
    }

    static SKColor Premultiplied(SKColor c) => new((byte)(c.Red * c.Alpha / 255), (byte)(c.Green * c.Alpha / 255), (byte)(c.Blue * c.Alpha / 255), c.Alpha);
}
