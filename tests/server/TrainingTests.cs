namespace Vantrel.Server.Tests;

/// <summary>
/// Tests training. Before each league match, managers can train three players with the same focus, such as batting.
/// </summary>
public sealed class TrainingTests : ManagerTests
{
    /// <summary>A day in the world, in real time. New clubs play two league matches a day.</summary>
    static readonly TimeSpan day = TimeSpan.FromMinutes(15);

    /// <summary>Stands for the club's next match in requests.</summary>
    const int NextMatch = 0;

    /// <summary>The name of a skill: batting against seam bowlers, who bowl fast.</summary>
    const string BattingAgainstSeam = "Bat v seam";

    TeamTrainingPage GetPage() => Game.Send(ApiHelper.GetTrainingPage());

    /// <summary>The players who can train for the next match, the one who gains most first.</summary>
    List<Player> GetPlayersToTrain(int focus = TrainingCodes.Batting) =>
        Game.Send(ApiHelper.GetPlayersToTrain(NextMatch, focus)).Players;

    static ApiRequest<TrainingReportResponse> CreateTraining(
        int playerId,
        int focus = TrainingCodes.Batting,
        int matchId = NextMatch
    ) => ApiHelper.TrainForMatch(matchId, focus, new() { [playerId] = focus });

    TrainingReportResponse Train(int playerId, int focus = TrainingCodes.Batting) =>
        Game.ExpectSuccess(CreateTraining(playerId, focus));

    /// <summary>Makes the manager a member, who can also plan the training for later matches.</summary>
    void BecomeMember() =>
        ChangeWorld(() =>
        {
            World.Managers.Edit(Manager).MemberUntil = World.Clock.Unix + 100 * WorldClock.Day;
            Manager.Training.HasBegun = true;
        });

    static ApiRequest<TrainingReportResponse> CreateFirstTraining(Player player) =>
        ApiHelper.SubmitFirstTraining(new() { [player.Id] = TrainingCodes.Batting });

    /// <summary>New managers learn how training works with a single player.</summary>
    [Fact]
    public void First_training_is_limited_to_the_batting_of_one_player()
    {
        var page = GetPage();

        Assert.True(page.IsFirstTraining);
        Assert.Equal(1, page.TrainableMatch.CurrentTrainingType.MaxPlayersAllowed);
        Assert.Equal("Batting", Assert.Single(page.TrainingTypes, type => type.IsAllowed).Name);
    }

    [Fact]
    public void First_training_takes_place_once()
    {
        var players = Game.Send(ApiHelper.GetPlayersForFirstTraining()).Players;

        Game.ExpectSuccess(CreateFirstTraining(players[0]));
        Game.ExpectRefusal(CreateFirstTraining(players[1]));

        var page = GetPage();
        Assert.False(page.IsFirstTraining);
        Assert.Equal(players[0].Id, Assert.Single(page.TrainableMatch.CompletedTrainings).Player.Id);
    }

    [Fact]
    public void First_training_improves_the_player_as_announced()
    {
        var player = Game.Send(ApiHelper.GetPlayersForFirstTraining()).Players[0];

        var response = Game.ExpectSuccess(CreateFirstTraining(player));

        Assert.True(response.Reports[0].SkillIndexIncrease > 0);
        Assert.Equal(player.TrainingEffect.BattingSeam.PointsAfter, World.Cricketers[player.Id].BattingSeam);
    }

    /// <summary>Training is one of the tasks with which managers prepare the club for its next match.</summary>
    [Fact]
    public void First_training_counts_as_preparation_for_the_next_match()
    {
        var player = Game.Send(ApiHelper.GetPlayersForFirstTraining()).Players[0];
        var response = Game.ExpectSuccess(CreateFirstTraining(player));
        Assert.True(response.Preparation!.IsTrainingDone);
    }

