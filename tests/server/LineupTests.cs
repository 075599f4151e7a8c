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

    /// <summary>
    /// Saves the line-up that the server proposes for the next match, after applying <paramref name="change"/> to it.
    /// </summary>
    SaveLineupResponse SaveForNextMatch(Action<MatchOrder> change)
    {
        var order = GetLineup(NextMatch.Id).BatFirstOrder;
        change(order);
        return Game.Send(ApiHelper.SaveLineup(NextMatch.Id, LineupForm.Of(order)));
    }

    /// <summary>Saves a line-up for a match, and also as the default for all others.</summary>
    void SaveAsDefault(int matchId, MatchOrder order)
    {
        var form = LineupForm.Of(order);
        form.IsDefault = true;
        var response = Game.Send(ApiHelper.SaveLineup(matchId, form));
        Assert.Equal("SUCCESS", response.Status);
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
    public static TheoryData<string, Action<MatchOrder>> InvalidLineups =>
        new()
        {
            { "more player", order => order.BattingPositions.RemoveAt(3) },
            { "more player", order => order.BattingPositions[0].PlayerId = 1 },
            { "Captain", order => order.CaptainId = -1 },
            { "Wicket Keeper", order => order.WicketKeeperId = -1 },
            { "to over 7", order => order.PlannedOvers.RemoveAll(over => over.OverNumber == 7) },
            {
                "two overs in a row",
                order =>
                {
                    order.PlannedOvers[1].OverNumber = 3;
                    order.PlannedOvers[2].OverNumber = 2;
                }
            },
            {
                "the keeper can't",
                order => order.PlannedOvers.First(over => over.OverNumber == 9).PlayerId = order.WicketKeeperId
            },
        };

    [Theory, MemberData(nameof(InvalidLineups))]
    public void Invalid_lineup_is_rejected_with_a_reason(string reason, Action<MatchOrder> spoil)
    {
        var response = SaveForNextMatch(spoil);

        Assert.Contains(reason, response.Message);
        Assert.Null(World.Lineups.FindForMatch(Club, NextMatch.Id));
    }

    [Fact]
    public void Saving_a_lineup_shows_the_change_in_the_odds_of_winning()
    {
        var star = World.PlayersOf(Club).MaxBy(Ratings.Batting)!;
        ChangeWorld(() => World.Cricketers.Edit(star).BattingSeam = star.BattingSpin = 15_000);
        int oddsWithStar = SaveForNextMatch(_ => { }).OddsOfWinning;

        var unchanged = SaveForNextMatch(_ => { });
        Assert.Equal(oddsWithStar, unchanged.OddsOfWinningBeforeTheAction);
        Assert.Equal(oddsWithStar, unchanged.OddsOfWinning);

        var withoutStar = SaveForNextMatch(order =>
        {
            int reserveId = Club.PlayerIds.Except(order.BattingOrder).First();
            order.BattingPositions.Find(place => place.PlayerId == star.Id)!.PlayerId = reserveId;
            foreach (var over in order.PlannedOvers.Where(over => over.PlayerId == star.Id))
                over.PlayerId = reserveId;
            if (order.CaptainId == star.Id)
                order.CaptainId = reserveId;
            if (order.WicketKeeperId == star.Id)
                order.WicketKeeperId = reserveId;
        });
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

        World.Lineups.Save(Club, 0, Lineups.Usual, proposal.BatFirstOrder, proposal.BowlFirstOrder);
        var star = AddStar();
        GetLineup(NextMatch.Id);
        AssertTask("SET LINE-UP", isDone: false);

        ChangeWorld(() => World.Squads.DeletePlayer(World.Clubs.Edit(Club), star));
        AssertTask("CHECK LINE-UP", isDone: false);

        GetLineup(NextMatch.Id);
        AssertTask("SET LINE-UP", isDone: true);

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
        SaveAsDefault(NextMatch.Id, GetLineup(NextMatch.Id).BatFirstOrder);
        int firstCaptainId = ChangeDefaultCaptain(battingIndex: 1);
        Assert.Equal(firstCaptainId, FindCaptainOfNextMatch());

        SaveForNextMatch(order => order.Toss = 1 - order.Toss);
        int secondCaptainId = ChangeDefaultCaptain(battingIndex: 2);
        Assert.NotEqual(firstCaptainId, secondCaptainId);
        Assert.Equal(firstCaptainId, FindCaptainOfNextMatch());

        int ChangeDefaultCaptain(int battingIndex)
        {
            var order = GetLineup(AllMatches).BatFirstOrder;
            order.CaptainId = order.BattingPositions[battingIndex].PlayerId;
            Game.Send(ApiHelper.SaveDefaultLineup(LineupForm.Of(order)));
            Assert.Equal(order.CaptainId, World.Lineups.Find(Club, Lineups.Usual)!.First.CaptainId);
            return order.CaptainId;
        }

        int FindCaptainOfNextMatch() => World.Lineups.FindForMatch(Club, NextMatch.Id)!.First.CaptainId;
    }

    [Fact]
    public void Lineup_for_the_alliance_cup_does_not_change_that_of_a_league_match()
    {
        SaveAsDefault(NextMatch.Id, GetLineup(NextMatch.Id).BatFirstOrder);
        var usual = World.Lineups.Find(Club, Lineups.Usual)!.First;
        var withOtherCaptain = usual.Copy();
        withOtherCaptain.CaptainId = usual.BattingOrder.First(id => id != usual.CaptainId);

        // both have the same eleven players
        foreach (var order in new[] { usual, withOtherCaptain })
            World.Lineups.Save(Club, 0, Lineups.ForAllianceCup, order, order);
        World.Commit();

        Assert.Equal(usual.CaptainId, World.Lineups.FindForMatch(Club, NextMatch.Id)!.First.CaptainId);
    }

    [Fact]
    public void Player_rested_for_the_next_match_is_expected_in_later_cup_matches()
    {
        var usual = GetLineup(NextMatch.Id).BatFirstOrder;
        var forNextMatch = usual.Copy();
        List<int> indispensableIds =
        [
            usual.CaptainId,
            usual.WicketKeeperId,
            .. usual.PlannedOvers.Select(over => over.PlayerId),
        ];
        var place = forNextMatch.BattingPositions.First(place => !indispensableIds.Contains(place.PlayerId));
        int restedId = place.PlayerId;
        place.PlayerId = Club.PlayerIds.First(id => !usual.BattingOrder.Contains(id));
        ChangeWorld(() =>
        {
            World.Lineups.Save(Club, 0, Lineups.Usual, usual, usual);
            World.Lineups.Save(Club, NextMatch.Id, Lineups.Usual, forNextMatch, forNextMatch);
        });

        var nextEleven = World.Lineups.ElevenOf(Club);
        Assert.DoesNotContain(nextEleven, player => player.Id == restedId);
        var cupEleven = World.Lineups.ElevenOf(Club, World.MatchKinds.Find<Tournaments>());
        Assert.Contains(cupEleven, player => player.Id == restedId);
    }

    [Fact]
    public void Toss_decision_of_the_default_lineup_adapts_to_each_pitch()
    {
        var matchOnGreenPitch = NextMatch;
        var matchOnCrumblingPitch = World
            .MatchesOf(Club.Id)
            .Where(match => match.Status == MatchStatus.Future && match.HomeId != NextMatch.HomeId)
            .MinBy(match => match.StartsAt)!;
        ChangeWorld(() =>
        {
            World.Clubs.Edit(World.Clubs[matchOnGreenPitch.HomeId]).PitchId = Pitches.Green;
            World.Clubs.Edit(World.Clubs[matchOnCrumblingPitch.HomeId]).PitchId = Pitches.Crumbling;
        });

        for (int i = 0; i < 2; i++)
        {
            SaveWithToss(matchOnCrumblingPitch, BatFirst);
            SaveWithToss(matchOnGreenPitch, BowlFirst);
        }

        Assert.Equal(BowlFirst, World.Lineups.FindForMatch(Club, matchOnGreenPitch.Id)!.First.Toss);
        Assert.Equal(BatFirst, World.Lineups.FindForMatch(Club, matchOnCrumblingPitch.Id)!.First.Toss);
        Assert.False(GetLineup(matchOnCrumblingPitch.Id).IsForThisMatchAlone);

        void SaveWithToss(ClubMatch match, int toss)
        {
            var order = GetLineup(match.Id).BatFirstOrder;
            order.SetAggressionValues(AutoLineup.CreateDefaultBattingPlan(hasExtremes: true));
            order.Toss = toss;
            SaveAsDefault(match.Id, order);
        }
    }

    [Fact]
    public void First_saved_lineup_is_meant_for_all_matches()
    {
        var friendly = ArrangeFriendly();
        Assert.False(GetLineup(friendly.Id).IsForThisMatchAlone);
        Assert.False(GetLineup(NextMatch.Id).IsForThisMatchAlone);
    }

    [Fact]
    public void Later_lineups_for_friendlies_and_cups_are_meant_for_one_match_alone()
    {
        var friendly = ArrangeFriendly();
        var cupMatch = ArrangeCupMatch();
        SaveDefaultLineup();

        Assert.True(GetLineup(friendly.Id).IsForThisMatchAlone);
        Assert.True(GetLineup(cupMatch.Id).IsForThisMatchAlone);
        Assert.False(GetLineup(NextMatch.Id).IsForThisMatchAlone);

        // a league match with a line-up of its own keeps it
        SaveForNextMatch(order => order.Toss = 1 - order.Toss);
        Assert.True(GetLineup(NextMatch.Id).IsForThisMatchAlone);
    }

    [Fact]
    public void Lineup_for_a_cup_is_meant_for_all_matches_if_it_includes_a_new_star()
    {
        var friendly = ArrangeFriendly();
        var cupMatch = ArrangeCupMatch();
        SaveDefaultLineup();

        AddStar();

        Assert.False(GetLineup(cupMatch.Id).IsForThisMatchAlone);
        Assert.True(GetLineup(friendly.Id).IsForThisMatchAlone);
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
        SaveForUsualAndSeamPitches(order => order.Toss = BowlFirst);

        SetPitchOfNextMatch(pitch);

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
        SaveForUsualAndSeamPitches(order =>
        {
            order.SetAggressionValues(AutoLineup.CreateDefaultBattingPlan(slogs));
            order.Toss = BowlFirst;
        });

        SetPitchOfNextMatch(pitch);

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

    void SaveForUsualAndSeamPitches(Action<MatchOrder> change)
    {
        var proposal = GetLineup(NextMatch.Id);
        change(proposal.BatFirstOrder);
        ChangeWorld(() =>
        {
            foreach (string type in new[] { Lineups.Usual, Lineups.ForSeam })
                World.Lineups.Save(Club, 0, type, proposal.BatFirstOrder, proposal.BowlFirstOrder);
        });
    }

    void SetPitchOfNextMatch(int pitch) =>
        ChangeWorld(() => World.Clubs.Edit(World.Clubs[NextMatch.HomeId]).PitchId = pitch);

    [Fact]
    public void Toss_decision_proposed_for_a_pitch_does_not_replace_the_default()
    {
        SetPitchOfNextMatch(Pitches.Sporting);
        var order = GetLineup(NextMatch.Id).BatFirstOrder;
        order.Toss = BatFirst;
        SaveAsDefault(NextMatch.Id, order);

        // for the green pitch, the server proposes to bowl first. The manager saves this line-up unchanged
        SetPitchOfNextMatch(Pitches.Green);
        order = LoadDefaultForNextMatch();
        Assert.Equal(BowlFirst, order.Toss);
        SaveAsDefault(NextMatch.Id, order);

        Assert.Equal(BatFirst, GetLineup(AllMatches).BatFirstOrder.Toss);
        SetPitchOfNextMatch(Pitches.Sporting);
        Assert.Equal(BatFirst, LoadDefaultForNextMatch().Toss);

        MatchOrder LoadDefaultForNextMatch() =>
            Game.Send(ApiHelper.GetDefaultLineup(NextMatch.Id, Lineups.Usual)).BatFirstOrder;
    }

    [Fact]
    public void Only_unchanged_batting_plans_are_updated_with_the_managers_level()
    {
        var order = GetLineup(NextMatch.Id).BatFirstOrder;
        Game.Send(ApiHelper.SaveDefaultLineup(LineupForm.Of(order)));
        order.SetAggressionValues([Aggression.Defensive]);
        var ownPlan = order.GetAggressionValues();
        Game.Send(ApiHelper.SaveLineup(NextMatch.Id, LineupForm.Of(order)));

        // this level unlocks the most aggressive way to bat
        ChangeWorld(() => World.Reputations.Earn(Manager, Reputations.PointsOf(Aggression.ExtremesLevel), ""));

        var newDefaultPlan = AutoLineup.CreateDefaultBattingPlan(hasExtremes: true);
        Assert.Equal(newDefaultPlan, GetLineup(AllMatches).BatFirstOrder.GetAggressionValues());
        Assert.Equal(ownPlan, GetLineup(NextMatch.Id).BatFirstOrder.GetAggressionValues());
    }

    [Fact]
    public void Next_match_follows_the_saved_batting_order_and_bowling_plan()
    {
        MatchOrder saved = new();
        var response = SaveForNextMatch(order =>
        {
            // reverses the batting order
            foreach (var place in order.BattingPositions)
                place.Position = 12 - place.Position;
            saved = order;
        });
        Assert.Equal("SUCCESS", response.Status);

        int matchId = PlayNextMatch();

        var match = Game.Send(ApiHelper.GetMatch(matchId)).Match;
        bool hasBattedFirst = match.FirstInnings.BattingTeamId == Club.Id;
        var (batting, bowling) = hasBattedFirst
            ? (match.FirstInnings, match.SecondInnings)
            : (match.SecondInnings, match.FirstInnings);
        Assert.Equal(saved.BattingOrder, batting.BattingScoreCard.Select(batsman => batsman.PlayerId));
        foreach (var bowler in bowling.BowlingScoreCard)
            Assert.All(bowler.OverNumbers, number =>
                Assert.Equal(saved.PlannedOvers.Single(over => over.OverNumber == number).PlayerId, bowler.PlayerId)
            );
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
        MatchOrder saved = new();
        SaveForNextMatch(order => saved = order);
        var missingPlayer = World.Cricketers[saved.PlannedOvers[0].PlayerId];

        SendToAcademy(missingPlayer);
        var page = GetLineup(NextMatch.Id);
        Assert.Equal(missingPlayer.Name, page.StudentName);
        int substituteId = page.BatFirstOrder.PlannedOvers[0].PlayerId;
        Assert.DoesNotContain(substituteId, saved.BattingOrder);
        Assert.Equal(
            ListPlaces(saved).Select(id => id == missingPlayer.Id ? substituteId : id),
            ListPlaces(page.BatFirstOrder)
        );

        ChangeWorld(() =>
        {
            World.Cricketers.Edit(missingPlayer).StudiedTrait = "";
            missingPlayer.StudiesUntil = 0;
        });
        Assert.Equal(ListPlaces(saved), ListPlaces(GetLineup(NextMatch.Id).BatFirstOrder));

        // the players in batting order, followed by the bowlers of all overs
        static IEnumerable<int> ListPlaces(MatchOrder order) =>
            [
                .. order.BattingOrder,
                .. order.PlannedOvers.OrderBy(over => over.OverNumber).Select(over => over.PlayerId),
            ];
    }

    [Fact]
    public void Bowler_who_replaces_an_opening_all_rounder_bats_last()
    {
        MatchOrder saved = new();
        SaveForNextMatch(order =>
        {
            // makes the opening bowler the first batsman
            var firstPlace = order.BattingPositions.Single(place => place.Position == 1);
            int bowlerId = order.PlannedOvers[0].PlayerId;
            var placeOfBowler = order.BattingPositions.Single(place => place.PlayerId == bowlerId);
            (firstPlace.PlayerId, placeOfBowler.PlayerId) = (bowlerId, firstPlace.PlayerId);
            saved = order;
        });
        List<int> eleven = [.. saved.BattingOrder];
        // all players outside the eleven are worse batsmen
        foreach (var player in World.PlayersOf(Club).ConvertAll(World.Cricketers.Edit))
            player.BattingSeam = player.BattingSpin = eleven.Contains(player.Id) ? 5000 : 0;

        SendToAcademy(World.Cricketers[eleven[0]]);

        var current = GetLineup(NextMatch.Id).BatFirstOrder;
        int newBowlerId = current.PlannedOvers[0].PlayerId;
        Assert.Equal([.. eleven.Skip(1), newBowlerId], current.BattingOrder);
    }

    /// <summary>Makes a player miss all matches of the season.</summary>
    void SendToAcademy(Cricketer player) =>
        ChangeWorld(() =>
        {
            World.Cricketers.Edit(player).StudiedTrait = "dasher";
            player.StudiesUntil = World.Now + 100 * WorldClock.Day;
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
        const int NotSent = -99;
        ChangeWorld(() => World.Managers.Edit(Manager).MemberUntil = World.Clock.Unix + 1000);

        var (own, opponent) = Game.Send(ApiHelper.GetMatch(NextMatch.Id)).Match.SidesOf(Club.Id);
        Assert.NotEmpty(own.Players);
        Assert.NotEmpty(opponent.Players);
        Assert.All(own.Players, player => Assert.NotEqual("", player.PlayerSkills.BowlingMain));
        Assert.All(opponent.Players, player => Assert.Equal("", player.PlayerSkills.BowlingMain));

        var lineupPage = GetLineup(NextMatch.Id);
        Assert.NotEmpty(lineupPage.OpponentBattingOrder);
        Assert.All(lineupPage.OpponentBattingOrder, player => Assert.Equal("", player.PlayerSkills.BowlingMain));

        var opponentsSquad = Game.Send(ApiHelper.GetPlayerList(NextMatch.OpponentOf(Club.Id))).Players;
        Assert.Equal("", opponentsSquad[0].PlayerSkills.BowlingMain);
        Assert.Equal(NotSent, opponentsSquad[0].SubLevels.BowlingMain);
    }
}
