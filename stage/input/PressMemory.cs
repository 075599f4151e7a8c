namespace Vantrel.Stage;

/// <summary>
/// What the manager has pressed last with Enter or Space. Whoever presses twice, or his way through words, doesn't mean what that has led to.
/// </summary>
sealed class PressMemory(Screen screen)
{
    /// <summary>Seconds in which somebody who presses his way through words goes on without looking.</summary>
    const double Echo = 1;

    double pressedAt;

    /// <summary>What the last press has led to.</summary>
    Sight? next;

    bool hasLedOn;

    /// <summary>From when on he has seen what was proposed.</summary>
    double seenFrom;

    double restsUntil;

    /// <summary>Null: he has used other keys since.</summary>
    public Node? Pressed { get; private set; }

    /// <summary>The popup in which he has pressed a button last.</summary>
    public Node? Answered { get; private set; }

    /// <summary>The main button to which Enter has only led: he hasn't chosen it yet.</summary>
    public Node? Proposed { get; set; }

    /// <summary>What he was at has gone by itself: a key that comes too late for it is meant for nothing that lies behind.</summary>
    public void Rest(double seconds) => restsUntil = screen.Time.Wall + seconds;

    /// <summary>Another page is there now.</summary>
    public void LeadOn() => hasLedOn = true;

    /// <summary>Whether he means what a key would do now.</summary>
    /// <param name="focused">What it would press.</param>
    public bool IsMeant(KeyPress key, Node? focused, List<Node> reachable)
    {
        double now = screen.Time.Wall, since = now - pressedAt;
        if (now < restsUntil && (key.Presses || key.Key == Key.Tab)) return false;
        if (key.Presses)
        {
            bool isOver = Pressed != null && (hasLedOn || !reachable.Contains(Pressed));
            if (isOver && (since < Pointer.DoubleClick || next is { HasCome: false })) return false;
            // nor does he mean what he finds behind the last of several words
            if (focused != null && focused == Proposed && now < seenFrom) return false;
            (Proposed, seenFrom) = (null, isOver && since < Echo ? now + Echo : now);
        }
        else Pressed = null;
        hasLedOn = false;
        return true;
    }

    /// <param name="scope">In which the node lies.</param>
    public void Note(Node pressed, Node scope)
    {
        (Pressed, pressedAt, next) = (pressed, screen.Time.Wall, new(screen));
        if (pressed is Pressable) Answered = scope;
    }
}
