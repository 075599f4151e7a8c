/*
 * Checks that rewards claimed over and over by parallel requests are paid no more often than the
 * manager is entitled to. Each round moves the clock on a day, records deeds that reach goals,
 * notes what the manager holds, then sends shuffled claims and compares the successful answers
 * with those notes. After the last round, the club's balances must equal the sums of its recorded
 * payments.
 */
using System.Collections.Concurrent;

namespace Vantrel.Server.Tests;

public sealed class ClaimsTests : ManagerTests
{
    const int Days = 5, ClaimsADay = 1000, AtOnce = 16;

    /// <summary>Sends ten thousand claims, each of them twice, in random order and many at the same time.</summary>
    [Fact]
    public void Reward_that_is_claimed_many_times_at_once_is_paid_once()
    {
        var dice = new Dice(3);
        string[] goals = ["f5", "gym", "training", "setlineup"];
        for (int day = 0; day < Days; day++)
        {
            Ground.Play(TimeSpan.FromMinutes(20));
            Ground.Clock.Turn(TimeSpan.FromDays(1));
            Game.Dashboard();
            foreach (var (deed, times) in new[]
            {
                (Deeds.FiveOverWin, 2), (Deeds.Run, 60), (Deeds.Four, 10), (Deeds.Six, 30), (Deeds.Wicket, 8), (Deeds.GymSession, 10), (Deeds.Training, 1),
                (Deeds.SetLineup, 1),
            })
                World.Deeds.Note(Manager, deed, times);
            World.Commit();
            // Read before any claim is sent, because claims use these up or change them. A kit of
            // 0 means that none is waiting, so no victory kit may be paid.
            int powerUps = World.PowerUps.HeldBy(Manager), points = Manager.Goals.Points, kit = World.VictoryKits.Waiting(Manager)?.Id ?? 0;

            var claims = new List<(string Name, Address Address)>
            {
                ("free kit", ApiHelper.CollectDailyKit()), ("victory kit", ApiHelper.RedeemChestCards(kit)),
            };
            claims.AddRange(goals.Select(goal => (goal, (Address)ApiHelper.DailyQuestClaimPoints(goal))));
            claims.AddRange(Achievements.All.Select(one => (one.Title, (Address)ApiHelper.AchievementCollectRewardUrl(one.Id))));
            claims.AddRange([("power-up", ApiHelper.GachaRewardsUrl(1)), ("kit of the day", ApiHelper.DailyQuestClaimChest(1)),
                ("bonus", ApiHelper.CollectBonusRewardsForVideoWatch())]);
            // 1000 picks, each doubled, make 2000 requests a day.
            var sent = Enumerable.Range(0, ClaimsADay).Select(_ => dice.Pick(claims)).SelectMany(claim => new[] { claim, claim }).ToArray();
            new Random(day).Shuffle(sent);
            var paid = new ConcurrentDictionary<string, int>();
            Parallel.ForEach(sent, new ParallelOptions { MaxDegreeOfParallelism = AtOnce }, claim =>
            {
                // Up to 16 requests finish at once, so the count needs an atomic update.
                if (Game.Ask(claim.Address).Status is "SUCCESS" or "PROCESSED") paid.AddOrUpdate(claim.Name, 1, (_, times) => times + 1);
            });

            int Times(string claim) => paid.GetValueOrDefault(claim);
            Assert.Equal((powerUps, 1, kit > 0 ? 1 : 0), (Times("power-up"), Times("free kit"), Times("victory kit")));
            // Zero is allowed because a reward may not have been earned.
            Assert.All(goals.Concat(Achievements.All.Select(one => one.Title)).Append("bonus"), claim => Assert.InRange(Times(claim), 0, 1));
            Assert.Equal(1, Times("f5"));
            // Skip(1) leaves out "f5", which has its own points, so it must stay first in goals.
            int won = Times("f5") * Goals.PointsOfMatchGoal + goals.Skip(1).Sum(goal => Times(goal) * Goals.Lineup.Points);
            Assert.Equal(points + won - Times("kit of the day") * Goals.FullKit, Manager.Goals.Points);
        }
        var club = Own;
        long Sum(Coin coin) => World.PaymentsOf[(club.Id, coin)].Sum(payment => payment.Amount);
        // Covers all recorded payments, not just those of these days.
        Assert.Equal((club.Money, (long)Manager.Glintcoins), (Sum(Coin.Money), Sum(Coin.Glintcoins)));
    }
}
