namespace Vantrel.Game;

/// <summary>A match that has been played to its end, to be read about.</summary>
public sealed class MatchBookScreen : KeyScreen
{
    protected override Node Build() => Page.Of(Bar("A match", "What is written down of it"), null);

    protected override void OnStart()
    {
        base.OnStart();
        var match = SampleMatch.Page().match;
        MatchSimulation.simulateWholeMatch(match, new() { Dice = new Dice(4), Clock = TimeProvider.System }, keeps_events: true);
        Run(async () =>
        {
            await Screen!.Above.Add(new MatchBook(match, MatchBookPart.FirstInnings)).Left();
            Back();
        });
    }
}
