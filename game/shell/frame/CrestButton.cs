/*
 * Shows the club's crest as a button, with the manager's level painted over its lower right
 * corner.
 */
namespace Vantrel.Game;

/// <summary>The club's crest with the manager's level on it.</summary>
public sealed class CrestButton : Pressable
{
    readonly Picture crest;

    public CrestButton(float size)
    {
        (Kept, Bleed) = (true, Space.Small);
        crest = Add(new Picture("", size) { Otherwise = "logo_11" });
    }

    public string Logo { set => crest.Source = value; }
    public int Level { get; set { field = value; Invalidate(); } }

    /// <summary>
    /// The tint comes first, so the level's badge is not lightened by it; while held, the stronger
    /// .16 wins over the hover's .08.
    /// </summary>
    protected override void DrawOver(SKCanvas canvas)
    {
        if (Hovered || Held) canvas.Box(Box, Space.Corner, SKColors.White.Faint(Held ? .16f : .08f));
        var r = new SKRect(W - 40, H - 30, W + 4, H);
        canvas.Box(r, 14, Fill.Down(Palette.GoldLight, Palette.GoldDeep));
        canvas.Outline(r, 14, Marked ? SKColors.White : Palette.PanelLow, 2.5f);
        canvas.Text($"{Level}", r.MidX, r.MidY, Letter.Label.In(Palette.Ink), .5f);
    }
}
