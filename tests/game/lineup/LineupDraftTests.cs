using Vantrel.Core;

namespace Vantrel.Game.Tests;

/// <summary>Tests line-ups that are being set, without a page.</summary>
public class LineupDraftTests
{
    // the players of the line-ups that CreateLineup returns
    const int BestKeeperId = 1;
    const int SecondBestKeeperId = 2;
    const int ThirdBestKeeperId = 3;
    const int CaptainId = 5;
    const int BenchPlayerId = 12;

    /// <summary>Creates players with the IDs 1, 2 and so on. The first is the best keeper and captain.</summary>
    static List<Player> CreatePlayers(int count) =>
        [
            .. Enumerable
                .Range(1, count)
                .Select(id => new Player
                {
                    Id = id,
                    Name = $"{id}",
                    WicketKeepingStars = 20 - id,
                    Experience = Player.GetLevelName(20 - id),
                }),
        ];

    /// <summary>Replaces a player of the side by another one, who takes his place.</summary>
    static void Replace(LineupDraft lineup, int playerId, int newPlayerId)
    {
        int place = lineup.Side.ToList().FindIndex(player => player?.Id == playerId);
        lineup.Exchange(place, lineup.FindPlayer(newPlayerId)!);
    }

    /// <summary>Lets players bat in the order of their IDs.</summary>
    static List<BattingPosition> CreateBattingOrder(int count = LineupRules.Eleven) =>
        [.. Enumerable.Range(1, count).Select(id => BattingPosition.Create(id, id))];

    /// <summary>
    /// Creates a line-up of players 1 to 11, with player 12 on the bench. The best keeper keeps wicket.
    /// </summary>
    /// <param name="bowlerId">The player who bowls the first over if the side bowls first. Null if nobody bowls
    /// yet.</param>
    static LineupPage CreateLineup(int? bowlerId = null)
    {
        var lineup = new LineupPage
        {
            Players = CreatePlayers(LineupRules.Eleven + 1),
            CanSetBowlFirstLineup = true,
            BatFirstOrder = CreateOrderWithKeeper(),
            BowlFirstOrder = CreateOrderWithKeeper(),
        };
        if (bowlerId is { } id)
            lineup.BowlFirstOrder.PlannedOvers.Add(PlannedOver.Create(1, id));
        return lineup;
    }

    static int GetBowlerIfSideBowlsFirst(LineupDraft lineup) =>
        Assert.Single(lineup.BowlFirstOrder.PlannedOvers).PlayerId;

    static MatchOrder CreateOrderWithKeeper() =>
        new()
        {
            CaptainId = CaptainId,
            WicketKeeperId = BestKeeperId,
            BattingPositions = CreateBattingOrder(),
        };

    /// <summary>
    /// Creates a line-up of players 1 to 11, who also bat in this order. Players 7 to 11 bowl in turn.
    /// </summary>
    static LineupDraft CreateLineupWithBowlers(List<Player> squad) =>
        new(
            new()
            {
                Players = squad,
                BatFirstOrder = new()
                {
                    CaptainId = CaptainId,
                    WicketKeeperId = BestKeeperId,
                    BattingPositions = CreateBattingOrder(),
                    PlannedOvers =
                    [
                        .. Enumerable
                            .Range(1, LineupRules.Overs)
                            .Select(over => PlannedOver.Create(over, 7 + over % 5)),
                    ],
                },
            }
        );

    /// <summary>Players 1 to 11 are in the side, and 12 to 14 on the bench.</summary>
    [Fact]
    public void Undoing_all_player_exchanges_restores_the_original_lineup()
    {
        const int BowlerId = 8;
        var lineup = CreateLineupWithBowlers(CreatePlayers(14));
        string original = lineup.Snapshot;

        Replace(lineup, BestKeeperId, newPlayerId: 12);
        Replace(lineup, CaptainId, newPlayerId: 13);
        Replace(lineup, BowlerId, newPlayerId: 14);
        Assert.NotEqual(original, lineup.Snapshot);

        Replace(lineup, 14, newPlayerId: BowlerId);
        Replace(lineup, 13, newPlayerId: CaptainId);
        Replace(lineup, 12, newPlayerId: BestKeeperId);
        Assert.Equal(original, lineup.Snapshot);
    }

