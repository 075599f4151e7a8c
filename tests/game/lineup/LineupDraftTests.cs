using Vantrel.Core;

namespace Vantrel.Game.Tests;

public class LineupDraftTests
{
    [Fact]
    public void Undoing_all_player_exchanges_restores_the_original_lineup()
    {
        List<Player> squad =
        [
            .. Enumerable
                .Range(1, LineupRules.Eleven + 3)
                .Select(id => new Player
                {
                    Id = id,
                    WicketKeepingStars = 20 - id,
                    ExperienceValue = 20 - id,
                }),
        ];
        var lineup = new LineupDraft(
            new()
            {
                Players = squad,
                BatFirstOrder = new()
                {
                    CaptainId = 1,
                    WicketKeeperId = 2,
                    BattingPositions =
                    [
                        .. Enumerable.Range(1, LineupRules.Eleven).Select(id => BattingPosition.Create(id, id)),
                    ],
                    PlannedOvers =
                    [
                        .. Enumerable
                            .Range(1, LineupRules.Overs)
                            .Select(over => PlannedOver.Create(over, 7 + over % 5)),
                    ],
                },
            }
        );
        string before = lineup.Snapshot;
        // the exchanged players include the captain, the keeper and a bowler
        int[] exchangedPlaces = [1, 2, 3, 4, 8];
        foreach (int place in exchangedPlaces)
            lineup.Exchange(place - 1, squad.Find(player => !lineup.Side.Contains(player))!);
        Assert.NotEqual(before, lineup.Snapshot);
        foreach (int place in exchangedPlaces.Reverse())
            lineup.Exchange(place - 1, squad[place - 1]);
        Assert.Equal(before, lineup.Snapshot);
    }

    [Fact]
    public void Player_takes_the_chosen_one_of_several_free_places()
    {
        List<Player> squad = [.. Enumerable.Range(1, LineupRules.Eleven).Select(id => new Player { Id = id })];
        var lineup = new LineupDraft(
            new()
            {
                Players = squad,
                BatFirstOrder = new()
                {
                    BattingPositions = [.. Enumerable.Range(1, 8).Select(id => BattingPosition.Create(id, id))],
                },
            }
        );
        lineup.Exchange(place: 9, squad[^1]);
        Assert.Equal([null, squad[^1], null], lineup.Side[8..]);
    }

    /// <summary>
    /// Player 1 is the best keeper, and player 2 the second-best. If player 1 leaves the side, player 3 replaces him,
    /// because player 2 bowls an over if the side bowls first.
    /// </summary>
    [Fact]
    public void Player_who_bowls_in_either_lineup_does_not_become_keeper_automatically()
    {
        const int Keeper = 1;
        const int Bowler = 2;
        const int Next = 3;
        const int Captain = 5;
        List<Player> squad =
        [
            .. Enumerable
                .Range(1, LineupRules.Eleven + 1)
                .Select(id => new Player
                {
                    Id = id,
                    Name = $"{id}",
                    WicketKeepingStars = 20 - id,
                }),
        ];
        squad[^1].WicketKeepingStars = 0;
        var page = new LineupPage
        {
            Players = squad,
            CanSetBowlFirstLineup = true,
            BatFirstOrder = Order(),
            BowlFirstOrder = Order(),
        };
        page.BowlFirstOrder.PlannedOvers.Add(PlannedOver.Create(1, Bowler));
        var lineup = new LineupDraft(page);

        var draft = new ElevenDraft(lineup.BatFirstOrder, squad, lineup.Bowls);
        draft.Toggle(squad[0]);
        Assert.Equal(Next, draft.KeeperId);
        // a keeper who returns to the side keeps wicket again, unless the manager has chosen another keeper in the
        // meantime
        draft.Toggle(squad[0]);
        Assert.Equal(Keeper, draft.KeeperId);
        draft.Toggle(squad[0]);
        draft.SetKeeper(squad[Captain - 1]);
        draft.Toggle(squad[0]);
        Assert.Equal(Captain, draft.KeeperId);

        lineup.Exchange(place: 0, squad[^1]);
        Assert.Equal(Next, lineup.BatFirstOrder.WicketKeeperId);
        Assert.Single(lineup.BowlFirstOrder.PlannedOvers);
        lineup.Exchange(place: 0, squad[0]);
        Assert.Equal(Keeper, lineup.BatFirstOrder.WicketKeeperId);

        // the advice names the best keeper if the manager has selected another one
        var advice = new LineupAdvice(lineup);
        Assert.Equal("", advice.Keeping);
        lineup.BatFirstOrder.WicketKeeperId = Captain;
        Assert.Equal($"{Keeper} keeps better than {Captain}.", advice.Keeping);

        // if the keeper of a saved line-up has left the club, the second-best one still bowls his over, and the next
        // one keeps wicket
        var first = Order();
        var second = Order();
        second.PlannedOvers.Add(PlannedOver.Create(1, Bowler));
        page.Players = squad.FindAll(player => player.Id != Keeper);
        lineup.SetOrders(first, second);
        Assert.Equal((Next, 1), (first.WicketKeeperId, second.PlannedOvers.Count));

        static MatchOrder Order() =>
            new()
            {
                CaptainId = Captain,
                WicketKeeperId = Keeper,
                BattingPositions =
                [
                    .. Enumerable.Range(1, LineupRules.Eleven).Select(id => BattingPosition.Create(id, id)),
                ],
            };
    }
}
