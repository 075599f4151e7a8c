/*
 * Stacks a name, given once in the constructor, over a value label that starts empty and is filled
 * through Value.
 */
namespace Vantrel.Look;

/// <summary>A value with its name above it.</summary>
public sealed class LabelledValue : Column
{
    readonly Label value;

    public LabelledValue(string name)
    {
        Gap = 2;
        Align = Align.Center;
        Add(new Label(name, TextStyles.Label));
        this.value = Add(new Label("", TextStyles.Figure));
    }

    public string Value
    {
        get => value.Text;
        set => this.value.Text = value;
    }
}
