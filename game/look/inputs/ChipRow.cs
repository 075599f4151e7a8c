namespace Vantrel.Look;

/// <summary>A row of chips that scrolls horizontally, to select one of many views of the same contents.</summary>
public sealed class ChipRow : ScrollView
{
    readonly ToggleGroup group = new();

    public ChipRow(params (string Text, Icon Icon)[] chips)
    {
        IsHorizontal = true;
        Width = Screen.PageWidth;
        Shift = new(-Space.Edge, 0);
        Height = Space.Touch;
        var row = Add(new Row { Gap = Space.Small, Padding = new Inset(Space.Edge, 4) });
        foreach (var (text, icon) in chips)
            row.Add(new Chip(text, icon) { Name = text, Group = group });
        group.SelectedIndex = 0;
    }

    /// <summary>
    /// The index of the selected chip. Setting it doesn't raise <see cref="Changed"/>, which only reports the manager's
    /// own choices.
    /// </summary>
    public int SelectedIndex
    {
        get => group.SelectedIndex;
        set => group.SelectedIndex = value;
    }

    public event Action<int>? Changed
    {
        add => group.Changed += value;
        remove => group.Changed -= value;
    }

    /// <summary>Selects a chip as if the manager had pressed it.</summary>
    public void Select(int number) => group.Select(number);

    /// <summary>Unlike other scroll views, the row only handles keys while it has the focus.</summary>
    protected override bool OnUnhandledKey(KeyPress key) => false;

    sealed class Chip(string text, Icon icon) : Toggle
    {
        const float IconSize = 28;
        const float SideMargin = 18;
        const float TextLeft = SideMargin + IconSize + 10;

        static TextStyle Style => TextStyles.Label.WithSize(21) with { Capitals = false, Spacing = 0 };

        /// <summary>Scrolls the selected chip and its neighbours into view, to show that there are more.</summary>
        protected override void OnChange()
        {
            if (!IsOn || Parent is not { } row)
                return;
            ScrollIntoView();
            row.Children.ElementAtOrDefault(ChildIndex - 1)?.ScrollIntoView();
            row.Children.ElementAtOrDefault(ChildIndex + 1)?.ScrollIntoView();
        }

        protected override SKSize Measure(float available) =>
            new(TextLeft + Texts.MeasureWidth(text, Style) + SideMargin, Space.Touch - 8);

        protected override FocusOutline? FocusOutline => new(Bounds.Grown(-4), H / 2);

        /// <summary>Draws the icon and the text on a pill. The selected pill is raised, with a green outline.</summary>
        protected override void Draw(SKCanvas canvas)
        {
            var pill = Bounds.Grown(-2);
            float corner = pill.Height / 2;
            Fill fill = IsOn ? Fill.Vertical(Palette.RaisedTop.Lighten(.08f), Palette.RaisedLow) : Palette.Well;
            canvas.DrawBox(pill, corner, fill);
            if (!IsOn && (IsHovered || IsPressed))
                canvas.DrawBox(pill, corner, SKColors.White.WithOpacity(.07f));
            canvas.DrawOutline(pill, corner, IsOn ? Palette.Lime : Palette.Edge, width: IsOn ? 3 : 1.5f);
            canvas.DrawIcon(icon, SideMargin + IconSize / 2, H / 2, IconSize, IsOn ? Palette.Lime : Palette.Muted);
            canvas.DrawText(text, TextLeft, H / 2, Style.WithColor(IsOn ? Palette.Text : Palette.Muted));
        }
    }
}
