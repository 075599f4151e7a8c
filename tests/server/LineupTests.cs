namespace Vantrel.Server.Tests;

/// <summary>
/// Tests how the server checks, keeps and proposes line-ups, and which player skills managers can see.
/// </summary>
public sealed class LineupTests : ManagerTests
{
    /// <summary>The values of <see cref="MatchOrder.Toss"/>: what a side does if it wins the toss.</summary>
    const int BatFirst = 0;
    const int BowlFirst = 1;

    /// <summary>Instead of the ID of a match: requests the line-up for all matches.</summary>
    const int AllMatches = -1;

    Club Club => OwnClub;

    ClubMatch NextMatch =>
        World.MatchesOf(Club.Id).Where(match => match.Status == MatchStatus.Future).MinBy(match => match.StartsAt)!;

    LineupPage GetLineup(int matchId) => Game.Send(ApiHelper.GetLineup(matchId));

    /// <summary>Returns the saved line-up for the next match, or the one that the server proposes.</summary>
    MatchOrder GetOrderForNextMatch() => GetLineup(NextMatch.Id).BatFirstOrder;

    /// <summary>Saves a line-up for the next match alone.</summary>
    SaveLineupResponse SaveForNextMatch(MatchOrder order) =>
        Game.Send(ApiHelper.SaveLineup(NextMatch.Id, LineupForm.Of(order)));

    static void ChangeTossDecision(MatchOrder order) => order.Toss = order.Toss == BatFirst ? BowlFirst : BatFirst;

    /// <summary>Lets one player take over everything that another does in a line-up.</summary>
    static void ReplacePlayer(MatchOrder order, int oldId, int newId)
    {
        order.BattingPositions.Find(place => place.PlayerId == oldId)!.PlayerId = newId;
        foreach (var over in order.PlannedOvers.Where(over => over.PlayerId == oldId))
            over.PlayerId = newId;
        if (order.CaptainId == oldId)
            order.CaptainId = newId;
        if (order.WicketKeeperId == oldId)
            order.WicketKeeperId = newId;
    }

    /// <summary>Saves a line-up for a match, and also as the default for all others.</summary>
    void SaveAsDefault(int matchId, MatchOrder order)
    {
        var form = LineupForm.Of(order);
        form.IsDefault = true;
        Game.ExpectSuccess(ApiHelper.SaveLineup(matchId, form));
    }

    ClubMatch ArrangeFriendly()
    {
        var opponent = World.Clubs.First(club => club != Club);
        var friendly = World.Challenges.Arrange(
            Friendlies.Kind,
            Club,
            opponent,
            new() { StartsAt = NextMatch.StartsAt + 1 }
        );
        World.Commit();
        return friendly;
    }

    /// <summary>Adds a player who is better than anybody else in the squad.</summary>
    Cricketer AddStar()
    {
        var star = World.Squads.AddYouth(World.Clubs.Edit(Club), stars: 9, days: 25 * Core.Player.DaysAYear);
        World.Commit();
        return star;
    }

    /// <summary>The words of the refusal, and a change that makes the line-up invalid.</summary>
    public static TheoryData<string, Action<MatchOrder>> InvalidLineups
    {
        get
        {
            const int PlayerOfAnotherClub = 1;
            const int Nobody = -1;
            return new()
            {
                { "more player", order => order.BattingPositions.RemoveAt(3) },
                { "more player", order => order.BattingPositions[0].PlayerId = PlayerOfAnotherClub },
                { "Captain", order => order.CaptainId = Nobody },
                { "Wicket Keeper", order => order.WicketKeeperId = Nobody },
                { "to over 7", order => order.PlannedOvers.RemoveAll(over => over.OverNumber == 7) },
                { "two overs in a row", order => SwapOvers(order.PlannedOvers[1], order.PlannedOvers[2]) },
                { "the keeper can't", order => order.PlannedOvers[8].PlayerId = order.WicketKeeperId },
            };

            static void SwapOvers(PlannedOver one, PlannedOver other) =>
                (one.OverNumber, other.OverNumber) = (other.OverNumber, one.OverNumber);
        }
    }

