namespace Vantrel.Core;

/// <summary>
/// A request to a server: path, parameters and form, without the parameters that all requests share. The server
/// registers its routes with the same objects, so that paths and keys are defined only once.
/// </summary>
public class ApiRequest(string path, params Parameter[] parameters)
{
    public ApiHost Host { get; init; } = ApiHost.Game;
    public string Path => path;
    public IReadOnlyList<Parameter> Parameters => parameters;

    /// <summary>The form of a POST request; null for a GET request.</summary>
    public IReadOnlyList<Parameter>? Form { get; init; }

    /// <summary>Whether the parameters are sent in the form as well as in the query.</summary>
    public bool RepeatsInForm
    {
        init => Form = value ? parameters : null;
    }

    /// <summary>The type into which the response is read; null if the request is untyped.</summary>
    public virtual Type? ResponseType => null;

    public override bool Equals(object? other) =>
        other is ApiRequest request
        && (request.Host, request.Path) == (Host, Path)
        && request.Parameters.SequenceEqual(Parameters)
        && (request.Form ?? []).SequenceEqual(Form ?? []);

    public override int GetHashCode() => Path.GetHashCode();

    /// <summary>The path without its parameters, so that it can be logged.</summary>
    public override string ToString() => Host == ApiHost.Game ? path : Host + path;
}

/// <summary>A request whose response type is known. Only typed requests can be sent and handled.</summary>
public sealed class ApiRequest<TAnswer>(string path, params Parameter[] parameters) : ApiRequest(path, parameters)
    where TAnswer : ApiResponse, new()
{
    public override Type ResponseType => typeof(TAnswer);
}

public enum ApiHost
{
    Game,
    Analytics,
    Geolocation,
}

/// <summary>A parameter of a query, or a field of a form; flags are written as 1 and 0.</summary>
public readonly record struct Parameter(string Key, string? Value)
{
    /// <summary>
    /// Placeholders: the values are taken from the <see cref="ApiIdentity"/> when the request is sent.
    /// </summary>
    public static readonly Parameter DeviceId = new("device_id", null);
    public static readonly Parameter UserId = new("user_id", null);

    public static implicit operator Parameter((string Key, string? Value) pair) => new(pair.Key, pair.Value ?? "");

    public static implicit operator Parameter((string Key, long Value) pair) => new(pair.Key, pair.Value.ToString());

    public static implicit operator Parameter((string Key, bool Value) pair) => new(pair.Key, pair.Value ? "1" : "0");
}
