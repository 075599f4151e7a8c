namespace Vantrel.Trials;

/// <summary>Uses the controls of a page as a manager does: presses, drags and types.</summary>
sealed class SimulatedInput(Seat seat)
{
    const int MaxTextLength = 70;

    /// <summary>The longest time for which a button that repeats its action is held down.</summary>
    const float MaxHoldSeconds = 3;

    /// <summary>
    /// Buttons whose labels begin with one of these texts are never pressed, because they end the game or the club.
    /// </summary>
    static readonly string[] forbidden = ["Log out", "Quit", "Delete", "Exit", "Create a new club", "Play online"];

    Screen Screen => seat.Screen;

    /// <summary>
    /// All visible controls on the page, or only those in the popup over it. Disabled ones are included.
    /// </summary>
    public List<(Control Control, UserAction Action)> AvailableActions
    {
        get
        {
            var counts = new Dictionary<string, int>();
            var all = new List<(Control, UserAction)>();
            foreach (var control in (seat.Popup ?? seat.Game).DescendantsAndSelf().OfType<Control>())
            {
                if (!control.IsVisible || control is DropArea or { W: 0 } || IsUntouchable(control))
                    continue;
                string kind = KindOf(control);
                string says = control is TextEdit ? control.Name : ScreenReader.JoinedTextsOf(control);
                counts[kind] = counts.GetValueOrDefault(kind) + 1;
                if (!Array.Exists(forbidden, says.StartsWith))
                    all.Add((control, new(kind, counts[kind] - 1, says[..Math.Min(MaxTextLength, says.Length)])));
            }
            return all;
        }
    }

    /// <summary>
    /// Chooses a random action. A control that appears in every row of a list counts only once: otherwise, controls
    /// outside the list would hardly ever be chosen. Main buttons are chosen more often.
    /// </summary>
    public UserAction Choose(Random dice)
    {
        var page = seat.Popup ?? seat.Game.Page?.RootView;
        var all = AvailableActions.FindAll(one => DoesSomething(one.Control));
        // the bar and the menu are rarely chosen, because they are the same on every page
        if (dice.Next(12) > 0 && all.FindAll(one => page?.Contains(one.Control) == true) is { Count: > 0 } own)
            all = own;
        if (
            dice.Next(3) == 0
            && all.FindAll(one => one.Control is Button { Kind: ButtonKind.Primary }) is { Count: > 0 } main
        )
            all = main;
        if (all.Count == 0 || dice.Next(15) == 0)
            return UserAction.Escape;
        var kinds = all.GroupBy(one => one.Action.Kind).ToList();
        var kind = kinds[dice.Next(kinds.Count)].ToList();
        return kind[dice.Next(kind.Count)].Action with { Position = dice.NextSingle() };
    }

    static bool DoesSomething(Control control) =>
        control
            is { Enabled: true }
                and not Pressable { Locked: true }
                and (Toggle or Dropdown or not Pressable { Pressed: null, Tip: null });

    /// <summary>Returns the control of an action, or the one that has taken its place.</summary>
    public Control? Find(UserAction action)
    {
        var alike = AvailableActions.FindAll(one =>
            one.Action.Kind == action.Kind && (one.Action.Text == action.Text || one.Action.Index == action.Index)
        );
        return alike
            .OrderBy(one => one.Action.Text != action.Text)
            .ThenBy(one => one.Action.Index != action.Index)
            .FirstOrDefault()
            .Control;
    }

    /// <returns>Whether the action was possible.</returns>
    public bool Perform(UserAction action)
    {
        seat.AddStep($"{action}");
        if (action == UserAction.Escape)
        {
            seat.PressEscape();
            return true;
        }
        if (Find(action) is not { Enabled: true } control || !ScrollTo(control))
            return false;
        var place = control.ScreenArea;
        switch (control)
        {
            case TextEdit field:
                Screen.RunGuarded(() =>
                {
                    Screen.Focus.Set(field);
                    field.Text = "";
                    Screen.Focus.Type(
                        field.OnlyDigits ? $"{1 + (int)(action.Position * 30)}"
                        : action.Position < .5f ? "Green Hawks"
                        : "Old Owls"
                    );
                });
                break;
            case Draggable:
                var areas = Screen
                    .DescendantsAndSelf()
                    .OfType<DropArea>()
                    .Where(area => area is { IsVisible: true, Focusable: true } && IsSeen(area))
                    .ToList();
                if (areas.Count == 0)
                    return false;
                Drag(CenterOf(control), CenterOf(areas[(int)(action.Position * .999f * areas.Count)]));
                break;
            case Pressable button:
                Press(CenterOf(control), button.RepeatInterval == null ? .05f : MaxHoldSeconds * action.Position);
                break;
            default:
                Press(new(place.Left + place.Width * (.05f + .9f * action.Position), place.MidY));
                break;
        }
        seat.WaitForReaction();
        return true;
    }

    static SKPoint CenterOf(Node node) => new(node.ScreenArea.MidX, node.ScreenArea.MidY);

    void Press(SKPoint at, float seconds = .05f)
    {
        Screen.Pointer.Down(at);
        seat.Advance(seconds);
        Screen.Pointer.Up(at);
    }

    public void Drag(SKPoint from, SKPoint to)
    {
        const int Steps = 5;
        Screen.Pointer.Down(from);
        for (int i = 1; i <= Steps; i++)
        {
            seat.Advance(.05f);
            Screen.Pointer.Move(new(from.X + (to.X - from.X) * i / Steps, from.Y + (to.Y - from.Y) * i / Steps));
        }
        Screen.Pointer.Up(to);
    }

    /// <summary>Scrolls to a control. Returns false if something covers it.</summary>
    bool ScrollTo(Control control)
    {
        Screen.RunGuarded(() => control.ScrollIntoView());
        seat.Advance(.25f);
        return control is { IsVisible: true, Screen: not null }
            && IsSeen(control)
            && Screen.HitTest(CenterOf(control)) is { } met
            && (control.Contains(met) || met.Contains(control));
    }

    bool IsSeen(Node node) => Screen.Box.Contains(CenterOf(node));

    static bool IsUntouchable(Node? node)
    {
        while (node is { IgnoresInput: false })
            node = node.Parent;
        return node != null;
    }

    /// <summary>
    /// Describes a control by its type, label and name, and by the types of the nodes that contain it, up to its page.
    /// </summary>
    static string KindOf(Control control)
    {
        var path = new List<string>();
        for (Node? node = control; node != null; node = node.Parent)
        {
            if (node is not (Column or Row or ScrollView) || node == control)
                path.Add(node.GetType().Name);
            if (node is PageView or PopupView or FrameView)
                break;
        }
        string name = control.Name == control.GetType().Name ? "" : $"[{control.Name}]";
        return Findings.MaskNumbers($"{string.Join('<', path)}{(control as Button)?.Text}{name}");
    }
}
