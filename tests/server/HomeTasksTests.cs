namespace Vantrel.Server.Tests;

/// <summary>Tests the tasks on the home page, and the red dots with which the menu marks them.</summary>
public sealed class HomeTasksTests : ManagerTests
{
    Club Club => Own;

    List<string> Marked() => [.. Game.Dashboard().DashboardCounters.Select(task => task.RedDotElementLabel).Where(label => label != "")];

    [Fact]
    public void Menu_marks_pages_with_open_tasks_once_they_are_unlocked()
    {
        var player = World.Cricketers.Change(World.Cricketers[Club.PlayerIds[0]]);
        (player.Fitness, player.Experience, player.BattingSeam) = (3900, SkillPoints.Most, SkillPoints.Most / 2);
        World.Managers.Change(Manager).Scouting.Of(1).Shirts = 1;
        World.CoachCards.Draw(Manager, 1);
        Assert.DoesNotContain("Scout", Marked());

        World.Managers.Change(Manager).Reputation = Reputations.PointsOf(8);
        Manager.Steps.Paid = [.. Enumerable.Range(1, 20)];
        Assert.Equal(["Fixtures", "Shop", "Gym", "Scout", "EliteAcademy", "PersonalCoach"], Marked());
        Manager.Scouting.Epic.Talent = 0;
        Assert.DoesNotContain("Scout", Marked());
        Assert.Equal(PageNames.Gym, Game.Dashboard().DashboardCounters.Single(task => task.RedDotElementLabel == "Gym").PrefabPath);

        var page = Game.Ask(ApiHelper.MatchSetOrder(-1));
        World.Orders.Save(Club, 0, Orders.Usual, page.MatchOrder, page.SecondBattingMatchOrder);
        World.ScoutJerseys.Call(Manager, 1);
        World.Academy.Send(Club, player, Trait.All[0]);
        World.Commit();
        Assert.Contains("Training", Marked());
        Assert.Contains("Scout", Marked());
        Assert.DoesNotContain("EliteAcademy", Marked());
    }

    [Fact]
    public void Home_page_shows_a_live_league_match_before_a_friendly()
    {
        var match = World.Matches.First(match => match.AwayId == Club.Id && match.LeagueId != 0);
        var friendly = World.ClubMatches.Arrange(Friendlies.Kind, Club, World.Clubs[match.HomeId], World.Now);
        Change(() =>
        {
            foreach (var one in new[] { match, friendly }) World.Matches.Change(one).Status = MatchStatus.Live;
        });
        var home = Game.Dashboard();
        Assert.Equal([match.Id, match.Id, friendly.Id], [home.CurrentlyPlayingMatch.Id, .. home.BannerListData.Take(2).Select(banner => banner.MatchData.Id)]);

        // a live match keeps the strength that the team had at its start
        Change(() =>
        {
            foreach (var player in World.PlayersOf(Club)) World.Cricketers.Change(player).ScaleSkills(.5f);
        });
        var later = Game.Dashboard();
        Assert.True(later.BattingStars < home.BattingStars);
        Assert.Equal(home.CurrentlyPlayingMatch.AwayTeamBattingStrength, later.CurrentlyPlayingMatch.AwayTeamBattingStrength);
    }

    [Fact]
    public void Match_with_a_saved_line_up_moves_below_unfinished_tasks()
    {
        var friendly = World.ClubMatches.Arrange(Friendlies.Kind, Club, World.Clubs.First(club => club.Id != Club.Id), World.Now + WorldClock.Hour);
        World.Commit();
        Assert.False(Match().IsLater);
        var page = Game.Ask(ApiHelper.MatchSetOrder(friendly.Id));
        Game.Ask(ApiHelper.SaveOrder(friendly.Id, LineupForm.Of(page.MatchOrder, page.SecondBattingMatchOrder)));
        Assert.True(Match().IsLater);
        Assert.Equal(Tasks().OrderBy(task => task.IsLater).Select(task => task.Title), Tasks().Select(task => task.Title));

        List<DashboardUrgentTask> Tasks() => Game.Dashboard().DashboardCounters;

        DashboardUrgentTask Match() => Tasks().Single(task => task.Type == "OTHER_MATCH");
    }

    [Theory]
    [InlineData(24, 1_000_000, false), InlineData(25, 1_000_000, true), InlineData(25, 0, false)]
    public void Home_page_recommends_the_gym_only_with_enough_sessions_and_money(int sessions, int money, bool isSent)
    {
        World.Clubs.Change(Club).Money = money;
        World.Managers.Change(Manager).Reputation = Reputations.PointsOf(8);
        World.Cricketers.Change(World.Cricketers[Club.PlayerIds[0]]).Fitness = 3000;
        World.Clubs.Change(Club).GymFullAt = World.Now + (World.Gym.TotalOf(Club) - sessions) * (long)Gym.TimeOfASlot;
        World.Commit();
        Assert.Equal(isSent, Marked().Contains("Gym"));
    }

