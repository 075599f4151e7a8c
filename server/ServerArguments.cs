/*
 * Turns the words of the command line into ServerOptions. Parse takes them in pairs, and Set finds
 * the function for each name, which converts the value and stores it in this object. Rules that
 * concern several options are checked only after the last pair. CreateOptions then copies the
 * result and adds the two log functions, which can't come from the command line. Bad input of the
 * kinds foreseen here ends in an ArgumentException with a message for the operator.
 */
using System.Globalization;
using System.Net;

namespace Vantrel.Server;

/// <summary>The options that the operator gives on the command line when they start the server.</summary>
sealed class ServerArguments
{
    /// <summary>
    /// The names here are matched by hand in FindSetter, and the defaults repeat those of the
    /// fields below, so a change in one place needs the other. The indentation of the closing
    /// quotes is cut from each line.
    /// </summary>
    public const string Usage = """
        The Vantrel game server.

          --folder PATH    where the world is kept (default: ./world)
          --port NUMBER    the port on which the server listens (default: 7283)
          --listen ADDRESS the address on which it listens, or 0.0.0.0 for all (default: only this machine can connect)
          --pace NUMBER    how many times faster than real time the world's clock runs (default: 96, a league match every 15 minutes)
          --seed NUMBER    the random seed for a new world
          --practice-money yes|no whether managers can get Glintcoins and membership without paying (default: yes)
          --website URL    the website that shows clubs and players: links that managers share lead there
          --group URL      a group on another network where your managers meet
          --page URL       the game's page on another network
          --facebook APP_ID[@ADDRESS]
                           lets managers log in with Facebook: the ID of your app there
          --google CLIENT_ID[:SECRET][@ADDRESS]
                           lets managers log in with Google: the ID and the secret of your desktop app there. Both are sent to every game.
                           With an address, such as https://login.example.org, another OpenID Connect provider takes Google's place
          --guests yes|no  whether managers can play without an account on one of these networks (default: yes)
          --events FILE    logs what managers see and press, one event per line, so that you can improve the game

        While the server runs, you can type commands, such as "questions" to see what managers have asked. "help" lists them all.
        """;

    /// <summary>
    /// These values hold unless a setter replaces them. An option given twice simply overwrites the
    /// first value, except for networks, which are collected.
    /// </summary>
    string folder = "world";
    int port = 7283;
    double pace = 96;
    /// <summary>
    /// Drawn anew for each object, so without --seed each start passes on a different number.
    /// </summary>
    ulong seed = (ulong)Random.Shared.NextInt64();
    string website = "";
    string fanGroup = "";
    string fanPage = "";
    bool sellsForPracticeMoney = true;
    bool welcomesGuests = true;
    readonly List<SocialNetwork> networks = [];

    public IPAddress Address { get; private set; } = IPAddress.Loopback;

    /// <summary>The file in which events are logged, or null if they aren't.</summary>
    public string? EventFile { get; private set; }

    /// <exception cref="ArgumentException">An option is unknown, or its value is missing or invalid. The message says
    /// which.</exception>
    public static ServerArguments Parse(string[] words)
    {
        var arguments = new ServerArguments();
        // ElementAtOrDefault gives null past the end, which becomes "", so a lone "--port" reaches
        // Set and is reported as "--port needs a value." instead of failing on the index.
        for (int i = 0; i < words.Length; i += 2)
            arguments.Set(option: words[i], value: words.ElementAtOrDefault(i + 1) ?? "");
        // With --google given twice, there is 1 distinct name among 2 networks, and 1 < 2 refuses
        // it.
        if (arguments.networks.DistinctBy(network => network.Name).Count() < arguments.networks.Count)
            throw new ArgumentException("Name each network only once.");
        // Has to wait for the end of the loop, because "--guests no" may stand before the network
        // that makes it valid.
        if (!arguments.welcomesGuests && arguments.networks.Count == 0)
            throw new ArgumentException("Without guests, managers need --facebook or --google to log in.");
        return arguments;
    }

