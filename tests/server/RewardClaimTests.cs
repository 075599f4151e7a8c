using System.Collections.Concurrent;

namespace Vantrel.Server.Tests;

/// <summary>
/// Claims rewards again and again, many at the same time: thousands of claims, each sent twice and in random order.
/// </summary>
public sealed class RewardClaimTests : ManagerTests
{
    const int Days = 5;
    const int ClaimsADay = 1000;
    const int MaxSimultaneousClaims = 16;

    const string MatchGoal = "f5";
    static readonly string[] dailyGoals = ["gym", "training", "setlineup"];

    readonly Dice dice = new(3);

    /// <summary>Claims every reward again and again, in random order and at the same time, on several days.</summary>
    [Fact]
    public void Reward_that_is_claimed_many_times_at_once_is_paid_once()
    {
        for (int day = 0; day < Days; day++)
        {
            BeginDayAndReachGoals();
            int heldPowerUps = World.PowerUps.HeldBy(Manager);
            int pointsBefore = Manager.Goals.Points;
            int victoryKitId = World.VictoryKits.FindNext(Manager)?.Id ?? 0;

            var payments = SendClaims(day, victoryKitId);

            Assert.Equal(1, payments["free kit"]);
            Assert.Equal(1, payments[MatchGoal]);
            Assert.Equal(victoryKitId > 0 ? 1 : 0, payments.GetValueOrDefault("victory kit"));
            Assert.Equal(heldPowerUps, payments.GetValueOrDefault("power-up"));
            // not all of the others can be claimed every day
            string[] others = [.. dailyGoals, .. Achievements.All.Select(achievement => achievement.Title), "bonus"];
            Assert.All(others, reward => Assert.InRange(payments.GetValueOrDefault(reward), 0, 1));
            AssertGoalPointsAddUp(pointsBefore, payments);
        }

        // no payment has been lost, and none has been made without an entry in the ledger
        Assert.Equal(OwnClub.Money, SumPayments(PaymentCurrency.Money));
        Assert.Equal(Manager.Glintcoins, SumPayments(PaymentCurrency.Glintcoins));
    }

    /// <summary>The points of goals fill the kit of the day, and opening it uses them up.</summary>
    void AssertGoalPointsAddUp(int pointsBefore, ConcurrentDictionary<string, int> payments)
    {
        int earnedPoints = Goals.PointsOfMatchGoal + dailyGoals.Sum(CountPayments) * Goals.Lineup.Points;
        int usedPoints = CountPayments("kit of the day") * Goals.FullKit;
        Assert.Equal(pointsBefore + earnedPoints - usedPoints, Manager.Goals.Points);

        int CountPayments(string reward) => payments.GetValueOrDefault(reward);
    }

    long SumPayments(PaymentCurrency currency) =>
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

    /// <summary>Sends many claims for all kinds of rewards, and returns how often each reward was paid.</summary>
    ConcurrentDictionary<string, int> SendClaims(int day, int victoryKitId)
    {
        List<(string Reward, ApiRequest Request)> claims =
        [
            ("free kit", ApiHelper.CollectDailyKit()),
            ("victory kit", ApiHelper.OpenVictoryKit(victoryKitId)),
            (MatchGoal, ApiHelper.CollectGoalPoints(MatchGoal)),
            .. dailyGoals.Select(goal => (goal, (ApiRequest)ApiHelper.CollectGoalPoints(goal))),
            .. Achievements.All.Select(achievement =>
                (achievement.Title, (ApiRequest)ApiHelper.CollectAchievementReward(achievement.Id))
            ),
            ("power-up", ApiHelper.OpenPowerUps(1)),
            ("kit of the day", ApiHelper.CollectGoalKit(1)),
            ("bonus", ApiHelper.CollectLoginBonus()),
        ];
        var sentClaims = Enumerable
            .Range(0, ClaimsADay)
            .Select(_ => dice.Pick(claims))
            .SelectMany(claim => new[] { claim, claim })
            .ToArray();
        new Random(day).Shuffle(sentClaims);

        var payments = new ConcurrentDictionary<string, int>();
        var options = new ParallelOptions { MaxDegreeOfParallelism = MaxSimultaneousClaims };
        Parallel.ForEach(sentClaims, options, claim =>
        {
            if (Game.Send(claim.Request).Status is "SUCCESS" or "PROCESSED")
                payments.AddOrUpdate(claim.Reward, 1, (_, count) => count + 1);
        });
        return payments;
    }
}
