/*
 * Shows a row of chips, each a text with an optional note, and keeps track of the selected one.
 * Show builds a chip for each choice and ties it to the shared ToggleGroup, which holds the
 * selection; SelectedIndex and Changed pass straight through to that group. Until Show has run
 * there are no chips, so ScrollToChosen finds nothing to scroll to.
 */
namespace Vantrel.Game;

/// <summary>Lets the manager choose one of several short texts in a scrollable row.</summary>
public sealed class ChipPicker : CaptionedInput
{
    readonly ToggleRow chips = new() { Gap = Space.Small };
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
                Child = new Row { Padding = new Inset(Space.Medium + 4, 4), Children = [chips] },
            }
        );

    public int SelectedIndex
    {
        get => group.SelectedIndex;
        set => group.SelectedIndex = value;
    }

    /// <summary>
    /// The index is read when the deferred call runs, so a selection made in the meantime counts.
    /// Nothing happens without a Screen or for an index that has no chip, such as -1.
    /// </summary>
    public void ScrollToChosen() =>
        Screen?.Defer(() => chips.Children.ElementAtOrDefault(SelectedIndex)?.ScrollIntoView());

    /// <summary>Raised with the index of the text that the manager has selected.</summary>
    public event Action<int>? Changed
    {
        add => group.Changed += value;
        remove => group.Changed -= value;
    }

    /// <param name="choices">The texts, each with an optional note below it.</param>
    public void Show(IEnumerable<(string Text, string Note)> choices)
    {
        // Read before the group is cleared, so the selection is kept by position, not by text:
        // index 4 of five choices becomes 2 when three follow. An empty list ends at -1.
        int selected = Math.Max(0, SelectedIndex);
        chips.DestroyChildren();
        group.Clear();
        foreach (var (text, note) in choices)
            chips.Add(new Chip(text, note) { Group = group });
        group.SelectedIndex = Math.Min(selected, chips.Children.Count - 1);
    }

    sealed class Chip : FramedToggle
    {
        static readonly TextStyle noteStyle = TextStyles.TinyNote;

        readonly string text;
        readonly string note;

        public Chip(string text, string note)
        {
            this.text = text;
            this.note = note;
            Name = text;
            Bleed = Space.Small;
        }

        protected override SKSize Measure(float available)
        {
            float textWidth = Math.Max(
                Texts.MeasureWidth(text, TextStyles.SmallFigure),
                Texts.MeasureWidth(note, noteStyle)
            );
            // A measured width of 60 is raised to the minimum of 104, while 100 gives 136.
            return new(Math.Max(104, textWidth + 36), 68);
        }

        protected override void Draw(SKCanvas canvas)
        {
            DrawFrame(canvas);
            // Without a note the text sits at half the height; otherwise it moves up to make room
            // for the note at 49.
            float textY = note == "" ? H / 2 : 25;
            canvas.DrawText(
                text,
                W / 2,
                textY,
                TextStyles.SmallFigure.WithColor(IsOn ? Palette.Text : Palette.Muted),
                .5f
            );
            canvas.DrawText(note, W / 2, 49, noteStyle.WithColor(IsOn ? Palette.Text : Palette.Disabled), .5f);
        }
    }
}
