namespace Vantrel.Game;

/// <summary>Draws buttons such as those for elixir and powerplay, with an icon, a title and a note.</summary>
static class BoostButtonPainter
{
    const float IconSize = 46;
    const float TextLeft = 56;
    const float RightMargin = 14;

    public static float Width(string title, string note) =>
        TextLeft
        + Math.Max(Texts.Width(title, TextStyles.SmallButton), Texts.Width(note, TextStyles.SmallNote))
        + RightMargin;

    /// <param name="on">Whether the button is highlighted.</param>
    /// <param name="color">Gold by default.</param>
    public static void Paint(
        SKCanvas canvas,
        Pressable button,
        Icon sign,
        string title,
        string note,
        bool on,
        SKColor? color = null
    )
    {
        var tone = color ?? Palette.Gold;
        var r = new SKRect(0, 0, button.W, button.H).Moved(0, button.IsPressed ? 3 : 0);
        if (on)
            canvas.Shadow(r, Space.Corner, Palette.Orange.Opacity(.55f), 26);
        canvas.Box(
            r,
            Space.Corner,
            on
                ? Fill.Vertical(Palette.Gold, Palette.Orange.Darker(.15f))
                : Fill.Vertical(Palette.RaisedTop.Lighter(button.IsHovered ? .14f : 0), Palette.RaisedLow)
        );
        canvas.Outline(r, Space.Corner, on ? SKColors.White : tone.Opacity(.7f), on ? 4 : 2);
        canvas.Icon(sign, r.Left + 32, r.MidY, IconSize, on ? SKColors.White : Fill.Vertical(tone.Lighter(.5f), tone));
        canvas.Text(title, r.Left + TextLeft, r.MidY - 14, TextStyles.SmallButton);
        canvas.Text(note, r.Left + TextLeft, r.MidY + 15, TextStyles.SmallNote.In(on ? SKColors.White : Palette.Muted));
    }
}
