namespace Vantrel.Server.Tests;

/// <summary>
/// Tests the advice about better players who are missing from a saved line-up, and adding them to it.
/// </summary>
public sealed class MissingPlayersTests : ManagerTests
{
    const string Seam = "Right-arm fast";
    const string Spin = "Off break";

    // in points, 1000 for each of the six levels of fitness
    const int TiredFitness = 500;
    const int BestFitness = 5900;

    /// <summary>A player's skills, in points. Each level has 1000.</summary>
    readonly record struct Skills(int Batting = 0, int Bowling = 0, int Keeping = 0);

    Club Club => OwnClub;

    ClubMatch NextMatch =>
        World.MatchesOf(Club.Id).Where(match => match.Status == MatchStatus.Future).MinBy(match => match.StartsAt)!;

    LineupPage GetLineup() => Game.Send(ApiHelper.GetLineup(NextMatch.Id));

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

    /// <summary>Gives the first players of the squad skills. All others can't do anything.</summary>
    void SetSquad(params Skills[] skills)
    {
        foreach (var (i, player) in World.PlayersOf(Club).Index())
            SetSkills(player, skills.ElementAtOrDefault(i));
    }

    /// <summary>
    /// Creates equally good batsmen and bowlers. The first batsman also keeps wicket, and all other players can't do
    /// anything.
    /// </summary>
    void SetBatsmenAndBowlers(int batsmen, int bowlers, int skill = 9000) =>
        SetSquad([
            new(Batting: skill, Keeping: 9000),
            .. Repeat(batsmen - 1, new(Batting: skill)),
            .. Repeat(bowlers, new(Bowling: skill)),
        ]);

    void SetFitness(Cricketer player, int fitness) =>
        ChangeWorld(() => World.Cricketers.Edit(player).Fitness = fitness);

    Cricketer AddPlayerWithStars(float stars)
    {
        var player = World.Squads.AddYouth(World.Clubs.Edit(Club), stars, days: 25 * Core.Player.DaysAYear);
        World.Commit();
        return player;
    }

    Cricketer AddPlayer(Skills skills)
    {
        var player = AddPlayerWithStars(9);
        SetSkills(player, skills);
        return player;
    }

    /// <summary>Saves the line-up that the server proposes as the usual one, and returns it.</summary>
    LineupPage SaveProposedLineup()
    {
        var proposal = GetLineup();
        SaveLineup(proposal);
        return proposal;
    }

    void SaveLineup(LineupPage page) =>
        ChangeWorld(() => World.Lineups.Save(Club, matchId: 0, Lineups.Usual, page.BatFirstOrder, page.BowlFirstOrder));

    /// <summary>Returns what the home page says about players missing from the line-up, or an empty text.</summary>
    string GetAdvice() => Game.Send(ApiHelper.GetMatch(NextMatch.Id)).Match.LineupAdvice;

    [Fact]
    public void Advice_names_a_better_player_who_is_missing_from_the_saved_lineup()
    {
        SaveProposedLineup();
        Assert.Equal("", GetAdvice());

        var star = AddPlayerWithStars(9);

        string advice = GetAdvice();
        Assert.StartsWith($"{star.Name} could replace ", advice);
        var lineupPage = GetLineup();
        Assert.Equal([star.Id], lineupPage.MissingPlayerIds);
        Assert.Equal(advice, lineupPage.Advice);
    }

    /// <summary>A manager who opens the line-up and leaves the player out has decided against him.</summary>
    [Fact]
    public void Home_page_stops_asking_for_a_missing_player_whom_the_lineup_page_has_named()
    {
        SaveProposedLineup();
        var star = AddPlayerWithStars(9);
        Assert.StartsWith(star.Name, GetLineupTask());

        GetLineup();
        Assert.Null(GetLineupTask());
        AdvanceToEndOf(NextMatch);
        Assert.Null(GetLineupTask());
        Assert.StartsWith(star.Name, GetLineup().Advice);

        var otherStar = AddPlayerWithStars(9);
        Assert.StartsWith($"{otherStar.Name} could replace ", GetLineupTask());
    }

