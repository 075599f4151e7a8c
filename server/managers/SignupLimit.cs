using System.Net;

namespace Vantrel.Server;

/// <summary>
/// Limits how many clubs can be founded from one address in an hour, so that no program can flood the world with them.
/// The limit is high enough for a whole school.
/// </summary>
sealed class SignupLimit(World world)
{
    public const int MaxPerHour = 100;

    readonly Dictionary<string, int> counts = [];

    /// <summary>The real Unix time since which clubs have been counted.</summary>
    long countedSince;

    /// <exception cref="Refusal">Too many clubs have been founded from the client's address within an hour.</exception>
    public void Count(Call call)
    {
        // anybody at the server's own machine has access to the whole world anyway
        if (IPAddress.IsLoopback(call.Address))
            return;
        long now = world.Clock.Unix;
        bool isSameHour = now >= countedSince && now < countedSince + WorldClock.Hour;
        if (!isSameHour)
        {
            counts.Clear();
            countedSince = now;
        }
        int count = counts.GetValueOrDefault(call.ClientKey);
        if (count == MaxPerHour)
            throw new Refusal("Too many clubs have been founded from your network. Please try again in an hour!");
        counts[call.ClientKey] = count + 1;
    }
}

sealed partial class World
{
    public SignupLimit SignupLimit => field ??= Component<SignupLimit>();
}