    [Theory, MemberData(nameof(InvalidLineups))]
    public void Invalid_lineup_is_rejected_with_a_reason(string reason, Action<MatchOrder> makeInvalid)
    {
        var order = GetOrderForNextMatch();
        makeInvalid(order);

        var response = SaveForNextMatch(order);

        Assert.Contains(reason, response.Message);
        Assert.Null(World.Lineups.FindForMatch(Club, NextMatch.Id));
    }

    [Fact]
    public void Saving_a_lineup_shows_the_change_in_the_odds_of_winning()
    {
        var star = World.PlayersOf(Club).MaxBy(Ratings.Batting)!;
        ChangeWorld(() => World.Cricketers.Edit(star).BattingSeam = star.BattingSpin = 15_000);
        var order = GetOrderForNextMatch();
        int oddsWithStar = SaveForNextMatch(order).OddsOfWinning;

        var unchanged = SaveForNextMatch(order);
        Assert.Equal(oddsWithStar, unchanged.OddsOfWinningBeforeTheAction);
        Assert.Equal(oddsWithStar, unchanged.OddsOfWinning);

        int reserveId = Club.PlayerIds.Except(order.BattingOrder).First();
        ReplacePlayer(order, star.Id, reserveId);
        var withoutStar = SaveForNextMatch(order);
        Assert.Equal(oddsWithStar, withoutStar.OddsOfWinningBeforeTheAction);
        Assert.InRange(withoutStar.OddsOfWinning, 1, oddsWithStar - 1);
    }

    [Fact]
    public void Lineup_for_a_friendly_does_not_count_as_league_match_preparation()
    {
        var leagueMatch = NextMatch;
        var friendly = ArrangeFriendly();
        var form = LineupForm.Of(GetLineup(friendly.Id).BatFirstOrder);

        var response = Game.Send(ApiHelper.SaveLineup(friendly.Id, form));
        Assert.False(IsLineupTaskDone(response));

        response = Game.Send(ApiHelper.SaveLineup(leagueMatch.Id, form));
        Assert.True(IsLineupTaskDone(response));

        static bool IsLineupTaskDone(SaveLineupResponse response) =>
            response.Preparation.Tasks.Find(task => task.PageName == PageNames.Lineup)!.Value == 1;
    }

    /// <summary>
    /// A manager with a default line-up doesn't have to save it again before each match, unless a better player has
    /// joined since.
    /// </summary>
    [Fact]
    public void Viewing_the_default_lineup_is_enough_to_prepare_a_match()
    {
        var proposal = GetLineup(NextMatch.Id);
        AssertTask("SET LINE-UP", isDone: false);

        ChangeWorld(() => World.Lineups.Save(Club, 0, Lineups.Usual, proposal.BatFirstOrder, proposal.BowlFirstOrder));
        var star = AddStar();
        ViewLineup();
        AssertTask("SET LINE-UP", isDone: false);

        ChangeWorld(() => World.Squads.DeletePlayer(World.Clubs.Edit(Club), star));
        AssertTask("CHECK LINE-UP", isDone: false);

        ViewLineup();
        AssertTask("SET LINE-UP", isDone: true);

        void ViewLineup() => GetLineup(NextMatch.Id);

        void AssertTask(string name, bool isDone)
        {
            var task = World.Preparations.CreateBar(Manager).Tasks.Find(task => task.PageName == PageNames.Lineup)!;
            Assert.Equal(name, task.Name);
            Assert.Equal(isDone ? 1 : 0, task.Value);
        }
    }

