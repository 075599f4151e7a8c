namespace Vantrel.Game;

/// <summary>Base class for questions with two answers. Each is a large button with a picture.</summary>
/// <param name="proposed">The answer if the time runs out.</param>
abstract class EitherPanel<T>(MatchClient client, MatchEvent question, T proposed) : PromptPanel(client, question)
{
    protected T Chosen { get; private set; } = proposed;

    protected abstract BigChoice[] Ways { get; }

    protected sealed override Node[] BuildBody() => [new Row { Gap = Space.Medium, Children = Ways }];

    protected BigChoice Way(T way, string name, string note, Action<SKCanvas, float, float, float> draw) => new(name, note, draw)
    {
        Pressed = () =>
        {
            Chosen = way;
            Decide();
        },
    };
}
