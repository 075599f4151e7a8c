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
            var countsByKind = new Dictionary<string, int>();
            var actions = new List<(Control, UserAction)>();
            foreach (var control in (seat.Popup ?? seat.Game).DescendantsAndSelf().OfType<Control>())
            {
                if (!control.IsVisible || control is DropArea or { W: 0 } || IsUntouchable(control))
                    continue;
                string kind = KindOf(control);
                int index = countsByKind.GetValueOrDefault(kind);
                countsByKind[kind] = index + 1;
                string text = control is TextEdit ? control.Name : ScreenReader.JoinedTextsOf(control);
                if (Array.Exists(forbidden, text.StartsWith))
                    continue;
                string shortText = text[..Math.Min(MaxTextLength, text.Length)];
                actions.Add((control, new(kind, index, shortText)));
            }
            return actions;
        }
    }

    /// <summary>
    /// Chooses a random action. A control that appears in every row of a list counts only once: otherwise, controls
    /// outside the list would hardly ever be chosen. Main buttons are chosen more often.
    /// </summary>
    public UserAction Choose(Random dice)
    {
        var page = seat.Popup ?? seat.Game.Page?.RootView;
        var options = AvailableActions.FindAll(option => DoesSomething(option.Control));
        // the bar and the menu are rarely chosen, because they are the same on every page
        if (dice.Next(12) > 0)
            PreferOptions(control => page?.Contains(control) == true);
        if (dice.Next(3) == 0)
            PreferOptions(control => control is Button { Kind: ButtonKind.Primary });
        if (options.Count == 0 || dice.Next(15) == 0)
            return UserAction.Escape;
        var optionsByKind = options.GroupBy(option => option.Action.Kind).ToList();
        var optionsOfKind = optionsByKind[dice.Next(optionsByKind.Count)].ToList();
        return optionsOfKind[dice.Next(optionsOfKind.Count)].Action with { Position = dice.NextSingle() };

        // leaves only the options that meet a condition, if there are any
        void PreferOptions(Func<Control, bool> condition)
        {
            var preferredOptions = options.FindAll(option => condition(option.Control));
            if (preferredOptions.Count > 0)
                options = preferredOptions;
        }
    }

    static bool DoesSomething(Control control) =>
        control
            is { Enabled: true }
                and not Pressable { Locked: true }
                and (Toggle or Dropdown or not Pressable { Pressed: null, Tip: null });

    /// <summary>Returns the control of an action, or the one that has taken its place.</summary>
    public Control? Find(UserAction action)
    {
        var sameKind = AvailableActions.FindAll(option => option.Action.Kind == action.Kind);
        return sameKind
            .Where(option => option.Action.Text == action.Text || option.Action.Index == action.Index)
            .OrderByDescending(option => option.Action.Text == action.Text)
            .ThenByDescending(option => option.Action.Index == action.Index)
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
        switch (control)
        {
            case TextEdit field:
                Screen.RunGuarded(() => EnterText(field, action.Position));
                break;
            case Draggable:
                var dropAreas = Screen
                    .DescendantsAndSelf()
                    .OfType<DropArea>()
                    .Where(area => area is { IsVisible: true, Focusable: true } && IsSeen(area))
                    .ToList();
                if (dropAreas.Count == 0)
                    return false;
                var target = dropAreas[(int)(action.Position * .999f * dropAreas.Count)];
                Drag(CenterOf(control), CenterOf(target));
                break;
            case Pressable { RepeatInterval: not null }:
                Press(CenterOf(control), MaxHoldSeconds * action.Position);
                break;
            case Pressable:
                Press(CenterOf(control));
                break;
            default:
                var area = control.ScreenArea;
                float x = area.Left + area.Width * (.05f + .9f * action.Position);
                Press(new(x, area.MidY));
                break;
        }
        seat.WaitForReaction();
        return true;
    }

    /// <param name="choice">Decides which text is entered, from 0 to 1.</param>
    void EnterText(TextEdit field, float choice)
    {
        Screen.Focus.Set(field);
        field.Text = "";
        string name = choice < .5f ? "Green Hawks" : "Old Owls";
        int number = 1 + (int)(choice * 30);
        Screen.Focus.Type(field.OnlyDigits ? $"{number}" : name);
    }

    static SKPoint CenterOf(Node node) => new(node.ScreenArea.MidX, node.ScreenArea.MidY);

    void Press(SKPoint point, float seconds = .05f)
    {
        Screen.Pointer.Down(point);
        seat.Advance(seconds);
        Screen.Pointer.Up(point);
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
        if (control is not { IsVisible: true, Screen: not null } || !IsSeen(control))
            return false;
        var hitNode = Screen.HitTest(CenterOf(control));
        return hitNode != null && (control.Contains(hitNode) || hitNode.Contains(control));
    }

    bool IsSeen(Node node) => Screen.Bounds.Contains(CenterOf(node));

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