    static int[] GetOversOf(LineupDraft lineup, int playerId) =>
        [.. lineup.BatFirstOrder.PlannedOvers.Where(over => over.PlayerId == playerId).Select(over => over.OverNumber)];

    /// <summary>
    /// While a bowler is on the bench, a batsman plays for him. When he comes back in place of another bowler, he gets
    /// his own overs first. Of the other one's overs, he may bowl neither the second nor, as his fifth, the tenth.
    /// </summary>
    [Fact]
    public void Bowler_takes_over_no_more_overs_than_the_rules_allow()
    {
        const int BowlerId = 8;
        const int OtherBowlerId = 9;
        const int BatsmanId = 12;
        var lineup = CreateLineupWithBowlers(CreatePlayers(12));
        lineup.FindPlayer(BowlerId)!.BowlingStars = 30;
        lineup.BatFirstOrder.PlannedOvers =
        [
            .. new[] { 1, 3, 5 }.Select(over => PlannedOver.Create(over, BowlerId)),
            .. new[] { 2, 8, 10 }.Select(over => PlannedOver.Create(over, OtherBowlerId)),
        ];

        Replace(lineup, BowlerId, BatsmanId);
        Replace(lineup, OtherBowlerId, BowlerId);

        Assert.Equal([1, 3, 5, 8], GetOversOf(lineup, BowlerId));
    }

    [Fact]
    public void Player_takes_the_chosen_one_of_several_free_places()
    {
        var players = CreatePlayers(LineupRules.Eleven);
        var order = new MatchOrder { BattingPositions = CreateBattingOrder(count: 8) };
        var lineup = new LineupDraft(new() { Players = players, BatFirstOrder = order });
        var lastPlayer = players[^1];

        lineup.Exchange(place: 9, lastPlayer);

        Assert.Equal([null, lastPlayer, null], lineup.Side[8..]);
    }

    /// <summary>A player can't bowl and keep wicket at once, so a bowler is no substitute for the keeper.</summary>
    [Fact]
    public void Keeper_is_replaced_by_the_best_player_who_does_not_bowl()
    {
        var lineup = new LineupDraft(CreateLineup(bowlerId: SecondBestKeeperId));

        Replace(lineup, BestKeeperId, newPlayerId: BenchPlayerId);

        Assert.Equal(ThirdBestKeeperId, lineup.BatFirstOrder.WicketKeeperId);
        Assert.Equal(SecondBestKeeperId, GetBowlerIfSideBowlsFirst(lineup));
    }

    /// <summary>A player can't bowl and keep wicket at once, whichever side bats first.</summary>
    [Fact]
    public void Overs_that_were_saved_for_the_keeper_are_free()
    {
        var page = CreateLineup(bowlerId: BestKeeperId);
        var lineup = new LineupDraft(page);

        lineup.SetOrders(page.BatFirstOrder, page.BowlFirstOrder);

        Assert.Empty(lineup.BowlFirstOrder.PlannedOvers);
    }

    /// <summary>While the keeper is on the bench, another player keeps wicket.</summary>
    [Fact]
    public void Keeper_who_returns_from_the_bench_keeps_wicket_again()
    {
        var lineup = new LineupDraft(CreateLineup());

        Replace(lineup, BestKeeperId, newPlayerId: BenchPlayerId);
        Assert.Equal(SecondBestKeeperId, lineup.BatFirstOrder.WicketKeeperId);

        Replace(lineup, BenchPlayerId, newPlayerId: BestKeeperId);
        Assert.Equal(BestKeeperId, lineup.BatFirstOrder.WicketKeeperId);
    }