    [Theory]
    [InlineData(9100, true), InlineData(9900, false)]
    public void Home_page_recommends_no_time_machine_for_a_nearly_completed_level(int skill, bool isSent)
    {
        Change(() =>
        {
            World.Pyramid.TakeIn(World.Clubs.Change(Club));
            World.Managers.Change(Manager).Glintcoins = 100_000;
            foreach (var player in World.PlayersOf(Club))
                (World.Cricketers.Change(player).BowlingMain, player.BornAt) = (skill, World.Now - 20L * Core.Player.DaysAYear * WorldClock.Day);
        });
        Assert.Equal(isSent, Game.Dashboard().DashboardCounters.Exists(task => task.Type == "TIME_MACHINE"));
    }

    [Fact]
    public void Reached_achievement_stays_a_task_until_it_is_collected()
    {
        Change(() =>
        {
            World.Managers.Change(Manager).Reputation = Reputations.PointsOf(AchievementsPage.Level);
            World.Deeds.Note(Manager, Deeds.Six, 20);
        });
        Assert.Contains("Six machine", Game.Dashboard().DashboardCounters.Single(task => task.PrefabPath == PageNames.Achievements).Title);
        Game.Ask(ApiHelper.AchievementCollectRewardUrl(1));
        Assert.DoesNotContain(Game.Dashboard().DashboardCounters, task => task.PrefabPath == PageNames.Achievements);
    }

    [Fact]
    public void Reached_daily_goals_stay_tasks_until_points_and_kit_are_collected()
    {
        Assert.Null(Told());
        Change(() =>
        {
            World.Deeds.Note(Manager, Deeds.SetLineup);
            World.Deeds.Note(Manager, Deeds.Run, 60);
            World.Managers.Change(Manager).Goals.Points = Goals.FullKit - Goals.Lineup.Points;
        });
        Assert.Equal(("Collect 1 daily goal", true), (Told(), PaysForMatches()));
        Game.Ask(ApiHelper.DailyQuestClaimPoints(Goals.Lineup.Type));
        Assert.Contains("kit", Told());
        Assert.False(PaysForMatches());
        Game.Ask(ApiHelper.DailyQuestClaimChest(1));
        Assert.Equal((null, true), (Told(), PaysForMatches()));

        bool PaysForMatches() => Game.Dashboard().DashboardCounters.Exists(task => task.Type == TaskKind.FiveOver);

        string? Told() => Game.Dashboard().DashboardCounters.Find(task => task.PrefabPath == PageNames.DailyQuest)?.Title;
    }

    [Fact]
    public void Gym_task_becomes_current_when_enough_sessions_have_refilled()
    {
        Change(() =>
        {
            World.Managers.Change(Manager).Reputation = Reputations.PointsOf(Gym.Level);
            foreach (int id in Club.PlayerIds) World.Cricketers.Change(World.Cricketers[id]).Fitness = 5000;
            World.Cricketers[Club.PlayerIds[0]].Fitness = 3900;
            World.Clubs.Change(Club).GymFullAt = World.Now + World.Gym.TotalOf(Club) * Gym.TimeOfASlot;
        });
        int wait = Called().TimeLeft;
        Ground.Play(TimeSpan.FromSeconds(wait - 5));
        Assert.True(Called().IsLater);
        Ground.Play(TimeSpan.FromSeconds(6));
        Assert.False(Called().IsLater);

        DashboardUrgentTask Called() => Game.Dashboard().DashboardCounters.Single(task => task.PrefabPath == PageNames.Gym);
    }

    [Fact]
    public void Home_page_recommends_the_best_available_way_to_improve_players()
    {
        Assert.Equal("SQUAD", Recommended());
        World.Managers.Change(Manager).Reputation = Reputations.PointsOf(8);
        Manager.Steps.Paid = [.. Enumerable.Range(1, 20)];
        (int fit, First().Fitness) = (First().Fitness, 3900);
        Assert.Equal("GYM", Recommended());
        First().Fitness = fit;
        Assert.Equal("TRAINING", Recommended());

        int match = Game.Dashboard().CurrentlyPlayingMatch.Id;
        World.Trainings.Schedule(Club, World.Matches[match], Focus.All[0], [new() { PlayerId = First().Id }]);
        (First().Experience, First().BattingSeam) = (SkillPoints.Most, SkillPoints.Most / 2);
        Assert.Equal("EA", Recommended());
        World.CoachCards.Draw(Manager, 1);
        Assert.Equal("PCC", Recommended());

        Cricketer First() => World.Cricketers.Change(World.Cricketers[Club.PlayerIds[0]]);
        string Recommended() => Game.Dashboard().PlayerUpgradeButtonData.Type;
    }
}
