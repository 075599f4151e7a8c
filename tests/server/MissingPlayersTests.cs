namespace Vantrel.Server.Tests;

/// <summary>
/// Tests the advice about better players who are missing from a saved line-up, and adding them to it.
/// </summary>
public sealed class MissingPlayersTests : ManagerTests
{
    const string Seam = "Right-arm fast";
    const string Spin = "Off break";

    /// <summary>A player's skills, in points. Each level has 1000.</summary>
    readonly record struct Skills(int Batting = 0, int Bowling = 0, int Keeping = 0);

    Club Club => OwnClub;

    ClubMatch NextMatch =>
        World.MatchesOf(Club.Id).Where(match => match.Status == MatchStatus.Future).MinBy(match => match.StartsAt)!;

    static IEnumerable<Skills> Repeat(int count, Skills skills) => Enumerable.Repeat(skills, count);

    void SetSkills(Cricketer player, Skills skills)
    {
        World.Cricketers.Edit(player);
        player.Form = 3500;
        player.Fitness = Cricketer.UsualFitness;
        player.Experience = 0;
        player.Fielding = 0;
        player.Keeping = skills.Keeping;
        player.BattingSeam = player.BattingSpin = skills.Batting;
        player.BowlingMain = player.BowlingVariation = skills.Bowling;
        World.Commit();
    }

    /// <summary>
    /// Gives the players of the squad skills, in the given order. All others can't do anything. Returns the squad.
    /// </summary>
    List<Cricketer> SetSquad(params Skills[] skills)
    {
        var squad = World.PlayersOf(Club);
        foreach (var (i, player) in squad.Index())
            SetSkills(player, skills.ElementAtOrDefault(i));
        return squad;
    }

    Cricketer AddPlayer(float stars)
    {
        var player = World.Squads.AddYouth(World.Clubs.Edit(Club), stars, days: 25 * Core.Player.DaysAYear);
        World.Commit();
        return player;
    }

    Cricketer AddPlayer(Skills skills)
    {
        var player = AddPlayer(stars: 9);
        SetSkills(player, skills);
        return player;
    }

    /// <summary>Saves the line-up that the server proposes as the usual one, and returns it.</summary>
    LineupPage SaveProposedLineup()
    {
        var proposal = Game.Send(ApiHelper.GetLineup(NextMatch.Id));
        SaveLineup(proposal);
        return proposal;
    }

    void SaveLineup(LineupPage page) =>
        ChangeWorld(() => World.Lineups.Save(Club, 0, Lineups.Usual, page.BatFirstOrder, page.BowlFirstOrder));

    Match GetNextMatch() => Game.Send(ApiHelper.GetMatch(NextMatch.Id, 0)).Match;

    string GetAdvice() => GetNextMatch().LineupAdvice;

    [Fact]
    public void Advice_names_a_better_player_missing_from_the_saved_lineup()
    {
        var oldOrder = SaveProposedLineup().BatFirstOrder;
        Assert.Equal("", GetAdvice());
        Assert.True(GetNextMatch().HasSetLineup);
        float strengthBefore = Strength.Of(Club, World).Total;

        var star = AddPlayer(stars: 9);
        string advice = GetAdvice();
        Assert.False(GetNextMatch().HasSetLineup);
        var page = Game.Send(ApiHelper.GetLineup(NextMatch.Id));
        Assert.Equal(advice, page.Advice);
        Assert.Equal(star.Id, Assert.Single(page.MissingPlayerIds));
        // he makes the team stronger only when he plays
        Assert.Equal(strengthBefore, Strength.Of(Club, World).Total);

        Game.Send(ApiHelper.AddPlayerToLineups(star.Id));
        var newOrder = Game.Send(ApiHelper.GetLineup(NextMatch.Id)).BatFirstOrder;
        int replacedId = Assert.Single(oldOrder.BattingOrder.Except(newOrder.BattingOrder));
        Assert.Equal($"{star.Name} is better than {World.Cricketers[replacedId].Name}", advice);
        Assert.Equal("", GetAdvice());
        Assert.True(GetNextMatch().HasSetLineup);
        Assert.True(Strength.Of(Club, World).Total > strengthBefore + 5);
    }

