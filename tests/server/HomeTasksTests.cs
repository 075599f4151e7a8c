namespace Vantrel.Server.Tests;

/// <summary>Tests the tasks on the home page, and the red dots that mark them in the menu.</summary>
public sealed class HomeTasksTests : ManagerTests
{
    Club Club => OwnClub;

    Cricketer EditFirstPlayer() => World.Cricketers.Edit(World.Cricketers[Club.PlayerIds[0]]);

    List<DashboardTask> GetTasks() => Game.GetDashboard().Tasks;

    List<string> GetPagesMarkedInMenu() =>
        [.. GetTasks().Select(task => task.FeatureLabel).Where(label => label != "")];

    /// <summary>Unlocks all pages that improve players, for a manager who has done the first steps.</summary>
    void UnlockPages()
    {
        World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(8);
        Manager.Steps.Paid = [.. Enumerable.Range(1, 20)];
    }

    static void MakeTired(Cricketer player) => player.Fitness = 3900;

    static void MakeReadyForAcademy(Cricketer player)
    {
        player.Experience = SkillPoints.Max;
        player.BattingSeam = SkillPoints.Max / 2;
    }

    /// <summary>A red dot in the menu marks each page on which the manager has something to do.</summary>
    [Fact]
    public void Menu_marks_the_gym_once_it_is_unlocked()
    {
        MakeTired(EditFirstPlayer());
        Assert.DoesNotContain("Gym", GetPagesMarkedInMenu());

        UnlockPages();

        Assert.Contains("Gym", GetPagesMarkedInMenu());
    }

    /// <summary>
    /// Every manager can set a line-up for the next fixture, open a free kit in the shop, give a jersey to the scout, and
    /// send a player to the academy.
    /// </summary>
    [Fact]
    public void Menu_marks_four_pages_for_every_manager_who_has_unlocked_them()
    {
        Assert.DoesNotContain("Scout", GetPagesMarkedInMenu());

        UnlockPages();

        Assert.Equal(["Fixtures", "Shop", "Scout", "EliteAcademy"], GetPagesMarkedInMenu());
    }

    [Fact]
    public void Menu_marks_the_personal_coach_while_the_manager_has_a_coach_card()
    {
        UnlockPages();
        Assert.DoesNotContain("PersonalCoach", GetPagesMarkedInMenu());

        GiveCoachCard();

        Assert.Contains("PersonalCoach", GetPagesMarkedInMenu());
    }

    void GiveCoachCard() => ChangeWorld(() => World.CoachCards.Draw(Manager, level: 1));

    [Fact]
    public void Gym_task_on_the_home_page_leads_to_the_gym()
    {
        MakeTired(EditFirstPlayer());

        UnlockPages();

        var gymTask = GetTasks().Single(task => task.FeatureLabel == "Gym");
        Assert.Equal(PageNames.Gym, gymTask.PageName);
    }

    /// <summary>The scout needs a jersey with talent points to find a better player.</summary>
    [Theory]
    [InlineData(1000, true), InlineData(0, false)]
    public void Menu_marks_the_scout_only_if_a_jersey_has_talent_points(int talentPoints, bool isMarked)
    {
        UnlockPages();

        ChangeWorld(() => World.Managers.Edit(Manager).Scouting.Epic.Talent = talentPoints);

        Assert.Equal(isMarked, GetPagesMarkedInMenu().Contains("Scout"));
    }

    const int CommonRarity = 1;

    [Fact]
    public void Menu_marks_the_scout_while_a_player_found_with_a_jersey_is_waiting()
    {
        UnlockPages();
        CallPlayerWithJersey();
        Assert.Contains("Scout", GetPagesMarkedInMenu());
    }

    /// <summary>Uses up a jersey, for which the scout finds a player who waits to join the club.</summary>
    void CallPlayerWithJersey() =>
        ChangeWorld(() =>
        {
            Manager.Scouting.GainsOf(CommonRarity).Jerseys = 1;
            // every manager has an epic jersey, which would also mark the scout if it had talent points
            Manager.Scouting.Epic.Talent = 0;
            World.ScoutJerseys.Call(Manager, CommonRarity);
        });

    /// <summary>Players with enough experience can learn new abilities at the academy.</summary>
    [Fact]
    public void Menu_marks_the_academy_until_the_player_has_been_sent_there()
    {
        UnlockPages();
        var player = EditFirstPlayer();
        MakeReadyForAcademy(player);
        Assert.Contains("EliteAcademy", GetPagesMarkedInMenu());

        ChangeWorld(() => World.Academy.SendPlayer(Club, player, Trait.All[0]));
        Assert.DoesNotContain("EliteAcademy", GetPagesMarkedInMenu());
    }

