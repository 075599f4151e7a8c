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
    public void Bowling_advice_names_a_better_bowler_who_has_overs_left(string advice, params int[] taken)
    {
        int BowlerOf(int over) => taken.Contains(over) ? 7 : 2 + over % 5;
        MatchOrder order = new()
        {
            CaptainId = 1,
            WicketKeeperId = 1,
            BattingPositions =
            [
                .. Enumerable.Range(1, LineupRules.Eleven).Select(id => BattingPosition.Create(id, id)),
            ],
            PlannedOvers =
            [
                .. Enumerable.Range(1, LineupRules.Overs).Select(over => PlannedOver.Create(over, BowlerOf(over))),
            ],
        };
        var lineup = new LineupDraft(
            new()
            {
                Players =
                [
                    .. Enumerable
                        .Range(1, LineupRules.Eleven)
                        .Select(id => new Player
                        {
                            Id = id,
                            Name = $"{id}",
                            BowlingStars = 24 - 2 * id,
                        }),
                ],
                BatFirstOrder = order,
            }
        );
        Assert.Equal(advice, new LineupAdvice(lineup).Bowling(order));
    }
}
