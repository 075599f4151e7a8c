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

/// <summary>Tests how the game recognises a server on the network, which has no certificate from an authority.</summary>
public sealed class KnownServerTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("known").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    KnownServer CreateKnownServer() => new("127.0.0.1", Path.Combine(folder, "certificate"));

    /// <summary>
    /// Creates a server with its own world and certificate. Both are kept in a folder, so that a later server with the
    /// same folder has the same certificate.
    /// </summary>
    GameServer CreateServer(string worldFolder, bool isOnNetwork = true) =>
        new(
            new()
            {
                Folder = Path.Combine(folder, worldFolder),
                Address = isOnNetwork ? IPAddress.Any : IPAddress.Loopback,
                Seed = 7,
            }
        );

    /// <summary>Starts a server for a moment, and returns whether the game accepts its certificate.</summary>
    async Task<bool> CanReachServer(string worldFolder, KnownServer known)
    {
        var server = CreateServer(worldFolder);
        server.Start();
        try
        {
            using var http = new Http(TimeSpan.FromSeconds(20), known.Trusts);
            return (await http.Get(GetAddress(server))).IsSuccess;
        }
        finally
        {
            server.Stop();
        }
    }

    static string GetAddress(GameServer server) => $"https://127.0.0.1:{new Uri(server.Url).Port}{ApiHelper.Prefix}/x";

    static X509Certificate2 CreateCertificate(int validYears = 1)
    {
        using var key = ECDsa.Create(ECCurve.NamedCurves.nistP256);
        var request = new CertificateRequest("CN=Server", key, HashAlgorithmName.SHA256);
        var names = new SubjectAlternativeNameBuilder();
        names.AddIpAddress(IPAddress.Loopback);
        request.CertificateExtensions.Add(names.Build());
        var now = DateTimeOffset.UtcNow;
        using var certificate = request.CreateSelfSigned(now.AddYears(-2), now.AddYears(validYears));
        // on Windows, a server can't use a key that has never been stored
        return X509CertificateLoader.LoadPkcs12(
            certificate.Export(X509ContentType.Pkcs12),
            password: null,
            X509KeyStorageFlags.Exportable
        );
    }

    /// <summary>Whether the game connects to a server that presents the certificate.</summary>
    static async Task<bool> CanConnect(KnownServer known, X509Certificate2 certificate, bool isTrustedBySystem)
    {
        using var listener = new TcpListener(IPAddress.Loopback, 0);
        listener.Start();
        using var gameClient = new TcpClient();
        await gameClient.ConnectAsync((IPEndPoint)listener.LocalEndpoint);
        using var serverClient = await listener.AcceptTcpClientAsync();
        using SslStream server = new(serverClient.GetStream());
        using SslStream game = new(gameClient.GetStream());
        var serverHandshake = server.AuthenticateAsServerAsync(certificate);
        var options = new SslClientAuthenticationOptions
        {
            TargetHost = "127.0.0.1",
            RemoteCertificateValidationCallback = known.Trusts,
            CertificateChainPolicy = CreateSystemPolicy(isTrustedBySystem ? certificate : null),
        };
        try
        {
            await game.AuthenticateAsClientAsync(options);
            await serverHandshake;
            return true;
        }
        catch (AuthenticationException)
        {
            return false;
        }
    }

    /// <summary>Replaces the certificates that this machine trusts by the given one, or by none.</summary>
    static X509ChainPolicy CreateSystemPolicy(X509Certificate2? trustedCertificate)
    {
        var policy = new X509ChainPolicy
        {
            TrustMode = X509ChainTrustMode.CustomRootTrust,
            RevocationMode = X509RevocationMode.NoCheck,
        };
        if (trustedCertificate != null)
            policy.CustomTrustStore.Add(trustedCertificate);
        return policy;
    }

    [Fact]
    public async Task Server_on_a_network_is_recognised_by_its_certificate()
    {
        Assert.True(await CanReachServer("mine", CreateKnownServer()));
        var known = CreateKnownServer();
        Assert.True(await CanReachServer("mine", known));
        Assert.Null(known.GetWarning());

        // another server has taken the address
        Assert.False(await CanReachServer("a stranger's", known));
        Assert.Contains("its certificate has changed", known.GetWarning());

        // the manager confirms that the server is the right one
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
        using var first = CreateCertificate();
        using var renewed = CreateCertificate();
        using var stranger = CreateCertificate();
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
        string worldFolder = Path.Combine(folder, "old");
        Directory.CreateDirectory(worldFolder);
        using (var expired = CreateCertificate(validYears: -1))
            File.WriteAllBytes(Path.Combine(worldFolder, "certificate.pfx"), expired.Export(X509ContentType.Pkcs12));

        Assert.True(await CanReachServer("old", CreateKnownServer()));
        Assert.True(await CanReachServer("old", CreateKnownServer()));
        Assert.False(await CanReachServer("a stranger's", CreateKnownServer()));
    }

    [Fact]
    public async Task New_server_is_trusted_even_if_many_first_requests_arrive_at_once()
    {
        const int RequestCount = 20;
        var server = CreateServer("world");
        server.Start();

        using (var http = new Http(TimeSpan.FromSeconds(20), CreateKnownServer().Trusts))
        {
            string address = GetAddress(server);
            var requests = Enumerable.Range(0, RequestCount).Select(_ => Task.Run(() => http.Get(address)));
            var answers = await Task.WhenAll(requests);
            Assert.Equal(RequestCount, answers.Count(answer => answer.IsSuccess));
        }

        server.Stop();
    }

    [Fact]
    public void Server_with_a_damaged_certificate_refuses_to_start_and_names_the_remedy()
    {
        string certificateFile = Path.Combine(folder, "world", "certificate.pfx");
        Directory.CreateDirectory(Path.GetDirectoryName(certificateFile)!);
        File.WriteAllText(certificateFile, "half");
        Assert.Contains("--new-certificate", Assert.Throws<IOException>(StartAndStopServer).Message);

        // without the file, the server creates a new certificate
        File.Delete(certificateFile);
        StartAndStopServer();

        // a certificate is useless without its private key
        using var certificate = X509CertificateLoader.LoadPkcs12FromFile(certificateFile, password: null);
        using var withoutKey = X509CertificateLoader.LoadCertificate(certificate.RawData);
        File.WriteAllBytes(certificateFile, withoutKey.Export(X509ContentType.Pkcs12));
        Assert.Contains("--new-certificate", Assert.Throws<IOException>(StartAndStopServer).Message);

        void StartAndStopServer()
        {
            var server = CreateServer("world");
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
        var server = CreateServer("world", isOnNetwork: scheme == "https");
        server.Start();
        int port = new Uri(server.Url).Port;
        string oldAddress = $"{scheme}://127.0.0.1:{port}";
        string newAddress = $"{scheme}://localhost:{port}";

        // the game has stored the settings for the old address, and the certificate of the server
        string oldFolder = ServerFolder.Locate(folder, oldAddress);
        Directory.CreateDirectory(oldFolder);
        File.WriteAllText(Path.Combine(oldFolder, "settings"), "key");
        var known = new KnownServer("127.0.0.1", Path.Combine(oldFolder, ServerFolder.CertificateFile));
        using (var http = new Http(TimeSpan.FromSeconds(20), known.Trusts))
            await http.Get($"{oldAddress}{ApiHelper.Prefix}/x");

        string newFolder = ServerFolder.Locate(folder, newAddress);

        Assert.NotEqual(oldFolder, newFolder);
        Assert.Equal("key", File.ReadAllText(Path.Combine(newFolder, "settings")));
        server.Stop();
    }
}
