namespace Vantrel.Trials;

/// <summary>Uses the controls of a page as a manager does: presses, drags and types.</summary>
sealed class Hand(Seat seat)
{
    const int MostWords = 70;

    /// <summary>The longest time for which a button is held down, in seconds, if it repeats its action.</summary>
    const float LongestHold = 3;

    /// <summary>The beginnings of texts on buttons that are never pressed, because they end the game or the club.</summary>
    static readonly string[] never = ["Log out", "Quit", "Delete", "Exit", "Create a new club", "Play online"];

    Screen Screen => seat.Screen;

    /// <summary>All visible controls on the page, or only those in the popup over it. Disabled ones are included.</summary>
    public List<(Control Control, Deed Deed)> Offered
    {
        get
        {
            var counts = new Dictionary<string, int>();
            var all = new List<(Control, Deed)>();
            foreach (var control in (seat.Popup ?? seat.Game).All().OfType<Control>())
            {
                if (!control.Shown || control is DropArea or { W: 0 } || IsUntouchable(control)) continue;
                string kind = KindOf(control), says = control is TextEdit ? control.Name : Face.WordsOf(control);
                counts[kind] = counts.GetValueOrDefault(kind) + 1;
                if (!Array.Exists(never, says.StartsWith)) all.Add((control, new(kind, counts[kind] - 1, says[..Math.Min(MostWords, says.Length)])));
            }
            return all;
        }
    }

    /// <summary>Chooses a random action. A control that exists once is as likely as one that is in every row, and main buttons are chosen often.</summary>
    public Deed Choose(Random dice)
    {
        var page = seat.Popup ?? seat.Game.Page?.Page;
        var all = Offered.FindAll(one => DoesSomething(one.Control));
        // the bar and the menu are seldom chosen, because they are the same on every page
        if (dice.Next(12) > 0 && all.FindAll(one => page?.Holds(one.Control) == true) is { Count: > 0 } own) all = own;
        if (dice.Next(3) == 0 && all.FindAll(one => one.Control is Button { Kind: ButtonKind.Primary }) is { Count: > 0 } main) all = main;
        if (all.Count == 0 || dice.Next(15) == 0) return Deed.Escape;
        var kinds = all.GroupBy(one => one.Deed.Kind).ToList();
        var kind = kinds[dice.Next(kinds.Count)].ToList();
        return kind[dice.Next(kind.Count)].Deed with { At = dice.NextSingle() };
    }

    static bool DoesSomething(Control control) =>
        control is { Enabled: true } and not Pressable { Locked: true } and (Toggle or Dropdown or not Pressable { Pressed: null, Tip: null });

    /// <summary>Returns the control of an action, or the one that is in its place now.</summary>
    public Control? Find(Deed deed)
    {
        var alike = Offered.FindAll(one => one.Deed.Kind == deed.Kind && (one.Deed.Says == deed.Says || one.Deed.Nth == deed.Nth));
        return alike.OrderBy(one => one.Deed.Says != deed.Says).ThenBy(one => one.Deed.Nth != deed.Nth).FirstOrDefault().Control;
    }

    /// <returns>Whether the action was possible.</returns>
    public bool Do(Deed deed)
    {
        seat.Note($"{deed}");
        if (deed == Deed.Escape)
        {
            seat.Escape();
            return true;
        }
        if (Find(deed) is not { Enabled: true } control || !Reach(control)) return false;
        var place = control.OnScreen;
        switch (control)
        {
            case TextEdit field:
                Screen.Guarded(() =>
                {
                    Screen.Focus.Set(field);
                    field.Text = "";
                    Screen.Focus.Type(field.Digits ? $"{1 + (int)(deed.At * 30)}" : deed.At < .5f ? "Green Hawks" : "Old Owls");
                });
                break;
            case Draggable:
                var areas = Screen.All().OfType<DropArea>().Where(area => area is { Shown: true, Focusable: true } && IsSeen(area)).ToList();
                if (areas.Count == 0) return false;
                Drag(Middle(control), Middle(areas[(int)(deed.At * .999f * areas.Count)]));
                break;
            case Pressable button: Press(Middle(control), button.Repeats == null ? .05f : LongestHold * deed.At); break;
            default: Press(new(place.Left + place.Width * (.05f + .9f * deed.At), place.MidY)); break;
        }
        seat.Settle();
        return true;
    }

    static SKPoint Middle(Node node) => new(node.OnScreen.MidX, node.OnScreen.MidY);

    void Press(SKPoint at, float seconds = .05f)
    {
        Screen.Pointer.Down(at);
        seat.Live(seconds);
        Screen.Pointer.Up(at);
    }

    public void Drag(SKPoint from, SKPoint to)
    {
        const int Steps = 5;
        Screen.Pointer.Down(from);
        for (int i = 1; i <= Steps; i++)
        {
            seat.Live(.05f);
            Screen.Pointer.Move(new(from.X + (to.X - from.X) * i / Steps, from.Y + (to.Y - from.Y) * i / Steps));
        }
        Screen.Pointer.Up(to);
    }

    /// <summary>Scrolls to a control. Returns false if something covers it.</summary>
    bool Reach(Control control)
    {
        Screen.Guarded(() => control.Reveal());
        seat.Live(.25f);
        return control is { Shown: true, Screen: not null } && IsSeen(control) && Screen.Hit(Middle(control)) is { } met
            && (control.Holds(met) || met.Holds(control));
    }

    bool IsSeen(Node node) => Screen.Box.Contains(Middle(node));

    static bool IsUntouchable(Node? node)
    {
        while (node is { Untouchable: false }) node = node.Parent;
        return node != null;
    }

    /// <summary>Describes the place of a control by the parts around it, up to its page.</summary>
    static string KindOf(Control control)
    {
        var path = new List<string>();
        for (Node? node = control; node != null; node = node.Parent)
        {
            if (node is not (Column or Row or Scroll) || node == control) path.Add(node.GetType().Name);
            if (node is PageView or PopupView or FrameView) break;
        }
        string name = control.Name == control.GetType().Name ? "" : $"[{control.Name}]";
        return Findings.Plain($"{string.Join('<', path)}{(control as Button)?.Text}{name}");
    }
}
