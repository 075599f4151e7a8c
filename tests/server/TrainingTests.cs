namespace Vantrel.Server.Tests;

/// <summary>
/// Tests training. Before each league match, managers can train three players with the same focus, such as batting.
/// </summary>
public sealed class TrainingTests : ManagerTests
{
    TeamTrainingPage Page => Game.Send(ApiHelper.GetTrainingPage());

    /// <summary>The players who can train, the one who gains most first.</summary>
    List<Player> GetPlayersToTrain(int focus = TrainingCodes.Batting) =>
        Game.Send(ApiHelper.GetPlayersToTrain(0, focus)).Players;

    TrainingReportResponse Train(int playerId, int focus = TrainingCodes.Batting) =>
        Game.Send(ApiHelper.TrainForMatch(0, focus, new() { [playerId] = focus }));

    void BecomeMember() =>
        ChangeWorld(() =>
        {
            World.Managers.Edit(Manager).MemberUntil = World.Clock.Unix + 100 * WorldClock.Day;
            Manager.Training.HasBegun = true;
        });

    [Fact]
    public void First_training_is_limited_to_one_batsman_and_prepares_the_match()
    {
        var page = Page;
        Assert.True(page.IsFirstTraining);
        Assert.Equal(1, page.TrainableMatch.CurrentTrainingType.MaxPlayersAllowed);
        Assert.Equal("Batting", Assert.Single(page.TrainingTypes, type => type.IsAllowed).Name);
        var offered = Game.Send(ApiHelper.GetPlayersForFirstTraining()).Players;

        var response = SubmitFirstTraining(offered[0].Id);

        Assert.True(response.Reports[0].SkillIndexIncrease > 0);
        Assert.True(response.Preparation!.IsTrainingDone);
        Assert.Equal(offered[0].TrainingEffect.BattingSeam.PointsAfter, World.Cricketers[offered[0].Id].BattingSeam);

        Assert.Equal("ERROR", SubmitFirstTraining(offered[1].Id).Status);
        page = Page;
        Assert.False(page.IsFirstTraining);
        Assert.Single(page.TrainableMatch.CompletedTrainings);

        TrainingReportResponse SubmitFirstTraining(int playerId) =>
            Game.Send(ApiHelper.SubmitFirstTraining(new() { [playerId] = TrainingCodes.Batting }));
    }

    [Fact]
    public void Training_improves_a_player_as_announced()
    {
        var player = GetPlayersToTrain()[0];
        var announced = player.TrainingEffect.BattingSeam;
        Assert.True(announced.Increase > 0);

        var report = Assert.Single(Train(player.Id).Reports);

        Assert.Equal(announced.PointsAfter, report.SkillGains[0].PointsAfter);
        Assert.Equal(announced.Increase, report.SkillGains[0].Increase);
        Assert.Equal(announced.PointsAfter, World.Cricketers[player.Id].BattingSeam);
    }

    [Fact]
    public void Three_players_can_train_for_each_match_with_one_focus()
    {
        var players = GetPlayersToTrain();
        int strangerId = World.Clubs.First(club => club != OwnClub).PlayerIds[0];
        Train(players[0].Id);

        Assert.Equal("ERROR", Train(players[0].Id).Status);
        Assert.Equal("ERROR", Train(players[1].Id, TrainingCodes.BattingSeam).Status);
        Assert.Equal("ERROR", Train(strangerId).Status);
        var bowlingPage = Game.Send(ApiHelper.GetPlayersToTrain(0, TrainingCodes.BowlingSpin));
        Assert.All(bowlingPage.IneligiblePlayers, player =>
            Assert.DoesNotContain("choose", player.TrainingIneligibleReason)
        );

        Assert.Equal("SUCCESS", Train(players[1].Id).Status);
        Assert.Equal("SUCCESS", Train(players[2].Id).Status);
        Assert.Equal("ERROR", Train(players[3].Id).Status);
        Assert.Equal(3, Page.TrainableMatch.CompletedTrainings.Count);
        Assert.False(Page.TrainableMatch.CanChangeTrainingFocus);
    }

