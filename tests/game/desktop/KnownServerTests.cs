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

/// <summary>
/// Tests how the game recognises a server on the network, which has no certificate from an authority.
/// </summary>
public sealed class KnownServerTests : IDisposable
{
    readonly string folder = Directory.CreateTempSubdirectory("known").FullName;

    /// <summary>The server that runs until the end of the test, if any.</summary>
    GameServer? runningServer;

    public void Dispose()
    {
        runningServer?.Stop();
        Directory.Delete(folder, recursive: true);
    }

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

    /// <summary>The game remembers the certificate that a server presented the first time.</summary>
    [Fact]
    public async Task Game_recognises_a_server_that_it_has_reached_before()
    {
        Assert.True(await CanReachServer("mine", CreateKnownServer()));

        var known = CreateKnownServer();

        Assert.True(await CanReachServer("mine", known));
        Assert.Null(known.GetWarning());
    }

    /// <summary>The game remembers the certificate that a server presented the first time.</summary>
    [Fact]
    public async Task Game_does_not_trust_another_server_at_the_same_address()
    {
        var known = CreateKnownServer();
        Assert.True(await CanReachServer("mine", known));

        Assert.False(await CanReachServer("a stranger's", known));

        Assert.Contains("its certificate has changed", known.GetWarning());
    }

    /// <summary>A manager may have set up the server again, so that it has a new certificate.</summary>
    [Fact]
    public async Task New_server_is_trusted_once_the_manager_confirms_it()
    {
        var known = CreateKnownServer();
        Assert.True(await CanReachServer("mine", known));
        Assert.False(await CanReachServer("a new one", known));

        known.Forget();

        Assert.True(await CanReachServer("a new one", known));
        Assert.Null(known.GetWarning());
    }

    /// <summary>The system no longer trusts a certificate when it has expired, for example.</summary>
    [Fact]
    public async Task Known_certificate_is_accepted_even_if_the_system_no_longer_trusts_it()
    {
        using var certificate = CreateCertificate();
        var known = CreateKnownServer();
        Assert.True(await CanConnect(known, certificate, isTrustedBySystem: true));

        Assert.True(await CanConnect(known, certificate, isTrustedBySystem: false));
    }

    [Fact]
    public async Task Known_certificate_is_not_replaced_by_one_that_the_system_does_not_trust()
    {
        using var certificate = CreateCertificate();
        using var stranger = CreateCertificate();
        var known = CreateKnownServer();
        Assert.True(await CanConnect(known, certificate, isTrustedBySystem: true));

        Assert.False(await CanConnect(known, stranger, isTrustedBySystem: false));

        Assert.Contains("its certificate has changed", known.GetWarning());
    }

    /// <summary>A server may renew its certificate. The game accepts the new one if the system trusts it.</summary>
    [Fact]
    public async Task Renewed_certificate_replaces_the_old_one_if_the_system_trusts_it()
    {
        using var oldCertificate = CreateCertificate();
        using var newCertificate = CreateCertificate();
        var known = CreateKnownServer();
        Assert.True(await CanConnect(known, oldCertificate, isTrustedBySystem: true));

        Assert.True(await CanConnect(known, newCertificate, isTrustedBySystem: true));

        Assert.Null(known.GetWarning());
        Assert.True(await CanConnect(known, newCertificate, isTrustedBySystem: false));
        Assert.False(await CanConnect(known, oldCertificate, isTrustedBySystem: false));
    }

    /// <summary>Stores a certificate that expired a year ago for the server with this folder.</summary>
    void StoreExpiredCertificate(string worldFolder)
    {
        string path = Path.Combine(folder, worldFolder);
        Directory.CreateDirectory(path);
        using var expired = CreateCertificate(validYears: -1);
        File.WriteAllBytes(Path.Combine(path, "certificate.pfx"), expired.Export(X509ContentType.Pkcs12));
    }

    /// <summary>The game remembers the first certificate of a server, and then accepts no other.</summary>
    [Fact]
    public async Task Server_is_recognised_by_its_certificate_even_after_expiry()
    {
        StoreExpiredCertificate("mine");
        Assert.True(await CanReachServer("mine", CreateKnownServer()));

        var knownAfterRestart = CreateKnownServer();

        Assert.True(await CanReachServer("mine", knownAfterRestart));
        Assert.False(await CanReachServer("a stranger's", knownAfterRestart));
    }