    /// <summary>Returns the home page's task to set a line-up for the next league match, or null if there is none.</summary>
    string? GetLineupTask() => Game.GetDashboard().Tasks.Find(task => task.Type == TaskKind.Lineup)?.Title;

    /// <summary>Managers rest tired players for some matches, and need a reminder when they have recovered.</summary>
    [Fact]
    public void Home_page_names_a_player_again_who_has_been_in_the_lineup_since()
    {
        var oldLineup = SaveProposedLineup();
        var star = AddPlayerWithStars(9);
        GetLineup();
        Assert.Equal("", GetAdvice());

        Game.Send(ApiHelper.AddPlayerToLineups(star.Id));
        SaveLineup(oldLineup);

        Assert.StartsWith(star.Name, GetAdvice());
    }

    [Fact]
    public void New_star_replaces_the_player_whom_the_advice_names()
    {
        var oldEleven = SaveProposedLineup().BatFirstOrder.BattingOrder;
        var star = AddPlayerWithStars(9);
        string advice = GetAdvice();

        Game.Send(ApiHelper.AddPlayerToLineups(star.Id));

        var newEleven = GetLineup().BatFirstOrder.BattingOrder;
        var replacedPlayer = World.Cricketers[Assert.Single(oldEleven.Except(newEleven))];
        Assert.Equal($"{star.Name} could replace {replacedPlayer.Name}", advice);
        Assert.Equal("", GetAdvice());
    }

    [Fact]
    public void Lineup_counts_as_set_only_while_no_better_player_is_missing()
    {
        SaveProposedLineup();
        Assert.True(HasSetLineup());

        var star = AddPlayerWithStars(9);
        Assert.False(HasSetLineup());

        Game.Send(ApiHelper.AddPlayerToLineups(star.Id));
        Assert.True(HasSetLineup());

        bool HasSetLineup() => Game.Send(ApiHelper.GetMatch(NextMatch.Id)).Match.HasSetLineup;
    }

    [Fact]
    public void New_star_makes_the_club_stronger_only_once_he_is_in_the_lineup()
    {
        const int GainByStar = 5; // a star is at least that much better than the player whom he replaces
        SaveProposedLineup();
        float strengthBefore = GetStrength();

        var star = AddPlayerWithStars(9);
        Assert.Equal(strengthBefore, GetStrength());

        Game.Send(ApiHelper.AddPlayerToLineups(star.Id));
        Assert.True(GetStrength() - strengthBefore > GainByStar);

        float GetStrength() => Strength.Of(Club, World).Total;
    }

    /// <summary>
    /// Managers use friendlies to try out other players, so those matches don't show how strong a club is.
    /// </summary>
    [Fact]
    public void Club_strength_follows_the_league_lineup_not_an_earlier_friendly()
    {
        var leagueMatch = NextMatch;
        var friendly = ArrangeFriendlyBefore(leagueMatch);
        SaveLineupOfReserves(friendly);

        var clubStrength = Strength.Of(Club, World);

        Assert.Equal(Strength.Of(Club, World, leagueMatch), clubStrength);
        Assert.NotEqual(Strength.Of(Club, World, friendly), clubStrength);
    }

    /// <summary>Saves a line-up for one match, with the eleven weakest players of the squad.</summary>
    void SaveLineupOfReserves(ClubMatch match)
    {
        var order = AutoLineup.Choose([.. World.AvailableOf(Club).TakeLast(LineupRules.Eleven)]);
        ChangeWorld(() => World.Lineups.Save(Club, match.Id, type: "", first: order, second: order));
    }

    ClubMatch ArrangeFriendlyBefore(ClubMatch match)
    {
        var opponent = World.Clubs.First(club => club != Club);
        return World.Challenges.Arrange(Friendlies.Kind, Club, opponent, new() { StartsAt = match.StartsAt - 1 });
    }

