using System.Net;
using System.Security.Cryptography;
using Microsoft.IdentityModel.JsonWebTokens;
using Microsoft.IdentityModel.Protocols;
using Microsoft.IdentityModel.Protocols.OpenIdConnect;
using Microsoft.IdentityModel.Protocols.OpenIdConnect.Configuration;
using Microsoft.IdentityModel.Tokens;

namespace Vantrel.Server;

/// <summary>
/// Checks the tokens of people who have signed in on a social network. A token is only accepted if the network has
/// signed it for this server's operator, and for this very server. Otherwise the operator of another server or program
/// could use its users' tokens to open their clubs here.
/// </summary>
sealed class NetworkTokens(World world)
{
    const int MaxTokenLength = 10_000;
    const int MaxResponseLength = 1 << 20;

    static readonly TimeSpan timeout = TimeSpan.FromSeconds(10);

    /// <summary>
    /// The client for requests to social networks, with limits for the time and the size of a response.
    /// </summary>
    public static readonly HttpClient Web = new()
    {
        Timeout = timeout,
        MaxResponseContentBufferSize = MaxResponseLength,
    };

    static readonly JsonWebTokenHandler reader = new() { MaximumTokenSizeInBytes = MaxTokenLength };

    readonly Dictionary<string, TokenValidationParameters> rulesByNetwork = world.Options.Networks.ToDictionary(
        network => network.Name,
        CreateRules
    );

    /// <summary>
    /// The hash of this server's certificate, which games send to the network as the nonce. Empty if the server can
    /// only be reached from its own machine.
    /// </summary>
    readonly string expectedNonce = IPAddress.IsLoopback(world.Options.Address)
        ? ""
        : ServerCertificate
            .LoadOrCreate(world.Options.Folder)
            .GetCertHashString(HashAlgorithmName.SHA256)
            .ToLowerInvariant();

    static TokenValidationParameters CreateRules(SocialNetwork network) =>
        new()
        {
            ConfigurationManager = new ConfigurationManager<OpenIdConnectConfiguration>(
                network.Address + "/.well-known/openid-configuration",
                new OpenIdConnectConfigurationRetriever(),
                new HttpDocumentRetriever(Web) { RequireHttps = !new Uri(network.Address).IsLoopback },
                new OpenIdConnectConfigurationValidator()
            ),
            ValidAudience = network.ClientId,
        };

    /// <summary>
    /// Returns the network's ID for the owner of a token. This may have to load the network's public keys first.
    /// </summary>
    /// <exception cref="Refusal">The token isn't valid, or the network's keys can't be loaded.</exception>
    public async Task<string> OwnerOf(string token, string network)
    {
        if (!rulesByNetwork.TryGetValue(network, out var rules))
            throw new Refusal($"You can't log in with {network} here.");
        var result = await Validate(token, rules);
        var validToken = result.IsValid ? result.SecurityToken as JsonWebToken : null;
        if (validToken is { Subject: { Length: > 0 } ownerId } && IsForThisServer(validToken))
            return ownerId;
        if (result.Exception != null)
            world.Options.Log($"{network}: {result.Exception.Message}");
        throw new Refusal($"{network} can't confirm who you are. Please try again!");
    }

    bool IsForThisServer(JsonWebToken token)
    {
        if (expectedNonce == "")
            return true;
        return token.TryGetPayloadValue(JwtRegisteredClaimNames.Nonce, out string? nonce) && nonce == expectedNonce;
    }

    /// <summary>
    /// Validates a token, but gives up after a timeout. Callers queue for the network's keys, so without this limit,
    /// each would also wait for the timeouts of all callers before it while the network doesn't respond.
    /// </summary>
    static async Task<TokenValidationResult> Validate(string token, TokenValidationParameters rules)
    {
        try
        {
            return await reader.ValidateTokenAsync(token, rules).WaitAsync(timeout);
        }
        catch (TimeoutException fault)
        {
            return new() { Exception = fault };
        }
    }
}

sealed partial class World
{
    public NetworkTokens NetworkTokens => field ??= Component<NetworkTokens>();
}
