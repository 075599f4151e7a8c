using Duende.IdentityModel.Client;
using Duende.IdentityModel.OidcClient;

namespace Vantrel.Stage;

/// <summary>A network on which people sign in by OpenID Connect, and how this program is known there.</summary>
/// <param name="Address">Without a closing slash; the network describes itself below it.</param>
public sealed record IdentityProvider(string Address, string ClientId, string ClientSecret)
{
    const int Patience = 20;

    /// <summary>Where people sign in, and where the program asks who has done it, for a network whose description lacks that.</summary>
    public (string SignIn, string Exchange)? Places { get; init; }

    /// <summary>What this machine is called in the address to which browsers come back.</summary>
    public string Host { get; init; } = "127.0.0.1";

    /// <summary>Has somebody sign in with his browser, where he trusts the network's own page with his password.</summary>
    /// <param name="scope">What the program wants to know, in the network's words.</param>
    /// <param name="nonce">Will stand in the token.</param>
    /// <param name="page">What he reads in his browser when he is through, in HTML.</param>
    /// <param name="open">Gets the network's page; on any thread.</param>
    public async Task<SignedIn> SignIn(string scope, string nonce, string page, Action<Uri> open, CancellationToken stop)
    {
        try
        {
            using var back = new WayBack(Host, page);
            var client = new OidcClient(Options(scope, back.Address));
            var state = await client.PrepareLoginAsync(nonce == "" ? null : new Parameters { { "nonce", nonce } }, stop).ConfigureAwait(false);
            if (state.IsError) return new() { Fault = $"{state.Error} {state.ErrorDescription}" };
            open(new(state.StartUrl));
            string answer = await back.Arrived(stop).ConfigureAwait(false);
            var result = await client.ProcessResponseAsync(answer, state, cancellationToken: stop).ConfigureAwait(false);
            return result.IsError ? new() { Fault = $"{result.Error} {result.ErrorDescription}" }
                : new() { Token = result.IdentityToken, Key = result.AccessToken };
        }
        // whatever goes wrong on the way, he can try again
        catch (Exception fault)
        {
            return new() { Fault = fault.Message };
        }
    }

    OidcClientOptions Options(string scope, string wayBack)
    {
        var options = new OidcClientOptions
        {
            Authority = Address, ClientId = ClientId, ClientSecret = ClientSecret == "" ? null : ClientSecret, Scope = scope, RedirectUri = wayBack,
            LoadProfile = false, BackchannelTimeout = TimeSpan.FromSeconds(Patience),
        };
        // networks spread over several hosts
        options.Policy.Discovery.ValidateEndpoints = false;
        if (Places is { } places)
            options.ProviderInformation = new() { IssuerName = Address, AuthorizeEndpoint = places.SignIn, TokenEndpoint = places.Exchange, KeySet = new() };
        return options;
    }
}

/// <summary>What has come of signing in.</summary>
public sealed record SignedIn
{
    /// <summary>Proves to others who he is.</summary>
    public string Token { get; init; } = "";

    /// <summary>The network answers whoever has it what he has allowed.</summary>
    public string Key { get; init; } = "";

    /// <summary>Why he isn't signed in, for whoever looks into it; null: he is.</summary>
    public string? Fault { get; init; }
}
