namespace Vantrel.Stage;

/// <summary>Contents that take turns in one place: what the tabs above them choose.</summary>
public class Deck : Node
{
    const float Fade = .16f;

    /// <summary>The number of the content that is seen.</summary>
    public int Chosen { get; private set; }

    protected override void OnStart() => Show(Chosen, 0);

    public void Show(int number) => Show(number, Fade);

    void Show(int number, float seconds)
    {
        Chosen = number;
        for (int i = 0; i < Children.Count; i++) Children[i].Active = i == number;
        if (seconds == 0 || number < 0 || number >= Children.Count) return;
        Children[number].Alpha = 0;
        Children[number].FadeTo(1, seconds);
    }
}
