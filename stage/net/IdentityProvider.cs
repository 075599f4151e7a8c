using Duende.IdentityModel.Client;
using Duende.IdentityModel.OidcClient;

namespace Vantrel.Stage;

/// <summary>
/// An OpenID Connect provider with which users sign in, and the credentials that it has given to this program.
/// </summary>
/// <param name="Address">Without a trailing slash. The provider's discovery document is found below this
/// address.</param>
public sealed record IdentityProvider(string Address, string ClientId, string ClientSecret)
{
    const int TimeoutSeconds = 20;

    /// <summary>
    /// The addresses for signing in and for exchanging the result for tokens, if the provider has no discovery document
    /// that names them.
    /// </summary>
    public (string SignIn, string Exchange)? Endpoints { get; init; }

    /// <summary>The name of this machine in the address to which the browser is redirected.</summary>
    public string RedirectHost { get; init; } = "127.0.0.1";

    /// <summary>Signs a user in through the browser, so that only the provider's own page sees the password.</summary>
    /// <param name="scope">The OpenID Connect scopes, which say what the program wants to know.</param>
    /// <param name="nonce">A value that the provider will include in the token; empty for none.</param>
    /// <param name="page">The HTML page that the browser shows after signing in.</param>
    /// <param name="open">Opens the provider's page in the browser. May be called on any thread.</param>
    public async Task<SignInResult> SignIn(
        string scope,
        string nonce,
        string page,
        Action<Uri> open,
        CancellationToken stop
    )
    {
        try
        {
            using var listener = new RedirectListener(RedirectHost, page);
            var client = new OidcClient(CreateOptions(scope, listener.Address));
            var parameters = nonce == "" ? null : new Parameters { { "nonce", nonce } };
            var state = await client.PrepareLoginAsync(parameters, stop).ConfigureAwait(false);
            if (state.IsError)
                return SignInResult.CreateFailed(state);

            open(new(state.StartUrl));
            string answer = await listener.WaitForRedirect(stop).ConfigureAwait(false);

            var result = await client
                .ProcessResponseAsync(answer, state, cancellationToken: stop)
                .ConfigureAwait(false);
            if (result.IsError)
                return SignInResult.CreateFailed(result);
            return new() { IdToken = result.IdentityToken, AccessToken = result.AccessToken };
        }
        // all errors are returned, not thrown, so that the user can try again
        catch (Exception fault)
        {
            return new() { Error = fault.Message };
        }
    }

    OidcClientOptions CreateOptions(string scope, string redirectAddress)
    {
        var options = new OidcClientOptions
        {
            Authority = Address,
            ClientId = ClientId,
            ClientSecret = ClientSecret == "" ? null : ClientSecret,
            Scope = scope,
            RedirectUri = redirectAddress,
            LoadProfile = false,
            BackchannelTimeout = TimeSpan.FromSeconds(TimeoutSeconds),
        };
        // some providers have endpoints on other hosts than the one in their address
        options.Policy.Discovery.ValidateEndpoints = false;
        if (Endpoints is { } endpoints)
            options.ProviderInformation = new()
            {
                IssuerName = Address,
                AuthorizeEndpoint = endpoints.SignIn,
                TokenEndpoint = endpoints.Exchange,
                KeySet = new(),
            };
        return options;
    }
}

public sealed record SignInResult
{
    /// <summary>The ID token, which proves to others who the user is.</summary>
    public string IdToken { get; init; } = "";

    /// <summary>The access token, for requesting the data that the user has agreed to share.</summary>
    public string AccessToken { get; init; } = "";

    /// <summary>Why signing in has failed, in technical terms; null if it hasn't.</summary>
    public string? Error { get; init; }

    internal static SignInResult CreateFailed(Result answer) =>
        new() { Error = $"{answer.Error} {answer.ErrorDescription}" };
}
