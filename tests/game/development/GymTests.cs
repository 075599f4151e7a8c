/*
 * Presses the gym's button five times, opens the game again, and checks that the world ends up
 * with the fitness and money shown before.
 */
using Vantrel.Server;

namespace Vantrel.Game.Tests;

public sealed class GymTests : ClubTests
{
    [Fact]
    public void What_was_seen_in_the_gym_is_done_once_even_if_the_program_dies()
    {
        lock (World.Gate) Manager.Reputation = Reputations.PointsOf(9);
        Go(new ToGym());
        Play.Until(() => Play.Screen.FindDeep<GymView>() is { Part.HasContents: true });
        Game.PopupCanvas.DestroyChildren();
        var gym = Play.Screen.FindDeep<GymView>()!;
        int player = gym.Player.Id, seen = 0;
        for (int i = 0; i < 5; i++) gym.Work.Pressed!();
        seen = gym.Player.FitnessValue;
        long money = Game.Manager.CurrentBalance;
        // The world must still lag behind the screen here, or the wait after reopening would prove
        // nothing.
        Assert.NotEqual(seen, World.Cricketers[player].Fitness);

        OpenGame();
        Play.Until(() => World.Cricketers[player].Fitness == seen);
        Go(new ToGym());
        Play.Until(() => Play.Screen.FindDeep<GymView>() is { Part.HasContents: true });
        // The balance was read after the presses, so a second charge on reopening would show.
        Assert.Equal((seen, money), (World.Cricketers[player].Fitness, World.Clubs[Manager.ClubId].Money));
    }
}
