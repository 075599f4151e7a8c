namespace Vantrel.Game;

/// <summary>Draws buttons such as those for elixir and powerplay, with an icon, a title and a note.</summary>
static class BoostButtonPainter
{
    const float IconX = 32;
    const float IconSize = 46;
    const float TextLeft = 56;
    const float RightMargin = 14;

    public static float MeasureWidth(string title, string note)
    {
        float textWidth = Math.Max(
            Texts.MeasureWidth(title, TextStyles.SmallButton),
            Texts.MeasureWidth(note, TextStyles.SmallNote)
        );
        return TextLeft + textWidth + RightMargin;
    }

    /// <param name="isHighlighted">Whether the boost has been chosen.</param>
    /// <param name="customColor">The colour of the icon and the outline, which are gold by default.</param>
    public static void Paint(
        SKCanvas canvas,
        Pressable button,
        Icon icon,
        string title,
        string note,
        bool isHighlighted,
        SKColor? customColor = null
    )
    {
        var box = new SKRect(0, 0, button.W, button.H).Moved(0, button.IsPressed ? 3 : 0);
        if (isHighlighted)
            PaintHighlightedBox(canvas, box, icon);
        else
            PaintBox(canvas, box, icon, customColor ?? Palette.Gold, button.IsHovered);
        var noteColor = isHighlighted ? SKColors.White : Palette.Muted;
        canvas.DrawText(title, box.Left + TextLeft, box.MidY - 14, TextStyles.SmallButton);
        canvas.DrawText(note, box.Left + TextLeft, box.MidY + 15, TextStyles.SmallNote.WithColor(noteColor));
    }

    /// <summary>Draws a glowing orange box with a white icon.</summary>
    static void PaintHighlightedBox(SKCanvas canvas, SKRect box, Icon icon)
    {
        canvas.DrawShadow(box, Space.Corner, Palette.Orange.WithOpacity(.55f), blur: 26);
        canvas.DrawBox(box, Space.Corner, Fill.Vertical(Palette.Gold, Palette.Orange.Darken(.15f)));
        canvas.DrawOutline(box, Space.Corner, SKColors.White, width: 4);
        canvas.DrawIcon(icon, box.Left + IconX, box.MidY, IconSize, SKColors.White);
    }

    static void PaintBox(SKCanvas canvas, SKRect box, Icon icon, SKColor color, bool isHovered)
    {
        var topColor = Palette.RaisedTop.Lighten(isHovered ? .14f : 0);
        canvas.DrawBox(box, Space.Corner, Fill.Vertical(topColor, Palette.RaisedLow));
        canvas.DrawOutline(box, Space.Corner, color.WithOpacity(.7f), width: 2);
        canvas.DrawIcon(icon, box.Left + IconX, box.MidY, IconSize, Fill.Vertical(color.Lighten(.5f), color));
    }
}
