namespace Vantrel.Server.Tests;

public sealed class TrainingTests : ManagerTests
{
    TeamTrainingPage Page => Game.Send(ApiHelper.GetTrainingPage());

    PlayersEligibleForTrainingData GetPlayersToTrain(int focus) => Game.Send(ApiHelper.GetPlayersToTrain(0, focus));

    TrainingReportResponse Train(int focus, int player, int? code = null) =>
        Game.Send(ApiHelper.TrainForMatch(0, focus, new() { [player] = code ?? focus }));

    TrainingReportResponse TrainFirst(int player) => Game.Send(ApiHelper.SubmitFirstTraining(new() { [player] = 7 }));

    [Fact]
    public void First_training_is_limited_to_one_batsman_and_prepares_the_match()
    {
        var page = Page;
        Assert.Equal(
            (true, 1, "Batting"),
            (
                page.IsFirstTraining,
                page.TrainableMatch.CurrentTrainingType.MaxPlayersAllowed,
                Assert.Single(page.TrainingTypes, type => type.IsAllowed).Name
            )
        );
        var offered = Game.Send(ApiHelper.GetPlayersForFirstTraining()).Players;
        var answer = TrainFirst(offered[0].Id);
        Assert.True(answer.Reports[0].SkillIndexIncrease > 0 && answer.Preparation!.IsTrainingDone);
        Assert.Equal(offered[0].TrainingEffect.BattingSeam.PointsAfter, World.Cricketers[offered[0].Id].BattingSeam);
        Assert.Equal("ERROR", TrainFirst(offered[1].Id).Status);
        Assert.Equal((false, 1), (Page.IsFirstTraining, Page.TrainableMatch.CompletedTrainings.Count));
    }

    [Fact]
    public void Three_players_can_train_for_each_match_with_one_focus()
    {
        int focus = 7;
        var offered = GetPlayersToTrain(7).Players;
        var expected = offered[0].TrainingEffect.BattingSeam;
        Assert.True(expected.Increase > 0);
        var report = Assert.Single(Train(focus, offered[0].Id).Reports);
        Assert.Equal(
            (expected.PointsAfter, expected.Increase),
            (report.SkillGains[0].PointsAfter, report.SkillGains[0].Increase)
        );
        Assert.Equal(expected.PointsAfter, World.Cricketers[offered[0].Id].BattingSeam);

        Assert.Equal("ERROR", Train(focus, offered[0].Id).Status);
        Assert.Equal("ERROR", Train(5, offered[1].Id).Status);
        Assert.All(GetPlayersToTrain(TrainingCodes.BowlingSpin).IneligiblePlayers, player =>
            Assert.DoesNotContain("choose", player.TrainingIneligibleReason)
        );
        Assert.Equal("ERROR", Train(focus, World.Clubs.First(club => club.Id != Manager.ClubId).PlayerIds[0]).Status);
        Train(focus, offered[1].Id);
        Train(focus, offered[2].Id);
        Assert.Equal("ERROR", Train(focus, offered[3].Id).Status);
        Assert.Equal(
            (3, false),
            (Page.TrainableMatch.CompletedTrainings.Count, Page.TrainableMatch.CanChangeTrainingFocus)
        );
        // changes in form and experience, however many, don't push the training sessions out of the log
        var player = World.Cricketers[offered[0].Id];
        for (int i = 0; i < 500; i++)
            World.SquadLog.ApplyAndLog(player, () =>
                World.Cricketers.Edit(player).Form = player.Experience = i % 2 * 5000
            );
        Assert.Equal(3, Game.Send(ApiHelper.GetSquadUpdateData()).Changes.Count(change => change.IsTraining));
        // a level is logged only when the player reaches it, not again each time he trains at that level
        World.SquadLog.NoteTraining(player, FocusArea.Find(focus)!, 1);
        var reached = Game.Send(ApiHelper.GetTrainingProgress(player.Id, 1)).Sessions.Single().LevelLogs.Single();
        Assert.Equal(
            ("Bat v seam", report.Player.PlayerSkills.BattingSeam),
            (reached.SkillName, reached.SkillLevelName)
        );

        // a trained player who leaves the club makes room for another
        ChangeWorld(() => World.Squads.Release(OwnClub, World.Cricketers[offered[2].Id]));
        Assert.Equal("SUCCESS", Train(focus, offered[3].Id).Status);
        ChangeWorld(() =>
        {
            foreach (int i in new[] { 0, 1, 3 })
                World.Squads.DeletePlayer(World.Clubs.Edit(OwnClub), World.Cricketers[offered[i].Id]);
        });
        Assert.True(Page.TrainableMatch.CanChangeTrainingFocus);
    }