    [Fact]
    public void Match_follows_the_default_lineup_unless_it_has_its_own()
    {
        var order = GetOrderForNextMatch();
        SaveAsDefault(NextMatch.Id, order);
        var candidates = order.BattingOrder.Where(id => id != order.CaptainId).ToList();
        int secondCaptainId = candidates[0];
        int thirdCaptainId = candidates[1];

        SetDefaultCaptain(secondCaptainId);
        Assert.Equal(secondCaptainId, FindCaptainOfNextMatch());

        // a change turns the default line-up into one for this match alone
        var ownOrder = GetOrderForNextMatch();
        ChangeTossDecision(ownOrder);
        SaveForNextMatch(ownOrder);
        SetDefaultCaptain(thirdCaptainId);
        Assert.Equal(secondCaptainId, FindCaptainOfNextMatch());

        void SetDefaultCaptain(int playerId)
        {
            var defaultOrder = GetLineup(AllMatches).BatFirstOrder;
            defaultOrder.CaptainId = playerId;
            Game.ExpectSuccess(ApiHelper.SaveDefaultLineup(LineupForm.Of(defaultOrder)));
            Assert.Equal(playerId, World.Lineups.Find(Club, Lineups.Usual)!.First.CaptainId);
        }

        int FindCaptainOfNextMatch() => World.Lineups.FindForMatch(Club, NextMatch.Id)!.First.CaptainId;
    }

    /// <summary>The two line-ups must not be mixed up, although they have the same eleven players.</summary>
    [Fact]
    public void Lineup_for_the_alliance_cup_does_not_change_that_of_a_league_match()
    {
        var usualOrder = GetOrderForNextMatch();
        SaveAsDefault(NextMatch.Id, usualOrder);
        var orderWithOtherCaptain = usualOrder.Copy();
        orderWithOtherCaptain.CaptainId = usualOrder.BattingOrder.First(id => id != usualOrder.CaptainId);

        // the manager first uses the same order for the cup, and then changes the captain there
        SaveForAllianceCup(usualOrder);
        SaveForAllianceCup(orderWithOtherCaptain);

        var orderOfLeagueMatch = World.Lineups.FindForMatch(Club, NextMatch.Id)!.First;
        Assert.Equal(usualOrder.CaptainId, orderOfLeagueMatch.CaptainId);

        void SaveForAllianceCup(MatchOrder order) =>
            ChangeWorld(() => World.Lineups.Save(Club, 0, Lineups.ForAllianceCup, order, order));
    }

    [Fact]
    public void Player_rested_for_the_next_match_is_expected_in_later_cup_matches()
    {
        var usualOrder = GetOrderForNextMatch();
        int restedId = usualOrder.BattingOrder.Last(id => id != usualOrder.CaptainId);
        int reserveId = Club.PlayerIds.Except(usualOrder.BattingOrder).First();
        var orderForNextMatch = usualOrder.Copy();
        ReplacePlayer(orderForNextMatch, restedId, reserveId);

        ChangeWorld(() =>
        {
            World.Lineups.Save(Club, 0, Lineups.Usual, usualOrder, usualOrder);
            World.Lineups.Save(Club, NextMatch.Id, Lineups.Usual, orderForNextMatch, orderForNextMatch);
        });

        var nextEleven = World.Lineups.ElevenOf(Club);
        Assert.DoesNotContain(nextEleven, player => player.Id == restedId);
        var cupEleven = World.Lineups.ElevenOf(Club, World.MatchKinds.Find<Tournaments>());
        Assert.Contains(cupEleven, player => player.Id == restedId);
    }