    [Fact]
    public void Club_strength_follows_the_league_lineup_not_an_earlier_friendly()
    {
        var leagueMatch = NextMatch;
        var friendly = World.Challenges.Arrange(
            Friendlies.Kind,
            Club,
            World.Clubs.First(club => club != Club),
            new() { StartsAt = leagueMatch.StartsAt - 1 }
        );
        var reserves = AutoLineup.Choose([.. World.AvailableOf(Club).TakeLast(LineupRules.Eleven)]);
        World.Lineups.Save(Club, friendly.Id, "", reserves, reserves);
        World.Commit();

        var clubStrength = Strength.Of(Club, World);
        Assert.NotEqual(clubStrength, Strength.Of(Club, World, friendly));
        Assert.Equal(clubStrength, Strength.Of(Club, World, leagueMatch));
    }

    [Theory]
    [InlineData(8000, false), InlineData(11_000, true)]
    public void Advice_replaces_an_all_rounder_only_if_the_side_gets_stronger(int bowling, bool isMissed)
    {
        var squad = SetSquad([
            new(Batting: 9000, Keeping: 9000),
            .. Repeat(5, new(Batting: 9000)),
            .. Repeat(4, new(Bowling: 9000)),
            new(Batting: 5000, Bowling: 5000),
        ]);
        var allRounder = squad[10];
        SaveProposedLineup();

        var bowler = squad[^1];
        SetSkills(bowler, new(Bowling: bowling));

        Assert.Equal(isMissed ? $"{bowler.Name} is better than {allRounder.Name}" : "", GetAdvice());
    }

    [Fact]
    public void Advice_replaces_the_weakest_player_rather_than_a_tired_better_one()
    {
        var squad = SetSquad([
            new(Batting: 9000, Keeping: 9000),
            .. Repeat(3, new(Batting: 9000)),
            new(Batting: 7000),
            new(Batting: 6000),
            .. Repeat(5, new(Bowling: 9000)),
        ]);
        var tired = squad[4];
        var weakest = squad[5];
        ChangeWorld(() => World.Cricketers.Edit(tired).Fitness = Cricketer.UsualFitness / 3);
        SaveProposedLineup();

        var star = squad[^1];
        SetSkills(star, new(Batting: 9000));
        // slightly better than the weakest one
        AddPlayer(new Skills(Batting: 6200));

        Assert.Equal($"{star.Name} is better than {weakest.Name}", GetAdvice());
    }

    /// <summary>
    /// The line-ups that the server proposes leave out tired players, so the advice mustn't recommend them.
    /// </summary>
    [Fact]
    public void Advice_ignores_a_tired_player_until_he_has_recovered()
    {
        var squad = SetSquad([
            new(Batting: 6000, Keeping: 9000),
            .. Repeat(5, new(Batting: 6000)),
            .. Repeat(5, new(Bowling: 9000)),
        ]);
        var tired = squad[1];
        ChangeWorld(() => World.Cricketers.Edit(tired).Fitness = 500);
        var substitute = squad[^1];
        SetSkills(substitute, new(Batting: 5000));
        SaveProposedLineup();
        Assert.Equal("", GetAdvice());

        ChangeWorld(() => World.Cricketers.Edit(tired).Fitness = Cricketer.UsualFitness);
        Assert.Equal($"{tired.Name} is better than {substitute.Name}", GetAdvice());
    }

