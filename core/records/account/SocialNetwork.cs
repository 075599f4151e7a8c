namespace Vantrel.Core;

/// <summary>Another network whose accounts open clubs on a server, as far as games have to know it to sign managers in there.</summary>
public sealed class SocialNetwork : DataModel
{
    public const string Facebook = "Facebook", Google = "Google";

    public string Name = "";

    /// <summary>Where people sign in, without a closing slash.</summary>
    public string Address = "";

    /// <summary>How the network knows whoever runs the server.</summary>
    public string ClientId = "";

    /// <summary>Some networks want one from programs on desktops too, where it is none: every game learns it.</summary>
    public string ClientSecret = "";

    /// <summary>The network itself, not one that takes its part.</summary>
    public bool IsGenuine => Address == AddressOf(Name);

    /// <summary>Where Facebook answers what a program asks it.</summary>
    public string Answers => IsGenuine ? "https://graph.facebook.com/v21.0" : Address;

    public static string AddressOf(string name) => name == Facebook ? "https://www.facebook.com" : "https://accounts.google.com";
}