    /// <summary>
    /// The first request stores the server's certificate, with which the game compares that of all others.
    /// </summary>
    [Fact]
    public async Task New_server_is_trusted_even_if_many_first_requests_arrive_at_once()
    {
        const int RequestCount = 20;
        runningServer = CreateServer("world");
        runningServer.Start();
        string address = GetAddress(runningServer);
        using var http = new Http(TimeSpan.FromSeconds(20), CreateKnownServer().Trusts);

        var requests = Enumerable.Range(0, RequestCount).Select(_ => Task.Run(() => http.Get(address)));
        var answers = await Task.WhenAll(requests);

        Assert.Equal(RequestCount, answers.Count(answer => answer.IsSuccess));
    }

    [Fact]
    public void Server_with_a_damaged_certificate_refuses_to_start_and_names_the_remedy()
    {
        Directory.CreateDirectory(Path.Combine(folder, "world"));
        File.WriteAllText(CertificateFile, "half");

        var error = Assert.Throws<IOException>(StartAndStopServer);

        Assert.Contains("--new-certificate", error.Message);
    }

    /// <summary>A server can't prove that a certificate is its own without the private key.</summary>
    [Fact]
    public void Server_with_a_certificate_without_its_key_refuses_to_start_and_names_the_remedy()
    {
        StartAndStopServer();
        using var certificate = X509CertificateLoader.LoadPkcs12FromFile(CertificateFile, password: null);
        using var withoutKey = X509CertificateLoader.LoadCertificate(certificate.RawData);
        File.WriteAllBytes(CertificateFile, withoutKey.Export(X509ContentType.Pkcs12));

        var error = Assert.Throws<IOException>(StartAndStopServer);

        Assert.Contains("--new-certificate", error.Message);
    }

    [Fact]
    public void Server_creates_a_new_certificate_if_the_old_one_is_deleted()
    {
        StartAndStopServer();
        File.Delete(CertificateFile);

        StartAndStopServer();

        Assert.True(File.Exists(CertificateFile));
    }

    string CertificateFile => Path.Combine(folder, "world", "certificate.pfx");

    void StartAndStopServer()
    {
        var server = CreateServer("world");
        server.Start();
        server.Stop();
    }

    /// <summary>The game recognises a server by its certificate or, without HTTPS, by its port.</summary>
    [Theory]
    [InlineData("https")]
    [InlineData("http")]
    public async Task Stored_settings_follow_a_server_to_its_new_address(string scheme)
    {
        int port = StartServer(scheme);
        string oldFolder = await StoreSettings($"{scheme}://127.0.0.1:{port}", "settings of the club");

        string newFolder = ServerFolder.Locate(folder, $"{scheme}://localhost:{port}");

        Assert.NotEqual(oldFolder, newFolder);
        Assert.Equal("settings of the club", File.ReadAllText(Path.Combine(newFolder, "settings")));
    }

    /// <summary>Starts a server, which only uses HTTPS if it is on a network. Returns its port.</summary>
    int StartServer(string scheme)
    {
        runningServer = CreateServer("world", isOnNetwork: scheme == "https");
        runningServer.Start();
        return new Uri(runningServer.Url).Port;
    }

    /// <summary>
    /// Stores settings for a server as the game does, together with the certificate by which it recognises the server.
    /// Returns the folder.
    /// </summary>
    async Task<string> StoreSettings(string serverAddress, string settings)
    {
        string serverFolder = ServerFolder.Locate(folder, serverAddress);
        Directory.CreateDirectory(serverFolder);
        File.WriteAllText(Path.Combine(serverFolder, "settings"), settings);

        var known = new KnownServer("127.0.0.1", Path.Combine(serverFolder, ServerFolder.CertificateFile));
        using var http = new Http(TimeSpan.FromSeconds(20), known.Trusts);
        await http.Get($"{serverAddress}{ApiHelper.Prefix}/x");
        return serverFolder;
    }
}
