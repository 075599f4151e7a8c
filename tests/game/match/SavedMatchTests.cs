using Vantrel.Core;

namespace Vantrel.Game.Tests;

public sealed class SavedMatchTests
{
    /// <summary>
    /// A saved match consists of its events, each with what the commentator said about it. If the game closes during an
    /// event, nothing may have been said about it yet.
    /// </summary>
    [Fact]
    public void Commentary_stays_with_its_event_after_an_interruption()
    {
        const int ManagerId = 1;
        var preferences = new MemoryPreferences();
        var matchData = new MatchViewPage { EngineVersion = MatchFlow.Version };
        var saved = SavedMatch.Create(preferences, ManagerId, new ToMatchScene(7), matchData);
        saved.Add(new(), "He is out!");
        saved.AddPending(new());

        SavedMatch.Find(preferences, ManagerId)!.Add(new(), "A new batsman");

        var resumed = SavedMatch.Find(preferences, ManagerId)!;
        Assert.Equal("He is out!", resumed.CommentaryOf(0));
        Assert.Equal("", resumed.CommentaryOf(1));
        Assert.Equal("A new batsman", resumed.CommentaryOf(2));
    }
}
