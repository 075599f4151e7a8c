/*
 * Connects the client's requests for daily goals and achievements to the rules in World, and turns
 * the resulting state into data for the pages. The constructor pairs each operation with a
 * handler: short ones call World.Goals or World.Achievements directly, the others are methods
 * below. The goals page draws on goals, kits, actions, events and leagues for one answer.
 * Achievement cards for the page, the swap options and the gain display are built by the same
 * CreateCard, so a change there shows in each of these.
 */
namespace Vantrel.Server;

/// <summary>The operations for daily goals, their kit, and achievements.</summary>
sealed class GoalsEndpoints : Endpoints
{
    public GoalsEndpoints(World world)
        : base(world)
    {
        Map(ApiHelper.GetDailyGoals).To(ShowDailyGoals);
        Map(ApiHelper.CollectGoalPoints).To((manager, type) => RespondAfter(() => World.Goals.Collect(manager, type)));
        Map(ApiHelper.CollectGoalKit).To((manager, id) => World.Goals.OpenKit(manager));
        Map(ApiHelper.GetAchievementsPage).To(ShowAchievements);
        // used by other pages, which show no achievements until the manager has unlocked them
        Map(ApiHelper.GetActiveAchievements)
            .To(manager =>
                Reputations.LevelOf(manager) < AchievementsPage.UnlockLevel ? new() : ShowAchievements(manager)
            );
        Map(ApiHelper.GetAchievementSwaps).To(ShowSwaps);
        Map(ApiHelper.SwapAchievement)
            .To((manager, from, to) => RespondAfter(() => World.Achievements.Swap(manager, from, to)));
        Map(ApiHelper.CollectAchievementReward).To(CollectAchievement);
    }

