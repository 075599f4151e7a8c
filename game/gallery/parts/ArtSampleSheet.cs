namespace Vantrel.Game;

/// <summary>Draws all variants of one of the <see cref="ArtSamples"/> side by side.</summary>
sealed class ArtSampleSheet(string name) : Node
{
    protected override void Draw(SKCanvas canvas)
    {
        var (variantCount, draw) = ArtSamples.All[name];
        canvas.DrawBox(Bounds, 0, Fill.Vertical(Palette.Dusk, Palette.Background));
        canvas.DrawText(name, Space.Edge, 50, TextStyles.Title);
        // use the fewest columns with which all variants fit, so that each is as large as possible
        int columns = 1;
        while ((W / columns) * MathF.Ceiling((float)variantCount / columns) > H - 100)
            columns++;
        float cell = W / columns;
        for (int variant = 0; variant < variantCount; variant++)
        {
            var place = SKRect
                .Create(variant % columns * cell, 100 + variant / columns * cell, cell, cell)
                .Grown(-cell * .08f);
            draw(canvas, place, variant);
        }
    }
}