    /// <summary>The line-up comes first when a manager prepares for a match, and training second.</summary>
    [Fact]
    public void Menu_marks_training_once_the_lineup_is_saved()
    {
        UnlockPages();
        Assert.DoesNotContain("Training", GetPagesMarkedInMenu());

        SaveLineupForAllMatches();

        Assert.Contains("Training", GetPagesMarkedInMenu());
    }

    void SaveLineupForAllMatches()
    {
        // requests and the server's data have different numbers for a line-up that is used in all matches
        const int AllMatchesInRequest = -1;
        const int AllMatches = 0;
        var proposal = Game.Send(ApiHelper.GetLineup(AllMatchesInRequest));
        ChangeWorld(() =>
            World.Lineups.Save(Club, AllMatches, Lineups.Usual, proposal.BatFirstOrder, proposal.BowlFirstOrder)
        );
    }

    [Fact]
    public void Home_page_shows_a_live_league_match_before_a_friendly()
    {
        var leagueMatch = FindAwayMatchInLeague();
        var opponent = World.Clubs[leagueMatch.HomeId];
        var friendly = World.ClubMatches.Arrange(Friendlies.Kind, Club, opponent, World.Now);
        BeginMatches(leagueMatch, friendly);

        var home = Game.GetDashboard();
        Assert.Equal(leagueMatch.Id, home.CurrentOrNextMatch.Id);
        Assert.Equal([leagueMatch.Id, friendly.Id], home.Slides.Take(2).Select(banner => banner.MatchData.Id));
    }

    /// <summary>A match is played with the skills that the players have when it begins.</summary>
    [Fact]
    public void Home_page_shows_the_teams_strength_at_the_start_of_a_live_match()
    {
        BeginMatches(FindAwayMatchInLeague());
        var atStart = Game.GetDashboard();

        ScaleSkills(.5f);

        var later = Game.GetDashboard();
        Assert.True(later.BattingStars < atStart.BattingStars);
        Assert.Equal(GetStrengths(atStart.CurrentOrNextMatch), GetStrengths(later.CurrentOrNextMatch));

        static (float Home, float Away) GetStrengths(Match match) =>
            (match.HomeTeamBattingStrength, match.AwayTeamBattingStrength);
    }

    /// <summary>Returns a match that the manager's club plays away.</summary>
    ClubMatch FindAwayMatchInLeague() => World.Matches.First(match => match.AwayId == Club.Id && match.LeagueId != 0);

    void BeginMatches(params ClubMatch[] matches) =>
        ChangeWorld(() =>
        {
            foreach (var match in matches)
                World.Matches.Edit(match).Status = MatchStatus.Live;
        });

    /// <summary>
    /// The home page has room for few tasks. Points can still be collected after the match, but nobody can prepare for it
    /// then.
    /// </summary>
    [Fact]
    public void Next_league_match_comes_before_daily_goals_to_collect()
    {
        ReachLineupGoalWhosePointsFillKit();

        var tasks = GetTasks();

        int matchPlace = tasks.FindIndex(task => task.Type == TaskKind.Lineup);
        int goalsPlace = tasks.FindIndex(task => task.PageName == PageNames.DailyGoals);
        Assert.InRange(matchPlace, 0, goalsPlace - 1);
    }

    /// <summary>Tasks that can wait are listed below the urgent ones.</summary>
    [Fact]
    public void Match_can_wait_once_its_lineup_is_saved()
    {
        var friendly = ArrangeFriendlyInAnHour();
        Assert.False(FindMatchTask().CanWait);

        SaveProposedLineup(friendly);

        Assert.True(FindMatchTask().CanWait);

        DashboardTask FindMatchTask() => GetTasks().Single(task => task.Type == "OTHER_MATCH");
    }

    [Fact]
    public void Tasks_that_can_wait_are_listed_last()
    {
        SaveProposedLineup(ArrangeFriendlyInAnHour());

        var canWait = GetTasks().ConvertAll(task => task.CanWait);

        Assert.Contains(true, canWait);
        Assert.Equal(canWait.Order(), canWait);
    }

