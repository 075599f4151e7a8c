using Vantrel.Core;

namespace Vantrel.Game.Tests;

public class BowlingAdviceTests
{
    /// <summary>
    /// Players 2 to 6 bowl the overs in turn. Player 2 is the best bowler, and each of the others is worse than the one
    /// before him. Player 7, who is worse than all of them, takes some of player 3's overs.
    /// </summary>
    [Theory]
    [InlineData("")]
    [InlineData("3 bowls better than 7, and could bowl more.", 1)]
    [InlineData("3 bowls better than 7, but has no overs.", 1, 6, 11, 16)]
    public void Bowling_advice_names_a_better_bowler_who_has_overs_left(string advice, params int[] oversOfPlayer7)
    {
        var playerIds = Enumerable.Range(1, LineupRules.Eleven);
        var players = playerIds.Select(id => new Player
        {
            Id = id,
            Name = $"{id}",
            BowlingStars = 24 - 2 * id,
        });
        var order = new MatchOrder
        {
            CaptainId = 1,
            WicketKeeperId = 1,
            BattingPositions = [.. playerIds.Select(id => BattingPosition.Create(id, id))],
            PlannedOvers =
            [
                .. Enumerable.Range(1, LineupRules.Overs).Select(over => PlannedOver.Create(over, GetBowlerOf(over))),
            ],
        };
        var lineup = new LineupDraft(new() { Players = [.. players], BatFirstOrder = order });

        Assert.Equal(advice, new LineupAdvice(lineup).Bowling(order));

        int GetBowlerOf(int over) => oversOfPlayer7.Contains(over) ? 7 : 2 + over % 5;
    }
}