    /// <summary>
    /// Training in batting improves a player against seam bowlers, who bowl fast, and against spin bowlers.
    /// </summary>
    [Fact]
    public void Training_improves_a_player_as_announced()
    {
        var player = GetPlayersToTrain()[0];
        var announced = player.TrainingEffect.BattingSeam;
        Assert.True(announced.Increase > 0);

        var report = Assert.Single(Train(player.Id).Reports);

        var gain = report.SkillGains.Single(gain => gain.SkillName == BattingAgainstSeam);
        Assert.Equal(announced.Increase, gain.Increase);
        Assert.Equal(announced.PointsAfter, gain.PointsAfter);
        Assert.Equal(announced.PointsAfter, World.Cricketers[player.Id].BattingSeam);
    }

    [Fact]
    public void Three_different_players_can_train_for_each_match()
    {
        int[] playerIds = [.. GetPlayersToTrain().Select(player => player.Id)];

        Train(playerIds[0]);
        Game.ExpectRefusal(
            CreateTraining(playerIds[0]),
            "He has already trained for this match. Choose somebody else!"
        );
        Train(playerIds[1]);
        Train(playerIds[2]);
        Game.ExpectRefusal(CreateTraining(playerIds[3]), "All training places for this match are taken.");

        var trainedIds = GetPage().TrainableMatch.CompletedTrainings.Select(training => training.Player.Id);
        Assert.Equal(playerIds[..3].Order(), trainedIds.Order());
    }

    /// <summary>
    /// The focus is what the players practise, such as batting in general, or batting against fast bowlers.
    /// </summary>
    [Fact]
    public void Everybody_who_trains_for_a_match_has_the_same_focus()
    {
        var players = GetPlayersToTrain();

        Train(players[0].Id, TrainingCodes.Batting);

        Game.ExpectRefusal(CreateTraining(players[1].Id, TrainingCodes.BattingSeam), Refusals.FocusIsSet);
        Assert.False(GetPage().TrainableMatch.CanChangeTrainingFocus);
    }

    /// <summary>
    /// Batsmen can't train bowling. Once somebody has trained for a match, all others have the same focus.
    /// </summary>
    [Fact]
    public void Another_focus_is_recommended_for_batsmen_only_until_somebody_has_trained()
    {
        Assert.Contains(ExplainWhoCannotTrainBowling(), reason => reason.Contains("choose Batting"));

        Train(GetPlayersToTrain()[0].Id, TrainingCodes.Batting);

        Assert.NotEmpty(ExplainWhoCannotTrainBowling());
        Assert.DoesNotContain(ExplainWhoCannotTrainBowling(), reason => reason.Contains("choose"));
    }

    /// <summary>Returns the reason for each player who can't train bowling.</summary>
    List<string> ExplainWhoCannotTrainBowling() =>
        Game.Send(ApiHelper.GetPlayersToTrain(NextMatch, TrainingCodes.BowlingSpin))
            .IneligiblePlayers.ConvertAll(player => player.TrainingIneligibleReason);

    [Fact]
    public void Players_of_other_clubs_cannot_be_trained()
    {
        int strangerId = World.Clubs.First(club => club != OwnClub).PlayerIds[0];
        Game.ExpectRefusal(CreateTraining(strangerId), "He doesn't play for you any more.");
    }

    /// <summary>Three players can train for each match.</summary>
    [Fact]
    public void Trained_player_who_is_fired_makes_room_for_another()
    {
        const int MaxPlayers = 3;
        var players = GetPlayersToTrain();
        foreach (var player in players.Take(MaxPlayers))
            Train(player.Id);
        int nextPlayerId = players[MaxPlayers].Id;
        Game.ExpectRefusal(CreateTraining(nextPlayerId), Refusals.TrainingIsFull);

        ChangeWorld(() => World.Squads.Release(OwnClub, World.Cricketers[players[0].Id]));

        Game.ExpectSuccess(CreateTraining(nextPlayerId));
    }

