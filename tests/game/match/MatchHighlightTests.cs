using Vantrel.Core;

namespace Vantrel.Game.Tests;

/// <summary>
/// Tests the texts that celebrate a player's feat. The celebration may appear late, when the other side is already
/// batting. It must still show the figures from the innings of the feat.
/// </summary>
public class MatchHighlightTests
{
    readonly Match match = new() { SecondInnings = { HasStarted = true } };

    /// <summary>
    /// A batsman is celebrated when he has scored fifty runs. The second innings has begun since then.
    /// </summary>
    [Fact]
    public void Late_celebration_of_a_fifty_shows_the_batsmans_runs_and_balls()
    {
        var batsman = new MatchBattingRecord
        {
            PlayerId = 7,
            PlayerName = "Harry Hunt",
            RunsScored = 51,
            BallsFaced = 16,
        };
        match.FirstInnings.BattingScoreCard.Add(batsman);
        var fifty = new MatchEvent
        {
            InningsNumber = 1,
            EventType = EventKind.Fifty,
            BatsmanId = batsman.PlayerId,
        };

        var highlight = MatchHighlight.OfFeat(match, fifty);

        Assert.Equal("Harry Hunt 51 (16)", highlight?.Note);
    }

    /// <summary>A bowler is celebrated for taking many wickets. The second innings has begun since then.</summary>
    [Fact]
    public void Late_celebration_of_a_bowler_shows_his_wickets()
    {
        var bowler = new MatchBowlingRecord
        {
            PlayerId = 9,
            PlayerName = "Ravi Goel",
            Wickets = 5,
        };
        match.FirstInnings.BowlingScoreCard.Add(bowler);
        var wicketHaul = new MatchEvent
        {
            InningsNumber = 1,
            EventType = EventKind.WicketHaul,
            BowlerId = bowler.PlayerId,
        };

        var highlight = MatchHighlight.OfFeat(match, wicketHaul);

        Assert.Equal("5 wickets!", highlight?.Text);
    }
}
