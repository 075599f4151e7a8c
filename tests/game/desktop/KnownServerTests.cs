using System.Net;
using Vantrel.Core;
using Vantrel.Desktop;
using Vantrel.Server;

namespace Vantrel.Game.Tests;

public sealed class KnownServerTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("known").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    [Fact]
    public async Task A_server_that_is_open_to_a_network_is_known_again_by_its_certificate()
    {
        Assert.True(await Answers("mine"));
        Assert.True(await Answers("mine"));
        Assert.Null(Known().Trouble());

        var known = Known();
        Assert.False(await Answers("a stranger's", known));
        Assert.Contains("another certificate", known.Trouble());

        known.Forget();
        Assert.True(await Answers("a stranger's", known));
        Assert.Null(known.Trouble());
    }

    KnownServer Known() => new("127.0.0.1", Path.Combine(folder, "certificate"));

    async Task<bool> Answers(string world, KnownServer? known = null)
    {
        var server = new GameServer(new() { Folder = Path.Combine(folder, world), Address = IPAddress.Any, Seed = 7 });
        server.Start();
        try
        {
            using var http = new Http(TimeSpan.FromSeconds(20), (known ?? Known()).Trusts);
            return (await http.Get($"https://127.0.0.1:{new Uri(server.Url).Port}{ApiHelper.Prefix}/x")).Ok;
        }
        finally
        {
            server.Stop();
        }
    }
}
