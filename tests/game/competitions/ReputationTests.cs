using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

public sealed class ReputationTests : ClubTests
{
    [Fact]
    public void Who_wants_a_better_name_is_led_to_his_achievements()
    {
        Change(() => World.Managers.Change(Manager).Reputation = Reputations.PointsOf(AchievementsPage.Level));
        Go(new ToReputation());
        Play.Until(() => Play.Screen.FindDeep<ReputationView>() is { } view && view.Achievements.Rows.Any());
        string first = Play.Screen.FindDeep<ReputationView>()!.Achievements.Rows.First().Name;
        Play.See("Your actions and success in the game");
        Play.Press(Stage.Key.Escape);
        Play.ScrollTo(first);
        Play.Tap(first);
        Play.Until(() => Game.Page?.Way is ToAchievements);
    }

    [Fact]
    public void Nothing_is_promised_above_the_highest_level()
    {
        Change(() => World.Managers.Change(Manager).Reputation = 1_000_000);
        Go(new ToReputation());
        Play.See("Highest level");
        Play.See("20");
        Play.DontSee("21");
    }
}
