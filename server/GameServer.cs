using System.Net.Sockets;
using Microsoft.AspNetCore.Hosting.Server.Features;
using Microsoft.AspNetCore.Server.Kestrel.Core;
using Microsoft.AspNetCore.Server.Kestrel.Transport.Sockets;
using Microsoft.Extensions.Logging.Abstractions;
using Microsoft.Extensions.Options;

namespace Vantrel.Server;

/// <summary>
/// The game server: a world of clubs that plays on, and the operations by which managers take part in it. It runs inside
/// the game as well as by itself.
/// </summary>
public sealed class GameServer(ServerOptions options)
{
    const int LargestRequest = 4 << 20;

    KestrelServer? web;
    ITimer? clockwork;

    internal World World { get; private set; } = null!;

    /// <summary>Where the server is reached, without a closing slash.</summary>
    public string Url { get; private set; } = "";

    /// <exception cref="IOException">The folder, the address or the port can't be used.</exception>
    public void Start()
    {
        World = World.Open(options);
        var kestrel = new KestrelServerOptions { AddServerHeader = false, Limits = { MaxRequestBodySize = LargestRequest } };
        kestrel.Listen(options.Address, options.Port);
        web = new(Options.Create(kestrel), new SocketTransportFactory(Options.Create(new SocketTransportOptions()),
            NullLoggerFactory.Instance), NullLoggerFactory.Instance);
        try
        {
            web.StartAsync(new Reception(World, Areas(World), options.Log), default).GetAwaiter().GetResult();
        }
        catch (Exception fault)
        {
            World.Dispose();
            if (fault is SocketException) throw new IOException($"The server can't listen at {options.Address}: {fault.Message}", fault);
            throw;
        }
        Url = web.Features.Get<IServerAddressesFeature>()!.Addresses.First();
        clockwork = options.Clock.CreateTimer(_ => Tick(), null, Timeout.InfiniteTimeSpan, Timeout.InfiniteTimeSpan);
        clockwork.Change(TimeSpan.Zero, Timeout.InfiniteTimeSpan);
    }

    /// <summary>Ends when the requests under way have been answered.</summary>
    public void Stop()
    {
        web?.StopAsync(new CancellationTokenSource(TimeSpan.FromSeconds(2)).Token).GetAwaiter().GetResult();
        web?.Dispose();
        lock (World.Gate)
        {
            clockwork?.Dispose();
            clockwork = null;
            World.KeepTime();
            World.Dispose();
        }
    }

    Area[] Areas(World world) =>
    [
        new SessionArea(world),
        new SiteArea(world),
        new RewardsArea(world),
        new LadderArea(world),
        new SixArea(world),
        new GymArea(world),
        new FiveOverArea(world, options.ResultCipher),
        new MatchSummaryArea(world),
        new InboxArea(world),
        new BookmarksArea(world),
        new ChatArea(world),
        new SupportArea(world),
        new ManualArea(world),
        new AccountArea(world),
        new ReportsArea(world),
    ];

    void Tick()
    {
        lock (World.Gate)
        {
            if (clockwork == null) return;
            var wait = World.MoveOn(somebody_asks: false);
            if (!World.Clock.IsAsleep) World.KeepTime();
            clockwork.Change(wait, Timeout.InfiniteTimeSpan);
        }
    }
}
