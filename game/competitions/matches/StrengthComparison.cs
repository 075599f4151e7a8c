namespace Vantrel.Game;

/// <summary>Compares the batting or the bowling of the two clubs in a match.</summary>
public sealed class StrengthComparison : Row
{
    readonly Label figures = new("", TextStyles.SmallNote.In(Palette.Text));

    public StrengthComparison(Discipline discipline)
    {
        var (icon, _, color) = discipline.Style();
        Gap = Space.Tiny;
        Children = [new IconView(icon, color, 20), figures];
    }

    public void Show(float own, float other) =>
        figures.Text = $"{Rounding.WholeStars(own)} v {Rounding.WholeStars(other)}";
}