    DailyQuestData ShowDailyGoals(Manager manager)
    {
        var goals = World.Goals;
        // The kit depends on the manager's division: 1 and 2 give the highest kit, 3 to 5 the
        // middle one, and a lower division or no league the lowest. A manager in division 4 thus
        // sees the National kit.
        var kit = World.Kits.OfGoals(manager);
        // The gym count and the kit points are capped at their targets, so a bar can't run past
        // its end. A fit squad needs 0 gym sessions, whatever the count is. Without a league, the
        // division name is empty.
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
            Kit = kit.CreateCard(),
            KitId = kit.Id,
            Event = World.GoalEvents.CreateCard(manager),
            DivisionName = World.Leagues.Find(ClubOf(manager).LeagueId)?.DivisionName ?? "",
        };
        // Without a match goal, the name, progress and rewards keep their defaults, while the
        // state, countdown and points above are filled in either way.
        if (goals.MatchGoalOf(manager) is { } goal)
            AddMatchGoal(data, goal, progress: manager.Goals.Done);
        return data;
    }

    /// <summary>
    /// Money and Glintcoins differ from goal to goal, but the points are the same for each. The
    /// progress is passed on as it is, without the cap that the gym sessions get.
    /// </summary>
    static void AddMatchGoal(DailyQuestData data, MatchGoal goal, int progress)
    {
        data.FiveOverGoalName = goal.Name;
        data.FiveOverGoalDescription = goal.Title;
        data.FiveOverProgress = progress;
        data.RequiredFiveOverProgress = goal.Target;
        data.FiveOverRewards =
        [
            new() { RewardType = "points", RewardAmount = Goals.PointsOfMatchGoal },
            new() { RewardType = "cash", RewardAmount = goal.Money },
            new() { RewardType = "glintcoins", RewardAmount = goal.Glintcoins },
        ];
    }

    AchievementsPage ShowAchievements(Manager manager)
    {
        var states = World.Achievements.StatesOf(manager);
        var active = states.Where(state => state.IsActive);
        // False sorts before true, so achievements that are done come last. The sort is stable and
        // keeps the given order within both groups.
        var inactive = states.Where(state => !state.IsActive).OrderBy(state => state.IsDone);
        int swapsLeft = World.Achievements.CountSwapsLeft(manager);
        // Only members who have used up their swaps read the caption for the countdown. Other
        // managers get an empty caption even with no swaps left, though the seconds are sent to
        // everyone.
        bool isWaitingForSwaps = World.IsMember(manager) && swapsLeft == 0;
        return new()
        {
            ActiveAchievements = [.. active.Select(state => CreateCard(state, canSwap: swapsLeft > 0))],
            InactiveAchievements = [.. inactive.Select(state => CreateCard(state))],
            SwapsRemaining = swapsLeft,
            TrackPageVisit = true,
            TimerCaption = isWaitingForSwaps ? "New swaps in" : "",
            SecondsUntilSwaps = World.Achievements.SecondsToSwaps,
            MaxMoney = Achievement.MaxTotalMoney,
            MaxGlintcoins = SumOfAll(Achievement.GetGlintcoins),
            MaxReputation = SumOfAll(Achievement.GetReputation),
            MoneyEarned = SumOfCollected(Achievement.GetMoney),
            GlintcoinsEarned = SumOfCollected(Achievement.GetGlintcoins),
            ReputationEarned = SumOfCollected(Achievement.GetReputation),
        };

        // A reward depends on the level alone, so the sum for one achievement times their number
        // is the most that can be earned. If three levels paid 1, 2 and 5, ten achievements would
        // give 10 * 8 = 80.
        int SumOfAll(Func<int, int> rewardOf) => states.Count * SumOfLevels(rewardOf, Achievement.Levels);
        int SumOfCollected(Func<int, int> rewardOf) => states.Sum(state => SumOfLevels(rewardOf, state.Collected));
        // The second argument of Range is a count, so this adds up levels 1 to the given one,
        // inclusive. With 0 levels collected, the range is empty and the sum is 0.
        static int SumOfLevels(Func<int, int> rewardOf, int levels) => Enumerable.Range(1, levels).Sum(rewardOf);
    }

    SwappableAchievements ShowSwaps(Manager manager, int id)
    {
        var options = World.Achievements.OptionsFor(manager, id);
        // These cards leave canSwap at false, as they are the choices for a swap and not
        // achievements to swap out.
        return new() { Achievements = options.ConvertAll(state => CreateCard(state)) };
    }

    CollectRewardsData CollectAchievement(Manager manager, int id)
    {
        World.Achievements.Collect(manager, id);
        return new() { Id = id, Status = ResponseStatus.Processed };
    }

    /// <param name="increase">The progress that has just been made. The card shows it separately from the value
    /// before.</param>
    public static AchievementProgress CreateGainCard(AchievementState state, int increase)
    {
        var card = CreateCard(state);
        // The state must already include the increase. With a value of 12 after a gain of 5, the
        // card shows 7 and an increase of 5, which add up to 12 again.
        card.CurrentValue = state.Value - increase;
        card.Increase = increase;
        return card;
    }

    public static AchievementProgress CreateCard(AchievementState state, bool canSwap = false)
    {
        var achievement = state.Achievement;
        // The target, rewards and picture all follow the state's current level, so they change
        // together when the level does. The description is a format string: {0} is the target and
        // {1} the daily maximum.
        int target = achievement.TargetOf(state.Level);
        // An achievement that has reached its target waits to be collected and can't be swapped,
        // even if the caller allows swaps.
        return new()
        {
            Id = state.Id,
            Title = achievement.Title,
            Description = string.Format(achievement.Description, Format.Number(target), achievement.MaxPerDay),
            CurrentValue = state.Value,
            MaxValue = target,
            Level = state.Level,
            IsCollectionPending = state.IsReached,
            CanSwap = canSwap && !state.IsReached,
            IsDone = state.IsDone,
            MoneyAward = Achievement.GetMoney(state.Level),
            GlintcoinsAward = Achievement.GetGlintcoins(state.Level),
            ReputationAward = Achievement.GetReputation(state.Level),
            TypeImageUrl = $"Achievements/{achievement.Picture}_{state.Level}",
            CoachCardAward = CreateAward(Achievement.GetCards(state.Level)),
        };
    }

    static CoachCardAward CreateAward(CardBundle cards)
    {
        // Levels without cards get an empty award, whose HasCards stays false.
        if (cards.Count == 0)
            return new();
        // Turns a name like A_B into a-b for use within a sentence. The invariant culture keeps
        // the result the same whatever the server's language settings are.
        string name = CoachCards.NameOf(cards.Level).Replace('_', '-').ToLowerInvariant();
        return new()
        {
            HasCards = true,
            CountText = $"{cards.Count}",
            Description = $"{Quantity.Of(cards.Count, $"{name} card")} for your personal coach",
        };
    }
}
