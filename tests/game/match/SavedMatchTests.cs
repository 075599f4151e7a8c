using Vantrel.Core;

namespace Vantrel.Game.Tests;

public sealed class SavedMatchTests
{
    /// <summary>The game may close before the commentator has said anything about the latest event.</summary>
    [Fact]
    public void Commentary_stays_with_its_event_after_an_interruption()
    {
        var match = SaveNewMatch();
        match.Add(new(), "He is out!");
        match.AddPending(new()); // no commentary yet

        ReopenMatch().Add(new(), "A new batsman");

        Assert.Equal(["He is out!", "", "A new batsman"], ReadCommentary(ReopenMatch(), events: 3));
    }

    static IEnumerable<string> ReadCommentary(SavedMatch match, int events) =>
        Enumerable.Range(0, events).Select(match.CommentaryOf);

    const int ManagerId = 1;

    readonly MemoryPreferences preferences = new();

    SavedMatch SaveNewMatch()
    {
        var matchData = new MatchViewPage { EngineVersion = CaptainedMatch.Version };
        return SavedMatch.Create(preferences, ManagerId, new ToMatchScene(7), matchData);
    }

    /// <summary>Reads the match from the game's preferences, as the game does after an interruption.</summary>
    SavedMatch ReopenMatch() => SavedMatch.Find(preferences, ManagerId)!;
}
