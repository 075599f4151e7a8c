namespace Vantrel.Look;

/// <summary>One of several buttons in a row, with an icon above its name.</summary>
public sealed class IconTile : PressableArea
{
    const float IconSize = 50;

    readonly Panel panel;
    readonly IconBadge badge;
    readonly Label name;

    public IconTile(string text, Icon icon, SKColor color)
    {
        (Grow, Name, badge, name) = (1, text, new(icon, color, IconSize), new(text, TextStyles.SmallNote.In(Palette.Text)));
        panel = Add(new Panel
        {
            Corner = Space.SmallCorner, Gap = Space.Tiny, Padding = new Inset(4, Space.Small), Justify = .5f, Align = Align.Center, Children = [badge, name],
        });
    }

    /// <summary>Whether the tile is shorter than usual, to save space.</summary>
    public bool IsCompact
    {
        init
        {
            if (value) (panel.Gap, panel.Padding, badge.Width, badge.Height) = (2, new Inset(4, 6), IconSize * .76f, IconSize * .76f);
        }
    }
    public string Text { get => name.Text; set => name.Text = value; }
    public Icon Icon { get => badge.Icon; set => badge.Icon = value; }
}
