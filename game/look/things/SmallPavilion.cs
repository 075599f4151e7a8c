namespace Vantrel.Look;

/// <summary>Draws an alliance's clubhouse from afar. One of its ten windows is lit for each member.</summary>
public static class SmallPavilion
{
    const int Floors = 2;
    const int WindowsPerFloor = 5;

    /// <summary>Draws the house with its banner on the roof, centred on the given point.</summary>
    /// <param name="members">The number of members, and so of lit windows.</param>
    /// <param name="pennant">The number of the alliance's banner.</param>
    public static void Draw(SKCanvas canvas, float x, float y, float size, int members, int pennant)
    {
        const float DrawnSize = 110;
        var wall = new SKRect(-46, -12, 46, 42);
        using var _ = canvas.Transform(x, y, scale: size / DrawnSize);
        Pennant.DrawFlying(canvas, 0, -24, height: 30, pennant);
        canvas.DrawBlurredOval(0, wall.Bottom, 50, 7, Palette.Night.WithOpacity(.6f), blur: 4);
        canvas.DrawBox(wall, radius: 3, Fill.Vertical(Rgb.Of(0x8FA4E4), Rgb.Of(0x5A70BE)));
        DrawRoof(canvas);
        DrawWindows(canvas, litCount: members);
        // the grass in front of the house
        canvas.DrawBox(-56, 40, 112, 5, radius: 2, Rgb.Of(0x2F8A4C));
    }

    /// <summary>Draws all windows. The first ones are lit, starting on the upper floor.</summary>
    static void DrawWindows(SKCanvas canvas, int litCount)
    {
        const float WindowDistance = 17;
        const float FloorHeight = 22;
        for (int i = 0; i < Floors * WindowsPerFloor; i++)
        {
            int floor = i / WindowsPerFloor;
            float left = -41 + i % WindowsPerFloor * WindowDistance;
            float top = -3 + floor * FloorHeight;
            DrawWindow(canvas, SKRect.Create(left, top, 13, 16), isLit: i < litCount);
        }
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
