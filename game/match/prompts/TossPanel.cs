/*
 * Offers the two faces of a coin and answers with the number of the one that is tapped. The field
 * call starts with the proposed face, so running out of time answers with that. CoinFace holds the
 * numbers, names and drawing of the faces.
 */
namespace Vantrel.Game;

/// <summary>The manager calls the toss.</summary>
sealed class TossPanel(MatchClient client, MatchEvent question) : PromptPanel(client, question)
{
    int call = CoinFace.Proposed(question);

    protected override string Title => "Call the toss";
    protected override string Note => "Whoever wins it chooses to bat or to bowl";
    protected override Bundle Choice => Bundle.createFromOneInt("toss_choice", call);

    protected override Node[] BuildBody() => [new Row { Gap = Space.Medium, Children = [Side(CoinFace.Heads), Side(CoinFace.Tails)] }];

    BigChoice Side(int face) => new(CoinFace.Name(face), "", (canvas, x, y, size) => CoinFace.Draw(canvas, x, y, size, face))
    {
        Pressed = () =>
        {
            // Must be set before Decide, which reads Choice at once and ignores later changes.
            call = face;
            Decide();
        },
    };
}

/// <summary>The sides of the coin, as the match numbers them.</summary>
static class CoinFace
{
    public const int Heads = 0, Tails = 1;

    /// <summary>What is called when nobody decides. Both kinds of match have their own name for it.</summary>
    public static int Proposed(MatchEvent question) =>
        question.default_choice_data.getInt("default_user_toss_preference", question.default_choice_data.getInt("default_toss_preference", Tails));

    /// <summary>
    /// Every number but 0 counts as tails, here and in Draw.
    /// </summary>
    public static string Name(int face) => face == Heads ? "Heads" : "Tails";

    public static void Draw(SKCanvas canvas, float x, float y, float size, int face)
    {
        // Painted from back to front: a dark disc slightly lower gives the coin its thickness, and
        // the symbol drawn twice, dark below light, looks embossed.
        canvas.Disc(x, y + size * .05f, size / 2, Palette.Bronze.Darker(.3f));
        canvas.Disc(x, y, size / 2, Fill.Down(Palette.GoldLight, Palette.Gold, Palette.GoldDeep));
        canvas.Circle(x, y, size * .43f, Palette.GoldDeep.Darker(.1f), size * .025f);
        canvas.Icon(face == Heads ? Icon.Crown : Icon.Cricket, x, y + size * .015f, size * .52f, Palette.Bronze.Darker(.15f));
        canvas.Icon(face == Heads ? Icon.Crown : Icon.Cricket, x, y, size * .52f, Palette.GoldLight);
    }
}
