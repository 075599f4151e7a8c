/*
 * Draws a cricket kit bag in the metal of its tier, in units of its own that are scaled to the
 * requested size. Layers go from back to front: the ground shadow, then for an opened bag the
 * raised lid, the light and the contents, and last the front of the bag, which hides their lower
 * ends. A closed bag gets its lid on top of the front instead. The tier picks the metal, the glow
 * and the number of stars, while the opening fraction moves and scales what is behind the front.
 */
namespace Vantrel.Look;

public enum Tier { Bronze, Silver, Gold, Ruby, Sapphire }

/// <summary>A kit bag with a reward in it. It opens with light; <c>open</c> runs from 0 to 1, so it can be animated.</summary>
public static class RewardKit
{
    const string Body = "M-82 -22 C-82 -32 -76 -38 -66 -38 L66 -38 C76 -38 82 -32 82 -22 L75 56 C74 68 66 74 54 74 L-54 74 C-66 74 -74 68 -75 56 Z";
    const string Lid = "M-84 -24 C-84 -62 -56 -74 0 -74 C56 -74 84 -62 84 -24 C84 -16 78 -14 70 -14 L-70 -14 C-78 -14 -84 -16 -84 -24 Z";
    static readonly SKColor strap = Hue.Of(0x1A2A6C);
    /// <summary>
    /// Indexed by the numeric value of Tier, so both must keep the same order and length; a tier
    /// without an entry here throws.
    /// </summary>
    static readonly Metal[] metals = [Metal.Bronze, Metal.Silver, Metal.Gold, Metal.Ruby, Metal.Sapphire];

    /// <summary>
    /// The lid is 168 of the 200 units wide, so a size of 100 gives a lid 84 wide. Zero or less
    /// draws the closed bag.
    /// </summary>
    public static void Draw(SKCanvas canvas, float x, float y, float size, Tier tier, float open = 0)
    {
        var metal = metals[(int)tier];
        using var _ = canvas.At(x, y, size / 200);
        canvas.SoftOval(0, 76, 84, 12, Palette.Night.Faint(.6f), 6);
        if (open > 0)
        {
            using (canvas.At(0, -34 - 30 * open)) OpenLid(canvas, metal, open);
            Light(canvas, tier, open);
            Contents(canvas, open);
        }
        Front(canvas, metal, tier);
        if (open <= 0) ClosedLid(canvas, metal);
        else canvas.Soft("M-74 -38 L74 -38 L74 -34 L-74 -34 Z", Hue.Of(0xFFF6C8).Faint(open), 5);
    }

    static void Front(SKCanvas canvas, Metal metal, Tier tier)
    {
        canvas.Shape(Body, Fill.Slant(metal.Light, metal.Body, metal.Body.Mix(metal.Deep, .55f)));
        // The bands and straps reach past the body and are trimmed here. The outline follows after
        // the clip ends, or its outer half would be cut off.
        using (canvas.Inside(Body))
        {
            canvas.Box(-90, 50, 180, 30, 0, metal.Deep.Faint(.35f));
            canvas.Box(-90, 49, 180, 2.5f, 0, metal.Shine.Faint(.5f));
            foreach (int side in Pen.Sides)
            {
                canvas.Box(side * 50 - 9, -40, 18, 120, 0, strap);
                canvas.Box(side * 50 - 9, -40, 3, 120, 0, Hue.Of(0x3E5CC8));
                canvas.Box(side * 50 - 12, 6, 24, 16, 4, metal.Face);
                canvas.Box(side * 50 - 6, 11, 12, 6, 2, strap);
            }
        }
        canvas.Shape(Body, metal.Deep.Faint(.6f), 2);
        const string Badge = "M0 -14 L27 -4 L27 18 C27 36 12 46 0 52 C-12 46 -27 36 -27 18 L-27 -4 Z";
        canvas.Soft(Badge, Palette.Night.Faint(.5f), 3, 3);
        canvas.Shape(Badge, metal.Face);
        // The smaller copy leaves a metal rim of about 6 units around the blue field.
        using (canvas.At(0, 3.4f, .8f)) canvas.Shape(Badge, Fill.Down(Hue.Of(0x3E63E8), strap));
        // Bronze has one large star, Silver two at -6.5 and 6.5, and higher tiers three at -13, 0
        // and 13 with the middle one raised by 7.
        for (int i = 0, stars = Math.Min(3, (int)tier + 1); i < stars; i++)
            canvas.Star((i - (stars - 1) / 2f) * 13, 17 - (stars == 3 && i == 1 ? 7 : 0), stars == 1 ? 12 : 7.5f, metal.Shine);
    }

