namespace Vantrel.Look;

/// <summary>Draws a small picture of the time machine: a dial with an arc for the years that it skips.</summary>
public static class TimeMachineIcon
{
    /// <summary>Draws the dial with its two hands, centred on the given point.</summary>
    public static void Draw(SKCanvas canvas, float x, float y, float size)
    {
        const float DrawnSize = 110;
        const float SkippedDegrees = 120;
        const float HandLength = 25;
        using var _ = canvas.Transform(x, y, scale: size / DrawnSize);
        DrawDial(canvas);
        // the skipped years, between a hand for their start and one for their end
        var arcFill = Fill.Vertical(Palette.GoldLight, Palette.Orange);
        canvas.DrawArc(0, 0, radius: 30, from: 0, SkippedDegrees, arcFill, width: 7);
        canvas.DrawLine(0, 0, 0, -HandLength, Palette.Cyan, width: 5);
        using (canvas.Transform(0, 0, turn: SkippedDegrees))
            canvas.DrawLine(0, 0, 0, -HandLength, Palette.Gold, width: 5);
        canvas.DrawDisc(0, 0, 5.5f, SKColors.White);
        Coins.DrawSparkle(canvas, 34, -38, size: 17);
    }

    /// <summary>Draws the glowing dial with a mark for each hour.</summary>
    static void DrawDial(SKCanvas canvas)
    {
        const float RimRadius = 50;
        const float FaceRadius = 41;
        var violet = Palette.Violet;
        var glow = Fill.Radial(violet.WithOpacity(.8f), violet.WithOpacity(.25f), violet.WithOpacity(0));
        var face = Fill.Vertical(Rgb.Of(0x2A1B66), Rgb.Of(0x0D0A30));
        canvas.DrawDisc(0, 0, RimRadius + 16, glow);
        canvas.DrawDisc(0, 3, RimRadius, Metal.Amethyst.Deep);
        canvas.DrawDisc(0, 0, RimRadius, Metal.Amethyst.FlatFill);
        canvas.DrawDisc(0, 0, FaceRadius, face);
        for (int hour = 0; hour < 12; hour++)
        {
            bool isQuarter = hour % 3 == 0;
            using (canvas.Transform(0, 0, turn: hour * 30))
                canvas.DrawBox(-1.6f, -38, 3.2f, isQuarter ? 9 : 5, radius: 1.5f, SKColors.White.WithOpacity(.85f));
        }
    }
}
