namespace Vantrel.Look;

/// <summary>Draws a velvet rope with a lock in its middle, for features that the manager hasn't unlocked yet.</summary>
public static class VelvetRope
{
    const float PoleDistance = 210;
    const float Sag = 76;

    public static void Draw(SKCanvas canvas, SKRect area)
    {
        float top = area.Top + 34;
        DrawRope(canvas, area.MidX, top);
        foreach (int side in Shapes.Sides)
            DrawPole(canvas, area.MidX + side * PoleDistance, top, area.Bottom);
        var lockArea = SKRect.Create(area.MidX - 46, top + Sag - 46, 92, 92);
        IconBadge.Paint(canvas, lockArea, Icon.Lock, Palette.GoldDeep);
    }

    /// <summary>Draws the rope, which sags between its poles, with a shadow and a gleam.</summary>
    static void DrawRope(SKCanvas canvas, float middleX, float top)
    {
        canvas.DrawShape(GetRopeShape(top + 8), Palette.Night.WithOpacity(.35f), stroke: 20);
        canvas.DrawShape(GetRopeShape(top), Palette.RedDeep, stroke: 18);
        canvas.DrawShape(GetRopeShape(top), Palette.Red.Lighten(.2f), stroke: 6);

        string GetRopeShape(float y) =>
            $"M{middleX - PoleDistance},{y} Q{middleX},{y + 2 * Sag} {middleX + PoleDistance},{y}";
    }

    /// <summary>Draws a golden pole with a ball on top and a round foot.</summary>
    static void DrawPole(SKCanvas canvas, float x, float top, float bottom)
    {
        const float HalfWidth = 8;
        float footY = bottom - 8;
        var pole = new SKRect(x - HalfWidth, top, x + HalfWidth, footY);
        canvas.DrawBlurredOval(x, bottom - 4, 42, 9, Palette.Night.WithOpacity(.6f), blur: 4);
        canvas.DrawBox(pole, radius: 4, Metal.Gold.RoundFill);
        canvas.DrawOval(x, footY, 34, 9, Metal.Gold.FlatFill);
        canvas.DrawDisc(x, top - 8, 17, Metal.Gold.FlatFill);
    }
}
