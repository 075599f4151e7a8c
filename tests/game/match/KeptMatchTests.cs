/*
 * Checks that each commentary text keeps the index of its event when the match is found again in
 * the preferences.
 */
using Vantrel.Core;

namespace Vantrel.Game.Tests;

public sealed class KeptMatchTests
{
    [Fact]
    public void Commentary_stays_with_its_event_after_an_interruption()
    {
        var preferences = new MemoryPreferences();
        var kept = KeptMatch.Begin(preferences, 1, new ToMatchScene(7), new() { EngineVersion = MatchCourse.Version });
        kept.Add(new(), "He is out!");
        // Leaves index 1 without words, so the next text must land at index 2.
        kept.Expect(new());
        Find().Add(new(), "A new batsman");

        Assert.Equal(["He is out!", "", "A new batsman"], Enumerable.Range(0, 3).Select(Find().WordsOf));

        KeptMatch Find() => KeptMatch.Find(preferences, 1)!;
    }
}
