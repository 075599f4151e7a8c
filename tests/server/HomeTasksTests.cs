namespace Vantrel.Server.Tests;

/// <summary>Tests the tasks on the home page, and the red dots that mark them in the menu.</summary>
public sealed class HomeTasksTests : ManagerTests
{
    Club Club => OwnClub;

    List<string> GetMarkedTasks() =>
        [.. Game.GetDashboard().Tasks.Select(task => task.FeatureLabel).Where(label => label != "")];

    [Fact]
    public void Menu_marks_pages_with_open_tasks_once_they_are_unlocked()
    {
        var player = World.Cricketers.Edit(World.Cricketers[Club.PlayerIds[0]]);
        player.Fitness = 3900;
        player.Experience = SkillPoints.Max;
        player.BattingSeam = SkillPoints.Max / 2;
        World.Managers.Edit(Manager).Scouting.Of(1).Jerseys = 1;
        World.CoachCards.Draw(Manager, 1);
        Assert.DoesNotContain("Scout", GetMarkedTasks());

        World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(8);
        Manager.Steps.Paid = [.. Enumerable.Range(1, 20)];
        Assert.Equal(["Fixtures", "Shop", "Gym", "Scout", "EliteAcademy", "PersonalCoach"], GetMarkedTasks());
        Manager.Scouting.Epic.Talent = 0;
        Assert.DoesNotContain("Scout", GetMarkedTasks());
        Assert.Equal(PageNames.Gym, Game.GetDashboard().Tasks.Single(task => task.FeatureLabel == "Gym").PageName);

        var page = Game.Send(ApiHelper.GetLineup(-1));
        World.Lineups.Save(Club, 0, Lineups.Usual, page.BatFirstOrder, page.BowlFirstOrder);
        World.ScoutJerseys.Call(Manager, 1);
        World.Academy.Send(Club, player, Trait.All[0]);
        World.Commit();
        Assert.Contains("Training", GetMarkedTasks());
        Assert.Contains("Scout", GetMarkedTasks());
        Assert.DoesNotContain("EliteAcademy", GetMarkedTasks());
    }

    [Fact]
    public void Home_page_shows_a_live_league_match_before_a_friendly()
    {
        var match = World.Matches.First(match => match.AwayId == Club.Id && match.LeagueId != 0);
        var friendly = World.ClubMatches.Arrange(Friendlies.Kind, Club, World.Clubs[match.HomeId], World.Now);
        ChangeWorld(() =>
        {
            foreach (var one in new[] { match, friendly })
                World.Matches.Edit(one).Status = MatchStatus.Live;
        });
        var home = Game.GetDashboard();
        Assert.Equal(
            [match.Id, match.Id, friendly.Id],
            [home.CurrentOrNextMatch.Id, .. home.Slides.Take(2).Select(banner => banner.MatchData.Id)]
        );

        // during a match, the page shows the team's strength at the start, even if the players have become weaker since
        ChangeWorld(() =>
        {
            foreach (var player in World.PlayersOf(Club))
                World.Cricketers.Edit(player).ScaleSkills(.5f);
        });
        var later = Game.GetDashboard();
        Assert.True(later.BattingStars < home.BattingStars);
        Assert.Equal(home.CurrentOrNextMatch.AwayTeamBattingStrength, later.CurrentOrNextMatch.AwayTeamBattingStrength);
    }

    [Fact]
    public void Match_with_a_saved_lineup_moves_below_unfinished_tasks()
    {
        var friendly = World.ClubMatches.Arrange(
            Friendlies.Kind,
            Club,
            World.Clubs.First(club => club.Id != Club.Id),
            World.Now + WorldClock.Hour
        );
        World.Commit();
        Assert.False(Match().CanWait);
        var page = Game.Send(ApiHelper.GetLineup(friendly.Id));
        Game.Send(ApiHelper.SaveLineup(friendly.Id, LineupForm.Of(page.BatFirstOrder, page.BowlFirstOrder)));
        Assert.True(Match().CanWait);
        Assert.Equal(
            Tasks().OrderBy(task => task.CanWait).Select(task => task.Title),
            Tasks().Select(task => task.Title)
        );

        List<DashboardTask> Tasks() => Game.GetDashboard().Tasks;

        DashboardTask Match() => Tasks().Single(task => task.Type == "OTHER_MATCH");
    }

    [Theory]
    [InlineData(24, 1_000_000, false), InlineData(25, 1_000_000, true), InlineData(25, 0, false)]
    public void Home_page_recommends_the_gym_only_with_enough_sessions_and_money(
        int sessions,
        int money,
        bool isRecommended
    )
    {
        World.Clubs.Edit(Club).Money = money;
        World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(8);
        World.Cricketers.Edit(World.Cricketers[Club.PlayerIds[0]]).Fitness = 3000;
        World.Clubs.Edit(Club).GymFullAt =
            World.Now + (World.Gym.TotalSlotsOf(Club) - sessions) * (long)Gym.SlotRefillTime;
        World.Commit();
        Assert.Equal(isRecommended, GetMarkedTasks().Contains("Gym"));
    }

