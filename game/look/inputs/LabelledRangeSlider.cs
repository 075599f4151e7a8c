namespace Vantrel.Look;

/// <summary>A range slider with its name and the selected range above it.</summary>
public sealed class LabelledRangeSlider : Column
{
    readonly Func<float, string> format;
    readonly Label rangeLabel = new("", TextStyles.SmallFigure.In(Palette.Lime));

    /// <param name="format">Formats a value. Not called for <paramref name="from"/> and <paramref name="to"/>, which
    /// mean "no limit".</param>
    public LabelledRangeSlider(string name, float from, float to, Func<float, string> format)
    {
        this.format = format;
        Slider = new()
        {
            Minimum = from,
            Maximum = to,
            Step = 1,
            Low = from,
            High = to,
            Name = name,
        };
        Slider.Changed += (low, high) => UpdateLabel();
        Add(
            new Row
            {
                Padding = new Inset(4, 0),
                Children = [new Label(name, TextStyles.SmallName) { Grow = 1 }, rangeLabel],
            }
        );
        Add(Slider);
        Gap = -8;
        Slider.Height = 60;
        UpdateLabel();
    }

    public ValueRangeSlider Slider { get; }

    public void Show(float low, float high)
    {
        Slider.Low = low;
        Slider.High = high;
        UpdateLabel();
    }

    void UpdateLabel()
    {
        bool fromStart = Slider.Low <= Slider.Minimum;
        bool toEnd = Slider.High >= Slider.Maximum;
        bool all = fromStart && toEnd;
        rangeLabel.Text =
            all ? "Any"
            : fromStart ? $"Up to {format(Slider.High)}"
            : toEnd ? $"From {format(Slider.Low)}"
            : $"{format(Slider.Low)} to {format(Slider.High)}";
        Slider.Alpha = all ? .45f : 1;
        rangeLabel.Style = TextStyles.SmallFigure.In(all ? Palette.Muted : Palette.Lime);
    }
}
