namespace Vantrel.Game;

/// <summary>Compares the batting or the bowling of the two clubs in a match.</summary>
public sealed class StrengthComparison : Row
{
    readonly Label stars = new("", TextStyles.SmallNote.WithColor(Palette.Text));

    public StrengthComparison(Discipline discipline)
    {
        var (icon, _, color) = discipline.GetStyle();
        Gap = Space.Tiny;
        Children = [new IconView(icon, color, 20), stars];
    }

    public void Show(float ownStrength, float otherStrength) =>
        stars.Text = $"{Rounding.ToWholeStars(ownStrength)} v {Rounding.ToWholeStars(otherStrength)}";
}
