namespace Vantrel.Game;

/// <summary>The manager's assistant. On any page, she can point at what should be pressed, and give advice.</summary>
public sealed class Assistant(GameManager game)
{
    HandPointer? Hand => game.PopupLayer.Children.OfType<HandPointer>().FirstOrDefault();

    /// <summary>
    /// Whether the assistant's hand is waiting for the manager to press its target, which may be covered at the moment.
    /// </summary>
    public bool IsPointing => Hand != null;

    /// <summary>
    /// Points at the part that should be pressed next. There is only one hand, so it stops pointing at its previous
    /// target.
    /// </summary>
    /// <param name="then">Called when the manager has pressed the target.</param>
    /// <param name="to">The node to which the target should be dragged. Null if the target should be pressed.</param>
    public void PointAt(Node target, Direction direction, Action? then = null, Node? to = null)
    {
        StopPointing();
        game.PopupLayer.Add(new HandPointer(target, direction, then, to));
    }

    /// <summary>
    /// Points at something, unless the manager has been shown it before. Returns whether the hand appears.
    /// </summary>
    /// <param name="then">Called when the manager has pressed the target.</param>
    public bool ShowGesture<T>(PointingHint<T> gesture, T about, Action? then = null)
    {
        if (!game.SeenHints.TryAddLesson(gesture.Key))
            return false;
        PointAt(gesture.Target(about), gesture.Direction, then);
        return true;
    }

    public void StopPointing() => Hand?.Destroy();

    /// <param name="button">The button's text. If it is empty, a tap anywhere continues.</param>
    /// <param name="then">Called when the manager continues.</param>
    public void Say(string message, string button = "", Action? then = null, Mood mood = Mood.Normal)
    {
        game.Frame?.WasInterrupted = true;
        game.Show(new AdvicePopup(message, mood, button, then));
    }

    /// <summary>Gives advice, unless the manager has seen it before. Returns whether the message appears.</summary>
    /// <param name="then">Called when the manager continues.</param>
    public bool Advise(Advice advice, Action? then = null)
    {
        if (!game.SeenHints.TryAddLesson(advice.Key))
            return false;
        Say(
            advice.Message,
            advice.Button,
            () =>
            {
                if (advice.Log != "")
                    game.Events.LogForNewManager(advice.Log);
                then?.Invoke();
            },
            advice.Mood
        );
        return true;
    }
}
