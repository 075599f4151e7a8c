using System.Security.Cryptography;
using System.Security.Cryptography.X509Certificates;

namespace Vantrel.Server;

/// <summary>
/// The self-signed certificate by which games recognise a server. It is created when the server is first opened to a
/// network, and kept in the world's folder.
/// </summary>
static class ServerCertificate
{
    const int YearsValid = 30;

    /// <exception cref="IOException">The certificate can't be read. The message says what to do.</exception>
    public static X509Certificate2 LoadOrCreate(string folder)
    {
        string file = Path.Combine(folder, "certificate.pfx");
        if (!File.Exists(file))
            Create(file);
        try
        {
            var certificate = X509CertificateLoader.LoadPkcs12FromFile(file, password: null);
            return certificate.HasPrivateKey ? certificate : throw new CryptographicException("Its key is missing.");
        }
        catch (CryptographicException fault)
        {
            throw new IOException(
                $"This server's certificate is damaged. If you have a copy of {file}, put it back. "
                    + "Otherwise move the file away: the server will make a new one, and everybody must start the game once with --new-certificate.",
                fault
            );
        }
    }

    static void Create(string file)
    {
        using var key = ECDsa.Create(ECCurve.NamedCurves.nistP256);
        var request = new CertificateRequest("CN=Vantrel", key, HashAlgorithmName.SHA256);
        var now = DateTimeOffset.UtcNow;
        using var certificate = request.CreateSelfSigned(now.AddDays(-1), now.AddYears(YearsValid));

        // write to a temporary file first, so that a half-written certificate is never read
        string temporaryFile = file + ".part";
        PrivateFiles.Make(temporaryFile);
        File.WriteAllBytes(temporaryFile, certificate.Export(X509ContentType.Pkcs12));
        File.Move(temporaryFile, file);
    }
}
