namespace Vantrel.Game;

/// <summary>Compares how well the two clubs of a match bat, or bowl.</summary>
public sealed class Strengths : Row
{
    readonly Label figures = new("", Letter.SmallNote.In(Palette.Text));

    public Strengths(Craft craft)
    {
        var (icon, _, color) = craft.Look();
        (Gap, Children) = (Space.Tiny, [new Symbol(icon, color, 20), figures]);
    }

    public void Show(float own, float other) => figures.Text = $"{Rounding.WholeStars(own)} v {Rounding.WholeStars(other)}";
}