    /// <summary>All players who train for a match have the same focus, such as batting.</summary>
    [Fact]
    public void Focus_can_be_changed_again_when_all_trained_players_have_left()
    {
        var trainedPlayers = GetPlayersToTrain().Take(3).ToList();
        foreach (var player in trainedPlayers)
            Train(player.Id);
        Assert.False(GetPage().TrainableMatch.CanChangeTrainingFocus);

        ChangeWorld(() =>
        {
            foreach (var player in trainedPlayers)
                World.Squads.DeletePlayer(World.Clubs.Edit(OwnClub), World.Cricketers[player.Id]);
        });

        Assert.True(GetPage().TrainableMatch.CanChangeTrainingFocus);
    }

    /// <summary>The squad updates are a list of the latest changes in the players' skills.</summary>
    [Fact]
    public void Training_session_stays_in_the_squad_updates_despite_many_later_changes()
    {
        var player = World.Cricketers[GetPlayersToTrain()[0].Id];
        Train(player.Id);

        ChangeWorld(() =>
        {
            for (int i = 0; i < 250; i++)
            {
                ChangeFormAndExperience(player, 5000);
                ChangeFormAndExperience(player, 0);
            }
        });

        Assert.Single(Game.Send(ApiHelper.GetSquadUpdateData()).Changes, change => change.IsTraining);
    }

    void ChangeFormAndExperience(Cricketer player, int points) => World.SquadLog.ApplyAndLog(player, () =>
        {
            World.Cricketers.Edit(player).Form = points;
            player.Experience = points;
        });

    /// <summary>The player reaches a level in his first session, and the second makes no visible difference.</summary>
    [Fact]
    public void Training_history_lists_only_sessions_that_reach_another_level()
    {
        var player = GetPlayersToTrain()[0];
        var firstReport = Assert.Single(Train(player.Id).Reports);

        TrainBattingAgain(player, increase: 1);

        var session = Assert.Single(GetBattingHistory(player));
        var reachedLevel = Assert.Single(session.LevelLogs);
        Assert.Equal(BattingAgainstSeam, reachedLevel.SkillName);
        Assert.Equal(firstReport.Player.PlayerSkills.BattingSeam, reachedLevel.SkillLevelName);
    }

    void TrainBattingAgain(Player player, int increase) =>
        ChangeWorld(() =>
            World.SquadLog.NoteTraining(World.Cricketers[player.Id], FocusArea.Find(TrainingCodes.Batting)!, increase)
        );

    List<TrainingSession> GetBattingHistory(Player player)
    {
        const int Batting = 1;
        return Game.Send(ApiHelper.GetTrainingProgress(player.Id, Batting)).Sessions;
    }

    void SetAgeAndBatting(Cricketer player, int age, int batting) =>
        ChangeWorld(() =>
        {
            World.Cricketers.Edit(player).BornAt = World.Now - age * (long)Core.Player.DaysAYear * WorldClock.Day;
            player.BattingSeam = batting;
            player.BattingSpin = batting;
        });

    /// <summary>Young players learn fastest, but training a good batsman helps the team more.</summary>
    [Fact]
    public void Player_whose_training_helps_the_team_most_is_listed_first()
    {
        var veteran = World.Cricketers[OwnClub.PlayerIds[0]];
        var talent = World.Cricketers[OwnClub.PlayerIds[1]];
        var youngBowler = World.Cricketers[OwnClub.PlayerIds[2]];
        SetAgeAndBatting(veteran, age: 33, batting: 9000);
        SetAgeAndBatting(talent, age: 21, batting: 8000);
        SetAgeAndBatting(youngBowler, age: 19, batting: 2000);

        var players = GetPlayersToTrain(TrainingCodes.Batting);

        Assert.Equal(talent.Id, players[0].Id);
    }

