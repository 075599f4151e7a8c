namespace Vantrel.Server;

static class Neighbourhood
{
    /// <summary>Returns the entry at a rank, and its neighbours on both sides.</summary>
    /// <param name="rank">The rank of the entry in the middle, starting with 1.</param>
    /// <param name="reach">The number of neighbours on each side.</param>
    public static IEnumerable<T> Around<T>(this List<T> ranking, int rank, int reach) =>
        ranking.Skip(Math.Max(0, rank - 1 - reach)).Take(Math.Min(rank - 1, reach) + 1 + reach);
}
