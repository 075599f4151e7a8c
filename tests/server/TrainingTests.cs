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
    void UnlockTrainingPlan()
    {
        BecomeMember();
        ChangeWorld(() => World.Managers.Edit(Manager).Training.HasBegun = true);
    }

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

    /// <summary>Managers may find all three places taken on a new day, because they trained the evening before.</summary>
    [Theory]
    [InlineData(2, Goals.NotReached)]
    [InlineData(3, Goals.Reached)]
    public void Goal_to_train_counts_as_reached_if_nobody_can_train_before_the_next_match(int trained, int goalState)
    {
        foreach (var player in GetPlayersToTrain().Take(trained))
            Train(player.Id);

        BeginNewDay();

        Assert.Equal(goalState, Game.Send(ApiHelper.GetDailyGoals()).TrainingGoalState);
    }

    [Fact]
    public void Goal_to_train_counts_as_reached_if_the_only_spin_bowler_has_trained_spin()
    {
        int spinnerId = OwnClub.PlayerIds[0];
        ChangeWorld(() =>
        {
            foreach (int id in OwnClub.PlayerIds)
                World.Cricketers.Edit(World.Cricketers[id]).BowlingStyle =
                    id == spinnerId ? "Off break" : "Right-arm fast";
        });
        Train(spinnerId, TrainingCodes.BowlingSpin);

        BeginNewDay();

        Assert.Equal(Goals.Reached, Game.Send(ApiHelper.GetDailyGoals()).TrainingGoalState);
    }

    /// <summary>When the next match begins, players can train again, and the goal is no longer reached.</summary>
    [Fact]
    public void Goal_that_counts_as_reached_because_nobody_can_train_is_offered_until_the_next_match()
    {
        foreach (var player in GetPlayersToTrain().Take(3))
            Train(player.Id);

        BeginNewDay();

        var task = Game.GetDashboard().Tasks.Single(task => task.PageName == PageNames.DailyGoals);
        Assert.Equal(World.Clock.SecondsTo(NextLeagueMatch.StartsAt), task.TimeLeft);
    }

    /// <summary>Forgets what the manager has done today. No time passes, as in a world where nobody plays.</summary>
    void BeginNewDay() => ChangeWorld(() => World.Managers.Edit(Manager).Today = new());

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

    /// <summary>The manager has chosen to train bowling with spin, but this player is a batsman.</summary>
    [Fact]
    public void Manager_who_wants_to_train_bowling_is_told_to_train_batsmen_in_batting()
    {
        var batsman = FindBatsman();

        Assert.Equal("He's a batsman: choose Batting for him.", ExplainWhyNotToTrainSpin(batsman));
    }

    /// <summary>Everybody who trains for a match has the same focus, so it is too late to choose batting.</summary>
    [Fact]
    public void Manager_is_not_told_to_choose_batting_once_somebody_has_trained_bowling()
    {
        var batsman = FindBatsman();
        var bowler = GetPlayersToTrain(TrainingCodes.BowlingSpin)[0];
        Assert.Contains("choose Batting", ExplainWhyNotToTrainSpin(batsman));

        Train(bowler.Id, TrainingCodes.BowlingSpin);

        Assert.Equal("He bowls seam.", ExplainWhyNotToTrainSpin(batsman));
    }

    /// <summary>Finds a batsman who can also bowl a little: fast (which is called seam), but not with spin.</summary>
    Cricketer FindBatsman() =>
        World.PlayersOf(OwnClub).First(player => !player.Spins && Ratings.Batting(player) > Ratings.Bowling(player));

    string ExplainWhyNotToTrainSpin(Cricketer batsman) =>
        Game.Send(ApiHelper.GetPlayersToTrain(NextMatch, TrainingCodes.BowlingSpin))
            .IneligiblePlayers.Single(player => player.Id == batsman.Id)
            .TrainingIneligibleReason;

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

    /// <summary>The squad updates list the latest 240 changes of players, but keep training sessions for longer.</summary>
    [Fact]
    public void Training_session_stays_in_the_squad_updates_despite_many_later_changes()
    {
        var player = World.Cricketers[GetPlayersToTrain()[0].Id];
        Train(player.Id);

        ChangeWorld(() => ChangeExperience(player, times: 1000));

        Assert.Single(Game.Send(ApiHelper.GetSquadUpdateData()).Changes, change => change.IsTraining);
    }

    /// <summary>Lets a player gain and lose experience by turns.</summary>
    void ChangeExperience(Cricketer player, int times)
    {
        for (int i = 0; i < times; i++)
            World.SquadLog.ApplyAndLog(player, () =>
                World.Cricketers.Edit(player).Experience = player.Experience == 0 ? 5000 : 0
            );
    }

    /// <summary>A skill reaches another level with every thousand points.</summary>
    [Fact]
    public void Training_history_leaves_out_a_session_in_which_the_player_stays_at_the_same_level()
    {
        var player = World.Cricketers[OwnClub.PlayerIds[0]];
        SetAgeAndBatting(player, age: 30, batting: 4999);

        Train(player.Id); // reaches level 5
        TrainBattingAgain(player, increase: 1);

        var session = Assert.Single(GetBattingHistory(player));
        var reachedLevel = Assert.Single(session.LevelLogs);
        Assert.Equal(BattingAgainstSeam, reachedLevel.SkillName);
        Assert.Equal(5, reachedLevel.ToLevel);
    }

    void TrainBattingAgain(Cricketer player, int increase) =>
        ChangeWorld(() => World.SquadLog.NoteTraining(player, FocusArea.Find(TrainingCodes.Batting)!, increase));

    List<TrainingSession> GetBattingHistory(Cricketer player)
    {
        const int Batting = 1;
        return Game.Send(ApiHelper.GetTrainingProgress(player.Id, Batting)).Sessions;
    }

    static long YearsOf(int age) => age * (long)Core.Player.DaysAYear * WorldClock.Day;

    void SetAgeAndBatting(Cricketer player, int age, int batting) =>
        ChangeWorld(() =>
        {
            World.Cricketers.Edit(player).BornAt = World.Now - YearsOf(age);
            player.BattingSeam = batting;
            player.BattingSpin = batting;
        });

    void SetAgeAndBowling(Cricketer player, int age, int bowling) =>
        ChangeWorld(() =>
        {
            World.Cricketers.Edit(player).BornAt = World.Now - YearsOf(age);
            player.BowlingStyle = "Right-arm fast";
            player.BowlingMain = bowling;
            player.BattingSeam = 0;
            player.BattingSpin = 0;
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
        var borrowedPlayer = FindBestBatsmanToBorrow();

        ChangeWorld(() => World.Loans.Lend(borrowedPlayer, OwnClub, until: World.Now + WorldClock.Day));

        Assert.Equal(borrowedPlayer.Id, GetPlayersToTrain()[^1].Id);
    }

    Cricketer FindBestBatsmanToBorrow()
    {
        var players = World.Cricketers.Where(player => player.ClubId != OwnClub.Id && CanBorrow(player));
        return players.MaxBy(player => player.BattingSeam)!;

        bool CanBorrow(Cricketer player) => World.Loans.WhyNotLend(player, OwnClub) == "";
    }

    /// <summary>A player at the academy misses the next match, so the team gains less from his training.</summary>
    [Fact]
    public void Player_at_the_academy_is_proposed_last_for_training()
    {
        var student = World.Cricketers[GetPlayersToTrain()[0].Id];

        ChangeWorld(() => World.Cricketers.Edit(student).StudiesUntil = World.Now + WorldClock.Day);

        Assert.Equal(student.Id, GetPlayersToTrain()[^1].Id);
    }

    /// <summary>The level that the squad updates show for each player whose skill has changed.</summary>
    List<(Cricketer Player, int Level)> GetUpdatedLevels(string skill) =>
        [
            .. Game.Send(ApiHelper.GetSquadUpdateData())
                .Changes.Where(change => change.SkillOrTraining == skill)
                .DistinctBy(change => change.Player.Id) // the latest change of each player comes first
                .Select(change => (World.Cricketers[change.Player.Id], change.ToLevel)),
        ];

    void ChangeOwnPlayers(Action<Cricketer> change) =>
        ChangeWorld(() =>
        {
            foreach (var player in World.PlayersOf(OwnClub))
                change(World.Cricketers.Edit(player));
        });

    /// <summary>A player reaches another level with every thousand points of experience.</summary>
    [Fact]
    public void Squad_updates_show_who_has_reached_a_level_of_experience_in_a_match()
    {
        ChangeOwnPlayers(player => player.Experience = 2999);

        PlayFiveOverMatch();

        var updates = GetUpdatedLevels("experience");
        Assert.NotEmpty(updates);
        Assert.All(updates, update => Assert.Equal(3, update.Level));
    }

    void PlayFiveOverMatch()
    {
        int matchId = FiveOverGame.StartMatch();
        FiveOverGame.ReportResult(matchId, FiveOverGame.PlayMatch(matchId));
    }

    /// <summary>A player loses fitness in a match. Below 3000 points, he is at level 2.</summary>
    [Fact]
    public void Squad_updates_show_who_has_lost_a_level_of_fitness_in_a_match()
    {
        ChangeOwnPlayers(player => player.Fitness = 3000);

        AdvanceToEndOf(NextLeagueMatch);

        var updates = GetUpdatedLevels("fitness");
        Assert.NotEmpty(updates);
        Assert.All(updates, update => Assert.Equal(2, update.Level));
    }

    /// <summary>Members can refresh their players' form once a week, which makes poor form better.</summary>
    [Fact]
    public void Squad_updates_show_refreshed_form()
    {
        const int PoorForm = 0;
        UnlockTrainingPlan();
        ChangeOwnPlayers(player => player.Form = PoorForm);

        ChangeWorld(() => World.FormRefreshes.RefreshForm(Manager));

        var updates = GetUpdatedLevels("form");
        Assert.Equal(OwnClub.PlayerIds.Count, updates.Count);
        Assert.All(updates, update =>
        {
            Assert.True(update.Player.Form > PoorForm);
            Assert.Equal(SkillPoints.LevelOf(update.Player.Form), update.Level);
        });
    }

    /// <summary>Members can refresh their players' form once a week.</summary>
    [Fact]
    public void Squad_page_shows_whether_the_players_form_has_been_refreshed()
    {
        UnlockTrainingPlan();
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

    /// <summary>
    /// Returns how many points in batting a player would gain if he trained for this match. The player always has the
    /// same age and skill then, so that only his rest makes a difference.
    /// </summary>
    int MeasureGain(Cricketer player, int matchId = NextMatch)
    {
        SetAgeAndBatting(player, age: 20, batting: 5000);
        return GetEffect(player, matchId).BattingSeam.Increase;
    }

    TrainingEffect GetEffect(Cricketer player, int matchId = NextMatch) =>
        Game.Send(ApiHelper.GetPlayersToSchedule(TrainingCodes.Batting, matchId))
            .Players.Single(shown => shown.Id == player.Id)
            .TrainingEffect;

    /// <summary>A player who trains again without a rest learns only a fifth as much.</summary>
    [Fact]
    public void Player_who_has_just_trained_learns_a_fifth_as_much()
    {
        var player = World.Cricketers[OwnClub.PlayerIds[0]];
        int usualGain = MeasureGain(player);

        Train(player.Id);

        Assert.Equal(usualGain / 5f, MeasureGain(player), tolerance: 1);
    }

    [Fact]
    public void Trained_player_learns_as_much_as_usual_when_he_has_rested()
    {
        var player = World.Cricketers[OwnClub.PlayerIds[0]];
        int usualGain = MeasureGain(player);
        Train(player.Id);

        int secondsOfRest = GetEffect(player).SecondsUntilRested;
        TestServer.Advance(TimeSpan.FromSeconds(secondsOfRest));

        Assert.Equal(usualGain, MeasureGain(player));
    }

    /// <summary>After training, a player needs five days' rest. The fifth match is in two and a half days.</summary>
    [Fact]
    public void Player_who_has_just_trained_learns_half_as_much_before_the_fifth_match()
    {
        var player = World.Cricketers[OwnClub.PlayerIds[0]];
        int usualGain = MeasureGain(player);
        int fifthMatchId = World.MatchesAheadOf(OwnClub.Id).ElementAt(4).Id;

        Train(player.Id);

        Assert.Equal(usualGain / 2f, MeasureGain(player, fifthMatchId), tolerance: 1);
    }

    /// <summary>A tired player needs a rest, so others learn more.</summary>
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
        UnlockTrainingPlan();

        TireOnly(player => !IsBowler(player));

        Assert.Contains(GetProposedTraining(), new[] { TrainingType.BowlingSeam, TrainingType.BowlingSpin });
    }

    /// <summary>Players who have just trained learn little until they have rested.</summary>
    [Fact]
    public void Batting_is_proposed_for_training_while_bowlers_rest()
    {
        UnlockTrainingPlan();

        TireOnly(IsBowler);

        Assert.Equal(TrainingType.Batting, GetProposedTraining());
    }

    /// <summary>Young beginners learn fastest, but they don't play yet.</summary>
    [Fact]
    public void Training_is_proposed_for_the_best_players_rather_than_for_beginners()
    {
        UnlockTrainingPlan();
        var players = World.PlayersOf(OwnClub);

        foreach (var beginner in players[..3])
            SetAgeAndBowling(beginner, age: 17, bowling: 300);
        foreach (var veteran in players[3..6])
            SetAgeAndBowling(veteran, age: 33, bowling: 9000);
        foreach (var batsman in players[6..])
            SetAgeAndBatting(batsman, age: 25, batting: 5000);

        Assert.Equal(TrainingType.Batting, GetProposedTraining());
    }

    [Fact]
    public void Training_for_the_role_of_a_wanted_player_is_proposed()
    {
        UnlockTrainingPlan();
        var (bowler, batsman) = (World.PlayersOf(OwnClub)[0], World.PlayersOf(OwnClub)[1]);
        SetAgeAndBowling(bowler, age: 33, bowling: 2000);
        SetAgeAndBatting(batsman, age: 33, batting: 9000);

        Assert.Equal(TrainingType.BowlingSeam, GetProposedTrainingFor(bowler));
        Assert.Equal(TrainingType.Batting, GetProposedTrainingFor(batsman));

        string GetProposedTrainingFor(Cricketer player) =>
            Game.Send(ApiHelper.GetMatchTraining(0, player.Id)).TrainableMatch.CurrentTrainingType.Name;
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
    public void Player_scheduled_for_a_later_match_trains_when_it_begins()
    {
        UnlockTrainingPlan();
        var match = World.Matches[GetLaterMatchId()];
        var player = World.Cricketers[OwnClub.PlayerIds[0]];
        SetAgeAndBatting(player, age: 20, batting: 5000);
        Game.ExpectSuccess(CreateSchedule(match.Id, player.Id));

        WaitUntilNext(match);
        Assert.Equal(5000, player.BattingSeam);

        AdvanceToStartOf(match);
        Assert.True(player.BattingSeam > 5100);
    }

    /// <summary>Members can plan the training for each match. It takes place when the match begins.</summary>
    [Fact]
    public void Page_shows_when_scheduled_players_will_train()
    {
        UnlockTrainingPlan();
        int secondsToMatch = GetPreparation().SecondsUntilMatch;

        Game.ExpectSuccess(CreateSchedule(NextLeagueMatch.Id, OwnClub.PlayerIds[0]));

        var match = GetPage().TrainableMatch;
        Assert.Equal("They train before the match, in", match.TimerCaption);
        Assert.Equal(secondsToMatch, match.SecondsUntilMatch);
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
        UnlockTrainingPlan();
        int playerId = GetPlayersToTrain()[0].Id;

        var trainingAtOnce = CreateTraining(playerId, matchId: GetLaterMatchId());

        Game.ExpectRefusal(trainingAtOnce, "Your training session has not yet started.");
    }

    [Fact]
    public void Players_cannot_train_for_a_match_that_has_begun()
    {
        UnlockTrainingPlan();
        int playerId = GetPlayersToTrain()[0].Id;
        var match = NextLeagueMatch;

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
        UnlockTrainingPlan();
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
        UnlockTrainingPlan();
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
        UnlockTrainingPlan();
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

    ClubMatch NextLeagueMatch => World.Preparations.NextMatchOf(Manager)!;

    MatchPreparation GetPreparation() => World.Preparations.CreateBar(Manager);

    /// <summary>
    /// Completes the three tasks with which new managers prepare the club for a match: they train a player, set the
    /// line-up, and play two five-over matches.
    /// </summary>
    void PrepareFully(int fiveOverMatches = 2)
    {
        Train(GetPlayersToTrain()[0].Id);
        ChangeWorld(() => World.Preparations.OnDefaultLineupSaved(Manager));
        RecordFiveOverMatches(fiveOverMatches);
        Assert.Equal(1, GetPreparation().Progress);
    }

    /// <summary>Managers prepare the club for a match with some tasks, such as training a player.</summary>
    [Fact]
    public void Full_preparation_strengthens_the_team_by_four_percent_and_earns_a_Glintcoin()
    {
        var match = NextLeagueMatch;
        int glintcoinsBefore = Manager.Glintcoins;

        PrepareFully();

        int boostPercent = World.Preparations.BoostOf(OwnClub, match);
        Assert.Equal(4, boostPercent);
        Assert.Equal(glintcoinsBefore + 1, Manager.Glintcoins);
    }

    void GoToGym() => ChangeWorld(() => World.Actions.Record(Manager, Actions.GymSession));

    /// <summary>From manager level 6, a session at the gym is one of the tasks of preparation.</summary>
    [Fact]
    public void Preparation_completed_again_after_a_level_up_is_not_paid_again()
    {
        PrepareFully();
        int glintcoinsAfterReward = Manager.Glintcoins;
        SetManagerLevel(6);
        Assert.True(GetPreparation().Progress < 1);

        GoToGym();

        Assert.Equal(1, GetPreparation().Progress);
        Assert.Equal(glintcoinsAfterReward, Manager.Glintcoins);
    }

    /// <summary>From manager level 6, a session at the gym is one of the tasks of preparation.</summary>
    [Fact]
    public void Reward_for_preparation_is_shown_as_paid_even_if_a_level_up_brings_another_task()
    {
        PrepareFully();

        SetManagerLevel(6);

        Assert.True(GetPreparation().Progress < 1);
        Assert.True(GetPreparation().IsRewardPaid);
    }

    /// <summary>From then on, the manager prepares for the next match.</summary>
    [Fact]
    public void Preparation_starts_again_when_the_match_begins()
    {
        var match = NextLeagueMatch;
        PrepareFully();

        AdvanceToStartOf(match);

        Assert.Equal(0, GetPreparation().Progress);
        Assert.False(GetPreparation().IsRewardPaid);
    }

    /// <summary>After a five-over match, the game shows how well the club is prepared for a league match.</summary>
    [Fact]
    public void Five_over_match_played_during_a_league_match_shows_the_preparation_for_that_one()
    {
        var leagueMatch = NextLeagueMatch;
        AdvanceToStartOf(leagueMatch);

        var preparation = World.Preparations.CreateBarAfterFiveOvers(Manager);

        Assert.Equal(leagueMatch.Id, preparation.MatchId);
    }

    [Fact]
    public void Match_summary_tells_that_the_club_was_fully_prepared()
    {
        var match = NextLeagueMatch;
        PrepareFully();

        AdvanceToEndOf(match);

        var summary = Game.Send(ApiHelper.GetMatchSummary(match.Id));
        Assert.Contains("fully prepared", summary.MatchPreparationDescription);
    }

    /// <summary>Managers prepare for each league match with two five-over matches. A third one isn't lost.</summary>
    [Fact]
    public void Third_five_over_match_counts_as_preparation_for_the_next_league_match()
    {
        var match = NextLeagueMatch;
        PrepareFully(fiveOverMatches: 3);

        AdvanceToStartOf(match);
        Assert.Equal("PLAY ONE MORE 5-OVER MATCH", GetFiveOverTask().Name);

        RecordFiveOverMatches(1);
        Assert.True(IsDone(GetFiveOverTask()));
    }

    /// <summary>New managers prepare for a match with three tasks. One is to play two five-over matches.</summary>
    [Fact]
    public void Two_five_over_matches_are_a_third_of_the_preparation()
    {
        RecordFiveOverMatches(2);
        Assert.Equal(.33f, GetPreparation().Progress);
    }

    void RecordFiveOverMatches(int count)
    {
        for (int i = 0; i < count; i++)
            ChangeWorld(() => World.Actions.Record(Manager, Actions.FiveOverMatch));
    }

    static bool IsDone(MatchPreparationTask task) => task.Value == 1;

    MatchPreparationTask GetFiveOverTask() => GetPreparation().Tasks.Single(task => task.Name.Contains("5-OVER"));

    /// <summary>
    /// Managers can play five-over matches on the ladder or on the world tour. The ladder pays for only some wins a
    /// day.
    /// </summary>
    [Fact]
    public void Manager_is_sent_to_the_world_tour_when_the_ladder_pays_no_more_that_day()
    {
        CompleteLadderQuests();
        Assert.Equal(PageNames.FiveOverLadder, GetFiveOverTask().PageName);

        WinAllPaidLadderMatches();

        Assert.Equal(PageNames.WorldTour, GetFiveOverTask().PageName);
    }

    /// <summary>On the ladder, new managers first have some quests, which count wins. Then come the daily rewards.</summary>
    void CompleteLadderQuests() => ChangeWorld(() => World.Managers.Edit(Manager).FiveOvers.Wins = 50);

    void WinAllPaidLadderMatches()
    {
        int paidWinsLeft = World.Ladder.GoalOf(Manager).Left;
        ChangeWorld(() => World.Actions.Record(Manager, Actions.LadderWin, paidWinsLeft));
    }
}
