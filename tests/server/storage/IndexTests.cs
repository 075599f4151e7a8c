namespace Vantrel.Server.Tests;

public sealed class IndexTests : IDisposable
{
    const int NewLeagueId = 1000;

    readonly TestServer server = new();

    World World => server.World;

    public void Dispose() => server.Dispose();

    /// <summary>An index finds entities by the value of a field. Edit announces a change of an entity.</summary>
    [Fact]
    public void Index_follows_a_change_even_if_it_is_read_between_the_call_to_Edit_and_the_change()
    {
        var index = World.Clubs.IndexBy(club => club.LeagueId);
        var movedClub = World.Clubs[1];
        int oldLeagueId = movedClub.LeagueId;
        var oldClubs = World.Clubs.Where(club => club.LeagueId == oldLeagueId).ToList();
        Assert.Equal(oldClubs, index[oldLeagueId]);

        World.Clubs.Edit(movedClub);
        Assert.Equal(oldClubs, index[oldLeagueId]);
        movedClub.LeagueId = NewLeagueId;

        Assert.Equal([movedClub], index[NewLeagueId]);
        Assert.Equal(oldClubs.Where(club => club != movedClub), index[oldLeagueId]);
        World.Rollback();
    }

    /// <summary>An index finds entities by the value of a field, here clubs by their league.</summary>
    [Fact]
    public void Index_follows_additions_and_removals()
    {
        var index = World.Clubs.IndexBy(club => club.LeagueId);
        var movedClub = World.Clubs[1];
        World.Clubs.Edit(movedClub).LeagueId = NewLeagueId;

        var newClub = World.Clubs.Add(new() { LeagueId = NewLeagueId });
        Assert.Equal([movedClub, newClub], index[NewLeagueId]);

        World.Clubs.Remove(movedClub);
        Assert.Equal([newClub], index[NewLeagueId]);
        World.Rollback();
    }

    /// <summary>An operation that takes several steps is undone as a whole.</summary>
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
