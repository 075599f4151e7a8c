/*
 * Setting Discipline restyles the icon, and setting Stars rewrites the label; neither touches the
 * other.
 */
namespace Vantrel.Game;

/// <summary>The icon of a discipline, and a player's stars for it.</summary>
public sealed class DisciplineRating : Row
{
    readonly IconView icon;
    readonly Label stars;

    public DisciplineRating(Discipline discipline, bool large = false)
    {
        icon = new(Icon.Cricket, Palette.Gold, large ? 34 : 24);
        stars = new("", large ? TextStyles.Figure : TextStyles.SmallFigure);
        Gap = Space.Tiny;
        Children = [icon, stars];
        // Replaces the icon and colour given above, so the icon must exist by now.
        Discipline = discipline;
    }

    public Discipline Discipline
    {
        set => (icon.Icon, _, icon.Color) = value.GetStyle();
    }
    public float Stars
    {
        get;
        set
        {
            field = value;
            // Shows at most one decimal: 4 gives "4", and 3.46 gives "3.5".
            stars.Text = $"{value:0.#}";
        }
    }
}
