namespace Vantrel.Server.Tests;

/// <summary>
/// Tests the advice about better players who are missing from a saved line-up, and adding them to it.
/// </summary>
public sealed class MissingPlayersTests : ManagerTests
{
    Club Club => OwnClub;

    ClubMatch NextMatch =>
        World.MatchesOf(Club.Id).Where(match => match.Status == MatchStatus.Future).MinBy(match => match.StartsAt)!;

    void SetSkills(Cricketer player, int batting, int bowling, int keeping = 0)
    {
        World.Cricketers.Edit(player);
        player.Form = 3500;
        player.Fitness = Cricketer.UsualFitness;
        player.Experience = 0;
        player.Fielding = 0;
        player.Keeping = keeping;
        player.BattingSeam = player.BattingSpin = batting;
        player.BowlingMain = player.BowlingVariation = bowling;
    }

    [Fact]
    public void Advice_names_a_better_player_missing_from_the_saved_lineup()
    {
        var page = Game.Send(ApiHelper.GetLineup(NextMatch.Id));
        World.Lineups.Save(Club, 0, Lineups.Usual, page.BatFirstOrder, page.BowlFirstOrder);
        Assert.Equal((true, ""), (Card().HasSetLineup, Card().LineupAdvice));
        float before = Strength.Of(Club, World).Total;
        var star = new Squads(World).AddYouth(
            World.Clubs.Edit(Club),
            stars: 9,
            days: 25 * Vantrel.Core.Player.DaysAYear
        );
        World.Commit();
        string advice = Card().LineupAdvice;
        Assert.False(Card().HasSetLineup);
        page = Game.Send(ApiHelper.GetLineup(NextMatch.Id));
        Assert.Equal((Card().LineupAdvice, star.Id), (page.Advice, Assert.Single(page.MissingPlayerIds)));
        Assert.Equal(before, Strength.Of(Club, World).Total);

        Game.Send(ApiHelper.AddPlayerToLineups(star.Id));
        int replacedId = Assert.Single(
            page.BatFirstOrder.BattingOrder.Except(
                Game.Send(ApiHelper.GetLineup(NextMatch.Id)).BatFirstOrder.BattingOrder
            )
        );
        Assert.Equal($"{star.Name} is better than {World.Cricketers[replacedId].Name}", advice);
        Assert.Equal((true, ""), (Card().HasSetLineup, Card().LineupAdvice));
        Assert.True(Strength.Of(Club, World).Total > before + 5);

        Match Card() => Game.Send(ApiHelper.GetMatch(NextMatch.Id, 0)).Match;
    }

    [Fact]
    public void Club_strength_follows_the_league_lineup_not_an_earlier_friendly()
    {
        var league = NextMatch;
        var friendly = World.Challenges.Arrange(
            Friendlies.Kind,
            Club,
            World.Clubs.First(club => club != Club),
            new() { StartsAt = league.StartsAt - 1 }
        );
        var reserves = AutoLineup.Choose([.. World.AvailableOf(Club).TakeLast(LineupRules.Eleven)]);
        World.Lineups.Save(Club, friendly.Id, "", reserves, reserves);
        World.Commit();
        Assert.NotEqual(Strength.Of(Club, World), Strength.Of(Club, World, friendly));
        Assert.Equal(Strength.Of(Club, World), Strength.Of(Club, World, league));
    }

    [Theory]
    [InlineData(8000, false), InlineData(11_000, true)]
    public void Advice_replaces_an_all_rounder_only_if_the_side_gets_stronger(int bowling, bool isMissed)
    {
        const int Batsmen = 6;
        const int AllRounder = 10;
        var squad = Club.PlayerIds.ConvertAll(id => World.Cricketers.Edit(World.Cricketers[id]));
        foreach (var (i, player) in squad.Index())
        {
            player.Form = 3500;
            player.Fitness = Cricketer.UsualFitness;
            player.Experience = 0;
            player.Keeping = i == 0 ? 9000 : 0;
            player.BattingSeam = player.BattingSpin =
                i < Batsmen ? 9000
                : i == AllRounder ? 5000
                : 0;
            player.BowlingMain = player.BowlingVariation =
                i is >= Batsmen and < AllRounder ? 9000
                : i == AllRounder ? 5000
                : 0;
        }
        World.Commit();
        var page = Game.Send(ApiHelper.GetLineup(NextMatch.Id));
        World.Lineups.Save(Club, 0, Lineups.Usual, page.BatFirstOrder, page.BowlFirstOrder);
        var bowler = World.Cricketers.Edit(squad[^1]);
        bowler.BowlingMain = bowler.BowlingVariation = bowling;
        World.Commit();
        Assert.Equal(
            isMissed ? $"{bowler.Name} is better than {squad[AllRounder].Name}" : "",
            Game.Send(ApiHelper.GetMatch(NextMatch.Id, 0)).Match.LineupAdvice
        );
    }

