/*
 * Draws one selectable row whose panel shows whether it is lit, with a white film for hovering or
 * holding, an outline when marked, and its text fitted between the side margins.
 */
namespace Vantrel.Game;

/// <summary>A line of a list of which the manager chooses one.</summary>
sealed class Option : Pressable
{
    public Option() => Height = Space.Touch;

    public string Text { get; set { field = value; Invalidate(); } } = "";
    public bool Lit { get; set { field = value; Invalidate(); } }

    protected override void Draw(SKCanvas canvas)
    {
        Panel.Paint(canvas, Box, Lit ? Tone.Lit : Tone.Well, Space.SmallCorner);
        // Holding outweighs hovering: .16 instead of .08.
        if (Hovered || Held) canvas.Box(Box, Space.SmallCorner, SKColors.White.Faint(Held ? .16f : .08f));
        if (Marked) canvas.Outline(Box, Space.SmallCorner, SKColors.White, 3);
        var (shown, style) = Texts.Fit(Text, Letter.Name, W - 2 * Space.Large);
        canvas.Text(shown, Space.Large, H / 2, style);
    }
}