    /// <summary>Training him helps the club less, because he will return to his own club.</summary>
    [Fact]
    public void Borrowed_player_is_proposed_last_for_training()
    {
        var bestBatsman = World
            .Cricketers.Where(player => player.ClubId != OwnClub.Id && World.Loans.WhyNotLend(player, OwnClub) == "")
            .MaxBy(player => player.BattingSeam)!;

        ChangeWorld(() => World.Loans.Lend(bestBatsman, OwnClub, until: World.Now + WorldClock.Day));

        Assert.Equal(bestBatsman.Id, GetPlayersToTrain()[^1].Id);
    }

    /// <summary>A player at the academy misses the next match, so the team gains less from his training.</summary>
    [Fact]
    public void Player_at_the_academy_is_proposed_last_for_training()
    {
        var student = World.Cricketers[GetPlayersToTrain()[0].Id];

        ChangeWorld(() => World.Cricketers.Edit(student).StudiesUntil = World.Now + WorldClock.Day);

        Assert.Equal(student.Id, GetPlayersToTrain()[^1].Id);
    }

    /// <summary>Asserts that the latest squad update about each player's skill shows his current level.</summary>
    void AssertLatestUpdatesShowCurrentLevels(string skill, Func<Cricketer, int> pointsOf)
    {
        var changes = Game.Send(ApiHelper.GetSquadUpdateData())
            .Changes.FindAll(change => change.SkillOrTraining == skill);
        Assert.NotEmpty(changes);

        // the latest change of each player comes first
        var latestChanges = changes.DistinctBy(change => change.Player.Id);
        Assert.All(latestChanges, change =>
            Assert.Equal(SkillPoints.LevelOf(pointsOf(World.Cricketers[change.Player.Id])), change.ToLevel)
        );
    }

    /// <summary>Each level takes 1000 points, and a match adds some experience.</summary>
    [Fact]
    public void Squad_updates_show_the_experience_gained_in_a_match()
    {
        const int AlmostNextLevel = 2999;
        ChangeWorld(() =>
        {
            foreach (var player in World.PlayersOf(OwnClub))
                World.Cricketers.Edit(player).Experience = AlmostNextLevel;
        });

        int matchId = FiveOverGame.StartMatch();
        FiveOverGame.ReportResult(matchId, FiveOverGame.PlayMatch(matchId));

        AssertLatestUpdatesShowCurrentLevels("experience", player => player.Experience);
    }

    /// <summary>Each level takes 1000 points, and league matches cost fitness.</summary>
    [Fact]
    public void Squad_updates_show_the_fitness_lost_in_matches()
    {
        const int AlmostPreviousLevel = 3100;
        ChangeWorld(() =>
        {
            foreach (var player in World.PlayersOf(OwnClub))
                World.Cricketers.Edit(player).Fitness = AlmostPreviousLevel;
        });

        // new clubs play two league matches a day
        TestServer.Advance(5 * day);

        AssertLatestUpdatesShowCurrentLevels("fitness", player => player.Fitness);
    }

    /// <summary>
    /// The squad updates are a list of changes in the players' levels. Members can refresh their players' form once a
    /// day, which raises its level.
    /// </summary>
    [Fact]
    public void Squad_updates_show_refreshed_form()
    {
        const int PoorForm = -3000;
        BecomeMember();
        ChangeWorld(() =>
        {
            foreach (var player in World.PlayersOf(OwnClub))
                World.Cricketers.Edit(player).Form = PoorForm;
        });

        ChangeWorld(() => World.FormRefreshes.RefreshForm(Manager));

        AssertLatestUpdatesShowCurrentLevels("form", player => player.Form);
    }

    /// <summary>Members can refresh their players' form once a day.</summary>
    [Fact]
    public void Squad_page_shows_whether_the_players_form_has_been_refreshed()
    {
        BecomeMember();
        Assert.False(HasRefreshedForm());

        ChangeWorld(() => World.FormRefreshes.RefreshForm(Manager));

        Assert.True(HasRefreshedForm());

        bool HasRefreshedForm() => Game.Send(ApiHelper.GetSortedPlayerList(OwnClub.Id, skill: "")).HasRefreshedForm;
    }