    /// <summary>
    /// The bowler must be good enough to make up for the runs of the all-rounder, who bats as well as he bowls.
    /// </summary>
    [Theory]
    [InlineData(8000, false)] // gains 3000 points of bowling, but loses 5000 of batting
    [InlineData(11_000, true)] // gains 6000 points of bowling, and loses 5000 of batting
    public void Advice_replaces_an_all_rounder_only_by_a_much_better_bowler(int bowling, bool isRecommended)
    {
        SetBatsmenAndBowlers(batsmen: 6, bowlers: 4);
        var allRounder = AddPlayer(new(Batting: 5000, Bowling: 5000));
        SaveProposedLineup();

        var bowler = AddPlayer(new(Bowling: bowling));

        Assert.Equal(isRecommended ? $"{bowler.Name} could replace {allRounder.Name}" : "", GetAdvice());
    }

    /// <summary>A tired player will soon recover, and then be better than the weakest one.</summary>
    [Fact]
    public void Advice_replaces_the_weakest_player_rather_than_a_tired_better_one()
    {
        SetBatsmenAndBowlers(batsmen: 4, bowlers: 5); // the next two players complete the eleven
        AddTiredPlayer(new(Batting: 7000));
        var weakest = AddPlayer(new(Batting: 6000));
        SaveProposedLineup();

        var star = AddPlayer(new(Batting: 9000));

        Assert.Equal($"{star.Name} could replace {weakest.Name}", GetAdvice());
    }

    /// <summary>A tired player will soon recover, and then be better than the weaker one.</summary>
    [Fact]
    public void Advice_does_not_replace_a_tired_player_by_a_weaker_fresh_one()
    {
        SetBatsmenAndBowlers(batsmen: 5, bowlers: 5); // the next player completes the eleven
        AddTiredPlayer(new(Batting: 7000));
        SaveProposedLineup();

        AddPlayer(new(Batting: 6200));

        Assert.Equal("", GetAdvice());
    }

    Cricketer AddTiredPlayer(Skills skills)
    {
        var player = AddPlayer(skills);
        SetFitness(player, Cricketer.UsualFitness / 3);
        return player;
    }

    /// <summary>
    /// The line-ups that the server proposes leave out tired players, so the advice mustn't recommend them.
    /// </summary>
    [Fact]
    public void Advice_ignores_a_tired_player_until_he_has_recovered()
    {
        // ten players, so the tired one and his substitute compete for the last place in the eleven
        SetBatsmenAndBowlers(batsmen: 5, bowlers: 5);
        var tired = AddPlayer(new(Batting: 6000));
        SetFitness(tired, TiredFitness);
        var substitute = AddPlayer(new(Batting: 5000));
        SaveProposedLineup();
        Assert.Equal("", GetAdvice());

        SetFitness(tired, Cricketer.UsualFitness);
        Assert.Equal($"{tired.Name} could replace {substitute.Name}", GetAdvice());
    }

    /// <summary>Otherwise, the manager would have to change the line-up after each training session.</summary>
    [Fact]
    public void Advice_ignores_players_only_slightly_better_than_others_in_their_role()
    {
        SetBatsmenAndBowlers(batsmen: 6, bowlers: 5, skill: 4000);
        SaveProposedLineup();

        AddPlayer(new(Batting: 4100));
        AddPlayer(new(Bowling: 4100));

        Assert.Equal("", GetAdvice());
    }

    /// <summary>Tired players soon recover, so only a better keeper should replace this one.</summary>
    [Theory]
    [InlineData(9000, 8700)]
    [InlineData(6000, 5700)]
    public void Advice_does_not_replace_a_tired_keeper_by_a_slightly_worse_one(int keeping, int keepingOfNewcomer)
    {
        SaveLineupWithTiredKeeper(keeping);

        AddPlayer(new(Batting: 500, Keeping: keepingOfNewcomer));

        Assert.Equal("", GetAdvice());
    }