    [Fact]
    public void Player_who_gains_most_from_a_training_is_listed_first()
    {
        var old = World.Cricketers[OwnClub.PlayerIds[0]];
        var young = World.Cricketers[OwnClub.PlayerIds[1]];
        var bowler = World.Cricketers[OwnClub.PlayerIds[2]];
        ChangeWorld(() =>
        {
            foreach (var (player, years, points) in new[] { (old, 33, 9000), (young, 21, 8000), (bowler, 19, 2000) })
            {
                World.Cricketers.Edit(player).BattingSeam = points;
                player.BattingSpin = points;
                player.BornAt = World.Now - years * (long)Core.Player.DaysAYear * WorldClock.Day;
            }
        });
        Assert.Equal(young.Id, GetPlayersToTrain(7).Players[0].Id);
    }

    /// <summary>
    /// Training these players helps the club less: a borrowed player returns to his own club, and a player at the
    /// academy misses the match.
    /// </summary>
    [Fact]
    public void Borrowed_players_and_academy_students_are_proposed_last_for_training()
    {
        var best = World
            .Cricketers.Where(player => player.ClubId != OwnClub.Id && World.Loans.WhyNotLend(player, OwnClub) == "")
            .MaxBy(player => player.BattingSeam)!;
        int student = GetPlayersToTrain(7).Players[0].Id;
        ChangeWorld(() =>
        {
            World.Loans.Lend(best, OwnClub, World.Now + WorldClock.Day);
            World.Cricketers.Edit(World.Cricketers[student]).StudiesUntil = World.Now + WorldClock.Day;
        });
        Assert.Equivalent(
            new[] { best.Id, student },
            GetPlayersToTrain(7).Players.TakeLast(2).Select(player => player.Id),
            strict: true
        );
    }

    [Fact]
    public void Squad_updates_end_at_the_players_current_levels()
    {
        var club = OwnClub;
        ChangeWorld(() =>
        {
            Manager.MemberUntil = World.Clock.Unix + 100 * WorldClock.Day;
            // the next match changes the level of each player's experience and fitness
            foreach (int id in club.PlayerIds)
            {
                World.Cricketers.Edit(World.Cricketers[id]).Experience = 2999;
                World.Cricketers[id].Fitness = 3100;
            }
        });
        int match = Player.StartMatch();
        Player.ReportResult(match, Player.PlayMatch(match));
        Check("experience");
        TestServer.Advance(TimeSpan.FromMinutes(5 * 15));
        Check("fitness");
        Assert.False(Game.Send(ApiHelper.GetSortedPlayerList(club.Id, "")).HasRefreshedForm);
        ChangeWorld(() => World.FormRefreshes.Use(Manager));
        Assert.True(Game.Send(ApiHelper.GetSortedPlayerList(club.Id, "")).HasRefreshedForm);
        Check("form");

        void Check(string skill)
        {
            var changes = Game.Send(ApiHelper.GetSquadUpdateData())
                .Changes.Where(change => change.SkillOrTraining == skill)
                .ToList();
            Assert.NotEmpty(changes);
            foreach (var change in changes.DistinctBy(change => change.Player.Id))
            {
                var player = World.Cricketers[change.Player.Id];
                Assert.Equal(
                    SkillPoints.LevelOf(
                        skill switch
                        {
                            "form" => player.Form,
                            "fitness" => player.Fitness,
                            _ => player.Experience,
                        }
                    ),
                    change.ToLevel
                );
            }
        }
    }

    [Fact]
    public void Squad_updates_are_dated_in_the_servers_time_zone()
    {
        TestServer.Clock.TimeZone = TimeZoneInfo.CreateCustomTimeZone("America", TimeSpan.FromHours(-8), "", "");
        Train(7, GetPlayersToTrain(7).Players[0].Id);
        TestServer.Clock.ShiftSystemTime(TimeSpan.FromHours(13)); // 17:00 in the server's time zone, but already the next day in London
        Assert.Equal("Today", GetShownChange());
        TestServer.Clock.ShiftSystemTime(TimeSpan.FromHours(8));
        Assert.Equal("Yesterday", GetShownChange());

        string GetShownChange() =>
            Game.Send(ApiHelper.GetSquadUpdateData()).Changes.Single(change => change.IsTraining).DateText;
    }

