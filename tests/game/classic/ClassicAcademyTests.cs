using Vantrel.Server;

namespace Vantrel.Game.Tests;

public sealed class ClassicAcademyTests : ClubTests
{
    [Fact]
    public void Training_started_on_the_player_page_can_be_finished_in_the_academy()
    {
        JoinLeague();
        ChangeWorld(() => World.Managers.Edit(Manager).Reputation = Reputations.PointsOf(9));
        Game.Display.IsClassic = true;
        Game.RecreateFrame(new ToEliteAcademy());
        Driver.See("Ready to learn");
        ClosePopups();
        string first = Driver.Screen.FindDeep<AcademyPlayerRow>()!.Name;
        var player = World.PlayersOf(OwnClub).First(player => player.Name == first);
        Driver.Tap(player.Name);
        Driver.See("Opener");
        ClosePopups();
        Driver.Tap("Opener");
        Driver.Tap("To the academy");
        Driver.Tap("Yes");
        // the trait's popup stays open, and a link to the academy opens it again later
        Driver.See("Finish now");
        Assert.Equal("top_order", player.StudiedTrait);
        LeaveTrait();
        Go(new ToPlayer(player.Id, OpenAcademyPage: true));
        Driver.See("Finish now");
        LeaveTrait();

        Go(new ToEliteAcademy());
        Driver.Tap("Finish now");
        Driver.Tap("Yes");
        Driver.Tap("Great!");
        Driver.WaitUntil(() => Game.Frame!.Content!.Route is ToPlayer route && route.Id == player.Id);
        Assert.Equal(("top_order", 1), (player.Traits.Single().Type, player.Traits.Single().Level));

        void LeaveTrait()
        {
            Driver.Tap(Driver.Screen.FindDeep<TraitPopup>()!.CloseButton);
            Driver.DontSee("Finish now");
        }
    }
}