    [Fact]
    public void Trained_player_who_leaves_the_club_makes_room_for_another()
    {
        var players = GetPlayersToTrain();
        for (int i = 0; i < 3; i++)
            Train(players[i].Id);

        ChangeWorld(() => World.Squads.Release(OwnClub, World.Cricketers[players[2].Id]));
        Assert.Equal("SUCCESS", Train(players[3].Id).Status);

        // when all of them have left, the manager can choose another focus
        ChangeWorld(() =>
        {
            foreach (int i in new[] { 0, 1, 3 })
                World.Squads.DeletePlayer(World.Clubs.Edit(OwnClub), World.Cricketers[players[i].Id]);
        });
        Assert.True(Page.TrainableMatch.CanChangeTrainingFocus);
    }

    [Fact]
    public void Changes_in_form_do_not_push_training_sessions_out_of_the_squad_updates()
    {
        int playerId = GetPlayersToTrain()[0].Id;
        Train(playerId);

        var player = World.Cricketers[playerId];
        for (int i = 0; i < 500; i++)
            World.SquadLog.ApplyAndLog(player, () =>
                World.Cricketers.Edit(player).Form = player.Experience = i % 2 * 5000
            );
        World.Commit();

        Assert.Single(Game.Send(ApiHelper.GetSquadUpdateData()).Changes, change => change.IsTraining);
    }

    /// <summary>It isn't logged again each time the player trains at that level.</summary>
    [Fact]
    public void Level_is_logged_only_when_the_player_reaches_it()
    {
        var player = GetPlayersToTrain()[0];
        var report = Assert.Single(Train(player.Id).Reports);
        ChangeWorld(() =>
            World.SquadLog.NoteTraining(World.Cricketers[player.Id], FocusArea.Find(TrainingCodes.Batting)!, 1)
        );

        var session = Assert.Single(Game.Send(ApiHelper.GetTrainingProgress(player.Id, 1)).Sessions);
        var reachedLevel = Assert.Single(session.LevelLogs);
        Assert.Equal("Bat v seam", reachedLevel.SkillName);
        Assert.Equal(report.Player.PlayerSkills.BattingSeam, reachedLevel.SkillLevelName);
    }

    [Fact]
    public void Player_who_gains_most_from_a_training_is_listed_first()
    {
        var old = World.Cricketers[OwnClub.PlayerIds[0]];
        var young = World.Cricketers[OwnClub.PlayerIds[1]];
        var bowler = World.Cricketers[OwnClub.PlayerIds[2]];
        ChangeWorld(() =>
        {
            foreach (var (player, age, batting) in new[] { (old, 33, 9000), (young, 21, 8000), (bowler, 19, 2000) })
            {
                World.Cricketers.Edit(player).BattingSeam = player.BattingSpin = batting;
                player.BornAt = World.Now - age * (long)Core.Player.DaysAYear * WorldClock.Day;
            }
        });
        Assert.Equal(young.Id, GetPlayersToTrain()[0].Id);
    }

    /// <summary>
    /// Training these players helps the club less: a borrowed player returns to his own club, and a player at the
    /// academy misses the match.
    /// </summary>
    [Fact]
    public void Borrowed_players_and_academy_students_are_proposed_last_for_training()
    {
        var borrowedPlayer = World
            .Cricketers.Where(player => player.ClubId != OwnClub.Id && World.Loans.WhyNotLend(player, OwnClub) == "")
            .MaxBy(player => player.BattingSeam)!;
        int studentId = GetPlayersToTrain()[0].Id;
        ChangeWorld(() =>
        {
            World.Loans.Lend(borrowedPlayer, OwnClub, World.Now + WorldClock.Day);
            World.Cricketers.Edit(World.Cricketers[studentId]).StudiesUntil = World.Now + WorldClock.Day;
        });

        var lastIds = GetPlayersToTrain().TakeLast(2).Select(player => player.Id);
        Assert.Equal(new[] { borrowedPlayer.Id, studentId }.Order(), lastIds.Order());
    }

