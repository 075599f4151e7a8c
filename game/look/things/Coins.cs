/*
 * Draws the icons for a manager's earnings in layers, from a soft shadow up to the gleams. The
 * coins and the reputation star are laid out in units of which 108 make up the requested size, so
 * strokes and offsets scale along. The facets and the star's light halves are paths of radius 1,
 * built once when the class is initialized and shared by later calls, so they must not be changed
 * or disposed. FacetedStar and Sparkle can also be drawn on their own.
 */
namespace Vantrel.Look;

/// <summary>What a manager earns: money, Glintcoins and reputation. All are drawn around their middle.</summary>
public static class Coins
{
    /// <summary>Club money: a gold coin with bat and ball.</summary>
    public static void Money(SKCanvas canvas, float x, float y, float size)
    {
        // Half of 108 is 54: the coin's radius of 50 plus the 4 units by which its lower edge
        // sticks out.
        using var _ = canvas.At(x, y, size / 108);
        var gold = Metal.Gold;
        canvas.SoftOval(0, 9, 50, 48, Hue.Night.Faint(.5f), 5);
        canvas.Disc(0, 4, 50, gold.Deep);
        canvas.Disc(0, 0, 50, gold.Face);
        // Together with the next oval this makes the middle look sunken: the dark disc shows 3
        // units at the top, from -40 to -37, and nothing at the bottom, where both end at 40.
        canvas.Disc(0, 0, 40, gold.Deep.Mix(gold.Body, .45f));
        canvas.Oval(0, 1.5f, 39, 38.5f, Fill.Slant(gold.Body, gold.Light));
        // A darker copy, 2.5 units below the bright one, makes the emblem look raised.
        BatAndBall(canvas, 0, 2, gold.Deep.Mix(gold.Body, .3f));
        BatAndBall(canvas, 0, -.5f, gold.Shine);

        canvas.Shape("M-42 -14 A44 44 0 0 1 -14 -42 M-5 -45 A46 46 0 0 1 2 -45.5", Hue.White.Faint(.9f), 4);
        // Limits the slanted band of light to the sunken middle, as its 100 units of length would
        // otherwise cross the rim.
        using (canvas.Inside("M-40 0 A40 40 0 1 1 40 0 A40 40 0 1 1 -40 0 Z"))
        using (canvas.At(0, 0, turn: 32))
            canvas.Box(-17, -50, 13, 100, 0, Hue.White.Faint(.2f));
    }

    /// <summary>A Glintcoin: eight violet facets around a cyan stone.</summary>
    public static void Glintcoin(SKCanvas canvas, float x, float y, float size)
    {
        using var _ = canvas.At(x, y, size / 108);
        canvas.SoftOval(0, 9, 48, 46, Hue.Night.Faint(.5f), 5);
        using (canvas.At(0, 4, 52)) canvas.Shape(octagon, Metal.Amethyst.Deep);
        // The stones are stacked by size, so the inner ones cover the middle and leave only a ring
        // of the larger facets.
        Facets(canvas, 52, Metal.Amethyst);
        Facets(canvas, 35, Metal.Sapphire);
        using (canvas.At(0, 0, 18)) canvas.Shape(octagon, Metal.Sapphire.Light.Lighter(.25f));
        canvas.Shape("M-12 -13 L6 -13 L-13 6 Z", Hue.White.Faint(.75f));
        Sparkle(canvas, 30, -32, 15);
    }

    /// <summary>Reputation: a star of ten facets.</summary>
    public static void Reputation(SKCanvas canvas, float x, float y, float size)
    {
        // A five-pointed star reaches 50 units up but only about 40 down, so it is moved down by 4
        // of the 108 units to look centred.
        using var _ = canvas.At(x, y + size * .037f, size / 108);
        FacetedStar(canvas, Hue.Of(0xFFE05A), Hue.Of(0xFF8F1C), Hue.Of(0x9E3A08));
    }