    /// <summary>A player can't bowl and keep wicket at once, so a bowler is no substitute for the keeper.</summary>
    [Fact]
    public void Keeper_who_has_left_the_club_is_replaced_by_the_best_player_who_does_not_bowl()
    {
        var savedLineup = CreateLineup(bowlerId: SecondBestKeeperId);

        var lineup = LoadAfterDeparture(savedLineup, BestKeeperId);

        Assert.Equal(ThirdBestKeeperId, lineup.BatFirstOrder.WicketKeeperId);
        Assert.Equal(SecondBestKeeperId, GetBowlerIfSideBowlsFirst(lineup));
    }

    /// <summary>Loads a line-up that was saved before one of its players left the club.</summary>
    static LineupDraft LoadAfterDeparture(LineupPage page, int formerPlayerId)
    {
        var (savedBatFirstOrder, savedBowlFirstOrder) = (page.BatFirstOrder, page.BowlFirstOrder);
        page.Players.RemoveAll(player => player.Id == formerPlayerId);
        var lineup = new LineupDraft(page);
        lineup.SetOrders(savedBatFirstOrder, savedBowlFirstOrder);
        return lineup;
    }

    /// <summary>
    /// Creates the eleven as the classic line-up page does, which selects it before the batting order.
    /// </summary>
    static ElevenDraft CreateEleven(LineupPage page) =>
        new(page.BatFirstOrder, page.Players, new LineupDraft(page).Bowls);

    static void Remove(ElevenDraft eleven, Player player)
    {
        Assert.Contains(player.Id, eleven.SelectedIds);
        eleven.Toggle(player);
    }

    static void Add(ElevenDraft eleven, Player player)
    {
        Assert.DoesNotContain(player.Id, eleven.SelectedIds);
        eleven.Toggle(player);
    }

    /// <summary>The second-best keeper can't replace the best one, because he bowls.</summary>
    [Fact]
    public void Keeper_who_returns_to_the_eleven_keeps_wicket_again()
    {
        var page = CreateLineup(bowlerId: SecondBestKeeperId);
        var keeper = page.Players.Single(player => player.Id == BestKeeperId);
        var eleven = CreateEleven(page);

        Remove(eleven, keeper);
        Assert.Equal(ThirdBestKeeperId, eleven.KeeperId);

        Add(eleven, keeper);
        Assert.Equal(BestKeeperId, eleven.KeeperId);
    }

    [Fact]
    public void Captain_who_returns_to_the_eleven_leads_it_again()
    {
        var page = CreateLineup();
        var captain = page.Players.Single(player => player.Id == CaptainId);
        var eleven = CreateEleven(page);

        Remove(eleven, captain);
        Assert.NotEqual(CaptainId, eleven.CaptainId);

        Add(eleven, captain);
        Assert.Equal(CaptainId, eleven.CaptainId);
    }

    /// <summary>While the best keeper is out of the side, the manager makes the captain keep wicket.</summary>
    [Fact]
    public void Keeper_who_returns_does_not_replace_the_one_whom_the_manager_chose()
    {
        var page = CreateLineup();
        var bestKeeper = page.Players.Single(player => player.Id == BestKeeperId);
        var captain = page.Players.Single(player => player.Id == CaptainId);
        var eleven = CreateEleven(page);

        Remove(eleven, bestKeeper);
        eleven.SetKeeper(captain);
        Add(eleven, bestKeeper);

        Assert.Equal(captain.Id, eleven.KeeperId);
    }

    [Fact]
    public void Lineup_advice_names_the_best_keeper_if_another_one_is_selected()
    {
        var lineup = new LineupDraft(CreateLineup());
        var advice = new LineupAdvice(lineup);
        Assert.Equal("", advice.Keeping);

        lineup.BatFirstOrder.WicketKeeperId = CaptainId;

        // the players' names are their IDs
        Assert.Equal($"{BestKeeperId} keeps better than {CaptainId}.", advice.Keeping);
    }
}
