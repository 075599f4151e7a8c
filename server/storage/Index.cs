namespace Vantrel.Server;

/// <summary>
/// Groups the entities of a table by a key, such as notices by their manager, so that callers needn't search the whole
/// table. The index follows all changes automatically, but the key of a new entity must be set before the entity is
/// added.
/// </summary>
/// <param name="changing">The entities that the current transaction may change at any time.</param>
sealed class Index<TKey, T>(Func<T, TKey> keyOf, IReadOnlyCollection<T> changing) : IIndex<T>
    where TKey : notnull
    where T : Entity
{
    static readonly Comparer<T> byId = Comparer<T>.Create((a, b) => a.Id.CompareTo(b.Id));

    readonly Dictionary<TKey, List<T>> groups = [];
    readonly Dictionary<int, TKey> keysById = [];

    /// <summary>The entities with a key, ordered by ID. The list is a copy that the caller may change.</summary>
    public List<T> this[TKey key]
    {
        get
        {
            // no lock is needed while nothing changes. This matters when matches are played on many threads, which
            // would otherwise wait for each other
            if (changing.Count == 0)
                return GetGroup(key);
            lock (groups)
            {
                foreach (var entity in changing)
                    Update(entity);
                return GetGroup(key);
            }
        }
    }

    List<T> GetGroup(TKey key) => groups.TryGetValue(key, out var group) ? [.. group] : [];

    public void Update(T entity)
    {
        var key = keyOf(entity);
        if (keysById.TryGetValue(entity.Id, out var previousKey))
        {
            if (EqualityComparer<TKey>.Default.Equals(previousKey, key))
                return;
            Remove(entity);
        }
        keysById.Add(entity.Id, key);
        if (!groups.TryGetValue(key, out var group))
        {
            group = [];
            groups.Add(key, group);
        }
        group.Insert(~group.BinarySearch(entity, byId), entity);
    }

    public void Remove(T entity)
    {
        if (!keysById.Remove(entity.Id, out var key))
            return;
        var group = groups[key];
        group.RemoveAt(group.BinarySearch(entity, byId));
        if (group.Count == 0)
            groups.Remove(key);
    }
}

/// <summary>The methods by which a <see cref="Table{T}"/> keeps its indexes up to date.</summary>
interface IIndex<T>
{
    void Update(T entity);

    void Remove(T entity);
}