    [Fact]
    public void Squad_updates_end_at_the_players_current_levels()
    {
        var club = OwnClub;
        BecomeMember();
        ChangeWorld(() =>
        {
            // the next match changes the level of each player's experience and fitness
            foreach (var player in World.PlayersOf(club))
            {
                World.Cricketers.Edit(player).Experience = 2999;
                player.Fitness = 3100;
            }
        });

        int matchId = Player.StartMatch();
        Player.ReportResult(matchId, Player.PlayMatch(matchId));
        AssertLatestLevels("experience", player => player.Experience);

        TestServer.Advance(TimeSpan.FromMinutes(5 * 15));
        AssertLatestLevels("fitness", player => player.Fitness);

        ChangeWorld(() => World.FormRefreshes.Use(Manager));
        AssertLatestLevels("form", player => player.Form);

        void AssertLatestLevels(string skill, Func<Cricketer, int> pointsOf)
        {
            var changes = Game.Send(ApiHelper.GetSquadUpdateData())
                .Changes.FindAll(change => change.SkillOrTraining == skill);
            Assert.NotEmpty(changes);
            // the latest change of each player comes first
            foreach (var change in changes.DistinctBy(change => change.Player.Id))
                Assert.Equal(SkillPoints.LevelOf(pointsOf(World.Cricketers[change.Player.Id])), change.ToLevel);
        }
    }

    [Fact]
    public void Squad_page_shows_whether_the_players_form_has_been_refreshed()
    {
        BecomeMember();
        Assert.False(HasRefreshedForm());

        ChangeWorld(() => World.FormRefreshes.Use(Manager));
        Assert.True(HasRefreshedForm());

        bool HasRefreshedForm() => Game.Send(ApiHelper.GetSortedPlayerList(OwnClub.Id, "")).HasRefreshedForm;
    }

    [Fact]
    public void Squad_updates_are_dated_in_the_servers_time_zone()
    {
        TestServer.Clock.TimeZone = TimeZoneInfo.CreateCustomTimeZone("America", TimeSpan.FromHours(-8), "", "");
        Train(GetPlayersToTrain()[0].Id);

        // 17:00 in the server's time zone, but already the next day in London
        TestServer.Clock.ShiftSystemTime(TimeSpan.FromHours(13));
        Assert.Equal("Today", GetDateOfTraining());

        TestServer.Clock.ShiftSystemTime(TimeSpan.FromHours(8));
        Assert.Equal("Yesterday", GetDateOfTraining());

        string GetDateOfTraining() =>
            Game.Send(ApiHelper.GetSquadUpdateData()).Changes.Single(change => change.IsTraining).DateText;
    }

    [Fact]
    public void Recently_trained_player_learns_less_and_is_listed_after_others()
    {
        const int NextMatch = 0;
        var player = GetPlayersToTrain()[0];
        int usualGain = player.TrainingEffect.BattingSeam.Increase;
        Train(player.Id);
        Assert.InRange(GetEffect(NextMatch).BattingSeam.Increase, usualGain / 8, usualGain / 4);
        int fifthMatchId = World
            .MatchesOf(Manager.ClubId)
            .Where(match => match.Status == MatchStatus.Future)
            .OrderBy(match => match.StartsAt)
            .ElementAt(4)
            .Id;
        Assert.InRange(GetEffect(fifthMatchId).BattingSeam.Increase, usualGain / 3, usualGain);

        TestServer.Advance(TimeSpan.FromMinutes(15));
        Assert.NotEqual(player.Id, GetPlayersToTrain()[0].Id);

        TestServer.Advance(TimeSpan.FromSeconds(GetEffect(NextMatch).SecondsUntilRested));
        Assert.InRange(GetEffect(NextMatch).BattingSeam.Increase, usualGain * 3 / 4, usualGain);

        TrainingEffect GetEffect(int matchId) =>
            Game.Send(ApiHelper.GetPlayersToSchedule(TrainingCodes.Batting, matchId))
                .Players.Single(one => one.Id == player.Id)
                .TrainingEffect;
    }

