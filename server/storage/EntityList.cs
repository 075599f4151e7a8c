using System.Collections;

namespace Vantrel.Server;

/// <summary>
/// The entities of a table, ordered by ID. A removed entity leaves a gap, so that the others needn't move up: a server
/// with thousands of managers has a million entities of some classes, and removes an old one for each that is added.
/// </summary>
sealed class EntityList<T> : IEnumerable<T>
    where T : Entity
{
    readonly List<int> ids = [];
    readonly List<T?> slots = [];
    int gaps;

    public void Add(T entity)
    {
        // a new entity usually has the highest ID, so there is no need to search for its place
        if (ids.Count == 0 || entity.Id > ids[^1])
        {
            ids.Add(entity.Id);
            slots.Add(entity);
            return;
        }
        int index = ids.BinarySearch(entity.Id);
        if (index < 0)
        {
            ids.Insert(~index, entity.Id);
            slots.Insert(~index, entity);
            return;
        }
        if (slots[index] == null)
            gaps--;
        slots[index] = entity;
    }

    public void Remove(int id)
    {
        slots[ids.BinarySearch(id)] = null;
        gaps++;
    }

    /// <summary>Closes the gaps when there are more of them than entities.</summary>
    public void Compact()
    {
        if (gaps <= slots.Count / 2)
            return;
        slots.RemoveAll(entity => entity == null);
        ids.Clear();
        ids.AddRange(slots.Select(entity => entity!.Id));
        gaps = 0;
    }

    /// <summary>Skips entities that are added or removed during the enumeration.</summary>
    public IEnumerator<T> GetEnumerator()
    {
        for (int i = 0, count = slots.Count; i < count; i++)
            if (slots[i] is { } entity)
                yield return entity;
    }

    IEnumerator IEnumerable.GetEnumerator() => GetEnumerator();
}