    /// <summary>In America, it is eight hours earlier than in London. The test begins at noon in London.</summary>
    [Fact]
    public void Squad_updates_are_dated_in_the_servers_time_zone()
    {
        TestServer.Clock.TimeZone = TimeZoneInfo.CreateCustomTimeZone("America", TimeSpan.FromHours(-8), "", "");
        Train(GetPlayersToTrain()[0].Id);

        // 1:00 on the next day in London, but still 17:00 in America
        TestServer.Clock.ShiftSystemTime(TimeSpan.FromHours(13));
        Assert.Equal("Today", GetDateOfTraining());

        // 1:00 on the next day in America
        TestServer.Clock.ShiftSystemTime(TimeSpan.FromHours(8));
        Assert.Equal("Yesterday", GetDateOfTraining());
    }

    string GetDateOfTraining() =>
        Game.Send(ApiHelper.GetSquadUpdateData()).Changes.Single(change => change.IsTraining).DateText;

    /// <summary>How much the player would learn if he trained for this match.</summary>
    TrainingEffect GetEffect(int playerId, int matchId = NextMatch) =>
        Game.Send(ApiHelper.GetPlayersToSchedule(TrainingCodes.Batting, matchId))
            .Players.Single(player => player.Id == playerId)
            .TrainingEffect;

    /// <summary>A player who trains again at once learns only a fifth as much.</summary>
    [Fact]
    public void Trained_player_learns_less_until_he_has_rested()
    {
        int playerId = GetPlayersToTrain()[0].Id;
        int usualGain = GetEffect(playerId).BattingSeam.Increase;

        Train(playerId);
        var effectOfNextTraining = GetEffect(playerId);
        Assert.InRange(effectOfNextTraining.BattingSeam.Increase, usualGain / 8, usualGain / 4);

        TestServer.Advance(TimeSpan.FromSeconds(effectOfNextTraining.SecondsUntilRested));
        // a little less than before, because the better a player is, the more slowly he learns
        Assert.InRange(GetEffect(playerId).BattingSeam.Increase, usualGain * 3 / 4, usualGain);
    }

    /// <summary>By the fifth match, a player has had about half of the rest that he needs after training.</summary>
    [Fact]
    public void Player_who_has_just_trained_learns_more_if_he_rests_until_a_later_match()
    {
        int playerId = GetPlayersToTrain()[0].Id;
        int gainWhenRested = GetEffect(playerId).BattingSeam.Increase;
        int fifthMatchId = World.MatchesAheadOf(OwnClub.Id).ElementAt(4).Id;

        Train(playerId);

        int gainForNextMatch = GetEffect(playerId).BattingSeam.Increase;
        int gainForFifthMatch = GetEffect(playerId, fifthMatchId).BattingSeam.Increase;
        Assert.InRange(gainForFifthMatch, 2 * gainForNextMatch, gainWhenRested - 1);
    }

    /// <summary>He needs a rest, so others learn more.</summary>
    [Fact]
    public void Player_who_trained_for_the_last_match_is_no_longer_proposed_first()
    {
        int firstPlayerId = GetPlayersToTrain()[0].Id;
        Train(firstPlayerId);

        TestServer.Advance(day);

        var players = GetPlayersToTrain();
        Assert.Contains(players, player => player.Id == firstPlayerId);
        Assert.NotEqual(firstPlayerId, players[0].Id);
    }

    static bool IsBowler(Cricketer player) => Ratings.Bowling(player) > Ratings.Batting(player);

    /// <summary>Makes these players need a week's rest, and all others none.</summary>
    void TireOnly(Func<Cricketer, bool> isTired) =>
        ChangeWorld(() =>
        {
            foreach (var player in World.PlayersOf(OwnClub))
                World.Cricketers.Edit(player).RestedAt = isTired(player) ? World.Now + 7 * WorldClock.Day : 0;
        });