    [Fact]
    public void Bowling_is_proposed_for_training_while_batsmen_rest()
    {
        BecomeMember();
        LetRest(player => Ratings.Bowling(player) <= Ratings.Batting(player));
        Assert.Contains(GetProposedTraining(), new[] { TrainingType.BowlingSeam, TrainingType.BowlingSpin });

        LetRest(player => Ratings.Bowling(player) > Ratings.Batting(player));
        Assert.Equal(TrainingType.Batting, GetProposedTraining());

        void LetRest(Func<Cricketer, bool> condition) =>
            ChangeWorld(() =>
            {
                foreach (var player in World.PlayersOf(OwnClub))
                    World.Cricketers.Edit(player).RestedAt = condition(player) ? World.Now + 7 * WorldClock.Day : 0;
            });

        string GetProposedTraining() => Page.TrainableMatch.CurrentTrainingType.Name;
    }

    [Fact]
    public void Bowling_training_lists_recently_trained_bowlers_before_batsmen()
    {
        foreach (var bowler in GetPlayersToTrain(TrainingCodes.BowlingSeam).Take(3))
            Train(bowler.Id, TrainingCodes.BowlingSeam);
        TestServer.Advance(TimeSpan.FromMinutes(15));

        var isBatsman = GetPlayersToTrain(TrainingCodes.BowlingSeam)
            .ConvertAll(player => player.BowlingStars < player.BattingStars / 2);

        int bowlers = isBatsman.Count(value => !value);
        Assert.InRange(bowlers, 3, isBatsman.Count - 1);
        Assert.Equal(isBatsman.Order(), isBatsman);
    }

    [Fact]
    public void Members_can_schedule_training_for_later_matches()
    {
        BecomeMember();
        int laterMatchId = Page.MatchOptions[1].Id;
        int playerId = GetPlayersToTrain(TrainingCodes.BattingSeam)[0].Id;
        int battingBefore = World.Cricketers[playerId].BattingSeam;
        // training takes place just before a match, so it can only be scheduled
        Assert.Equal("ERROR", TrainForLaterMatch().Status);

        var request = ApiHelper.ScheduleTraining(
            TrainingCodes.BattingSeam,
            new() { [playerId] = TrainingCodes.BattingSeam },
            laterMatchId
        );
        // the same player again, with his ID written in another way
        var requestWithDuplicate = new ApiRequest<ApiResponse>(request.Path)
        {
            Form = [.. request.Form!, ($"player_training_type_data[0{playerId}]", TrainingCodes.BattingSeam)],
        };
        Assert.Equal("SUCCESS", Game.Send(requestWithDuplicate).Status);
        Assert.Single(World.Trainings.TrainingFor(Manager.ClubId, laterMatchId)!.Scheduled);
        Assert.Equal(battingBefore, World.Cricketers[playerId].BattingSeam);

        while (Page.TrainableMatch.MatchId != laterMatchId)
            TestServer.Advance(TimeSpan.FromMinutes(1));
        Assert.Equal("They train before the match, in", Page.TrainableMatch.TimerCaption);

        while (World.Matches[laterMatchId].Status == MatchStatus.Future)
            TestServer.Advance(TimeSpan.FromMinutes(1));
        Assert.True(World.Cricketers[playerId].BattingSeam > battingBefore + 100);
        Assert.StartsWith("This match has begun.", TrainForLaterMatch().GetErrorMessage());

        TrainingReportResponse TrainForLaterMatch() =>
            Game.Send(
                ApiHelper.TrainForMatch(
                    laterMatchId,
                    TrainingCodes.BattingSeam,
                    new() { [playerId] = TrainingCodes.BattingSeam }
                )
            );
    }

    /// <summary>The manager may have left a page open when the membership ended.</summary>
    [Fact]
    public void Training_for_later_matches_is_closed_when_the_membership_ends()
    {
        BecomeMember();
        int laterMatchId = Page.MatchOptions[1].Id;
        Assert.True(Game.Send(ApiHelper.GetMatchTraining(laterMatchId)).TrainableMatch.IsLaterMatch);

        ChangeWorld(() => World.Managers.Edit(Manager).MemberUntil = 0);
        Assert.False(Game.Send(ApiHelper.GetMatchTraining(laterMatchId)).TrainableMatch.IsLaterMatch);
    }

