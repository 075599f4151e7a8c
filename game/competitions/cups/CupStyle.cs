/*
 * Pairs a way of drawing a trophy with a glow colour, and picks the pair that suits a tournament.
 * The styles are shared instances, each with its shape and metal fixed inside its Draw delegate,
 * so callers give only a canvas, a position and a size. Of chooses one by type and stars, and
 * leaves special knockouts without jersey points to OfPrize. DrawWithGlow then paints the chosen
 * style.
 */
namespace Vantrel.Game;

/// <summary>The look of a competition outside the league: its trophy, and the colour of the glow around it.</summary>
/// <param name="Draw">Draws the trophy, given its centre and its height.</param>
public sealed record CupStyle(Action<SKCanvas, float, float, float> Draw, SKColor GlowColor)
{
    public static readonly CupStyle Beginner = Cup(Metal.Bronze, Palette.Orange);
    public static readonly CupStyle SemiPro = Cup(Metal.Silver, new SKColor(0xFFBFD2FF));
    public static readonly CupStyle Pro = Cup(Metal.Gold, Palette.Gold);
    /// <summary>
    /// Also the fallback in Of: an unlisted type, or knockouts with stars other than 3, 6 or 12,
    /// such as 5, get this look.
    /// </summary>
    public static readonly CupStyle Blitz = Cup(Metal.Ruby, Palette.Red);
    public static readonly CupStyle Legends = Cup(Metal.Sapphire, Palette.Cyan);
    public static readonly CupStyle Coach = new(
        (canvas, x, y, size) => Trophy.DrawWhistle(canvas, x, y, size, Metal.Amethyst),
        Palette.Violet
    );
    /// <summary>
    /// Special knockouts get this either from the prize type jersey_points, whatever the winner's
    /// reward holds, or as the last resort of OfPrize.
    /// </summary>
    public static readonly CupStyle Shirts = new(
        (canvas, x, y, size) => Trophy.DrawShirt(canvas, x, y, size, Metal.Amethyst),
        Palette.Violet
    );
    public static readonly CupStyle Glints = new(
        (canvas, x, y, size) => Trophy.DrawGem(canvas, x, y, size, Metal.Amethyst),
        Palette.Violet
    );
    public static readonly CupStyle Challenger = new(
        (canvas, x, y, size) => Trophy.DrawStar(canvas, x, y, size, Metal.Gold),
        Palette.Gold
    );
    public static readonly CupStyle Independence = new(
        (canvas, x, y, size) => Trophy.DrawPlate(canvas, x, y, size, Metal.Emerald),
        Palette.Green
    );
    public static readonly CupStyle Youth = new(
        (canvas, x, y, size) => Trophy.DrawBat(canvas, x, y, size, Metal.Gold),
        Palette.Green
    );
    public static readonly CupStyle World = new(
        (canvas, x, y, size) => Trophy.DrawGlobe(canvas, x, y, size, Metal.Gold),
        Palette.Cyan
    );

    /// <summary>
    /// Returns the look of a tournament. It depends on the type and, for knockouts, on the stars or the winner's prize.
    /// </summary>
    public static CupStyle Of(TournamentCard card) =>
        (card.TournamentType, card.Stars) switch
        {
            ("beginner", _) => Beginner,
            ("semi_pro", _) or ("knockouts", 3) => SemiPro,
            ("pro", _) or ("knockouts", 6) => Pro,
            ("knockouts", 12) => Legends,
            ("world_cup", _) => World,
            ("challenger_cup", _) => Challenger,
            ("special_knockouts", _) => card.PrizeType == "jersey_points" ? Shirts : OfPrize(card.Rewards.Winner),
            _ => Blitz,
        };

    static CupStyle OfPrize(TournamentReward prize)
    {
        // Glintcoins outrank coach cards: a prize of 50 Glintcoins and 2 cards looks like Glints,
        // not Coach.
        if (prize.Glintcoins > 0)
            return Glints;
        return prize.CoachCards.Count > 0 ? Coach : Shirts;
    }

    /// <summary>
    /// The lambda captures the metal, which is how cups of one shape differ.
    /// </summary>
    static CupStyle Cup(Metal metal, SKColor glowColor) =>
        new((canvas, x, y, size) => Trophy.DrawCup(canvas, x, y, size, metal), glowColor);

    public void DrawWithGlow(SKCanvas canvas, float x, float y, float size)
    {
        // The opacity falls from .6 at the centre to 0 at the rim, so the glow fades out without a
        // visible edge.
        var glow = Fill.Radial(
            GlowColor.Lighten(.35f).WithOpacity(.6f),
            GlowColor.WithOpacity(.2f),
            GlowColor.WithOpacity(0)
        );
        // The glow goes first, because whatever is drawn later covers it.
        canvas.DrawDisc(x, y, size, glow);
        Draw(canvas, x, y, size);
    }
}
