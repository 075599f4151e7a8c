namespace Vantrel.Look;

/// <summary>
/// Selects one of a few options side by side, such as the first or second innings. A highlight slides to the selected
/// option.
/// </summary>
public sealed class SegmentedControl : ToggleRow
{
    const float GlideSeconds = .2f;

    readonly ToggleGroup group = new();

    /// <summary>The position of the highlight, as the index of a visible segment.</summary>
    float highlightPosition;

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

    void MoveHighlight()
    {
        int newPosition = Children.Take(SelectedIndex).Count(segment => segment.Active);
        this.Animate("Light", highlightPosition, newPosition, GlideSeconds, SetHighlightPosition);
    }

    void SetHighlightPosition(float position)
    {
        highlightPosition = position;
        Invalidate();
    }

    /// <summary>Draws the track, and the highlight where it has slid to.</summary>
    protected override void Draw(SKCanvas canvas)
    {
        bool isClassic = ClassicPanel.IsUsedIn(this);
        float corner = isClassic ? ClassicPanel.CornerRadius : H * .34f;
        Panel.Paint(canvas, Bounds, ClassicPanel.ToneOf(this, Tone.Well), corner);

        float segmentWidth = (W - 2 * Padding.Left) / Children.Count(segment => segment.Active);
        float highlightLeft = Padding.Left + highlightPosition * segmentWidth;
        var highlight = SKRect.Create(highlightLeft, Padding.Top, segmentWidth, H - 2 * Padding.Top);
        var fill = isClassic
            ? Fill.Vertical(Palette.Cream, Palette.Cream.Darken(.14f))
            : Fill.Vertical(Palette.RaisedTop.Lighten(.08f), Palette.RaisedLow);
        var gloss = Fill.Vertical(SKColors.White.WithOpacity(.35f), SKColors.White.WithOpacity(.06f));
        canvas.DrawBox(highlight, radius: corner - 4, fill);
        canvas.DrawOutline(highlight, radius: corner - 4, gloss);
    }

    sealed class Segment(SegmentedControl control, string text, Icon? icon) : Toggle
    {
        const float IconSize = 26;

        protected override void OnChange()
        {
            if (IsOn)
                control.MoveHighlight();
        }

        protected override FocusOutline? FocusOutline => new(Bounds.Grown(-4), H * .3f);

        /// <summary>Draws the icon and the text side by side, centred in the segment.</summary>
        protected override void Draw(SKCanvas canvas)
        {
            if (IsHovered && !IsOn)
                canvas.DrawBox(Bounds, radius: H * .34f, SKColors.White.WithOpacity(.06f));
            var (textColor, iconColor) = GetColors();
            var textStyle = TextStyles.SmallButton.WithSize(Math.Min(21, H * .5f)).WithColor(textColor);
            float iconSpace = icon == null ? 0 : IconSize + 8;
            var (shown, style) = Texts.Fit(text, textStyle, W - iconSpace - 12);
            float left = (W - Texts.MeasureWidth(shown, style) - iconSpace) / 2;
            if (icon is { } kind)
                canvas.DrawIcon(kind, left + IconSize / 2, H / 2, IconSize, iconColor);
            canvas.DrawText(shown, left + iconSpace, H / 2, style);
        }

        (SKColor Text, SKColor Icon) GetColors()
        {
            bool isClassic = ClassicPanel.IsUsedIn(this);
            if (IsOn)
                return isClassic ? (Palette.Ink, Palette.Ink) : (Palette.Text, Palette.Lime);
            var color = isClassic ? Palette.Cream.WithOpacity(.75f) : Palette.Muted;
            return (color, color);
        }
    }
}
