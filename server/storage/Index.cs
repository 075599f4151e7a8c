namespace Vantrel.Server;

/// <summary>
/// The entities of a table by something that they say: the notices of one manager, say, without looking through everybody's. It
/// follows all changes by itself; only what a new entity is found by has to be there when it's added.
/// </summary>
/// <param name="changing">Those that the action under way may change at any time.</param>
sealed class Index<TKey, T>(Func<T, TKey> keyOf, IReadOnlyCollection<T> changing) : IIndex<T> where TKey : notnull where T : Entity
{
    static readonly Comparer<T> byId = Comparer<T>.Create((a, b) => a.Id.CompareTo(b.Id));

    readonly Dictionary<TKey, List<T>> groups = [];
    readonly Dictionary<int, TKey> places = [];

    /// <summary>In the order of their ids. The list is the caller's own.</summary>
    public List<T> this[TKey key]
    {
        get
        {
            // matches that begin together are played by many threads, which needn't wait for each other while nothing changes
            if (changing.Count == 0) return Group(key);
            lock (groups)
            {
                foreach (var entity in changing) Place(entity);
                return Group(key);
            }
        }
    }

    List<T> Group(TKey key) => groups.TryGetValue(key, out var group) ? [.. group] : [];

    public void Place(T entity)
    {
        var key = keyOf(entity);
        if (places.TryGetValue(entity.Id, out var place))
        {
            if (EqualityComparer<TKey>.Default.Equals(place, key)) return;
            Remove(entity);
        }
        places.Add(entity.Id, key);
        if (!groups.TryGetValue(key, out var group)) groups.Add(key, group = []);
        group.Insert(~group.BinarySearch(entity, byId), entity);
    }

    public void Remove(T entity)
    {
        if (!places.Remove(entity.Id, out var key)) return;
        var group = groups[key];
        group.RemoveAt(group.BinarySearch(entity, byId));
        if (group.Count == 0) groups.Remove(key);
    }
}

/// <summary>What a <see cref="Table{T}"/> tells its indexes.</summary>
interface IIndex<T>
{
    void Place(T entity);

    void Remove(T entity);
}
