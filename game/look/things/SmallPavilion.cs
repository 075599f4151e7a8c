namespace Vantrel.Look;

/// <summary>Draws an alliance's clubhouse from afar. One of its ten windows is lit for each member.</summary>
public static class SmallPavilion
{
    const int Floors = 2;
    const int WindowsPerFloor = 5;

    public static void Draw(SKCanvas canvas, float x, float y, float size, int members, int pennant)
    {
        using var _ = canvas.Transform(x, y, scale: size / 110);
        Pennant.DrawFlying(canvas, 0, -24, height: 30, pennant);
        canvas.DrawBlurredOval(0, 42, 50, 7, Palette.Night.WithOpacity(.6f), blur: 4);
        canvas.DrawBox(-46, -12, 92, 54, radius: 3, Fill.Vertical(Rgb.Of(0x8FA4E4), Rgb.Of(0x5A70BE)));
        DrawRoof(canvas);
        for (int floor = 0; floor < Floors; floor++)
        for (int i = 0; i < WindowsPerFloor; i++)
        {
            var window = SKRect.Create(-41 + i * 17, -3 + floor * 22, 13, 16);
            DrawWindow(canvas, window, isLit: floor * WindowsPerFloor + i < members);
        }
        // the grass in front of the house
        canvas.DrawBox(-56, 40, 112, 5, radius: 2, Rgb.Of(0x2F8A4C));
    }

    static void DrawRoof(SKCanvas canvas)
    {
        const string Roof = "M-54 -10 L-38 -28 H38 L54 -10 Z";
        const string Gable = "M-18 -10 L0 -28 L18 -10 Z";
        canvas.DrawShape(Roof, Fill.Vertical(Rgb.Of(0xD25A6E), Rgb.Of(0x97324A)));
        canvas.DrawShape(Gable, Fill.Vertical(SKColors.White, Rgb.Of(0xB7C5EE)));
        canvas.DrawBox(-54, -12, 108, 4, radius: 2, SKColors.White);
    }

    static void DrawWindow(SKCanvas canvas, SKRect window, bool isLit)
    {
        if (isLit)
        {
            canvas.DrawShadow(window, radius: 3, Rgb.Of(0xFFD98A).WithOpacity(.9f), blur: 7);
            canvas.DrawBox(window, radius: 3, Fill.Vertical(Rgb.Of(0xFFF3CF), Rgb.Of(0xFFC25E)));
        }
        else
            canvas.DrawBox(window, radius: 3, Rgb.Of(0x16224F));
    }
}
