/*
 * Builds a pressable tile from a panel that stacks an icon badge over a label. Text and Icon pass
 * straight through to those two children, so the tile keeps no copy of either.
 */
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
        Grow = 1;
        // Name keeps the text given here; setting Text later changes only the label.
        Name = text;
        badge = new(icon, color, IconSize);
        name = new(text, TextStyles.SmallNote.WithColor(Palette.Text));
        panel = Add(
            new Panel
            {
                Corner = Space.SmallCorner,
                Gap = Space.Tiny,
                Padding = new Inset(4, Space.Small),
                Justify = .5f,
                Align = Align.Center,
                Children = [badge, name],
            }
        );
    }

    /// <summary>Whether the tile is shorter than usual, to save space.</summary>
    public bool IsCompact
    {
        init
        {
            // Runs after the constructor, so the panel and badge exist. False leaves the
            // constructor's sizes as they are.
            if (value)
            {
                panel.Gap = 2;
                panel.Padding = new Inset(4, 6);
                // 50 * .76 makes the badge 38 wide and high.
                badge.Width = IconSize * .76f;
                badge.Height = IconSize * .76f;
            }
        }
    }
    public string Text
    {
        get => name.Text;
        set => name.Text = value;
    }
    public Icon Icon
    {
        get => badge.Icon;
        set => badge.Icon = value;
    }
}
