namespace Vantrel.Game;

/// <summary>The number of viewers and of chat messages in a live match. Hidden if both are 0.</summary>
sealed class MatchCrowd : Row
{
    readonly Count viewers = new(Icon.Eye), messages = new(Icon.Chat);

    public MatchCrowd() => (Gap, Children) = (Space.Small, [viewers, messages]);

    public void Show(Match match)
    {
        viewers.Show(match.ViewerCount);
        messages.Show(match.MessageCount);
        Active = viewers.Active || messages.Active;
    }

    sealed class Count : Row
    {
        readonly Label figure = new("", TextStyles.SmallNote.Sized(17).In(Palette.Text));

        public Count(Icon icon) => (Gap, Children) = (Space.Tiny, [new IconView(icon, Palette.Text, 18), figure]);

        public void Show(int count) => (figure.Text, Active) = ($"{count}", count > 0);
    }
}