    /// <summary>
    /// A green pitch helps bowlers at first, and a crumbling one later on. So the same line-up decides differently if
    /// it wins the toss.
    /// </summary>
    [Fact]
    public void Toss_decision_of_the_default_lineup_adapts_to_each_pitch()
    {
        var matchOnGreenPitch = NextMatch;
        var matchOnCrumblingPitch = World
            .MatchesOf(Club.Id)
            .Where(match => match.Status == MatchStatus.Future && match.HomeId != matchOnGreenPitch.HomeId)
            .MinBy(match => match.StartsAt)!;
        SetPitch(matchOnGreenPitch, Pitches.Green);
        SetPitch(matchOnCrumblingPitch, Pitches.Crumbling);

        // saving the default line-up for one pitch doesn't change the decision on the other
        SaveWithToss(matchOnCrumblingPitch, BatFirst);
        SaveWithToss(matchOnGreenPitch, BowlFirst);
        SaveWithToss(matchOnCrumblingPitch, BatFirst);
        SaveWithToss(matchOnGreenPitch, BowlFirst);

        Assert.Equal(BowlFirst, World.Lineups.FindForMatch(Club, matchOnGreenPitch.Id)!.First.Toss);
        Assert.Equal(BatFirst, World.Lineups.FindForMatch(Club, matchOnCrumblingPitch.Id)!.First.Toss);
        Assert.True(IsSuggestedForAllMatches(matchOnCrumblingPitch));

        void SaveWithToss(ClubMatch match, int toss)
        {
            var order = GetLineup(match.Id).BatFirstOrder;
            order.SetAggressionValues(AutoLineup.CreateDefaultBattingPlan(hasExtremes: true));
            order.Toss = toss;
            SaveAsDefault(match.Id, order);
        }
    }

    /// <summary>
    /// Whether the line-up page of a match suggests saving the line-up for all matches, and not for this one alone.
    /// </summary>
    bool IsSuggestedForAllMatches(ClubMatch match) => !GetLineup(match.Id).IsForThisMatchAlone;

    [Fact]
    public void Managers_first_lineup_is_suggested_for_all_matches()
    {
        var friendly = ArrangeFriendly();
        Assert.True(IsSuggestedForAllMatches(friendly));
        Assert.True(IsSuggestedForAllMatches(NextMatch));
    }

    [Fact]
    public void Later_lineups_for_friendlies_and_cups_are_suggested_for_one_match_alone()
    {
        var friendly = ArrangeFriendly();
        var cupMatch = ArrangeCupMatch();
        SaveDefaultLineup();

        Assert.False(IsSuggestedForAllMatches(friendly));
        Assert.False(IsSuggestedForAllMatches(cupMatch));
        Assert.True(IsSuggestedForAllMatches(NextMatch));
    }

    [Fact]
    public void Lineup_saved_for_one_league_match_is_suggested_for_it_alone_again()
    {
        SaveDefaultLineup();
        Assert.True(IsSuggestedForAllMatches(NextMatch));

        var order = GetOrderForNextMatch();
        ChangeTossDecision(order);
        SaveForNextMatch(order);

        Assert.False(IsSuggestedForAllMatches(NextMatch));
    }

    /// <summary>
    /// The manager will want the star to play in all matches that matter. A friendly is only for trying things.
    /// </summary>
    [Fact]
    public void Lineup_for_a_cup_is_suggested_for_all_matches_if_it_includes_a_new_star()
    {
        var friendly = ArrangeFriendly();
        var cupMatch = ArrangeCupMatch();
        SaveDefaultLineup();

        AddStar();

        Assert.True(IsSuggestedForAllMatches(cupMatch));
        Assert.False(IsSuggestedForAllMatches(friendly));
    }

    void SaveDefaultLineup() =>
        Game.Send(ApiHelper.SaveDefaultLineup(LineupForm.Of(GetLineup(AllMatches).BatFirstOrder)));

    ClubMatch ArrangeCupMatch()
    {
        var match = World.ClubMatches.Arrange(
            World.MatchKinds.Find<Tournaments>().Name,
            Club,
            World.Clubs.First(club => club != Club),
            NextMatch.StartsAt + 1
        );
        World.Commit();
        return match;
    }

    [Theory]
    [InlineData(Pitches.Flat, Lineups.Usual)]
    [InlineData(Pitches.Green, Lineups.ForSeam)]
    [InlineData(Pitches.Crumbling, Lineups.Usual)]
    public void Lineup_saved_for_seam_pitches_is_used_only_there(int pitch, string usedLineup)
    {
        SaveForUsualAndSeamPitches(GetLineup(NextMatch.Id));

        SetPitch(NextMatch, pitch);

        Assert.Equal(usedLineup, GetLineup(NextMatch.Id).LineupType);
    }