    [Fact]
    public void Advice_ignores_players_only_slightly_better_than_others_in_their_role()
    {
        const int Batsmen = 7;
        const int Bowlers = 6;
        while (Club.PlayerIds.Count < Batsmen + Bowlers)
            AddPlayer(stars: 1);
        var squad = SetSquad([
            new(Batting: 2000, Keeping: 3000),
            .. Repeat(Batsmen - 1, new(Batting: 2000)),
            .. Repeat(Bowlers, new(Bowling: 4000)),
        ]);
        var eleven = SaveProposedLineup().BatFirstOrder.BattingOrder;

        // one batsman and one bowler aren't in the eleven
        var batsman = Assert.Single(squad.Take(Batsmen), player => !eleven.Contains(player.Id));
        var bowler = Assert.Single(squad.Skip(Batsmen).Take(Bowlers), player => !eleven.Contains(player.Id));
        ChangeWorld(() =>
        {
            World.Cricketers.Edit(batsman).BattingSeam += 100;
            World.Cricketers.Edit(bowler).BowlingMain += 100;
        });

        Assert.Equal("", GetAdvice());
    }

    /// <summary>
    /// Keepers bat and bowl worse than anybody else, so doing either better than a keeper is no reason to recommend a
    /// player.
    /// </summary>
    [Theory]
    [InlineData(9000), InlineData(6000)]
    public void Advice_stays_empty_if_only_a_keeper_and_a_bowler_are_tired(int keeping)
    {
        const int Batting = 500;
        const int Bowling = 9000;
        var order = SaveProposedLineup().BatFirstOrder;
        var keeper = World.Cricketers[order.WicketKeeperId];
        var bowlers = order.PlannedOvers.Select(over => World.Cricketers[over.PlayerId]).Distinct().ToList();
        foreach (var bowler in bowlers)
            SetSkills(bowler, new(Batting, Bowling));
        SetSkills(keeper, new(Batting, Keeping: keeping));
        ChangeWorld(() =>
        {
            World.Cricketers.Edit(keeper).Fitness = 500;
            World.Cricketers.Edit(bowlers[0]).Fitness = 500;
        });

        // slightly worse players, who aren't tired
        AddPlayer(new Skills(Batting, Keeping: keeping - 300));
        AddPlayer(new Skills(Batting, Bowling - 300));

        Assert.Equal("", GetAdvice());
    }

    /// <summary>The manager is asked once, and the rest of the line-up stays as it was.</summary>
    [Fact]
    public void Bought_player_can_be_added_to_the_lineup_as_a_bowler()
    {
        const int OversOfBowler = 4;
        var oldPage = SaveProposedLineup();
        ChangeWorld(() =>
            World.Managers.Edit(Manager).FiveOvers.PlayerIds = World
                .FiveOverSides.SideOf(Club)
                .ConvertAll(one => one.Id)
        );
        // an all-rounder, better than any player of a new club
        var player = World.Cricketers[World.FirstAuction.AuctionsFor(Manager)[1].Id];
        Game.Send(ApiHelper.BuyFirstAuctionPlayer(player.Id, $"{Club.Money}"));
        Assert.Matches(
            @"He would bat at \d+ and bowl 4 overs, and .+ would make way for him\. In five-over matches he would replace .+\.",
            GetOfferedRole()
        );

        var response = Game.Send(ApiHelper.AddPlayerToLineups(player.Id));

        Assert.Equal("SUCCESS", response.Status);
        var newPage = Game.Send(ApiHelper.GetLineup(NextMatch.Id));
        AssertOnlyOneBowlerChanged(oldPage.BatFirstOrder, newPage.BatFirstOrder);
        AssertOnlyOneBowlerChanged(oldPage.BowlFirstOrder, newPage.BowlFirstOrder);
        Assert.Contains(player, World.FiveOverSides.SideOf(Club));
        Assert.Equal("", GetOfferedRole());

        void AssertOnlyOneBowlerChanged(MatchOrder oldOrder, MatchOrder newOrder)
        {
            Assert.Null(LineupRules.FindProblem(newOrder, Club.PlayerIds));
            Assert.Equal(OversOfBowler, newOrder.PlannedOvers.Count(over => over.PlayerId == player.Id));
            int unchangedOvers = newOrder
                .PlannedOvers.Zip(oldOrder.PlannedOvers)
                .Count(over => over.First.PlayerId == over.Second.PlayerId);
            Assert.Equal(LineupRules.Overs - OversOfBowler, unchangedOvers);
        }

        string GetOfferedRole()
        {
            var popups = Game.Send(ApiHelper.GetPopups()).PopupList;
            return popups.Single(popup => popup.Type == PopupKind.AuctionWon).PlayerArrival.Role;
        }
    }

