namespace Vantrel.Server;

/// <summary>
/// Caches values that take long to calculate and needn't be exact. They are calculated again on the next in-game day.
/// </summary>
sealed class DailyCache<TKey, TValue>(World world)
    where TKey : notnull
{
    readonly Dictionary<TKey, TValue> values = [];
    long day;

    public TValue Get(TKey key, Func<TValue> calculate)
    {
        long today = world.Now / WorldClock.Day;
        if (day != today)
            values.Clear();
        day = today;
        if (values.TryGetValue(key, out var cached))
            return cached;
        var value = calculate();
        values[key] = value;
        return value;
    }
}
