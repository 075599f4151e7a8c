namespace Vantrel.Look;

/// <summary>A range slider with its name and the selected range above it.</summary>
public sealed class LabelledRangeSlider : Column
{
    readonly Func<float, string> format;
    readonly Label rangeLabel = new("", TextStyles.SmallFigure.WithColor(Palette.Lime));

    /// <param name="format">Formats a value. Not called for <paramref name="from"/> and <paramref name="to"/>, which
    /// mean "no limit".</param>
    public LabelledRangeSlider(string name, float from, float to, Func<float, string> format)
    {
        this.format = format;
        Gap = -8;
        Slider = new()
        {
            Name = name,
            Height = 60,
            Minimum = from,
            Maximum = to,
            Step = 1,
            Low = from,
            High = to,
        };
        Slider.Changed += (low, high) => UpdateLabel();
        var header = new Row
        {
            Padding = new Inset(4, 0),
            Children = [new Label(name, TextStyles.SmallName) { Grow = 1 }, rangeLabel],
        };
        Children = [header, Slider];
        UpdateLabel();
    }

    public ValueRangeSlider Slider { get; }

    public void Show(float low, float high)
    {
        Slider.Low = low;
        Slider.High = high;
        UpdateLabel();
    }

    /// <summary>Describes the range in words. A slider at its end means that there is no limit on that side.</summary>
    void UpdateLabel()
    {
        bool hasMinimum = Slider.Low > Slider.Minimum;
        bool hasMaximum = Slider.High < Slider.Maximum;
        bool isLimited = hasMinimum || hasMaximum;
        rangeLabel.Text = (hasMinimum, hasMaximum) switch
        {
            (false, false) => "Any",
            (false, true) => $"Up to {format(Slider.High)}",
            (true, false) => $"From {format(Slider.Low)}",
            (true, true) => $"{format(Slider.Low)} to {format(Slider.High)}",
        };
        rangeLabel.Style = TextStyles.SmallFigure.WithColor(isLimited ? Palette.Lime : Palette.Muted);
        Slider.Alpha = isLimited ? 1 : .45f;
    }
}
