/*
 * Turns a match event into a short text and a colour, and paints them as a labelled disc.
 */
namespace Vantrel.Game;

/// <summary>What a ball has brought, as short as it stands among the balls of an over.</summary>
public readonly record struct BallMark(string Text, SKColor Color)
{
    static readonly SKColor saved = new(0xFF4D97B2), misfielded = new(0xFFC784C0), dropped = new(0xFFA30092);

    /// <summary>
    /// The first matching case wins, so a wicket is red whatever runs came with it. A null text
    /// becomes empty, as Draw reads its length.
    /// </summary>
    public static BallMark Of(MatchEvent ball) => new(ball.getSummaryRepresentation() ?? "", ball switch
    {
        { event_type: "out" } => Palette.Red,
        { event_type: "wide" } => Palette.Cyan.Darker(.3f),
        { runs: 4 } => Palette.Blue,
        { runs: 6 } => Palette.Violet,
        { runs_saved: > 0 } => saved,
        { misfield_runs: > 0 } => misfielded,
        { dropped_catch: > 0 } => dropped,
        _ => Palette.Off,
    });

    public void Draw(SKCanvas canvas, float x, float y, float radius)
    {
        canvas.Disc(x, y, radius, Color);
        // At radius 25 the font size is 33 for a single character and 26.25 for longer texts.
        canvas.Text(Text, x, y, Letter.SmallFigure.Sized(radius * (Text.Length > 1 ? 1.05f : 1.32f)), .5f);
    }
}
