using Vantrel.Core;

namespace Vantrel.Game.Tests;

public sealed class SavedMatchTests
{
    /// <summary>The game may close before the commentator has said anything about the latest event.</summary>
    [Fact]
    public void Commentary_stays_with_its_event_after_an_interruption()
    {
        SaveNewMatch();
        ReopenMatch().Add(new(), "He is out!");
        ReopenMatch().AddPending(new()); // without commentary

        ReopenMatch().Add(new(), "A new batsman");

        var match = ReopenMatch();
        string[] commentary = [match.CommentaryOf(0), match.CommentaryOf(1), match.CommentaryOf(2)];
        Assert.Equal(["He is out!", "", "A new batsman"], commentary);
    }

    const int ManagerId = 1;

    readonly MemoryPreferences preferences = new();

    void SaveNewMatch()
    {
        var matchData = new MatchViewPage { EngineVersion = MatchFlow.Version };
        SavedMatch.Create(preferences, ManagerId, new ToMatchScene(7), matchData);
    }

    /// <summary>Reads the match from the game's preferences, as the game does after an interruption.</summary>
    SavedMatch ReopenMatch() => SavedMatch.Find(preferences, ManagerId)!;
}
