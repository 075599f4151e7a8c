using Vantrel.Core;

namespace Vantrel.Game.Tests;

public class LineupDraftTests
{
    /// <summary>Nobody gives eight overs anew because one bowler has got better than another; a batsman isn't made to bowl.</summary>
    [Theory]
    [InlineData(3, 12), InlineData(0, -1)]
    public void A_bowler_who_replaces_another_bowls_his_overs(float stars, int bowler)
    {
        const int Gone = 10, New = 12;
        List<Player> squad = [.. Enumerable.Range(1, New).Select(id => new Player { Id = id, BowlingStars = id > 6 ? 2 : 1 })];
        squad[^1].BowlingStars = stars;
        var page = new SetOrderPageData
        {
            Players = squad, CanCurrentUserSetBatSecondLineup = true, MatchOrder = Order(), SecondBattingMatchOrder = Order(),
        };
        var lineup = new LineupDraft(page);
        lineup.Exchange(place: Gone - 1, squad[^1]);
        foreach (var order in lineup.Orders)
            Assert.Equal(bowler, order.BowlingPositions.Find(over => over.OverNumber == 7)?.PlayerId ?? -1);

        static MatchOrder Order() => new()
        {
            CaptainId = 1, WicketKeeperId = 2, BowlingPositions = [BowlingPosition.Create(7, Gone)],
            BattingPositions = [.. Enumerable.Range(1, LineupRules.Eleven).Select(id => BattingPosition.Create(id, id))],
        };
    }
}
