namespace Vantrel.Core;

/// <summary>
/// The operations of the game server, one builder each. The other files of this class hold them, a file an area.
/// An operation's numbers, flags and texts are sent in the order of its arguments, by which the server reads them.
/// </summary>
public static partial class ApiHelper
{
    /// <summary>What stands before every path on the game server.</summary>
    public const string Prefix = "/apiThree";

    /// <summary>The full address as it is requested. It holds the manager's token, so it belongs in no log.</summary>
    public static string getUrl(Address address, ApiIdentity identity)
    {
        if (address.Host == ApiHost.Geolocation) return identity.GeolocationService;

        bool game = address.Host == ApiHost.Game;
        Parameter[] token = game && identity.AuthToken is { } text ? [("auth_token", text)] : [];
        Parameter[] all =
        [
            .. token, ("device_type", identity.DeviceType), ("app_version", ApiIdentity.AppVersion),
            .. address.Parameters.Select(parameter => Fill(parameter, identity)),
        ];
        string server = game ? identity.GameServer + Prefix : identity.AnalyticsServer;
        return $"{server}{address.Path}?{getParamString(all)}";
    }

    public static string getParamString(IEnumerable<Parameter> parameters) => string.Join('&', parameters.Select(
        parameter => $"{Uri.EscapeDataString(parameter.Key)}={Uri.EscapeDataString(parameter.Value ?? "")}"));

    static Parameter Fill(Parameter parameter, ApiIdentity identity) =>
        parameter == Parameter.DeviceId ? (parameter.Key, identity.DeviceId)
        : parameter == Parameter.UserId ? (parameter.Key, identity.UserId)
        : parameter;

    static IEnumerable<Parameter> Repeated(string key, List<int> values) =>
        values.Select(value => (Parameter)(key, value));

    static IEnumerable<Parameter> Numbered(string key, List<int> values) =>
        values.Select((value, index) => (Parameter)($"{key}[{index}]", value));

    static IEnumerable<Parameter> Entries(Dictionary<string, string> values) =>
        values.Select(entry => (Parameter)(entry.Key, entry.Value));
}
