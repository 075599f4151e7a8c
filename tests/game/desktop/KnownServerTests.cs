using System.Net;
using System.Net.Security;
using System.Net.Sockets;
using System.Security.Authentication;
using System.Security.Cryptography;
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
    public async Task Server_on_a_network_is_recognised_by_its_certificate()
    {
        Assert.True(await CanReachServer("mine"));
        Assert.True(await CanReachServer("mine"));
        Assert.Null(CreateKnownServer().GetWarning());

        var known = CreateKnownServer();
        Assert.False(await CanReachServer("a stranger's", known));
        Assert.Contains("its certificate has changed", known.GetWarning());

        known.Forget();
        Assert.True(await CanReachServer("a stranger's", known));
        Assert.Null(known.GetWarning());
    }

    /// <summary>
    /// Certificates that are issued by an authority are replaced regularly, so the game must accept a new one that the
    /// system trusts.
    /// </summary>
    [Fact]
    public async Task Known_certificate_is_replaced_only_by_one_that_the_system_trusts()
    {
        using X509Certificate2 first = Certificate();
        using X509Certificate2 renewed = Certificate();
        using X509Certificate2 stranger = Certificate();
        var known = CreateKnownServer();
        Assert.True(await CanConnect(known, first, isTrustedBySystem: true));
        // the system no longer trusts the first certificate, for example because it has expired, but the game still
        // knows it
        Assert.True(await CanConnect(known, first, isTrustedBySystem: false));
        Assert.False(await CanConnect(known, stranger, isTrustedBySystem: false));
        Assert.Contains("its certificate has changed", known.GetWarning());
        Assert.True(await CanConnect(known, renewed, isTrustedBySystem: true));
        Assert.Null(known.GetWarning());
        Assert.False(await CanConnect(known, first, isTrustedBySystem: false));
    }

    [Fact]
    public async Task Self_signed_certificate_identifies_its_server_even_after_expiry()
    {
        Directory.CreateDirectory(Path.Combine(folder, "old"));
        using (var certificate = Certificate(years: -1))
            File.WriteAllBytes(
                Path.Combine(folder, "old", "certificate.pfx"),
                certificate.Export(X509ContentType.Pkcs12)
            );
        Assert.True(await CanReachServer("old"));
        Assert.True(await CanReachServer("old"));
        Assert.False(await CanReachServer("a stranger's"));
    }

    static X509Certificate2 Certificate(int years = 1)
    {
        using var key = ECDsa.Create(ECCurve.NamedCurves.nistP256);
        var request = new CertificateRequest("CN=Server", key, HashAlgorithmName.SHA256);
        var names = new SubjectAlternativeNameBuilder();
        names.AddIpAddress(IPAddress.Loopback);
        request.CertificateExtensions.Add(names.Build());
        var now = DateTimeOffset.UtcNow;
        using var made = request.CreateSelfSigned(now.AddYears(-2), now.AddYears(years));
        // on Windows, a server can't use a key that has never been stored
        return X509CertificateLoader.LoadPkcs12(
            made.Export(X509ContentType.Pkcs12),
            password: null,
            X509KeyStorageFlags.Exportable
        );
    }

    /// <summary>Whether the game connects to a server that presents the certificate.</summary>
    static async Task<bool> CanConnect(KnownServer known, X509Certificate2 certificate, bool isTrustedBySystem)
    {
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        using var caller = new TcpClient();
        await caller.ConnectAsync((IPEndPoint)listener.LocalEndpoint);
        using var called = await listener.AcceptTcpClientAsync();
        using SslStream server = new(called.GetStream());
        using SslStream game = new(caller.GetStream());
        var served = server.AuthenticateAsServerAsync(certificate);
        var trust = new X509ChainPolicy
        {
            TrustMode = X509ChainTrustMode.CustomRootTrust,
            RevocationMode = X509RevocationMode.NoCheck,
        };
        if (isTrustedBySystem)
            trust.CustomTrustStore.Add(certificate);
        try
        {
            await game.AuthenticateAsClientAsync(
                new SslClientAuthenticationOptions
                {
                    TargetHost = "127.0.0.1",
                    RemoteCertificateValidationCallback = known.Trusts,
                    CertificateChainPolicy = trust,
                }
            );
            await served;
            return true;
        }
        catch (AuthenticationException)
        {
            return false;
        }
    }

    [Fact]
    public async Task New_server_is_trusted_even_if_many_first_requests_arrive_at_once()
    {
        var server = new GameServer(
            new()
            {
                Folder = Path.Combine(folder, "world"),
                Address = IPAddress.Any,
                Seed = 7,
            }
        );
        server.Start();
        using (var http = new Http(TimeSpan.FromSeconds(20), CreateKnownServer().Trusts))
        {
            string address = $"https://127.0.0.1:{new Uri(server.Url).Port}{ApiHelper.Prefix}/x";
            var answers = await Task.WhenAll(Enumerable.Range(0, 20).Select(_ => Task.Run(() => http.Get(address))));
            Assert.All(answers, answer => Assert.True(answer.IsSuccess));
        }
        server.Stop();
    }

    [Fact]
    public void Server_with_a_damaged_certificate_refuses_to_start_and_names_the_remedy()
    {
        string world = Path.Combine(folder, "world");
        string certificate = Path.Combine(world, "certificate.pfx");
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
            var server = new GameServer(
                new()
                {
                    Folder = world,
                    Address = IPAddress.Any,
                    Seed = 7,
                }
            );
            server.Start();
            server.Stop();
        }
    }

    /// <summary>
    /// The stored settings contain the key to the manager's club. Without a password, there is no other way to get back
    /// in.
    /// </summary>
    [Theory]
    [InlineData("https")]
    [InlineData("http")]
    public async Task Stored_settings_follow_a_server_to_its_new_address(string scheme)
    {
        var server = new GameServer(
            new()
            {
                Folder = Path.Combine(folder, "world"),
                Address = scheme == "https" ? IPAddress.Any : IPAddress.Loopback,
                Seed = 7,
            }
        );
        server.Start();
        int port = new Uri(server.Url).Port;
        string oldFolder = ServerFolder.Locate(folder, $"{scheme}://127.0.0.1:{port}");
        Directory.CreateDirectory(oldFolder);
        File.WriteAllText(Path.Combine(oldFolder, "settings"), "key");
        using (
            var http = new Http(
                TimeSpan.FromSeconds(20),
                new KnownServer("127.0.0.1", Path.Combine(oldFolder, ServerFolder.CertificateFile)).Trusts
            )
        )
            await http.Get($"{scheme}://127.0.0.1:{port}{ApiHelper.Prefix}/x");

        string newFolder = ServerFolder.Locate(folder, $"{scheme}://localhost:{port}");
        Assert.NotEqual(oldFolder, newFolder);
        Assert.Equal("key", File.ReadAllText(Path.Combine(newFolder, "settings")));
        server.Stop();
    }

    KnownServer CreateKnownServer() => new("127.0.0.1", Path.Combine(folder, "certificate"));

    async Task<bool> CanReachServer(string world, KnownServer? known = null)
    {
        var server = new GameServer(
            new()
            {
                Folder = Path.Combine(folder, world),
                Address = IPAddress.Any,
                Seed = 7,
            }
        );
        server.Start();
        try
        {
            using var http = new Http(TimeSpan.FromSeconds(20), (known ?? CreateKnownServer()).Trusts);
            return (await http.Get($"https://127.0.0.1:{new Uri(server.Url).Port}{ApiHelper.Prefix}/x")).IsSuccess;
        }
        finally
        {
            server.Stop();
        }
    }
}