    /// <summary>Only a better keeper should replace the one in the line-up.</summary>
    [Theory]
    [InlineData(9000)]
    [InlineData(6000)]
    public void Advice_does_not_replace_a_tired_keeper_by_a_bowler(int keeping)
    {
        SaveLineupWithTiredKeeper(keeping);

        AddPlayer(new(Batting: 500, Bowling: 8700));

        Assert.Equal("", GetAdvice());
    }

    /// <summary>Tired players soon recover, so only a better bowler should replace this one.</summary>
    [Fact]
    public void Advice_does_not_replace_a_tired_bowler_by_a_slightly_worse_one()
    {
        SaveLineupWithTiredBowler(new(Batting: 500, Bowling: 9000));

        AddPlayer(new(Batting: 500, Bowling: 8700));

        Assert.Equal("", GetAdvice());
    }

    void SaveLineupWithTiredBowler(Skills skills)
    {
        var (_, bowler) = SaveLineupWithEqualBowlers(skills, keeping: 9000);
        SetFitness(bowler, TiredFitness);
    }

    void SaveLineupWithTiredKeeper(int keeping)
    {
        var (keeper, _) = SaveLineupWithEqualBowlers(new(Batting: 500, Bowling: 9000), keeping);
        SetFitness(keeper, TiredFitness);
    }

    /// <summary>
    /// Saves a line-up whose bowlers all have the same skills. Returns its keeper, who keeps wicket this well, and one of
    /// the bowlers.
    /// </summary>
    (Cricketer Keeper, Cricketer Bowler) SaveLineupWithEqualBowlers(Skills skills, int keeping)
    {
        var order = SaveProposedLineup().BatFirstOrder;
        foreach (int id in ListBowlers(order).Distinct())
            SetSkills(World.Cricketers[id], skills);
        var keeper = World.Cricketers[order.WicketKeeperId];
        SetSkills(keeper, new(Batting: 500, Keeping: keeping));
        return (keeper, World.Cricketers[order.PlannedOvers[0].PlayerId]);
    }

    /// <summary>Buys an all-rounder who is better than any player of a new club.</summary>
    Cricketer BuyAllRounder()
    {
        var player = World.Cricketers[World.FirstAuction.AuctionsFor(Manager)[1].Id];
        Game.ExpectSuccess(ApiHelper.BuyFirstAuctionPlayer(player.Id, $"{Club.Money}"));
        return player;
    }

    [Fact]
    public void Bought_all_rounder_takes_over_the_overs_of_one_bowler_in_the_lineup()
    {
        var oldPage = SaveProposedLineup();
        var allRounder = BuyAllRounder();

        Game.ExpectSuccess(ApiHelper.AddPlayerToLineups(allRounder.Id));

        var newPage = GetLineup();
        AssertOnlyOneBowlerReplaced(allRounder, oldPage.BatFirstOrder, newPage.BatFirstOrder);
        AssertOnlyOneBowlerReplaced(allRounder, oldPage.BowlFirstOrder, newPage.BowlFirstOrder);
    }

    /// <summary>Checks that the new bowler has taken over all four overs of another, and nothing else has changed.</summary>
    void AssertOnlyOneBowlerReplaced(Cricketer newBowler, MatchOrder oldOrder, MatchOrder newOrder)
    {
        Assert.Null(LineupRules.FindProblem(newOrder, Club.PlayerIds));
        var oldIds = ListBowlers(oldOrder);
        var newIds = ListBowlers(newOrder);
        int replacedId = Assert.Single(oldIds.Except(newIds));
        Assert.Equal(oldIds.Select(id => id == replacedId ? newBowler.Id : id), newIds);
        Assert.Equal(4, newIds.Count(id => id == newBowler.Id));
    }

    /// <summary>Returns the bowlers' IDs, over by over.</summary>
    static List<int> ListBowlers(MatchOrder order) => order.PlannedOvers.ConvertAll(over => over.PlayerId);

