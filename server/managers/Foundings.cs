using System.Net;

namespace Vantrel.Server;

/// <summary>Keeps a program that founds clubs by itself from filling the world with them. A whole school can still begin in the same hour.</summary>
sealed class Foundings(World world)
{
    public const int MostOfAnHour = 100;

    readonly Dictionary<string, int> counts = [];
    long since;

    /// <exception cref="Refusal">There are too many from where this one comes.</exception>
    public void Count(Call call)
    {
        // whoever sits at the server's own machine has the world anyway
        if (IPAddress.IsLoopback(call.Address)) return;
        if (world.Clock.Unix - since is < 0 or >= WorldClock.Hour)
        {
            counts.Clear();
            since = world.Clock.Unix;
        }
        int count = counts.GetValueOrDefault(call.Origin);
        if (count == MostOfAnHour) throw new Refusal("Many clubs have been founded where you are. Please try again in an hour!");
        counts[call.Origin] = count + 1;
    }
}

sealed partial class World
{
    public Foundings Foundings => field ??= Part<Foundings>();
}
