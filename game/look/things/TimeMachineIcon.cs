namespace Vantrel.Look;

/// <summary>Draws a small picture of the time machine: a dial with an arc for the years that it skips.</summary>
public static class TimeMachineIcon
{
    public static void Draw(SKCanvas canvas, float x, float y, float size)
    {
        const float SkippedDegrees = 120;
        using var _ = canvas.Transform(x, y, scale: size / 110);
        DrawDial(canvas);
        canvas.DrawArc(0, 0, 30, 0, SkippedDegrees, Fill.Vertical(Palette.GoldLight, Palette.Orange), width: 7);
        canvas.DrawLine(0, 0, 0, -25, Palette.Cyan, width: 5);
        using (canvas.Transform(0, 0, turn: SkippedDegrees))
            canvas.DrawLine(0, 0, 0, -25, Palette.Gold, width: 5);
        canvas.DrawDisc(0, 0, 5.5f, SKColors.White);
        Coins.DrawSparkle(canvas, 34, -38, size: 17);
    }

    /// <summary>Draws the glowing dial with a mark for each hour.</summary>
    static void DrawDial(SKCanvas canvas)
    {
        var glow = Fill.Radial(
            Palette.Violet.WithOpacity(.8f),
            Palette.Violet.WithOpacity(.25f),
            Palette.Violet.WithOpacity(0)
        );
        canvas.DrawDisc(0, 0, 66, glow);
        canvas.DrawDisc(0, 3, 50, Metal.Amethyst.Deep);
        canvas.DrawDisc(0, 0, 50, Metal.Amethyst.FlatFill);
        canvas.DrawDisc(0, 0, 41, Fill.Vertical(Rgb.Of(0x2A1B66), Rgb.Of(0x0D0A30)));
        for (int hour = 0; hour < 12; hour++)
        {
            float length = hour % 3 == 0 ? 9 : 5;
            using (canvas.Transform(0, 0, turn: hour * 30))
                canvas.DrawBox(-1.6f, -38, 3.2f, length, radius: 1.5f, SKColors.White.WithOpacity(.85f));
        }
    }
}
