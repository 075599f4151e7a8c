namespace Vantrel.Game;

/// <summary>One of the ways on from a question; one without a label has no button.</summary>
sealed record Answer(string Label, Action? Chosen, ButtonKind Kind = ButtonKind.Secondary);

/// <summary>Asks the manager, closes with the answer, and then does what the answer says.</summary>
sealed class Question : PopupView
{
    readonly string title, message;
    readonly bool leftAligned;
    readonly Answer[] answers;

    public Question(string name, string title, string message, bool leftAligned, params Answer[] answers)
    {
        (this.title, this.message, this.leftAligned, this.answers) = (title, message, leftAligned, answers);
        Name = name + "(Clone)";
    }

    public void Choose(Action? chosen)
    {
        Leave();
        chosen?.Invoke();
    }

    protected override Node Build()
    {
        var words = new Paragraph(message, Letter.Body.In(Palette.Quiet)) { Align = leftAligned ? 0 : .5f, Lines = 20 };
        Node[] buttons = [.. answers.Where(answer => answer.Label != "").Select(answer =>
            new Button(answer.Label, answer.Kind) { Grow = answers.Length > 2 ? 0 : 1, Pressed = () => Choose(answer.Chosen) })];
        // three labels are too much for one line
        return new Dialog(title, "", words, answers.Length > 2 ? [new Column { Grow = 1, Gap = Space.Medium, Children = buttons }] : buttons);
    }
}
