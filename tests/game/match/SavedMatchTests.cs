using Vantrel.Core;

namespace Vantrel.Game.Tests;

public sealed class SavedMatchTests
{
    [Fact]
    public void Commentary_stays_with_its_event_after_an_interruption()
    {
        const int ManagerId = 1;
        var preferences = new MemoryPreferences();
        var matchData = new MatchViewPage { EngineVersion = MatchFlow.Version };
        var saved = SavedMatch.Create(preferences, ManagerId, new ToMatchScene(7), matchData);
        saved.Add(new(), "He is out!");

        // the game closes during the second event, before anything has been said about it
        saved.AddPending(new());
        FindSavedMatch().Add(new(), "A new batsman");

        var resumed = FindSavedMatch();
        Assert.Equal("He is out!", resumed.CommentaryOf(0));
        Assert.Equal("", resumed.CommentaryOf(1));
        Assert.Equal("A new batsman", resumed.CommentaryOf(2));

        SavedMatch FindSavedMatch() => SavedMatch.Find(preferences, ManagerId)!;
    }
}