    ClubMatch ArrangeFriendlyInAnHour()
    {
        var opponent = World.Clubs.First(club => club.Id != Club.Id);
        var friendly = World.ClubMatches.Arrange(Friendlies.Kind, Club, opponent, World.Now + WorldClock.Hour);
        World.Commit();
        return friendly;
    }

    void SaveProposedLineup(ClubMatch match)
    {
        var lineup = Game.Send(ApiHelper.GetLineup(match.Id));
        Game.ExpectSuccess(ApiHelper.SaveLineup(match.Id, LineupForm.Of(lineup.BatFirstOrder, lineup.BowlFirstOrder)));
    }

    /// <summary>
    /// Players are tired if their fitness is below 4000. Each gym session adds 40 points, so a player with 3000 needs
    /// 25.
    /// </summary>
    [Theory]
    [InlineData(24, 1_000_000, false)]
    [InlineData(25, 1_000_000, true)]
    [InlineData(25, 0, false)]
    public void Home_page_recommends_the_gym_only_with_enough_sessions_and_money(
        int freeSessions,
        int money,
        bool isRecommended
    )
    {
        UnlockPages();
        EditFirstPlayer().Fitness = 3000;

        SetGymSessions(freeSessions);
        SetMoney(money);

        Assert.Equal(isRecommended, GetPagesMarkedInMenu().Contains("Gym"));
    }

    /// <summary>Sets how many of the gym's sessions are free. The others are refilled one after the other.</summary>
    void SetGymSessions(int free)
    {
        int used = World.Gym.TotalSlotsOf(Club) - free;
        ChangeWorld(() => World.Clubs.Edit(Club).GymFullAt = World.Now + used * (long)Gym.SlotRefillTime);
    }

    /// <summary>
    /// The time machine completes a skill level, which has 1000 points. A bowler with 9900 needs only 100 more, so
    /// training is cheaper.
    /// </summary>
    [Theory]
    [InlineData(9100, true), InlineData(9900, false)]
    public void Home_page_recommends_the_time_machine_unless_the_level_is_nearly_completed(
        int bowling,
        bool isRecommended
    )
    {
        ChangeWorld(() =>
        {
            World.Pyramid.AddClub(World.Clubs.Edit(Club));
            World.Managers.Edit(Manager).Glintcoins = 100_000;
        });

        SetSquad(age: 20, bowling);

        Assert.Equal(isRecommended, GetTasks().Exists(task => task.Type == "TIME_MACHINE"));
    }

    /// <summary>Makes all players of the club equally old and equally good bowlers.</summary>
    void SetSquad(long age, int bowling) =>
        ChangeWorld(() =>
        {
            foreach (var player in World.PlayersOf(Club).ConvertAll(World.Cricketers.Edit))
            {
                player.BowlingMain = bowling;
                player.BornAt = World.Now - age * Core.Player.DaysAYear * WorldClock.Day;
            }
        });

    /// <summary>The achievement "Six machine" is to hit twenty sixes, the best shots in cricket.</summary>
    [Fact]
    public void Reached_achievement_stays_a_task_until_it_is_collected()
    {
        const int SixMachine = 1;
        UnlockAchievements();
        ChangeWorld(() => World.Actions.Record(Manager, Actions.Six, times: 20));
        var achievementTask = GetTasks().Single(task => task.PageName == PageNames.Achievements);
        Assert.Contains("Six machine", achievementTask.Title);

        Game.Send(ApiHelper.CollectAchievementReward(SixMachine));
        Assert.DoesNotContain(GetTasks(), task => task.PageName == PageNames.Achievements);
    }

    void UnlockAchievements() => SetManagerLevel(AchievementsPage.UnlockLevel);

    /// <summary>Each daily goal has points, which fill a kit. A full kit contains a reward.</summary>
    [Fact]
    public void Reached_daily_goals_stay_tasks_until_points_and_kit_are_collected()
    {
        Assert.Null(GetTitleOfTask());

        ReachLineupGoalWhosePointsFillKit();
        Assert.Equal("Collect 1 daily goal", GetTitleOfTask());

        Game.Send(ApiHelper.CollectGoalPoints(Goals.Lineup.Type));
        Assert.Contains("kit", GetTitleOfTask());

        Game.Send(ApiHelper.CollectGoalKit(cardPackageId: 1));
        Assert.Null(GetTitleOfTask());

        string? GetTitleOfTask() => GetTasks().Find(task => task.PageName == PageNames.DailyGoals)?.Title;
    }

