namespace Vantrel.Server;

/// <summary>The operations for daily goals, their kit, and achievements.</summary>
sealed class GoalsEndpoints : Endpoints
{
    public GoalsEndpoints(World world)
        : base(world)
    {
        Map(ApiHelper.GetDailyGoals).To(Show);
        Map(ApiHelper.CollectGoalPoints).To((manager, type) => RespondAfter(() => World.Goals.Collect(manager, type)));
        Map(ApiHelper.CollectGoalKit).To((manager, id) => World.Goals.OpenKit(manager));
        Map(ApiHelper.GetAchievementsPage).To(Achievements);
        // used by other pages, which show no achievements until the manager has unlocked them
        Map(ApiHelper.GetActiveAchievements)
            .To(manager => Reputations.LevelOf(manager) < AchievementsPage.UnlockLevel ? new() : Achievements(manager));
        Map(ApiHelper.GetAchievementSwaps)
            .To(
                (manager, id) =>
                    new SwappableAchievements
                    {
                        Achievements = World
                            .Achievements.OptionsFor(manager, id)
                            .ConvertAll(state => CreateCard(state)),
                    }
            );
        Map(ApiHelper.SwapAchievement)
            .To((manager, from, to) => RespondAfter(() => World.Achievements.Swap(manager, from, to)));
        Map(ApiHelper.CollectAchievementReward)
            .To(
                (manager, id) =>
                {
                    World.Achievements.Collect(manager, id);
                    return new CollectRewardsData { Id = id, Status = ResponseStatus.Processed };
                }
            );
    }

    DailyQuestData Show(Manager manager)
    {
        var goals = World.Goals;
        var kit = World.Kits.OfGoals(manager);
        var data = new DailyQuestData
        {
            GymGoalState = goals.StateOf(manager, Goals.Gym),
            GymSessionCount = Math.Min(World.Actions.Today(manager).CountOf(Actions.GymSession), Goals.Gym.Target),
            RequiredGymSessions = goals.IsSquadFit(manager) ? 0 : Goals.Gym.Target,
            GymPoints = Goals.Gym.Points,
            TrainingGoalState = goals.StateOf(manager, Goals.Training),
            TrainingPoints = Goals.Training.Points,
            LineupGoalState = goals.StateOf(manager, Goals.Lineup),
            SetLineupPoints = Goals.Lineup.Points,
            FiveOverGoalState = goals.StateOfMatchGoal(manager),
            SecondsUntilFiveOverGoal = goals.SecondsToMatchGoal(manager),
            FiveOverPoints = Goals.PointsOfMatchGoal,
            CanCollectKit = Goals.HasFullKit(manager),
            CurrentKitPoints = Math.Min(manager.Goals.Points, Goals.FullKit),
            MaxKitPoints = Goals.FullKit,
            Kit = kit.Show(),
            KitId = kit.Id,
            Event = World.GoalEvents.Show(manager),
            DivisionName = World.Leagues.Find(ClubOf(manager).LeagueId)?.DivisionName ?? "",
        };
        if (goals.MatchGoalOf(manager) is not { } goal)
            return data;
        data.FiveOverGoalName = goal.Name;
        data.FiveOverGoalDescription = goal.Title;
        data.FiveOverProgress = manager.Goals.Done;
        data.RequiredFiveOverProgress = goal.Target;
        data.FiveOverRewards =
        [
            new() { RewardType = "points", RewardAmount = Goals.PointsOfMatchGoal },
            new() { RewardType = "cash", RewardAmount = goal.Money },
            new() { RewardType = "glintcoins", RewardAmount = goal.Glintcoins },
        ];
        return data;
    }

    AchievementsPage Achievements(Manager manager)
    {
        var states = World.Achievements.Of(manager);
        int swaps = World.Achievements.SwapsLeft(manager);
        bool isMember = World.IsMember(manager);
        return new()
        {
            ActiveAchievements =
            [
                .. states.Where(state => state.IsActive).Select(state => CreateCard(state, canSwap: swaps > 0)),
            ],
            InactiveAchievements =
            [
                .. states
                    .Where(state => !state.IsActive)
                    .OrderBy(state => state.IsDone)
                    .Select(state => CreateCard(state)),
            ],
            SwapsRemaining = swaps,
            TrackPageVisit = true,
            TimerCaption = isMember && swaps == 0 ? "New swaps in" : "",
            SecondsUntilSwaps = World.Achievements.SecondsToSwaps,
            MaxMoney = Achievement.MaxTotalMoney,
            MaxGlintcoins = All(Achievement.Glintcoins),
            MaxReputation = All(Achievement.Reputation),
            MoneyEarned = Earned(Achievement.Money),
            GlintcoinsEarned = Earned(Achievement.Glintcoins),
            ReputationEarned = Earned(Achievement.Reputation),
        };

        int All(Func<int, int> reward) => states.Count * Sum(reward, Achievement.Levels);
        int Earned(Func<int, int> reward) => states.Sum(state => Sum(reward, state.Collected));
        static int Sum(Func<int, int> reward, int levels) => Enumerable.Range(1, levels).Sum(reward);
    }

    /// <param name="increased">The progress that has just been made. The card shows it separately from the value
    /// before.</param>
    public static AchievementProgress CreateGainCard(AchievementState state, int increased)
    {
        var card = CreateCard(state);
        card.CurrentValue = state.Value - increased;
        card.Increase = increased;
        return card;
    }

    public static AchievementProgress CreateCard(AchievementState state, bool canSwap = false)
    {
        var achievement = state.Achievement;
        int target = achievement.TargetOf(state.Level);
        return new()
        {
            Id = state.Id,
            Title = achievement.Title,
            Description = string.Format(achievement.Description, Format.Number(target)),
            CurrentValue = state.Value,
            MaxValue = target,
            Level = state.Level,
            IsCollectionPending = state.IsReached,
            CanSwap = canSwap && !state.IsReached,
            IsDone = state.IsDone,
            MoneyAward = Achievement.Money(state.Level),
            GlintcoinsAward = Achievement.Glintcoins(state.Level),
            ReputationAward = Achievement.Reputation(state.Level),
            TypeImageUrl = $"Achievements/{achievement.Picture}_{state.Level}",
            CoachCardAward = CreateCard(Achievement.Cards(state.Level)),
        };
    }

    static CoachCardAward CreateCard(CardBundle cards)
    {
        if (cards.Count == 0)
            return new();
        string name = CoachCards.NameOf(cards.Level).Replace('_', '-').ToLowerInvariant();
        return new()
        {
            HasCards = true,
            CountText = $"{cards.Count}",
            Description = $"{Quantity.Of(cards.Count, $"{name} card")} for your personal coach",
        };
    }
}
