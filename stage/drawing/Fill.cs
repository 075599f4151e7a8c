namespace Vantrel.Stage;

/// <summary>What an area is filled with: one colour, or a soft change of colours.</summary>
public sealed class Fill(Func<SKRect, SKShader?> shader, SKColor color)
{
    public static implicit operator Fill(SKColor color) => new(_ => null, color);

    public static Fill Down(params SKColor[] colors) =>
        new(r => SKShader.CreateLinearGradient(new(0, r.Top), new(0, r.Bottom), colors, SKShaderTileMode.Clamp), SKColors.White);

    public static Fill Across(params SKColor[] colors) =>
        new(r => SKShader.CreateLinearGradient(new(r.Left, 0), new(r.Right, 0), colors, SKShaderTileMode.Clamp), SKColors.White);

    public static Fill Slant(params SKColor[] colors) =>
        new(r => SKShader.CreateLinearGradient(new(r.Left, r.Top), new(r.Right, r.Bottom), colors, SKShaderTileMode.Clamp), SKColors.White);

    public static Fill Glow(params SKColor[] colors) =>
        new(r => SKShader.CreateRadialGradient(new(r.MidX, r.MidY), Math.Max(r.Width, r.Height) / 2, colors, SKShaderTileMode.Clamp), SKColors.White);

    /// <summary>A change between two points, for parts that stand in one light.</summary>
    public static Fill Between(float x0, float y0, float x1, float y1, params SKColor[] colors) =>
        new(_ => SKShader.CreateLinearGradient(new(x0, y0), new(x1, y1), colors, SKShaderTileMode.Clamp), SKColors.White);

    public static Fill Round(float x, float y, float radius, params SKColor[] colors) =>
        new(_ => SKShader.CreateRadialGradient(new(x, y), radius, colors, SKShaderTileMode.Clamp), SKColors.White);

    public SKPaint Paint(SKRect area) => new() { IsAntialias = true, IsDither = true, Color = color, Shader = shader(area) };
}
