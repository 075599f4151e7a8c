namespace Vantrel.Game;

/// <summary>The manager's assistant, on whatever page he is: she shows him what to press, and tells him what he should know.</summary>
public sealed class Assistant(GameManager game)
{
    HandPointer? Hand => game.PopupCanvas.Children.OfType<HandPointer>().FirstOrDefault();

    /// <summary>Her hand points at something, which may be covered, and waits for the manager to press it.</summary>
    public bool IsPointing => Hand != null;

    /// <summary>Points at what is to be pressed next. There is one hand: it leaves what it pointed at before.</summary>
    /// <param name="direction">Where the hand points.</param>
    /// <param name="then">Called when the manager has pressed it.</param>
    /// <param name="to">Where it is to be dragged, rather than pressed.</param>
    public void PointAt(Node target, Direction direction, Action? then = null, Node? to = null)
    {
        StopPointing();
        game.PopupCanvas.Add(new HandPointer(target, direction, then, to));
    }

    /// <summary>Points at something, if she hasn't yet.</summary>
    /// <param name="then">Called when the manager has pressed it.</param>
    public bool Point<T>(Gesture<T> gesture, T about, Action? then = null)
    {
        if (!game.Told.IsNew(gesture.Told)) return false;
        PointAt(gesture.Target(about), gesture.Direction, then);
        return true;
    }

    public void StopPointing() => Hand?.Destroy();

    /// <param name="button">Without one, a tap anywhere goes on.</param>
    /// <param name="then">Called when the manager has read it.</param>
    public void Say(string message, string button = "", Action? then = null, Mood mood = Mood.Normal)
    {
        game.Frame?.WasInterrupted = true;
        game.Show(new AdvicePopup(message, mood, button, then));
    }

    /// <summary>Says something, if she hasn't yet.</summary>
    /// <param name="then">Called when the manager has read it.</param>
    public bool Advise(Advice advice, Action? then = null)
    {
        if (!game.Told.IsNew(advice.Told)) return false;
        Say(advice.Message, advice.Button, () =>
        {
            if (advice.Log != "") game.Events.LogNewUser(advice.Log);
            then?.Invoke();
        }, advice.Mood);
        return true;
    }
}
