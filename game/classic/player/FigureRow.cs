/*
 * Creates a column for each name in the constructor and later fills the value labels by position,
 * with a dash wherever there is no figure.
 */
namespace Vantrel.Game;

/// <summary>A row of a player's statistics, each with its name above it.</summary>
public sealed class FigureRow : Row
{
    readonly Label[] values;

    public FigureRow(Icon icon, params string[] names)
    {
        Gap = 6;
        Height = 50;
        values = [.. names.Select(_ => new Label("–", TextStyles.SmallFigure.WithSize(23)) { Align = .5f })];
        Add(new IconView(icon, Palette.Gold, 28));
        var nameStyle = TextStyles.TinyLabel.WithSize(16).WithColor(Palette.Cream.WithOpacity(.7f)) with
        {
            Spacing = 0,
        };
        foreach (var (name, value) in names.Zip(values))
            Add(
                new Column
                {
                    Grow = 1,
                    Gap = 0,
                    Children = [new Label(name, nameStyle) { Align = .5f }, value],
                }
            );
    }

    public void Show(params string[] figures)
    {
        // Figures must come in the order of the names. Zip stops at the shorter sequence, so
        // surplus figures are ignored and labels without a figure keep their text.
        foreach (var (label, figure) in values.Zip(figures))
            label.Text = FormatFigure(figure);
    }

    static string FormatFigure(string figure)
    {
        if (figure == "")
            return "–";
        // Only whole numbers go through the number format. Texts such as "45.3" or "3/25" fail to
        // parse and are shown as they are.
        return int.TryParse(figure, out int number) ? Format.Number(number) : figure;
    }

    protected override void Draw(SKCanvas canvas) =>
        canvas.DrawBox(new SKRect(0, 0, W, 1.5f), 0, Palette.Cream.WithOpacity(.18f));
}