    /// <summary>Saves line-ups for long and five-over matches, and then buys an all-rounder who is good enough for both.</summary>
    Cricketer BuyAllRounderForBothLineups()
    {
        SaveProposedLineup();
        var sixForFiveOvers = World.FiveOverSides.SideOf(Club).ConvertAll(player => player.Id);
        ChangeWorld(() => World.Managers.Edit(Manager).FiveOvers.PlayerIds = sixForFiveOvers);
        return BuyAllRounder();
    }

    /// <summary>Returns the offer to add a bought player to the line-ups, or an empty text.</summary>
    string GetOfferInPopup()
    {
        var popups = Game.Send(ApiHelper.GetPopups()).PopupList;
        return popups.Single(popup => popup.Type == PopupKind.AuctionWon).PlayerArrival.Role;
    }

    /// <summary>A club has one line-up for long matches, and another for those of five overs.</summary>
    [Fact]
    public void Popup_about_a_bought_player_offers_him_a_place_in_both_lineups()
    {
        BuyAllRounderForBothLineups();

        Assert.Matches(
            "^He would bat at [0-9]+ and bowl 4 overs, and .+ would make way for him. "
                + "In five-over matches he would replace .+$",
            GetOfferInPopup()
        );
    }

    /// <summary>A club has one line-up for long matches, and another for those of five overs.</summary>
    [Fact]
    public void Bought_player_who_has_joined_both_lineups_is_not_offered_a_place_again()
    {
        var allRounder = BuyAllRounderForBothLineups();

        Game.ExpectSuccess(ApiHelper.AddPlayerToLineups(allRounder.Id));

        Assert.Contains(allRounder.Id, GetLineup().BatFirstOrder.BattingOrder);
        Assert.Contains(allRounder, World.FiveOverSides.SideOf(Club));
        Assert.Equal("", GetOfferInPopup());
    }

    /// <summary>The bowling plan says who bowls each of the twenty overs. The new batsman bowls none of them.</summary>
    [Fact]
    public void Adding_a_batsman_to_the_lineup_keeps_the_bowling_plan()
    {
        var oldOrder = SaveProposedLineup().BatFirstOrder;
        var batsman = AddPlayer(new(Batting: 9000));

        Game.ExpectSuccess(ApiHelper.AddPlayerToLineups(batsman.Id));

        var newOrder = GetLineup().BatFirstOrder;
        Assert.Contains(batsman.Id, newOrder.BattingOrder);
        Assert.Equal(ListBowlers(oldOrder), ListBowlers(newOrder));
    }

    /// <summary>The ball is new in the first four overs, which suits seamers. So other seamers bowl them now.</summary>
    [Fact]
    public void Spinner_who_replaces_the_opening_seamer_does_not_bowl_the_first_overs()
    {
        var openingSeamer = SaveLineupWithOpeningSeamer();

        var spinner = AddBestBowlerToLineup(Spin);

        Assert.Equal(0, CountOvers(openingSeamer));
        Assert.Equal(4, CountOvers(spinner));
        Assert.Equal([Seam, Seam, Seam, Seam], ListStylesInFirstFourOvers());
    }

    /// <summary>The ball is new in the first four overs, which suits seamers.</summary>
    [Fact]
    public void New_seamer_takes_over_the_first_overs_from_a_spinner()
    {
        SaveLineupWithOpeningSpinner();
        Assert.Equal(Spin, ListStylesInFirstFourOvers()[0]);

        var seamer = AddBestBowlerToLineup(Seam);

        Assert.Equal(4, CountOvers(seamer));
        Assert.Equal([Seam, Seam, Seam, Seam], ListStylesInFirstFourOvers());
    }

    const int WorstBowling = 11_000;
    const int BestBowling = 13_000;

