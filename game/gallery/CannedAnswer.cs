namespace Vantrel.Game;

/// <summary>A canned response to all requests for one API path, used when there is no server.</summary>
public sealed record CannedAnswer(string Path, Func<ApiRequest, ApiResponse> Respond)
{
    /// <summary>Creates an answer that is the same for every request.</summary>
    /// <exception cref="InvalidCastException">The response isn't of the type that the operation declares.</exception>
    public static implicit operator CannedAnswer((ApiRequest Request, ApiResponse Response) pair)
    {
        var (request, response) = pair;
        // any request can be refused, and a refusal is a plain response
        bool isRefusal = response.GetType() == typeof(ApiResponse);
        if (!isRefusal && request.ResponseType is { } declared && !declared.IsInstanceOfType(response))
            throw new InvalidCastException(
                $"{request} is answered with {declared.Name}, not with {response.GetType().Name}."
            );
        return new(request.Path, _ => response);
    }
}

static class ApiRequestExtensions
{
    /// <summary>Reads a parameter that the request is known to have.</summary>
    public static string GetParameter(this ApiRequest request, string key) =>
        request.Parameters.First(parameter => parameter.Key == key).Value!;
}