    static void ClosedLid(SKCanvas canvas, Metal metal)
    {
        Equipment.Bat(canvas, 60, -112, 84, -24);
        canvas.Shape("M-30 -66 C-30 -100 22 -100 22 -66", metal.Deep, 12);
        canvas.Shape("M-30 -67 C-30 -99 22 -99 22 -67", metal.Light, 6);
        canvas.Soft(Lid, metal.Deep.Darker(.4f).Faint(.6f), 4, 4);
        canvas.Shape(Lid, Fill.Down(metal.Shine, metal.Light, metal.Body));
        using (canvas.Inside(Lid))
        {
            foreach (int side in Pen.Sides)
            {
                // Same x-coordinates as the straps in Front, so that they run on across lid and
                // body.
                canvas.Box(side * 50 - 9, -80, 18, 80, 0, strap);
                canvas.Box(side * 50 - 9, -80, 3, 80, 0, Hue.Of(0x3E5CC8));
            }
            canvas.Shape("M-80 -24 L80 -24", metal.Deep, 5);
            canvas.Shape("M-80 -24 L80 -24", metal.Shine, 1.6f);
        }
        canvas.Box(-7, -29, 14, 20, 4, metal.Face);
        canvas.Box(-3, -18, 6, 6, 3, metal.Deep);
        canvas.Shape("M-62 -54 C-40 -66 -20 -68 8 -68", SKColors.White.Faint(.7f), 4);
    }

    static void OpenLid(SKCanvas canvas, Metal metal, float open)
    {
        // Not undone here: the caller's using block restores the canvas. Fully open, the lower
        // edge lies at -64 + 30 * .9 = -37, just behind the top of the body at -38.
        canvas.Scale(1, .55f + .35f * open);
        const string Inside = "M-80 30 C-84 -20 -56 -38 0 -38 C56 -38 84 -20 80 30 Z";
        canvas.Shape(Inside, metal.Deep.Mix(metal.Body, .4f));
        using (canvas.At(0, 6, .88f)) canvas.Shape(Inside, Fill.Down(metal.Deep.Darker(.5f), metal.Deep));
    }

    static void Light(SKCanvas canvas, Tier tier, float open)
    {
        var glow = tier == Tier.Silver ? Hue.Of(0xBFE6FF) : metals[(int)tier].Light;
        canvas.Oval(0, -40, 130 * open, 110 * open, Fill.Round(0, -40, 120 * open, glow.Faint(.85f), glow.Faint(.28f), glow.Faint(0)));
        // Seven rays fan out from -51 to 51 degrees, growing with the opening; the even ones are
        // narrower.
        for (int ray = -3; ray <= 3; ray++)
        {
            using (canvas.At(ray * 9, -36, open, ray * 17))
                canvas.Shape(ray % 2 == 0 ? "M-4 0 L-13 -128 L13 -128 L4 0 Z" : "M-4 0 L-17 -128 L17 -128 L4 0 Z", Fill.Down(glow.Faint(0), SKColors.White.Faint(.75f)));
        }
        canvas.Oval(0, -36, 74, 10, SKColors.White);
    }

    static void Contents(SKCanvas canvas, float open)
    {
        // The items rise by different amounts, fully open by 34, 27.2 and 23.8 units, so that they
        // spread out.
        float rise = 34 * open;
        Equipment.Bat(canvas, 52, -84 - rise, 100, -20);
        using (canvas.At(34, -38 - rise * .8f, turn: 16)) Coins.Money(canvas, 0, 0, 34);
        using (canvas.At(-36, -36 - rise * .7f, turn: -12)) Coins.Glintcoin(canvas, 0, 0, 32);
        Coins.Reputation(canvas, 0, -48 - rise, 46);
        Coins.Sparkle(canvas, -58, -84 * open - 10, 11);
        Coins.Sparkle(canvas, 62, -98 * open, 8);
    }
}
