/*
 * Show passes each number to its own Count, which hides itself at 0, and then derives the row's
 * visibility from the two.
 */
namespace Vantrel.Game;

/// <summary>The number of viewers and of chat messages in a live match. Hidden if both are 0.</summary>
sealed class MatchCrowd : Row
{
    readonly Count viewers = new(Icon.Eye);
    readonly Count messages = new(Icon.Chat);

    public MatchCrowd()
    {
        Gap = Space.Small;
        Children = [viewers, messages];
    }

    public void Show(Match match)
    {
        viewers.Show(match.ViewerCount);
        messages.Show(match.MessageCount);
        // Must follow both calls above, which set the flags read here: with 0 viewers and 5
        // messages, the row stays and only the messages show.
        Active = viewers.Active || messages.Active;
    }

    sealed class Count : Row
    {
        readonly Label figure = new("", TextStyles.TinyNote.WithColor(Palette.Text));

        public Count(Icon icon)
        {
            Gap = Space.Tiny;
            Children = [new IconView(icon, Palette.Text, 18), figure];
        }

        public void Show(int count)
        {
            figure.Text = $"{count}";
            Active = count > 0;
        }
    }
}
