namespace Vantrel.Server.Tests;

public sealed class TableTests : IDisposable
{
    readonly TestServer server = new();

    World World => server.World;
    Table<Notice> Table => World.Inbox;

    public void Dispose() => server.Dispose();

    void AddEntities(params int[] ids)
    {
        foreach (int id in ids)
            Table.Add(new() { Id = id });
    }

    void RemoveEntities(params int[] ids)
    {
        foreach (int id in ids)
            Table.Remove(Table[id]);
    }

    IEnumerable<int> GetIds() => Table.Select(entity => entity.Id);

    [Fact]
    public void Rollback_returns_removed_entities_to_their_places()
    {
        AddEntities(1, 2, 3, 4, 5, 6, 7, 8, 9, 10);
        var entities = Table.ToList();
        World.Commit();

        RemoveEntities(1, 2, 3, 4, 5, 6, 7, 8);
        Assert.Equal([9, 10], GetIds());

        World.Rollback();
        Assert.Equal(entities, Table);
    }

    /// <summary>
    /// A removed entity leaves a gap in the list, and a commit closes the gaps if there are many. An entity with a low
    /// ID must find its place in both cases.
    /// </summary>
    [Fact]
    public void Entities_are_in_order_of_their_IDs_even_if_low_IDs_are_added_last()
    {
        AddEntities(1, 2, 3, 4, 5, 6, 7, 8, 9, 10);
        RemoveEntities(1, 2, 3, 4, 5, 6, 7, 8);
        World.Commit(); // closes the gaps

        RemoveEntities(9); // leaves a gap
        AddEntities(3, 9);
        World.Commit();

        Assert.Equal([3, 9, 10], GetIds());
        Assert.Equal(3, Table.Count);
    }

    [Fact]
    public void New_entity_gets_the_next_ID_until_a_rollback()
    {
        AddEntities(3, 9, 10);
        World.Commit();

        var entity = Table.Add(new());
        Assert.Equal(11, entity.Id);
        Assert.Equal([3, 9, 10, 11], GetIds());

        World.Rollback();
        Assert.Equal([3, 9, 10], GetIds());
    }
}