    string GetProposedTraining() => GetPage().TrainableMatch.CurrentTrainingType.Name;

    /// <summary>Players who have just trained learn little until they have rested.</summary>
    [Fact]
    public void Bowling_is_proposed_for_training_while_batsmen_rest()
    {
        BecomeMember();

        TireOnly(player => !IsBowler(player));

        Assert.Contains(GetProposedTraining(), new[] { TrainingType.BowlingSeam, TrainingType.BowlingSpin });
    }

    /// <summary>Players who have just trained learn little until they have rested.</summary>
    [Fact]
    public void Batting_is_proposed_for_training_while_bowlers_rest()
    {
        BecomeMember();

        TireOnly(IsBowler);

        Assert.Equal(TrainingType.Batting, GetProposedTraining());
    }

    static bool IsBatsman(Player player) => player.BowlingStars < player.BattingStars / 2;

    /// <summary>Even a tired bowler learns more about bowling than a batsman.</summary>
    [Fact]
    public void Bowling_training_lists_recently_trained_bowlers_before_batsmen()
    {
        foreach (var bowler in GetPlayersToTrain(TrainingCodes.BowlingSeam).Take(3))
            Train(bowler.Id, TrainingCodes.BowlingSeam);
        TestServer.Advance(day);

        var players = GetPlayersToTrain(TrainingCodes.BowlingSeam);

        int firstBatsman = players.FindIndex(IsBatsman);
        Assert.True(firstBatsman >= 3, "The three trained bowlers come first");
        Assert.All(players.Skip(firstBatsman), player => Assert.True(IsBatsman(player)));
    }

    /// <summary>The ID of the match after the next one.</summary>
    int GetLaterMatchId() => GetPage().MatchOptions[1].Id;

    static ApiRequest<ApiResponse> CreateSchedule(int matchId, params IEnumerable<int> playerIds) =>
        ApiHelper.ScheduleTraining(
            TrainingCodes.BattingSeam,
            playerIds.ToDictionary(id => id, _ => TrainingCodes.BattingSeam),
            matchId
        );

    /// <summary>Members can plan the training for later matches.</summary>
    [Fact]
    public void Player_scheduled_for_a_later_match_trains_just_before_it()
    {
        const int TenthOfALevel = 100;
        BecomeMember();
        var match = World.Matches[GetLaterMatchId()];
        var player = World.Cricketers[GetPlayersToTrain(TrainingCodes.BattingSeam)[0].Id];
        int battingBefore = player.BattingSeam;
        Game.ExpectSuccess(CreateSchedule(match.Id, player.Id));

        WaitUntilNext(match);
        Assert.Equal("They train before the match, in", GetPage().TrainableMatch.TimerCaption);
        Assert.Equal(battingBefore, player.BattingSeam);

        WaitWhile(match, MatchStatus.Future);
        Assert.True(player.BattingSeam > battingBefore + TenthOfALevel);
    }

    /// <summary>Waits until a match is the next one of the manager's club.</summary>
    void WaitUntilNext(ClubMatch match)
    {
        while (GetPage().TrainableMatch.MatchId != match.Id)
            TestServer.Advance(TimeSpan.FromMinutes(1));
    }

    /// <summary>
    /// For later matches, members can only schedule training, which then takes place just before the match.
    /// </summary>
    [Fact]
    public void Players_cannot_train_at_once_for_a_later_match()
    {
        BecomeMember();
        int playerId = GetPlayersToTrain()[0].Id;

        var trainingAtOnce = CreateTraining(playerId, matchId: GetLaterMatchId());

        Game.ExpectRefusal(trainingAtOnce, "Your training session has not yet started.");
    }

