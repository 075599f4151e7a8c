namespace Vantrel.Stage;

/// <summary>One of several texts, chosen from a list that opens beside it.</summary>
public abstract class DropDown : Pressable
{
    PopOver? list;

    public IReadOnlyList<string> Options { get; set { field = value; Refit(); } } = [];

    /// <summary>The chosen one's number, or -1. Setting it doesn't call <see cref="Changed"/>, which tells what the manager does.</summary>
    public int Chosen { get; set { field = value; Refit(); } } = -1;

    public Action<int>? Changed { get; set; }

    /// <summary>Said while nothing is chosen.</summary>
    public string Hint { get; init; } = "";

    protected string Text => Options.ElementAtOrDefault(Chosen) ?? Hint;

    protected bool Open => list is { Destroyed: false, Untouchable: false };

    /// <summary>An option as the list shows it.</summary>
    protected abstract Pressable BuildOption(string text, bool chosen);

    /// <summary>The ground of the list; the options are put into it.</summary>
    protected abstract Bubble BuildList();

    public override void Press()
    {
        if (!CanPress || Open) return;
        base.Press();
        var options = new List();
        for (int i = 0; i < Options.Count; i++)
        {
            int number = i;
            var option = options.Add(BuildOption(Options[i], i == Chosen));
            option.Pressed = () =>
            {
                list!.Leave();
                Choose(number);
            };
        }
        var bubble = BuildList();
        bubble.Width = W;
        bubble.Add(new Scroll { Grow = 1, Child = options });
        bool byKey = Screen!.Focus.ByKey;
        list = Screen.Above.Add(new PopOver(this, bubble));
        if (options.Children.ElementAtOrDefault(Math.Max(0, Chosen)) is not { } first) return;
        Screen.Focus.Set(first, byKey);
        first.Reveal();
    }

    void Choose(int number)
    {
        if (number == Chosen) return;
        Chosen = number;
        Changed?.Invoke(number);
    }

    /// <summary>The arrow keys choose without the list.</summary>
    protected internal override bool OnKey(KeyPress key)
    {
        int to = Chosen + key.Key switch { Key.Up => -1, Key.Down => 1, _ => 0 };
        if (!Focused || !Enabled || to == Chosen || to < 0 || to >= Options.Count) return base.OnKey(key);
        Choose(to);
        return true;
    }

    sealed class List : Column
    {
        protected internal override bool OnKey(KeyPress key)
        {
            int by = key.Key switch { Key.Up => -1, Key.Down => 1, _ => 0 };
            if (by == 0 || Children.ElementAtOrDefault((Screen!.Focus.Node?.Order ?? -1) + by) is not { } next) return false;
            Screen.Focus.Set(next, byKey: true);
            next.Reveal();
            return true;
        }
    }
}