    [Fact]
    public void Advice_replaces_the_weakest_player_rather_than_a_tired_better_one()
    {
        const int Tired = 4;
        const int Weakest = 5;
        const int Keeper = 0;
        var squad = Club.PlayerIds.ConvertAll(id => World.Cricketers.Edit(World.Cricketers[id]));
        foreach (var (i, player) in squad.Index())
        {
            player.Form = 3500;
            player.Fitness = i == Tired ? Cricketer.UsualFitness / 3 : Cricketer.UsualFitness;
            player.Experience = 0;
            player.Keeping = i == Keeper ? 9000 : 0;
            player.BattingSeam = player.BattingSpin = i switch
            {
                < Tired => 9000,
                Tired => 7000,
                Weakest => 6000,
                _ => 0,
            };
            player.BowlingMain = player.BowlingVariation = i is > Weakest and < LineupRules.Eleven ? 9000 : 0;
        }
        World.Commit();
        var page = Game.Send(ApiHelper.GetLineup(NextMatch.Id));
        World.Lineups.Save(Club, 0, Lineups.Usual, page.BatFirstOrder, page.BowlFirstOrder);
        var star = World.Cricketers.Edit(squad[^1]);
        star.BattingSeam = star.BattingSpin = 9000;
        var fresh = new Squads(World).AddYouth(
            World.Clubs.Edit(Club),
            stars: 6,
            days: 25 * Vantrel.Core.Player.DaysAYear
        );
        fresh.BattingSeam = fresh.BattingSpin = 6200;
        fresh.Form = 3500;
        fresh.Fitness = Cricketer.UsualFitness;
        fresh.BowlingMain = 0;
        fresh.BowlingVariation = 0;
        fresh.Keeping = 0;
        World.Commit();
        Assert.Equal(
            $"{star.Name} is better than {squad[Weakest].Name}",
            Game.Send(ApiHelper.GetMatch(NextMatch.Id, 0)).Match.LineupAdvice
        );
    }

    /// <summary>
    /// The line-ups that the server proposes leave out tired players, so the advice mustn't recommend them.
    /// </summary>
    [Fact]
    public void Advice_ignores_a_tired_player_until_he_has_recovered()
    {
        const int Batsmen = 6;
        var squad = Club.PlayerIds.ConvertAll(id => World.Cricketers[id]);
        foreach (var (i, player) in squad.Index())
            SetSkills(
                player,
                i < Batsmen ? 6000 : 0,
                i is >= Batsmen and < LineupRules.Eleven ? 9000 : 0,
                i == 0 ? 9000 : 0
            );
        SetSkills(squad[^1], batting: 5000, bowling: 0);
        var tired = squad[1];
        tired.Fitness = 500;
        World.Commit();
        var page = Game.Send(ApiHelper.GetLineup(NextMatch.Id));
        World.Lineups.Save(Club, 0, Lineups.Usual, page.BatFirstOrder, page.BowlFirstOrder);
        Assert.Equal("", Advice());
        ChangeWorld(() => World.Cricketers.Edit(tired).Fitness = Cricketer.UsualFitness);
        Assert.Equal($"{tired.Name} is better than {squad[^1].Name}", Advice());

        string Advice() => Game.Send(ApiHelper.GetMatch(NextMatch.Id, 0)).Match.LineupAdvice;
    }