    /// <summary>Points for the youth scout, by their rarity.</summary>
    public static void Scout(SKCanvas canvas, float x, float y, float size, int level)
    {
        using var _ = canvas.At(x, y, size / 108);
        var metal = Metal.OfRarity(level);
        canvas.SoftOval(0, 9, 50, 48, Hue.Night.Faint(.5f), 5);
        canvas.Disc(0, 4, 50, metal.Deep);
        canvas.Disc(0, 0, 50, metal.Face);
        canvas.Disc(0, 1, 40, Fill.Down(metal.Deep, metal.Body));
        canvas.Icon(Icon.Binoculars, 0, 4, 54, metal.Deep.Darker(.3f));
        canvas.Icon(Icon.Binoculars, 0, 0, 54, Hue.White);
    }

    /// <summary>A star of 50 units around the origin, each of its points half in light and half in shade.</summary>
    public static void FacetedStar(SKCanvas canvas, SKColor light, SKColor shade, SKColor edge)
    {
        // From here on 1 is the star's radius, so a stroke of .18 is 9 units wide. The fill hides
        // its inner half.
        using var _ = canvas.At(0, 0, 50);
        var star = Pen.Star(5, .48f);
        canvas.Soft(star, Hue.Night.Faint(.55f), .1f, .12f);
        canvas.Shape(star, edge, .18f);
        canvas.Shape(star, shade);
        // These triangles only fit the star while Halves uses the same inner radius of .48.
        canvas.Shape(lightHalves, light);
        using (canvas.At(0, 0, .92f)) canvas.Shape(star, Hue.White.Faint(.45f), .054f);
    }

    /// <summary>A small four-pointed light.</summary>
    public static void Sparkle(SKCanvas canvas, float x, float y, float size)
    {
        using var _ = canvas.At(x, y, size);
        var star = Pen.Star(4, .2f);
        canvas.Soft(star, Hue.White.Faint(.7f), .25f);
        canvas.Shape(star, Hue.White);
    }

    static readonly SKPath octagon = Pen.Polygon([.. Enumerable.Range(0, 8).Select(i => Pen.Round(Turn(i), 1))]);

    /// <summary>Eight flat parts, each seen from the middle of a stone of radius 1.</summary>
    static readonly SKPath[] facets = [.. Enumerable.Range(0, 8).Select(i => Pen.Polygon(default, Pen.Round(Turn(i), 1), Pen.Round(Turn(i + 1), 1)))];

    static readonly SKPath lightHalves = Halves();

    /// <summary>
    /// The half step puts corners at -22.5 and 22.5 degrees, so facet 0 faces right and the middle
    /// of facet i is at i * 45 degrees, the angle that Facets asks the tone for.
    /// </summary>
    static float Turn(int corner) => MathF.Tau * (corner - .5f) / 8;

    static void Facets(SKCanvas canvas, float radius, Metal stone)
    {
        using var _ = canvas.At(0, 0, radius);
        for (int i = 0; i < facets.Length; i++)
        {
            var tone = stone.Facet(MathF.Tau * i / 8);
            canvas.Shape(facets[i], tone);
            // A thin stroke in the same tone closes the seams between neighbours. Dividing by the
            // radius undoes the scaling, so it is .8 units wide on any stone.
            canvas.Shape(facets[i], tone, .8f / radius);
        }
    }

    static SKPath Halves()
    {
        using var builder = new SKPathBuilder();
        // Odd steps are the notches, even ones the points. Each triangle joins the middle, a notch
        // and the next point clockwise; the last one, from 234 to 270 degrees, is the left half of
        // the top point.
        for (int i = 1; i < 10; i += 2)
            builder.AddPoly([default, Pen.Round(MathF.PI * (i / 5f - .5f), .48f), Pen.Round(MathF.PI * ((i + 1) / 5f - .5f), 1)], true);
        return builder.Detach();
    }

    static void BatAndBall(SKCanvas canvas, float x, float y, SKColor color)
    {
        using var _ = canvas.At(x, y, turn: 40);
        canvas.Shape("M-8 -6 C-8 -11 8 -11 8 -6 L8 24 C8 31 -8 31 -8 24 Z", color);
        canvas.Box(-3, -29, 6, 22, 3, color);
        canvas.Disc(19, -13, 7.5f, color);
    }
}