    [Fact]
    public void Recently_trained_player_learns_less_and_is_listed_after_others()
    {
        var first = GetPlayersToTrain(7).Players[0];
        Train(7, first.Id);
        int fresh = first.TrainingEffect.BattingSeam.Increase;
        Player Later(int match = 0) =>
            Game.Send(ApiHelper.GetPlayersToSchedule(7, match)).Players.Single(player => player.Id == first.Id);
        Assert.InRange(Later().TrainingEffect.BattingSeam.Increase, fresh / 8, fresh / 4);
        int fifth = World
            .MatchesOf(Manager.ClubId)
            .Where(match => match.Status == MatchStatus.Future)
            .OrderBy(match => match.StartsAt)
            .ElementAt(4)
            .Id;
        Assert.InRange(Later(fifth).TrainingEffect.BattingSeam.Increase, fresh / 3, fresh);
        TestServer.Advance(TimeSpan.FromMinutes(15));
        Assert.NotEqual(first.Id, GetPlayersToTrain(7).Players[0].Id);
        TestServer.Advance(TimeSpan.FromSeconds(Later().TrainingEffect.SecondsUntilRested));
        Assert.InRange(Later().TrainingEffect.BattingSeam.Increase, fresh * 3 / 4, fresh);
    }

    [Fact]
    public void Bowling_is_proposed_for_training_while_batsmen_rest()
    {
        ChangeWorld(() => World.Managers.Edit(Manager).Training.HasBegun = true);
        Assert.Contains(Proposed(tiredIsBowler: false), new[] { TrainingType.BowlingSeam, TrainingType.BowlingSpin });
        Assert.Equal(TrainingType.Batting, Proposed(tiredIsBowler: true));

        string Proposed(bool tiredIsBowler)
        {
            ChangeWorld(() =>
            {
                foreach (var player in World.PlayersOf(OwnClub).Select(World.Cricketers.Edit))
                    player.RestedAt =
                        Ratings.Bowling(player) > Ratings.Batting(player) == tiredIsBowler
                            ? World.Now + 7 * WorldClock.Day
                            : 0;
            });
            return Page.TrainableMatch.CurrentTrainingType.Name;
        }
    }

    [Fact]
    public void Bowling_training_lists_recently_trained_bowlers_before_batsmen()
    {
        foreach (var bowler in GetPlayersToTrain(TrainingCodes.BowlingSeam).Players.Take(3))
            Train(TrainingCodes.BowlingSeam, bowler.Id);
        TestServer.Advance(TimeSpan.FromMinutes(15));
        var onlyBat = GetPlayersToTrain(TrainingCodes.BowlingSeam)
            .Players.ConvertAll(player => player.BowlingStars < player.BattingStars / 2);
        Assert.InRange(onlyBat.Count(bats => !bats), 3, onlyBat.Count - 1);
        Assert.Equal(onlyBat.Order(), onlyBat);
    }

    [Fact]
    public void Members_can_schedule_training_for_later_matches()
    {
        Manager.MemberUntil = World.Clock.Unix + 100 * WorldClock.Day;
        Manager.Training.HasBegun = true;
        var later = Page.MatchOptions[1];
        int player = GetPlayersToTrain(5).Players[0].Id;
        int before = World.Cricketers[player].BattingSeam;
        Assert.Equal("ERROR", Game.Send(ApiHelper.TrainForMatch(later.Id, 5, new() { [player] = 5 })).Status);
        var planned = ApiHelper.ScheduleTraining(5, new() { [player] = 5 }, later.Id);
        var twice = new ApiRequest<ApiResponse>(planned.Path)
        {
            Form = [.. planned.Form!, ($"player_training_type_data[0{player}]", 5)],
        };
        Assert.Equal("SUCCESS", Game.Send(twice).Status);
        Assert.Single(World.Trainings.Of(Manager.ClubId, later.Id)!.Scheduled);
        Assert.Equal(before, World.Cricketers[player].BattingSeam);
        while (Page.TrainableMatch.MatchId != later.Id)
            TestServer.Advance(TimeSpan.FromMinutes(1));
        Assert.Equal("They train before the match, in", Page.TrainableMatch.TimerCaption);
        while (World.Matches[later.Id].Status == MatchStatus.Future)
            TestServer.Advance(TimeSpan.FromMinutes(1));
        Assert.True(World.Cricketers[player].BattingSeam > before + 100);
        Assert.StartsWith(
            "This match has begun.",
            Game.Send(ApiHelper.TrainForMatch(later.Id, 5, new() { [player] = 5 })).GetErrorMessage()
        );
        // the manager may have left a page open when the membership ended
        int planning = Page.MatchOptions[1].Id;
        ChangeWorld(() => World.Managers.Edit(Manager).MemberUntil = 0);
        Assert.False(Game.Send(ApiHelper.GetMatchTraining(planning)).TrainableMatch.IsLaterMatch);
    }