    [Fact]
    public void Advice_ignores_players_only_slightly_better_than_others_in_their_role()
    {
        const int Batsmen = 7;
        const int Bowlers = 6;
        while (Club.PlayerIds.Count < Batsmen + Bowlers)
            new Squads(World).AddYouth(World.Clubs.Edit(Club), stars: 1, days: 20 * Vantrel.Core.Player.DaysAYear);
        var squad = Club.PlayerIds.ConvertAll(id => World.Cricketers.Edit(World.Cricketers[id]));
        foreach (var (i, player) in squad.Index())
        {
            player.Form = 3500;
            player.Fitness = Cricketer.UsualFitness;
            player.Keeping = i == 0 ? 3000 : 0;
            player.BattingSeam = player.BattingSpin = i < Batsmen ? 2000 : 0;
            player.BowlingMain = player.BowlingVariation = i is >= Batsmen and < Batsmen + Bowlers ? 4000 : 0;
        }
        World.Commit();
        var page = Game.Send(ApiHelper.GetLineup(NextMatch.Id));
        World.Lineups.Save(Club, 0, Lineups.Usual, page.BatFirstOrder, page.BowlFirstOrder);
        // one batsman and one bowler aren't in the eleven
        var others = squad
            .Take(Batsmen + Bowlers)
            .Where(player => !page.BatFirstOrder.BattingOrder.Contains(player.Id))
            .ToList();
        Assert.Equal([2000, 0], others.ConvertAll(player => player.BattingSeam));
        World.Cricketers.Edit(others[0]).BattingSeam = 2100;
        World.Cricketers.Edit(others[1]).BowlingMain = 4100;
        World.Commit();
        Assert.Equal("", Game.Send(ApiHelper.GetMatch(NextMatch.Id, 0)).Match.LineupAdvice);
    }

    /// <summary>
    /// Keepers bat and bowl worse than anybody else, so doing either better than a keeper is no reason to recommend a
    /// player.
    /// </summary>
    [Theory]
    [InlineData(9000), InlineData(6000)]
    public void Advice_stays_empty_if_only_a_keeper_and_a_bowler_are_tired(int keeping)
    {
        var page = Game.Send(ApiHelper.GetLineup(NextMatch.Id));
        World.Lineups.Save(Club, 0, Lineups.Usual, page.BatFirstOrder, page.BowlFirstOrder);
        int keeper = page.BatFirstOrder.WicketKeeperId;
        List<int> bowlers = [.. page.BatFirstOrder.PlannedOvers.Select(over => over.PlayerId).Distinct()];
        foreach (int id in bowlers)
            Make(World.Cricketers[id], 9000, keeps: false, isTired: id == bowlers[0]);
        Make(World.Cricketers[keeper], keeping, keeps: true, isTired: true);
        Make(Somebody(), keeping - 300, keeps: true, isTired: false);
        Make(Somebody(), 8700, keeps: false, isTired: false);
        World.Commit();
        Assert.Equal("", Game.Send(ApiHelper.GetMatch(NextMatch.Id, 0)).Match.LineupAdvice);

        Cricketer Somebody() =>
            new Squads(World).AddYouth(World.Clubs.Edit(Club), stars: 5, days: 25 * Vantrel.Core.Player.DaysAYear);

        void Make(Cricketer player, int skill, bool keeps, bool isTired)
        {
            World.Cricketers.Edit(player);
            player.Fitness = isTired ? 500 : 5000;
            player.Experience = 0;
            player.BattingSeam = 500;
            player.BattingSpin = 500;
            if (keeps)
            {
                player.Keeping = skill;
                player.BowlingMain = 0;
                player.BowlingVariation = 0;
            }
            else
            {
                player.Keeping = 0;
                player.BowlingMain = skill;
                player.BowlingVariation = skill;
            }
        }
    }

