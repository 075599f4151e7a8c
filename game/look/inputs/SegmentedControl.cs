namespace Vantrel.Look;

/// <summary>
/// Selects one of a few options side by side, such as the first or second innings. A highlight slides to the selected
/// option.
/// </summary>
public sealed class SegmentedControl : ToggleRow
{
    const float GlideSeconds = .2f;

    readonly ToggleGroup group = new();
    float highlight;

    public SegmentedControl(params string[] choices)
        : this([.. choices.Select(text => (text, (Icon?)null))]) { }

    public SegmentedControl(params (string Text, Icon? Icon)[] choices)
    {
        Height = 56;
        Padding = 5;
        Align = Align.Stretch;
        Bleed = Space.Small;
        foreach (var (text, icon) in choices)
            Add(
                new Segment(this, text, icon)
                {
                    Name = text,
                    Grow = 1,
                    TouchMargin = Space.Small,
                    Group = group,
                }
            );
        group.SelectedIndex = 0;
    }

    /// <summary>
    /// The index of the selected segment. Setting it doesn't raise <see cref="Changed"/>, which only reports the
    /// manager's own choices.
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

    /// <summary>Selects a segment as if the manager had pressed it.</summary>
    public void Select(int number) => group.Select(number);

    /// <summary>Shows or hides a segment. If the selected one is hidden, the first one is selected instead.</summary>
    public void SetVisible(int number, bool visible)
    {
        Children[number].Active = visible;
        if (!visible && SelectedIndex == number)
            Select(0);
        else
            MoveHighlight();
    }

    void MoveHighlight() =>
        this.Animate(
            "Light",
            highlight,
            Children.Take(SelectedIndex).Count(choice => choice.Active),
            GlideSeconds,
            now =>
            {
                highlight = now;
                Invalidate();
            }
        );

    protected override void Draw(SKCanvas canvas)
    {
        bool isClassic = ClassicPanel.IsUsedIn(this);
        float corner = isClassic ? ClassicPanel.CornerRadius : H * .34f;
        float wide = (W - 2 * Padding.Left) / Children.Count(choice => choice.Active);
        Panel.Paint(canvas, Box, ClassicPanel.ToneOf(this, Tone.Well), corner);
        var highlightArea = SKRect.Create(Padding.Left + highlight * wide, Padding.Top, wide, H - 2 * Padding.Top);
        canvas.Box(
            highlightArea,
            corner - 4,
            isClassic
                ? Fill.Vertical(Palette.Cream, Palette.Cream.Darker(.14f))
                : Fill.Vertical(Palette.RaisedTop.Lighter(.08f), Palette.RaisedLow)
        );
        canvas.Outline(
            highlightArea,
            corner - 4,
            Fill.Vertical(SKColors.White.Opacity(.35f), SKColors.White.Opacity(.06f))
        );
    }

    sealed class Segment(SegmentedControl control, string text, Icon? icon) : Toggle
    {
        const float IconSize = 26;

        protected override void OnChange()
        {
            if (IsOn)
                control.MoveHighlight();
        }

        protected override FocusOutline? FocusOutline => new(Box.Grown(-4), H * .3f);

        protected override void Draw(SKCanvas canvas)
        {
            float corner = H * .34f;
            if (IsHovered && !IsOn)
                canvas.Box(Box, corner, SKColors.White.Opacity(.06f));
            float iconSpace = icon == null ? 0 : IconSize + 8;
            var (ink, quiet) = ClassicPanel.IsUsedIn(this)
                ? (Palette.Ink, Palette.Cream.Opacity(.75f))
                : (Palette.Text, Palette.Muted);
            var (shown, style) = Texts.Fit(
                text,
                TextStyles.SmallButton.Sized(Math.Min(21, H * .5f)).In(IsOn ? ink : quiet),
                W - iconSpace - 12
            );
            float left = (W - Texts.Width(shown, style) - iconSpace) / 2;
            if (icon is { } kind)
                canvas.Icon(
                    kind,
                    left + IconSize / 2,
                    H / 2,
                    IconSize,
                    !IsOn ? quiet
                        : ink == Palette.Ink ? ink
                        : Palette.Lime
                );
            canvas.Text(shown, left + iconSpace, H / 2, style);
        }
    }
}