    [Fact]
    public void Scheduled_player_who_leaves_the_club_does_not_block_others()
    {
        ChangeWorld(() =>
        {
            World.Managers.Edit(Manager).MemberUntil = World.Clock.Unix + 100 * WorldClock.Day;
            Manager.Training.HasBegun = true;
        });
        int match = Page.MatchOptions[1].Id;
        var players = GetPlayersToTrain(5).Players[..3];
        Game.Send(ApiHelper.ScheduleTraining(5, players.ToDictionary(player => player.Id, _ => 5), match));
        ChangeWorld(() =>
            World.Squads.Transfer(
                World.Cricketers[players[0].Id],
                OwnClub,
                World.Clubs.First(club => club.Id != Manager.ClubId)
            )
        );
        Assert.Equal(
            players[1..].Select(player => player.Id),
            Game.Send(ApiHelper.GetMatchTraining(match))
                .TrainableMatch.ScheduledTrainings.Select(scheduled => scheduled.Player.Id)
        );
    }

    [Fact]
    public void Fully_prepared_match_gives_a_boost_and_pays_once()
    {
        var next = World.Matches.Where(match => match.Has(Manager.ClubId)).MinBy(match => match.StartsAt)!;
        var club = OwnClub;
        int coins = Manager.Glintcoins;
        Train(7, GetPlayersToTrain(7).Players[0].Id);
        World.Preparations.OnDefaultLineupSaved(Manager);
        for (int i = 0; i < 5; i++)
            World.Actions.Record(Manager, Actions.FiveOverMatch);
        Assert.Equal(
            (1, 4, 1f),
            (
                Manager.Glintcoins - coins,
                World.Preparations.BoostOf(club, next),
                World.Preparations.CreateBar(Manager).Progress
            )
        );
        // from this level on, preparing for a match takes a gym session instead of five-over matches
        World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(6);
        Assert.True(World.Preparations.CreateBar(Manager) is { Progress: < 1, IsRewardPaid: true });
        World.Actions.Record(Manager, Actions.GymSession);
        Assert.Equal((1, 1f), (Manager.Glintcoins - coins, World.Preparations.CreateBar(Manager).Progress));
        World.Managers.Edit(Manager).Reputation = 0;
        World.Commit();

        while (next.Status == MatchStatus.Future)
            TestServer.Advance(TimeSpan.FromMinutes(1));
        Assert.True(World.Preparations.CreateBar(Manager) is { Progress: 0, IsRewardPaid: false });
        // five-over matches count in pairs. This one completes a pair with the fifth match above, which was left over
        // when the league match began
        World.Actions.Record(Manager, Actions.FiveOverMatch);
        Assert.Equal(.33f, World.Preparations.CreateBar(Manager).Progress);
        Assert.Equal(next.Id, World.Preparations.CreateBarAfterFiveOvers(Manager).MatchId);
        while (next.Status == MatchStatus.Live)
            TestServer.Advance(TimeSpan.FromMinutes(1));
        Assert.Contains("fully prepared", Game.Send(ApiHelper.GetMatchSummary(next.Id)).MatchPreparationDescription);
    }

    [Fact]
    public void Match_preparation_links_to_the_world_tour_after_the_daily_ladder_rewards()
    {
        string Ground() => World.Preparations.CreateBar(Manager).Tasks[2].PageName;
        ChangeWorld(() => World.Managers.Edit(Manager).FiveOvers.Wins = 50);
        Assert.Equal(PageNames.FiveOverLadder, Ground());
        ChangeWorld(() => World.Actions.Record(Manager, Actions.LadderWin, times: World.Ladder.GoalOf(Manager).Left));
        Assert.Equal(PageNames.WorldTour, Ground());
    }
}
