namespace Vantrel.Server.Tests;

/// <summary>
/// Tests that no reward is paid twice, however often and however simultaneously it is claimed. See
/// <see cref="ClaimedRewards"/>.
/// </summary>
public sealed class RewardClaimTests(ClaimedRewards claimedRewards) : IClassFixture<ClaimedRewards>
{
    /// <summary>
    /// The manager has claimed all rewards again and again on five days. These two are available every day.
    /// </summary>
    [Theory, InlineData(ClaimedRewards.FreeKit), InlineData(ClaimedRewards.MatchGoal)]
    public void Daily_reward_that_is_claimed_many_times_at_once_is_paid_once_a_day(string reward)
    {
        var paymentsPerDay = claimedRewards.Days.Select(day => day.CountPayments(reward));
        Assert.Equal([1, 1, 1, 1, 1], paymentsPerDay);
    }

    /// <summary>
    /// A victory earns a kit. The manager has played on five days, and tried to open the kit many times on each of
    /// them.
    /// </summary>
    [Fact]
    public void Victory_kit_is_opened_once_however_often_the_manager_tries()
    {
        Assert.Contains(claimedRewards.Days, day => day.HasVictoryKit);
        Assert.All(claimedRewards.Days, day =>
        {
            int availableKits = day.HasVictoryKit ? 1 : 0;
            int openedKits = day.CountPayments(ClaimedRewards.VictoryKit);
            Assert.Equal(availableKits, openedKits);
        });
    }

    /// <summary>
    /// A power-up is a random reward. On each of five days, the manager has tried to open many more than they held.
    /// </summary>
    [Fact]
    public void Managers_can_open_only_as_many_power_ups_as_they_hold()
    {
        Assert.Contains(claimedRewards.Days, day => day.HeldPowerUps > 0);
        Assert.All(claimedRewards.Days, day =>
        {
            int openedPowerUps = day.CountPayments(ClaimedRewards.PowerUp);
            Assert.Equal(day.HeldPowerUps, openedPowerUps);
        });
    }

    /// <summary>
    /// The manager has claimed all rewards again and again on five days. Not all of these are available every day.
    /// </summary>
    [Fact]
    public void No_goal_achievement_or_bonus_is_paid_twice_a_day()
    {
        var achievements = Achievements.All.Select(achievement => achievement.Title);
        string[] rewards = [.. ClaimedRewards.DailyGoals, .. achievements, ClaimedRewards.Bonus];

        Assert.NotEmpty(claimedRewards.Days);
        foreach (string reward in rewards)
            Assert.All(claimedRewards.Days, day => Assert.InRange(day.CountPayments(reward), 0, 1));
    }

    /// <summary>The points of goals fill the kit of the day, and opening it uses them up.</summary>
    [Fact]
    public void No_points_of_goals_are_lost_or_counted_twice()
    {
        var expectedPoints = claimedRewards.Days.Select(day =>
            day.PointsBefore + CountEarnedPoints(day) - CountUsedPoints(day)
        );
        Assert.Equal(expectedPoints, claimedRewards.Days.Select(day => day.PointsAfter));
    }

    static int CountEarnedPoints(ClaimDay day) =>
        Goals.PointsOfMatchGoal + ClaimedRewards.DailyGoals.Sum(day.CountPayments) * Goals.Lineup.Points;

    static int CountUsedPoints(ClaimDay day) => day.CountPayments(ClaimedRewards.KitOfTheDay) * Goals.FullKit;

    /// <summary>No payment has been lost, and none has been made without an entry in the ledger.</summary>
    [Fact]
    public void Ledger_explains_all_money_and_Glintcoins()
    {
        Assert.Equal(claimedRewards.OwnClub.Money, claimedRewards.SumPayments(PaymentCurrency.Money));
        Assert.Equal(claimedRewards.Manager.Glintcoins, claimedRewards.SumPayments(PaymentCurrency.Glintcoins));
    }
}