    /// <summary>
    /// A crumbling pitch helps spinners later on, so the side should bat first, unless its batsmen never slog: they do
    /// better in a chase.
    /// </summary>
    [Theory]
    [InlineData(Pitches.Flat, true, BowlFirst)]
    [InlineData(Pitches.Green, true, BowlFirst)]
    [InlineData(Pitches.Crumbling, true, BatFirst)]
    [InlineData(Pitches.Crumbling, false, BowlFirst)]
    public void Saved_decision_to_bowl_first_changes_on_a_crumbling_pitch(int pitch, bool slogs, int toss)
    {
        var savedLineup = GetLineup(NextMatch.Id);
        savedLineup.BatFirstOrder.Toss = BowlFirst;
        savedLineup.BatFirstOrder.SetAggressionValues(AutoLineup.CreateDefaultBattingPlan(slogs));
        SaveForUsualAndSeamPitches(savedLineup);

        SetPitch(NextMatch, pitch);

        var page = GetLineup(NextMatch.Id);
        Assert.Equal(toss, page.BatFirstOrder.Toss);
        var loadedLineup = Game.Send(ApiHelper.GetDefaultLineup(NextMatch.Id, page.LineupType));
        Assert.Equal(toss, loadedLineup.BatFirstOrder.Toss);
    }

    [Fact]
    public void New_club_is_advised_to_bowl_first_because_its_batsmen_can_not_slog_yet()
    {
        Assert.Equal(BowlFirst, GetLineup(NextMatch.Id).BatFirstOrder.Toss);
    }

    void SaveForUsualAndSeamPitches(LineupPage page) =>
        ChangeWorld(() =>
        {
            foreach (string type in new[] { Lineups.Usual, Lineups.ForSeam })
                World.Lineups.Save(Club, 0, type, page.BatFirstOrder, page.BowlFirstOrder);
        });

    void SetPitch(ClubMatch match, int pitch) =>
        ChangeWorld(() => World.Clubs.Edit(World.Clubs[match.HomeId]).PitchId = pitch);

    [Fact]
    public void Toss_decision_proposed_for_a_pitch_does_not_replace_the_default()
    {
        SetPitch(NextMatch, Pitches.Sporting);
        var order = GetOrderForNextMatch();
        order.Toss = BatFirst;
        SaveAsDefault(NextMatch.Id, order);

        // for the green pitch, the server proposes to bowl first. The manager saves this line-up unchanged
        SetPitch(NextMatch, Pitches.Green);
        var proposedOrder = LoadDefaultForNextMatch();
        Assert.Equal(BowlFirst, proposedOrder.Toss);
        SaveAsDefault(NextMatch.Id, proposedOrder);

        Assert.Equal(BatFirst, GetLineup(AllMatches).BatFirstOrder.Toss);
        SetPitch(NextMatch, Pitches.Sporting);
        Assert.Equal(BatFirst, LoadDefaultForNextMatch().Toss);

        MatchOrder LoadDefaultForNextMatch() =>
            Game.Send(ApiHelper.GetDefaultLineup(NextMatch.Id, Lineups.Usual)).BatFirstOrder;
    }

    /// <summary>
    /// A higher manager level unlocks the most aggressive way to bat, which the default plan then uses.
    /// </summary>
    [Fact]
    public void Only_unchanged_batting_plans_are_updated_with_the_managers_level()
    {
        var order = GetOrderForNextMatch();
        Game.Send(ApiHelper.SaveDefaultLineup(LineupForm.Of(order)));
        order.SetAggressionValues([Aggression.Defensive]);
        var ownPlan = order.GetAggressionValues();
        SaveForNextMatch(order);

        ChangeWorld(() => World.Reputations.Earn(Manager, Reputations.PointsOf(Aggression.ExtremesLevel), ""));

        var newDefaultPlan = AutoLineup.CreateDefaultBattingPlan(hasExtremes: true);
        Assert.Equal(newDefaultPlan, GetLineup(AllMatches).BatFirstOrder.GetAggressionValues());
        Assert.Equal(ownPlan, GetOrderForNextMatch().GetAggressionValues());
    }

