namespace Vantrel.Server.Tests;

public sealed class IndexTests : IDisposable
{
    const int NewLeagueId = 1000;

    readonly TestServer server = new();

    World World => server.World;

    public void Dispose()
    {
        World.Rollback(); // the tests don't store their changes
        server.Dispose();
    }

    /// <summary>Edit announces a change, and an index looks for announced changes when it is read.</summary>
    [Fact]
    public void Index_follows_a_change_even_if_it_is_read_between_the_call_to_Edit_and_the_change()
    {
        var index = World.Clubs.IndexBy(club => club.LeagueId);
        var movedClub = World.Clubs[1];
        int oldLeagueId = movedClub.LeagueId;
        var oldClubs = World.Clubs.Where(club => club.LeagueId == oldLeagueId).ToList();
        Assert.Equal(oldClubs, index[oldLeagueId]);

        World.Clubs.Edit(movedClub);
        Assert.Equal(oldClubs, index[oldLeagueId]); // reads the index too early
        movedClub.LeagueId = NewLeagueId;

        Assert.Equal([movedClub], index[NewLeagueId]);
        Assert.Equal(oldClubs.Where(club => club != movedClub), index[oldLeagueId]);
    }

    /// <summary>An index finds entities by the value of a field, here clubs by their league.</summary>
    [Fact]
    public void Index_follows_changes_additions_and_removals()
    {
        var index = World.Clubs.IndexBy(club => club.LeagueId);
        var movedClub = World.Clubs[1];

        World.Clubs.Edit(movedClub).LeagueId = NewLeagueId;
        Assert.Equal([movedClub], index[NewLeagueId]);

        var newClub = World.Clubs.Add(new() { LeagueId = NewLeagueId });
        Assert.Equal([movedClub, newClub], index[NewLeagueId]);

        World.Clubs.Remove(movedClub);
        Assert.Equal([newClub], index[NewLeagueId]);
    }

    /// <summary>
    /// An operation can have several steps. They are stored together, or undone together if one of them fails.
    /// </summary>
    [Fact]
    public void Rollback_also_restores_the_index_of_steps_that_have_ended()
    {
        var index = World.Clubs.IndexBy(club => club.LeagueId);
        var movedClub = World.Clubs[1];
        int oldLeagueId = movedClub.LeagueId;
        var oldClubs = index[oldLeagueId].ToList();

        World.Clubs.Edit(movedClub).LeagueId = NewLeagueId;
        World.Clubs.Add(new() { LeagueId = NewLeagueId });
        World.EndStep();
        Assert.Equal(2, index[NewLeagueId].Count);
        World.Clubs.Remove(movedClub);
        World.Rollback();

        Assert.Empty(index[NewLeagueId]);
        Assert.Equal(oldClubs, index[oldLeagueId]);
    }
}
