namespace Vantrel.Game;

/// <summary>Base class for questions with two answers. Each is a large button with a picture.</summary>
/// <param name="proposed">The answer if the time runs out.</param>
abstract class TwoChoicePanel<T>(MatchClient client, MatchEvent question, T proposed) : PromptPanel(client, question)
{
    protected T Selected { get; private set; } = proposed;

    protected abstract AnswerButton[] Buttons { get; }

    protected sealed override Node[] BuildBody() => [new Row { Gap = Space.Medium, Children = Buttons }];

    protected AnswerButton CreateButton(
        T answer,
        string name,
        string note,
        Action<SKCanvas, float, float, float> drawPicture
    ) =>
        new(name, note, drawPicture)
        {
            Pressed = () =>
            {
                Selected = answer;
                Decide();
            },
        };
}
