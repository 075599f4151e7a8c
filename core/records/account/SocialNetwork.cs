namespace Vantrel.Core;

/// <summary>
/// A social network whose accounts can be used to sign in on a server, with the data that the game needs for the
/// sign-in.
/// </summary>
public sealed class SocialNetwork : ResponsePart
{
    public const string Facebook = "Facebook";
    public const string Google = "Google";

    public string Name = "";

    /// <summary>The base address of the sign-in pages, without a trailing slash.</summary>
    public string Address = "";

    /// <summary>The ID under which the server's operator is registered with the network.</summary>
    public string ClientId = "";

    /// <summary>
    /// Required by some networks even for desktop programs. Not really a secret, because every copy of the game
    /// receives it.
    /// </summary>
    public string ClientSecret = "";

    /// <summary>
    /// Whether managers sign in with the real network. A server can also use a substitute for it, at another address.
    /// </summary>
    public bool IsGenuine => Address == AddressOf(Name);

    /// <summary>The base address of Facebook's API.</summary>
    public string ApiAddress => IsGenuine ? "https://graph.facebook.com/v21.0" : Address;

    public static string AddressOf(string name) =>
        name == Facebook ? "https://www.facebook.com" : "https://accounts.google.com";
}
