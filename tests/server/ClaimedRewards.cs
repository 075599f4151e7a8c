using System.Collections.Concurrent;

namespace Vantrel.Server.Tests;

/// <summary>
/// A manager who claims every reward again and again on five days. There are thousands of claims, each sent twice, in
/// random order, and many at the same time.
/// </summary>
public sealed class ClaimedRewards : ManagerTests
{
    const int DayCount = 5;
    const int ClaimsADay = 1000;
    const int MaxSimultaneousClaims = 16;

    internal const string FreeKit = "free kit";
    internal const string VictoryKit = "victory kit";
    internal const string PowerUp = "power-up";
    internal const string KitOfTheDay = "kit of the day";
    internal const string Bonus = "bonus";

    /// <summary>The names of goals in requests.</summary>
    internal const string MatchGoal = "f5";
    internal const string GymGoal = "gym";
    internal const string TrainingGoal = "training";
    internal const string LineupGoal = "setlineup";
    internal static readonly string[] DailyGoals = [GymGoal, TrainingGoal, LineupGoal];

    readonly Dice dice = new(3);

    readonly List<ClaimDay> days = [];

    /// <summary>
    /// Lets the manager claim every reward again and again on five days, and returns how often each was paid. All tests
    /// share these days, because they take long.
    /// </summary>
    internal List<ClaimDay> ClaimAllRewardsManyTimesOnFiveDays()
    {
        while (days.Count < DayCount)
            days.Add(ClaimAllRewardsManyTimes(shuffleSeed: days.Count));
        return days;
    }

    ClaimDay ClaimAllRewardsManyTimes(int shuffleSeed)
    {
        BeginDayAndReachGoals();
        int victoryKitId = World.VictoryKits.FindNext(Manager)?.Id ?? 0;
        var day = new ClaimDay
        {
            HeldVictoryKits = victoryKitId > 0 ? 1 : 0,
            HeldPowerUps = World.PowerUps.HeldBy(Manager),
            PointsBefore = Manager.Goals.Points,
        };
        SendClaims(day, victoryKitId, shuffleSeed);
        day.PointsAfter = Manager.Goals.Points;
        return day;
    }

    internal new Manager Manager => base.Manager;
    internal new Club OwnClub => base.OwnClub;

    internal long SumPayments(PaymentCurrency currency) =>
        World.PaymentsOf[(OwnClub.Id, currency)].Sum(payment => payment.Amount);

    void BeginDayAndReachGoals()
    {
        TestServer.Advance(TimeSpan.FromMinutes(20));
        TestServer.Clock.Advance(TimeSpan.FromDays(1));
        Game.GetDashboard();
        ChangeWorld(() =>
        {
            World.Actions.Record(Manager, Actions.FiveOverWin, 2);
            World.Actions.Record(Manager, Actions.Run, 60);
            World.Actions.Record(Manager, Actions.Four, 10);
            World.Actions.Record(Manager, Actions.Six, 30);
            World.Actions.Record(Manager, Actions.Wicket, 8);
            World.Actions.Record(Manager, Actions.GymSession, 10);
            World.Actions.Record(Manager, Actions.Training, 1);
            World.Actions.Record(Manager, Actions.SetLineup, 1);
        });
    }

    /// <summary>Sends many claims for all kinds of rewards, and counts how often each reward is paid.</summary>
    void SendClaims(ClaimDay day, int victoryKitId, int shuffleSeed)
    {
        List<(string Reward, ApiRequest Request)> claims =
        [
            (FreeKit, ApiHelper.CollectDailyKit()),
            (VictoryKit, ApiHelper.OpenVictoryKit(victoryKitId)),
            (MatchGoal, ApiHelper.CollectGoalPoints(MatchGoal)),
            .. DailyGoals.Select(goal => (goal, (ApiRequest)ApiHelper.CollectGoalPoints(goal))),
            .. Achievements.All.Select(achievement =>
                (achievement.Title, (ApiRequest)ApiHelper.CollectAchievementReward(achievement.Id))
            ),
            (PowerUp, ApiHelper.OpenPowerUps(1)),
            (KitOfTheDay, ApiHelper.CollectGoalKit(1)),
            (Bonus, ApiHelper.CollectLoginBonus()),
        ];
        var sentClaims = Enumerable
            .Range(0, ClaimsADay)
            .Select(_ => dice.Pick(claims))
            .SelectMany(claim => new[] { claim, claim })
            .ToArray();
        new Random(shuffleSeed).Shuffle(sentClaims);

        var options = new ParallelOptions { MaxDegreeOfParallelism = MaxSimultaneousClaims };
        Parallel.ForEach(sentClaims, options, claim =>
        {
            if (Game.Send(claim.Request).Status is "SUCCESS" or "PROCESSED")
                day.AddPayment(claim.Reward);
        });
    }
}

/// <summary>A day on which the manager has claimed every reward again and again.</summary>
sealed class ClaimDay
{
    readonly ConcurrentDictionary<string, int> payments = [];

    /// <summary>How many kits and power-ups the manager could open on this day.</summary>
    public int HeldVictoryKits,
        HeldPowerUps;

    /// <summary>How many kits and power-ups the manager has opened on this day.</summary>
    public int OpenedVictoryKits => CountPayments(ClaimedRewards.VictoryKit);
    public int OpenedPowerUps => CountPayments(ClaimedRewards.PowerUp);

    /// <summary>The points of goals before and after all claims.</summary>
    public int PointsBefore,
        PointsAfter;

    public void AddPayment(string reward) => payments.AddOrUpdate(reward, 1, (_, count) => count + 1);

    /// <summary>The points that the manager has earned by reaching goals on this day.</summary>
    public int EarnedPoints =>
        CountPayments(ClaimedRewards.MatchGoal) * Goals.PointsOfMatchGoal
        + ClaimedRewards.DailyGoals.Sum(CountPayments) * Goals.Lineup.Points;

    /// <summary>The points that the manager has spent on kits on this day.</summary>
    public int SpentPoints => CountPayments(ClaimedRewards.KitOfTheDay) * Goals.FullKit;

    /// <summary>How often a reward was paid on this day.</summary>
    public int CountPayments(string reward) => payments.GetValueOrDefault(reward);
}
