using System.Net;

namespace Vantrel.Server;

public sealed class ServerOptions
{
    /// <summary>Where the world lies; made when it isn't there.</summary>
    public required string Folder { get; init; }

    /// <summary>Only programs on this machine reach the server, unless it is told to listen elsewhere.</summary>
    public IPAddress Address { get; init; } = IPAddress.Loopback;

    /// <summary>0: any that is free.</summary>
    public int Port { get; init; }

    /// <summary>The same seed makes the same world.</summary>
    public ulong Seed { get; init; } = (ulong)Random.Shared.NextInt64();

    public TimeProvider Clock { get; init; } = TimeProvider.System;

    /// <summary>How many times faster the world's clock goes. Leagues play once a day of the world: every 15 minutes.</summary>
    public double Pace { get; init; } = 96;

    /// <summary>The world stands still while nobody has asked for anything for a while, and while the server is off.</summary>
    public bool WaitsForManagers { get; init; } = true;

    /// <summary>Takes what whoever runs the server should know.</summary>
    public Action<string> Log { get; init; } = _ => { };
}
