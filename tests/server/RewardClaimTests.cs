using System.Collections.Concurrent;

namespace Vantrel.Server.Tests;

public sealed class RewardClaimTests : ManagerTests
{
    const int Days = 5;
    const int ClaimsADay = 1000;
    const int AtOnce = 16;

    /// <summary>Sends 5,000 claims twice each, in random order and many at the same time.</summary>
    [Fact]
    public void Reward_that_is_claimed_many_times_at_once_is_paid_once()
    {
        var dice = new Dice(3);
        string[] goals = ["f5", "gym", "training", "setlineup"];
        for (int day = 0; day < Days; day++)
        {
            TestServer.Advance(TimeSpan.FromMinutes(20));
            TestServer.Clock.Advance(TimeSpan.FromDays(1));
            Game.GetDashboard();
            foreach (
                var (action, times) in new[]
                {
                    (Actions.FiveOverWin, 2),
                    (Actions.Run, 60),
                    (Actions.Four, 10),
                    (Actions.Six, 30),
                    (Actions.Wicket, 8),
                    (Actions.GymSession, 10),
                    (Actions.Training, 1),
                    (Actions.SetLineup, 1),
                }
            )
                World.Actions.Record(Manager, action, times);
            World.Commit();
            int powerUps = World.PowerUps.HeldBy(Manager);
            int points = Manager.Goals.Points;
            int kit = World.VictoryKits.FindNext(Manager)?.Id ?? 0;

            var claims = new List<(string Name, ApiRequest Address)>
            {
                ("free kit", ApiHelper.CollectDailyKit()),
                ("victory kit", ApiHelper.OpenVictoryKit(kit)),
            };
            claims.AddRange(goals.Select(goal => (goal, (ApiRequest)ApiHelper.CollectGoalPoints(goal))));
            claims.AddRange(
                Achievements.All.Select(one => (one.Title, (ApiRequest)ApiHelper.CollectAchievementReward(one.Id)))
            );
            claims.AddRange([
                ("power-up", ApiHelper.OpenPowerUps(1)),
                ("kit of the day", ApiHelper.CollectGoalKit(1)),
                ("bonus", ApiHelper.CollectLoginBonus()),
            ]);
            var sent = Enumerable
                .Range(0, ClaimsADay)
                .Select(_ => dice.Pick(claims))
                .SelectMany(claim => new[] { claim, claim })
                .ToArray();
            new Random(day).Shuffle(sent);
            var paid = new ConcurrentDictionary<string, int>();
            Parallel.ForEach(sent, new ParallelOptions { MaxDegreeOfParallelism = AtOnce }, claim =>
            {
                if (Game.Send(claim.Address).Status is "SUCCESS" or "PROCESSED")
                    paid.AddOrUpdate(claim.Name, 1, (_, times) => times + 1);
            });

            int Times(string claim) => paid.GetValueOrDefault(claim);
            Assert.Equal((powerUps, 1, kit > 0 ? 1 : 0), (Times("power-up"), Times("free kit"), Times("victory kit")));
            Assert.All(goals.Concat(Achievements.All.Select(one => one.Title)).Append("bonus"), claim =>
                Assert.InRange(Times(claim), 0, 1)
            );
            Assert.Equal(1, Times("f5"));
            int won =
                Times("f5") * Goals.PointsOfMatchGoal + goals.Skip(1).Sum(goal => Times(goal) * Goals.Lineup.Points);
            Assert.Equal(points + won - Times("kit of the day") * Goals.FullKit, Manager.Goals.Points);
        }
        var club = OwnClub;
        long Sum(PaymentCurrency coin) => World.PaymentsOf[(club.Id, coin)].Sum(payment => payment.Amount);
        Assert.Equal(
            (club.Money, (long)Manager.Glintcoins),
            (Sum(PaymentCurrency.Money), Sum(PaymentCurrency.Glintcoins))
        );
    }
}
