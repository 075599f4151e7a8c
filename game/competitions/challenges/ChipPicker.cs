namespace Vantrel.Game;

/// <summary>Lets the manager choose one of several short texts in a scrollable row.</summary>
public sealed class ChipPicker : CaptionedInput
{
    readonly ToggleRow line = new() { Gap = Space.Small };
    readonly ToggleGroup group = new();

    public ChipPicker(string caption)
        : base(caption) =>
        Add(
            new ScrollView
            {
                IsHorizontal = true,
                Width = Screen.PageWidth - 2 * Space.Edge,
                Shift = new(-Space.Medium - 4, 0),
                Height = 76,
                Child = new Row { Padding = new Inset(Space.Medium + 4, 4), Children = [line] },
            }
        );

    public int SelectedIndex
    {
        get => group.SelectedIndex;
        set => group.SelectedIndex = value;
    }

    public void ScrollToChosen() =>
        Screen?.Defer(() => line.Children.ElementAtOrDefault(SelectedIndex)?.ScrollIntoView());

    /// <summary>Raised with the index of the text that the manager has selected.</summary>
    public event Action<int>? Changed
    {
        add => group.Changed += value;
        remove => group.Changed -= value;
    }

    /// <param name="choices">The texts, each with an optional note below it.</param>
    public void Show(IEnumerable<(string Text, string Note)> choices)
    {
        int chosen = Math.Max(0, SelectedIndex);
        line.DestroyChildren();
        group.Clear();
        foreach (var (text, below) in choices)
            line.Add(new Chip(text, below) { Group = group });
        group.SelectedIndex = Math.Min(chosen, line.Children.Count - 1);
    }

    sealed class Chip : FramedToggle
    {
        static readonly TextStyle small = TextStyles.SmallNote.Sized(17);

        readonly string text,
            below;

        public Chip(string text, string below)
        {
            this.text = text;
            this.below = below;
            Name = text;
            Bleed = Space.Small;
        }

        protected override SKSize Measure(float available) =>
            new(Math.Max(104, Math.Max(Texts.Width(text, TextStyles.SmallFigure), Texts.Width(below, small)) + 36), 68);

        protected override void Draw(SKCanvas canvas)
        {
            DrawFrame(canvas);
            canvas.Text(
                text,
                W / 2,
                below == "" ? H / 2 : 25,
                TextStyles.SmallFigure.In(IsOn ? Palette.Text : Palette.Muted),
                .5f
            );
            canvas.Text(below, W / 2, 49, small.In(IsOn ? Palette.Text : Palette.Disabled), .5f);
        }
    }
}