    void Set(string option, string value)
    {
        // The name is checked before the value, so an unknown option without a value is reported
        // as unknown.
        var set = FindSetter(option) ?? throw new ArgumentException($"Unknown option: {option}.");
        if (value == "")
            throw new ArgumentException($"{option} needs a value.");
        try
        {
            set(value);
        }
        catch (Exception fault) when (fault is FormatException or OverflowException)
        {
            // Covers port 65536, which overflows a ushort, as well as malformed web addresses,
            // since UriFormatException is a FormatException. The message leaves out the value,
            // which for --google can contain a secret.
            throw new ArgumentException($"{option} has an invalid value.");
        }
    }

    /// <summary>Returns the function that parses and stores the value of an option, or null if it is unknown.</summary>
    Action<string>? FindSetter(string option) =>
        option switch
        {
            "--folder" => value => folder = value,
            "--port" => value => port = ushort.Parse(value),
            "--listen" => value => Address = IPAddress.Parse(value),
            "--pace" => value => pace = ParsePace(value),
            "--seed" => value => seed = ulong.Parse(value),
            "--website" => value => website = ParseWebAddress(value).TrimEnd('/'),
            "--group" => value => fanGroup = ParseWebAddress(value),
            "--page" => value => fanPage = ParseWebAddress(value),
            "--events" => value => EventFile = value,
            "--facebook" => value => networks.Add(ParseNetwork(SocialNetwork.Facebook, value)),
            "--google" => value => networks.Add(ParseNetwork(SocialNetwork.Google, value)),
            "--guests" => value => welcomesGuests = ParseYesOrNo(value),
            "--practice-money" => value => sellsForPracticeMoney = ParseYesOrNo(value),
            _ => null,
        };

    /// <param name="log">Called with messages for the operator.</param>
    /// <param name="logEvent">Called with each event that a game reports.</param>
    public ServerOptions CreateOptions(Action<string> log, Action<string> logEvent) =>
        new()
        {
            Folder = folder,
            Port = port,
            Address = Address,
            Pace = pace,
            Seed = seed,
            Website = website,
            SellsForPracticeMoney = sellsForPracticeMoney,
            HasOperator = true,
            Networks = networks,
            WelcomesGuests = welcomesGuests,
            FanGroup = fanGroup,
            FanPage = fanPage,
            Log = log,
            LogEvent = logEvent,
        };

    /// <summary>
    /// The Uri constructor accepts only absolute addresses here and throws for others. AbsoluteUri
    /// adds a slash to a bare host, which is why some callers trim it.
    /// </summary>
    static string ParseWebAddress(string text) =>
        new Uri(text) is { Scheme: "http" or "https" } address ? address.AbsoluteUri : throw new FormatException();

    static double ParsePace(string text)
    {
        double pace = double.Parse(text, CultureInfo.InvariantCulture);
        // .001 is accepted and 1000000 is not. NaN fails both comparisons and is refused as well.
        return pace is >= .001 and < 1e6 ? pace : throw new FormatException();
    }

    /// <summary>
    /// Only these exact lower-case words count; "Yes" is refused.
    /// </summary>
    static bool ParseYesOrNo(string text) =>
        text switch
        {
            "yes" => true,
            "no" => false,
            _ => throw new FormatException(),
        };

    /// <summary>Parses an ID, which a secret and an address can follow: ID:SECRET@ADDRESS</summary>
    static SocialNetwork ParseNetwork(string name, string text)
    {
        // Splits at the first @ and then only the left part at its first colon, so colons in the
        // address do no harm. "abc:x:y" gives the ID "abc" and the secret "x:y"; a secret can't
        // contain an @.
        string[] parts = text.Split('@', 2);
        string[] credentials = parts[0].Split(':', 2);
        string clientId = credentials[0];
        // True as soon as there is a colon, even with nothing after it, so "abc:" is refused for
        // Facebook too.
        bool hasSecret = credentials.Length > 1;
        // client secrets are sent to every game, so Facebook's isn't accepted: anybody could use it to pose as the
        // operator on Facebook
        if (clientId == "" || name == SocialNetwork.Facebook && hasSecret)
            throw new FormatException();
        return new()
        {
            Name = name,
            Address = parts.Length > 1 ? ParseWebAddress(parts[1]).TrimEnd('/') : SocialNetwork.AddressOf(name),
            ClientId = clientId,
            ClientSecret = hasSecret ? credentials[1] : "",
        };
    }
}