    [Fact]
    public void Adding_a_batsman_to_the_lineup_keeps_the_bowling_plan()
    {
        var oldOrder = SaveProposedLineup().BatFirstOrder;
        var batsman = AddPlayer(new Skills(Batting: 9000));

        var response = Game.Send(ApiHelper.AddPlayerToLineups(batsman.Id));

        Assert.Equal("SUCCESS", response.Status);
        var newOrder = Game.Send(ApiHelper.GetLineup(NextMatch.Id)).BatFirstOrder;
        Assert.Contains(batsman.Id, newOrder.BattingOrder);
        Assert.Equal(
            oldOrder.PlannedOvers.ConvertAll(over => over.PlayerId),
            newOrder.PlannedOvers.ConvertAll(over => over.PlayerId)
        );
    }

    /// <param name="openerIndex">The squad index of the player who opens the bowling before the newcomer is
    /// added.</param>
    [Theory]
    [InlineData(Seam, Spin, 10)]
    [InlineData(Spin, Seam, 7)]
    public void Seamers_open_the_bowling_after_a_bowler_joins_the_lineup(
        string worstBowlersStyle,
        string newcomersStyle,
        int openerIndex
    )
    {
        const int WorstBowler = 10;
        var squad = SetSquad([
            new(Batting: 12_000, Keeping: 9000),
            .. Repeat(5, new(Batting: 12_000)),
            .. Repeat(4, new(Batting: 3000, Bowling: 12_000)),
            new(Batting: 3000, Bowling: 11_000),
        ]);
        foreach (var (i, player) in squad.Index())
            World.Cricketers.Edit(player).BowlingStyle =
                i == WorstBowler ? worstBowlersStyle
                : i % 2 == 0 ? Seam
                : Spin;
        World.Commit();
        var oldPage = Game.Send(ApiHelper.GetLineup(NextMatch.Id));
        SwapBowlers(oldPage.BatFirstOrder, oldPage.BatFirstOrder.PlannedOvers[0].PlayerId, squad[openerIndex].Id);
        SaveLineup(oldPage);
        var newcomer = AddPlayer(new Skills(Batting: 3000, Bowling: 13_000));
        ChangeWorld(() => World.Cricketers.Edit(newcomer).BowlingStyle = newcomersStyle);

        Game.Send(ApiHelper.AddPlayerToLineups(newcomer.Id));

        var newOrder = Game.Send(ApiHelper.GetLineup(NextMatch.Id)).BatFirstOrder;
        Assert.Null(LineupRules.FindProblem(newOrder, Club.PlayerIds));
        Assert.Equal(4, newOrder.PlannedOvers.Count(over => over.PlayerId == newcomer.Id));
        Assert.All(newOrder.PlannedOvers.Take(4), over =>
            Assert.Equal("Seam", BowlingStyles.KindOf(World.Cricketers[over.PlayerId].BowlingStyle))
        );

        static void SwapBowlers(MatchOrder order, int id, int otherId)
        {
            foreach (var over in order.PlannedOvers)
                over.PlayerId =
                    over.PlayerId == id ? otherId
                    : over.PlayerId == otherId ? id
                    : over.PlayerId;
        }
    }

    [Fact]
    public void New_batsman_replaces_a_batsman_even_if_a_bowler_has_fewer_stars()
    {
        var squad = SetSquad([
            new(Batting: 12_000, Keeping: 9000),
            .. Repeat(4, new(Batting: 12_000)),
            new(Batting: 10_500),
            .. Repeat(4, new(Batting: 1000, Bowling: 12_000)),
            new(Batting: 1000, Bowling: 6000),
        ]);
        var worstBatsman = squad[5];
        SaveProposedLineup();

        var newcomer = AddPlayer(new Skills(Batting: 13_000, Bowling: 1000));

        Assert.Contains(
            $"{worstBatsman.Name} would make way for him",
            World.MissingPlayers.DescribeInclusion(Club, newcomer)
        );
    }

