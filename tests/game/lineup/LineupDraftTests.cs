using Vantrel.Core;

namespace Vantrel.Game.Tests;

/// <summary>Tests line-ups that are being set, without a page.</summary>
public class LineupDraftTests
{
    // the players of the line-ups that CreateLineupWithKeeper returns
    const int BestKeeperId = 1;
    const int SecondBestKeeperId = 2;
    const int ThirdBestKeeperId = 3;
    const int CaptainId = 5;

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
                    ExperienceValue = 20 - id,
                }),
        ];

    /// <summary>
    /// Returns the place, from 0, that a player has in a new line-up. Players bat in the order of their IDs.
    /// </summary>
    static int OriginalPlaceOf(int playerId) => playerId - 1;

    /// <summary>Lets players bat in the order of their IDs.</summary>
    static List<BattingPosition> CreateBattingOrder(int count = LineupRules.Eleven) =>
        [.. Enumerable.Range(1, count).Select(id => BattingPosition.Create(id, id))];

    /// <summary>
    /// Creates a line-up of players 1 to 11, with player 12 on the bench. The best keeper keeps wicket. The second-best
    /// can't replace him, because he bowls an over if the side bowls first, so the third-best is the reserve.
    /// </summary>
    static LineupPage CreateLineupWithKeeper()
    {
        var lineup = new LineupPage
        {
            Players = CreatePlayers(LineupRules.Eleven + 1),
            CanSetBowlFirstLineup = true,
            BatFirstOrder = CreateOrderWithKeeper(),
            BowlFirstOrder = CreateOrderWithKeeper(),
        };
        lineup.BowlFirstOrder.PlannedOvers.Add(PlannedOver.Create(1, SecondBestKeeperId));
        return lineup;
    }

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

    [Fact]
    public void Undoing_all_player_exchanges_restores_the_original_lineup()
    {
        const int BowlerId = 8;
        int[] replacedIds = [BestKeeperId, CaptainId, BowlerId];
        var squad = CreatePlayers(LineupRules.Eleven + replacedIds.Length);
        var substitutes = squad[LineupRules.Eleven..];
        var lineup = CreateLineupWithBowlers(squad);
        string original = lineup.Snapshot;

        foreach (var (id, substitute) in replacedIds.Zip(substitutes))
            lineup.Exchange(OriginalPlaceOf(id), substitute);
        Assert.NotEqual(original, lineup.Snapshot);

        foreach (int id in replacedIds.Reverse())
            lineup.Exchange(OriginalPlaceOf(id), lineup.FindPlayer(id)!);
        Assert.Equal(original, lineup.Snapshot);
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

    /// <summary>If the keeper leaves the side, the next-best takes over, unless he bowls in one of the innings.</summary>
    [Fact]
    public void Player_who_bowls_in_either_innings_does_not_become_the_keeper()
    {
        var page = CreateLineupWithKeeper();
        var lineup = new LineupDraft(page);
        var benchPlayer = page.Players[^1];

        lineup.Exchange(OriginalPlaceOf(BestKeeperId), benchPlayer);

        Assert.Equal(ThirdBestKeeperId, lineup.BatFirstOrder.WicketKeeperId);
        // the second-best is needed as a bowler when the club bowls first
        Assert.Equal(SecondBestKeeperId, Assert.Single(lineup.BowlFirstOrder.PlannedOvers).PlayerId);
    }

    /// <summary>One player of the eleven keeps wicket. When he is replaced, the page chooses another.</summary>
    [Fact]
    public void Keeper_who_returns_to_his_place_keeps_wicket_again()
    {
        var page = CreateLineupWithKeeper();
        var lineup = new LineupDraft(page);
        var (keeper, benchPlayer) = (page.Players[0], page.Players[^1]);

        lineup.Exchange(OriginalPlaceOf(BestKeeperId), benchPlayer);
        lineup.Exchange(OriginalPlaceOf(BestKeeperId), keeper);

        Assert.Equal(BestKeeperId, lineup.BatFirstOrder.WicketKeeperId);
    }

    [Fact]
    public void Keeper_who_has_left_the_club_is_replaced_by_a_player_who_does_not_bowl()
    {
        var page = CreateLineupWithKeeper();
        var (savedBatFirstOrder, savedBowlFirstOrder) = (page.BatFirstOrder, page.BowlFirstOrder);
        page.Players.RemoveAll(player => player.Id == BestKeeperId);

        var lineup = new LineupDraft(page);
        lineup.SetOrders(savedBatFirstOrder, savedBowlFirstOrder);

        Assert.Equal(ThirdBestKeeperId, lineup.BatFirstOrder.WicketKeeperId);
        // the second-best is needed as a bowler when the club bowls first
        Assert.Equal(SecondBestKeeperId, Assert.Single(lineup.BowlFirstOrder.PlannedOvers).PlayerId);
    }

    /// <summary>
    /// Creates the eleven as the classic line-up page does, which selects it before the batting order.
    /// </summary>
    static ElevenDraft CreateEleven(LineupPage page) =>
        new(page.BatFirstOrder, page.Players, new LineupDraft(page).Bowls);

    /// <summary>
    /// One player of the eleven keeps wicket. When he is removed, the page chooses the best of the others who don't
    /// bowl.
    /// </summary>
    [Fact]
    public void Keeper_who_returns_to_the_eleven_keeps_wicket_again()
    {
        var page = CreateLineupWithKeeper();
        var keeper = page.Players[0];
        var eleven = CreateEleven(page);

        eleven.Toggle(keeper);
        Assert.Equal(ThirdBestKeeperId, eleven.KeeperId);

        eleven.Toggle(keeper);
        Assert.Equal(BestKeeperId, eleven.KeeperId);
    }

    [Fact]
    public void Keeper_who_returns_does_not_replace_the_one_whom_the_manager_chose()
    {
        var page = CreateLineupWithKeeper();
        var keeper = page.Players.Single(player => player.Id == BestKeeperId);
        var captain = page.Players.Single(player => player.Id == CaptainId);
        var eleven = CreateEleven(page);

        eleven.Toggle(keeper);
        eleven.SetKeeper(captain);
        eleven.Toggle(keeper);

        Assert.Equal(captain.Id, eleven.KeeperId);
    }

    [Fact]
    public void Lineup_advice_names_the_best_keeper_if_another_one_is_selected()
    {
        var lineup = new LineupDraft(CreateLineupWithKeeper());
        var bestKeeper = lineup.FindPlayer(BestKeeperId)!;
        var captain = lineup.FindPlayer(CaptainId)!;
        var advice = new LineupAdvice(lineup);
        Assert.Equal("", advice.Keeping);

        lineup.BatFirstOrder.WicketKeeperId = captain.Id;

        Assert.Equal($"{bestKeeper.Name} keeps better than {captain.Name}.", advice.Keeping);
    }
}
