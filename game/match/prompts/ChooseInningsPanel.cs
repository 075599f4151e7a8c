/*
 * Offers two answers as a bool, true for batting first and false for bowling first, and passes
 * true to the base class as the proposed one; Choice turns the selected value into the answer
 * through FirstToBat.
 */
namespace Vantrel.Game;

/// <summary>Asks which side bats first, after the manager has won the toss.</summary>
sealed class ChooseInningsPanel(MatchClient client, MatchEvent question)
    : TwoChoicePanel<bool>(client, question, proposed: true)
{
    protected override string Title => "You have won the toss";
    protected override string Note => "What will you do first?";
    protected override NamedValues Choice => FirstToBat.CreateAnswer(isManagerFirst: Selected);

    protected override AnswerButton[] Buttons =>
        [
            CreateButton(true, "Bat", "Set them a target", (canvas, x, y, size) =>
                Equipment.DrawBat(canvas, x - size * .3f, y - size * .3f, size * .95f, turn: 50)
            ),
            CreateButton(false, "Bowl", "Know what to chase", (canvas, x, y, size) =>
                Equipment.DrawBall(canvas, x, y, size * .7f)
            ),
        ];
}
