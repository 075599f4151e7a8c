/*
 * Builds one tile per country in Show, and sends each press to Select, which moves the highlight
 * before it reports the choice.
 */
namespace Vantrel.Look;

/// <summary>A grid of countries with their flags, one of which is selected.</summary>
public sealed class CountryPicker : Grid
{
    public CountryPicker()
    {
        Columns = 4;
        Gap = Space.Small;
        Padding = SelectableTile.GlowWidth;
    }

    public int SelectedIndex { get; private set; }

    /// <summary>Raised with the index of the country that the manager has selected.</summary>
    public event Action<int>? Changed;

    /// <summary>
    /// Replaces all tiles without raising Changed. An index that matches no name, such as -1,
    /// leaves every tile unselected.
    /// </summary>
    public void Show(IReadOnlyList<string> names, int selectedIndex)
    {
        SelectedIndex = selectedIndex;
        DestroyChildren();
        foreach (var (i, country) in names.Index())
            Add(
                new SelectableTile((canvas, area) => DrawCountry(canvas, area, country))
                {
                    Name = country,
                    Height = 124,
                    IsSelected = i == selectedIndex,
                    Pressed = () => Select(i),
                }
            );
    }

    static void DrawCountry(SKCanvas canvas, SKRect area, string country)
    {
        // 42 is half the flag's width of 84, which centres it.
        Flag.Draw(canvas, area.MidX - 42, area.Top + 22, width: 84, country);
        var (shown, style) = Texts.Fit(country, TextStyles.SmallNote.WithColor(Palette.Text), area.Width - 10);
        canvas.DrawText(shown, area.MidX, area.Bottom - 18, style, align: .5f);
    }

    void Select(int index)
    {
        if (SelectedIndex == index)
            return;
        SelectedIndex = index;
        // Compares positions among the children with indices into the names, so the tiles must
        // stay the grid's first children, in list order.
        foreach (var tile in Children.OfType<SelectableTile>())
            tile.IsSelected = tile.ChildIndex == index;
        // Raised last, so that handlers already see the new SelectedIndex.
        Changed?.Invoke(index);
    }
}
