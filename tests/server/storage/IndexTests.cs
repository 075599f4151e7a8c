namespace Vantrel.Server.Tests;

public class IndexTests
{
    [Fact]
    public void Index_follows_changes_removals_and_undo_in_its_table()
    {
        using var server = new TestServer();
        var clubs = server.World.Clubs;
        var moved = clubs[1];
        int league = moved.LeagueId;
        var index = clubs.IndexBy(club => club.LeagueId);
        var before = clubs.Where(club => club.LeagueId == league).ToList();
        Assert.Equal(before, index[league]);

        // reads the index between the call to Edit and the actual change: the index must still notice that change
        clubs.Edit(moved);
        Assert.Equal(before, index[league]);
        moved.LeagueId = 1000;
        var added = clubs.Add(new() { LeagueId = 1000 });
        Assert.Equal([moved, added], index[1000]);

        // the rollback below also undoes this step, although it has ended: an action that takes several steps is undone
        // as a whole
        server.World.EndStep();
        Assert.Equal([moved, added], index[1000]);
        clubs.Remove(moved);
        Assert.Equal([added], index[1000]);

        server.World.Rollback();
        Assert.Empty(index[1000]);
        Assert.Equal(before, index[league]);
    }
}