    [Fact]
    public void Players_cannot_train_for_a_match_that_has_begun()
    {
        BecomeMember();
        int playerId = GetPlayersToTrain()[0].Id;
        var match = World.Preparations.NextMatchOf(Manager)!;

        ChangeWorld(() => World.Matches.Edit(match).Status = MatchStatus.Live);

        Game.ExpectRefusal(
            CreateTraining(playerId, matchId: match.Id),
            "This match has begun. Train for the next one!"
        );
    }

    /// <summary>A manipulated request could contain the same ID in another spelling.</summary>
    [Fact]
    public void Player_whose_ID_is_sent_twice_is_scheduled_once()
    {
        BecomeMember();
        int matchId = GetLaterMatchId();
        int playerId = GetPlayersToTrain(TrainingCodes.BattingSeam)[0].Id;

        Game.ExpectSuccess(AddPlayer(CreateSchedule(matchId, playerId), id: $"0{playerId}"));

        Assert.Single(World.Trainings.TrainingFor(Manager.ClubId, matchId)!.Scheduled);
    }

    /// <summary>Adds a player to the form of a request that schedules training.</summary>
    static ApiRequest<ApiResponse> AddPlayer(ApiRequest<ApiResponse> schedule, string id) =>
        new(schedule.Path)
        {
            Form = [.. schedule.Form!, ($"player_training_type_data[{id}]", TrainingCodes.BattingSeam)],
        };

    /// <summary>The manager may have left a page open when the membership ended.</summary>
    [Fact]
    public void Training_for_later_matches_is_closed_when_the_membership_ends()
    {
        BecomeMember();
        int laterMatchId = GetLaterMatchId();
        Assert.True(IsOpenForLaterMatch());

        ChangeWorld(() => World.Managers.Edit(Manager).MemberUntil = 0);

        Assert.False(IsOpenForLaterMatch());

        // others see the training for the next match instead
        bool IsOpenForLaterMatch() => Game.Send(ApiHelper.GetMatchTraining(laterMatchId)).TrainableMatch.IsLaterMatch;
    }

    /// <summary>Members can plan the training for later matches.</summary>
    [Fact]
    public void Scheduled_player_who_is_sold_disappears_from_the_schedule()
    {
        BecomeMember();
        int matchId = GetLaterMatchId();
        var playerIds = GetPlayersToTrain(TrainingCodes.BattingSeam).Take(3).Select(player => player.Id).ToList();
        Game.ExpectSuccess(CreateSchedule(matchId, playerIds));

        SellPlayer(playerIds[0]);

        var match = Game.Send(ApiHelper.GetMatchTraining(matchId)).TrainableMatch;
        Assert.Equal(playerIds[1..], match.ScheduledTrainings.Select(scheduled => scheduled.Player.Id));
    }

    void SellPlayer(int id)
    {
        var newClub = World.Clubs.First(club => club != OwnClub);
        ChangeWorld(() => World.Squads.Transfer(World.Cricketers[id], OwnClub, newClub));
    }

    MatchPreparation GetPreparation() => World.Preparations.CreateBar(Manager);

    /// <summary>
    /// Completes the three tasks with which new managers prepare the club for a match: they train a player, set the
    /// line-up, and play two five-over matches.
    /// </summary>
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

    /// <summary>Managers prepare the club for a match with some tasks, such as training a player.</summary>
    [Fact]
    public void Full_preparation_strengthens_the_team_by_four_percent_and_earns_a_Glintcoin()
    {
        var match = World.Preparations.NextMatchOf(Manager)!;
        int glintcoinsBefore = Manager.Glintcoins;

        PrepareFully();

        int boostPercent = World.Preparations.BoostOf(OwnClub, match);
        Assert.Equal(4, boostPercent);
        Assert.Equal(glintcoinsBefore + 1, Manager.Glintcoins);
    }

