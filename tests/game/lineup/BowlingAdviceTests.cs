using Vantrel.Core;

namespace Vantrel.Game.Tests;

public class BowlingAdviceTests
{
    /// <summary>
    /// Creates a line-up of players 1 to 11, who are worse bowlers the higher their numbers are. Players 2 to 6 bowl in
    /// turn, but player 7 takes some of player 3's overs, which are 1, 6, 11 and 16.
    /// </summary>
    static LineupPage CreateLineup(int[] oversOfPlayer7)
    {
        var playerIds = Enumerable.Range(1, LineupRules.Eleven);
        var players = playerIds.Select(id => new Player
        {
            Id = id,
            Name = $"{id}",
            BowlingStars = 24 - 2 * id,
        });
        var overs = Enumerable
            .Range(1, LineupRules.Overs)
            .Select(over => PlannedOver.Create(over, oversOfPlayer7.Contains(over) ? 7 : 2 + over % 5));
        var order = new MatchOrder
        {
            CaptainId = 1,
            WicketKeeperId = 1,
            BattingPositions = [.. playerIds.Select(id => BattingPosition.Create(id, id))],
            PlannedOvers = [.. overs],
        };
        return new() { Players = [.. players], BatFirstOrder = order };
    }

    /// <summary>A player may bowl up to four overs. Player 3 has 1, 6, 11 and 16, unless player 7 bowls them.</summary>
    [Theory]
    [InlineData("")]
    [InlineData("3 bowls better than 7, and could bowl more.", 1)]
    [InlineData("3 bowls better than 7, but has no overs.", 1, 6, 11, 16)]
    public void Bowling_advice_names_a_better_bowler_who_may_bowl_more_overs(string advice, params int[] oversOfPlayer7)
    {
        var lineup = CreateLineup(oversOfPlayer7);

        string actualAdvice = new LineupAdvice(new LineupDraft(lineup)).Bowling(lineup.BatFirstOrder);

        Assert.Equal(advice, actualAdvice);
    }
}
