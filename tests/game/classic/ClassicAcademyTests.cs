using Vantrel.Core;

namespace Vantrel.Game.Tests;

public sealed class ClassicAcademyTests : ClubTests
{
    [Fact]
    public void Training_started_on_the_player_page_can_be_finished_in_the_academy()
    {
        JoinLeague();
        UnlockFeature(Feature.EliteAcademy);
        Game.Display.IsClassic = true;
        Game.RecreateFrame(new ToEliteAcademy());
        Driver.See("Ready to learn");
        ClosePopups();
        string playerName = Driver.Screen.FindDeep<AcademyPlayerRow>()!.Name;
        var player = World.PlayersOf(OwnClub).Single(player => player.Name == playerName);

        Driver.Tap(playerName);
        Driver.See("Opener");
        ClosePopups();
        Driver.Tap("Opener");
        Driver.Tap("To the academy");
        Driver.Tap("Yes");

        // the trait's popup stays open, and a link to the academy opens it again later
        Driver.See("Finish now");
        Assert.Equal("top_order", player.StudiedTrait);
        CloseTrait();
        Go(new ToPlayer(player.Id, OpenAcademyPage: true));
        Driver.See("Finish now");
        CloseTrait();

        Go(new ToEliteAcademy());
        Driver.Tap("Finish now");
        Driver.Tap("Yes");
        Driver.Tap("Great!");
        Driver.WaitUntil(() => Game.Page!.Route is ToPlayer route && route.Id == player.Id);
        var trait = Assert.Single(player.Traits);
        Assert.Equal("top_order", trait.Type);
        Assert.Equal(1, trait.Level);

        void CloseTrait()
        {
            Driver.Tap(Driver.Screen.FindDeep<TraitPopup>()!.CloseButton);
            Driver.DontSee("Finish now");
        }
    }
}
