/*
 * Lays out an icon, a message of up to two lines, an action label and an arrow in one pressable
 * panel, whose owner supplies the texts and the press handler.
 */
namespace Vantrel.Game;

/// <summary>A line of text about a finished match. Pressing it opens the match.</summary>
public sealed class FinishedMatchLink : PressableArea
{
    readonly Paragraph message = new("", TextStyles.SmallName.WithSize(19).WithColor(Palette.Cream))
    {
        Grow = 1,
        MaxLines = 2,
        WrappedSize = 16,
    };
    readonly Label actionLabel = new("", TextStyles.SmallButton.WithSize(20).WithColor(Palette.Gold));

    public FinishedMatchLink(Icon sign)
    {
        // Stays inactive until the owner changes that; Show only replaces the texts and leaves
        // Active alone.
        Active = false;
        var contents = new Row
        {
            Height = 46,
            Gap = Space.Small,
            Children =
            [
                new IconView(sign, Palette.Gold, 26),
                message,
                actionLabel,
                new IconView(Icon.ChevronRight, Palette.Gold, 26),
            ],
        };
        Add(new ClassicPanel { Padding = new Inset(12, 0), Child = contents });
    }

    public void Show(string text, string leadsTo)
    {
        message.Text = text;
        actionLabel.Text = leadsTo;
    }
}
