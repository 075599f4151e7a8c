namespace Vantrel.Server.Tests;

public class TableTests
{
    [Fact]
    public void Entities_stay_in_order_of_their_IDs_after_removals_and_undo()
    {
        using var server = new TestServer();
        var world = server.World;
        var inbox = world.Inbox;
        var all = Enumerable.Range(1, 10).Select(id => inbox.Add(new() { Id = id })).ToList();
        world.Commit();
        foreach (var notice in all[..8])
            inbox.Remove(notice);
        Assert.Equal([9, 10], inbox.Select(notice => notice.Id));
        world.Rollback();
        Assert.Equal(all, inbox);

        foreach (var notice in all[..8])
            inbox.Remove(notice);
        world.Commit();
        inbox.Remove(all[8]);
        inbox.Add(new() { Id = 3 });
        inbox.Add(new() { Id = 9 });
        world.Commit();
        Assert.Equal((3, 11), (inbox.Count, inbox.Add(new()).Id));
        Assert.Equal([3, 9, 10, 11], inbox.Select(notice => notice.Id));
        world.Rollback();
        Assert.Equal([3, 9, 10], inbox.Select(notice => notice.Id));
    }
}
