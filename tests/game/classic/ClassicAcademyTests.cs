using Vantrel.Core;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

public sealed class ClassicAcademyTests : ClubTests
{
    /// <summary>Sends a player to the academy to learn a trait. Opens the classic page that says so.</summary>
    Cricketer SendPlayerToAcademy(string trait)
    {
        JoinLeague();
        UnlockFeature(Feature.EliteAcademy);
        Game.Display.IsClassic = true;
        Game.RecreateFrame(new ToEliteAcademy());
        Driver.See("Ready to learn");
        ClosePopups();
        string playerName = Driver.Screen.FindDeep<AcademyPlayerRow>()!.Name;
        Driver.Tap(playerName);
        Driver.See(trait);
        ClosePopups();
        Driver.Tap(trait);
        Driver.Tap("To the academy");
        Driver.Tap("Yes");
        Driver.See("Finish now");
        return World.PlayersOf(OwnClub).Single(player => player.Name == playerName);
    }

    /// <summary>At the academy, players learn traits, which are special abilities.</summary>
    [Fact]
    public void Player_can_be_sent_to_the_academy_from_his_page()
    {
        const string Opener = "top_order";

        var player = SendPlayerToAcademy(trait: "Opener");

        Assert.Equal(Opener, player.StudiedTrait);
    }

    [Fact]
    public void Link_to_the_academy_opens_the_trait_that_the_player_is_learning()
    {
        var player = SendPlayerToAcademy(trait: "Opener");
        CloseTrait();

        Go(new ToPlayer(player.Id, OpenAcademyPage: true));

        Driver.See("Finish now"); // only a trait that is being learnt has this button
    }

    /// <summary>Closes the popup about the trait that the player is learning.</summary>
    void CloseTrait()
    {
        Driver.Tap(Driver.Screen.FindDeep<TraitPopup>()!.CloseButton);
        Driver.DontSee("Finish now");
    }

    [Fact]
    public void Training_started_on_the_player_page_can_be_finished_in_the_academy()
    {
        var player = SendPlayerToAcademy(trait: "Opener");
        CloseTrait();

        Go(new ToEliteAcademy());
        Driver.Tap("Finish now");
        Driver.Tap("Yes");
        Driver.Tap("Great!");

        Driver.WaitUntil(() => Game.Page!.Route is ToPlayer route && route.Id == player.Id);
        var trait = Assert.Single(player.Traits);
        Assert.Equal(("top_order", 1), (trait.Type, trait.Level)); // the type of "Opener"
    }
}
