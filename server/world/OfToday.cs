namespace Vantrel.Server;

/// <summary>What takes long to count and needn't be exact: it stays as it was when somebody asked first on this day of the world.</summary>
sealed class OfToday<TKey, TValue>(World world) where TKey : notnull
{
    readonly Dictionary<TKey, TValue> known = [];
    long day;

    public TValue Get(TKey key, Func<TValue> count)
    {
        long today = world.Now / WorldClock.Day;
        if (day != today) known.Clear();
        day = today;
        return known.TryGetValue(key, out var value) ? value : known[key] = count();
    }
}