    [Theory]
    [InlineData(9100, true), InlineData(9900, false)]
    public void Home_page_does_not_recommend_the_time_machine_for_a_nearly_completed_level(
        int skill,
        bool isRecommended
    )
    {
        ChangeWorld(() =>
        {
            World.Pyramid.AddClub(World.Clubs.Edit(Club));
            World.Managers.Edit(Manager).Glintcoins = 100_000;
            foreach (var player in World.PlayersOf(Club))
            {
                World.Cricketers.Edit(player).BowlingMain = skill;
                player.BornAt = World.Now - 20L * Core.Player.DaysAYear * WorldClock.Day;
            }
        });
        Assert.Equal(isRecommended, Game.GetDashboard().Tasks.Exists(task => task.Type == "TIME_MACHINE"));
    }

    [Fact]
    public void Reached_achievement_stays_a_task_until_it_is_collected()
    {
        ChangeWorld(() =>
        {
            World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(AchievementsPage.UnlockLevel);
            World.Actions.Record(Manager, Actions.Six, 20);
        });
        Assert.Contains(
            "Six machine",
            Game.GetDashboard().Tasks.Single(task => task.PageName == PageNames.Achievements).Title
        );
        Game.Send(ApiHelper.CollectAchievementReward(1));
        Assert.DoesNotContain(Game.GetDashboard().Tasks, task => task.PageName == PageNames.Achievements);
    }

    [Fact]
    public void Reached_daily_goals_stay_tasks_until_points_and_kit_are_collected()
    {
        Assert.Null(Told());
        ChangeWorld(() =>
        {
            World.Actions.Record(Manager, Actions.SetLineup);
            World.Actions.Record(Manager, Actions.Run, 60);
            World.Managers.Edit(Manager).Goals.Points = Goals.FullKit - Goals.Lineup.Points;
        });
        Assert.Equal(("Collect 1 daily goal", true), (Told(), PaysForMatches()));
        Game.Send(ApiHelper.CollectGoalPoints(Goals.Lineup.Type));
        Assert.Contains("kit", Told());
        Assert.False(PaysForMatches());
        Game.Send(ApiHelper.CollectGoalKit(1));
        Assert.Equal((null, true), (Told(), PaysForMatches()));

        bool PaysForMatches() => Game.GetDashboard().Tasks.Exists(task => task.Type == TaskKind.FiveOver);

        string? Told() => Game.GetDashboard().Tasks.Find(task => task.PageName == PageNames.DailyGoals)?.Title;
    }

    [Fact]
    public void Gym_task_becomes_current_when_enough_sessions_have_refilled()
    {
        ChangeWorld(() =>
        {
            World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(Gym.MinLevel);
            foreach (int id in Club.PlayerIds)
                World.Cricketers.Edit(World.Cricketers[id]).Fitness = 5000;
            World.Cricketers[Club.PlayerIds[0]].Fitness = 3900;
            World.Clubs.Edit(Club).GymFullAt = World.Now + World.Gym.TotalSlotsOf(Club) * Gym.SlotRefillTime;
        });
        int wait = GetTask().TimeLeft;
        TestServer.Advance(TimeSpan.FromSeconds(wait - 5));
        Assert.True(GetTask().CanWait);
        TestServer.Advance(TimeSpan.FromSeconds(6));
        Assert.False(GetTask().CanWait);

        DashboardTask GetTask() => Game.GetDashboard().Tasks.Single(task => task.PageName == PageNames.Gym);
    }

    [Fact]
    public void Home_page_recommends_the_best_available_way_to_improve_players()
    {
        Assert.Equal("SQUAD", Recommended());
        World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(8);
        Manager.Steps.Paid = [.. Enumerable.Range(1, 20)];
        int fit = First().Fitness;
        First().Fitness = 3900;
        Assert.Equal("GYM", Recommended());
        First().Fitness = fit;
        Assert.Equal("TRAINING", Recommended());

        int match = Game.GetDashboard().CurrentOrNextMatch.Id;
        World.Trainings.Schedule(Club, World.Matches[match], FocusArea.All[0], [new() { PlayerId = First().Id }]);
        First().Experience = SkillPoints.Max;
        First().BattingSeam = SkillPoints.Max / 2;
        Assert.Equal("EA", Recommended());
        World.CoachCards.Draw(Manager, 1);
        Assert.Equal("PCC", Recommended());

        Cricketer First() => World.Cricketers.Edit(World.Cricketers[Club.PlayerIds[0]]);
        string Recommended() => Game.GetDashboard().PlayerUpgradeButtonData.Type;
    }
}
