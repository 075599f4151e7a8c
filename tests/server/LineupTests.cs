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

    /// <summary>One of these line-ups has no captain, for example, and another lets the keeper bowl.</summary>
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
    public void Odds_of_winning_fall_when_a_star_leaves_the_lineup()
    {
        var star = World.PlayersOf(Club).MaxBy(Ratings.Batting)!;
        ChangeWorld(() => World.Cricketers.Edit(star).BattingSeam = star.BattingSpin = 15_000);
        var order = GetOrderForNextMatch();
        int oddsWithStar = SaveForNextMatch(order).OddsOfWinning;

        ReplaceByReserve(order, star.Id);
        var response = SaveForNextMatch(order);

        Assert.Equal(oddsWithStar, response.OddsOfWinningBeforeTheAction);
        Assert.InRange(response.OddsOfWinning, 1, oddsWithStar - 1);
    }

    /// <summary>Replaces a player by one who isn't in the line-up yet, and returns that player's ID.</summary>
    int ReplaceByReserve(MatchOrder order, int playerId)
    {
        int reserveId = Club.PlayerIds.Except(order.BattingOrder).First();
        ReplacePlayer(order, playerId, reserveId);
        return reserveId;
    }

    [Fact]
    public void Odds_of_winning_stay_the_same_when_a_lineup_is_saved_again()
    {
        var order = GetOrderForNextMatch();
        int odds = SaveForNextMatch(order).OddsOfWinning;

        var response = SaveForNextMatch(order);

        Assert.Equal(odds, response.OddsOfWinningBeforeTheAction);
        Assert.Equal(odds, response.OddsOfWinning);
    }

    /// <summary>
    /// Managers prepare for a league match by doing several tasks. One of them is to set the line-up.
    /// </summary>
    [Fact]
    public void Lineup_for_a_league_match_counts_as_its_preparation()
    {
        var response = SaveForNextMatch(GetOrderForNextMatch());
        Assert.True(IsLineupTaskDone(response));
    }

    [Fact]
    public void Lineup_for_a_friendly_does_not_count_as_league_match_preparation()
    {
        var friendly = ArrangeFriendly();
        var form = LineupForm.Of(GetLineup(friendly.Id).BatFirstOrder);

        var response = Game.Send(ApiHelper.SaveLineup(friendly.Id, form));

        Assert.False(IsLineupTaskDone(response));
    }

    static bool IsLineupTaskDone(SaveLineupResponse response) =>
        response.Preparation.Tasks.Find(task => task.PageName == PageNames.Lineup)!.Value == 1;

    /// <summary>Returns the part of the match preparation that reminds the manager of the line-up.</summary>
    (string Name, bool IsDone) GetLineupTask()
    {
        var task = World.Preparations.CreateBar(Manager).Tasks.Find(task => task.PageName == PageNames.Lineup)!;
        return (task.Name, task.Value == 1);
    }

    void ViewLineup() => GetLineup(NextMatch.Id);

    /// <summary>Gives the club a default line-up, as if the manager had saved it before an earlier match.</summary>
    void CreateDefaultLineup()
    {
        var proposal = GetLineup(NextMatch.Id);
        ChangeWorld(() =>
            World.Lineups.Save(Club, matchId: 0, Lineups.Usual, proposal.BatFirstOrder, proposal.BowlFirstOrder)
        );
    }

    /// <summary>The server proposes a line-up until the manager has saved one.</summary>
    [Fact]
    public void Viewing_a_proposed_lineup_is_not_enough_to_prepare_a_match()
    {
        ViewLineup();
        Assert.Equal(("SET LINE-UP", IsDone: false), GetLineupTask());
    }

    /// <summary>A manager who sees that a better player is missing, and leaves him out, needn't save again either.</summary>
    [Theory]
    [InlineData(false, "CHECK LINE-UP"), InlineData(true, "SET LINE-UP")]
    public void Viewing_the_default_lineup_is_enough_to_prepare_a_match(bool isStarMissing, string task)
    {
        CreateDefaultLineup();
        if (isStarMissing)
            AddStar();
        Assert.Equal((task, IsDone: false), GetLineupTask());

        ViewLineup();

        Assert.Equal(("SET LINE-UP", IsDone: true), GetLineupTask());
    }

    [Fact]
    public void Next_match_follows_a_change_of_the_default_lineup()
    {
        var order = GetOrderForNextMatch();
        SaveAsDefault(NextMatch.Id, order);
        int newCaptainId = FindPlayerExceptCaptain(order);

        SetDefaultCaptain(newCaptainId);

        Assert.Equal(newCaptainId, FindLineupForNextMatch().CaptainId);
    }

    /// <summary>The default line-up applies to all matches for which the manager hasn't saved another.</summary>
    [Fact]
    public void Match_with_a_lineup_of_its_own_ignores_a_change_of_the_default()
    {
        CreateDefaultLineup();
        var ownLineup = GetOrderForNextMatch();
        ChangeTossDecision(ownLineup); // makes it different from the default
        SaveForNextMatch(ownLineup);

        SetDefaultCaptain(FindPlayerExceptCaptain(ownLineup));

        Assert.Equal(ownLineup.CaptainId, FindLineupForNextMatch().CaptainId);
    }

    static int FindPlayerExceptCaptain(MatchOrder order) => order.BattingOrder.First(id => id != order.CaptainId);

    void SetDefaultCaptain(int playerId)
    {
        var defaultOrder = GetLineup(AllMatches).BatFirstOrder;
        defaultOrder.CaptainId = playerId;
        Game.ExpectSuccess(ApiHelper.SaveDefaultLineup(LineupForm.Of(defaultOrder)));
        Assert.Equal(playerId, World.Lineups.Find(Club, Lineups.Usual)!.First.CaptainId);
    }

    /// <summary>Returns the line-up with which the club would play the next match now.</summary>
    MatchOrder FindLineupForNextMatch() => World.Lineups.FindForMatch(Club, NextMatch.Id)!.First;

    /// <summary>The two line-ups must not be mixed up, although they have the same eleven players.</summary>
    [Fact]
    public void Lineup_for_the_alliance_cup_does_not_change_that_of_a_league_match()
    {
        var usualOrder = GetOrderForNextMatch();
        SaveAsDefault(NextMatch.Id, usualOrder);
        SaveForAllianceCup(usualOrder);

        var orderWithOtherCaptain = usualOrder.Copy();
        orderWithOtherCaptain.CaptainId = FindPlayerExceptCaptain(usualOrder);
        SaveForAllianceCup(orderWithOtherCaptain);

        Assert.Equal(usualOrder.CaptainId, FindLineupForNextMatch().CaptainId);
    }

    /// <summary>Saves a line-up with the same order whether the club bats first or second.</summary>
    void SaveForAllianceCup(MatchOrder order) =>
        ChangeWorld(() => World.Lineups.Save(Club, matchId: 0, Lineups.ForAllianceCup, first: order, second: order));

    /// <summary>A line-up for a single match doesn't change the default one, which is used in cup matches.</summary>
    [Fact]
    public void Player_rested_for_the_next_match_is_expected_in_later_cup_matches()
    {
        CreateDefaultLineup();

        var (restedPlayer, reserve) = RestPlayerInNextMatch();

        var nextEleven = World.Lineups.ElevenOf(Club).ConvertAll(player => player.Id);
        var cupEleven = World
            .Lineups.ElevenOf(Club, World.MatchKinds.Find<Tournaments>())
            .ConvertAll(player => player.Id);
        Assert.Contains(reserve, nextEleven);
        Assert.DoesNotContain(restedPlayer, nextEleven);
        Assert.Contains(restedPlayer, cupEleven);
    }

    (int RestedPlayer, int Reserve) RestPlayerInNextMatch()
    {
        var order = GetOrderForNextMatch();
        int restedPlayer = FindPlayerExceptCaptain(order);
        int reserve = ReplaceByReserve(order, restedPlayer);
        SaveForNextMatch(order);
        return (restedPlayer, reserve);
    }

    /// <summary>A green pitch helps bowlers at first, and a crumbling one later on.</summary>
    [Fact]
    public void Default_lineup_remembers_a_toss_decision_for_each_kind_of_pitch()
    {
        var (matchOnGreenPitch, matchOnCrumblingPitch) = PreparePitches();

        SaveAsDefaultWithToss(matchOnGreenPitch, BowlFirst);
        SaveAsDefaultWithToss(matchOnCrumblingPitch, BatFirst);

        Assert.Equal(BowlFirst, GetTossDecision(matchOnGreenPitch));
        Assert.Equal(BatFirst, GetTossDecision(matchOnCrumblingPitch));
    }

    /// <summary>The default line-up has a toss decision for each kind of pitch.</summary>
    [Fact]
    public void Toss_decision_for_a_crumbling_pitch_stays_when_that_for_a_green_one_is_saved_again()
    {
        var (matchOnGreenPitch, matchOnCrumblingPitch) = PreparePitches();
        SaveAsDefaultWithToss(matchOnGreenPitch, BowlFirst);
        SaveAsDefaultWithToss(matchOnCrumblingPitch, BatFirst);

        SaveAsDefaultWithToss(matchOnGreenPitch, BowlFirst);

        Assert.Equal(BatFirst, GetTossDecision(matchOnCrumblingPitch));
    }

    int GetTossDecision(ClubMatch match) => World.Lineups.FindForMatch(Club, match.Id)!.First.Toss;

    /// <summary>The line-up page suggests whether to save changes for all matches, or for this one alone.</summary>
    [Fact]
    public void Change_is_suggested_for_all_matches_even_if_their_toss_decisions_differ()
    {
        var (matchOnGreenPitch, matchOnCrumblingPitch) = PreparePitches();

        SaveAsDefaultWithToss(matchOnCrumblingPitch, BatFirst);
        SaveAsDefaultWithToss(matchOnGreenPitch, BowlFirst);

        Assert.True(SuggestsSavingForAllMatches(matchOnCrumblingPitch));
    }

    /// <summary>Returns two matches of the club that are played on different pitches.</summary>
    (ClubMatch OnGreenPitch, ClubMatch OnCrumblingPitch) PreparePitches()
    {
        var next = NextMatch;
        var elsewhere = World
            .MatchesOf(Club.Id)
            .Where(match => match.Status == MatchStatus.Future && match.HomeId != next.HomeId)
            .MinBy(match => match.StartsAt)!;
        SetPitch(next, Pitches.Green);
        SetPitch(elsewhere, Pitches.Crumbling);
        return (next, elsewhere);
    }

    void SaveAsDefaultWithToss(ClubMatch match, int toss)
    {
        var order = GetLineup(match.Id).BatFirstOrder;
        order.SetAggressionValues(AutoLineup.CreateDefaultBattingPlan(hasExtremes: true));
        order.Toss = toss;
        SaveAsDefault(match.Id, order);
    }

    /// <summary>
    /// Whether the line-up page of a match suggests saving changes for all matches, and not for this one alone.
    /// </summary>
    bool SuggestsSavingForAllMatches(ClubMatch match) => !GetLineup(match.Id).IsForThisMatchAlone;

    /// <summary>The line-up page suggests whether to save changes for all matches, or for this one alone.</summary>
    [Fact]
    public void Managers_first_lineup_is_suggested_for_all_matches()
    {
        var friendly = ArrangeFriendly();
        Assert.True(SuggestsSavingForAllMatches(friendly));
        Assert.True(SuggestsSavingForAllMatches(NextMatch));
    }

    /// <summary>The line-up page suggests whether to save changes for all matches, or for this one alone.</summary>
    [Fact]
    public void Change_to_a_league_match_is_suggested_for_all_matches()
    {
        SaveDefaultLineup();
        Assert.True(SuggestsSavingForAllMatches(NextMatch));
    }

    /// <summary>The line-up page suggests whether to save changes for all matches, or for this one alone.</summary>
    [Fact]
    public void Change_to_a_friendly_or_a_cup_match_is_suggested_for_it_alone()
    {
        var friendly = ArrangeFriendly();
        var cupMatch = ArrangeCupMatch();
        SaveDefaultLineup();

        Assert.False(SuggestsSavingForAllMatches(friendly));
        Assert.False(SuggestsSavingForAllMatches(cupMatch));
    }

    /// <summary>The line-up page suggests whether to save changes for all matches, or for this one alone.</summary>
    [Fact]
    public void Change_to_a_league_match_with_a_lineup_of_its_own_is_suggested_for_it_alone()
    {
        SaveDefaultLineup();
        SaveDifferentLineupForNextMatch();
        Assert.False(SuggestsSavingForAllMatches(NextMatch));
    }

    void SaveDifferentLineupForNextMatch()
    {
        var order = GetOrderForNextMatch();
        ChangeTossDecision(order);
        SaveForNextMatch(order);
    }

    /// <summary>A change to a cup match is usually saved for it alone, but a new star should play in all matches.</summary>
    [Fact]
    public void Change_to_a_cup_match_is_suggested_for_all_matches_after_a_star_has_joined()
    {
        var cupMatch = ArrangeCupMatch();
        SaveDefaultLineup();
        Assert.False(SuggestsSavingForAllMatches(cupMatch));

        AddStar();

        Assert.True(SuggestsSavingForAllMatches(cupMatch));
    }

    /// <summary>A friendly is for trying things, even with a new star.</summary>
    [Fact]
    public void Change_to_a_friendly_is_suggested_for_it_alone_after_a_star_has_joined()
    {
        var friendly = ArrangeFriendly();
        SaveDefaultLineup();

        AddStar();

        Assert.False(SuggestsSavingForAllMatches(friendly));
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

    /// <summary>
    /// Green pitches help fast bowlers, called seamers. Managers can save another line-up for such pitches.
    /// </summary>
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

    /// <summary>Batting gets harder on a crumbling pitch, so it is better to bat first there.</summary>
    [Theory]
    [InlineData(Pitches.Flat, BowlFirst)]
    [InlineData(Pitches.Green, BowlFirst)]
    [InlineData(Pitches.Crumbling, BatFirst)]
    public void Saved_decision_to_bowl_first_changes_on_a_crumbling_pitch(int pitch, int toss)
    {
        SaveDecisionToBowlFirst();

        SetPitch(NextMatch, pitch);

        Assert.Equal(toss, GetOrderForNextMatch().Toss);
    }

    /// <summary>Batsmen who take no risks do better if they bat second.</summary>
    [Fact]
    public void Careful_batsmen_bat_second_even_on_a_crumbling_pitch()
    {
        SaveDecisionToBowlFirst(batsmenAreBold: false);

        SetPitch(NextMatch, Pitches.Crumbling);

        Assert.Equal(BowlFirst, GetOrderForNextMatch().Toss);
    }

    /// <summary>
    /// A button loads the default line-up for a match. It is better to bat first on a crumbling pitch, because batting
    /// gets harder there.
    /// </summary>
    [Theory]
    [InlineData(Pitches.Flat, BowlFirst)]
    [InlineData(Pitches.Green, BowlFirst)]
    [InlineData(Pitches.Crumbling, BatFirst)]
    public void Loaded_default_lineup_that_bowls_first_bats_first_on_a_crumbling_pitch(int pitch, int toss)
    {
        SaveDecisionToBowlFirst();

        SetPitch(NextMatch, pitch);

        string usedLineup = GetLineup(NextMatch.Id).LineupType;
        Assert.Equal(toss, LoadDefaultForNextMatch(usedLineup).Toss);
    }

    /// <summary>Saves the decision as part of the default line-up.</summary>
    void SaveDecisionToBowlFirst(bool batsmenAreBold = true)
    {
        var lineup = GetLineup(NextMatch.Id);
        lineup.BatFirstOrder.Toss = BowlFirst;
        lineup.BatFirstOrder.SetAggressionValues(AutoLineup.CreateDefaultBattingPlan(hasExtremes: batsmenAreBold));
        SaveForUsualAndSeamPitches(lineup);
    }

    /// <summary>Presses the button that loads the default line-up, which is adapted to the pitch of the match.</summary>
    MatchOrder LoadDefaultForNextMatch(string type = Lineups.Usual) =>
        Game.Send(ApiHelper.GetDefaultLineup(NextMatch.Id, type)).BatFirstOrder;

    /// <summary>
    /// To slog is to take risks and hit the ball hard. Batsmen who can't do that do better if they bat second.
    /// </summary>
    [Fact]
    public void New_club_is_advised_to_bowl_first_because_its_batsmen_can_not_slog_yet()
    {
        Assert.Equal(BowlFirst, GetLineup(NextMatch.Id).BatFirstOrder.Toss);
    }

    void SaveForUsualAndSeamPitches(LineupPage page) =>
        ChangeWorld(() =>
        {
            foreach (string type in new[] { Lineups.Usual, Lineups.ForSeam })
                World.Lineups.Save(Club, matchId: 0, type, page.BatFirstOrder, page.BowlFirstOrder);
        });

    void SetPitch(ClubMatch match, int pitch) =>
        ChangeWorld(() => World.Clubs.Edit(World.Clubs[match.HomeId]).PitchId = pitch);

    /// <summary>The server proposes to bowl first on a green pitch, whatever the manager does elsewhere.</summary>
    [Fact]
    public void Toss_decision_proposed_for_a_green_pitch_does_not_replace_the_default()
    {
        SaveDefaultToBatFirst();
        SaveProposalToBowlFirstOnGreenPitch();
        Assert.Equal(BatFirst, GetLineup(AllMatches).BatFirstOrder.Toss);
    }

    /// <summary>The server proposes to bowl first on a green pitch, whatever the manager does elsewhere.</summary>
    [Fact]
    public void Default_toss_decision_applies_again_after_a_match_on_a_green_pitch()
    {
        SaveDefaultToBatFirst();
        SaveProposalToBowlFirstOnGreenPitch();
        Assert.Equal(BowlFirst, GetTossDecision(NextMatch));

        SetPitch(NextMatch, Pitches.Sporting);

        Assert.Equal(BatFirst, LoadDefaultForNextMatch().Toss);
    }

    void SaveDefaultToBatFirst()
    {
        // a sporting pitch leaves the decision to the manager
        SetPitch(NextMatch, Pitches.Sporting);
        SaveAsDefaultWithToss(NextMatch, BatFirst);
    }

    void SaveProposalToBowlFirstOnGreenPitch()
    {
        SetPitch(NextMatch, Pitches.Green);
        var proposedOrder = LoadDefaultForNextMatch();
        Assert.Equal(BowlFirst, proposedOrder.Toss);
        SaveAsDefault(NextMatch.Id, proposedOrder);
    }

    /// <summary>The most aggressive way to bat is unlocked at a certain level, and is then used by default.</summary>
    [Fact]
    public void Unchanged_batting_plan_becomes_more_aggressive_with_the_managers_level()
    {
        const int Highest = Aggression.UltraAggressive;
        Game.Send(ApiHelper.SaveDefaultLineup(LineupForm.Of(GetOrderForNextMatch())));
        var plan = GetDefaultBattingPlan();
        Assert.DoesNotContain(Highest, plan);

        UnlockAggressiveBatting();

        Assert.Equal([.. plan.SkipLast(1), Highest], GetDefaultBattingPlan());
    }

    List<int> GetDefaultBattingPlan() => [.. GetLineup(AllMatches).BatFirstOrder.GetAggressionValues()];

    [Fact]
    public void Managers_own_batting_plan_does_not_change_with_their_level()
    {
        var order = GetOrderForNextMatch();
        order.SetAggressionValues([Aggression.Defensive]);
        SaveForNextMatch(order);

        UnlockAggressiveBatting();

        Assert.Equal(order.GetAggressionValues(), GetOrderForNextMatch().GetAggressionValues());
    }

    void UnlockAggressiveBatting() =>
        ChangeWorld(() => World.Reputations.Earn(Manager, Reputations.PointsOf(Aggression.ExtremesLevel), ""));

    [Fact]
    public void Players_bat_in_the_order_that_the_manager_has_saved()
    {
        var order = GetOrderForNextMatch();
        ReverseBattingOrder(order);
        Assert.Equal(ResponseStatus.Success, SaveForNextMatch(order).Status);

        var innings = PlayNextMatch().Single(innings => innings.BattingTeamId == Club.Id);

        Assert.Equal(order.BattingOrder, innings.BattingScoreCard.Select(batsman => batsman.PlayerId));

        // positions are counted from 1
        static void ReverseBattingOrder(MatchOrder order) =>
            order.BattingPositions.ForEach(place => place.Position = LineupRules.Eleven + 1 - place.Position);
    }

    [Fact]
    public void Players_bowl_the_overs_that_the_manager_has_planned()
    {
        var order = GetOrderForNextMatch();
        ReverseBowlingPlan(order);
        Assert.Equal(ResponseStatus.Success, SaveForNextMatch(order).Status);

        var innings = PlayNextMatch().Single(innings => innings.BattingTeamId != Club.Id);

        var bowlerOfOver = order.PlannedOvers.ToDictionary(over => over.OverNumber, over => over.PlayerId);
        Assert.NotEmpty(innings.BowlingScoreCard);
        foreach (var bowler in innings.BowlingScoreCard)
            Assert.All(bowler.OverNumbers, over => Assert.Equal(bowlerOfOver[over], bowler.PlayerId));
    }

    // overs are counted from 1
    static void ReverseBowlingPlan(MatchOrder order) =>
        order.PlannedOvers.ForEach(over => over.OverNumber = order.PlannedOvers.Count + 1 - over.OverNumber);

    [Fact]
    public void Players_are_ranked_in_their_league_after_the_first_match()
    {
        PlayNextMatch();

        var ranks = Game.Send(ApiHelper.GetPlayerLeagueRank()).PlayerRanks;
        Assert.Contains(ranks, rank => int.TryParse(rank.BattingRank, out _));
    }

    /// <summary>Waits until the next match is over, and returns its two innings.</summary>
    MatchInnings[] PlayNextMatch()
    {
        int id = NextMatch.Id;
        while (World.Matches[id].Status != MatchStatus.Ended)
            TestServer.Advance(TimeSpan.FromMinutes(1));
        var match = Game.Send(ApiHelper.GetMatch(id)).Match;
        return [match.FirstInnings, match.SecondInnings];
    }

    [Fact]
    public void Substitute_takes_over_the_missing_players_batting_position_and_overs()
    {
        var oldOrder = GetOrderForNextMatch();
        SaveForNextMatch(oldOrder);
        int missingPlayer = oldOrder.PlannedOvers[0].PlayerId;

        SendToAcademy(World.Cricketers[missingPlayer]);

        var newOrder = GetOrderForNextMatch();
        int substitute = Assert.Single(newOrder.BattingOrder.Except(oldOrder.BattingOrder));
        var expectedPlaces = ListPlaces(oldOrder).Select(player => player == missingPlayer ? substitute : player);
        Assert.Equal(expectedPlaces, ListPlaces(newOrder));
    }

    /// <summary>The missing player only bowls if his side bats first, so he could be replaced by a bowler or a batsman.</summary>
    [Fact]
    public void Same_players_step_in_whichever_side_bats_first()
    {
        var batFirstOrder = GetOrderForNextMatch();
        int missingPlayer = batFirstOrder.PlannedOvers[0].PlayerId;
        int otherBowler = batFirstOrder.BattingOrder.First(id =>
            id != batFirstOrder.WicketKeeperId && !batFirstOrder.PlannedOvers.Exists(over => over.PlayerId == id)
        );
        var bowlFirstOrder = batFirstOrder.Copy();
        foreach (var over in bowlFirstOrder.PlannedOvers.Where(over => over.PlayerId == missingPlayer))
            over.PlayerId = otherBowler;
        SetBench(batFirstOrder, (Batting: 5000, Bowling: 0), (Batting: 0, Bowling: 5000));
        Game.ExpectSuccess(ApiHelper.SaveLineup(NextMatch.Id, LineupForm.Of(batFirstOrder, bowlFirstOrder)));

        SendToAcademy(World.Cricketers[missingPlayer]);

        var page = GetLineup(NextMatch.Id);
        Assert.Equal(page.BatFirstOrder.BattingOrder.Order(), page.BowlFirstOrder.BattingOrder.Order());
    }

    /// <summary>Training just before the match makes one of two players on the bench better than the other.</summary>
    [Fact]
    public void Player_whom_the_lineup_page_has_shown_steps_in_even_if_another_trains_for_the_match()
    {
        var order = GetOrderForNextMatch();
        var bench = SetBench(order, (Batting: 5001, Bowling: 0), (Batting: 5000, Bowling: 0));
        SaveForNextMatch(order);
        SendToAcademy(World.Cricketers[order.BattingOrder.First(id => id != order.WicketKeeperId)]);
        var match = NextMatch;
        var trainee = new PlayerToTrain { PlayerId = bench[1].Id };
        ChangeWorld(() => World.Trainings.Schedule(Club, match, FocusArea.Initial, [trainee]));
        var shownEleven = GetOrderForNextMatch().BattingOrder;

        while (match.Status == MatchStatus.Future)
            TestServer.Advance(TimeSpan.FromMinutes(1));

        Assert.True(Ratings.Batting(bench[1]) > Ratings.Batting(bench[0]));
        var playedMatch = World.PlayedMatches[match.Id].LoadBeginning().Match;
        bool isAtHome = playedMatch.HomeTeamId == Club.Id;
        var playedOrder = isAtHome ? playedMatch.HomeTeamMatchOrder : playedMatch.AwayTeamMatchOrder;
        Assert.Equal(shownEleven, playedOrder.BattingOrder);
    }

    /// <summary>Who would step in is only settled for the day once somebody is missing.</summary>
    [Fact]
    public void Player_who_has_become_the_best_on_the_bench_steps_in_for_somebody_who_leaves_later()
    {
        var order = GetOrderForNextMatch();
        var bench = SetBench(order, (Batting: 5000, Bowling: 0), (Batting: 4000, Bowling: 0));
        SaveForNextMatch(order);

        ChangeWorld(() => World.Cricketers.Edit(bench[1]).BattingSeam = 9000);
        SendToAcademy(World.Cricketers[order.BattingOrder.First(id => id != order.WicketKeeperId)]);

        Assert.Contains(bench[1].Id, GetOrderForNextMatch().BattingOrder);
    }

    /// <summary>Gives the club two players who aren't in its line-up, with the given skills.</summary>
    List<Cricketer> SetBench(MatchOrder order, params (int Batting, int Bowling)[] skills)
    {
        AddStar(); // a new club has only one player on the bench
        var bench = World.PlayersOf(Club).FindAll(player => !order.BattingOrder.Contains(player.Id));
        ChangeWorld(() =>
        {
            foreach (var (player, (batting, bowling)) in bench.Zip(skills))
            {
                World.Cricketers.Edit(player);
                player.BattingSeam = player.BattingSpin = batting;
                player.BowlingMain = player.BowlingVariation = bowling;
                player.Experience = 0;
            }
        });
        return bench;
    }

    [Fact]
    public void Lineup_page_names_the_player_who_is_missing_because_he_studies_at_the_academy()
    {
        var order = GetOrderForNextMatch();
        SaveForNextMatch(order);
        var student = World.Cricketers[order.CaptainId];

        SendToAcademy(student);

        Assert.Equal(student.Name, GetLineup(NextMatch.Id).StudentName);
    }

    [Fact]
    public void Player_who_returns_gets_back_his_batting_position_and_overs()
    {
        var order = GetOrderForNextMatch();
        SaveForNextMatch(order);
        var missingPlayer = World.Cricketers[order.PlannedOvers[0].PlayerId];
        SendToAcademy(missingPlayer);
        Assert.NotEqual(ListPlaces(order), ListPlaces(GetOrderForNextMatch()));

        ReturnFromAcademy(missingPlayer);

        Assert.Equal(ListPlaces(order), ListPlaces(GetOrderForNextMatch()));
    }

    /// <summary>Returns the IDs of the players in batting order, followed by the bowlers of all overs.</summary>
    static IEnumerable<int> ListPlaces(MatchOrder order) =>
        [.. order.BattingOrder, .. order.PlannedOvers.OrderBy(over => over.OverNumber).Select(over => over.PlayerId)];

    /// <summary>All-rounders bat and bowl. The bowlers who replace them here can't bat, so the others move up.</summary>
    [Theory, InlineData(1), InlineData(2)]
    public void Bowlers_who_replace_opening_all_rounders_bat_last(int count)
    {
        AddStar(); // a new club has only one player on the bench
        int[] oldBattingOrder = SaveLineupWithAllRoundersFirst(count);

        foreach (int id in oldBattingOrder.Take(count))
            SendToAcademy(World.Cricketers[id]);

        var newOrder = GetOrderForNextMatch();
        int[] newBowlers = [.. newOrder.BattingOrder.Except(oldBattingOrder)];
        Assert.Equal(newBowlers.Order(), newOrder.PlannedOvers.Take(count).Select(over => over.PlayerId).Order());
        Assert.Equal([.. oldBattingOrder.Skip(count), .. newBowlers], newOrder.BattingOrder);
    }

    /// <summary>
    /// Saves a line-up in which the players who bowl the first overs also bat first. Nobody on the bench can bat.
    /// </summary>
    /// <returns>The batting order.</returns>
    int[] SaveLineupWithAllRoundersFirst(int count)
    {
        var order = GetOrderForNextMatch();
        for (int i = 0; i < count; i++)
            MoveToBattingPosition(i + 1, order.PlannedOvers[i].PlayerId, order);
        MakeOthersUnableToBat([.. order.BattingOrder]);
        SaveForNextMatch(order);
        return [.. order.BattingOrder];
    }

    /// <summary>Lets a player swap batting positions with another.</summary>
    static void MoveToBattingPosition(int position, int playerId, MatchOrder order)
    {
        var newPlace = order.BattingPositions.Single(place => place.Position == position);
        var oldPlace = order.BattingPositions.Single(place => place.PlayerId == playerId);
        (newPlace.PlayerId, oldPlace.PlayerId) = (oldPlace.PlayerId, newPlace.PlayerId);
    }

    /// <summary>Makes eleven players equally good batsmen, and all others unable to bat.</summary>
    void MakeOthersUnableToBat(int[] eleven) =>
        ChangeWorld(() =>
        {
            foreach (var player in World.PlayersOf(Club).ConvertAll(World.Cricketers.Edit))
                player.BattingSeam = player.BattingSpin = eleven.Contains(player.Id) ? 5000 : 0;
        });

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

    /// <summary>Managers choose six players for five-over matches, but some are played by elevens.</summary>
    [Fact]
    public void Eleven_for_five_over_matches_includes_the_six_whom_the_manager_has_chosen()
    {
        var six = ChooseBestSix();

        var eleven = World.FiveOverSides.SideOf(Club, LineupRules.Eleven);

        Assert.Equal(6, six.Count);
        Assert.All(six, player => Assert.Contains(player, eleven));
    }

    [Fact]
    public void Eleven_for_five_over_matches_includes_the_best_five_bowlers_and_the_best_keeper()
    {
        ChooseBestSix();

        var eleven = World.FiveOverSides.SideOf(Club, LineupRules.Eleven);

        var squad = World.EligiblePlayersOf(Club);
        var bestBowlers = squad.OrderByDescending(Ratings.Bowling).Take(5);
        Assert.All(bestBowlers, bowler => Assert.Contains(bowler, eleven));
        Assert.Contains(squad.MaxBy(Ratings.Keeping)!, eleven);
    }

    List<Cricketer> ChooseBestSix()
    {
        var six = World.FiveOverSides.SideOf(Club);
        ChangeWorld(() => World.Managers.Edit(Manager).FiveOvers.PlayerIds = six.ConvertAll(player => player.Id));
        return six;
    }

    /// <summary>Each level of a skill has four steps, counted from 0.</summary>
    [Fact]
    public void Only_members_see_how_close_their_players_are_to_the_next_level()
    {
        const int Locked = -1;
        Assert.Equal(Locked, GetFirstPlayer().SubLevels.BowlingMain);

        BecomeMember();
        Assert.InRange(GetFirstPlayer().SubLevels.BowlingMain, 0, 3);

        Player GetFirstPlayer() => Game.Send(ApiHelper.GetPlayerList(OwnClub.Id)).Players[0];
    }

    [Fact]
    public void Managers_see_the_skills_of_their_own_players_but_not_of_opponents()
    {
        BecomeMember(); // members see more than others, but no skills of opponents

        var (own, opponent) = Game.Send(ApiHelper.GetMatch(NextMatch.Id)).Match.SidesOf(Club.Id);

        AssertSkills(own.Players, areShown: true);
        AssertSkills(opponent.Players, areShown: false);
        AssertSkills(GetLineup(NextMatch.Id).OpponentBattingOrder, areShown: false);
    }

    /// <summary>Members see more than others, but no skills of other clubs' players.</summary>
    [Fact]
    public void Managers_do_not_see_the_skills_of_another_clubs_squad()
    {
        BecomeMember();

        var squad = Game.Send(ApiHelper.GetPlayerList(NextMatch.OpponentOf(Club.Id))).Players;

        Assert.NotEmpty(squad);
        Assert.All(squad, player => Assert.True(AreSkillsHidden(player)));
    }

    static bool AreSkillsHidden(Player player)
    {
        const int HiddenProgress = -99;
        return player.PlayerSkills.BowlingMain == "" && player.SubLevels.BowlingMain == HiddenProgress;
    }

    static void AssertSkills(IReadOnlyList<Player> players, bool areShown)
    {
        Assert.NotEmpty(players);
        Assert.All(players, player => Assert.Equal(areShown, player.PlayerSkills.BowlingMain != ""));
    }
}
