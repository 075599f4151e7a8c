namespace Vantrel.Look;

/// <summary>Draws a velvet rope with a lock in its middle, for features that aren't open to the manager yet.</summary>
public static class VelvetRope
{
    const float Aside = 210, Hangs = 76;

    public static void Draw(SKCanvas canvas, SKRect r)
    {
        float top = r.Top + 34;
        canvas.Shape(Rope(top + 8), Palette.Night.Faint(.35f), 20);
        canvas.Shape(Rope(top), Palette.RedDeep, 18);
        canvas.Shape(Rope(top), Palette.Red.Lighter(.2f), 6);
        foreach (int side in Pen.Sides)
        {
            float x = r.MidX + side * Aside;
            canvas.SoftOval(x, r.Bottom - 4, 42, 9, Palette.Night.Faint(.6f), 4);
            canvas.Box(new SKRect(x - 8, top, x + 8, r.Bottom - 8), 4, Metal.Gold.Round);
            canvas.Oval(x, r.Bottom - 8, 34, 9, Metal.Gold.Face);
            canvas.Disc(x, top - 8, 17, Metal.Gold.Face);
        }
        Medal.Paint(canvas, SKRect.Create(r.MidX - 46, top + Hangs - 46, 92, 92), Icon.Lock, Palette.GoldDeep);

        string Rope(float y) => $"M{r.MidX - Aside},{y} Q{r.MidX},{y + 2 * Hangs} {r.MidX + Aside},{y}";
    }
}
