namespace Vantrel.Server.Tests;

/// <summary>
/// Tests that no reward is paid twice, however often and however simultaneously it is claimed. See
/// <see cref="ClaimedRewards"/>.
/// </summary>
public sealed class RewardClaimTests(ClaimedRewards greedyManager) : IClassFixture<ClaimedRewards>
{
    /// <summary>These two rewards are available every day.</summary>
    [Theory, InlineData(ClaimedRewards.FreeKit), InlineData(ClaimedRewards.MatchGoal)]
    public void Daily_reward_that_is_claimed_many_times_at_once_is_paid_once_a_day(string reward)
    {
        var days = greedyManager.ClaimAllRewardsManyTimesOnFiveDays();

        Assert.Equal([1, 1, 1, 1, 1], days.Select(day => day.CountPayments(reward)));
    }

    /// <summary>Each victory in the league earns a kit.</summary>
    [Fact]
    public void Victory_kit_is_opened_once_however_often_the_manager_tries()
    {
        var days = greedyManager.ClaimAllRewardsManyTimesOnFiveDays();

        Assert.Contains(days, day => day.HeldVictoryKits == 1);
        Assert.All(days, day => Assert.Equal(day.HeldVictoryKits, day.OpenedVictoryKits));
    }

    /// <summary>A power-up is a random reward. The manager has tried to open one again and again.</summary>
    [Fact]
    public void Managers_can_open_only_as_many_power_ups_as_they_hold()
    {
        var days = greedyManager.ClaimAllRewardsManyTimesOnFiveDays();

        Assert.Contains(days, day => day.HeldPowerUps > 0);
        Assert.All(days, day => Assert.Equal(day.HeldPowerUps, day.OpenedPowerUps));
    }

    [Theory]
    [InlineData(ClaimedRewards.GymGoal)]
    [InlineData(ClaimedRewards.TrainingGoal)]
    [InlineData(ClaimedRewards.LineupGoal)]
    [InlineData(ClaimedRewards.Bonus)]
    public void Neither_goals_nor_the_bonus_are_paid_twice_a_day(string reward)
    {
        var days = greedyManager.ClaimAllRewardsManyTimesOnFiveDays();

        Assert.NotEmpty(days);
        Assert.DoesNotContain(days, day => day.CountPayments(reward) > 1);
    }

    [Fact]
    public void No_achievement_is_paid_twice_a_day()
    {
        var days = greedyManager.ClaimAllRewardsManyTimesOnFiveDays();

        Assert.NotEmpty(days);
        foreach (var achievement in Achievements.All)
            Assert.DoesNotContain(days, day => day.CountPayments(achievement.Title) > 1);
    }

    /// <summary>Managers earn points by reaching goals, and spend them on kits.</summary>
    [Fact]
    public void No_points_of_goals_are_lost_or_counted_twice()
    {
        var days = greedyManager.ClaimAllRewardsManyTimesOnFiveDays();

        Assert.NotEmpty(days);
        Assert.All(days, day => Assert.Equal(day.PointsBefore + day.EarnedPoints - day.SpentPoints, day.PointsAfter));
    }

    /// <summary>No payment has been lost, and none has been made without an entry in the ledger.</summary>
    [Fact]
    public void Ledger_explains_all_money_and_Glintcoins()
    {
        greedyManager.ClaimAllRewardsManyTimesOnFiveDays();

        Assert.Equal(greedyManager.OwnClub.Money, greedyManager.SumPayments(PaymentCurrency.Money));
        Assert.Equal(greedyManager.Manager.Glintcoins, greedyManager.SumPayments(PaymentCurrency.Glintcoins));
    }
}
