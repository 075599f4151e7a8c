namespace Vantrel.Game;

/// <summary>Draws all variants of one of the <see cref="ArtSamples"/> side by side.</summary>
sealed class ArtSampleSheet(string name) : Node
{
    protected override void Draw(SKCanvas canvas)
    {
        const float TitleHeight = 100;
        var (variantCount, draw) = ArtSamples.All[name];
        canvas.DrawBox(Bounds, 0, Fill.Vertical(Palette.Dusk, Palette.Background));
        canvas.DrawText(name, Space.Edge, 50, TextStyles.Title);
        int columns = ChooseColumnCount(variantCount, H - TitleHeight);
        float cell = W / columns;
        for (int variant = 0; variant < variantCount; variant++)
        {
            int column = variant % columns;
            int row = variant / columns;
            var place = SKRect.Create(column * cell, TitleHeight + row * cell, cell, cell).Grown(-cell * .08f);
            draw(canvas, place, variant);
        }
    }

    /// <summary>Returns the fewest columns with which all variants fit, so that each is as large as possible.</summary>
    int ChooseColumnCount(int variantCount, float height)
    {
        int columns = 1;
        while ((W / columns) * MathF.Ceiling((float)variantCount / columns) > height)
            columns++;
        return columns;
    }
}
