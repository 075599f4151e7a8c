namespace Vantrel.Look;

/// <summary>Draws the stars in pictures of places at night.</summary>
static class NightSky
{
    /// <summary>
    /// Draws stars of different brightness at random places. The same seed always leads to the same places.
    /// </summary>
    /// <param name="sky">The size of the area with stars, from the upper left corner.</param>
    /// <param name="faintest">The opacity of the faintest stars.</param>
    /// <param name="brightest">The opacity of the brightest stars.</param>
    public static void DrawStars(
        SKCanvas canvas,
        SKSize sky,
        int count,
        int seed,
        float radius = 1.1f,
        float faintest = .15f,
        float brightest = .5f
    )
    {
        var random = new Random(seed);
        for (int i = 0; i < count; i++)
        {
            float x = random.Next((int)sky.Width);
            float y = random.Next((int)sky.Height);
            float opacity = faintest + (brightest - faintest) * random.NextSingle();
            canvas.DrawDisc(x, y, radius, SKColors.White.WithOpacity(opacity));
        }
    }
}
