namespace Vantrel.Core;

/// <summary>Whom the client asks and who is asking: what a request carries beside its operation's parameters.</summary>
public sealed class ApiIdentity
{
    /// <summary>The client's build, by which the server knows whom to ask for an update.</summary>
    public const int AppVersion = 7283;

    /// <summary>The servers' addresses, without a closing slash.</summary>
    public required string GameServer { get; init; }
    public required string AnalyticsServer { get; init; }
    /// <summary>The whole address of a service that tells where the caller's network is.</summary>
    public required string GeolocationService { get; init; }

    public required string DeviceType { get; init; }
    public required string DeviceId { get; init; }

    /// <summary>Null while nobody is signed in.</summary>
    public string? AuthToken { get; set; }
    public int UserId { get; set; } = -1;
}
