using System.Net.Security;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using System.Text;

namespace Vantrel.Desktop;

/// <summary>
/// Recognises the game's server by its certificate. The certificate of the first connection stays trusted, even after
/// it has expired; any other is trusted only if the system considers it valid. Connections to other servers are checked
/// by the system alone.
/// </summary>
/// <param name="host">The host name or IP address from the server's URL.</param>
/// <param name="file">The file with the certificate's fingerprint. Signing out leaves it alone, so that the server
/// stays known.</param>
public sealed class KnownServer(string host, string file)
{
    /// <summary>
    /// The prefix for the fingerprint of a certificate that the system considers valid. Several servers may share such
    /// a certificate, so it can't tell them apart.
    /// </summary>
    const string SystemTrustedPrefix = "vouched for: ";

    /// <summary>
    /// Makes sure that only one certificate is checked at a time, because the game may open several connections at
    /// once.
    /// </summary>
    readonly Lock gate = new();
    volatile bool isUntrusted;
    volatile string fingerprint = "";

    /// <summary>The fingerprint of the last certificate that the server has presented, trusted or not.</summary>
    public string Fingerprint => fingerprint;

    public bool Trusts(object connection, X509Certificate? certificate, X509Chain? chain, SslPolicyErrors errors)
    {
        bool isSystemTrusted = errors == SslPolicyErrors.None;
        if (certificate == null || ((SslStream)connection).TargetHostName != host)
            return isSystemTrusted;
        lock (gate)
        {
            fingerprint = GetFingerprint(certificate);
            string systemTrustedEntry = SystemTrustedPrefix + fingerprint;
            string newEntry = isSystemTrusted ? systemTrustedEntry : fingerprint;
            string storedEntry = File.Exists(file) ? File.ReadAllText(file) : "";
            bool isFirstConnection = storedEntry == "";
            if (isFirstConnection || isSystemTrusted && storedEntry != newEntry)
                AtomicFile.Write(file, Encoding.ASCII.GetBytes(newEntry));
            bool isKnown = storedEntry == fingerprint || storedEntry == systemTrustedEntry;
            isUntrusted = !isSystemTrusted && !isFirstConnection && !isKnown;
            return !isUntrusted;
        }
    }

    public static string GetFingerprint(X509Certificate certificate) =>
        Convert.ToHexStringLower(SHA256.HashData(certificate.GetRawCertData()));

    /// <summary>
    /// A message for the manager that says why the server isn't trusted and what to do about it. Null while the server
    /// is trusted.
    /// </summary>
    public string? GetWarning()
    {
        if (!isUntrusted)
            return null;
        return $"The server at {host} isn't the one you know: its certificate has changed. If its operator confirms this, "
            + "start the game once with --new-certificate.";
    }

    public void Forget() => File.Delete(file);
}
