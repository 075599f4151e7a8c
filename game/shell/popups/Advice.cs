namespace Vantrel.Game;

/// <summary>The assistant says something, and the manager goes on: with a button or, without one, by a tap anywhere.</summary>
sealed class Advice(string message, Mood mood, string button, Action? then) : PopupView
{
    protected override Node Build()
    {
        Dismissed = button == "" ? GoOn : null;
        return new Column
        {
            Children =
            [
                new Message(message, mood),
                button == "" ? new Label("Tap to go on", Letter.Note) { Align = .5f, Height = Space.Touch }
                    : new Button(button) { Height = Space.MainButton, Pressed = GoOn },
            ],
        };
    }

    protected override bool OnTap(SKPoint at)
    {
        Dismissed?.Invoke();
        return true;
    }

    void GoOn()
    {
        Leave();
        then?.Invoke();
    }
}