    /// <summary>The manager is asked once, and the rest of the line-up stays as it was.</summary>
    [Fact]
    public void Bought_player_can_be_added_to_the_lineup_as_a_bowler()
    {
        var page = Game.Send(ApiHelper.GetLineup(NextMatch.Id));
        World.Lineups.Save(Club, 0, Lineups.Usual, page.BatFirstOrder, page.BowlFirstOrder);
        World.Managers.Edit(Manager).FiveOvers.PlayerIds = World.FiveOverSides.Of(Club).ConvertAll(one => one.Id);
        World.Commit();
        // an all-rounder, better than any player of a new club
        var player = World.Cricketers[World.FirstAuction.Show(Manager)[1].Id];
        Game.Send(ApiHelper.BuyFirstAuctionPlayer(player.Id, $"{Club.Money}"));
        Assert.Matches(
            @"He would bat at \d+ and bowl 4 overs, and .+ would make way for him\. In five-over matches he would replace .+\.",
            Role()
        );
        Assert.Equal("SUCCESS", Game.Send(ApiHelper.AddPlayerToLineups(player.Id)).Status);

        var newPage = Game.Send(ApiHelper.GetLineup(NextMatch.Id));
        foreach (
            var (order, oldOrder) in new[]
            {
                (newPage.BatFirstOrder, page.BatFirstOrder),
                (newPage.BowlFirstOrder, page.BowlFirstOrder),
            }
        )
        {
            Assert.Null(LineupRules.FindProblem(order, Club.PlayerIds));
            Assert.Equal(4, order.PlannedOvers.Count(over => over.PlayerId == player.Id));
            Assert.Equal(
                16,
                order.PlannedOvers.Zip(oldOrder.PlannedOvers).Count(over => over.First.PlayerId == over.Second.PlayerId)
            );
        }
        Assert.Contains(player, World.FiveOverSides.Of(Club));
        Assert.Equal("", Role());

        string Role() =>
            Game.Send(ApiHelper.GetPopups())
                .PopupList.Single(popup => popup.Type == PopupKind.AuctionWon)
                .PlayerArrival.Role;
    }

    [Fact]
    public void Adding_a_batsman_to_the_lineup_keeps_the_bowling_plan()
    {
        var page = Game.Send(ApiHelper.GetLineup(NextMatch.Id));
        World.Lineups.Save(Club, 0, Lineups.Usual, page.BatFirstOrder, page.BowlFirstOrder);
        var batsman = new Squads(World).AddYouth(
            World.Clubs.Edit(Club),
            stars: 9,
            days: 25 * Vantrel.Core.Player.DaysAYear
        );
        batsman.BattingSeam = 9000;
        batsman.BattingSpin = 9000;
        batsman.BowlingMain = 0;
        batsman.BowlingVariation = 0;
        batsman.Keeping = 0;
        World.Commit();

        Assert.Equal("SUCCESS", Game.Send(ApiHelper.AddPlayerToLineups(batsman.Id)).Status);
        var newOrder = Game.Send(ApiHelper.GetLineup(NextMatch.Id)).BatFirstOrder;
        Assert.Contains(newOrder.BattingPositions, place => place.PlayerId == batsman.Id);
        Assert.Equal(
            page.BatFirstOrder.PlannedOvers.ConvertAll(over => over.PlayerId),
            newOrder.PlannedOvers.ConvertAll(over => over.PlayerId)
        );
    }

    /// <param name="opener">The squad index of the player who opens the bowling before the newcomer is added.</param>
    [Theory]
    [InlineData("Right-arm fast", "Off break", 10)]
    [InlineData("Off break", "Right-arm fast", 7)]
    public void Seamers_open_the_bowling_after_a_bowler_joins_the_lineup(
        string worstBowlersStyle,
        string newcomersStyle,
        int opener
    )
    {
        const int Batsmen = 6;
        foreach (var (i, player) in World.PlayersOf(Club).Index())
        {
            bool isWorst = i == LineupRules.Eleven - 1;
            if (i < Batsmen)
                SetSkills(player, batting: 12_000, bowling: 0, keeping: i == 0 ? 9000 : 0);
            else
                SetSkills(
                    player,
                    batting: 3000,
                    bowling: isWorst ? 11_000
                        : i < LineupRules.Eleven ? 12_000
                        : 1000
                );
            player.BowlingStyle =
                isWorst ? worstBowlersStyle
                : i % 2 == 0 ? "Right-arm fast"
                : "Off break";
        }
        World.Commit();
        var page = Game.Send(ApiHelper.GetLineup(NextMatch.Id));
        int first = page.BatFirstOrder.PlannedOvers[0].PlayerId;
        int other = World.PlayersOf(Club)[opener].Id;
        foreach (var over in page.BatFirstOrder.PlannedOvers)
            over.PlayerId =
                over.PlayerId == first ? other
                : over.PlayerId == other ? first
                : over.PlayerId;
        World.Lineups.Save(Club, 0, Lineups.Usual, page.BatFirstOrder, page.BowlFirstOrder);
        var newcomer = new Squads(World).AddYouth(
            World.Clubs.Edit(Club),
            stars: 9,
            days: 20 * Vantrel.Core.Player.DaysAYear
        );
        SetSkills(newcomer, batting: 3000, bowling: 13_000);
        newcomer.BowlingStyle = newcomersStyle;
        World.Commit();

        Game.Send(ApiHelper.AddPlayerToLineups(newcomer.Id));
        var newOrder = Game.Send(ApiHelper.GetLineup(NextMatch.Id)).BatFirstOrder;
        Assert.Null(LineupRules.FindProblem(newOrder, Club.PlayerIds));
        Assert.Equal(4, newOrder.PlannedOvers.Count(over => over.PlayerId == newcomer.Id));
        Assert.All(newOrder.PlannedOvers.Take(4), over =>
            Assert.Equal("Seam", BowlingStyles.KindOf(World.Cricketers[over.PlayerId].BowlingStyle))
        );
    }

