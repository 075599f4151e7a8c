namespace Vantrel.Core;

/// <summary>A social network whose accounts can be used to sign in on a server, with what the game needs to know for that.</summary>
public sealed class SocialNetwork : DataModel
{
    public const string Facebook = "Facebook", Google = "Google";

    public string Name = "";

    /// <summary>The base address of the sign-in pages, without a trailing slash.</summary>
    public string Address = "";

    /// <summary>The ID under which the operator of the server is registered with the network.</summary>
    public string ClientId = "";

    /// <summary>Required by some networks even from desktop programs, although it is no secret there, as every game receives it.</summary>
    public string ClientSecret = "";

    /// <summary>Whether the address is that of the network itself, not that of a substitute.</summary>
    public bool IsGenuine => Address == AddressOf(Name);

    /// <summary>The base address of Facebook's API.</summary>
    public string ApiAddress => IsGenuine ? "https://graph.facebook.com/v21.0" : Address;

    public static string AddressOf(string name) => name == Facebook ? "https://www.facebook.com" : "https://accounts.google.com";
}
