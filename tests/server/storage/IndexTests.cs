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

    /// <summary>
    /// Code that changes an entity calls Edit first. An index must not miss the change if it is read in between.
    /// </summary>
    [Fact]
    public void Index_follows_a_change_that_is_made_after_the_index_was_read()
    {
        var index = World.Clubs.IndexBy(club => club.LeagueId);
        var club = World.Clubs[1];
        int oldLeagueId = club.LeagueId;

        World.Clubs.Edit(club);
        Assert.Contains(club, index[oldLeagueId]);
        club.LeagueId = NewLeagueId;

        Assert.DoesNotContain(club, index[oldLeagueId]);
        Assert.Equal([club], index[NewLeagueId]);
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

    /// <summary>An operation can have several steps. If one of them fails, all are undone.</summary>
    [Fact]
    public void Rollback_restores_the_index_even_if_the_step_with_the_change_has_ended()
    {
        var index = World.Clubs.IndexBy(club => club.LeagueId);
        var club = World.Clubs[1];
        var clubsBefore = index[club.LeagueId].ToList();

        World.Clubs.Edit(club).LeagueId = NewLeagueId;
        World.EndStep();
        Assert.Equal([club], index[NewLeagueId]);
        World.Rollback();

        Assert.Empty(index[NewLeagueId]);
        Assert.Equal(clubsBefore, index[club.LeagueId]);
    }

    /// <summary>An operation can have several steps. If one of them fails, all are undone.</summary>
    [Fact]
    public void Rollback_undoes_additions_and_removals_in_an_index()
    {
        var index = World.Clubs.IndexBy(club => club.LeagueId);
        var oldClub = World.Clubs[1];
        int leagueId = oldClub.LeagueId;
        var clubsBefore = index[leagueId].ToList();

        World.Clubs.Add(new() { LeagueId = leagueId });
        World.EndStep();
        World.Clubs.Remove(oldClub);
        Assert.NotEqual(clubsBefore, index[leagueId]);

        World.Rollback();
        Assert.Equal(clubsBefore, index[leagueId]);
    }
}
