namespace Vantrel.Server;

static class Neighbourhood
{
    /// <summary>Who stands around somebody in a ranking, and he himself.</summary>
    /// <param name="rank">His, from 1 on.</param>
    /// <param name="reach">So many before him are told, and as many behind.</param>
    public static IEnumerable<T> Around<T>(this List<T> ranking, int rank, int reach) =>
        ranking.Skip(Math.Max(0, rank - 1 - reach)).Take(Math.Min(rank - 1, reach) + 1 + reach);
}
