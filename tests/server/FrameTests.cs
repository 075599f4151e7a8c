namespace Vantrel.Server.Tests;

public class FrameTests
{
    [Fact]
    public void What_can_not_be_done_is_told_in_words()
    {
        using var ground = new Playground();
        var game = ground.Game;

        var unbuilt = game.Ask(ApiHelper.sendAllianceCreateRequest());
        Assert.Equal(("NOT_BUILT", "This part of the game isn't open yet."), (unbuilt.status, unbuilt.message));

        game.Token = "1-made-up";
        var stranger = game.Ask(ApiHelper.refreshDashboard());
        Assert.Equal(("NOT_LOGGED_IN", "Please log in again!", -1), (stranger.status, stranger.message, stranger.current_user_data.user_id));
        Assert.DoesNotContain(ground.Reports, report => report.Contains("made-up"));
    }

    [Fact]
    public void A_failed_action_leaves_nothing_changed()
    {
        using var ground = new Playground();
        var world = ground.World;
        var (club, other) = (world.Clubs[1], world.Clubs[2]);
        long money = club.Money;

        world.Clubs.Change(club).Money = 5;
        club.PlayerIds.Clear();
        world.Clubs.Remove(other);
        int added = world.Clubs.Add(new()).id;
        world.Undo();

        Assert.Equal((money, 15), (club.Money, club.PlayerIds.Count));
        Assert.Same(other, world.Clubs[2]);
        Assert.Null(world.Clubs.Find(added));
    }
}