    /// <summary>Saves a line-up whose opening bowler is a seamer, and the worst of all bowlers. Returns him.</summary>
    Cricketer SaveLineupWithOpeningSeamer()
    {
        CreateTenPlayersWithTwoSpinners();
        var seamer = AddBowler(WorstBowling, Seam);
        SaveLineupWithOpeningBowler(seamer);
        return seamer;
    }

    /// <summary>Saves a line-up whose opening bowler is a good spinner. Another spinner is the worst bowler.</summary>
    void SaveLineupWithOpeningSpinner()
    {
        var spinner = CreateTenPlayersWithTwoSpinners();
        AddBowler(WorstBowling, Spin);
        SaveLineupWithOpeningBowler(spinner);
    }

    /// <summary>Adds a bowler who is better than all others. In the line-up, he replaces the worst one.</summary>
    Cricketer AddBestBowlerToLineup(string style)
    {
        var bowler = AddBowler(BestBowling, style);
        Game.Send(ApiHelper.AddPlayerToLineups(bowler.Id));
        return bowler;
    }

    int CountOvers(Cricketer player) => ListBowlersOfValidLineup().Count(bowler => bowler == player);

    List<string> ListStylesInFirstFourOvers() =>
        [.. ListBowlersOfValidLineup().Take(4).Select(bowler => bowler.BowlingStyle)];

    /// <summary>Creates six batsmen, two good seamers and two good spinners, and returns one of the spinners.</summary>
    Cricketer CreateTenPlayersWithTwoSpinners()
    {
        SetBatsmenAndBowlers(batsmen: 6, bowlers: 0, skill: 12_000);
        AddBowler(12_000, Seam);
        AddBowler(12_000, Seam);
        AddBowler(12_000, Spin);
        return AddBowler(12_000, Spin);
    }

    /// <summary>Returns who bowls each over.</summary>
    List<Cricketer> ListBowlersOfValidLineup()
    {
        var order = GetLineup().BatFirstOrder;
        Assert.Null(LineupRules.FindProblem(order, Club.PlayerIds));
        return ListBowlers(order).ConvertAll(id => World.Cricketers[id]);
    }

    Cricketer AddBowler(int bowling, string style)
    {
        var bowler = AddPlayer(new(Batting: 3000, Bowling: bowling));
        ChangeWorld(() => World.Cricketers.Edit(bowler).BowlingStyle = style);
        return bowler;
    }

    /// <summary>
    /// Saves the line-up that the server proposes, but with another opening bowler, who swaps his overs with the
    /// proposed one.
    /// </summary>
    void SaveLineupWithOpeningBowler(Cricketer opener)
    {
        var page = GetLineup();
        var overs = page.BatFirstOrder.PlannedOvers;
        int proposedOpenerId = overs[0].PlayerId;
        var oversOfOpener = overs.FindAll(over => over.PlayerId == opener.Id);
        var oversOfProposedOpener = overs.FindAll(over => over.PlayerId == proposedOpenerId);

        oversOfOpener.ForEach(over => over.PlayerId = proposedOpenerId);
        oversOfProposedOpener.ForEach(over => over.PlayerId = opener.Id);

        SaveLineup(page);
    }

    /// <summary>A side needs five bowlers, so even the worst of them keeps his place.</summary>
    [Fact]
    public void New_batsman_replaces_a_batsman_even_if_a_bowler_is_weaker()
    {
        SetBatsmenAndBowlers(batsmen: 5, bowlers: 4, skill: 12_000); // the next two players complete the eleven
        var worstBatsman = AddPlayer(new(Batting: 10_500));
        AddPlayer(new(Bowling: 6000));
        SaveProposedLineup();

        var newBatsman = AddPlayer(new(Batting: 13_000));

        string change = World.MissingPlayers.DescribeInclusion(Club, newBatsman);
        Assert.Contains($"{worstBatsman.Name} would make way for him", change);
    }

