using System.Net.Security;
using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;
using System.Text;

namespace Vantrel.Desktop;

/// <summary>
/// Knows the game's server again by its certificate, however old that is: the one that it had the first time is remembered. Another one
/// counts only when the system vouches for it. All other servers prove who they are as usual.
/// </summary>
/// <param name="host">The server's name or number in its address.</param>
/// <param name="file">Where its certificate's mark is kept: whoever signs out goes on knowing the server.</param>
public sealed class KnownServer(string host, string file)
{
    /// <summary>Before the mark of a certificate for which the system vouches. Several servers may share it, so it doesn't tell them apart.</summary>
    const string VouchedFor = "vouched for: ";

    /// <summary>The game may open several connections at once.</summary>
    readonly Lock gate = new();
    volatile bool isStranger;
    volatile string mark = "";

    /// <summary>Of the certificate that it has shown last, whoever vouches for it.</summary>
    public string Mark => mark;

    public bool Trusts(object connection, X509Certificate? certificate, X509Chain? chain, SslPolicyErrors errors)
    {
        bool isVouchedFor = errors == SslPolicyErrors.None;
        if (certificate == null || ((SslStream)connection).TargetHostName != host) return isVouchedFor;
        lock (gate)
        {
            mark = MarkOf(certificate);
            string known = File.Exists(file) ? File.ReadAllText(file) : "", shown = isVouchedFor ? VouchedFor + mark : mark;
            if (known == "" || isVouchedFor && known != shown) WholeFile.Write(file, Encoding.ASCII.GetBytes(shown));
            isStranger = !isVouchedFor && known != "" && known != mark && known != VouchedFor + mark;
            return !isStranger;
        }
    }

    public static string MarkOf(X509Certificate certificate) => Convert.ToHexStringLower(SHA256.HashData(certificate.GetRawCertData()));

    /// <summary>Why the game doesn't talk to the server, and what helps; null while it does.</summary>
    public string? Trouble() => !isStranger ? null :
        $"The server at {host} isn't the one that you know: it has another certificate. If whoever runs it says that this is right, " +
        "start the game once with --new-certificate.";

    public void Forget() => File.Delete(file);
}
