namespace Vantrel.Stage;

/// <summary>
/// Remembers what Enter and Space have pressed, to ignore presses that can't be meant for what has just appeared: the second of a double press, and
/// those of a manager who quickly presses Enter to get through several texts.
/// </summary>
sealed class PressMemory(Screen screen)
{
    /// <summary>Seconds for which a manager who presses Enter to get through texts continues without looking.</summary>
    const double Echo = 1;

    double pressedAt;

    /// <summary>How long the result of the last press has been visible.</summary>
    Sight? next;

    bool hasLedOn;

    /// <summary>The time from which on the manager can have noticed the <see cref="Proposed"/> button.</summary>
    double seenFrom;

    double restsUntil;

    /// <summary>The node pressed last; null if other keys have been used since.</summary>
    public Node? Pressed { get; private set; }

    /// <summary>The popup in which a button was last pressed.</summary>
    public Node? Answered { get; private set; }

    /// <summary>The main button that Enter has focused but not pressed yet.</summary>
    public Node? Proposed { get; set; }

    /// <summary>Ignores presses for some seconds, after something that the manager was using has closed automatically.</summary>
    public void Rest(double seconds) => restsUntil = screen.Time.Wall + seconds;

    /// <summary>Called when another page has opened.</summary>
    public void LeadOn() => hasLedOn = true;

    /// <summary>Whether the manager can have meant what the key would do now.</summary>
    /// <param name="focused">The node that the key would press.</param>
    public bool IsMeant(KeyPress key, Node? focused, List<Node> reachable)
    {
        double now = screen.Time.Wall, since = now - pressedAt;
        if (now < restsUntil && (key.Presses || key.Key == Key.Tab)) return false;
        if (key.Presses)
        {
            bool isOver = Pressed != null && (hasLedOn || !reachable.Contains(Pressed));
            if (isOver && (since < Pointer.DoubleClick || next is { HasCome: false })) return false;
            // nor is a button meant that has just appeared behind the last of several texts
            if (focused != null && focused == Proposed && now < seenFrom) return false;
            (Proposed, seenFrom) = (null, isOver && since < Echo ? now + Echo : now);
        }
        else Pressed = null;
        hasLedOn = false;
        return true;
    }

    /// <param name="scope">The popup or screen in which the node lies.</param>
    public void Note(Node pressed, Node scope)
    {
        (Pressed, pressedAt, next) = (pressed, screen.Time.Wall, new(screen));
        if (pressed is Pressable) Answered = scope;
    }
}