    /// <summary>An all-rounder bats and bowls. Without him, the side would score fewer runs.</summary>
    [Fact]
    public void New_bowler_replaces_a_bowler_rather_than_an_all_rounder()
    {
        SetBatsmenAndBowlers(batsmen: 6, bowlers: 4, skill: 12_000);
        var allRounder = AddPlayer(new(Batting: 9000, Bowling: 9000));
        SaveProposedLineup();

        var newcomer = AddPlayer(new(Batting: 3000, Bowling: 13_000));

        string change = World.MissingPlayers.DescribeInclusion(Club, newcomer);
        Assert.Contains("would make way for him", change);
        Assert.DoesNotContain(allRounder.Name, change);
    }

    /// <summary>Otherwise, managers would buy players on the game's advice, and then find no use for them.</summary>
    [Fact]
    public void Player_recommended_by_the_market_would_replace_somebody_in_the_lineup()
    {
        SetBatsmenAndBowlers(batsmen: 6, bowlers: 5, skill: 12_000);
        SaveProposedLineup();

        var slightlyBetterBatsman = AddPlayer(new(Batting: 12_600));

        Assert.True(World.MarketTips.WouldRecommend(Club, slightlyBetterBatsman));
        string change = World.MissingPlayers.DescribeInclusion(Club, slightlyBetterBatsman);
        Assert.Contains("would make way for him", change);
    }

    /// <summary>When a bowler leaves the club, a substitute takes his place in the line-up until the manager acts.</summary>
    [Fact]
    public void New_bowler_would_join_the_lineup_only_if_he_is_better_than_the_substitute()
    {
        LoseBowlerOfLineup(bowlingOfSubstitute: 12_000);

        var worseBowler = AddBowler(6000, Seam);
        Assert.False(WouldJoinLineup(worseBowler));

        var betterBowler = AddBowler(18_000, Seam);
        Assert.Contains("bowl 4 overs", World.MissingPlayers.DescribeInclusion(Club, betterBowler));
    }

    bool WouldJoinLineup(Cricketer player) => World.MissingPlayers.DescribeInclusion(Club, player) != "";

    /// <summary>Lets a bowler of the line-up leave the club, which has others who are just as good.</summary>
    void LoseBowlerOfLineup(int bowlingOfSubstitute)
    {
        const int Batsmen = 6;
        SetSquad([
            new(Batting: 12_000, Keeping: 9000),
            .. Repeat(Batsmen - 1, new(Batting: 12_000)),
            .. Repeat(Club.PlayerIds.Count - Batsmen, new(Batting: 3000, Bowling: bowlingOfSubstitute)),
        ]);
        var order = SaveProposedLineup().BatFirstOrder;
        var leavingBowler = World.Cricketers[order.PlannedOvers[0].PlayerId];
        ChangeWorld(() => World.Squads.DeletePlayer(World.Clubs.Edit(Club), leavingBowler));
    }

    [Fact]
    public void Wicket_keeper_who_joins_the_lineup_keeps_wicket()
    {
        SaveProposedLineup();
        var keeper = AddPlayer(new(Batting: 8000, Keeping: 9000));
        Assert.Contains("and keep wicket", World.MissingPlayers.DescribeInclusion(Club, keeper));

        Game.Send(ApiHelper.AddPlayerToLineups(keeper.Id));

        var page = GetLineup();
        Assert.Equal(keeper.Id, page.BatFirstOrder.WicketKeeperId);
        Assert.Equal(keeper.Id, page.BowlFirstOrder.WicketKeeperId);
    }

    /// <summary>Tired players soon recover, so only their skills matter.</summary>
    [Fact]
    public void Tired_players_keep_their_places_ahead_of_a_weaker_fresh_one()
    {
        SetBatsmenAndBowlers(batsmen: 6, bowlers: 5, skill: 9000);
        SaveProposedLineup();
        foreach (var player in World.PlayersOf(Club))
            SetFitness(player, TiredFitness);

        var newcomer = AddPlayer(new(Batting: 8500));
        SetFitness(newcomer, BestFitness);

        Assert.False(WouldJoinLineup(newcomer));
    }
}
