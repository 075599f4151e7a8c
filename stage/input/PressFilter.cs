namespace Vantrel.Stage;

/// <summary>
/// Ignores presses of Enter and Space that can't be meant for what has just appeared: the second of a double press, and
/// one press too many by a manager who quickly closes several messages.
/// </summary>
sealed class PressFilter(Screen screen)
{
    /// <summary>
    /// A manager who closes one message after another may press Enter again within this many seconds, without looking
    /// at what has appeared.
    /// </summary>
    const double RepeatSeconds = 1;

    double pressedAt;

    /// <summary>Measures how long the result of the last press has been visible.</summary>
    VisibilityTimer? newContent;

    bool hasPageChanged;

    /// <summary>
    /// From this time on, a press of the <see cref="ProposedButton"/> counts, because the manager has had time to
    /// notice the button.
    /// </summary>
    double noticedFrom;

    /// <summary>Until this time, all presses are ignored.</summary>
    double ignoresUntil;

    /// <summary>The node pressed last; null if other keys have been used since.</summary>
    public Node? PressedNode { get; private set; }

    /// <summary>The popup in which a button was last pressed.</summary>
    public Node? LastScope { get; private set; }

    /// <summary>The main button that Enter has focused but not pressed yet.</summary>
    public Node? ProposedButton { get; set; }

    /// <summary>
    /// Ignores presses for some seconds, after something that the manager was using has closed automatically.
    /// </summary>
    public void IgnorePresses(double seconds) => ignoresUntil = screen.Time.Wall + seconds;

    /// <summary>Called when another page has opened.</summary>
    public void OnPageOpened() => hasPageChanged = true;

    /// <summary>
    /// Accepts a key only if the manager meant it for the current page, and not for something that has just disappeared
    /// from it.
    /// </summary>
    /// <param name="focusedNode">The node that the key would press.</param>
    public bool TryAccept(KeyPress key, Node? focusedNode, List<Node> reachableNodes)
    {
        bool isIgnored = screen.Time.Wall < ignoresUntil && (key.PressesButtons || key.Key == Key.Tab);
        if (isIgnored)
            return false;
        if (key.PressesButtons)
        {
            bool isAccepted = TryAcceptPress(focusedNode, reachableNodes);
            if (!isAccepted)
                return false;
        }
        else
            PressedNode = null;
        hasPageChanged = false;
        return true;
    }

    /// <summary>
    /// Refuses two kinds of presses: the second of a double press if the first one has changed the content, and a press
    /// of a main button that the manager can't have noticed yet.
    /// </summary>
    bool TryAcceptPress(Node? focusedNode, List<Node> reachableNodes)
    {
        double now = screen.Time.Wall;
        double secondsSincePress = now - pressedAt;

        // the second of two quick presses was meant for what the first one has replaced
        bool hasContentChanged = PressedNode != null && (hasPageChanged || !reachableNodes.Contains(PressedNode));
        bool isDoublePress = secondsSincePress < Pointer.DoubleClickSeconds || newContent is { IsDrawn: false };
        if (hasContentChanged && isDoublePress)
            return false;

        // a main button that appears after several messages only counts as pressed once the manager has had time to
        // notice it
        bool isProposedButton = focusedNode != null && focusedNode == ProposedButton;
        if (isProposedButton && now < noticedFrom)
            return false;
        ProposedButton = null;

        bool closesMessagesQuickly = hasContentChanged && secondsSincePress < RepeatSeconds;
        noticedFrom = closesMessagesQuickly ? now + RepeatSeconds : now;
        return true;
    }

    /// <param name="scope">The popup or screen in which the node lies.</param>
    public void RecordPress(Node pressed, Node scope)
    {
        PressedNode = pressed;
        pressedAt = screen.Time.Wall;
        newContent = new(screen);
        if (pressed is Pressable)
            LastScope = scope;
    }
}
