using System.Net;
using System.Security.Cryptography.X509Certificates;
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

    [Fact]
    public async Task A_new_server_is_trusted_whatever_the_game_asks_first_and_at_once()
    {
        var server = new GameServer(new() { Folder = Path.Combine(folder, "world"), Address = IPAddress.Any, Seed = 7 });
        server.Start();
        using (var http = new Http(TimeSpan.FromSeconds(20), Known().Trusts))
        {
            string address = $"https://127.0.0.1:{new Uri(server.Url).Port}{ApiHelper.Prefix}/x";
            var answers = await Task.WhenAll(Enumerable.Range(0, 20).Select(_ => Task.Run(() => http.Get(address))));
            Assert.All(answers, answer => Assert.True(answer.Ok));
        }
        server.Stop();
    }

    [Fact]
    public void A_server_with_a_damaged_certificate_says_what_helps_and_leaves_its_world_closed()
    {
        string world = Path.Combine(folder, "world"), certificate = Path.Combine(world, "certificate.pfx");
        Directory.CreateDirectory(world);
        File.WriteAllText(certificate, "half");
        Assert.Contains("--new-certificate", Assert.Throws<IOException>(Open).Message);
        File.Delete(certificate);
        Open();

        using var whole = X509CertificateLoader.LoadPkcs12FromFile(certificate, password: null);
        using var withoutKey = X509CertificateLoader.LoadCertificate(whole.RawData);
        File.WriteAllBytes(certificate, withoutKey.Export(X509ContentType.Pkcs12));
        Assert.Contains("--new-certificate", Assert.Throws<IOException>(Open).Message);

        void Open()
        {
            var server = new GameServer(new() { Folder = world, Address = IPAddress.Any, Seed = 7 });
            server.Start();
            server.Stop();
        }
    }

    /// <summary>The key to the club is there, and who has chosen no password has no other way in.</summary>
    [Theory]
    [InlineData("https")]
    [InlineData("http")]
    public async Task What_is_stored_for_a_server_moves_along_to_its_new_address(string scheme)
    {
        var server = new GameServer(
            new() { Folder = Path.Combine(folder, "world"), Address = scheme == "https" ? IPAddress.Any : IPAddress.Loopback, Seed = 7 });
        server.Start();
        int port = new Uri(server.Url).Port;
        string before = ServerFolder.Of(folder, $"{scheme}://127.0.0.1:{port}");
        Directory.CreateDirectory(before);
        File.WriteAllText(Path.Combine(before, "settings"), "key");
        using (var http = new Http(TimeSpan.FromSeconds(20), new KnownServer("127.0.0.1", Path.Combine(before, ServerFolder.Certificate)).Trusts))
            await http.Get($"{scheme}://127.0.0.1:{port}{ApiHelper.Prefix}/x");

        string now = ServerFolder.Of(folder, $"{scheme}://localhost:{port}");
        Assert.NotEqual(before, now);
        Assert.Equal("key", File.ReadAllText(Path.Combine(now, "settings")));
        server.Stop();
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