    [Fact]
    public void New_batsman_replaces_a_batsman_even_if_a_bowler_has_fewer_stars()
    {
        const int Batsmen = 6;
        const int WeakBowler = LineupRules.Eleven - 1;
        foreach (var (i, player) in World.PlayersOf(Club).Index())
            if (i < Batsmen)
                SetSkills(player, batting: 12_000 - 300 * i, bowling: 0, keeping: i == 0 ? 9000 : 0);
            else
                SetSkills(
                    player,
                    batting: 1000,
                    bowling: i < WeakBowler ? 12_000
                        : i == WeakBowler ? 6000
                        : 0
                );
        var newcomer = new Squads(World).AddYouth(
            World.Clubs.Edit(Club),
            stars: 9,
            days: 20 * Vantrel.Core.Player.DaysAYear
        );
        SetSkills(newcomer, batting: 0, bowling: 0);
        World.Commit();
        var page = Game.Send(ApiHelper.GetLineup(NextMatch.Id));
        World.Lineups.Save(Club, 0, Lineups.Usual, page.BatFirstOrder, page.BowlFirstOrder);
        SetSkills(newcomer, batting: 13_000, bowling: 1000);
        World.Commit();
        Assert.Contains(
            $"{World.PlayersOf(Club)[Batsmen - 1].Name} would make way for him",
            World.MissingPlayers.DescribeInclusion(Club, newcomer)
        );
    }

    [Fact]
    public void New_bowler_replaces_a_bowler_rather_than_an_all_rounder()
    {
        const int AllRounder = 6;
        foreach (var (i, player) in World.PlayersOf(Club).Index())
        {
            if (i < AllRounder)
                SetSkills(player, batting: 12_000, bowling: 0, keeping: i == 0 ? 9000 : 0);
            else if (i == AllRounder)
                SetSkills(player, batting: 9000, bowling: 9000);
            else
                SetSkills(player, batting: 3000, bowling: i < LineupRules.Eleven ? 12_000 : 1000);
        }
        var newcomer = new Squads(World).AddYouth(
            World.Clubs.Edit(Club),
            stars: 9,
            days: 20 * Vantrel.Core.Player.DaysAYear
        );
        SetSkills(newcomer, batting: 3000, bowling: 1000);
        World.Commit();
        var page = Game.Send(ApiHelper.GetLineup(NextMatch.Id));
        World.Lineups.Save(Club, 0, Lineups.Usual, page.BatFirstOrder, page.BowlFirstOrder);
        SetSkills(newcomer, batting: 3000, bowling: 13_000);
        World.Commit();

        string change = World.MissingPlayers.DescribeInclusion(Club, newcomer);
        Assert.Contains("would make way for him", change);
        Assert.DoesNotContain(World.PlayersOf(Club)[AllRounder].Name, change);
    }

