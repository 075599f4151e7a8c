using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

/// <summary>A new manager is shown how his players get better.</summary>
public sealed class GettingBetterTests : ClubTests
{
    [Fact]
    public void He_is_led_from_his_first_training_to_what_else_prepares_the_match()
    {
        JoinLeague();
        Play.Screen.Guarded(() => Game.Go(new ToTraining()));
        Play.See("Let's improve a player's batting skills.");
        Play.Press(Key.Enter);
        Play.Tap("Train");
        Play.Tap("Great!");
        Play.See("Let's set the line-up for the league match");
        Play.Press(Key.Enter);
        Play.Tap("SET LINEUP");
        Play.Until(() => Play.Screen.FindDeep<LineupView>() != null);
        lock (World.Gate) Assert.Single(World.MatchTrainingsOf[Manager.ClubId].Single().Trained);
    }

    [Fact]
    public void He_is_led_through_his_first_upgrade_and_on_to_a_league()
    {
        int before;
        lock (World.Gate)
        {
            for (int i = 0; i < 8; i++) World.CoachCards.Draw(Manager, 1);
            World.Commit();
            before = World.CoachCards.Of(Manager).Count;
        }
        Play.Screen.Guarded(() => Game.Go(new ToPersonalCoach()));
        Play.See("Let's make this player better!");
        Play.Press(Key.Enter);
        Play.See("Tap the cards you wish to use.");
        Play.Tap(Play.Screen.FindDeep<PersonalCoachView>()!.Cards.First());
        Play.Tap("Upgrade");
        Play.Tap("Great!");
        Play.See("Let's join a league");
        lock (World.Gate) Assert.Equal(before - 1, World.CoachCards.Of(Manager).Count);
        Play.Tap("Let's go!");
        Play.See("Join a league");
    }
}
