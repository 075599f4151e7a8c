/*
 * Asks the manager whether to bat or bowl first, and answers the question with a single flag. Both
 * buttons come from one helper that stores the pick in a shared field and then decides at once,
 * with no separate confirmation.
 */
namespace Vantrel.Game;

/// <summary>The manager has won the toss: who bats first?</summary>
sealed class InningsPanel(MatchClient client, MatchEvent question) : PromptPanel(client, question)
{
    /// <summary>
    /// Starts from the question's own default, or batting if it has none, so Choice is valid before
    /// any press.
    /// </summary>
    bool bats = question.default_choice_data.getString("default_innings_preference", "BATTING") == "BATTING";

    protected override string Title => "You have won the toss";
    protected override string Note => "What will you do first?";
    protected override Bundle Choice => Bundle.createFromOneBool("is_user_batting_first", bats);

    protected override Node[] BuildBody() =>
    [
        new Row
        {
            Gap = Space.Medium,
            Children =
            [
                Way("Bat", "Set them a target", first: true, (canvas, x, y, size) => Equipment.Bat(canvas, x - size * .3f, y - size * .3f, size * .95f, 50)),
                Way("Bowl", "Know what to chase", first: false, (canvas, x, y, size) => Equipment.Ball(canvas, x, y, size * .7f)),
            ],
        },
    ];

    BigChoice Way(string name, string note, bool first, Action<SKCanvas, float, float, float> draw) => new(name, note, draw)
    {
        Pressed = () =>
        {
            // Must precede Decide(), because Choice is built from this field whenever it is read.
            bats = first;
            Decide();
        },
    };
}
