namespace Vantrel.Look;

/// <summary>Draws a golden star if it has been won, and a dark one otherwise.</summary>
public static class WonStar
{
    public static void Draw(SKCanvas canvas, float x, float y, float size, bool won)
    {
        Fill fill = won
            ? Fill.Vertical(Palette.GoldLight, Palette.Gold, Palette.GoldDeep)
            : Palette.Night.Mix(Palette.PanelTop, .6f);
        canvas.Star(x, y + 1.5f, size * .56f, Palette.Night.WithOpacity(.6f));
        canvas.Star(x, y, size * .5f, fill);
    }
}
