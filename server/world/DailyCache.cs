namespace Vantrel.Server;

/// <summary>
/// Caches values that take long to calculate and needn't be exact, or that shouldn't change in the course of an in-game
/// day. They are calculated again once the day's matches are over.
/// </summary>
sealed class DailyCache<TKey, TValue>(World world)
    where TKey : notnull
{
    readonly Dictionary<TKey, TValue> values = [];
    int day;

    public TValue Get(TKey key, Func<TValue> calculate)
    {
        // several matches can begin at the same time, each on a thread of its own
        lock (values)
        {
            int today = world.Calendar.Days;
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
}
