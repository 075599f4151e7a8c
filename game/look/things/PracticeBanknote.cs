namespace Vantrel.Look;

/// <summary>
/// Draws a practice banknote, which has no value. It is twice as wide as it is high, and centred on the given point.
/// </summary>
public static class PracticeBanknote
{
    public static void Draw(SKCanvas canvas, float x, float y, float width)
    {
        const float DrawnWidth = 120;
        using var _ = canvas.Transform(x, y, scale: width / DrawnWidth, turn: -6);
        var note = new SKRect(-60, -31, 60, 31);
        var paper = Metal.Emerald;
        canvas.DrawShadow(note, radius: 9, Palette.Night.WithOpacity(.5f), blur: 8, down: 4);
        canvas.DrawBox(note, radius: 9, Fill.Diagonal(paper.Shine, paper.Light, paper.Body));
        canvas.DrawOutline(note.Grown(-5), radius: 5, paper.Deep.WithOpacity(.55f), width: 2.4f);
        canvas.DrawDisc(0, 0, 21, paper.Deep.WithOpacity(.85f));
        canvas.DrawIcon(Icon.Cricket, 0, 0, size: 30, paper.Shine);
        foreach (int side in Shapes.Sides)
            canvas.Star(side * 39, 0, 8, paper.Deep.WithOpacity(.8f));
    }
}