    /// <summary>Reached goals earn points that fill a kit. While it is full, no more points can be collected.</summary>
    [Fact]
    public void Reached_match_goal_is_not_a_task_while_a_full_kit_must_be_opened_first()
    {
        ReachMatchGoal();

        FillKit();
        Assert.False(IsMatchGoalATask());

        OpenKit();
        Assert.True(IsMatchGoalATask());

        bool IsMatchGoalATask() => GetTasks().Exists(task => task.Type == TaskKind.FiveOver);
    }

    /// <summary>The first goal of each manager is to score 60 runs in five-over matches.</summary>
    void ReachMatchGoal() => ChangeWorld(() => World.Actions.Record(Manager, Actions.Run, times: 60));

    void FillKit() => ChangeWorld(() => World.Managers.Edit(Manager).Goals.Points = Goals.FullKit);

    void OpenKit() => Game.ExpectSuccess(ApiHelper.CollectGoalKit(cardPackageId: 1));

    /// <summary>
    /// Reaches the daily goal to set a line-up. Its points are just enough to fill the manager's kit.
    /// </summary>
    void ReachLineupGoalWhosePointsFillKit() =>
        ChangeWorld(() =>
        {
            World.Actions.Record(Manager, Actions.SetLineup);
            World.Managers.Edit(Manager).Goals.Points = Goals.FullKit - Goals.Lineup.Points;
        });

    /// <summary>The gym's sessions refill with time. Until there are enough, the task is one that can wait.</summary>
    [Fact]
    public void Gym_task_becomes_current_when_enough_sessions_have_refilled()
    {
        TireOnePlayer();
        SetGymSessions(free: 0);
        var timeToWait = TimeSpan.FromSeconds(GetGymTask().TimeLeft);
        var fiveSeconds = TimeSpan.FromSeconds(5);

        TestServer.Advance(timeToWait - fiveSeconds);
        Assert.True(GetGymTask().CanWait);

        TestServer.Advance(2 * fiveSeconds);
        Assert.False(GetGymTask().CanWait);
    }

    DashboardTask GetGymTask() => GetTasks().Single(task => task.PageName == PageNames.Gym);

    /// <summary>Unlocks the gym, which only one player of the club needs.</summary>
    void TireOnePlayer() =>
        ChangeWorld(() =>
        {
            World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(Gym.MinLevel);
            foreach (var player in World.PlayersOf(Club))
                World.Cricketers.Edit(player).Fitness = 5000;
            MakeTired(World.PlayersOf(Club)[0]);
        });

    /// <summary>Returns the page on which the home page proposes to improve players next.</summary>
    string GetRecommendedPage() => Game.GetDashboard().PlayerUpgradeButtonData.Type;

    [Fact]
    public void New_manager_is_led_to_the_squad_to_improve_players()
    {
        Assert.Equal("SQUAD", GetRecommendedPage());
    }

    [Fact]
    public void Manager_with_a_tired_player_is_led_to_the_gym()
    {
        UnlockPages();
        MakeTired(EditFirstPlayer());
        Assert.Equal("GYM", GetRecommendedPage());
    }

    [Fact]
    public void Manager_with_fresh_players_is_led_to_training()
    {
        UnlockPages();
        Assert.Equal("TRAINING", GetRecommendedPage());
    }

    /// <summary>Training needs no more attention once it is scheduled for the next match.</summary>
    [Fact]
    public void Manager_who_has_scheduled_training_is_led_to_the_academy()
    {
        UnlockPages();
        ScheduleTraining();
        MakeReadyForAcademy(EditFirstPlayer());

        Assert.Equal(EliteAcademy, GetRecommendedPage());
    }

    // the names of recommended pages in responses
    const string EliteAcademy = "EA";
    const string PersonalCoach = "PCC";

    [Fact]
    public void Manager_with_a_coach_card_is_led_to_the_personal_coach_rather_than_the_academy()
    {
        UnlockPages();
        ScheduleTraining();
        MakeReadyForAcademy(EditFirstPlayer());
        Assert.Equal(EliteAcademy, GetRecommendedPage());

        GiveCoachCard();

        Assert.Equal(PersonalCoach, GetRecommendedPage());
    }

    void ScheduleTraining()
    {
        var nextMatch = World.Matches[Game.GetDashboard().CurrentOrNextMatch.Id];
        World.Trainings.Schedule(Club, nextMatch, FocusArea.All[0], [new() { PlayerId = Club.PlayerIds[0] }]);
    }
}
