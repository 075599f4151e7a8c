namespace Vantrel.Look;

/// <summary>Draws a velvet rope with a lock in its middle, for features that the manager hasn't unlocked yet.</summary>
public static class VelvetRope
{
    const float PoleDistance = 210;
    const float Sag = 76;

    public static void Draw(SKCanvas canvas, SKRect r)
    {
        float top = r.Top + 34;
        canvas.Shape(Rope(top + 8), Palette.Night.Opacity(.35f), 20);
        canvas.Shape(Rope(top), Palette.RedDeep, 18);
        canvas.Shape(Rope(top), Palette.Red.Lighter(.2f), 6);
        foreach (int side in Shapes.Sides)
        {
            float x = r.MidX + side * PoleDistance;
            canvas.BlurredOval(x, r.Bottom - 4, 42, 9, Palette.Night.Opacity(.6f), 4);
            canvas.Box(new SKRect(x - 8, top, x + 8, r.Bottom - 8), 4, Metal.Gold.RoundFill);
            canvas.Oval(x, r.Bottom - 8, 34, 9, Metal.Gold.FlatFill);
            canvas.Disc(x, top - 8, 17, Metal.Gold.FlatFill);
        }
        IconBadge.Paint(canvas, SKRect.Create(r.MidX - 46, top + Sag - 46, 92, 92), Icon.Lock, Palette.GoldDeep);

        string Rope(float y) => $"M{r.MidX - PoleDistance},{y} Q{r.MidX},{y + 2 * Sag} {r.MidX + PoleDistance},{y}";
    }
}
