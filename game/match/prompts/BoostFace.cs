/*
 * Measures and paints a boost button for the caller that owns it, with Width and Paint sharing the
 * text offset and letter styles so that a button sized for a title and note has room for both.
 */
namespace Vantrel.Game;

/// <summary>The look of what makes batsmen stronger for a while: its sign, what it brings, and what it is.</summary>
static class BoostFace
{
    const float Sign = 46, Left = 56, Right = 14;

    /// <summary>
    /// The wider text decides: 100 for the title and 80 for the note give 56 + 100 + 14 = 170.
    /// </summary>
    public static float Width(string title, string note) =>
        Left + Math.Max(Texts.Width(title, Letter.SmallButton), Texts.Width(note, Letter.SmallNote)) + Right;

    /// <param name="on">It works already.</param>
    public static void Paint(SKCanvas canvas, Pressable button, Icon sign, string title, string note, bool on)
    {
        var r = new SKRect(0, 0, button.W, button.H).Moved(0, button.Held ? 3 : 0);
        if (on) canvas.Shadow(r, Space.Corner, Palette.Orange.Faint(.55f), 26);
        canvas.Box(r, Space.Corner, on ? Fill.Down(Palette.Gold, Palette.Orange.Darker(.15f)) : Fill.Down(Palette.RaisedTop.Lighter(button.Hovered ? .14f : 0), Palette.RaisedLow));
        // Screen is read only if the button has the focus.
        bool marked = button.Focused && button.Screen!.Focus.ByKey;
        canvas.Outline(r, Space.Corner, on || marked ? SKColors.White : Palette.Gold.Faint(.7f), on || marked ? 4 : 2);
        canvas.Icon(sign, r.Left + 32, r.MidY, Sign, on ? SKColors.White : Fill.Down(Palette.GoldLight, Palette.Gold));
        canvas.Text(title, r.Left + Left, r.MidY - 14, Letter.SmallButton);
        canvas.Text(note, r.Left + Left, r.MidY + 15, Letter.SmallNote.In(on ? SKColors.White : Palette.Quiet));
    }
}
