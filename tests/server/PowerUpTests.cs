/*
 * Checks how power-ups build up by daily visits to the dashboard, pay out when opened and expire
 * when the manager stays away.
 */
namespace Vantrel.Server.Tests;

public class PowerUpTests : ManagerTests
{
    CurrentUserData Summary() => game.Ask(ApiHelper.skipLevelUpFeedback()).current_user_data;

    GachaRewardsData Open(int number) => game.Ask<GachaRewardsData>(ApiHelper.gachaRewardsUrl(number));

    [Fact]
    public void Each_day_brings_a_power_up_that_pays_once_or_is_lost()
    {
        Assert.Equal("Not enough Powerups", Open(1).message);
        // A second visit on the same day adds nothing, so two days bring two power-ups.
        game.Dashboard();
        game.Dashboard();
        ground.Clock.Turn(TimeSpan.FromDays(1));
        game.Dashboard();
        var before = Summary();
        Assert.Equal(2, before.powerups_left);
        // The number says how many to open at once: with two left, 3 and -1 are refused, and
        // opening 2 leaves none.
        Assert.Equal(["Not enough Powerups", "Not enough Powerups"], new[] { Open(3), Open(-1) }.Select(answer => answer.message));

        var rewards = Open(2).rewards_values;
        var after = Summary();
        Assert.InRange(rewards.FIANCE_REWARD, 10_000, 40_000);
        Assert.Equal((0, before.current_balance + rewards.FIANCE_REWARD, before.credits + rewards.CREDIT_REWARD),
            (after.powerups_left, after.current_balance, after.credits));
        Assert.Equal(rewards.SKILL_POINTS_REWARD.encodeToJSON(), Manager.ScoutPoints.encodeToJSON());
        Assert.Equal("Not enough Powerups", Open(1).message);

        ground.Clock.Turn(TimeSpan.FromDays(1));
        game.Dashboard();
        // The power-up from the last visit is lost after two days without another one.
        ground.Clock.Turn(TimeSpan.FromDays(2));
        Assert.Equal(0, Summary().powerups_left);
        Assert.Equal("Not enough Powerups", Open(1).message);
    }
}
