using Vantrel.Server;

namespace Vantrel.Game.Tests;

public sealed class ClassicAcademyTests : ClubTests
{
    [Fact]
    public void Training_started_on_the_player_page_can_be_finished_in_the_academy()
    {
        JoinLeague();
        Change(() => World.Managers.Change(Manager).Reputation = Reputations.PointsOf(9));
        Game.Display.IsClassic = true;
        Game.FrameAnew(new ToEliteAcademy());
        Play.See("Ready to learn");
        LeaveNews();
        string first = Play.Screen.FindDeep<AcademyPlayerRow>()!.Name;
        var player = World.PlayersOf(Own).First(player => player.Name == first);
        Play.Tap(player.Name);
        Play.See("Opener");
        LeaveNews();
        Play.Tap("Opener");
        Play.Tap("To the academy");
        Play.Tap("Yes");
        // the trait's popup stays open, and opens automatically when the manager comes back to the page
        Play.See("Finish now");
        Assert.Equal("top_order", player.Studies);
        LeaveTrait();
        Go(new ToPlayer(player.Id, OpenAcademyPage: true));
        Play.See("Finish now");
        LeaveTrait();

        Go(new ToEliteAcademy());
        Play.Tap("Finish now");
        Play.Tap("Yes");
        Play.Tap("Great!");
        Play.Until(() => Game.Frame!.Content!.Route is ToPlayer route && route.Id == player.Id);
        Assert.Equal(("top_order", 1), (player.Traits.Single().Type, player.Traits.Single().Level));

        void LeaveTrait()
        {
            Play.Tap(Play.Screen.FindDeep<TraitView>()!.CloseButton);
            Play.DontSee("Finish now");
        }
    }
}
