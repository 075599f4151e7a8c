using System.Net.Security;
using System.Net.Sockets;

namespace Vantrel.Desktop;

/// <summary>
/// Finds the folder with the game's files for another server, including the key to the manager's club. Folders are
/// named after the server's address. If the address has changed, the server is recognised by its certificate, and its
/// folder is renamed.
/// </summary>
public static class ServerFolder
{
    /// <summary>
    /// The file in a server's folder that holds the fingerprint of its certificate. See <see cref="KnownServer"/>.
    /// </summary>
    public const string CertificateFile = "certificate";

    static readonly TimeSpan timeout = TimeSpan.FromSeconds(3);

    /// <param name="data">The folder that holds all files of the game.</param>
    /// <param name="server">The server's address.</param>
    public static string Of(string data, string server)
    {
        var address = new Uri(server);
        string ownFolder = At(address.Authority);
        string allFolders = Path.GetDirectoryName(ownFolder)!;
        if (!Directory.Exists(ownFolder) && Directory.Exists(allFolders) && Earlier() is { } earlier && IsFree(earlier))
            Directory.Move(earlier, ownFolder);
        return ownFolder;

        // some systems don't allow characters such as ":" in file names, so replace them
        string At(string authority) =>
            Path.Combine(
                data,
                "servers",
                string.Concat(authority.Trim('.').Select(character => "<>:\"|?*".Contains(character) ? '_' : character))
            );

        string? Earlier() =>
            address.Scheme == "http"
                // without HTTPS, the server must be on this machine, and its folder may be named after another of the
                // machine's addresses
                ? new[] { "localhost", "127.0.0.1", "[::1]" }
                    .Select(name => At($"{name}:{address.Port}"))
                    .FirstOrDefault(Directory.Exists)
            : FetchFingerprint(address) is { } fingerprint
                ? Directory
                    .GetDirectories(allFolders)
                    .FirstOrDefault(folder =>
                        Path.Combine(folder, CertificateFile) is var file
                        && File.Exists(file)
                        && File.ReadAllText(file) == fingerprint
                    )
            : null;
    }

    static bool IsFree(string folder)
    {
        using var held = UserFolder.TryLock(folder);
        return held != null;
    }

    /// <summary>The fingerprint of the server's certificate, or null if the server can't be reached.</summary>
    static string? FetchFingerprint(Uri address)
    {
        try
        {
            string? fingerprint = null;
            using var client = new TcpClient();
            if (!client.ConnectAsync(address.IdnHost, address.Port).Wait(timeout))
                return null;
            using var stream = new SslStream(client.GetStream(), false, (_, certificate, _, _) =>
                (fingerprint = KnownServer.FingerprintOf(certificate!)) != null
            );
            client.ReceiveTimeout = (int)timeout.TotalMilliseconds;
            stream.AuthenticateAsClient(address.IdnHost);
            return fingerprint;
        }
        catch (Exception fault)
            when (fault
                    is IOException
                        or SocketException
                        or AggregateException
                        or System.Security.Authentication.AuthenticationException
            )
        {
            return null;
        }
    }
}
