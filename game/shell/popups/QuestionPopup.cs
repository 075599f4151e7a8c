namespace Vantrel.Game;

/// <summary>Asks the manager a question, and closes with the answer. The button of the last answer is green.</summary>
sealed class QuestionPopup(string title, string message, bool leftAligned, params string[] answers) : PopupView
{
    const double BackKeyDelay = 1.5;

    double openedAt;
    bool isChoosing;

    public override bool StaysOpen => true;

    /// <summary>
    /// Whether taps outside the box are ignored. Otherwise they close the question without an answer.
    /// </summary>
    public bool IgnoresOutsideTaps { get; init; }

    /// <summary>
    /// The answer given by pressing the back key again, if that key opened the question. Null if pressing it again only
    /// closes the question.
    /// </summary>
    public string? BackKeyAnswer { get; init; }

    /// <summary>The chosen answer. Null if there is none yet, or if the question was closed without one.</summary>
    public string? Answer { get; private set; }

    /// <summary>Whether this question has the given title and message, and is still open.</summary>
    public bool IsSameAs(string otherTitle, string otherMessage) =>
        !IsClosing && otherTitle == title && otherMessage == message;

    protected override bool OnTap(SKPoint at) => IgnoresOutsideTaps || base.OnTap(at);

    protected override void OnStart()
    {
        base.OnStart();
        openedAt = Screen!.Time.Real;
    }

    protected override bool OnKey(KeyPress key)
    {
        if (key.Key != Key.Escape)
            isChoosing = true;
        if (isChoosing || BackKeyAnswer == null)
            return base.OnKey(key);
        // ignore a second press that follows immediately, because the manager can't have read the question yet
        if (Screen!.Time.Real - openedAt < BackKeyDelay)
            return true;
        Answer = BackKeyAnswer;
        ClosePopup();
        return true;
    }

    protected override Node Build()
    {
        Node text = leftAligned
            ? new Explanation { Text = message }
            : new Paragraph(message, TextStyles.Body.WithColor(Palette.Muted)) { Align = .5f, MaxLines = int.MaxValue };
        return new Dialog(title, "", new ScrollView { Grow = 1, Child = text }, BuildButtons());
    }

    Node[] BuildButtons()
    {
        // more than two buttons are too wide to stand side by side
        if (answers.Length <= 2)
            return [.. answers.Select(answer => CreateButton(answer, grow: 1))];
        var column = new Column
        {
            Grow = 1,
            Gap = Space.Medium,
            Children = [.. answers.Select(answer => CreateButton(answer, grow: 0))],
        };
        return [column];
    }

    Button CreateButton(string answer, float grow) =>
        new(answer, answer == answers[^1] ? ButtonKind.Primary : ButtonKind.Secondary)
        {
            Grow = grow,
            Pressed = () =>
            {
                Answer = answer;
                ClosePopup();
            },
        };
}