    /// <summary>
    /// From manager level 6, a gym session is one of the three tasks, in place of the five-over matches.
    /// </summary>
    [Fact]
    public void Preparation_that_needs_another_task_after_a_level_up_is_not_paid_again()
    {
        PrepareFully();
        int glintcoinsAfterReward = Manager.Glintcoins;

        ChangeWorld(() => World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(6));
        Assert.True(GetPreparation().Progress < 1);
        Assert.True(GetPreparation().IsRewardPaid);

        ChangeWorld(() => World.Actions.Record(Manager, Actions.GymSession));
        Assert.Equal(1, GetPreparation().Progress);
        Assert.Equal(glintcoinsAfterReward, Manager.Glintcoins);
    }

    /// <summary>From then on, the manager prepares for the next match.</summary>
    [Fact]
    public void Preparation_starts_again_when_the_match_begins()
    {
        var match = World.Preparations.NextMatchOf(Manager)!;
        PrepareFully();

        WaitWhile(match, MatchStatus.Future);
        Assert.Equal(0, GetPreparation().Progress);
        Assert.False(GetPreparation().IsRewardPaid);
    }

    /// <summary>
    /// After a five-over match, the game shows the preparation bar. While the club plays a league match, the bar is
    /// empty, and still belongs to that match.
    /// </summary>
    [Fact]
    public void Preparation_shown_after_five_overs_is_that_of_the_league_match_in_progress()
    {
        var match = World.Preparations.NextMatchOf(Manager)!;

        WaitWhile(match, MatchStatus.Future);

        Assert.Equal(match.Id, World.Preparations.CreateBarAfterFiveOvers(Manager).MatchId);
    }

    [Fact]
    public void Match_summary_tells_that_the_club_was_fully_prepared()
    {
        var match = World.Preparations.NextMatchOf(Manager)!;
        PrepareFully();

        WaitWhile(match, MatchStatus.Future);
        WaitWhile(match, MatchStatus.Live);

        var summary = Game.Send(ApiHelper.GetMatchSummary(match.Id));
        Assert.Contains("fully prepared", summary.MatchPreparationDescription);
    }

    /// <summary>
    /// One of the three tasks of preparation is to play two five-over matches. If the manager has played three, the
    /// third isn't lost: together with one more match, it completes this task for the next league match.
    /// </summary>
    [Fact]
    public void Odd_five_over_match_counts_as_preparation_for_the_next_league_match()
    {
        const float OneOfThreeTasks = .33f;
        var match = World.Preparations.NextMatchOf(Manager)!;
        PrepareFully(fiveOverMatches: 3);
        WaitWhile(match, MatchStatus.Future);

        ChangeWorld(() => World.Actions.Record(Manager, Actions.FiveOverMatch));

        Assert.Equal(OneOfThreeTasks, GetPreparation().Progress);
    }

    void WaitWhile(ClubMatch match, string status)
    {
        while (match.Status == status)
            TestServer.Advance(TimeSpan.FromMinutes(1));
    }

    /// <summary>
    /// Before a league match, managers are asked to play five-over matches, and are sent where a win earns most. The
    /// ladder rewards only some wins a day.
    /// </summary>
    [Fact]
    public void Match_preparation_links_to_the_world_tour_after_the_daily_ladder_rewards()
    {
        CompleteQuestsForBeginners();
        Assert.Equal(PageNames.FiveOverLadder, GetPageForFiveOvers());

        int rewardedWinsLeft = World.Ladder.GoalOf(Manager).Left;
        ChangeWorld(() => World.Actions.Record(Manager, Actions.LadderWin, rewardedWinsLeft));
        Assert.Equal(PageNames.WorldTour, GetPageForFiveOvers());

        string GetPageForFiveOvers() => GetPreparation().Tasks.Single(task => task.Name.Contains("5-OVER")).PageName;
    }

    /// <summary>
    /// Gives the manager enough wins for all quests, which come before the daily rewards of the ladder.
    /// </summary>
    void CompleteQuestsForBeginners() => ChangeWorld(() => World.Managers.Edit(Manager).FiveOvers.Wins = 50);
}
