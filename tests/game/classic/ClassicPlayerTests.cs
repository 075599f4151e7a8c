namespace Vantrel.Game.Tests;

public sealed class ClassicPlayerTests : ClubTests
{
    public ClassicPlayerTests()
    {
        JoinLeague();
        Game.Display.IsClassic = true;
        Game.FrameAnew(new ToHome());
    }

    [Fact]
    public void His_club_fires_him_from_the_menu_of_actions_and_he_is_gone()
    {
        int id = World.Clubs[Manager.ClubId].PlayerIds[^1];
        Go(new ToPlayer(id));
        Play.Tap("Actions");
        Play.Tap("Fire player");
        Play.Tap("Yes");
        Play.Until(() => Game.Frame!.Content!.Way is ToPlayers);
        Assert.DoesNotContain(id, World.Clubs[Manager.ClubId].PlayerIds);
    }

    [Fact]
    public void Who_is_no_member_is_told_what_members_see()
    {
        Go(new ToPlayer(World.Clubs[Manager.ClubId].PlayerIds[0]));
        Play.Tap("Prices");
        Play.See("See what a player is worth before you bid");
        Assert.Equal(0, Play.Screen.FindDeep<ClassicPlayerView>()!.Sections.Chosen);
    }
}