    [Fact]
    public void Scheduled_player_who_leaves_the_club_does_not_block_others()
    {
        BecomeMember();
        int laterMatchId = Page.MatchOptions[1].Id;
        var playerIds = GetPlayersToTrain(TrainingCodes.BattingSeam).Take(3).Select(player => player.Id).ToList();
        Game.Send(
            ApiHelper.ScheduleTraining(
                TrainingCodes.BattingSeam,
                playerIds.ToDictionary(id => id, _ => TrainingCodes.BattingSeam),
                laterMatchId
            )
        );

        var newClub = World.Clubs.First(club => club != OwnClub);
        ChangeWorld(() => World.Squads.Transfer(World.Cricketers[playerIds[0]], OwnClub, newClub));

        var match = Game.Send(ApiHelper.GetMatchTraining(laterMatchId)).TrainableMatch;
        Assert.Equal(playerIds[1..], match.ScheduledTrainings.Select(scheduled => scheduled.Player.Id));
    }

    MatchPreparation GetPreparation() => World.Preparations.CreateBar(Manager);

    /// <summary>Training, a line-up and two five-over matches are full preparation for a match.</summary>
    void PrepareFully(int fiveOverMatches = 2)
    {
        Train(GetPlayersToTrain()[0].Id);
        ChangeWorld(() =>
        {
            World.Preparations.OnDefaultLineupSaved(Manager);
            for (int i = 0; i < fiveOverMatches; i++)
                World.Actions.Record(Manager, Actions.FiveOverMatch);
        });
        Assert.Equal(1, GetPreparation().Progress);
    }

    [Fact]
    public void Fully_prepared_match_gives_a_boost_and_pays_once()
    {
        const int Reward = 1;
        var match = World.Preparations.NextMatchOf(Manager)!;
        int glintcoinsBefore = Manager.Glintcoins;

        PrepareFully();
        Assert.Equal(4, World.Preparations.BoostOf(OwnClub, match));
        Assert.Equal(glintcoinsBefore + Reward, Manager.Glintcoins);

        // from this level on, preparing for a match takes a gym session instead of five-over matches
        ChangeWorld(() => World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(6));
        Assert.True(GetPreparation().Progress < 1);
        Assert.True(GetPreparation().IsRewardPaid);
        ChangeWorld(() => World.Actions.Record(Manager, Actions.GymSession));
        Assert.Equal(1, GetPreparation().Progress);
        Assert.Equal(glintcoinsBefore + Reward, Manager.Glintcoins);
    }

    [Fact]
    public void Preparation_starts_again_when_the_match_begins()
    {
        var match = World.Preparations.NextMatchOf(Manager)!;
        PrepareFully(fiveOverMatches: 5);

        while (match.Status == MatchStatus.Future)
            TestServer.Advance(TimeSpan.FromMinutes(1));
        Assert.Equal(0, GetPreparation().Progress);
        Assert.False(GetPreparation().IsRewardPaid);
        Assert.Equal(match.Id, World.Preparations.CreateBarAfterFiveOvers(Manager).MatchId);

        // five-over matches count in pairs. This one completes a pair with the fifth match above, which was left over
        ChangeWorld(() => World.Actions.Record(Manager, Actions.FiveOverMatch));
        Assert.Equal(.33f, GetPreparation().Progress);

        while (match.Status == MatchStatus.Live)
            TestServer.Advance(TimeSpan.FromMinutes(1));
        var summary = Game.Send(ApiHelper.GetMatchSummary(match.Id));
        Assert.Contains("fully prepared", summary.MatchPreparationDescription);
    }

    [Fact]
    public void Match_preparation_links_to_the_world_tour_after_the_daily_ladder_rewards()
    {
        ChangeWorld(() => World.Managers.Edit(Manager).FiveOvers.Wins = 50);
        Assert.Equal(PageNames.FiveOverLadder, GetPageForFiveOvers());

        ChangeWorld(() => World.Actions.Record(Manager, Actions.LadderWin, times: World.Ladder.GoalOf(Manager).Left));
        Assert.Equal(PageNames.WorldTour, GetPageForFiveOvers());

        string GetPageForFiveOvers() => GetPreparation().Tasks[2].PageName;
    }
}