    [Fact]
    public void Next_match_follows_the_saved_batting_order_and_bowling_plan()
    {
        var order = GetOrderForNextMatch();
        // reverses the batting order, whose positions are counted from 1
        foreach (var place in order.BattingPositions)
            place.Position = LineupRules.Eleven + 1 - place.Position;
        Assert.Equal(ResponseStatus.Success, SaveForNextMatch(order).Status);

        int matchId = PlayNextMatch();

        var match = Game.Send(ApiHelper.GetMatch(matchId)).Match;
        MatchInnings[] innings = [match.FirstInnings, match.SecondInnings];
        var batting = innings.Single(one => one.BattingTeamId == Club.Id);
        var bowling = innings.Single(one => one.BattingTeamId != Club.Id);
        Assert.Equal(order.BattingOrder, batting.BattingScoreCard.Select(batsman => batsman.PlayerId));

        var bowlerOfOver = order.PlannedOvers.ToDictionary(over => over.OverNumber, over => over.PlayerId);
        Assert.NotEmpty(bowling.BowlingScoreCard);
        foreach (var bowler in bowling.BowlingScoreCard)
            Assert.All(bowler.OverNumbers, over => Assert.Equal(bowlerOfOver[over], bowler.PlayerId));
    }

    [Fact]
    public void Players_are_ranked_in_their_league_after_the_first_match()
    {
        PlayNextMatch();

        var ranks = Game.Send(ApiHelper.GetPlayerLeagueRank()).PlayerRanks;
        Assert.Contains(ranks, rank => int.TryParse(rank.BattingRank, out _));
    }

    int PlayNextMatch()
    {
        int id = NextMatch.Id;
        while (World.Matches[id].Status != MatchStatus.Ended)
            TestServer.Advance(TimeSpan.FromMinutes(1));
        return id;
    }

    /// <summary>
    /// The rest of the line-up stays unchanged, and the missing player's place is restored on his return.
    /// </summary>
    [Fact]
    public void Substitute_takes_over_the_missing_players_batting_position_and_overs()
    {
        var savedOrder = GetOrderForNextMatch();
        SaveForNextMatch(savedOrder);
        var missingPlayer = World.Cricketers[savedOrder.PlannedOvers[0].PlayerId];

        SendToAcademy(missingPlayer);
        var page = GetLineup(NextMatch.Id);
        Assert.Equal(missingPlayer.Name, page.StudentName);
        int substituteId = page.BatFirstOrder.PlannedOvers[0].PlayerId;
        Assert.DoesNotContain(substituteId, savedOrder.BattingOrder);
        Assert.Equal(
            ListPlaces(savedOrder).Select(id => id == missingPlayer.Id ? substituteId : id),
            ListPlaces(page.BatFirstOrder)
        );

        ReturnFromAcademy(missingPlayer);
        Assert.Equal(ListPlaces(savedOrder), ListPlaces(GetOrderForNextMatch()));

        // the players in batting order, followed by the bowlers of all overs
        static IEnumerable<int> ListPlaces(MatchOrder order) =>
            [
                .. order.BattingOrder,
                .. order.PlannedOvers.OrderBy(over => over.OverNumber).Select(over => over.PlayerId),
            ];
    }

