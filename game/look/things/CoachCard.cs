/*
 * Draws a coach card in a fixed space of 150 by 200 units, which Draw scales to the wanted height.
 * The level picks a metal and a field colour from one table, and also the number of stars. Draw
 * works from back to front: shadow, frame, a clipped scene with rays, grass and a player, then the
 * outline and the stars on top. Figure turns the tag into a player and a pose.
 */
namespace Vantrel.Look;

/// <summary>A card of the personal coach: its frame tells the level, its picture what is trained. Three wide and four high, around its middle.</summary>
public static class CoachCard
{
    /// <summary>
    /// The index is the level, from iron at 0 to amethyst at 5, so the order matters.
    /// </summary>
    static readonly (Metal Frame, SKColor Field)[] levels =
    [
        (Metal.Iron, Hue.Of(0x56627F)), (Metal.Emerald, Hue.Of(0x2C8A4B)), (Metal.Bronze, Hue.Of(0xB5622E)),
        (Metal.Silver, Hue.Of(0x5F7FC4)), (Metal.Gold, Hue.Of(0xE08A12)), (Metal.Amethyst, Hue.Of(0x6A35D8)),
    ];

    public static int Levels => levels.Length;

    /// <param name="tag">What the card trains: "RHB", "LHB", "SEAM", "SPIN", "FIELD" or "WKT".</param>
    public static void Draw(SKCanvas canvas, float x, float y, float height, int level, string tag)
    {
        // A level outside the table, negative or too high, gets the last entry instead of an
        // exception.
        var (frame, field) = levels[level >= 0 && level < levels.Length ? level : levels.Length - 1];
        // The card takes 200 of the 210 units, and the rest leaves room for its lower edge: a
        // height of 420 gives a card 400 high.
        using var _ = canvas.At(x, y, height / 210);
        var card = new SKRect(-75, -100, 75, 100);
        canvas.Shadow(card, 16, Palette.Night.Faint(.55f), 10, 6);
        canvas.Box(card.Moved(0, 3), 16, frame.Deep);
        canvas.Box(card, 16, frame.Face);
        var inner = card.Grown(-8);
        canvas.Box(inner, 10, Fill.Down(field.Lighter(.3f), field, field.Darker(.55f)));
        // Rays and grass are larger than the field, so they are clipped to its round corners.
        // Restore must come before the outline and stars, which aren't meant to be cut.
        canvas.Save();
        using (var round = new SKRoundRect(inner, 10)) canvas.ClipRoundRect(round, antialias: true);
        for (int ray = -3; ray <= 3; ray++)
            using (canvas.At(0, 44, turn: ray * 26)) canvas.Shape("M-3 0 L-16 -190 H16 L3 0 Z", SKColors.White.Faint(.09f));
        // The second oval is 4 units lower, which leaves a lighter rim on the grass.
        canvas.Oval(0, 84, 90, 34, Hue.Of(0x3FA552));
        canvas.Oval(0, 88, 90, 34, Hue.Of(0x2F8A44));
        Figure(canvas, tag, new(Hue.Of(0xEEF2FF), field.Darker(.15f), Hue.Of(0xD3DCF2), Hue.Of(0xB97A52)));
        canvas.Restore();
        canvas.Outline(inner, 10, frame.Deep.Faint(.7f), 2);
        Stars(canvas, frame, Math.Clamp(level, 0, 5));
    }

    static void Figure(SKCanvas canvas, string tag, PlayerLook look)
    {
        // Tags are compared exactly, and an unknown or null tag draws the keeper.
        switch (tag)
        {
            case "RHB": Cricketer.Batsman(canvas, -14, 68, 128, look, Pose.Drive); break;
            case "LHB": Cricketer.Batsman(canvas, 14, 68, 128, look, Pose.Drive, leftHanded: true); break;
            case "SEAM": Cricketer.Fielder(canvas, -4, 68, 128, look, Pose.Delivery, ball: true); break;
            case "SPIN": Cricketer.Fielder(canvas, -8, 68, 128, look, Pose.Release, ball: true); break;
            case "FIELD": Cricketer.Fielder(canvas, 4, 62, 112, look, Pose.Dive, ball: true); break;
            default: Cricketer.Keeper(canvas, -6, 66, 140, look, Pose.Crouch); break;
        }
    }

    static void Stars(SKCanvas canvas, Metal frame, int count)
    {
        for (int i = 0; i < count; i++)
        {
            // Centres the row: two stars are at -11 and 11, three at -22, 0 and 22. Dividing by 2f
            // keeps the half step.
            float x = (i - (count - 1) / 2f) * 22;
            canvas.Star(x, 92, 15, frame.Deep.Darker(.3f));
            canvas.Star(x, 92, 11, Fill.Down(frame.Shine, frame.Light));
        }
    }
}