    [Fact]
    public void New_bowler_replaces_a_bowler_rather_than_an_all_rounder()
    {
        var squad = SetSquad([
            new(Batting: 12_000, Keeping: 9000),
            .. Repeat(5, new(Batting: 12_000)),
            new(Batting: 9000, Bowling: 9000),
            .. Repeat(4, new(Batting: 3000, Bowling: 12_000)),
        ]);
        var allRounder = squad[6];
        SaveProposedLineup();

        var newcomer = AddPlayer(new Skills(Batting: 3000, Bowling: 13_000));

        string change = World.MissingPlayers.DescribeInclusion(Club, newcomer);
        Assert.Contains("would make way for him", change);
        Assert.DoesNotContain(allRounder.Name, change);
    }

    [Fact]
    public void Player_recommended_by_the_market_tips_is_offered_a_place()
    {
        SetSquad([
            new(Batting: 14_000, Keeping: 9000),
            .. Repeat(3, new(Batting: 14_000)),
            .. Repeat(2, new(Batting: 12_000)),
            .. Repeat(5, new(Batting: 3000, Bowling: 12_000)),
        ]);
        SaveProposedLineup();

        var newcomer = AddPlayer(new Skills(Batting: 12_600));

        Assert.True(World.MarketTips.WouldRecommend(Club, newcomer));
        Assert.Contains("would make way for him", World.MissingPlayers.DescribeInclusion(Club, newcomer));
    }

    [Fact]
    public void Vacant_place_is_offered_only_to_a_player_better_than_the_substitute()
    {
        // there are more than enough good bowlers
        SetSquad([
            new(Batting: 12_000, Keeping: 9000),
            .. Repeat(5, new(Batting: 12_000)),
            .. Repeat(Club.PlayerIds.Count - 6, new(Batting: 3000, Bowling: 12_000)),
        ]);
        var order = SaveProposedLineup().BatFirstOrder;
        var leavingBowler = World.Cricketers[order.PlannedOvers[0].PlayerId];
        ChangeWorld(() => World.Squads.DeletePlayer(World.Clubs.Edit(Club), leavingBowler));

        var newcomer = AddPlayer(new Skills(Batting: 3000, Bowling: 6000));
        Assert.DoesNotContain("would bat", World.MissingPlayers.DescribeInclusion(Club, newcomer));

        SetSkills(newcomer, new(Batting: 3000, Bowling: 18_000));
        Assert.Contains("would bat", World.MissingPlayers.DescribeInclusion(Club, newcomer));
    }

    [Fact]
    public void Wicket_keeper_who_joins_the_lineup_keeps_wicket()
    {
        SaveProposedLineup();
        var keeper = AddPlayer(new Skills(Batting: 8000, Keeping: 9000));
        Assert.Contains("and keep wicket", World.MissingPlayers.DescribeInclusion(Club, keeper));

        Game.Send(ApiHelper.AddPlayerToLineups(keeper.Id));

        var page = Game.Send(ApiHelper.GetLineup(NextMatch.Id));
        Assert.Equal(keeper.Id, page.BatFirstOrder.WicketKeeperId);
        Assert.Equal(keeper.Id, page.BowlFirstOrder.WicketKeeperId);
    }

    [Fact]
    public void Tired_player_keeps_his_place_ahead_of_a_weaker_fresh_one()
    {
        var order = SaveProposedLineup().BatFirstOrder;
        ChangeWorld(() => World.PlayersOf(Club).ForEach(player => World.Cricketers.Edit(player).Fitness = 500));

        var weakest = order.BattingOrder.Select(id => World.Cricketers[id]).MinBy(Ratings.Best)!;
        var newcomer = AddPlayer(stars: .95f * Ratings.Best(weakest));
        ChangeWorld(() => World.Cricketers.Edit(newcomer).Fitness = 5900);

        Assert.DoesNotContain("would make way", World.MissingPlayers.DescribeInclusion(Club, newcomer));
    }
}
