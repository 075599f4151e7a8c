using System.Security.Cryptography;
using System.Text;

namespace Vantrel.Server;

/// <summary>
/// A device on which a manager is signed in. It holds a token that nobody else has; the world only knows the token's hash.
/// </summary>
sealed class Session
{
    const int MostOfAManager = 20;

    public string Hash = "";

    /// <summary>Signs the manager in on one more device. The returned token has to be sent with every request.</summary>
    public static string Open(Manager manager)
    {
        string token = $"{manager.id}-{Convert.ToHexStringLower(RandomNumberGenerator.GetBytes(32))}";
        manager.Sessions.Add(new() { Hash = HashOf(token) });
        if (manager.Sessions.Count > MostOfAManager) manager.Sessions.RemoveAt(0);
        return token;
    }

    /// <summary>The manager who holds the token; null when it is none or has been revoked.</summary>
    public static Manager? Find(Table<Manager> managers, string token)
    {
        if (!int.TryParse(token.Split('-')[0], out int id) || managers.Find(id) is not { } manager) return null;
        string hash = HashOf(token);
        return manager.Sessions.Exists(session => session.Hash == hash) ? manager : null;
    }

    public static void Close(Manager manager, string token)
    {
        string hash = HashOf(token);
        manager.Sessions.RemoveAll(session => session.Hash == hash);
    }

    static string HashOf(string token) => Convert.ToHexStringLower(SHA256.HashData(Encoding.UTF8.GetBytes(token)));
}
