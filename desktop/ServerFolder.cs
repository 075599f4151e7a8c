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

    /// <param name="dataFolder">The folder that holds all files of the game.</param>
    /// <param name="server">The server's address.</param>
    public static string Locate(string dataFolder, string server)
    {
        var address = new Uri(server);
        string serversFolder = Path.Combine(dataFolder, "servers");
        string folder = GetPath(serversFolder, address.Authority);
        if (Directory.Exists(folder) || !Directory.Exists(serversFolder))
            return folder;
        string? earlierFolder = FindEarlierFolder(serversFolder, address);
        if (earlierFolder != null && IsFree(earlierFolder))
            Directory.Move(earlierFolder, folder);
        return folder;
    }

    static string GetPath(string serversFolder, string authority)
    {
        // some systems don't allow characters such as ":" in file names, so replace them
        var name = authority.Trim('.').Select(character => "<>:\"|?*".Contains(character) ? '_' : character);
        return Path.Combine(serversFolder, string.Concat(name));
    }

    /// <summary>Finds the folder that is named after an earlier address of the server.</summary>
    static string? FindEarlierFolder(string serversFolder, Uri address)
    {
        if (address.Scheme == "http")
        {
            // without HTTPS, the server must be on this machine, and its folder may be named after another of the
            // machine's addresses
            string[] hosts = ["localhost", "127.0.0.1", "[::1]"];
            return hosts
                .Select(host => GetPath(serversFolder, $"{host}:{address.Port}"))
                .FirstOrDefault(Directory.Exists);
        }
        string? fingerprint = FetchFingerprint(address);
        if (fingerprint == null)
            return null;
        return Directory.GetDirectories(serversFolder).FirstOrDefault(folder => ReadFingerprint(folder) == fingerprint);
    }

    /// <summary>The fingerprint that is stored in a server's folder, or null if there is none.</summary>
    static string? ReadFingerprint(string folder)
    {
        string file = Path.Combine(folder, CertificateFile);
        return File.Exists(file) ? File.ReadAllText(file) : null;
    }

    static bool IsFree(string folder)
    {
        using var lockedFolder = UserFolder.TryLock(folder);
        return lockedFolder != null;
    }

    /// <summary>The fingerprint of the server's certificate, or null if the server can't be reached.</summary>
    static string? FetchFingerprint(Uri address)
    {
        try
        {
            string? fingerprint = null;
            using var client = new TcpClient();
            bool isConnected = client.ConnectAsync(address.IdnHost, address.Port).Wait(timeout);
            if (!isConnected)
                return null;
            using var stream = new SslStream(client.GetStream(), leaveInnerStreamOpen: false, (_, certificate, _, _) =>
            {
                fingerprint = KnownServer.GetFingerprint(certificate!);
                return true;
            });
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
