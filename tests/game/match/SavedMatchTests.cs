using Vantrel.Core;

namespace Vantrel.Game.Tests;

public sealed class SavedMatchTests
{
    [Fact]
    public void Commentary_stays_with_its_event_after_an_interruption()
    {
        var preferences = new MemoryPreferences();
        var saved = SavedMatch.Create(preferences, 1, new ToMatchScene(7), new() { EngineVersion = MatchFlow.Version });
        saved.Add(new(), "He is out!");
        saved.AddPending(new());
        Find().Add(new(), "A new batsman");

        Assert.Equal(["He is out!", "", "A new batsman"], Enumerable.Range(0, 3).Select(Find().CommentaryOf));

        SavedMatch Find() => SavedMatch.Find(preferences, 1)!;
    }
}