    [Fact]
    public void Player_recommended_by_the_market_tips_is_offered_a_place()
    {
        const int Batsmen = 6;
        const int Stars = 4;
        foreach (var (i, player) in World.PlayersOf(Club).Index())
        {
            if (i < Batsmen)
                SetSkills(player, batting: i < Stars ? 14_000 : 12_000, bowling: 0, keeping: i == 0 ? 9000 : 0);
            else
                SetSkills(player, batting: 3000, bowling: i < LineupRules.Eleven ? 12_000 : 1000);
        }
        World.Commit();
        var page = Game.Send(ApiHelper.GetLineup(NextMatch.Id));
        World.Lineups.Save(Club, 0, Lineups.Usual, page.BatFirstOrder, page.BowlFirstOrder);
        var newcomer = new Squads(World).AddYouth(
            World.Clubs.Edit(Club),
            stars: 9,
            days: 20 * Vantrel.Core.Player.DaysAYear
        );
        SetSkills(newcomer, batting: 12_600, bowling: 0);
        World.Commit();

        Assert.True(World.MarketTips.WouldRecommend(Club, newcomer));
        Assert.Contains("would make way for him", World.MissingPlayers.DescribeInclusion(Club, newcomer));
    }

    [Fact]
    public void Vacant_place_is_offered_only_to_a_player_better_than_the_substitute()
    {
        foreach (var (i, player) in World.PlayersOf(Club).Index())
            SetSkills(player, batting: i < 6 ? 12_000 : 3000, bowling: i < 6 ? 0 : 12_000, keeping: i == 0 ? 9000 : 0);
        World.Commit();
        var page = Game.Send(ApiHelper.GetLineup(NextMatch.Id));
        World.Lineups.Save(Club, 0, Lineups.Usual, page.BatFirstOrder, page.BowlFirstOrder);
        World.Squads.DeletePlayer(
            World.Clubs.Edit(Club),
            World.Cricketers[page.BatFirstOrder.PlannedOvers[0].PlayerId]
        );
        var newcomer = new Squads(World).AddYouth(
            World.Clubs.Edit(Club),
            stars: 9,
            days: 20 * Vantrel.Core.Player.DaysAYear
        );
        SetSkills(newcomer, batting: 3000, bowling: 6000);
        World.Commit();
        Assert.DoesNotContain("would bat", World.MissingPlayers.DescribeInclusion(Club, newcomer));

        SetSkills(newcomer, batting: 3000, bowling: 18_000);
        World.Commit();
        Assert.Contains("would bat", World.MissingPlayers.DescribeInclusion(Club, newcomer));
    }

    [Fact]
    public void Wicket_keeper_who_joins_the_lineup_keeps_wicket()
    {
        var page = Game.Send(ApiHelper.GetLineup(NextMatch.Id));
        World.Lineups.Save(Club, 0, Lineups.Usual, page.BatFirstOrder, page.BowlFirstOrder);
        var keeper = new Squads(World).AddYouth(
            World.Clubs.Edit(Club),
            stars: 9,
            days: 25 * Vantrel.Core.Player.DaysAYear
        );
        keeper.BattingSeam = 8000;
        keeper.BattingSpin = 8000;
        keeper.BowlingMain = 0;
        keeper.BowlingVariation = 0;
        keeper.Keeping = 9000;
        World.Commit();

        Assert.Contains("and keep wicket", World.MissingPlayers.DescribeInclusion(Club, keeper));
        Game.Send(ApiHelper.AddPlayerToLineups(keeper.Id));
        var newPage = Game.Send(ApiHelper.GetLineup(NextMatch.Id));
        Assert.All([newPage.BatFirstOrder, newPage.BowlFirstOrder], order =>
            Assert.Equal(keeper.Id, order.WicketKeeperId)
        );
    }

    [Fact]
    public void Tired_player_keeps_his_place_ahead_of_a_weaker_fresh_one()
    {
        var page = Game.Send(ApiHelper.GetLineup(NextMatch.Id));
        World.Lineups.Save(Club, 0, Lineups.Usual, page.BatFirstOrder, page.BowlFirstOrder);
        foreach (var player in World.PlayersOf(Club))
            World.Cricketers.Edit(player).Fitness = 500;
        var worst = page.BatFirstOrder.BattingOrder.Select(id => World.Cricketers[id]).MinBy(Ratings.Best)!;
        var newcomer = new Squads(World).AddYouth(
            World.Clubs.Edit(Club),
            stars: .95f * Ratings.Best(worst),
            days: 25 * Vantrel.Core.Player.DaysAYear
        );
        newcomer.Fitness = 5900;
        World.Commit();
        Assert.DoesNotContain("would make way", World.MissingPlayers.DescribeInclusion(Club, newcomer));
    }
}
