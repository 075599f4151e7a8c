namespace Vantrel.Game;

/// <summary>One of the ways on from a question; one without a label has no button.</summary>
sealed record Answer(string Label, Action? Chosen, ButtonKind Kind = ButtonKind.Secondary);

/// <summary>Asks the manager, closes with the answer, and then does what the answer says.</summary>
sealed class Question(string title, string message, bool leftAligned, params Answer[] answers) : PopupView
{
    /// <summary>A tap beside the box is no answer.</summary>
    public bool Steady { get; init; }

    public void Choose(Action? chosen)
    {
        Leave();
        chosen?.Invoke();
    }

    protected override bool OnTap(SKPoint at) => Steady || base.OnTap(at);

    protected override Node Build()
    {
        // three labels are too much for one line
        bool stacked = answers.Length > 2;
        Node[] buttons =
        [
            .. answers.Where(answer => answer.Label != "").Select(answer =>
                new Button(answer.Label, answer.Kind) { Grow = stacked ? 0 : 1, Pressed = () => Choose(answer.Chosen) }),
        ];
        var words = new Paragraph(message, Letter.Body.In(Palette.Quiet)) { Align = leftAligned ? 0 : .5f, Lines = int.MaxValue };
        return new Dialog(title, "", new Scroll { Grow = 1, Child = words }, stacked ? [new Column { Grow = 1, Gap = Space.Medium, Children = buttons }] : buttons);
    }
}
