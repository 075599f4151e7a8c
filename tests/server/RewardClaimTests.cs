namespace Vantrel.Server.Tests;

/// <summary>
/// Tests that no reward is paid twice, however often and however simultaneously it is claimed. See
/// <see cref="ClaimedRewards"/>.
/// </summary>
public sealed class RewardClaimTests(ClaimedRewards claims) : IClassFixture<ClaimedRewards>
{
    /// <summary>
    /// The manager has claimed all rewards again and again on five days. These two are available every day.
    /// </summary>
    [Theory, InlineData(ClaimedRewards.FreeKit), InlineData(ClaimedRewards.MatchGoal)]
    public void Daily_reward_that_is_claimed_many_times_at_once_is_paid_once_a_day(string reward)
    {
        var paymentsPerDay = claims.Days.Select(day => day.CountPayments(reward));
        Assert.Equal([1, 1, 1, 1, 1], paymentsPerDay);
    }

    /// <summary>A victory earns a kit, which the manager has tried to open many times.</summary>
    [Fact]
    public void Victory_kit_is_opened_once_on_days_on_which_there_is_one()
    {
        Assert.Contains(claims.Days, day => day.HasVictoryKit);
        var availableKits = claims.Days.Select(day => day.HasVictoryKit ? 1 : 0);
        var openedKits = claims.Days.Select(day => day.CountPayments(ClaimedRewards.VictoryKit));
        Assert.Equal(availableKits, openedKits);
    }

    /// <summary>A power-up is a random reward. The manager has tried to open many more than they held.</summary>
    [Fact]
    public void Managers_can_open_only_as_many_power_ups_as_they_hold()
    {
        Assert.Contains(claims.Days, day => day.HeldPowerUps > 0);
        var heldPowerUps = claims.Days.Select(day => day.HeldPowerUps);
        var openedPowerUps = claims.Days.Select(day => day.CountPayments(ClaimedRewards.PowerUp));
        Assert.Equal(heldPowerUps, openedPowerUps);
    }

    /// <summary>
    /// The manager has claimed all rewards again and again on five days. Not all of these are available every day.
    /// </summary>
    [Fact]
    public void No_goal_achievement_or_bonus_is_paid_twice_a_day()
    {
        var achievements = Achievements.All.Select(achievement => achievement.Title);
        string[] rewards = [.. ClaimedRewards.DailyGoals, .. achievements, ClaimedRewards.Bonus];

        Assert.NotEmpty(claims.Days);
        foreach (string reward in rewards)
            Assert.All(claims.Days, day => Assert.InRange(day.CountPayments(reward), 0, 1));
    }

    /// <summary>The points of goals fill the kit of the day, and opening it uses them up.</summary>
    [Fact]
    public void No_points_of_goals_are_lost_or_counted_twice()
    {
        var expectedPoints = claims.Days.Select(day =>
            day.PointsBefore + CountEarnedPoints(day) - CountUsedPoints(day)
        );
        Assert.Equal(expectedPoints, claims.Days.Select(day => day.PointsAfter));
    }

    static int CountEarnedPoints(ClaimDay day) =>
        Goals.PointsOfMatchGoal + ClaimedRewards.DailyGoals.Sum(day.CountPayments) * Goals.Lineup.Points;

    static int CountUsedPoints(ClaimDay day) => day.CountPayments(ClaimedRewards.KitOfTheDay) * Goals.FullKit;

    /// <summary>No payment has been lost, and none has been made without an entry in the ledger.</summary>
    [Fact]
    public void Ledger_explains_all_money_and_Glintcoins()
    {
        Assert.Equal(claims.OwnClub.Money, claims.SumPayments(PaymentCurrency.Money));
        Assert.Equal(claims.Manager.Glintcoins, claims.SumPayments(PaymentCurrency.Glintcoins));
    }
}