    /// <summary>
    /// An all-rounder bats and bowls well. If he is missing, no substitute does both as well as he does.
    /// </summary>
    [Fact]
    public void Bowler_who_replaces_an_opening_all_rounder_bats_last()
    {
        var order = GetOrderForNextMatch();
        int allRounderId = order.PlannedOvers[0].PlayerId;
        LetOpenBatting(order, allRounderId);
        SaveForNextMatch(order);
        int[] eleven = [.. order.BattingOrder];
        // all players outside the eleven are worse batsmen
        foreach (var player in World.PlayersOf(Club).ConvertAll(World.Cricketers.Edit))
            player.BattingSeam = player.BattingSpin = eleven.Contains(player.Id) ? 5000 : 0;

        SendToAcademy(World.Cricketers[allRounderId]);

        var newOrder = GetOrderForNextMatch();
        int newBowlerId = newOrder.PlannedOvers[0].PlayerId;
        Assert.Equal([.. eleven.Skip(1), newBowlerId], newOrder.BattingOrder);

        static void LetOpenBatting(MatchOrder order, int playerId)
        {
            var firstPlace = order.BattingPositions.Single(place => place.Position == 1);
            var oldPlace = order.BattingPositions.Single(place => place.PlayerId == playerId);
            oldPlace.PlayerId = firstPlace.PlayerId;
            firstPlace.PlayerId = playerId;
        }
    }

    /// <summary>Makes a player miss all matches of the season.</summary>
    void SendToAcademy(Cricketer player) =>
        ChangeWorld(() =>
        {
            World.Cricketers.Edit(player).StudiedTrait = "dasher";
            player.StudiesUntil = World.Now + 100 * WorldClock.Day;
        });

    void ReturnFromAcademy(Cricketer player) =>
        ChangeWorld(() =>
        {
            World.Cricketers.Edit(player).StudiedTrait = "";
            player.StudiesUntil = 0;
        });

    /// <summary>
    /// The six for five-over matches include three bowlers, but a full innings needs five, and a wicket-keeper.
    /// </summary>
    [Fact]
    public void Eleven_built_around_the_six_includes_enough_bowlers_and_a_keeper()
    {
        var six = World.FiveOverSides.SideOf(Club);
        ChangeWorld(() => World.Managers.Edit(Manager).FiveOvers.PlayerIds = six.ConvertAll(player => player.Id));

        var eleven = World.FiveOverSides.SideOf(Club, LineupRules.Eleven);

        var squad = World.EligiblePlayersOf(Club);
        var bestBowlers = squad.OrderByDescending(Ratings.Bowling).Take(LineupRules.MinBowlers);
        var bestKeeper = squad.MaxBy(Ratings.Keeping)!;
        List<Cricketer> needed = [.. six, .. bestBowlers, bestKeeper];
        Assert.All(needed, player => Assert.Contains(player, eleven));
    }

    [Fact]
    public void Only_members_see_how_close_their_players_are_to_the_next_level()
    {
        const int Locked = -1;
        Assert.Equal(Locked, GetFirstPlayer().SubLevels.BowlingMain);

        ChangeWorld(() => World.Managers.Edit(Manager).MemberUntil = World.Clock.Unix + 1000);
        Assert.InRange(GetFirstPlayer().SubLevels.BowlingMain, 0, 3);

        Player GetFirstPlayer() => Game.Send(ApiHelper.GetPlayerList(0)).Players[0];
    }

    [Fact]
    public void Managers_see_the_skills_of_their_own_players_but_not_of_opponents()
    {
        // membership shows managers more about players, but doesn't change this rule
        ChangeWorld(() => World.Managers.Edit(Manager).MemberUntil = World.Clock.Unix + 1000);

        var (own, opponent) = Game.Send(ApiHelper.GetMatch(NextMatch.Id)).Match.SidesOf(Club.Id);
        AssertSkills(own.Players, areShown: true);
        AssertSkills(opponent.Players, areShown: false);

        AssertSkills(GetLineup(NextMatch.Id).OpponentBattingOrder, areShown: false);

        const int NotSent = -99;
        var opponentsSquad = Game.Send(ApiHelper.GetPlayerList(opponent.TeamId)).Players;
        AssertSkills(opponentsSquad, areShown: false);
        Assert.Equal(NotSent, opponentsSquad[0].SubLevels.BowlingMain);

        static void AssertSkills(IReadOnlyList<Player> players, bool areShown)
        {
            Assert.NotEmpty(players);
            Assert.All(players, player => Assert.Equal(areShown, player.PlayerSkills.BowlingMain != ""));
        }
    }
}
