namespace Vantrel.Game;

/// <summary>A label that makes a choice stand out, such as "Suggested".</summary>
static class Badge
{
    public static void Draw(SKCanvas canvas, float x, float y, string text, SKColor color)
    {
        float halfWidth = Math.Max(16, Texts.MeasureWidth(text, TextStyles.Label) / 2 + 10);
        canvas.DrawBox(new SKRect(x - halfWidth, y - 15, x + halfWidth, y + 15), 15, color);
        canvas.DrawText(text, x, y, TextStyles.Label.WithColor(Palette.Ink), .5f);
    }
}
